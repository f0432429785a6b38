#pragma once
#include "TVK/Path/BezierCurve.h"
#include "TVK/Path/Curves/ClosestPoint.h"
#include "TVK/Path/Joints.h"
#include "TVK/Path/RoadMap.h"
#include <optional>
#include <set>
#include <span>
#include <vector>

namespace TVK::Path {

/// Curves that are glued to each other by joints, so that branches leave and rejoin a track without gaps.
///
/// A derived class that keeps data of its own for points and curves overrides the five hooks, which keep its
/// numbers in step with the path's.
class TVKPath {
public:
    virtual ~TVKPath() = default;

    std::vector<BezierCurve> curves;
    std::vector<BezierJoint> joints;

    static void Describe(Engine::TypeBuilder<TVKPath>& type);

    /// The stored values, without regard to joints; none where there is no such point.
    const PathPoint* GetPoint(const PointId& id) const;
    bool IsEndpoint(const PointId& id) const;

    // Joints, in the order of the list unless said otherwise.
    std::vector<BezierJoint> GetJoints(int curve) const;         ///< of the curve's own points
    std::vector<BezierJoint> GetJoints(const PointId& id) const; ///< of the point itself
    std::vector<BezierJoint> GetAllJoints(const PointId& id) const;
    std::vector<BezierJoint> GetAttachedJoints(
        const PointId& id) const; ///< held at or after the point, by their own
    void SortJoints();

    /// Renumbers, moves or removes joints after a point was moved, removed, or inserted at a parameter.
    void UpdateJoints(const PointId& id, JointUpdateEvent event, float insertT = 0);
    /// Writes a place at the end of a segment as the next point. At a curve's last point there is no
    /// parameter.
    void NormaliseJoint(BezierJoint& joint) const;
    /// False where the joint's place depends, through other joints, on its own point or runs in a circle.
    bool CheckJointValid(const BezierJoint& joint) const;
    /// Moves every glued point, but those to leave alone, to its place. Throws a JointException.
    void ResolveJoints(std::span<const PointId> leaveAlone = {});
    Vector3 ResolveJoint(const BezierJoint& joint) const;

    /// The control points of a curve with all joints applied; none for fewer than two points.
    Curves::Curve3D GetCurve(int curve) const;
    /// Every curve, cut where others attach to it.
    std::vector<Curves::Curve3D> GetCurves() const;

    /// A place found on the screen. `pointIndex` is the segment's first control point, `distance` in squared
    /// pixels.
    struct ClosestPoint {
        int curveIndex = -1;
        int pointIndex = 0;
        float t = 0;
        float distance = 0;
        Vector3 position{0};
        bool Found() const { return curveIndex >= 0; }
    };
    ClosestPoint FindClosestPointToScreenPoint(
        const Vector2& point, const Curves::Bezier::ScreenProjection& camera) const;
    /// The same without the two segments that touch a point.
    ClosestPoint FindClosestPointToScreenPointExcludePoint(
        const Vector2& point, const Curves::Bezier::ScreenProjection& camera, const PointId& exclude) const;

    /// Splits a segment, by its number. The caller updates the joints.
    void InsertPoint(int curve, int segment, float t);
    void RemovePoint(const PointId& id);
    void RemoveCurve(int curve);
    /// Removes the curves without points.
    void Sanitise();

    const RoadMap& BuildRoadMap();
    /// The last one built, if any.
    const RoadMap* GetRoadMap() const { return m_RoadMap ? &*m_RoadMap : nullptr; }

    virtual void OnGatherPointData(const PointId& id, PointData& data) const {}
    virtual void OnAddPoint(const PointId& id) {}
    virtual void OnAddCurve(int curve) {}
    virtual void OnRemovePoint(const PointId& id) {} ///< before it goes
    virtual void OnRemoveCurve(int curve) {}         ///< before it goes

private:
    struct Resolving;

    Curves::Cubic<Vector3> GetSegment(int curve, int point, const Resolving* chain) const;
    Vector3 ResolvePoint(const PointId& id, const Resolving* chain) const;
    Vector3 ResolveJoint(const BezierJoint& joint, const Resolving* chain) const;
    const BezierJoint* FirstJoint(const PointId& id) const;
    bool CheckSegment(const PointId& id, std::set<int>& visited) const;

    std::optional<RoadMap> m_RoadMap;
};

}
