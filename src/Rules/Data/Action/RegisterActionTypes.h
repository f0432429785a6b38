#pragma once

namespace VRN2 {

/// Makes the kinds of game actions known by name.
void RegisterActionTypes();

}
