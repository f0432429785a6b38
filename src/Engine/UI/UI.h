#pragma once

namespace Engine {

/// The user interface as a part of the program.
namespace UI {

/// Makes its components known to templates.
void RegisterTypes();
/// Becomes a part of the frame: layout, and drawing where there is a display.
void Start();

}

}
