/*
 * Checks the basic operations on cubic Bezier curves: evaluating, deriving, cutting, projecting
 * and aligning. A curve is a row of points in which neighbouring segments share an anchor, so n
 * segments have 3n + 1 points and start at every third index. Cut pieces are verified by comparing
 * their middle with the matching place on the original. Seeded random curves make the cases
 * repeatable.
 */
#include "Curves.h"
#include "TVK/Path/Geom.h"
#include <gtest/gtest.h>

using namespace TVK::Path;
using namespace TVK::Path::Curves;

namespace {

// The tolerance holds for each axis, not for the distance between the points.
void ExpectNear(const Vector3& a, const Vector3& b, float tolerance = 0.0001f) {
    EXPECT_TRUE(Geom::CloseEnough(a, b, tolerance))
        << a.x << ", " << a.y << ", " << a.z << " instead of " << b.x << ", " << b.y << ", " << b.z;
}

}

TEST(Bezier, EvaluatesAnchorsExactlyAndGoesOnBeyond) {
    const Curve3D p = Winding(2, 1);
    // Compared exactly: neighbouring segments must meet without rounding gaps.
    EXPECT_EQ(Bezier::Evaluate(p, 3, 0), p[3]);
    EXPECT_EQ(Bezier::Evaluate(p, 3, 1), p[6]);
    EXPECT_EQ(Bezier::Evaluate(0.25f, p), Bezier::Evaluate(p, 0, 0.25f));
    // Evenly spaced points make x = 3t, so t = 1.5 lies beyond the end at 4.5.
    EXPECT_EQ(Bezier::Evaluate(Curve2D{{0, 0}, {1, 0}, {2, 0}, {3, 0}}, 0, 1.5f), Vector2(4.5f, 0));
}

TEST(Bezier, DerivativesAgreeWithDifferences) {
    const Curve3D p = Winding(1, 2);
    // Central differences approximate both derivatives. The second divides by step squared,
    // 0.0001, which magnifies rounding and needs the wider tolerance.
    const float t = 0.4f, step = 0.01f;
    const auto [first, second] = Bezier::Derivatives(p, 0, t);
    const Vector3 before = Bezier::Evaluate(p, 0, t - step), after = Bezier::Evaluate(p, 0, t + step);
    ExpectNear(first, (after - before) / (2 * step), 0.05f);
    ExpectNear(second, (after + before - 2.0f * Bezier::Evaluate(p, 0, t)) / (step * step), 0.2f);
    // Four equal points have a zero derivative, which cannot be normalised, so the tangent is
    // zero.
    EXPECT_EQ(Bezier::Tangent(Curve3D(4, Vector3(5)), 0, 0.5f), Vector3(0))
        << "no direction where nothing moves";
}

TEST(Bezier, PiecesFollowTheSegmentTheyWereCutFrom) {
    const Curve3D p = Winding(2, 3);
    // The left piece covers 0 to 0.3 with its middle at 0.15, the right one 0.3 to 1 with its
    // middle at 0.65.
    const auto [left, right] = Bezier::SplitSegment(p, 3, 0.3f);
    EXPECT_EQ(left.back(), right.front());
    ExpectNear(Bezier::Evaluate(left, 0, 0.5f), Bezier::Evaluate(p, 3, 0.15f));
    ExpectNear(Bezier::Evaluate(right, 0, 0.5f), Bezier::Evaluate(p, 3, 0.65f));

    // Three cuts make four pieces, 4 * 3 + 1 = 13 points. The piece at 3 covers 0.2 to 0.6, the
    // one at 9 covers 0.8 to 1.
    const Curve3D cut = Bezier::Split(p, 3, {0.2f, 0.6f, 0.8f});
    ASSERT_EQ(cut.size(), 13u);
    ExpectNear(Bezier::Evaluate(cut, 3, 0.5f), Bezier::Evaluate(p, 3, 0.4f));
    ExpectNear(Bezier::Evaluate(cut, 9, 0.5f), Bezier::Evaluate(p, 3, 0.9f));
    EXPECT_EQ(Bezier::Split(p, 3, {}), Bezier::GetSegment(p, 3));
}

TEST(Bezier, SubCurveTakesTheStretchBetweenTwoPlaces) {
    const Curve3D p = Winding(3, 4);
    const Curve3D whole(p.begin() + 3, p.begin() + 7);
    // An anchor has two names, the end of one segment or the start of the next. Either must give
    // the same stretch, without a piece of no length.
    EXPECT_EQ(Bezier::SubCurve(p, 3, 0, 3, 1), whole);
    EXPECT_EQ(Bezier::SubCurve(p, 3, 0, 6, 0), whole);
    EXPECT_EQ(Bezier::SubCurve(p, 0, 1, 6, 0), whole);

    // Half a segment, a whole one and half of another: 3 * 3 + 1 = 10 points.
    const Curve3D across = Bezier::SubCurve(p, 0, 0.5f, 6, 0.5f);
    ASSERT_EQ(across.size(), 10u);
    ExpectNear(Bezier::Evaluate(across, 0, 0.5f), Bezier::Evaluate(p, 0, 0.75f));
    EXPECT_EQ(Bezier::GetSegment(across, 3), whole);
    ExpectNear(Bezier::Evaluate(across, 6, 0.5f), Bezier::Evaluate(p, 6, 0.25f));

    const Curve3D within = Bezier::SubCurve(p, 3, 0.2f, 3, 0.6f);
    ASSERT_EQ(within.size(), 4u);
    ExpectNear(within.front(), Bezier::Evaluate(p, 3, 0.2f));
    ExpectNear(within.back(), Bezier::Evaluate(p, 3, 0.6f));

    // A stretch of no length is still a full segment, with its four points in one place.
    EXPECT_EQ(Bezier::SubCurve(p, 6, 1, 6, 1), Curve3D(4, p.back()))
        << "nothing is left at the end of the curve";
    EXPECT_EQ(Bezier::SubCurve(p, 0, 0, 0, 0), Curve3D(4, p.front()));
}

TEST(Bezier, ProjectsToTheGroundAndBack) {
    const Curve3D p = Winding(1, 5);
    const Curve3D level = Bezier::Unproject(Bezier::Project(p), 7);
    for (std::size_t i = 0; i < p.size(); ++i)
        EXPECT_EQ(level[i], Vector3(p[i].x, 7, p[i].z));
}

TEST(Bezier, AlignTurnsTheEndOntoTheNegativeAxis) {
    // The last two ends already lie along the axis, where a rotation axis taken from a cross
    // product would vanish.
    for (const Vector3& end : {Vector3(1, 2, 3), Vector3(5, 0, 0), Vector3(-5, 0, 0)}) {
        const Curve3D p{Vector3(1), Vector3(1) + Vector3(0, 1, 0), Vector3(4, 2, 1), Vector3(1) + end};
        const Curve3D aligned = Bezier::Align(p, 0);
        EXPECT_EQ(aligned[0], Vector3(0));
        // The end keeps its distance from the start: (1, 2, 3) goes to about -3.742 on x.
        ExpectNear(aligned[3], {-glm::length(end), 0, 0});
        // Unchanged distances between the points show that the curve is only moved and turned, not
        // stretched.
        EXPECT_NEAR(glm::distance(aligned[1], aligned[2]), glm::distance(p[1], p[2]), 0.0001f);
        EXPECT_NEAR(glm::distance(aligned[2], aligned[3]), glm::distance(p[2], p[3]), 0.0001f);
    }
}
