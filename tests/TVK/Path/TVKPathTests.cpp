/*
 * Covers TVKPath, its joints and the RoadMap built from it. A joint glues a point of one curve to
 * a place on another; resolving moves the point there, and the road map cuts the target curve at
 * that place and gathers the ends that meet into junctions. Path points count singly, whereas
 * curves given out as control points have three entries per segment, so point 2 of a path is index
 * 6 there.
 */
#include "Curves.h"
#include "TVK/Path/TVKPath.h"
#include <gmock/gmock.h>

using namespace TVK::Path;
using testing::ElementsAre;

namespace {

/// A curve along x with points one apart, with the tangents of a straight road.
BezierCurve Row(int count, float z = 0) {
    BezierCurve curve;
    for (int i = 0; i < count; ++i) {
        // Handles of a third of the gap let x grow evenly with t, so that t = 0.5 after point 1 is
        // exactly x = 1.5. The expected places below rest on this.
        curve.points.push_back(
            {.position = {i, 0, z}, .inHandle = {-1 / 3.0f, 0, 0}, .outHandle = {1 / 3.0f, 0, 0}});
    }
    return curve;
}

// Names just the points with an even index, so a test can tell which points brought data into the
// road map and which had none.
struct Recorder : TVKPath {
    void OnGatherPointData(const PointId& id, PointData& data) const override {
        if (id.point % 2 == 0) data["name"] = id.ToString();
    }
};

bool Near(const Vector3& a, const Vector3& b) {
    return glm::distance(a, b) < 0.0001f;
}

}

TEST(TVKPath, PointIdsCompareExactlyButCollideInSets) {
    // Both ids come to 65536 when the curve is counted in steps of 65536 and the point is added.
    // Equals takes them for the same, while == compares curve and point themselves.
    const PointId a{0, 65536}, b{1, 0};
    EXPECT_TRUE(a.Equals(b));
    EXPECT_FALSE(a == b);
}

TEST(TVKPath, JointsCarryPointsAndKeepTheirHandles) {
    TVKPath path;
    path.curves = {Row(4), Row(3, 5), Row(2, 9)};
    // The second joint depends on the first: curve 2 ends on the start of curve 1, which is itself
    // glued to x = 1.5 on curve 0.
    path.joints = {{1, 0, 0, 1, 0.5f}, {2, 1, 1, 0, 0}, {2, 0, 0, 3, 0}};

    const auto branch = path.GetCurve(1);
    EXPECT_TRUE(Near(branch[0], {1.5f, 0, 0}));
    // The handle is relative to its point and moves along with it.
    EXPECT_TRUE(Near(branch[1], {1.5f + 1 / 3.0f, 0, 0}));
    EXPECT_EQ(branch[6], Vector3(2, 0, 5));
    EXPECT_TRUE(Near(path.GetCurve(2).back(), {1.5f, 0, 0})) << "glued to a glued point";
    EXPECT_TRUE(Near(path.GetCurve(2).front(), {3, 0, 0})) << "the end of a curve";

    const PointId leaveAlone[] = {{2, 0}};
    // Without arguments this would move the start of curve 2 as well. Its old place also shows
    // that the GetCurve calls above gave out moved copies and left the path alone.
    path.ResolveJoints(leaveAlone);
    EXPECT_TRUE(Near(path.GetPoint({1, 0})->position, {1.5f, 0, 0}));
    EXPECT_EQ(path.GetPoint({2, 0})->position, Vector3(0, 0, 9));
    EXPECT_EQ(path.GetPoint({3, 0}), nullptr);
    EXPECT_EQ(path.GetPoint({0, 4}), nullptr);
}

TEST(TVKPath, BrokenJointsAreReportedAndNeverFollowedForEver) {
    TVKPath path;
    path.curves = {Row(3), Row(3, 5)};
    // The first joint is sound and the second names a curve that doesn't exist, so the message has
    // to carry index 1.
    path.joints = {{0, 0, 1, 0, 0}, {0, 1, 7, 0, 0}};
    try {
        path.ResolveJoints();
        FAIL();
    } catch (const JointException& exception) {
        EXPECT_STREQ(exception.what(), "Something is wrong with Joint[1]");
    }

    // Each start is glued to the other, so neither has a place of its own. Once the second joint
    // is gone, the first is valid.
    path.joints = {{0, 0, 1, 0, 0}, {1, 0, 0, 0, 0}};
    EXPECT_THROW(path.ResolveJoints(), JointException);
    EXPECT_FALSE(path.CheckJointValid(path.joints[0]));
    path.joints.pop_back();
    EXPECT_TRUE(path.CheckJointValid(path.joints[0]));
}

