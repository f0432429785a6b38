/*
 * Finds the place on a curve that is nearest to a point, by one of two methods. SearchSegment
 * narrows an interval between two probes, and Sample tries even steps of the parameter. Both take
 * the measure from the caller, so the distance in a result is whatever that measure returns, which
 * is the square for the built-in one. FindClosestPointCache searches only chosen segments and
 * relies on GenerateCache having been run on the same curve.
 */
#include "TVK/Path/Curves/ClosestPoint.h"
#include "TVK/Path/Curves/ArcLength.h"
#include "TVK/Path/Curves/Top.h"
#include <algorithm>
#include <cmath>

namespace TVK::Path::Curves::Bezier {

namespace {

// Squares sort the same way as lengths and need no root. Tolerances in the searches are therefore
// compared with differences of squares.
constexpr auto SquaredDistance = [](const auto& a, const auto& b) { return glm::dot(a - b, a - b); };

/// Narrows an interval of the parameter by a third at a time, towards the nearer of two probes.
template <class V, class Measure>
Closest<V> SearchSegment(
    const Curve<V>& p, int segment, const V& inPoint, Measure&& measure, float tolerance) {
    const auto cubic = CubicAt(p, segment);
    Closest<V> best{.segment = segment};
    float start = 0;
    // The tolerance may be finer than the measure's last digit: then the interval itself ends the search.
    for (float width = 1; width > std::numeric_limits<float>::epsilon(); width *= Cubic<V>::SecondThird) {
        const float x1 = start + width * Cubic<V>::FirstThird, x2 = start + width * Cubic<V>::SecondThird;
        const float d1 = measure(cubic.At(x1), inPoint), d2 = measure(cubic.At(x2), inPoint);
        const float nearer = d1 <= d2 ? d1 : d2;
        // The search ends once a round changes the nearer distance by less than the tolerance.
        const bool found = std::abs(best.distance - nearer) < tolerance;
        best.distance = nearer;
        best.t = d1 <= d2 ? x1 : x2;
        if (found) break;
        // If the second probe is nearer, the first third is dropped: from 0 to 1 the interval
        // becomes 1/3 to 1. Otherwise the start stays and the smaller width cuts off the last
        // third.
        if (d1 > d2) start = x1;
    }
    return best;
}

template <class V, class Measure>
Closest<V> Search(const Curve<V>& p, const V& inPoint, Measure&& measure, float tolerance) {
    Closest<V> best;
    for (int i = 0; i < 3 * SegmentCount(p); i += 3) {
        const auto found = SearchSegment(p, i, inPoint, measure, tolerance);
        if (found.distance < best.distance) best = found;
    }
    // The point is worked out once, for the winner; a curve without segments has none to evaluate.
    if (best.segment >= 0) best.point = Evaluate(p, best.segment, best.t);
    return best;
}

/// Takes samples of one segment at even steps of the parameter, without its end.
template <class Measure>
void Sample(const Curve3D& p, int segment, float step, Measure&& measure, Closest<Vector3>& best) {
    const auto cubic = CubicAt(p, segment);
    for (float t = 0; t < 1; t += step) {
        const Vector3 point = cubic.At(t);
        const float distance = measure(point);
        if (distance < best.distance) best = {segment, t, distance, point};
    }
}

}

Closest<Vector3> FindClosestPoint(const Curve3D& p, const Vector3& inPoint, float tolerance) {
    return Search(p, inPoint, SquaredDistance, tolerance);
}

// The check takes the place of the squared distance: the smaller value wins, and the tolerance is
// in its units.
Closest<Vector3> FindClosestPoint(
    const Curve3D& p, const Vector3& inPoint, const CheckDelegate& check, float tolerance) {
    return Search(p, inPoint, check, tolerance);
}

Closest<Vector2> FindClosestPoint2D(const Curve2D& p, const Vector2& inPoint, float tolerance) {
    return Search(p, inPoint, SquaredDistance, tolerance);
}

Closest<Vector3> FindClosestPoint2D(
    const Curve3D& p, const Vector2& inPoint, const ScreenProjection& camera) {
    // About 500 samples a segment, each with a call to the camera.
    constexpr float step = 0.002f;
    Closest<Vector3> best;
    const auto onScreen = [&](const Vector3& point) { return SquaredDistance(camera(point), inPoint); };
    for (int i = 0; i < 3 * SegmentCount(p); i += 3)
        Sample(p, i, step, onScreen, best);
    return best;
}

// Looks at the whole segment evenly, so a distance with several dips still yields its lowest
// sample. That costs up to about 10000 samples at the smallest step.
Closest<Vector3> FindClosestPointInSegment(
    const Curve3D& p, int segment, const Vector3& inPoint, float tolerance) {
    // A smaller step would at some point no longer move the parameter.
    const float step = std::max(DEFAULT_TOLERANCE, tolerance);
    Closest<Vector3> best{.segment = segment};
    Sample(p, segment, step, [&](const Vector3& point) { return SquaredDistance(point, inPoint); }, best);
    return best;
}

std::vector<Cache> GenerateCache(const Curve3D& p, float tolerance) {
    std::vector<Cache> result;
    for (int i = 0; i < 3 * SegmentCount(p); i += 3) {
        const auto cubic = CubicAt(p, i);
        // A Bézier segment stays within the hull of its control points, so a sphere around their
        // mean that holds all four holds the segment too.
        Cache cache{.center = (cubic.p0 + cubic.p1 + cubic.p2 + cubic.p3) / 4.0f};
        for (const Vector3& point : {cubic.p0, cubic.p1, cubic.p2, cubic.p3}) {
            cache.radius = std::max(cache.radius, glm::length(point - cache.center));
        }
        cache.length = GetSegmentLength(p, i, tolerance);
        result.push_back(cache);
    }
    return result;
}

// The cache must have an entry for each segment of the curve, in the same order, as both are read
// by the same number.
Closest<Vector3> FindClosestPointCache(
    const Curve3D& p, const std::vector<Cache>& b, const Vector3& inPoint, float tolerance) {
    Top<float, int> likeliest(5);
    std::vector<int> order, inside;
    for (int k = 0; k < SegmentCount(p); ++k) {
        // Negative where the point lies within the segment's sphere: a distance of 3 and a radius
        // of 5 give 9 - 25 = -16.
        const float key = SquaredDistance(b[k].center, inPoint) - b[k].radius * b[k].radius;
        if (key < 0) inside.push_back(k);
        likeliest.Add(key, k);
    }
    for (const auto& pair : likeliest.Values())
        order.push_back(pair.value);
    // Every segment whose sphere holds the point is searched, whatever the limited list has kept.
    // One that stands in both lists is searched twice, which costs time but can't change the
    // result.
    order.insert(order.end(), inside.begin(), inside.end());

    Closest<Vector3> best;
    for (const int k : order) {
        // The cache counts segments, while the curve names them by their first anchor, hence 3 *
        // k.
        const auto found = SearchSegment(p, 3 * k, inPoint, SquaredDistance, tolerance);
        if (found.distance < best.distance) best = found;
    }
    if (best.segment >= 0) best.point = Evaluate(p, best.segment, best.t);
    return best;
}

}
