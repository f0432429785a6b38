/*
 * Measures distances and crossings in the plane with dot and cross products, without square roots
 * or angles.
 */
#include "Varnley2/Path/Physics2D.h"
#include <algorithm>

namespace VRN2::Physics2D {

namespace {

float Cross(const Vector2& a, const Vector2& b) {
    return a.x * b.y - a.y * b.x;
}

}

bool CloseEnough(const Vector2& p0, const Vector2& p1, float threshold) {
    const Vector2 difference = p1 - p0;
    return glm::dot(difference, difference) <= threshold * threshold;
}

ClosestPt ClosestPtPointSegment(const Vector2& p0, const Vector2& s0, const Vector2& s1) {
    const Vector2 segment = s1 - s0;
    const float squaredLength = glm::dot(segment, segment);
    // A segment without length answers its first end. For p0 (3, 4) and a segment from (0, 0) to
    // (10, 0), t is 30 / 100 = 0.3 and the point (3, 0).
    const float t =
        squaredLength > 0 ? std::clamp(glm::dot(p0 - s0, segment) / squaredLength, 0.0f, 1.0f) : 0;
    return {t, s0 + t * segment};
}

Vector3 LineLineIntersection(const Vector2& a0, const Vector2& a1, const Vector2& b0, const Vector2& b1) {
    Vector2 crossing;
    SegmentSegmentIntersection(a0, a1, b0, b1, crossing);
    return {crossing.x, crossing.y, 0};
}

bool SegmentSegmentIntersection(
    const Vector2& a0, const Vector2& a1, const Vector2& b0, const Vector2& b1, Vector2& intersection) {
    const Vector2 a = a1 - a0, b = b1 - b0, between = a0 - b0;
    const float area = Cross(a, b);
    // Set before the parallel case returns, so that the caller gets a defined point even then;
    // LineLineIntersection, which ignores the result, relies on it.
    intersection = a0;
    if (area == 0) return false;
    const float ua = Cross(b, between) / area, ub = Cross(a, between) / area;
    intersection += ua * a;
    const auto isWithin = [](float t) { return t >= 0 && t <= 1; };
    return isWithin(ua) || isWithin(ub);
}

}
