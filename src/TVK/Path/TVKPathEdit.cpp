/*
 * Edits the curves of a path and, beside them, a list of marks that tells for each point what is
 * selected and what was set by hand. Adding, inserting and deleting points change both lists at
 * the same index, and MakeHandles reads the marks to know what it may overwrite. Splitting,
 * reversing and merging also rewrite the joints, so that they name the same places under new
 * numbers, and normalise them once the new numbers are in.
 */
#include "TVK/Path/TVKPathEdit.h"
#include "TVK/Path/Geom.h"
#include <algorithm>

namespace TVK::Path {

namespace {

/// Metadata for a curve whose handles exist: only the ends are still open.
TVKPathEdit::SegmentMeta LoadedMeta(const BezierCurve& curve) {
    TVKPathEdit::SegmentMeta meta;
    meta.points.resize(curve.points.size());
    // The ends stay unmarked, so MakeHandles shapes them again. Of four points, 1 and 2 are
    // marked.
    for (int i = 1; i < curve.Last(); ++i) {
        meta.points[i].hasSetRotation = meta.points[i].hasSetInHandle = meta.points[i].hasSetOutHandle = true;
    }
    return meta;
}

/// Handles a third as long as the way to the neighbour, along the line through both neighbours; at the ends,
/// towards the neighbour's handle.
void MakeHandles(BezierCurve& curve, const TVKPathEdit::SegmentMeta& meta) {
    if (curve.Count() < 2) return;
    auto& points = curve.points;
    // Inner points come first, because the ends aim at their neighbours' handles. For points at 0,
    // 3 and 9 on a line, the middle one gets -1 and 2, the first (3 - 1 - 0) / 2 = 1 and the last
    // (3 + 2 - 9) / 2 = -2. There must be a mark for each point.
    for (int i = 1; i < curve.Last(); ++i) {
        PathPoint &before = points[i - 1], &point = points[i], &after = points[i + 1];
        const Vector3 direction = Geom::Direction(after.position - before.position);
        if (!meta.points[i].hasSetInHandle) {
            point.inHandle = direction * (-glm::distance(before.position, point.position) / 3);
        }
        if (!meta.points[i].hasSetOutHandle) {
            point.outHandle = direction * (glm::distance(point.position, after.position) / 3);
        }
        if (!meta.points[i].hasSetRotation) point.rotation = Engine::LookRotation(point.outHandle);
    }

    PathPoint &first = points.front(), &second = points[1];
    if (!meta.points.front().hasSetOutHandle) {
        first.outHandle = (second.position + second.inHandle - first.position) / 2.0f;
    }
    if (!meta.points.front().hasSetRotation) first.rotation = Engine::LookRotation(first.outHandle);

    PathPoint &last = points.back(), &secondLast = points[curve.Last() - 1];
    if (!meta.points.back().hasSetInHandle) {
        last.inHandle = (secondLast.position + secondLast.outHandle - last.position) / 2.0f;
    }
    // The in-handle points back along the curve, so it is negated to face forwards.
    if (!meta.points.back().hasSetRotation) last.rotation = Engine::LookRotation(-last.inHandle);
}

/// Moves what joints say of a curve's points to another curve and other numbers.
void RenumberJoints(TVKPath& path, int from, int to, int raise) {
    // The two sides are tested apart, since both can lie on the same curve.
    for (BezierJoint& joint : path.joints) {
        if (joint.curveIndex == from) {
            joint.curveIndex = to;
            joint.pointIndex += raise;
        }
        if (joint.attachCurveIndex == from) {
            joint.attachCurveIndex = to;
            joint.attachPointIndex += raise;
        }
    }
}

/// Appends a curve that begins where the first one ends; the shared point leaves as the second curve does.
void Append(BezierCurve& curve, const BezierCurve& next) {
    // The shared point keeps its position and in-handle, and its double is left out: four points
    // and three give six. The curves must be different objects, because a vector cannot insert a
    // range of its own.
    curve.points.back().outHandle = next.points.front().outHandle;
    curve.points.insert(curve.points.end(), next.points.begin() + 1, next.points.end());
}

}

void TurnHandles(PathPoint& point) {
    // Forward is the z axis. The in-handle points against it, and a handle of length 0 stays 0.
    const Vector3 forward = point.rotation * Vector3(0, 0, 1);
    point.inHandle = -forward * glm::length(point.inHandle);
    point.outHandle = forward * glm::length(point.outHandle);
}

// Deselecting does not stop the editing at once but marks it to end, which ClearEditing then
// carries out. Selecting the point again before that cancels the mark.
void TVKPathEdit::PointMeta::SetSelected(bool select) {
    selected = select;
    if (select) {
        editing = true;
        endEditing = false;
    } else if (editing) {
        endEditing = true;
    }
}

void TVKPathEdit::PointMeta::ClearEditing() {
    if (endEditing) editing = endEditing = false;
}

TVKPathEdit::PointMeta TVKPathEdit::PointMeta::Selected(bool setByHand) {
    // The values follow the order of the fields, so a change of that order must be made here too.
    return {setByHand, setByHand, setByHand, true, true, false};
}

void TVKPathEdit::LoadFromPath(TVKPath& path) {
    // Points whose joints come before the failing one have already been moved by then.
    try {
        path.ResolveJoints();
    } catch (const JointException&) {
        // The path can be edited all the same: that is how a broken joint gets mended.
    }
    m_Curves.clear();
    for (const BezierCurve& curve : path.curves)
        m_Curves.push_back(LoadedMeta(curve));
}

PointId TVKPathEdit::AddPoint(TVKPath& path, int curve, const Vector3& position) {
    ClearAllSelected();
    if (curve < 0) {
        curve = static_cast<int>(path.curves.size());
        path.curves.emplace_back();
        m_Curves.emplace_back();
    }
    path.curves[curve].points.push_back({.position = position});
    // Left open, so that UpdateHandles shapes the point at once. The former last point may now
    // have two neighbours and is shaped anew where its marks allow.
    m_Curves.at(curve).points.push_back(PointMeta::Selected(false));
    UpdateHandles(path, curve);
    const PointId id{curve, path.curves[curve].Last()};
    path.UpdateJoints(id, JointUpdateEvent::ADDITION);
    return id;
}

void TVKPathEdit::InsertPoint(TVKPath& path, const TVKPath::ClosestPoint& place) {
    // The place counts control points, three to a segment, so index 6 lies on segment 2.
    const int segment = place.pointIndex / 3;
    path.InsertPoint(place.curveIndex, segment, place.t);
    auto& points = m_Curves.at(place.curveIndex).points;
    // Marked as set by hand, because the split has already given the point the handles that keep
    // the curve's shape.
    points.insert(points.begin() + segment + 1, PointMeta::Selected(true));
    path.UpdateJoints({place.curveIndex, segment + 1}, JointUpdateEvent::ADDITION, place.t);
}

void TVKPathEdit::AddOffsetToSelectedPoints(TVKPath& path, const Vector3& offset, const PointId& alsoMove) {
    for (int curve = 0; curve < static_cast<int>(path.curves.size()); ++curve) {
        for (int i = 0; i < path.curves[curve].Count(); ++i) {
            const PointId id{curve, i};
            // A single test for both, so a selected point that is also alsoMove moves only once.
            if (Meta(id).selected || id == alsoMove) path.curves[curve].points[i].position += offset;
        }
    }
}

void TVKPathEdit::DeleteSelectedPoints(TVKPath& path) {
    for (int curve = 0; curve < static_cast<int>(m_Curves.size()); ++curve) {
        auto& points = m_Curves[curve].points;
        // Runs from the back, so that a removal does not shift the points still to be looked at.
        for (int i = static_cast<int>(points.size()) - 1; i >= 0; --i) {
            if (!points[i].selected) continue;
            points.erase(points.begin() + i);
            path.RemovePoint({curve, i});
        }
    }
    // Empty curves go in a second pass, because removing them in the first would shift the curves
    // still to be visited.
    for (int curve = static_cast<int>(m_Curves.size()) - 1; curve >= 0; --curve) {
        if (m_Curves[curve].points.empty()) DeleteCurve(path, curve);
    }
}

void TVKPathEdit::DeleteCurve(TVKPath& path, int curve) {
    // After a split the path can have more curves than there are marks; such a curve is removed
    // from the path alone.
    if (curve < static_cast<int>(m_Curves.size())) m_Curves.erase(m_Curves.begin() + curve);
    path.RemoveCurve(curve);
}

void TVKPathEdit::ClearAllSelected() {
    for (SegmentMeta& curve : m_Curves) {
        for (PointMeta& point : curve.points)
            point.SetSelected(false);
    }
}

std::vector<PointId> TVKPathEdit::GetSelectedPoints() const {
    std::vector<PointId> result;
    for (int curve = 0; curve < static_cast<int>(m_Curves.size()); ++curve) {
        const auto& points = m_Curves[curve].points;
        for (int i = 0; i < static_cast<int>(points.size()); ++i) {
            if (points[i].selected) result.push_back({curve, i});
        }
    }
    return result;
}

void TVKPathEdit::UpdateHandles(TVKPath& path, int curve) const {
    for (int i = 0; i < static_cast<int>(m_Curves.size()); ++i) {
        if (curve < 0 || i == curve) MakeHandles(path.curves.at(i), m_Curves[i]);
    }
}

void TVKPathEdit::UpdateHandlesAfterRotate(TVKPath& path, const PointId& id) {
    TurnHandles(path.curves.at(id.curve).points.at(id.point));
    Meta(id).hasSetRotation = true;
}

void TVKPathEdit::SplitCurve(TVKPath& path, std::size_t joint) const {
    const auto [curve, point] = path.joints.at(joint).Base();
    // Copied here, because the loop below rewrites this joint along with the others.
    const float t = path.joints[joint].attachT;
    const int last = path.curves.at(curve).Last(), added = static_cast<int>(path.curves.size());
    if (point >= last || (point == 0 && t == 0)) return;

    const Curves::Curve3D whole = path.GetCurve(curve);
    path.curves[curve] = BezierCurve::FromPoints(Curves::Bezier::SubCurve(whole, 0, 0, 3 * point, t));
    path.curves.push_back(
        BezierCurve::FromPoints(Curves::Bezier::SubCurve(whole, 3 * point, t, 3 * last, 0)));
    for (BezierJoint& other : path.joints) {
        // The cut is point 0 of the new curve, so after a cut on segment 1 the old point 2 becomes
        // 2 - 1 = 1.
        if (other.curveIndex == curve && other.pointIndex > point) {
            other.curveIndex = added;
            other.pointIndex -= point;
        }
        if (other.attachCurveIndex == curve && other.attachPointIndex >= point) {
            // Only places on the cut segment need a new parameter. With a cut at 0.5, 0.8 goes to
            // the new curve as (0.8 - 0.5) / 0.5 = 0.6, and 0.25 stays as 0.5. The joint that gave
            // the cut gets t / t = 1, which NormaliseJoint turns into the last point of the first
            // half.
            const bool onSegment = other.attachPointIndex == point;
            if (!onSegment || other.attachT > t) {
                other.attachCurveIndex = added;
                other.attachPointIndex -= point;
                if (onSegment) other.attachT = (other.attachT - t) / (1 - t);
            } else if (t > 0) {
                other.attachT /= t;
            }
        }
        path.NormaliseJoint(other);
    }
    // By now this joint names the end of the first half, and the start of the new curve is glued
    // there.
    const PointId end = path.joints[joint].Base();
    path.joints.push_back({added, 0, end.curve, end.point, 0});
}

void TVKPathEdit::SplitCurve(TVKPath& path, const PointId& id) const {
    const int added = static_cast<int>(path.curves.size());
    auto& points = path.curves.at(id.curve).points;
    // Both curves hold the cut point, so the rest is copied before the first part is shortened.
    // The push_back may move the curves in memory, after which the reference to the points must
    // not be used.
    BezierCurve rest{{points.begin() + id.point, points.end()}};
    points.resize(id.point + 1);
    path.curves.push_back(std::move(rest));
    for (BezierJoint& joint : path.joints) {
        if (joint.curveIndex == id.curve && joint.pointIndex >= id.point) {
            joint.curveIndex = added;
            joint.pointIndex -= id.point;
        }
        // A place at the cut goes to the new curve, which now holds the segment behind it. After a
        // split at point 2, point 3 becomes 1.
        if (joint.attachCurveIndex == id.curve && joint.attachPointIndex >= id.point) {
            joint.attachCurveIndex = added;
            joint.attachPointIndex -= id.point;
        }
        path.NormaliseJoint(joint);
    }
    path.joints.push_back({added, 0, id.curve, id.point, 0});
}

void TVKPathEdit::ReverseCurve(TVKPath& path, int curve) const {
    auto& points = path.curves.at(curve).points;
    const int last = path.curves[curve].Last();
    std::ranges::reverse(points);
    for (PathPoint& point : points)
        std::swap(point.inHandle, point.outHandle);
    for (BezierJoint& joint : path.joints) {
        if (joint.curveIndex == curve) joint.pointIndex = last - joint.pointIndex;
        if (joint.attachCurveIndex == curve) {
            // Segment p lies between p and p + 1, so it becomes last - 1 - p. With last = 3,
            // segment 1 at 0.25 becomes segment 1 at 0.75. A joint at point 3 becomes -1 with
            // parameter 1, which NormaliseJoint brings to point 0.
            joint.attachPointIndex = last - 1 - joint.attachPointIndex;
            joint.attachT = 1 - joint.attachT;
        }
        path.NormaliseJoint(joint);
    }
}

void TVKPathEdit::MergeCurve(TVKPath& path, const PointId& a, const PointId& b) {
    // The lower index is kept, so that removing the other curve does not shift it.
    const auto [kept, removed] = a.curve < b.curve ? std::pair(a, b) : std::pair(b, a);
    if (kept.curve == removed.curve || !path.IsEndpoint(kept)) return;

    BezierCurve &into = path.curves[kept.curve], &from = path.curves[removed.curve];
    const bool atEnd = kept.point == into.Last();
    // The curve that goes must lead on from the kept one's end, or lead up to its start.
    if (removed.point == (atEnd ? from.Last() : 0)) ReverseCurve(path, removed.curve);
    if (atEnd) {
        // Must come before Append, which changes the last index. If the kept curve has four
        // points, the other's point 0 becomes the shared point 3 and its point 1 becomes 4.
        RenumberJoints(path, removed.curve, kept.curve, into.Last());
        Append(into, from);
    } else {
        // The kept curve's joints move up first; once the other's joints carry the same curve
        // number, the two can no longer be told apart.
        RenumberJoints(path, kept.curve, kept.curve, from.Last());
        RenumberJoints(path, removed.curve, kept.curve, 0);
        BezierCurve merged = from;
        Append(merged, into);
        into = std::move(merged);
    }

    for (BezierJoint& joint : path.joints)
        path.NormaliseJoint(joint);
    std::vector<BezierJoint> valid;
    // A joint that glued the two ends together now attaches a point to itself and is dropped. The
    // rest goes to a separate list, because CheckJointValid reads the path's joints while this
    // runs.
    std::ranges::copy_if(path.joints, std::back_inserter(valid),
        [&](const BezierJoint& joint) { return path.CheckJointValid(joint); });
    path.joints = std::move(valid);
    // Comes last, since RemoveCurve drops the joints of the curve it removes; those to be kept
    // carry the other number by now.
    DeleteCurve(path, removed.curve);
}

void TVKPathEdit::LoadFromPath(const TVKPath& path, int curve) {
    m_Segment = curve;
    m_Buffer = curve >= 0 ? path.curves.at(curve) : BezierCurve();
    m_BufferMeta = LoadedMeta(m_Buffer);
}

void TVKPathEdit::UpdatePath(TVKPath& path) const {
    // The buffer knows its curve only by index, so load it again after curves have been removed.
    // With no valid index nothing is written.
    if (m_Segment >= 0 && m_Segment < static_cast<int>(path.curves.size())) path.curves[m_Segment] = m_Buffer;
}

void TVKPathEdit::UpdateAutoHandles() {
    MakeHandles(m_Buffer, m_BufferMeta);
}

}
