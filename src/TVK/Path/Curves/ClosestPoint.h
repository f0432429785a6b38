#pragma once
#include "TVK/Path/Curves/Bezier.h"
#include <functional>
#include <limits>

/// Searches for the place of a poly-Bézier that lies nearest to a point.
namespace TVK::Path::Curves::Bezier {

/// The place found. Distances are squared, or whatever the caller's measure gives.
template <class V>
struct Closest {
    int segment = -1;
    float t = 0;
    float distance = std::numeric_limits<float>::max();
    V point{0};
};

/// How far a point of the curve is from the point looked for, in any unit: smaller means closer.
using CheckDelegate = std::function<float(const Vector3& curvePoint, const Vector3& point)>;

/// Where a camera shows a point, in pixels.
using ScreenProjection = std::function<Vector2(const Vector3&)>;

/// On equal distances the earlier segment wins. On a segment that winds, the place may be nearest only around
/// itself.
Closest<Vector3> FindClosestPoint(
    const Curve3D& p, const Vector3& inPoint, float tolerance = DEFAULT_TOLERANCE);
Closest<Vector3> FindClosestPoint(const Curve3D& p, const Vector3& inPoint, const CheckDelegate& check,
    float tolerance = DEFAULT_TOLERANCE);
Closest<Vector2> FindClosestPoint2D(
    const Curve2D& p, const Vector2& inPoint, float tolerance = DEFAULT_TOLERANCE);

/// The place that is drawn nearest to a point of the screen.
Closest<Vector3> FindClosestPoint2D(const Curve3D& p, const Vector2& inPoint, const ScreenProjection& camera);

/// The nearest of samples taken along one segment, with the tolerance as the step of the parameter.
Closest<Vector3> FindClosestPointInSegment(
    const Curve3D& p, int segment, const Vector3& inPoint, float tolerance);

/// A sphere that holds one segment, and the segment's length.
struct Cache {
    Vector3 center{0};
    float radius = 0;
    float length = 0;
};

std::vector<Cache> GenerateCache(const Curve3D& p, float tolerance = DEFAULT_TOLERANCE);

/// Searches only the five likeliest segments by their spheres, and those whose sphere holds the point.
Closest<Vector3> FindClosestPointCache(const Curve3D& p, const std::vector<Cache>& b, const Vector3& inPoint,
    float tolerance = DEFAULT_TOLERANCE);

}
