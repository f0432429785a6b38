#pragma once
#include "TVK/Path/PointId.h"
#include <stdexcept>
#include <string>

namespace TVK::Path {

/// Glues a point of one curve to a place on another: to a point of it, or part-way along one of its segments.
struct BezierJoint {
    int curveIndex = -1; ///< the glued point
    int pointIndex = -1;
    int attachCurveIndex = -1; ///< the place that holds it: a curve,
    int attachPointIndex = -1; ///< its segment from this point on,
    float attachT = 0;         ///< and the parameter there; at the curve's last point no segment begins, so 0

    static void Describe(Engine::TypeBuilder<BezierJoint>& type);
    PointId Own() const { return {curveIndex, pointIndex}; }
    PointId Base() const { return {attachCurveIndex, attachPointIndex}; }
    bool IsAttachingPoint(const PointId& id) const { return Own() == id; }
    bool IsBasePoint(const PointId& id) const { return Base() == id; }

    bool operator==(const BezierJoint&) const = default;
};

/// A joint that could not be resolved, by its position in the path's list.
struct JointException : std::runtime_error {
    explicit JointException(int joint)
        : std::runtime_error("Something is wrong with Joint[" + std::to_string(joint) + "]"), joint(joint) {}
    int joint;
};

enum class JointUpdateEvent { MOVE, REMOVAL, ADDITION };

}
