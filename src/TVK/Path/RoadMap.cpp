/*
 * Looks things up in a finished or growing road map and merges junctions as they are added.
 * Junctions refer to attached data by its place in curvePointData, so the curves and their data
 * must be in the map before AddJunction is called. AddCurvePointData only appends, which keeps
 * those places valid. The lookups hand out copies, so changing a result leaves the map as it was.
 */
#include "TVK/Path/RoadMap.h"
#include <algorithm>
#include <bit>

namespace TVK::Path {

void RoadMap::Junction::AddPoint(const PointId& point, int dataIndex) {
    points.push_back(point);
    // A negative index means that the point has no data; the leg itself is still added.
    if (dataIndex >= 0) pointData.push_back(dataIndex);
}

bool RoadMap::Junction::HasPoint(int curve, int point) const {
    return std::ranges::find(points, PointId{curve, point}) != points.end();
}

bool RoadMap::Junction::HasCurve(int curve) const {
    return std::ranges::find(points, curve, &PointId::curve) != points.end();
}

bool RoadMap::IsLastPoint(const PointId& id) const {
    return id.curve < static_cast<int>(curves.size()) && id.point == LastPoint(id.curve);
}

std::optional<RoadMap::Junction> RoadMap::FindJunctions(int curve, int point) const {
    const auto found = std::ranges::find_if(
        junctions, [&](const Junction& junction) { return junction.HasPoint(curve, point); });
    return found != junctions.end() ? std::optional(*found) : std::nullopt;
}

std::vector<RoadMap::Junction> RoadMap::FindJunctions(int curve) const {
    std::vector<Junction> result;
    std::ranges::copy_if(junctions, std::back_inserter(result),
        [&](const Junction& junction) { return junction.HasCurve(curve); });
    return result;
}

// Needs at least one leg if no earlier junction shares one, because the first leg gives the
// position.
void RoadMap::AddJunction(Junction junction) {
    const auto& legs = junction.points;
    const auto isLegOf = [](const Junction& other) {
        return [&other](const PointId& leg) { return other.HasPoint(leg.curve, leg.point); };
    };
    // The first junction that shares a leg takes in the others and keeps its own position. With
    // legs A and B there, adding B and C leaves A, B and C.
    for (Junction& existing : junctions) {
        if (std::ranges::none_of(legs, isLegOf(existing))) continue;
        for (const PointId& leg : legs) {
            // Tested again for each leg, so one that is listed twice goes in once.
            if (!isLegOf(existing)(leg)) existing.AddPoint(leg, GetCurvePointDataIndex(leg));
        }
        return;
    }
    junction.position = curves[legs.front().curve][legs.front().point];
    // Whatever the caller put here is replaced by places looked up in this map.
    junction.pointData.clear();
    for (const PointId& leg : legs) {
        if (const int index = GetCurvePointDataIndex(leg); index >= 0) junction.pointData.push_back(index);
    }
    junctions.push_back(std::move(junction));
}

int RoadMap::GetCurvePointDataIndex(const PointId& id) const {
    const auto found = std::ranges::find(curvePointData, id, &CurvePointData::pointId);
    return found != curvePointData.end() ? static_cast<int>(found - curvePointData.begin()) : -1;
}

void RoadMap::AddCurvePointData(const PointId& id, const PointId& originalId, PointData data) {
    if (data.empty() || GetCurvePointDataIndex(id) >= 0) return;
    curvePointData.push_back({id, originalId, std::move(data)});
}

std::vector<RoadMap::CurvePointData> RoadMap::GetAttachedData(int curve) const {
    std::vector<CurvePointData> result;
    // Asks for each control point in turn, so the result runs along the curve whatever the order
    // of the list.
    for (int point = 0; point <= LastPoint(curve); ++point) {
        if (const int index = GetCurvePointDataIndex({curve, point}); index >= 0) {
            result.push_back(curvePointData[index]);
        }
    }
    return result;
}

std::vector<RoadMap::CurvePointData> RoadMap::GetAttachedData(const Junction& junction) const {
    std::vector<CurvePointData> result;
    for (const int index : junction.pointData)
        result.push_back(curvePointData[index]);
    return result;
}

// Equality rests on this number, so the exact bits of the parameter count: 0 and -0 give different
// places. The sum is unsigned because it may wrap around.
int CurvePoint::HashCode() const {
    return static_cast<int>(std::bit_cast<std::uint32_t>(m_T) +
        static_cast<std::uint32_t>(m_CurveIndex) * 12752041u +
        static_cast<std::uint32_t>(m_PointIndex) * 3571u);
}

}
