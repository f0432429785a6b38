#include "RoadModel.h"
#include "TVK/Path/Curves/ArcLength.h"
#include "TVK/Path/Curves/Bezier.h"
#include <algorithm>
#include <cmath>
#include <map>
#include <set>

using namespace TVK::Path;
using Curves::Curve3D;
using Engine::MeshData;
using Engine::Pixel;
using Engine::Vector3;
namespace Bezier = Curves::Bezier;

namespace {

constexpr Pixel Bed(246, 236, 214), Kerb(255, 252, 244), Bank(176, 178, 122), Start(236, 184, 152);
constexpr float BedDepth = 0.1f; ///< below the tiles
constexpr float KerbHeight = 0.22f, KerbWidth = 0.55f;
constexpr float BankDepth = 1.6f;   ///< down to where the ground surely is
constexpr float Gap = 0.35f;        ///< between a tile's colour and its end
constexpr float PieceLength = 3.2f; ///< of kerbs

using Line = std::vector<Vector3>;

/// A ribbon between two lines, seen with the first one on the left and the way leading up.
void AddRibbon(MeshData& mesh, const Line& left, const Line& right, const Pixel& color) {
    MeshData ribbon;
    for (std::uint32_t i = 0; i < left.size(); ++i) {
        ribbon.positions.insert(ribbon.positions.end(), {left[i], right[i]});
        if (i == 0) continue;
        const std::uint32_t a = 2 * i - 2;
        ribbon.triangles.insert(ribbon.triangles.end(), {a, a + 2, a + 3, a, a + 3, a + 1});
    }
    ribbon.colors.assign(ribbon.positions.size(), color);
    ribbon.ComputeNormals();
    mesh.Append(ribbon);
}

/// Places on a road with the direction to its right.
struct Way {
    Line middle, right;

    explicit Way(const Curve3D& curve) {
        const int pieces = std::max(1, static_cast<int>(std::lround(Bezier::GetLength(curve) / PieceLength)));
        const int segments = Bezier::SegmentCount(curve);
        const int steps = std::max(1, (pieces + segments - 1) / segments);
        for (int i = 0; i < segments * steps; ++i)
            Add(curve, i / steps * 3, static_cast<float>(i % steps) / static_cast<float>(steps));
        Add(curve, (segments - 1) * 3, 1);
    }

    Line At(float offset, float height) const {
        Line line;
        for (std::size_t i = 0; i < middle.size(); ++i)
            line.push_back(middle[i] + right[i] * offset + Vector3(0, height, 0));
        return line;
    }

private:
    void Add(const Curve3D& curve, int segment, float t) {
        const Vector3 tangent = Bezier::Tangent(curve, segment, t);
        middle.push_back(Bezier::Evaluate(curve, segment, t));
        right.push_back(Engine::Normalized(Vector3(tangent.z, 0, -tangent.x)));
    }
};

/// The part that is the same on both sides of a road, or along a junction's edge: a kerb that stands on
/// `inner` and reaches outwards.
void AddKerb(MeshData& mesh, const Line& inner, const Line& outer, bool onTheLeft) {
    const auto lift = [](Line line, float height) {
        for (Vector3& point : line)
            point.y += height;
        return line;
    };
    const auto add = [&](const Line& near, const Line& far, const Pixel& color) {
        onTheLeft ? AddRibbon(mesh, far, near, color) : AddRibbon(mesh, near, far, color);
    };
    add(lift(inner, -BedDepth), lift(inner, KerbHeight), Kerb);
    add(lift(inner, KerbHeight), lift(outer, KerbHeight), Kerb);
    Line foot = lift(outer, -BankDepth);
    for (std::size_t i = 0; i < foot.size(); ++i)
        foot[i] += (outer[i] - inner[i]) * (BankDepth / KerbWidth * 0.5f);
    add(lift(outer, KerbHeight), lift(outer, 0), Kerb);
    add(lift(outer, 0), foot, Bank);
}

Curve3D Joined(const Curve3D& a, const Curve3D& b) {
    Curve3D whole = a;
    whole.insert(whole.end(), b.begin() + 1, b.end());
    return whole;
}

/// The coloured part, a little darker towards its edges.
void AddColor(MeshData& mesh, const Way& way, float halfWidth, const Pixel& color) {
    const auto darker = [](std::uint8_t part) { return static_cast<std::uint8_t>(part * 0.93f); };
    const Pixel edge(darker(color.r), darker(color.g), darker(color.b));
    const float inner = halfWidth - 0.7f;
    AddRibbon(mesh, way.At(-halfWidth, 0), way.At(-inner, 0), edge);
    AddRibbon(mesh, way.At(-inner, 0), way.At(inner, 0), color);
    AddRibbon(mesh, way.At(inner, 0), way.At(halfWidth, 0), edge);
}

/// The lengths left white at a tile's ends. A junction leaves none, so the tile before it leaves its part,
/// too.
struct Gaps {
    float first, last;

