#include "TVK/Path/Curves/Offset.h"
#include "TVK/Path/Curves/Roots.h"
#include "TVK/Path/Geom.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace TVK::Path::Curves::Bezier {

namespace {

/// A handle moved away along the bisector of the normals before and after it, so far that both sides move by
/// the offset.
template <class V>
V OffsetCorner(const V& point, const V& before, const V& after, float offset) {
    const float angle = std::acos(std::clamp(glm::dot(before, after), -1.0f, 1.0f));
    const float slope = std::tan(angle / 2);
    return point + Geom::Direction(before + after) * (offset * std::sqrt(slope * slope + 1));
}

template <class V>
Cubic<V> OffsetPiece(const Cubic<V>& piece, float offset) {
    const V n0 = Geom::Normal(piece.p1 - piece.p0);
    const V n1 = Geom::Normal(piece.p2 - piece.p1);
    const V n2 = Geom::Normal(piece.p3 - piece.p2);
    return {piece.p0 + offset * n0, OffsetCorner(piece.p1, n0, n1, offset),
        OffsetCorner(piece.p2, n1, n2, offset), piece.p3 + offset * n2};
}

template <class V>
void AppendWithoutEnd(Curve<V>& curve, const Cubic<V>& piece) {
    curve.insert(curve.end(), {piece.p0, piece.p1, piece.p2});
}

/// Where to cut a segment so that each piece bends one way only. Cuts close together count once: the piece between
/// them would be too short to have a normal of its own.
template <class V>
std::vector<float> Cuts(const Curve<V>& p, int i, float threshold) {
    constexpr float shortest = 0.01f;
    std::vector<float> cuts;
    for (const float t : Extremes(p, i)) {
        if (t < threshold || 1 - t < threshold) continue;
        if (cuts.empty() || t - cuts.back() >= shortest) cuts.push_back(t);
    }
    return cuts;
}

/// Appends the parallel of each piece of each segment, then the end of the last one.
template <class V, class AppendPiece>
Curve<V> Offset(const Curve<V>& p, float threshold, AppendPiece&& append) {
    Curve<V> result;
    V end{0};
    for (int i = 0; i < 3 * SegmentCount(p); i += 3) {
        const Curve<V> pieces = Split(p, i, Cuts(p, i, threshold));
        for (int k = 0; k < 3 * SegmentCount(pieces); k += 3)
            end = append(result, CubicAt(pieces, k));
    }
    if (!result.empty()) result.push_back(end);
    return result;
}

struct Box {
    Vector2 min, max;

    void Add(const Vector2& point) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    Vector2 Size() const { return max - min; }
    Vector2 Center() const { return (min + max) / 2.0f; }
};

Box BoundingBox(const Cubic<Vector2>& segment) {
    Box box{segment.p0, segment.p0};
    box.Add(segment.p3);
    for (int axis = 0; axis < 2; ++axis) {
        const float p0 = segment.p0[axis], p1 = segment.p1[axis], p2 = segment.p2[axis],
                    p3 = segment.p3[axis];
        const float a = 3 * (-p0 + 3 * p1 - 3 * p2 + p3), b = 6 * (p0 - 2 * p1 + p2), c = 3 * (p1 - p0);
        // This form of the quadratic's roots loses no digits and covers the case that a is 0.
        const float q = -(b + std::copysign(std::sqrt(b * b - 4 * a * c), b)) / 2;
        for (const float t : {q / a, c / q}) {
            if (t > 0 && t < 1) box.Add(segment.At(t));
        }
    }
    return box;
}

struct IntersectionSearch {
    float tolerance; ///< boxes no larger than this are a crossing
    float gap;       ///< boxes no further apart than this touch
    std::vector<Vector2> found;

    void Search(const Cubic<Vector2>& a, const Cubic<Vector2>& b) {
        const Box boxA = BoundingBox(a), boxB = BoundingBox(b);
        const Vector2 distance = glm::max(boxA.min - boxB.max, boxB.min - boxA.max);
        if (!(distance.x <= gap && distance.y <= gap)) return;

        const Vector2 size = glm::max(boxA.Size(), boxB.Size());
        if (size.x <= tolerance && size.y <= tolerance) {
            found.push_back((boxA.Center() + boxB.Center()) / 2.0f);
            return;
        }
        const auto [a0, a1] = a.Split(0.5f);
        const auto [b0, b1] = b.Split(0.5f);
        Search(a0, b0);
        Search(a0, b1);
        Search(a1, b0);
        Search(a1, b1);
    }
};

}

Curve2D OffsetCurve(const Curve2D& controlPoints, float offset, float tolerance) {
    return Offset(controlPoints, tolerance, [offset](Curve2D& result, const Cubic<Vector2>& piece) {
        const auto parallel = OffsetPiece(piece, offset);
        const Vector2 expected = piece.At(0.5f) + offset * Geom::Normal(piece.Derivative(0.5f));
        const Vector2 miss = parallel.At(0.5f) - expected;
        if (glm::dot(miss, miss) <= DEFAULT_TOLERANCE) {
            AppendWithoutEnd(result, parallel);
            return parallel.p3;
        }
        const auto [left, right] = piece.Split(0.5f);
        const auto second = OffsetPiece(right, offset);
        AppendWithoutEnd(result, OffsetPiece(left, offset));
        AppendWithoutEnd(result, second);
        return second.p3;
    });
}

Curve3D OffsetCurve(const Curve3D& controlPoints, float offset) {
    return Offset(controlPoints, 0.01f, [offset](Curve3D& result, const Cubic<Vector3>& piece) {
        const auto parallel = OffsetPiece(piece, offset);
        AppendWithoutEnd(result, parallel);
        return parallel.p3;
    });
}

Engine::Rect GetBoundingBox(const Curve2D& curve, int i) {
    const Box box = BoundingBox(CubicAt(curve, i));
    return {box.min.x, box.min.y, box.Size().x, box.Size().y};
}

std::vector<Vector2> CurveCurveIntersection(const Curve2D& c0, const Curve2D& c1, float tolerance) {
    // Far from the origin the numbers are coarser than a small tolerance, and boxes stop shrinking.
    float largest = 0;
    for (const Curve2D* curve : {&c0, &c1}) {
        for (const Vector2& point : *curve)
            largest = std::max({largest, std::abs(point.x), std::abs(point.y)});
    }
    tolerance = std::max(tolerance, 4 * std::numeric_limits<float>::epsilon() * largest);

    IntersectionSearch search{tolerance, tolerance / 100, {}};
    for (int i = 0; i < 3 * SegmentCount(c0); i += 3) {
        for (int k = 0; k < 3 * SegmentCount(c1); k += 3)
            search.Search(CubicAt(c0, i), CubicAt(c1, k));
    }
    return search.found;
}

}
