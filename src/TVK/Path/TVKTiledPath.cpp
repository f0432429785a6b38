/*
 * Lays tiles along the roads of the road map. CreateJunctionMesh builds the map, then the
 * junctions, whose builders tell how much to cut from the ends of roads, and last the roads, which
 * read those offsets. Mesh, offsets and fits are members that these steps share, so their order
 * matters. The hooks at the end pass changes of point and curve numbers on to the junction
 * settings.
 */
#include "TVK/Path/TVKTiledPath.h"
#include "TVK/Path/Curves/ArcLength.h"
#include "TVK/Path/PointNumbers.h"
#include <algorithm>
#include <cmath>

namespace TVK::Path {

namespace Bezier = Curves::Bezier;

const TVKTiledPath::JunctionSettings* TVKTiledPath::GetJunctionSettings(const PointId& id) const {
    const auto found = std::ranges::find(m_JunctionSettings, id, &JunctionSettings::pointId);
    return found != m_JunctionSettings.end() ? &*found : nullptr;
}

// An end is named by road and by point in the road map, and one without an entry is not shortened.
float TVKTiledPath::RoadOffset(const PointId& end) const {
    const auto found = std::ranges::find(m_RoadOffsets, end, &RoadEnd::point);
    return found != m_RoadOffsets.end() ? found->offset : 0;
}

void TVKTiledPath::CreateJunctionMesh(bool junctions) {
    const RoadMap& roadMap = BuildRoads();
    OnPreBuildMesh();
    // Cleared even when no junctions are wanted, so that the roads then run their full length.
    m_RoadOffsets.clear();
    if (junctions) {
        for (const RoadMap::Junction& junction : roadMap.junctions) {
            JunctionBuilder builder(*this, roadMap, junction);
            m_Mesh.junctions.push_back(builder.Build());
            const auto& offsets = builder.RoadOffsets();
            m_RoadOffsets.insert(m_RoadOffsets.end(), offsets.begin(), offsets.end());
        }
    }
    CreateRoads();
    OnPostBuildMesh();
}

void TVKTiledPath::CreateMesh() {
    BuildRoads();
    CreateRoads();
}

const RoadMap& TVKTiledPath::BuildRoads() {
    const RoadMap& roadMap = BuildRoadMap();
    // The list only grows, so the settings of a road survive a rebuild that finds fewer roads.
    if (roads.size() < roadMap.curves.size()) roads.resize(roadMap.curves.size());
    m_Mesh = {};
    return roadMap;
}

void TVKTiledPath::CreateRoads() {
    // Needs a road map built beforehand. Each road adds one entry to the fits and one to the mesh,
    // which BuildRoads has emptied, so both can be looked up by road number.
    const auto& curves = GetRoadMap()->curves;
    m_RoadFits.clear();
    for (int road = 0; road < static_cast<int>(curves.size()); ++road)
        CreateTiledMesh(road, curves[road]);
}

void TVKTiledPath::CreateTiledMesh(int road, Curves::Curve3D curve) {
    float length = Bezier::GetLength(curve, m_ToleranceLength);
    const float start = RoadOffset({road, 0}), end = RoadOffset({road, GetRoadMap()->LastPoint(road)});
    if (start != 0 || end != 0) {
        // With a length of 20 and offsets of 2 and 3, the road runs from 2 to 17 and 15 is left.
        curve = Bezier::SubCurve(curve, start, length - end, m_Tolerance);
        length -= start + end;
    }

    const int count = std::max(1, roads[road].tiles);
    float tileLength = length / static_cast<float>(count);
    // Five tiles on a length of 15 would be 3 long. If the length is locked at 4 with a tolerance
    // of 0.2, the difference of 1 exceeds 0.8, so the tiles become 4 long and the road is noted as
    // not fitting.
    const bool fits =
        !m_LockTileLength || std::abs(tileLength - m_TileLength) <= m_TileLength * m_TileLengthTolerance;
    if (!fits) tileLength = m_TileLength;
    m_RoadFits.push_back({tileLength, fits});

    RoadMesh& result = m_Mesh.roads.emplace_back();
    Bezier::Travelled from{Bezier::DONE, 0, 0};
    // Each tile starts where the one before ended. NOT_DONE lays nothing, while any other result
    // but DONE still lays its tile and then ends the road.
    for (int i = 0; i < count && from.result == Bezier::DONE; ++i) {
        const auto to = Bezier::Travel(curve, from.segment, from.endT, tileLength, m_Tolerance);
        if (to.result == Bezier::NOT_DONE) break;
        auto tile =
            CreateTile(Bezier::SubCurve(curve, from.segment, from.endT, to.segment, to.endT), tileLength);
        if (!tile.mesh.positions.empty()) {
            // Counts only the tiles kept, so the index matches the list even after an empty tile
            // was left out.
            tile.roadTileIndex = {road, static_cast<int>(result.tiles.size())};
            result.tiles.push_back(std::move(tile));
        }
        from = to;
    }
}

/// One tile along a piece of road. It has no shape where the piece is shorter than the gaps at its ends.
TileMesh TVKTiledPath::CreateTile(const Curves::Curve3D& piece, float tileLength) const {
    TileMesh tile;
    const float length = Bezier::GetLength(piece, m_ToleranceLength);
    // Only the drawn strip is shortened. Neighbouring tiles thus lie twice the spacing apart,
    // while the end of one piece remains the start of the next.
    const auto drawn = m_TileSpacing > 0
        ? Bezier::SubCurve(piece, m_TileSpacing, length - m_TileSpacing, m_Tolerance)
        : piece;
    AddStrip(tile.mesh, drawn, m_PathWidth, m_ToleranceFlatten);
    tile.inPoints = {piece.front()};
    tile.outPoints = {piece.back()};

    // Where the middle cannot be reached, the two half curves are not set and the centre is taken
    // halfway between the ends.
    const auto middle = Bezier::Travel(piece, 0, 0, tileLength / 2, m_Tolerance);
    if (middle.result == Bezier::DONE) {
        tile.inCurve = {Bezier::SubCurve(piece, 0, 0, middle.segment, middle.endT)};
        // The last segment starts four control points from the end, at index 6 of ten.
        tile.outCurve = {
            Bezier::SubCurve(piece, middle.segment, middle.endT, static_cast<int>(piece.size()) - 4, 1)};
        tile.center = Bezier::Evaluate(piece, middle.segment, middle.endT);
    } else {
        tile.center = (piece.front() + piece.back()) / 2.0f;
    }
    return tile;
}

void TVKTiledPath::OnGatherPointData(const PointId& id, PointData& data) const {
    if (const JunctionSettings* settings = GetJunctionSettings(id)) data[JUNCTION_SETTINGS_KEY] = *settings;
}

// Settings name their point by number, so they must follow when the path's numbers shift, or
// GetJunctionSettings would find them at the wrong point.
void TVKTiledPath::OnAddPoint(const PointId& id) {
    PointNumbers::AddPoint(m_JunctionSettings, id);
}
void TVKTiledPath::OnAddCurve(int curve) {
    PointNumbers::AddCurve(m_JunctionSettings, curve);
}
void TVKTiledPath::OnRemovePoint(const PointId& id) {
    PointNumbers::RemovePoint(m_JunctionSettings, id);
}
void TVKTiledPath::OnRemoveCurve(int curve) {
    PointNumbers::RemoveCurve(m_JunctionSettings, curve);
}

}
