/*
 * Turns a curve into a flat ribbon of triangles. AddStrip takes the curve one cubic segment at a
 * time, and Strip halves each segment until its pieces are nearly straight, then adds two corners
 * per piece and ties them to the pair before. Results are appended, so the mesh may already hold
 * other shapes.
 */
#include "TVK/Path/PathMesh.h"
#include "TVK/Path/Geom.h"

namespace TVK::Path {

namespace {

using Segment = Curves::Cubic<Engine::Vector3>;

struct Strip {
    Engine::MeshData& mesh;
    float halfWidth;
    float flatness;

    void AddPair(const Engine::Vector3& point, const Engine::Vector3& direction) {
        const Engine::Vector3 side = Geom::Direction(Geom::Normal(direction)) * halfWidth;
        mesh.positions.push_back(point + side);
        mesh.positions.push_back(point - side);
    }

    // Adds only the end of each piece, so the pair for the segment's start must already be in the
    // mesh. The first half goes before the second to keep the pairs in order.
    void Flatten(const Segment& segment, int level) {
        // Ten halvings make at most 1024 pieces of a segment, even with a flatness of zero.
        constexpr int deepest = 10;
        const auto isNear = [&](const Engine::Vector3& handle) {
            return Geom::DistancePointSegment(handle, segment.p0, segment.p3) < flatness;
        };
        if (level < deepest && !(isNear(segment.p1) && isNear(segment.p2))) {
            const auto [first, second] = segment.Split(0.5f);
            Flatten(first, level + 1);
            Flatten(second, level + 1);
            return;
        }
        AddPair(segment.p3, segment.p3 - segment.p2);
        // With 4 corners in the mesh, the triangles are 0, 2, 1 and 1, 2, 3.
        const auto count = static_cast<std::uint32_t>(mesh.positions.size());
        mesh.triangles.insert(
            mesh.triangles.end(), {count - 4, count - 2, count - 3, count - 3, count - 2, count - 1});
    }
};

}

void AddStrip(Engine::MeshData& mesh, const Curves::Curve3D& curve, float halfWidth, float flatness) {
    Strip strip{mesh, halfWidth, flatness};
    for (int i = 0; i < 3 * Curves::Bezier::SegmentCount(curve); i += 3) {
        const Segment segment = Curves::Bezier::CubicAt(curve, i);
        strip.AddPair(segment.p0, segment.p1 - segment.p0);
        strip.Flatten(segment, 0);
    }
}

}
