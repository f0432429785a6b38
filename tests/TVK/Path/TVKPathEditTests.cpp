/*
 * Edits small paths through TVKPathEdit and checks what becomes of points, handles and joints. The
 * editor keeps its own data for each point beside the path, so path and editor are passed through
 * the edits together, and LoadFromPath brings the editor in line with a path. Points are mostly
 * recognised by their x, and joints by their indices after curves were removed, split, merged or
 * reversed.
 */
#include "TVK/Path/TVKPathEdit.h"
#include <gmock/gmock.h>

using namespace TVK::Path;
using testing::ElementsAre;

namespace {

struct Editing : testing::Test {
    int AddRow(int count, float z = 0) {
        // An index of -1 asks AddPoint for a new curve. The id it returns names that curve, and
        // the following points are added there.
        int curve = -1;
        for (int i = 0; i < count; ++i)
            curve = edit.AddPoint(path, curve, {i, 0, z}).curve;
        return curve;
    }
    std::vector<float> Xs(int curve) const {
        std::vector<float> result;
        for (const PathPoint& point : path.curves[curve].points)
            result.push_back(point.position.x);
        return result;
    }

    TVKPath path;
    TVKPathEdit edit;
};

}

TEST_F(Editing, MakesHandlesForAddedPoints) {
    int curve = -1;
    for (const float x : {0.0f, 1.0f, 3.0f})
        curve = edit.AddPoint(path, curve, {x, 0, 0}).curve;
    const auto& points = path.curves[curve].points;
    // Handles are relative to their point and a third of the way to the neighbour: 1/3 for the gap
    // of 1 and 2/3 for the gap of 2. The middle point therefore has two different lengths.
    EXPECT_NEAR(points[0].outHandle.x, 1 / 3.0f, 0.0001f);
    EXPECT_NEAR(points[1].inHandle.x, -1 / 3.0f, 0.0001f);
    EXPECT_NEAR(points[1].outHandle.x, 2 / 3.0f, 0.0001f);
    EXPECT_NEAR(points[2].inHandle.x, -2 / 3.0f, 0.0001f);
    for (const PathPoint& point : points) {
        EXPECT_GT((point.rotation * Vector3(0, 0, 1)).x, 0.999f) << "the track looks along the way";
    }
    EXPECT_THAT(edit.GetSelectedPoints(), ElementsAre(PointId{0, 2}));

    // After loading, the handles of the middle point count as given and are no longer worked out.
    // points still refers to the curve in the path, so it shows the changes made below.
    edit.LoadFromPath(path);
    path.curves[curve].points[2].position = {3, 0, 9};
    edit.UpdateHandles(path, curve);
    EXPECT_NEAR(points[1].outHandle.z, 0, 0.0001f) << "loaded handles stay";
    EXPECT_NE(points[2].inHandle.z, 0) << "but not at the ends";
}

TEST_F(Editing, TurnsHandlesWithTheirPoint) {
    AddRow(3);
    // Turned from x to z, the handles keep their length of 1/3 and only change direction.
    path.curves[0].points[1].rotation = Engine::LookRotation({0, 0, 1});
    edit.UpdateHandlesAfterRotate(path, {0, 1});
    EXPECT_NEAR(path.curves[0].points[1].outHandle.z, 1 / 3.0f, 0.0001f);
    EXPECT_NEAR(path.curves[0].points[1].inHandle.z, -1 / 3.0f, 0.0001f);
    EXPECT_TRUE(edit.Meta({0, 1}).hasSetRotation);
}

TEST_F(Editing, DeletesPointsAndTheCurvesLeftEmpty) {
    AddRow(2);
    AddRow(3, 1);
    AddRow(2, 2);
    // A joint reads: curve and point that are attached, then the curve, point and t they are
    // attached to. Here the start of curve 2 sits on point 2 of curve 1.
    path.joints = {{2, 0, 1, 2, 0}};
    // AddPoint leaves the last added point selected, and it would be deleted along with the three
    // chosen here.
    edit.ClearAllSelected();
    for (const PointId id : {PointId{0, 0}, {0, 1}, {1, 0}})
        edit.Meta(id).SetSelected(true);
    edit.DeleteSelectedPoints(path);
    ASSERT_EQ(path.curves.size(), 2u);
    EXPECT_EQ(edit.Segments().size(), 2u);
    EXPECT_THAT(Xs(0), ElementsAre(1, 2));
    // Curve 0 loses both points and goes, so curves 2 and 1 become 1 and 0. The target also lost
    // its first point, which turns its point 2 into 1.
    EXPECT_THAT(path.joints, ElementsAre(BezierJoint{1, 0, 0, 1, 0}));
}

