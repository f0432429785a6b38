/*
 * Describes the stored fields of the vehicle track and answers which piece or path tile belongs to
 * a tile or location. The searches for pieces go through FindConnected, which compares the
 * neighbouring tile's number and yields a position in the list or -1. CheckPathIntegrity uses the
 * same search to correct the numbers by which arriving pieces name leaving ones.
 */
#include "Varnley2/Path/VehiclePath.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include <algorithm>

namespace VRN2 {

namespace {

// If several pieces name the same tile, the first one counts.
int FindConnected(const std::vector<VehicleTrack::Segment>& segments, int tile) {
    const auto found = std::ranges::find(segments, tile, &VehicleTrack::Segment::connectedTileId);
    return found != segments.end() ? static_cast<int>(found - segments.begin()) : -1;
}

}

void VehicleTrack::Segment::Describe(Engine::TypeBuilder<Segment>& type) {
    type.WrittenField("connectedTileId", &Segment::connectedTileId);
    type.WrittenField("connectedTileSegmentId", &Segment::connectedTileSegmentId);
    type.WrittenField("sectionIndex", &Segment::sectionIndex);
    type.WrittenField("sectionTileIndex", &Segment::sectionTileIndex);
    type.WrittenField("indices", &Segment::indices);
}

void VehicleTrack::Tile::Describe(Engine::TypeBuilder<Tile>& type) {
    type.WrittenField("enter", &Tile::enter).WrittenField("exit", &Tile::exit);
}

void VehicleTrack::Section::Describe(Engine::TypeBuilder<Section>& type) {
    type.WrittenField("name", &Section::name).WrittenField("tiles", &Section::tiles);
}

void VehicleTrack::Describe(Engine::TypeBuilder<VehicleTrack>& type) {
    type.WrittenField("points", &VehicleTrack::points).WrittenField("tiles", &VehicleTrack::tiles);
    type.WrittenField("sections", &VehicleTrack::sections);
}

void VehiclePath::Describe(Engine::TypeBuilder<VehiclePath>& type) {
    type.Base<Engine::Component>().Base<VehicleTrack>();
    type.WrittenField("m_ResourceFilePath", &VehiclePath::ResourceFilePath);
    // The key is misspelled in every stored scene.
    type.WrittenField("m_ResouceImportSettings", &VehiclePath::ResourceImporterSettings);
    type.WrittenField("m_Smooth", &VehiclePath::Smooth).WrittenField("m_LogLevel", &VehiclePath::LogLevel);
}

int VehicleTrack::Tile::Middle() const {
    // Leaving pieces begin in the middle and arriving ones end there, so either kind will do. A
    // tile with no exits whose first arriving piece is {2, 5, 6, 1} answers 1. Without any piece
    // the answer is 0, which is also a valid position, so callers can't tell the two apart.
    if (!exit.empty()) return exit.front().indices.front();
    return enter.empty() ? 0 : enter.front().indices.back();
}

// A location that the path lacks throws here, while a tile that is merely not connected gives -1.
int VehicleTrack::Tile::FindEnterSegment(const VehicleTrack& path, const Location& location) const {
    return FindConnected(enter, path.GetTileIndexForLocation(location));
}

int VehicleTrack::Tile::FindExitSegment(const VehicleTrack& path, const Location& location) const {
    return FindConnected(exit, path.GetTileIndexForLocation(location));
}

int VehicleTrack::GetTileIndexForLocation(const Location& location) const {
    // Both lookups are checked, so a wrong section or tile number throws instead of reading past
    // the list.
    return sections.at(location.sectionIndex()).tiles.at(location.tile);
}

// Only compares and logs; the track stays as it is. A different length doesn't stop the loop, but
// a path with fewer sections than the board throws at the lookup.
void VehicleTrack::MapToBoard(const Board& board) const {
    for (std::size_t s = 0; s < board.sections.size(); ++s) {
        const std::size_t wanted = board.sections[s].tiles.size();
        const Section& section = sections.at(s);
        // The placeholders take the arguments out of order: the board section's name with its tile
        // count, then the path section's name with its own.
        Engine::LogInfo(Engine::Format("mapping {0}({2}) to {1}({3})",
            Engine::EnumName(static_cast<ESection>(s)), section.name, wanted, section.tiles.size()));
        if (wanted != section.tiles.size()) {
            Engine::LogError(Engine::Format("[VehiclePath] error: unable to map to Board '{0}'", board.id));
        }
    }
}

int VehiclePathUtils::FindExitSegment(const VehicleTrack& path, int tileIndex, int connectedTileIndex) {
    return FindConnected(path.tiles.at(tileIndex).exit, connectedTileIndex);
}

int VehiclePathUtils::FindEnterSegment(const VehicleTrack& path, int tileIndex, int connectedTileIndex) {
    return FindConnected(path.tiles.at(tileIndex).enter, connectedTileIndex);
}

void VehiclePathUtils::CheckPathIntegrity(VehicleTrack& path) {
    for (int t = 0; t < static_cast<int>(path.tiles.size()); ++t) {
        auto& enter = path.tiles[t].enter;
        for (int k = 0; k < static_cast<int>(enter.size()); ++k) {
            const int connected = enter[k].connectedTileId;
            // The range is tested first because FindExitSegment throws for a tile that doesn't
            // exist.
            const bool exists = connected >= 0 && connected < static_cast<int>(path.tiles.size());
            const int exit = exists ? FindExitSegment(path, connected, t) : -1;
            if (exit < 0) {
                Engine::LogError(
                    Engine::Format("tile[{0}] enter segment {1}: unable to find exit segment of connected "
                                   "tile {2}, broken connection",
                        t, k, connected));
            } else if (enter[k].connectedTileSegmentId != exit) {
                // The leaving piece was found by its tile, so its position replaces the stored
                // number: if 0 is stored and the search finds 1, 1 is written. The numbers stored
                // in leaving pieces are not checked.
                Engine::LogWarning(
                    Engine::Format("tile[{0}] enter segment {1}: adjusted connected tile segment from "
                                   "{2} to {3}",
                        t, k, enter[k].connectedTileSegmentId, exit));
                enter[k].connectedTileSegmentId = exit;
            }
        }
    }
}

}
