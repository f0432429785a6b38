#pragma once
#include "Engine/Render/Display.h"

namespace Engine {

/// Makes the components of the whole layer known to templates: enough for whoever only reads them.
void RegisterTypes();

/// Brings up the whole layer: hands, screens and drawing become a part of the frame. Where there is no
/// display everything runs all the same.
void Start(const Display::Options& display);

/// Frames until somebody quits, then keeps the preferences and closes the display.
void Run();

}
