#pragma once
#include "TVK/Path/Curves/Cubic.h"
#include <utility>
#include <vector>

namespace TVK::Path::Curves {

using Engine::Vector2;
using Engine::Vector3;

/// A poly-Bézier: anchor, handle, handle, anchor, handle, handle, anchor ... so n anchors make 3n - 2 points.
template <class V>
using Curve = std::vector<V>;
using Curve2D = Curve<Vector2>;
using Curve3D = Curve<Vector3>;

/// Operations on poly-Béziers of any number of segments, in the plane or in space.
///
/// A segment is named by the place of its first anchor in the curve, which is three times the segment's
/// number; -1 means none. The curve must hold the segment.
namespace Bezier {

inline constexpr float DEFAULT_TOLERANCE = 0.0001f;

/// Lengths are not measured any finer than this.
inline constexpr float INCREDIBLY_LOW_BUT_STILL_FUNCTIONABLE_TOLERANCE = 0.0001f;

template <class V>
int SegmentCount(const Curve<V>& p) {
    return (static_cast<int>(p.size()) - 1) / 3;
}

template <class V>
Cubic<V> CubicAt(const Curve<V>& p, int i) {
    return {p[i], p[i + 1], p[i + 2], p[i + 3]};
}

template <class V>
Curve<V> ToCurve(const Cubic<V>& cubic) {
    return {cubic.p0, cubic.p1, cubic.p2, cubic.p3};
}

template <class V>
V Evaluate(const Curve<V>& p, int i, float t) {
    return CubicAt(p, i).At(t);
}
template <class V>
V Evaluate(float t, const Curve<V>& p, int i = 0) {
    return CubicAt(p, i).At(t);
}

template <class V>
V Derivative(const Curve<V>& p, int i, float t) {
    return CubicAt(p, i).Derivative(t);
}

/// The first and the second derivative.
std::pair<Vector3, Vector3> Derivatives(const Curve3D& p, int i, float t);

/// The direction of travel, zero where the curve stands still.
Vector3 Tangent(const Curve3D& p, int i, float t);

/// The parts of one segment before and after t, four points each.
template <class V>
std::pair<Curve<V>, Curve<V>> SplitSegment(const Curve<V>& p, int i, float t) {
    const auto [left, right] = CubicAt(p, i).Split(t);
    return {ToCurve(left), ToCurve(right)};
}

/// One segment cut at all the given parameters, which rise and stay below 1.
template <class V>
Curve<V> Split(const Curve<V>& p, int i, const std::vector<float>& t);

template <class V>
Curve<V> GetSegment(const Curve<V>& p, int i) {
    return ToCurve(CubicAt(p, i));
}

/// The curve from one place to a later one.
Curve3D SubCurve(const Curve3D& p, int startSegment, float startT, int endSegment, float endT);

/// The curve seen from above, as (x, z), and back at one height.
Curve2D Project(const Curve3D& curve);
Curve3D Unproject(const Curve2D& curve, float y);

/// One segment moved to begin at the origin and turned to end on the negative x axis.
Curve3D Align(const Curve3D& p, int index);

}
}
