/*
 * Checks the search for the place on a curve nearest to a point, in space, on the ground and on a
 * screen, and the small sorted list of best candidates. Distances are squared unless the caller
 * passes a measure of its own. Results name the segment, t and point, and a search with a prepared
 * cache must give the same ones.
 */
#include "Curves.h"
#include "TVK/Path/Curves/ClosestPoint.h"
#include "TVK/Path/Curves/Top.h"
#include <gmock/gmock.h>

using namespace TVK::Path::Curves;
using testing::ElementsAre;

TEST(ClosestPoint, FindsTheNearestPlaceOnAGentleCurve) {
    // The quarter circle ends heading towards negative x, and the straight goes on that way, so
    // the joint has no corner.
    Curve3D p = QuarterCircle(10);
    const Curve3D on = Straight({0, 0, 10}, {-30, 0, 10});
    p.insert(p.end(), on.begin() + 1, on.end());
    for (const Vector3& point : {Vector3(9, 3, 9), Vector3(-12, -1, 14), Vector3(20, 0, 1)}) {
        // A plain scan of 1001 places per segment gives the distance to compare with.
        float nearest = 1e9f;
        for (int i = 0; i < 6; i += 3) {
            for (int k = 0; k <= 1000; ++k) {
                nearest = std::min(nearest, glm::distance(Bezier::Evaluate(p, i, k / 1000.0f), point));
            }
        }
        const auto found = Bezier::FindClosestPoint(p, point, 0);
        EXPECT_NEAR(std::sqrt(found.distance), nearest, 0.001f);
        EXPECT_NEAR(glm::distance(found.point, point), nearest, 0.001f);
        EXPECT_EQ(found.point, Bezier::Evaluate(p, found.segment, found.t));

        const auto cached = Bezier::FindClosestPointCache(p, Bezier::GenerateCache(p), point, 0);
        EXPECT_EQ(cached.segment, found.segment);
        EXPECT_EQ(cached.t, found.t);
    }
}

TEST(ClosestPoint, MeasuresAsTheCallerSays) {
    const Curve3D climb = Straight({0, 0, 0}, {10, 10, 0});
    const auto onTheGround = [](const Vector3& a, const Vector3& b) {
        return (a.x - b.x) * (a.x - b.x) + (a.z - b.z) * (a.z - b.z);
    };
    // Without height the nearest place is at x = 2. In space, the point (2, 8, 1) falls on the
    // diagonal at (2 + 8) / 2 = 5.
    EXPECT_NEAR(Bezier::FindClosestPoint(climb, {2, 8, 1}, onTheGround, 0.00001f).point.x, 2, 0.02f);
    EXPECT_NEAR(Bezier::FindClosestPoint(climb, {2, 8, 1}, 0.00001f).point.x, 5, 0.01f);
    EXPECT_NEAR(Bezier::FindClosestPoint2D(Bezier::Project(climb), {2, 1}, 0.00001f).point.x, 2, 0.02f);
}

TEST(ClosestPoint, SpecialCases) {
    // A single point forms no segment, so none is found.
    EXPECT_EQ(Bezier::FindClosestPoint({{1, 0, 0}}, Vector3(0)).segment, -1);

    // There, back and there again: the last segment repeats the first.
    Curve3D p = Straight({0, 0, 0}, {9, 0, 0});
    p.insert(p.end(), {p[2], p[1], p[0], p[1], p[2], p[3]});
    EXPECT_NE(Bezier::FindClosestPoint(p, {2, 1, 0}).segment, 6);

    // Steps of 0.25 sample 0, 0.25, 0.5 and 0.75, so the last is nearest to the end.
    const auto sampled = Bezier::FindClosestPointInSegment(p, 0, {9, 0, 0}, 0.25f);
    EXPECT_EQ(sampled.t, 0.75f) << "the end itself is no sample";
}

TEST(ClosestPoint, SearchesOnTheScreen) {
    const Curve3D p = Straight({-10, 0, 5}, {10, 0, 5});
    // At depth 5 the camera scales by 20. Screen x 40 is therefore x = 2, and the 30 left over in
    // y squares to 900.
    const auto camera = [](const Vector3& point) { return Vector2(point.x, point.y) * 100.0f / point.z; };
    const auto found = Bezier::FindClosestPoint2D(p, {40, 30}, camera);
    EXPECT_NEAR(found.point.x, 2, 0.05f);
    EXPECT_NEAR(found.distance, 900, 1);
}

TEST(ClosestPoint, TopKeepsTheSmallestKeys) {
    Top<int, char> top(2);
    // With room for two, b pushes out c, e is too large, and B does not replace b of the same key.
    for (const auto& [key, value] : {std::pair{3, 'c'}, {1, 'a'}, {2, 'b'}, {5, 'e'}, {2, 'B'}})
        top.Add(key, value);
    ASSERT_EQ(top.Values().size(), 2u);
    EXPECT_EQ(top.Values()[0].value, 'a');
    EXPECT_EQ(top.Values()[1].value, 'b') << "of equal keys the first stays";
}
