/*
 * Turns vectors in the plane, and finds the common tangents of two circles from the normal that a
 * line has at both touching points.
 */
#include "TVK/Utils/VectorUtils.h"
#include <algorithm>
#include <cmath>

namespace TVK::VectorUtils {

Vector2 RotateVector(const Vector2& v, float angle) {
    const float c = std::cos(angle), s = std::sin(angle);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}

std::vector<Segment> GetTangents(const Vector2& p1, double r1, const Vector2& p2, double r2) {
    const glm::dvec2 from = p1, to = p2;
    const double distance = glm::distance(from, to);
    // Equal centres end here too, before the division by their distance.
    if (distance * distance <= (r1 - r2) * (r1 - r2)) return {};
    const glm::dvec2 v = (to - from) / distance;

    std::vector<Segment> result;
    for (const double side : {1.0, -1.0}) { // both circles on one side of the line, or one on each
        // The cosine between the centre line and the normal. Two radii of 1.5 at distance 5 give 0
        // for the outer lines and 3 / 5 = 0.6 for the inner ones, where h is 0.8.
        const double c = (r1 - side * r2) / distance;
        if (c * c > 1) continue;
        const double h = std::sqrt(std::max(0.0, 1 - c * c));
        for (const double turn : {1.0, -1.0}) {
            const glm::dvec2 normal{v.x * c - turn * h * v.y, v.y * c + turn * h * v.x};
            result.push_back({from + r1 * normal, to + side * r2 * normal});
        }
    }
    return result;
}

}
