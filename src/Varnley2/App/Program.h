#pragma once
#include "Engine/Render/Display.h"

namespace VRN2 {

/// Makes all types of the program's content known: enough for whoever only reads it.
void RegisterTypes();

/// Starts the program: its libraries and all types of its content, then the game, or in its place the scene
/// or template that the option "show" names; false where there is none. Frames follow by whoever calls.
bool StartProgram(const Engine::Display::Options& display);

}
