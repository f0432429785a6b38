/*
 * Compares and measures points, and cuts polygons into triangles. Triangulate first finds which
 * way the polygon runs, then cuts off one corner after another from a list of the remaining
 * indices until two are left.
 */
#include "TVK/Path/Geom.h"
#include <algorithm>
#include <cmath>
#include <numeric>

namespace TVK::Path::Geom {

bool CloseEnough(float a, float b, float tolerance) {
    return std::abs(a - b) <= tolerance;
}

bool CloseEnough(const Vector3& a, const Vector3& b, float tolerance) {
    return CloseEnough(a.x, b.x, tolerance) && CloseEnough(a.y, b.y, tolerance) &&
        CloseEnough(a.z, b.z, tolerance);
}

float DistancePointSegment(const Vector3& p0, const Vector3& s0, const Vector3& s1) {
    const Vector3 toPoint = p0 - s0, segment = s1 - s0;
    // Points before s0 end here, and so does a segment whose ends are equal: its dot product is 0,
    // so it never reaches the division below.
    if (glm::dot(toPoint, segment) <= 0) return glm::length(toPoint);
    // Lengths were tuned with this bound of 1: with 0 curves would be cut into other pieces.
    if (glm::dot(p0 - s1, segment) >= 1) return glm::length(p0 - s1);
    return glm::length(glm::cross(toPoint, segment)) / glm::length(segment);
}

namespace {

/// Twice the area of a triangle, positive where its corners run counter-clockwise.
float Area(const Vector2& a, const Vector2& b, const Vector2& c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

}

void Triangulate(
    const std::vector<Vector2>& polygon, std::vector<std::uint32_t>& triangles, std::uint32_t offset) {
    float area = 0;
    for (std::size_t i = 2; i < polygon.size(); ++i)
        area += Area(polygon[0], polygon[i - 1], polygon[i]);
    // With this sign the tests below work for polygons of either direction; the triangles keep the
    // polygon's order of corners.
    const float turn = area < 0 ? -1.0f : 1.0f;

    std::vector<std::uint32_t> rest(polygon.size());
    std::iota(rest.begin(), rest.end(), 0u);
    const auto corner = [&](std::size_t i) { return polygon[rest[i % rest.size()]]; };
    const auto canBeCutOff = [&](std::size_t i) {
        const Vector2 a = corner(i - 1), b = corner(i), c = corner(i + 1);
        if (turn * Area(a, b, c) < 0) return false;
        return std::ranges::none_of(rest, [&](std::uint32_t index) {
            const Vector2& p = polygon[index];
            // Strictly inside only: the triangle's own corners are in rest too and would otherwise
            // block each cut.
            return turn * Area(a, b, p) > 0 && turn * Area(b, c, p) > 0 && turn * Area(c, a, p) > 0;
        });
    };
    while (rest.size() > 2) {
        // Starting at 1 keeps point 0 to the end, so a square gives 0, 1, 2 and then 0, 2, 3. Each
        // round removes one index, so the loop ends.
        std::size_t i = 1;
        while (i < rest.size() && !canBeCutOff(i))
            ++i;
        if (i == rest.size()) i = 1; // sides that cross: any corner will do
        triangles.insert(
            triangles.end(), {offset + rest[i - 1], offset + rest[i], offset + rest[(i + 1) % rest.size()]});
        rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

}
