#include "RoadModel.h"
#include "TVK/Path/Curves/ArcLength.h"
#include "TVK/Path/Curves/Bezier.h"
#include <algorithm>
#include <cmath>
#include <map>

using namespace TVK::Path;
using Curves::Curve3D;
using Engine::MeshData;
using Engine::Pixel;
using Engine::Vector3;
namespace Bezier = Curves::Bezier;

namespace {

constexpr Pixel Bed(246, 236, 214), Kerb(255, 252, 244), Bank(176, 178, 122);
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

void AddRoadTile(MeshData& mesh, const TileMesh& tile, float halfWidth, const Pixel& color) {
    const Curve3D curve = Joined(tile.inCurve.at(0), tile.outCurve.at(0));
    const Way way(curve);
    AddColor(
        mesh, Way(Bezier::SubCurve(curve, Gap, Bezier::GetLength(curve) - Gap, 0.001f)), halfWidth, color);
    AddRibbon(mesh, way.At(-halfWidth, -BedDepth), way.At(halfWidth, -BedDepth), Bed);
    for (const int side : {-1, 1}) {
        const float inner = side * halfWidth, outer = side * (halfWidth + KerbWidth);
        AddKerb(mesh, way.At(inner, 0), way.At(outer, 0), side < 0);
    }
}

/// The edges that only one triangle has, each in the direction that keeps the shape on its right.
std::vector<Line> FindOutline(const MeshData& mesh) {
    const auto key = [&](std::uint32_t corner) {
        const Vector3& p = mesh.positions[corner];
        return std::pair(std::lround(p.x * 50), std::lround(p.z * 50));
    };
    std::map<std::pair<std::pair<long, long>, std::pair<long, long>>, Line> edges;
    for (std::size_t i = 0; i < mesh.triangles.size(); ++i) {
        const std::uint32_t a = mesh.triangles[i], b = mesh.triangles[i % 3 == 2 ? i - 2 : i + 1];
        if (key(a) == key(b) || edges.erase({key(b), key(a)})) continue;
        edges[{key(a), key(b)}] = {mesh.positions[a], mesh.positions[b]};
    }
    std::vector<Line> outline;
    for (auto& [ends, line] : edges)
        outline.push_back(std::move(line));
    return outline;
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

float DistanceFromAbove(const Vector3& a, const Vector3& b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

/// Lays a junction's shape, which is level, on its roads, and kerbs along its outline except where roads
/// leave.
void AddJunction(MeshData& mesh, const TileMesh& tile, float halfWidth, const Pixel& color) {
    const Line road = CrossingRoads(tile);
    MeshData top = tile.mesh;
    for (Vector3& corner : top.positions) {
        float height = 0, sum = 0;
        for (const Vector3& point : road) {
            const float weight = 1 / (std::pow(DistanceFromAbove(point, corner), 4.0f) + 1);
            height += point.y * weight;
            sum += weight;
        }
        if (sum > 0) corner.y = height / sum;
    }
    for (const Line& edge : FindOutline(top)) {
        const Vector3 middle = (edge[0] + edge[1]) / 2.0f, way = edge[1] - edge[0];
        const bool crossesRoad = std::ranges::any_of(
            road, [&](const Vector3& point) { return DistanceFromAbove(point, middle) < halfWidth * 0.7f; });
        if (crossesRoad) continue;
        const Vector3 outwards = Engine::Normalized(Vector3(-way.z, 0, way.x)) * KerbWidth;
        AddKerb(mesh, edge, {edge[0] + outwards, edge[1] + outwards}, true);
    }
    top.colors.assign(top.positions.size(), color);
    top.ComputeNormals();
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
    for (const VRN2::BoardTrack::Part& part : track.Parts()) {
        const bool isJunction =
            part.mesh >= junctions.data() && part.mesh < junctions.data() + junctions.size();
        // The place before the first tiles belongs to none.
        const Pixel color = part.tile ? ColorOf(colors, part.colourId) : Bed;
        if (!isJunction) {
            AddRoadTile(
                model[part.locations.at(0).sectionIndex()].mesh, *part.mesh, track.m_PathWidth, color);
            continue;
        }
        AddJunction(model.back().mesh, *part.mesh, track.m_PathWidth, color);
    }
    std::erase_if(model, [](const ModelPart& part) { return part.mesh.triangles.empty(); });
    return model;
}
