#pragma once
#include "TVK/Path/Geom.h"

/// Points, lines and segments in the plane: what the spinner's ticker is moved with.
namespace VRN2::Physics2D {

using Engine::Vector2;
using Engine::Vector3;
using TVK::Path::Geom::DistancePointSegment;

bool CloseEnough(const Vector2& p0, const Vector2& p1, float threshold);

/// The parameter, from 0 to 1, and the point of a segment that lie nearest to p0.
struct ClosestPt {
    float t;
    Vector2 p;
};
ClosestPt ClosestPtPointSegment(const Vector2& p0, const Vector2& s0, const Vector2& s1);

/// Where two lines cross. Parallel ones answer a0.
Vector3 LineLineIntersection(const Vector2& a0, const Vector2& a1, const Vector2& b0, const Vector2& b1);

/// Whether the lines through two segments cross within at least one of them; not for parallel ones.
bool SegmentSegmentIntersection(
    const Vector2& a0, const Vector2& a1, const Vector2& b0, const Vector2& b1, Vector2& intersection);

}
