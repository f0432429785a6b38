#pragma once
#include "TVK/Path/TVKPath.h"
#include <vector>

namespace TVK::Path {

/// Edits a path: lays points with automatic handles, and splits, reverses and merges curves. Joints keep
/// pointing at the same places.
///
/// It remembers of every point what was set by hand and what is selected. Splitting, reversing and merging
/// leave that out of step with the path: load it again after them.
class TVKPathEdit {
public:
    /// What was set by hand stays as it is when the automatic handles run.
    struct PointMeta {
        bool hasSetRotation = false;
        bool hasSetInHandle = false;
        bool hasSetOutHandle = false;
        bool selected = false;
        bool editing = false;
        bool endEditing = false;

        void SetSelected(bool select);
        void ClearEditing();

        static PointMeta Selected(bool setByHand);
    };
    struct SegmentMeta {
        std::vector<PointMeta> points;
    };

    const std::vector<SegmentMeta>& Segments() const { return m_Curves; }
    PointMeta& Meta(const PointId& id) { return m_Curves.at(id.curve).points.at(id.point); }

    /// Resolves the path's joints as far as they go and starts anew.
    void LoadFromPath(TVKPath& path);

    /// Appends a point to a curve, or begins a new curve where the index is negative.
    PointId AddPoint(TVKPath& path, int curve, const Vector3& position);
    void InsertPoint(TVKPath& path, const TVKPath::ClosestPoint& place);
    void AddOffsetToSelectedPoints(TVKPath& path, const Vector3& offset, const PointId& alsoMove);
    void DeleteSelectedPoints(TVKPath& path);
    void DeleteCurve(TVKPath& path, int curve);

    void ClearAllSelected();
    std::vector<PointId> GetSelectedPoints() const;

    /// Runs the automatic handles of a curve, or of all where the index is negative.
    void UpdateHandles(TVKPath& path, int curve) const;
    /// Turns a point's handles to its rotation, which from then on counts as set by hand.
    void UpdateHandlesAfterRotate(TVKPath& path, const PointId& id);

    /// Cuts the curve that a joint is attached to, at the joint's place. Does nothing at the ends of the
    /// curve.
    void SplitCurve(TVKPath& path, std::size_t joint) const;
    void SplitCurve(TVKPath& path, const PointId& id) const;
    void ReverseCurve(TVKPath& path, int curve) const;
    /// Makes one curve of two that meet at the given ends. It gets the lower index.
    void MergeCurve(TVKPath& path, const PointId& a, const PointId& b);

    // A buffer for the points of one curve, edited apart from the path and written back.
    void LoadFromPath(const TVKPath& path, int curve);
    void UpdatePath(TVKPath& path) const;
    void UpdateAutoHandles();
    BezierCurve& Buffer() { return m_Buffer; }
    SegmentMeta& BufferMeta() { return m_BufferMeta; }

private:
    std::vector<SegmentMeta> m_Curves;
    int m_Segment = -1; ///< the curve in the buffer
    BezierCurve m_Buffer;
    SegmentMeta m_BufferMeta;
};

/// Turns a point's handles to its rotation and keeps their lengths.
void TurnHandles(PathPoint& point);

}
