/*
 * Cuts, projects and turns poly-Béziers, mostly by taking single segments out as cubics and
 * putting the results back into point lists. Neighbouring segments share an anchor, so each joint
 * must be written once. After a cut, the remaining piece runs from 0 to 1 again, and later
 * parameters have to be converted to it.
 */
#include "TVK/Path/Curves/Bezier.h"
#include "TVK/Path/Geom.h"
#include <algorithm>
#include <limits>

namespace TVK::Path::Curves::Bezier {

std::pair<Vector3, Vector3> Derivatives(const Curve3D& p, int i, float t) {
    const auto cubic = CubicAt(p, i);
    return {cubic.Derivative(t), cubic.SecondDerivative(t)};
}

Vector3 Tangent(const Curve3D& p, int i, float t) {
    return Geom::Direction(Derivative(p, i, t));
}

template <class V>
Curve<V> Split(const Curve<V>& p, int i, const std::vector<float>& t) {
    Curve<V> result;
    // Three points for each cut and four for the last piece.
    result.reserve(3 * t.size() + 4);
    auto rest = CubicAt(p, i);
    float reached = 0;
    for (const float cut : t) {
        // For cuts at 0.5 and 0.75 the second is (0.75 - 0.5) / (1 - 0.5) = 0.5 of what is left.
        // Rising cuts below 1 keep the divisor above zero.
        const auto [left, right] = rest.Split((cut - reached) / (1 - reached));
        // The left part's last point is left out because it is the first point of the rest, which
        // comes next.
        result.insert(result.end(), {left.p0, left.p1, left.p2});
        rest = right;
        reached = cut;
    }
    result.insert(result.end(), {rest.p0, rest.p1, rest.p2, rest.p3});
    return result;
}
// The template's body is visible only here, so every type that other files use must be
// instantiated here.
template Curve2D Split(const Curve2D&, int, const std::vector<float>&);
template Curve3D Split(const Curve3D&, int, const std::vector<float>&);

Curve3D SubCurve(const Curve3D& p, int startSegment, float startT, int endSegment, float endT) {
    // A place on an anchor belongs to two segments: take the one that lies within the stretch.
    if (startT == 1 && startSegment + 3 < static_cast<int>(p.size()) - 1) {
        startSegment += 3;
        startT = 0;
    }
    // An end at (6, 0) becomes (3, 1); otherwise a segment of no length would be added at the end.
    if (endT == 0 && endSegment > startSegment) {
        endSegment -= 3;
        endT = 1;
    }
    const auto first = CubicAt(p, startSegment).Split(startT).second;
    if (startSegment >= endSegment) {
        if (startT == 0 && endT == 1) return GetSegment(p, startSegment);
        // The end is converted to the piece behind startT: from 0.2 to 0.6 it is 0.4 / 0.8 = 0.5.
        // A start at 1 leaves no piece, and 0 avoids the division by zero.
        return ToCurve(first.Split(startT < 1 ? (endT - startT) / (1 - startT) : 0).first);
    }
    Curve3D result{first.p0, first.p1, first.p2};
    // Copies the whole segments in between. The end segment's anchor is left out, as it follows as
    // last.p0; for neighbouring segments the range is empty.
    result.insert(result.end(), p.begin() + startSegment + 3, p.begin() + endSegment);
    const auto last = CubicAt(p, endSegment).Split(endT).first;
    result.insert(result.end(), {last.p0, last.p1, last.p2, last.p3});
    return result;
}

Curve2D Project(const Curve3D& curve) {
    Curve2D result(curve.size());
    std::ranges::transform(curve, result.begin(), Geom::Project);
    return result;
}

Curve3D Unproject(const Curve2D& curve, float y) {
    Curve3D result(curve.size());
    std::ranges::transform(curve, result.begin(), [y](const Vector2& p) { return Geom::Unproject(p, y); });
    return result;
}

Curve3D Align(const Curve3D& p, int index) {
    Curve3D result = GetSegment(p, index);
    for (auto& point : result)
        point -= p[index];
    const Vector3 end = result[3];
    // A segment that ends where it began has no direction to turn, and normalizing would divide by
    // zero, so it is only moved.
    if (glm::dot(end, end) < 10 * std::numeric_limits<float>::denorm_min()) return result;

    // The shortest turn of the end's direction onto -x, by its axis (not yet of length one) and cosine.
    const Vector3 from = glm::normalize(end), to{-1, 0, 0};
    const Vector3 axis = glm::cross(from, to);
    const float cosine = glm::dot(from, to);
    for (auto& point : result) {
        // The axis has the sine as its length, so the formula needs no angle. An end at (0, 0, 2)
        // has axis (0, -1, 0) and cosine 0, and lands on (-2, 0, 0). Near a cosine of -1 the
        // division would blow up.
        if (cosine > -0.999999f) {
            point = point * cosine + glm::cross(axis, point) + axis * (glm::dot(axis, point) / (1 + cosine));
        } else {
            // The end already points along +x, where the cross product gives no usable axis; a
            // half turn about y does it and keeps heights.
            point = {-point.x, point.y, -point.z};
        }
    }
    return result;
}

}
