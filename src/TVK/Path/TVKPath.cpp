/*
 * Works out where glued points lie, and keeps the joints in step as points and curves come and go.
 * A joint names its own point and a place on a curve. Places are found by a recursion through
 * ResolveJoint, GetSegment and ResolvePoint, so GetCurve sees glued points in place even before
 * ResolveJoints has stored them. Removals change the curves first and then renumber the joints,
 * because NormaliseJoint judges a joint by the curves as they stand.
 */
#include "TVK/Path/TVKPath.h"
#include <algorithm>
#include <cmath>
#include <tuple>

namespace TVK::Path {

namespace {

// Returns copies, so a result stays usable while the list of joints changes.
template <class Predicate>
std::vector<BezierJoint> Select(const std::vector<BezierJoint>& joints, Predicate&& predicate) {
    std::vector<BezierJoint> result;
    std::ranges::copy_if(joints, std::back_inserter(result), predicate);
    return result;
}

void SortByOwnPoint(std::vector<BezierJoint>& joints) {
    std::ranges::sort(joints, {}, [](const BezierJoint& joint) {
        // The attachment fields break ties: the sort is not stable, and without them equal joints
        // could land in either order.
        return std::tuple(joint.curveIndex, joint.pointIndex, joint.attachT, joint.attachCurveIndex,
            joint.attachPointIndex);
    });
}

}

const PathPoint* TVKPath::GetPoint(const PointId& id) const {
    // The curve's number must be tested first, since the last test already looks into that curve.
    const bool exists = id.curve >= 0 && id.curve < static_cast<int>(curves.size()) && id.point >= 0 &&
        id.point < curves[id.curve].Count();
    return exists ? &curves[id.curve].points[id.point] : nullptr;
}

bool TVKPath::IsEndpoint(const PointId& id) const {
    return id.point == 0 || id.point == curves.at(id.curve).Last();
}

std::vector<BezierJoint> TVKPath::GetJoints(int curve) const {
    return Select(joints, [=](const BezierJoint& joint) { return joint.curveIndex == curve; });
}

std::vector<BezierJoint> TVKPath::GetJoints(const PointId& id) const {
    return Select(joints, [=](const BezierJoint& joint) { return joint.IsAttachingPoint(id); });
}

std::vector<BezierJoint> TVKPath::GetAllJoints(const PointId& id) const {
    return Select(joints,
        [=](const BezierJoint& joint) { return joint.IsAttachingPoint(id) || joint.IsBasePoint(id); });
}

std::vector<BezierJoint> TVKPath::GetAttachedJoints(const PointId& id) const {
    auto result = Select(joints, [=](const BezierJoint& joint) { return joint.IsBasePoint(id); });
    SortByOwnPoint(result);
    return result;
}

void TVKPath::SortJoints() {
    SortByOwnPoint(joints);
}

// Edits a copy of each joint and builds a new list. The curves must already hold the change,
// because NormaliseJoint checks whether a segment still follows the attached point.
void TVKPath::UpdateJoints(const PointId& id, JointUpdateEvent event, float insertT) {
    const auto isGone = [&](BezierJoint& joint) {
        const bool ownCurve = joint.curveIndex == id.curve, heldHere = joint.attachCurveIndex == id.curve;
        if (event == JointUpdateEvent::MOVE) return joint.Own() == id;
        if (event == JointUpdateEvent::REMOVAL) {
            // A base stands for the whole segment that starts at it, so joints anywhere up to the
            // next point go too. Higher numbers drop by one.
            if (joint.Own() == id || joint.Base() == id) return true;
            if (ownCurve && joint.pointIndex > id.point) --joint.pointIndex;
            if (heldHere && joint.attachPointIndex > id.point) --joint.attachPointIndex;
            return false;
        }
        if (ownCurve && joint.pointIndex >= id.point) ++joint.pointIndex;
        if (heldHere && joint.attachPointIndex >= id.point) {
            ++joint.attachPointIndex;
        } else if (heldHere && joint.attachPointIndex == id.point - 1) {
            // The segment before the new point was cut at insertT, so the parameter is stretched
            // to the half that holds the joint. With a cut at 0.5, a joint at 0.25 stays in front
            // at 0.25 / 0.5 = 0.5, and one at 0.75 goes behind at (0.75 - 0.5) / 0.5 = 0.5.
            if (joint.attachT < insertT) {
                joint.attachT /= insertT;
            } else {
                ++joint.attachPointIndex;
                // A cut at 1 leaves no length behind it and would divide by zero.
                joint.attachT = insertT < 1 ? (joint.attachT - insertT) / (1 - insertT) : 0;
            }
        }
        return false;
    };
    std::vector<BezierJoint> kept;
    for (BezierJoint joint : joints) {
        if (isGone(joint)) continue;
        NormaliseJoint(joint);
        kept.push_back(joint);
    }
    joints = std::move(kept);
}

// Gives a place a single spelling. On a curve of four points, point 1 with parameter 1 becomes
// point 2 with 0, while at point 3 no segment follows and the parameter is simply set to 0.
void TVKPath::NormaliseJoint(BezierJoint& joint) const {
    const bool hasSegment = GetPoint({joint.attachCurveIndex, joint.attachPointIndex + 1}) != nullptr;
    if (hasSegment && std::abs(joint.attachT - 1) > 0.000001f) return;
    if (hasSegment) ++joint.attachPointIndex;
    joint.attachT = 0;
}

bool TVKPath::CheckJointValid(const BezierJoint& joint) const {
    // The own point counts as visited from the start, so a trail that leads back to it fails.
    std::set<int> visited{joint.Own().HashCode()};
    return CheckSegment(joint.Base(), visited);
}

// A place on a segment depends on both ends, so the joints at the start and at the end are
// followed in turn.
bool TVKPath::CheckSegment(const PointId& id, std::set<int>& visited) const {
    if (!visited.insert(id.HashCode()).second) return false;
    const BezierJoint* start = FirstJoint(id);
    if (start && !CheckSegment(start->Base(), visited)) return false;

    const PointId end{id.curve, id.point + 1};
    if (visited.contains(end.HashCode())) return false;
    const BezierJoint* next = FirstJoint(end);
    return !next || CheckSegment(next->Base(), visited);
}

// Positions are computed from joints and unglued points, not from what this loop has already
// written, so the order of a chain in the list does not matter. After a failure the points written
// so far keep their new positions.
void TVKPath::ResolveJoints(std::span<const PointId> leaveAlone) {
    for (BezierJoint& joint : joints)
        NormaliseJoint(joint);
    for (std::size_t i = 0; i < joints.size(); ++i) {
        const PointId own = joints[i].Own();
        if (std::ranges::find(leaveAlone, own) != leaveAlone.end()) continue;
        // A missing curve or point, reported by at() as std::out_of_range, and a circle of joints
        // both arrive as std::logic_error.
        try {
            curves.at(own.curve).points.at(own.point).position = ResolveJoint(joints[i]);
        } catch (const std::logic_error&) {
            throw JointException(static_cast<int>(i));
        }
    }
}

/// The points whose joints are being followed: one that turns up again would be followed for ever.
struct TVKPath::Resolving {
    PointId point;
    // Each link lives in the stack frame of a ResolvePoint call and must not outlive it.
    const Resolving* previous;
};

Vector3 TVKPath::ResolveJoint(const BezierJoint& joint) const {
    return ResolveJoint(joint, nullptr);
}

Vector3 TVKPath::ResolveJoint(const BezierJoint& joint, const Resolving* chain) const {
    const PointId base = joint.Base();
    // The last point begins no segment, so the parameter is not used there.
    if (base.point == curves.at(base.curve).Last()) return ResolvePoint(base, chain);
    return GetSegment(base.curve, base.point, chain).At(joint.attachT);
}

// A point without a joint ends the recursion with its stored position. If A is glued to B and B to
// A, resolving A follows B and throws on meeting A again.
Vector3 TVKPath::ResolvePoint(const PointId& id, const Resolving* chain) const {
    const BezierJoint* joint = FirstJoint(id);
    if (!joint) return curves.at(id.curve).points.at(id.point).position;
    for (const Resolving* link = chain; link; link = link->previous) {
        if (link->point == id) throw std::logic_error("Joints run in a circle at " + id.ToString());
    }
    const Resolving here{id, chain};
    return ResolveJoint(*joint, &here);
}

Curves::Cubic<Vector3> TVKPath::GetSegment(int curve, int point, const Resolving* chain) const {
    const auto& points = curves.at(curve).points;
    const Vector3 from = ResolvePoint({curve, point}, chain), to = ResolvePoint({curve, point + 1}, chain);
    // Handles are offsets from their point, so they move along with the resolved ends.
    return {from, from + points[point].outHandle, to + points[point + 1].inHandle, to};
}

// The pointer looks into the list of joints and holds only until that list changes.
const BezierJoint* TVKPath::FirstJoint(const PointId& id) const {
    const auto found = std::ranges::find(joints, id, &BezierJoint::Own);
    return found != joints.end() ? &*found : nullptr;
}

Curves::Curve3D TVKPath::GetCurve(int curve) const {
    Curves::Curve3D result;
    for (int point = 0; point < curves.at(curve).Last(); ++point) {
        const auto segment = GetSegment(curve, point, nullptr);
        // Neighbouring segments share a control point, which is stored once. Four points give ten
        // control points, and segment k starts at index 3k, which the searches and cuts rely on.
        if (result.empty()) result.push_back(segment.p0);
        result.insert(result.end(), {segment.p1, segment.p2, segment.p3});
    }
    return result;
}

std::vector<Curves::Curve3D> TVKPath::GetCurves() const {
    std::vector<Curves::Curve3D> result;
    for (int curve = 0; curve < static_cast<int>(curves.size()); ++curve) {
        const Curves::Curve3D whole = GetCurve(curve);
        if (whole.empty()) continue;
        const int last = curves[curve].Last();
        int startPoint = 0;
        float startT = 0;
        // Ends a piece here and starts the next. A place not beyond the last cut is skipped, so a
        // joint at the very start makes no empty piece.
        const auto cutAt = [&](int point, float t) {
            if (std::pair(point, t) <= std::pair(startPoint, startT)) return;
            result.push_back(Curves::Bezier::SubCurve(whole, 3 * startPoint, startT, 3 * point, t));
            startPoint = point;
            startT = t;
        };
        for (int point = 0; point < last; ++point) {
            if (const auto attached = GetAttachedJoints({curve, point}); !attached.empty()) {
                cutAt(point, attached.front().attachT);
            }
        }
        cutAt(last, 0);
    }
    return result;
}

TVKPath::ClosestPoint TVKPath::FindClosestPointToScreenPoint(
    const Vector2& point, const Curves::Bezier::ScreenProjection& camera) const {
    return FindClosestPointToScreenPointExcludePoint(point, camera, {-1, -1});
}

TVKPath::ClosestPoint TVKPath::FindClosestPointToScreenPointExcludePoint(
    const Vector2& point, const Curves::Bezier::ScreenProjection& camera, const PointId& exclude) const {
    ClosestPoint best;
    const auto search = [&](int curve, int firstPoint, const Curves::Curve3D& part) {
        const auto found = Curves::Bezier::FindClosestPoint2D(part, point, camera);
        // On a tie the earlier find stays. The segment found counts from the start of the part,
        // hence the shift by three for each point skipped.
        if (found.segment < 0 || (best.Found() && found.distance >= best.distance)) return;
        best = {curve, 3 * firstPoint + found.segment, found.t, found.distance, found.point};
    };
    for (int curve = 0; curve < static_cast<int>(curves.size()); ++curve) {
        const Curves::Curve3D whole = GetCurve(curve);
        if (curve != exclude.curve) {
            search(curve, 0, whole);
            continue;
        }
        // A part needs two points. With point 2 of five left out, the part before it is control
        // points 0 to 3 and the part after it starts at 9; with point 1 left out, nothing remains
        // in front.
        if (exclude.point >= 2)
            search(curve, 0, {whole.begin(), whole.begin() + 3 * (exclude.point - 1) + 1});
        if (exclude.point <= curves[curve].Count() - 3) {
            search(curve, exclude.point + 1, {whole.begin() + 3 * (exclude.point + 1), whole.end()});
        }
    }
    return best;
}

void TVKPath::InsertPoint(int curve, int segment, float t) {
    const auto [left, right] = GetSegment(curve, segment, nullptr).Split(t);
    auto& points = curves[curve].points;
    // The neighbours' handles are set before the new point goes in, because afterwards segment + 1
    // would name the new point.
    points[segment].outHandle = left.p1 - left.p0;
    points[segment + 1].inHandle = right.p2 - right.p3;
    points.insert(points.begin() + segment + 1,
        {right.p0, Engine::LookRotation(right.p1 - right.p0), left.p2 - left.p3, right.p1 - right.p0});
    OnAddPoint({curve, segment + 1});
}

void TVKPath::RemovePoint(const PointId& id) {
    OnRemovePoint(id);
    auto& points = curves.at(id.curve).points;
    points.erase(points.begin() + id.point);
    // Comes after the erasure: if the last of three points goes, a joint at point 1 with parameter
    // 0.5 has lost its segment, which only the shortened curve shows.
    UpdateJoints(id, JointUpdateEvent::REMOVAL);
}

void TVKPath::RemoveCurve(int curve) {
    OnRemoveCurve(curve);
    curves.erase(curves.begin() + curve);
    // These joints go before the numbers drop, or the next curve would take over this number and
    // lose its joints as well.
    std::erase_if(joints, [=](const BezierJoint& joint) {
        return joint.curveIndex == curve || joint.attachCurveIndex == curve;
    });
    for (BezierJoint& joint : joints) {
        if (joint.curveIndex > curve) --joint.curveIndex;
        if (joint.attachCurveIndex > curve) --joint.attachCurveIndex;
        NormaliseJoint(joint);
    }
}

void TVKPath::Sanitise() {
    // Runs from the back, so a removal shifts only curves already looked at.
    for (int curve = static_cast<int>(curves.size()) - 1; curve >= 0; --curve) {
        if (curves[curve].points.empty()) RemoveCurve(curve);
    }
}

const RoadMap& TVKPath::BuildRoadMap() {
    // The new map is complete before it replaces the old one. References to the old map must not
    // be used afterwards.
    return m_RoadMap.emplace(RoadmapBuilder(*this).Build());
}

}
