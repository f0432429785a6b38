#pragma once
#include "Varnley2/Path/BoardTrack.h"
#include "Varnley2/Path/VehiclePath.h"
#include <vector>

namespace VRN2 {

/// The way that the board's track takes through a world: what a world's author writes by hand.
struct Course {
    /// The extra place from which a game's first moves set out. It begins every section that none leads into.
    Engine::Vector3 start{0};

    /// For each section of the board, the points that its road passes, up to its last tile. A road begins
    /// where the section before it ends; of sections that lead into the same one, the first says where they
    /// meet.
    std::vector<std::vector<Engine::Vector3>> sections;

    static void Describe(Engine::TypeBuilder<Course>& type);
};

/// Lays the board's sections along the course: smooth curves that are joined where sections meet. Tile
/// lengths and tolerances can still be set before the track is built with CreateJunctionMesh. Throws
/// std::invalid_argument where board and course don't fit. The board must outlive the track.
BoardTrack LayTrack(const Board& board, const Course& course);

/// The vehicles' way along a built track, from the middle of each tile to the next. Its tiles have the
/// numbers of the board's; one more at the end is the start. Throws std::invalid_argument where tiles of the
/// board have no place.
VehicleTrack MakeVehicleTrack(const BoardTrack& track);

}
