#pragma once
#include "Engine/Core/Math.h"
#include <cstdint>
#include <vector>

/// Point, segment and polygon geometry in single precision.
namespace TVK::Path::Geom {

using Engine::Vector2;
using Engine::Vector3;

bool CloseEnough(float a, float b, float tolerance);

/// Compares each coordinate by itself.
bool CloseEnough(const Vector3& a, const Vector3& b, float tolerance);

/// The distance of a point from a segment. Just past the end s1 it is still that from the segment's line.
float DistancePointSegment(const Vector3& p0, const Vector3& s0, const Vector3& s1);

/// Appends the triangles that fill a polygon whose sides don't cross: for a convex one, the fan around its
/// first point. The offset is the first point's index.
void Triangulate(
    const std::vector<Vector2>& polygon, std::vector<std::uint32_t>& triangles, std::uint32_t offset = 0);

/// The vector with length one, or zero where it is too short to have a direction.
inline Vector3 Direction(const Vector3& vector) {
    return Engine::Normalized(vector);
}
inline Vector2 Direction(const Vector2& vector) {
    return Vector2(Direction(Vector3(vector, 0)));
}

/// The direction a quarter turn to the left of the given one, seen with x to the right and y up.
inline Vector2 Normal(const Vector2& vector) {
    const Vector2 direction = Direction(vector);
    return {-direction.y, direction.x};
}

/// The same for a direction in space: level, with the normal of the direction seen from above as (x, z).
inline Vector3 Normal(const Vector3& vector) {
    const Vector3 direction = Direction(vector);
    return {-direction.z, 0, direction.x};
}

/// A point seen from above, as (x, z), and back at a height.
inline Vector2 Project(const Vector3& point) {
    return {point.x, point.z};
}
inline Vector3 Unproject(const Vector2& point, float y) {
    return {point.x, y, point.y};
}

}
