#pragma once
#include "Engine/Core/Math.h"
#include <vector>

namespace TVK::VectorUtils {

using Engine::Vector2;
using Engine::Vector3;

struct Segment {
    Vector2 p0{0};
    Vector2 p1{0};

    Vector2 m() const { return p1 - p0; }
};

/// A point seen from above, and back at a height.
inline Vector2 XZ(const Vector3& v) {
    return {v.x, v.z};
}
inline Vector3 XY(const Vector2& v, float y) {
    return {v.x, y, v.y};
}

/// Turns counter-clockwise by an angle in radians.
Vector2 RotateVector(const Vector2& v, float angle);

/// The lines that touch two circles, from the one's touching point to the other's: first the outer two, then
/// the inner two. Circles that overlap have no inner ones, circles within each other none at all.
std::vector<Segment> GetTangents(const Vector2& p1, double r1, const Vector2& p2, double r2);

}
