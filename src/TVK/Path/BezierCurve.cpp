/*
 * Converts between points with handles and the flat list of control points. Handles are offsets in
 * one form and places in the other; rotations and the two outer handles don't survive the way
 * through the flat list.
 */
#include "TVK/Path/BezierCurve.h"

namespace TVK::Path {

Curves::Curve3D BezierCurve::GetCurve() const {
    // The first anchor is written unconditionally, so there must be at least one point.
    Curves::Curve3D result{points.front().position};
    for (int i = 1; i < Count(); ++i) {
        const PathPoint &from = points[i - 1], &to = points[i];
        result.insert(result.end(), {from.position + from.outHandle, to.position + to.inHandle, to.position});
    }
    return result;
}

BezierCurve BezierCurve::FromPoints(const Curves::Curve3D& controlPoints) {
    const int count = static_cast<int>(controlPoints.size());
    BezierCurve curve;
    // Anchors stand at every third place: of seven control points 0, 3 and 6 are anchors, and 2
    // and 4 are the handles of 3.
    for (int i = 0; i < count; i += 3) {
        PathPoint point{.position = controlPoints[i]};
        if (i > 0) point.inHandle = controlPoints[i - 1] - point.position;
        if (i + 1 < count) point.outHandle = controlPoints[i + 1] - point.position;
        curve.points.push_back(point);
    }
    return curve;
}

}