TEST_F(Editing, SplitsAtAJointInAnyOrderOfTheList) {
    AddRow(4);
    for (int i = 0; i < 3; ++i)
        AddRow(2, 5);
    // All three sit between x = 2 and x = 3, with the one to split at in the middle of the list
    // and of the segment.
    path.joints = {{1, 0, 0, 2, 0.75f}, {2, 0, 0, 2, 0.5f}, {3, 0, 0, 2, 0.25f}};
    // The cast picks the overload that takes the index of a joint rather than a PointId.
    edit.SplitCurve(path, std::size_t(1));
    // The cut at 0.5 halves the segment. The place at 0.75 becomes (0.75 - 0.5) / 0.5 = 0.5 on the
    // new curve 4, and 0.25 becomes 0.25 / 0.5 = 0.5 on the old one. The last joint is new and
    // holds the two parts together.
    EXPECT_THAT(path.joints,
        ElementsAre(BezierJoint{1, 0, 4, 0, 0.5f}, BezierJoint{2, 0, 0, 3, 0}, BezierJoint{3, 0, 0, 2, 0.5f},
            BezierJoint{4, 0, 0, 3, 0}));
    EXPECT_THAT(Xs(0), ElementsAre(0, 1, 2, 2.5f));
    EXPECT_THAT(Xs(4), ElementsAre(2.5f, 3));

    edit.SplitCurve(path, std::size_t(3));
    EXPECT_EQ(path.curves.size(), 5u) << "nothing to split at the end of a curve";
}

TEST_F(Editing, SplitsAtAPointAndMergesAgain) {
    AddRow(5);
    AddRow(2, 5);
    path.joints = {{1, 0, 0, 3, 0.5f}};
    edit.SplitCurve(path, PointId{0, 2});
    EXPECT_THAT(Xs(0), ElementsAre(0, 1, 2));
    EXPECT_THAT(Xs(2), ElementsAre(2, 3, 4));
    // Point 3 of the old curve is point 3 - 2 = 1 of the new one. The second joint ties the parts
    // at the point they both hold now.
    EXPECT_THAT(path.joints, ElementsAre(BezierJoint{1, 0, 2, 1, 0.5f}, BezierJoint{2, 0, 0, 2, 0}));

    edit.LoadFromPath(path);
    edit.MergeCurve(path, {0, 2}, {2, 0});
    EXPECT_EQ(path.curves.size(), 2u);
    EXPECT_THAT(Xs(0), ElementsAre(0, 1, 2, 3, 4));
    // Moving back adds the two segments before the seam: point 1 becomes 3 again.
    EXPECT_THAT(path.joints, ElementsAre(BezierJoint{1, 0, 0, 3, 0.5f}))
        << "the joint between the parts is gone";
}

TEST_F(Editing, MergesWhicheverEndsMeet) {
    // Where the ends meet, the point of the part that comes first in the result stays and the
    // other is dropped. In the second case curve 1 is reversed and its 12 gives way to the 2 of
    // curve 0.
    const struct {
        PointId a, b;
        std::vector<float> merged;
    } cases[] = {
        {{0, 2}, {1, 0}, {0, 1, 2, 11, 12}},
        {{1, 2}, {0, 2}, {0, 1, 2, 11, 10}},
        {{0, 0}, {1, 2}, {10, 11, 12, 1, 2}},
        {{0, 0}, {1, 0}, {12, 11, 10, 1, 2}},
    };
    for (const auto& [a, b, merged] : cases) {
        // The cases share one fixture, so both path and editor must start afresh.
        path = {};
        edit = {};
        AddRow(3);
        AddRow(3);
        // Moves the second curve to 10, 11 and 12, so that the result shows where each point came
        // from.
        for (PathPoint& point : path.curves[1].points)
            point.position.x += 10;
        edit.MergeCurve(path, a, b);
        ASSERT_EQ(path.curves.size(), 1u);
        EXPECT_EQ(Xs(0), merged);
    }
}

TEST_F(Editing, ReversesACurveWithItsJoints) {
    AddRow(4);
    AddRow(2, 5);
    path.joints = {{1, 0, 0, 0, 0.25f}, {0, 3, 1, 1, 0}, {1, 1, 0, 3, 0}};
    const Vector3 place = path.ResolveJoint(path.joints[0]);
    edit.ReverseCurve(path, 0);
    // Four points have three segments: a place at 0.25 on segment 0 comes to 1 - 0.25 = 0.75 on
    // segment 2. Places exactly on a point are mirrored as points, 3 to 0, and keep t = 0.
    EXPECT_THAT(path.joints,
        ElementsAre(BezierJoint{1, 0, 0, 2, 0.75f}, BezierJoint{0, 0, 1, 1, 0}, BezierJoint{1, 1, 0, 0, 0}));
    path.joints.resize(1);
    EXPECT_LT(glm::distance(path.ResolveJoint(path.joints[0]), place), 0.0001f);
}

TEST_F(Editing, BufferIsWrittenBack) {
    AddRow(3);
    edit.LoadFromPath(path, 0);
    edit.Buffer().points[1].position.z = 4;
    edit.BufferMeta().points[1] = {};
    edit.UpdateAutoHandles();
    // The change lives in the buffer alone until UpdatePath copies it into the path.
    EXPECT_EQ(path.curves[0].points[1].position.z, 0);
    edit.UpdatePath(path);
    EXPECT_EQ(path.curves[0].points[1].position.z, 4);
    EXPECT_GT(path.curves[0].points[0].outHandle.z, 0);
}
