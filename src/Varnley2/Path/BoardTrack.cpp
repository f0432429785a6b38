/*
 * Fits a tiled path to a board and tells which board tile each built shape is. Mappings tie path
 * points to board tiles; they travel as attached point data into OnPreBuildMesh, which matches
 * curves with sections in segmentMatch and sets how many tiles each matched road gets. Parts then
 * uses those matches to give junctions and road tiles their names, colours and places, so it
 * belongs after a build, and its results last until the next one.
 */
#include "Varnley2/Path/BoardTrack.h"
#include "Engine/Core/Text.h"
#include "TVK/Path/PointNumbers.h"
#include <algorithm>

namespace VRN2 {

using namespace TVK::Path;

void BoardTrack::PathBoardMapping::Describe(Engine::TypeBuilder<PathBoardMapping>& type) {
    type.WrittenField("pointId", &PathBoardMapping::pointId)
        .WrittenField("boardTile", &PathBoardMapping::boardTile);
}

void BoardTrack::Describe(Engine::TypeBuilder<BoardTrack>& type) {
    type.Base<TVKTiledPath>().WrittenField("m_BoardMap", &BoardTrack::m_BoardMap);
}

// Gives the first mapping that fits, or null. The pointer leads into m_BoardMap, so don't keep it
// while mappings are added or removed.
const BoardTrack::PathBoardMapping* BoardTrack::GetMapping(const Coord& boardTile) const {
    const auto found = std::ranges::find(m_BoardMap, boardTile, &PathBoardMapping::boardTile);
    return found != m_BoardMap.end() ? &*found : nullptr;
}

const BoardTrack::PathBoardMapping* BoardTrack::GetMapping(const PointId& id) const {
    const auto found = std::ranges::find(m_BoardMap, id, &PathBoardMapping::pointId);
    return found != m_BoardMap.end() ? &*found : nullptr;
}

void BoardTrack::ClearMapping(const PointId& id) {
    const auto found = std::ranges::find(m_BoardMap, id, &PathBoardMapping::pointId);
    if (found != m_BoardMap.end()) m_BoardMap.erase(found);
}

// The type is lowered so that the id has one spelling: "Payday" gives "tile_payday". BoardPath
// uses the id as a material's name.
std::string BoardTrack::GetColourIdForTile(const Tile& tile) {
    return "tile_" + Engine::Text::ToLower(tile.type);
}

// Searches what OnPreBuildMesh matched, so the answer is -1 for a curve that got no section there.
int BoardTrack::SectionOfRoad(int road) const {
    const auto found = std::ranges::find(segmentMatch, road, &CurveSegmentPair::curve);
    return found != segmentMatch.end() ? found->segment : -1;
}

void BoardTrack::OnPreBuildMesh() {
    TVKTiledPath::OnPreBuildMesh();
    if (!board || m_BoardMap.empty()) return;
    segmentMatch.clear();
    for (int curve = 0; curve < static_cast<int>(GetRoadMap()->curves.size()); ++curve) {
        for (const auto& entry : GetRoadMap()->GetAttachedData(curve)) {
            const auto found = entry.data.find(BOARDMAP_KEY);
            if (found == entry.data.end()) continue;
            // OnGatherPointData puts a PathBoardMapping under this key. The any_cast throws for a
            // value of another type, so the two places must change together.
            const Coord tile = std::any_cast<const PathBoardMapping&>(found->second).boardTile;
            roads[curve].id = tile.ToString();

            // A tile that sections share says nothing, and a section has one road only.
            const std::vector<int> sections = board->GetTileSections(tile);
            if (sections.size() != 1) continue;
            const int section = sections.front();
            if (std::ranges::find(segmentMatch, section, &CurveSegmentPair::segment) != segmentMatch.end())
                continue;
            // Junctions are shapes of their own, so the road gets only the remaining tiles: a
            // section of 8 with 2 junctions leaves 6.
            roads[curve].tiles = static_cast<int>(board->sections[section].tiles.size()) -
                board->GetJunctionsForSection(section);
            segmentMatch.push_back({curve, section});
        }
    }
}

std::vector<BoardTrack::Part> BoardTrack::Parts() const {
    std::vector<Part> parts;
    if (!board) return parts;
    for (const TileMesh& junction : Mesh().junctions) {
        const int section = SectionOfRoad(junction.roadTileIndex.curve);
        const bool atStart = junction.roadTileIndex.point == 0;
        // Where no section leads in, the first tile lies on the road behind the junction.
        const bool hasTile = section >= 0 && (!atStart || board->SectionStartsWithJoint(section));
        const int last = section >= 0 ? static_cast<int>(board->sections[section].tiles.size()) - 1 : -1;
        // Here -1 asks for no tile. Otherwise a junction at the road's start is tile 0, and one
        // further along is the section's last, which is 7 in a section of 8.
        Part part = MakePart(junction, section, !hasTile ? -1 : atStart ? 0 : last);
        if (!hasTile) part.name = "junction_" + std::to_string(parts.size() + 1);
        // A joint can belong to several sections, so every place with its unique index is
        // collected. A tile that ends section 0 of 8 tiles and also begins section 1 gets the
        // places (0, 7) and (1, 0).
        for (int s = 0; hasTile && s < static_cast<int>(board->sections.size()); ++s) {
            const auto& tiles = board->sections[s].tiles;
            for (int t = 0; t < static_cast<int>(tiles.size()); ++t) {
                if (tiles[t] == part.uniqueIndex) part.locations.emplace_back(s, t);
            }
        }
        parts.push_back(std::move(part));
    }

    for (int road = 0; road < static_cast<int>(Mesh().roads.size()); ++road) {
        const int section = SectionOfRoad(road);
        if (section < 0) continue;
        int tile = board->SectionStartsWithJoint(section) ? 1 : 0; // the joint itself is the first tile
        // The shapes are numbered in the order of the road: with joints at both ends of 8 tiles,
        // its 6 shapes become tiles 1 to 6, as 0 and 7 went to the junctions above.
        for (const TileMesh& mesh : Mesh().roads[road].tiles) {
            Part part = MakePart(mesh, section, tile);
            if (!part.tile) part.name = "tile_" + std::to_string(parts.size() + 1);
            if (part.tile) part.locations = {Location(section, tile)};
            // A road that couldn't be fitted keeps its tiles and places; the colour alone marks
            // it.
            if (!RoadFit(road).fitted) part.colourId = "tile_unknown";
            parts.push_back(std::move(part));
            ++tile;
        }
    }
    return parts;
}

// Looks the tile up on the board. Where there is none, the part has no tile and no name, and its
// colour is "tile_unknown". Names count from 1, so unique index 0 is "tile_1". The tile pointer
// leads into the board, which must outlive the part.
BoardTrack::Part BoardTrack::MakePart(const TileMesh& mesh, int section, int tile) const {
    const int uniqueIndex = board->GetUniqueTileIndex(section, tile);
    if (uniqueIndex < 0) return {&mesh, {}, "tile_unknown", nullptr, -1, {}};
    const Tile& found = board->tiles.at(uniqueIndex);
    return {
        &mesh, "tile_" + std::to_string(uniqueIndex + 1), GetColourIdForTile(found), &found, uniqueIndex, {}};
}

void BoardTrack::OnGatherPointData(const PointId& id, PointData& data) const {
    TVKTiledPath::OnGatherPointData(id, data);
    if (const PathBoardMapping* mapping = GetMapping(id)) data[BOARDMAP_KEY] = *mapping;
}

// Mappings store point ids, so this and the three methods below pass each change of the points on
// to them as well, once the base class has handled it.
void BoardTrack::OnAddPoint(const PointId& id) {
    TVKTiledPath::OnAddPoint(id);
    PointNumbers::AddPoint(m_BoardMap, id);
}

void BoardTrack::OnAddCurve(int curve) {
    TVKTiledPath::OnAddCurve(curve);
    PointNumbers::AddCurve(m_BoardMap, curve);
}

void BoardTrack::OnRemovePoint(const PointId& id) {
    TVKTiledPath::OnRemovePoint(id);
    PointNumbers::RemovePoint(m_BoardMap, id);
}

void BoardTrack::OnRemoveCurve(int curve) {
    TVKTiledPath::OnRemoveCurve(curve);
    PointNumbers::RemoveCurve(m_BoardMap, curve);
}

}
