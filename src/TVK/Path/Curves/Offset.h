#pragma once
#include "TVK/Path/Curves/Bezier.h"

/// Curves beside curves, and where curves cross: what the edges of a road need.
namespace TVK::Path::Curves::Bezier {

/// The curve that runs beside the given one: to its left, seen with x to the right and y (or z) up. The
/// plane's form cuts a piece in two where its parallel would miss by more than the tolerance.
Curve2D OffsetCurve(const Curve2D& controlPoints, float offset, float tolerance = DEFAULT_TOLERANCE);
Curve3D OffsetCurve(const Curve3D& controlPoints, float offset);

/// The smallest upright rectangle that holds a segment.
Engine::Rect GetBoundingBox(const Curve2D& curve, int i);

/// Where two curves cross or touch. One crossing may be reported several times, within the tolerance of each
/// other.
std::vector<Vector2> CurveCurveIntersection(
    const Curve2D& c0, const Curve2D& c1, float tolerance = DEFAULT_TOLERANCE);

}
