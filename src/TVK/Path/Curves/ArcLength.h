#pragma once
#include "TVK/Path/Curves/Bezier.h"

/// Lengths along a poly-Bézier. The curve is measured by chords: a segment is cut into thirds until its
/// pieces are flat within the tolerance, at most six times.
namespace TVK::Path::Curves::Bezier {

inline constexpr int MAX_LEVEL = 6;

float GetLength(const Curve3D& p, float tolerance = DEFAULT_TOLERANCE);
float GetSegmentLength(const Curve3D& p, int i, float tolerance = DEFAULT_TOLERANCE);

enum TravelResult {
    NOT_DONE = 0,     ///< the start lies past the curve
    DONE = 1,         ///< the distance ended on the curve
    END_OF_CURVE = 2, ///< the curve ended first
};

struct Travelled {
    TravelResult result = NOT_DONE;
    int segment = -1;
    float endT = 0;
};

/// The place that lies a distance further along than (i, t). The parameter reached is as fine as the
/// tolerance.
Travelled Travel(const Curve3D& p, int i, float t, float distance, float tolerance = DEFAULT_TOLERANCE);
inline Travelled TravelCache(
    const Curve3D& p, int i, float t, float distance, float tolerance = DEFAULT_TOLERANCE) {
    return Travel(p, i, t, distance, tolerance);
}

/// The curve between two lengths from its start; empty where the first lies past the curve or past the
/// second.
Curve3D SubCurve(const Curve3D& p, float arcStart, float arcEnd, float tolerance);

struct Bend : Travelled {
    float curvature = 0;
};

/// The sharpest bend across the x axis on the way that Travel takes; no segment where the way has none.
Bend Curvature(const Curve3D& p, int i, float t, float distance, float tolerance = DEFAULT_TOLERANCE);

}
