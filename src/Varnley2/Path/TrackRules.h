#pragma once
#include "Varnley2/Path/VehiclePath.h"
#include <string>
#include <vector>

namespace VRN2 {

/// Everything that the game relies on when it reads a vehicle track and that this one doesn't keep, a line
/// each.
std::vector<std::string> CheckTrack(const VehicleTrack& path, const Board& board);

/// The same for a path in a scene, and that its object stands where local space is world space.
std::vector<std::string> CheckTrack(const VehiclePath& path, const Board& board);

}
