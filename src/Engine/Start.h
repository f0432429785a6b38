#pragma once
#include "Engine/Render/Display.h"

namespace Engine {

/// Brings up the whole layer: its components become known to templates, and hands, screens and drawing a part of the
/// frame. Where there is no display everything runs all the same.
void Start(const Display::Options& display);

/// Frames until somebody quits, then closes the display.
void Run();

}
