/*
 * Builds the mesh of one junction: a flat polygon where the roads overlap, and strips along the
 * roads for the rest of their clear length. Legs are sorted clockwise, and each one's right edge
 * is intersected with the next one's left. The furthest crossing on a leg decides where the
 * polygon ends there. The steps share the lists of legs and intersections and need Build's order:
 * the polygon's corners are stored on the legs as vertex indices, which the strips then join.
 */
#include "TVK/Path/JunctionBuilder.h"
#include "TVK/Path/Curves/ArcLength.h"
#include "TVK/Path/Curves/ClosestPoint.h"
#include "TVK/Path/Curves/Offset.h"
#include "TVK/Path/Geom.h"
#include "TVK/Path/TVKTiledPath.h"
#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

namespace TVK::Path {

using Engine::Vector2;
using Engine::Vector3;
namespace Bezier = Curves::Bezier;

namespace {

constexpr float Everything = std::numeric_limits<float>::max();

}

JunctionBuilder::JunctionBuilder(
    const TVKTiledPath& path, const RoadMap& roadMap, const RoadMap::Junction& junction)
    : m_Path(path), m_RoadMap(roadMap), m_Junction(junction) {}

TileMesh JunctionBuilder::Build() {
    FindLegs();
    FindIntersections();

    TileMesh tile;
    tile.roadTileIndex = m_Junction.points.front();
    tile.center = m_Center;
    BuildPolygon(tile);
    for (const Leg& leg : m_Legs) {
        // A leg whose edges meet no neighbour's has no corners in the polygon to join a strip to.
        if (leg.furthest >= 0) BuildLeg(tile, leg);
    }
    return tile;
}

/// Where a leg leads. Roads that part slowly leave in the same direction: only further out their order shows.
Vector2 JunctionBuilder::DirectionOf(const PointId& id) const {
    const auto& curve = m_RoadMap.curves[id.curve];
    const bool ends = m_RoadMap.IsLastPoint(id);
    const float length = Bezier::GetLength(curve, m_Path.m_ToleranceLength);
    // One tile length along the road from the junction, held at 0 for a shorter road that ends
    // here. With a length of 50 and tiles of 8, an ending road is looked at from 42.
    const float distance = ends ? std::max(0.0f, length - m_Path.m_TileLength) : m_Path.m_TileLength;
    const auto place = Bezier::Travel(curve, 0, 0, distance, m_Path.m_Tolerance);
    return Geom::Project(Bezier::Evaluate(curve, place.segment, place.endT) - curve[id.point]);
}

void JunctionBuilder::FindLegs() {
    const Vector2 reference = DirectionOf(m_Junction.points.front());
    for (const PointId& id : m_Junction.points) {
        // A road that several others join at one place is listed once for each of them.
        if (std::ranges::find(m_Legs, id, &Leg::point) != m_Legs.end()) continue;
        Leg leg;
        leg.point = id;
        leg.ends = m_RoadMap.IsLastPoint(id);
        const Vector2 v = DirectionOf(id);
        // The clockwise angle from the reference, seen with x to the right and z up: reference (0,
        // 1) and v (1, 0) give atan2(1, 0), a quarter turn. For v (-1, 0) the result is negative
        // and becomes three quarters.
        leg.angle = std::atan2(reference.y * v.x - reference.x * v.y, glm::dot(reference, v));
        if (leg.angle < 0) leg.angle += 2 * Engine::Pi;
        m_Legs.push_back(std::move(leg));
    }
    for (std::size_t i = 0; i < m_Legs.size(); ++i) {
        std::iter_swap(
            m_Legs.begin() + i, std::ranges::min_element(m_Legs.begin() + i, m_Legs.end(), {}, &Leg::angle));
    }
    // One leg's point stands for the whole junction, and its height becomes that of the polygon.
    const PointId& first = m_Legs.front().point;
    m_Center = m_RoadMap.curves[first.curve][first.point];
}

void JunctionBuilder::FindIntersections() {
    const float tolerance = m_Path.m_Tolerance;
    std::vector<Curves::Curve2D> left, right; // the edges of each leg, seen from the junction
    for (Leg& leg : m_Legs) {
        const auto& curve = m_RoadMap.curves[leg.point.curve];
        const float length = Bezier::GetLength(curve, m_Path.m_ToleranceLength);
        leg.clearLength = ClearLength(leg);
        // At least two tile lengths, so that edges of roads that part slowly have room to cross.
        const float reach = std::max(2 * m_Path.m_TileLength, leg.clearLength);
        leg.way = leg.ends ? Bezier::SubCurve(curve, std::max(0.0f, length - reach), Everything, tolerance)
                           : Bezier::SubCurve(curve, 0, reach, tolerance);
        leg.center = Bezier::Project(leg.way);
        // The offset counts left along the curve. A road that ends here runs towards the junction,
        // so the sign is turned to get the left as seen from the middle.
        const float toLeft = leg.ends ? -m_Path.m_PathWidth : m_Path.m_PathWidth;
        left.push_back(Bezier::OffsetCurve(leg.center, toLeft, tolerance));
        right.push_back(Bezier::OffsetCurve(leg.center, -toLeft, tolerance));
    }
    const int count = static_cast<int>(m_Legs.size());
    for (int a = 0; a < count; ++a) {
        const int b = (a + 1) % count;
        AddIntersection(a, b, Bezier::CurveCurveIntersection(right[a], left[b], tolerance));
    }
}

/// Keeps the furthest of the points where two edges meet: up to there the roads are one.
void JunctionBuilder::AddIntersection(int a, int b, const std::vector<Vector2>& points) {
    std::optional<OutlineIntersection> furthest;
    for (const Vector2& point : points) {
        const OutlineIntersection found{{a, b}, {PlaceOn(a, point), PlaceOn(b, point)}, point};
        if (!furthest || IsFurther(a, found.places[0], furthest->places[0])) furthest = found;
    }
    if (!furthest) return;
    const int index = static_cast<int>(m_Intersections.size());
    m_Intersections.push_back(*furthest);
    for (const int i : {a, b}) {
        Leg& leg = m_Legs[i];
        ++leg.intersections;
        if (leg.furthest < 0 || IsFurther(i, PlaceFor(i, index), PlaceFor(i, leg.furthest)))
            leg.furthest = index;
    }
}

JunctionBuilder::Place JunctionBuilder::PlaceOn(int leg, const Vector2& point) const {
    const auto closest = Bezier::FindClosestPoint2D(m_Legs[leg].center, point, 0);
    return {closest.segment, closest.t};
}

bool JunctionBuilder::IsFurther(int leg, const Place& place, const Place& other) const {
    // An ending road's parameters rise towards the junction, so there the smaller place is further
    // out.
    return m_Legs[leg].ends ? place < other : place > other;
}

const JunctionBuilder::Place& JunctionBuilder::PlaceFor(int leg, int intersection) const {
    const OutlineIntersection& at = m_Intersections[intersection];
    return at.places[at.paths[0] == leg ? 0 : 1];
}

/// A point on one of the leg's edges, seen from the junction.
Vector2 JunctionBuilder::EdgePoint(const Leg& leg, const Place& place, bool onTheLeft) const {
    const float side = onTheLeft != leg.ends ? m_Path.m_PathWidth : -m_Path.m_PathWidth;
    return Bezier::Evaluate(leg.center, place.segment, place.t) +
        side * Geom::Normal(Bezier::Derivative(leg.center, place.segment, place.t));
}

/// The point on the leg's other edge, across from where an edge meets the neighbour's.
Vector2 JunctionBuilder::Corner(int leg, int intersection) const {
    // The first leg of a pair is met on its right edge, so the point across lies on its left; for
    // the second it is the other way round.
    return EdgePoint(m_Legs[leg], PlaceFor(leg, intersection), m_Intersections[intersection].paths[0] == leg);
}

JunctionBuilder::Place JunctionBuilder::InnerEnd(const Leg& leg) {
    // Segments begin at every third point, so size - 4 is where the last one starts: 3 for a curve
    // of 7 points.
    return leg.ends ? Place{static_cast<int>(leg.center.size()) - 4, 1} : Place{0, 0};
}

// Walks the outline clockwise, one intersection at a time. The points go into the still empty mesh
// in the same order, so the numbers that add returns are vertex indices and Triangulate needs no
// offset.
void JunctionBuilder::BuildPolygon(TileMesh& tile) {
    std::vector<Vector2> polygon;
    const auto add = [&](const Vector2& point) {
        polygon.push_back(point);
        return static_cast<int>(polygon.size()) - 1;
    };
    for (int i = 0; i < static_cast<int>(m_Intersections.size()); ++i) {
        const auto [a, b] = m_Intersections[i].paths;
        Leg &before = m_Legs[a], &after = m_Legs[b];
        // An edge that meets no neighbour's is taken back to the junction's middle.
        if (before.intersections == 1) {
            add(EdgePoint(before, InnerEnd(before), true));
            before.left = add(Corner(a, i));
        }
        // Each leg ends square, where the further one of its two edges meets a neighbour's.
        if (before.furthest != i) before.right = add(Corner(a, before.furthest));
        // Say leg 1 meets leg 0 at intersection 0 and leg 2 at intersection 1, which is further
        // out. At 0 its left becomes the corner across from 1; at 1 its right becomes the meeting
        // point itself, so both lie at one place along the road.
        const int meeting = add(m_Intersections[i].point);
        if (before.furthest == i) before.right = meeting;
        after.left = after.furthest == i ? meeting : add(Corner(b, after.furthest));
        if (after.intersections == 1) {
            after.right = add(Corner(b, i));
            add(EdgePoint(after, InnerEnd(after), false));
        }
    }
    for (const Vector2& point : polygon)
        tile.mesh.positions.push_back(Geom::Unproject(point, m_Center.y));
    Geom::Triangulate(polygon, tile.mesh.triangles);
}

/// The length to keep clear on a leg, from the junction's middle.
float JunctionBuilder::ClearLength(const Leg& leg) const {
    const TVKTiledPath::JunctionSettings* settings = nullptr;
    // Held in a local because settings points into it. The last entry with the key decides;
    // any_cast gives null for another type, which leads to the default length.
    const auto attached = m_RoadMap.GetAttachedData(m_Junction);
    for (const auto& entry : attached) {
        const auto found = entry.data.find(TVKTiledPath::JUNCTION_SETTINGS_KEY);
        if (found != entry.data.end())
            settings = std::any_cast<TVKTiledPath::JunctionSettings>(&found->second);
    }
    if (!settings) return m_Path.m_TileJunctionLength;
    // With a size of 10 and a weight of 0.2, a road that ends at the junction keeps 8 clear, one
    // that starts there 12.
    return settings->size * (leg.point.point > 0 ? 1 - settings->weight : 1 + settings->weight);
}

/// Keeps the road clear, and fills what is left of the clear length with a strip from the polygon outwards.
void JunctionBuilder::BuildLeg(TileMesh& tile, const Leg& leg) {
    const float tolerance = m_Path.m_Tolerance, lengthTolerance = m_Path.m_ToleranceLength;
    // The leg has to be an element of m_Legs, since its index comes from its address. The place
    // was found on leg.center and is used on leg.way, so the two need the same segments.
    const Place edge = PlaceFor(static_cast<int>(&leg - m_Legs.data()), leg.furthest);
    const auto before = Bezier::SubCurve(leg.way, 0, 0, edge.segment, edge.t);
    const auto after =
        Bezier::SubCurve(leg.way, edge.segment, edge.t, static_cast<int>(leg.way.size()) - 4, 1);

    const float toEdge = Bezier::GetLength(leg.ends ? after : before, lengthTolerance);
    m_RoadOffsets.push_back({leg.point, std::max(leg.clearLength, toEdge)});
    // A clear length of 10, an edge at 4 and a spacing of 0.5 leave a strip of 5.5, while the road
    // offset stays 10. With nothing left there is no strip, and the outer point lies at the
    // polygon's edge.
    const float length = leg.clearLength - toEdge - m_Path.m_TileSpacing;

    Curves::Curve3D strip;
    if (length > 0 && leg.ends) {
        const float start = Bezier::GetLength(before, lengthTolerance) - length;
        strip = Bezier::SubCurve(before, std::max(0.0f, start), Everything, tolerance);
    } else if (length > 0) {
        strip = Bezier::SubCurve(after, 0, length, tolerance);
    }
    auto& outerPoints = leg.ends ? tile.inPoints : tile.outPoints;
    if (strip.empty()) {
        outerPoints.push_back(after.front());
        return;
    }
    const std::size_t inner =
        leg.ends ? strip.size() - 2 : 0; // with the next one, the control points at the polygon
    // Both control points at the polygon take its height, so the strip meets it without a step and
    // starts out level.
    strip[inner].y = strip[inner + 1].y = m_Center.y;
    outerPoints.push_back(leg.ends ? strip.front() : strip.back());

    const auto first = static_cast<std::uint32_t>(tile.mesh.positions.size());
    AddStrip(tile.mesh, strip, m_Path.m_PathWidth, m_Path.m_ToleranceFlatten);
    const auto end = static_cast<std::uint32_t>(tile.mesh.positions.size());
    // A road that ends here runs towards the junction: its left is the leg's right.
    const std::uint32_t stripLeft = leg.ends ? end - 1 : first, stripRight = leg.ends ? end - 2 : first + 1;
    const auto left = static_cast<std::uint32_t>(leg.left), right = static_cast<std::uint32_t>(leg.right);
    // Closes the seam between the polygon's end side, whose corners BuildPolygon stored, and the
    // strip's nearest pair of vertices.
    tile.mesh.triangles.insert(
        tile.mesh.triangles.end(), {left, stripRight, right, left, stripLeft, stripRight});
    (leg.ends ? tile.inCurve : tile.outCurve).push_back(std::move(strip));
}

}
