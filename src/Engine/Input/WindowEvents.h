#pragma once

namespace Engine::WindowEvents {

/// Passes on what the window and the devices report, at the beginning of each frame: to Input, and focus,
/// pause and the wish to quit to the frame. Call it before Input::Start.
void Start();

}
