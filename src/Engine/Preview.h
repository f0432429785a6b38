#pragma once
#include <string>

namespace Engine {

/// Shows one scene or template of the content folder by itself, for those who work on it. What belongs to a
/// screen gets a canvas and stands in its middle; what belongs to the world gets light and a camera that has
/// all of it in view. False, with an error in the log, where there is neither.
bool Preview(const std::string& name);

}