TEST(TVKPath, JointsStayInPlaceWhenPointsComeAndGo) {
    TVKPath path;
    path.curves = {Row(4), Row(2, 5), Row(2, 6), Row(2, 7)};
    // Curves 1 to 3 sit at x = 1.25, 1.75 and 2, which is before, after and beyond the point
    // inserted at 1.5.
    path.joints = {{1, 0, 0, 1, 0.25f}, {2, 0, 0, 1, 0.75f}, {3, 0, 0, 2, 0}};
    const auto places = [&] {
        std::vector<float> x;
        for (const BezierJoint& joint : path.joints)
            x.push_back(path.ResolveJoint(joint).x);
        return x;
    };
    const auto before = places();

    path.InsertPoint(0, 1, 0.5f);
    // InsertPoint has to be followed by this call with the id of the new point and the t where it
    // was put. Then 0.25 becomes 0.25 / 0.5 = 0.5 on the first half, and 0.75 becomes (0.75 - 0.5)
    // / 0.5 = 0.5 on the second.
    path.UpdateJoints({0, 2}, JointUpdateEvent::ADDITION, 0.5f);
    EXPECT_THAT(path.joints,
        ElementsAre(
            BezierJoint{1, 0, 0, 1, 0.5f}, BezierJoint{2, 0, 0, 2, 0.5f}, BezierJoint{3, 0, 0, 3, 0}));
    EXPECT_THAT(places(), testing::Pointwise(testing::FloatNear(0.0001f), before));

    // Needs no separate call for the joints. The one attached to the segment that starts at this
    // point is dropped, and the target behind it moves from 3 to 2.
    path.RemovePoint({0, 2});
    EXPECT_THAT(path.joints, ElementsAre(BezierJoint{1, 0, 0, 1, 0.5f}, BezierJoint{3, 0, 0, 2, 0}));
    path.RemoveCurve(1);
    EXPECT_THAT(path.joints, ElementsAre(BezierJoint{2, 0, 0, 2, 0}));
}

TEST(TVKPath, NormalisesPlacesAtTheEndOfASegment) {
    TVKPath path;
    path.curves = {Row(3)};
    // A t of almost 1 means the next point with t = 0, but 0.99999 is still far enough away to
    // stay. After the last point there is no segment, so any t becomes 0; the same goes for a
    // curve that doesn't exist, where the point is not advanced.
    const std::pair<BezierJoint, BezierJoint> cases[] = {
        {{1, 0, 0, 0, 0.9999995f}, {1, 0, 0, 1, 0}},
        {{1, 0, 0, 0, 0.99999f}, {1, 0, 0, 0, 0.99999f}},
        {{1, 0, 0, 1, 1}, {1, 0, 0, 2, 0}},
        {{1, 0, 0, 2, 0.5f}, {1, 0, 0, 2, 0}},
        {{1, 0, 7, 2, 1}, {1, 0, 7, 2, 0}},
    };
    // Taken by value, since NormaliseJoint changes the joint it is given.
    for (auto [joint, expected] : cases) {
        path.NormaliseJoint(joint);
        EXPECT_EQ(joint, expected);
    }
}

TEST(TVKPath, FindsThePlaceUnderThePointer) {
    TVKPath path;
    path.curves = {Row(5), Row(5, 3), Row(1, 2)};
    // Looks down on the path at 100 pixels a unit: the pointer at {250, 290} stands for x = 2.5
    // and z = 2.9, next to the middle of a segment of the second curve.
    const auto fromAbove = [](const Vector3& point) { return Vector2(point.x, point.z) * 100.0f; };
    const auto found = path.FindClosestPointToScreenPoint({250, 290}, fromAbove);
    EXPECT_EQ(found.curveIndex, 1);
    EXPECT_EQ(found.pointIndex, 6);
    EXPECT_NEAR(found.t, 0.5f, 0.01f);

    // x = 2.9 lies on the segment at index 6, but leaving out point 2 rules out the segments at 3
    // and 6. The nearest place left is the start of the one at 9.
    const auto beside = path.FindClosestPointToScreenPointExcludePoint({290, 290}, fromAbove, {1, 2});
    EXPECT_EQ(beside.curveIndex, 1);
    EXPECT_EQ(beside.pointIndex, 9) << "the two segments around the point don't count";
    EXPECT_FALSE(TVKPath().FindClosestPointToScreenPoint({0, 0}, fromAbove).Found());
}