    Gaps(const VRN2::BoardTrack& track, const PointId& tile) {
        const int count = static_cast<int>(track.Mesh().roads[tile.curve].tiles.size());
        const PointId end{tile.curve, track.GetRoadMap()->LastPoint(tile.curve)};
        first = tile.point == 0 && track.RoadOffset({tile.curve, 0}) > 0 ? 2 * Gap : Gap;
        last = tile.point == count - 1 && track.RoadOffset(end) > 0 ? 2 * Gap : Gap;
    }
};

void AddRoadTile(
    MeshData& mesh, const TileMesh& tile, const Gaps& gaps, float halfWidth, const Pixel& color) {
    const Curve3D curve = Joined(tile.inCurve.at(0), tile.outCurve.at(0));
    const Way way(curve);
    const float length = Bezier::GetLength(curve);
    AddColor(mesh, Way(Bezier::SubCurve(curve, gaps.first, length - gaps.last, 0.001f)), halfWidth, color);
    AddRibbon(mesh, way.At(-halfWidth, -BedDepth), way.At(halfWidth, -BedDepth), Bed);
    for (const int side : {-1, 1}) {
        const float inner = side * halfWidth, outer = side * (halfWidth + KerbWidth);
        AddKerb(mesh, way.At(inner, 0), way.At(outer, 0), side < 0);
    }
}

float DistanceFromAbove(const Vector3& a, const Vector3& b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

/// An edge of a shape, which lies on its right.
struct Edge {
    Vector3 from, to;
    std::uint32_t next = 0; ///< the corner where it ends
    bool crossesRoad = false;

    Vector3 Way() const { return Engine::Normalized(Vector3(to.x - from.x, 0, to.z - from.z)); }
    Vector3 Outwards() const { return {-Way().z, 0, Way().x}; }
};

/// Lets triangles that meet at a place share its first corner, and drops those that have no area then.
void Weld(MeshData& mesh) {
    constexpr float Near = 0.1f;
    for (std::uint32_t& corner : mesh.triangles) {
        const Vector3 place = mesh.positions[corner];
        const auto first = std::ranges::find_if(
            mesh.positions, [&](const Vector3& other) { return DistanceFromAbove(place, other) < Near; });
        corner = static_cast<std::uint32_t>(first - mesh.positions.begin());
    }
    std::vector<std::uint32_t> whole;
    for (std::size_t i = 0; i < mesh.triangles.size(); i += 3) {
        const std::uint32_t a = mesh.triangles[i], b = mesh.triangles[i + 1], c = mesh.triangles[i + 2];
        if (a != b && b != c && c != a) whole.insert(whole.end(), {a, b, c});
    }
    mesh.triangles = std::move(whole);
}

/// The edges that only one triangle has, by the corner where they begin.
std::map<std::uint32_t, Edge> FindOutline(const MeshData& mesh) {
    std::set<std::pair<std::uint32_t, std::uint32_t>> edges;
    for (std::size_t i = 0; i < mesh.triangles.size(); ++i) {
        const std::uint32_t from = mesh.triangles[i], to = mesh.triangles[i % 3 == 2 ? i - 2 : i + 1];
        if (from != to && !edges.erase({to, from})) edges.insert({from, to});
    }
    std::map<std::uint32_t, Edge> outline;
    for (const auto& [from, to] : edges)
        outline[from] = {mesh.positions[from], mesh.positions[to], to};
    return outline;
}

/// Where the outer side of a kerb lies, seen from the corner between two edges: in line with the kerb of a
/// road that leaves there.
Vector3 KerbAt(const Edge& before, const Edge& after) {
    if (before.crossesRoad) return before.Way() * KerbWidth;
    if (after.crossesRoad) return -after.Way() * KerbWidth;
    const Vector3 between = before.Outwards() + after.Outwards();
    return between * (KerbWidth / std::max(glm::dot(between, after.Outwards()), 0.1f));
}

/// The middles of the roads that cross at a junction.
Line CrossingRoads(const TileMesh& tile) {
    Line road;
    for (const auto* curves : {&tile.inCurve, &tile.outCurve}) {
        for (const Curve3D& curve : *curves) {
            const Way way(curve);
            road.insert(road.end(), way.middle.begin(), way.middle.end());
        }
    }
    return road;
}

/// The corners at the ends of all roads.
Line FindRoadEnds(const VRN2::BoardTrack& track) {
    Line corners;
    for (const RoadMesh& road : track.Mesh().roads) {
        if (road.tiles.empty()) continue;
        const Way first(road.tiles.front().inCurve.at(0)), last(road.tiles.back().outCurve.at(0));
        for (const float side : {-track.m_PathWidth, track.m_PathWidth}) {
            corners.push_back(first.At(side, 0).front());
            corners.push_back(last.At(side, 0).back());
        }
    }
    return corners;
}

/// Lays a junction's shape, which is level, on its roads, and kerbs along its outline except where roads
/// leave.
void AddJunction(
    MeshData& mesh, const TileMesh& tile, const Line& roadEnds, float halfWidth, const Pixel& color) {
    constexpr float Near = 0.5f;
    const Line road = CrossingRoads(tile);
    MeshData top = tile.mesh;
    for (Vector3& corner : top.positions) {
        const auto isHere = [&](const Vector3& end) { return DistanceFromAbove(end, corner) < Near; };
        if (const auto end = std::ranges::find_if(roadEnds, isHere); end != roadEnds.end()) {
            corner = *end;
            continue;
        }
        float height = 0, sum = 0;
        for (const Vector3& point : road) {
            const float weight = 1 / (std::pow(DistanceFromAbove(point, corner), 4.0f) + 1);
            height += point.y * weight;
            sum += weight;
        }
        if (sum > 0) corner.y = height / sum;
    }

    Weld(top);
    std::map<std::uint32_t, Edge> outline = FindOutline(top);
    std::map<std::uint32_t, const Edge*> before;
    for (auto& [corner, edge] : outline) {
        const Vector3 middle = (edge.from + edge.to) / 2.0f;
        edge.crossesRoad = std::ranges::any_of(
            road, [&](const Vector3& point) { return DistanceFromAbove(point, middle) < halfWidth * 0.7f; });
        before[edge.next] = &edge;
    }
    for (const auto& [corner, edge] : outline) {
        if (edge.crossesRoad) continue;
        const Edge& next = outline.at(edge.next);
        AddKerb(mesh, {edge.from, edge.to},
            {edge.from + KerbAt(*before.at(corner), edge), edge.to + KerbAt(edge, next)}, true);
    }

    top.colors.assign(top.positions.size(), color);
    top.ComputeNormals();
    mesh.Append(top);
    for (Vector3& corner : top.positions)
        corner.y -= BedDepth;
    top.colors.assign(top.positions.size(), Bed);
    mesh.Append(top);
}

Pixel ColorOf(const TileColors& colors, const std::string& id) {
    const auto found = colors.find(id);
    return found == colors.end() ? Pixel(255, 0, 255) : found->second;
}

}

std::vector<ModelPart> MakeRoadModel(const VRN2::BoardTrack& track, const TileColors& colors) {
    std::vector<ModelPart> model(track.board->sections.size() + 1);
    model.back().name = "Junctions";
    for (std::size_t s = 0; s < track.board->sections.size(); ++s)
        model[s].name = track.board->sections[s].id;

    const auto& junctions = track.Mesh().junctions;
    const Line roadEnds = FindRoadEnds(track);
    for (const VRN2::BoardTrack::Part& part : track.Parts()) {
        const bool isJunction =
            part.mesh >= junctions.data() && part.mesh < junctions.data() + junctions.size();
        // The place before the first tiles belongs to none.
        const Pixel color = part.tile ? ColorOf(colors, part.colourId) : Start;
        if (!isJunction) {
            AddRoadTile(model[part.locations.at(0).sectionIndex()].mesh, *part.mesh,
                Gaps(track, part.mesh->roadTileIndex), track.m_PathWidth, color);
            continue;
        }
        AddJunction(model.back().mesh, *part.mesh, roadEnds, track.m_PathWidth, color);
    }
    std::erase_if(model, [](const ModelPart& part) { return part.mesh.triangles.empty(); });
    return model;
}
