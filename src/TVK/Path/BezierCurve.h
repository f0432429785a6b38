#pragma once
#include "Engine/Core/Types.h"
#include "TVK/Path/Curves/Bezier.h"
#include <vector>

namespace TVK::Path {

using Engine::Quaternion;
using Engine::Vector2;
using Engine::Vector3;

/// A point of a path's curve. Handles are offsets from the position.
struct PathPoint {
    Vector3 position{0};
    Quaternion rotation{1, 0, 0, 0}; ///< how the track lies there
    Vector3 inHandle{0};
    Vector3 outHandle{0};

    static void Describe(Engine::TypeBuilder<PathPoint>& type);
};

/// A curve of a path as it is edited: points with handles. The first point's in-handle and the last one's
/// out-handle are kept but shape nothing.
struct BezierCurve {
    std::vector<PathPoint> points;

    static void Describe(Engine::TypeBuilder<BezierCurve>& type);

    int Count() const { return static_cast<int>(points.size()); }
    int Last() const { return Count() - 1; }

    /// The control points, without regard to joints.
    Curves::Curve3D GetCurve() const;
    static BezierCurve FromPoints(const Curves::Curve3D& controlPoints);
};

}