TEST(TVKPath, CutsCurvesWhereOthersAttach) {
    TVKPath path;
    path.curves = {Row(4), Row(2, 5), Row(2, 6)};
    path.joints = {{1, 0, 0, 1, 0.5f}, {2, 0, 0, 0, 0}};
    const auto pieces = path.GetCurves();
    // The joint at 1.5 cuts the first curve in two. The one at its very start cuts nothing, so two
    // pieces and two branches make four.
    ASSERT_EQ(pieces.size(), 4u);
    EXPECT_TRUE(Near(pieces[0].back(), {1.5f, 0, 0}));
    EXPECT_TRUE(Near(pieces[1].back(), {3, 0, 0}));
}

TEST(RoadMap, CutsAtJunctionsAndCarriesPointData) {
    Recorder path;
    path.curves = {Row(5), Row(3, 5)};
    path.joints = {{1, 0, 0, 3, 0.5f}};
    const RoadMap& map = path.BuildRoadMap();
    EXPECT_EQ(path.GetRoadMap(), &map);

    ASSERT_EQ(map.curves.size(), 3u);
    EXPECT_TRUE(Near(map.curves[0].back(), {3.5f, 0, 0}));
    EXPECT_TRUE(Near(map.curves[1].front(), {3.5f, 0, 0}));
    EXPECT_TRUE(Near(map.curves[1].back(), {4, 0, 0}));
    ASSERT_EQ(map.junctions.size(), 1u);
    // The first piece holds x = 0, 1, 2, 3 and 3.5, four segments, so its end has index 12. The
    // branch was curve 1 in the path and is curve 2 here, because the cut added a piece before it.
    EXPECT_THAT(map.junctions[0].points, ElementsAre(PointId{0, 12}, PointId{1, 0}, PointId{2, 0}));
    EXPECT_TRUE(Near(map.junctions[0].position, {3.5f, 0, 0}));
    ASSERT_EQ(map.continuity.size(), 1u);
    // Continuity links the two pieces of a curve that was cut, so the second one starts at its
    // point 0.
    EXPECT_EQ(map.continuity[0].b, (PointId{1, 0}));

    const auto names = [&](int curve) {
        std::vector<std::pair<int, std::string>> result;
        for (const auto& entry : map.GetAttachedData(curve)) {
            result.emplace_back(entry.pointId.point, std::any_cast<std::string>(entry.data.at("name")));
        }
        return result;
    };
    using Name = std::pair<int, std::string>;
    // Indices are those of the new pieces, names those of the path: point 4 is now index 3 of the
    // second piece. The cut itself lies between two points and has no data.
    EXPECT_THAT(names(0), ElementsAre(Name{0, "[c:0 p:0"}, Name{6, "[c:0 p:2"}));
    EXPECT_THAT(names(1), ElementsAre(Name{3, "[c:0 p:4"}));
    EXPECT_THAT(names(2), ElementsAre(Name{0, "[c:1 p:0"}, Name{6, "[c:1 p:2"}));
    EXPECT_EQ(map.GetAttachedData(map.junctions[0]).size(), 1u);
}

TEST(RoadMap, PathWithoutJointsIsOneRoad) {
    TVKPath path;
    // A curve with a single point has no segment and gives no road.
    path.curves = {Row(3), Row(1, 5)};
    const RoadMap& map = path.BuildRoadMap();
    ASSERT_EQ(map.curves.size(), 1u);
    EXPECT_EQ(map.curves[0], path.GetCurve(0));
    EXPECT_TRUE(map.junctions.empty());
}

TEST(RoadMap, CurvesThatMeetAtOnePlaceShareAJunction) {
    TVKPath path;
    path.curves = {Row(3), Row(3, 1), Row(3, 2), Row(3, 3)};
    // Two branches leave from the end of the first curve, and a third from the start of the second branch.
    path.joints = {{1, 0, 0, 2, 0}, {2, 0, 0, 2, 0}, {3, 0, 2, 0, 0}};
    const RoadMap& map = path.BuildRoadMap();
    ASSERT_EQ(map.junctions.size(), 1u);
    for (const PointId& leg : {PointId{0, 6}, PointId{1, 0}, PointId{2, 0}, PointId{3, 0}}) {
        EXPECT_TRUE(map.junctions[0].HasPoint(leg.curve, leg.point)) << leg.ToString();
    }
    EXPECT_TRUE(map.FindJunctions(2, 0).has_value());
    EXPECT_FALSE(map.FindJunctions(2, 6).has_value());
}

TEST(RoadMap, JointsInACircleComeToAnEnd) {
    TVKPath path;
    path.curves = {Row(3), Row(3, 1)};
    path.joints = {{0, 0, 1, 0, 0}, {1, 0, 0, 0, 0}};
    EXPECT_THROW(path.BuildRoadMap(), std::logic_error);
}
