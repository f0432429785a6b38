#pragma once
#include "Engine/Render/Mesh.h"
#include "TVK/Path/Curves/Bezier.h"
#include "TVK/Path/PointId.h"
#include <vector>

namespace TVK::Path {

/// One field of the road, or a junction: its shape, and the ways in and out.
struct TileMesh {
    PointId roadTileIndex; ///< road and place in it; for a junction, its first leg in the road map
    Engine::MeshData mesh; ///< positions and triangles only
    Engine::Vector3 center{0};
    std::vector<Engine::Vector3> inPoints, outPoints;
    std::vector<Curves::Curve3D> inCurve, outCurve; ///< towards the centre, and on from it
};

struct RoadMesh {
    std::vector<TileMesh> tiles; ///< in the direction of travel
};

struct PathMesh {
    std::vector<RoadMesh> roads;
    std::vector<TileMesh> junctions;
};

/// Appends a level ribbon along a curve, half as wide as given to each side. Its corners come in pairs, the
/// one to the left of the way first. A bend is cut into pieces until these are flat within the tolerance.
void AddStrip(Engine::MeshData& mesh, const Curves::Curve3D& curve, float halfWidth, float flatness);

}
