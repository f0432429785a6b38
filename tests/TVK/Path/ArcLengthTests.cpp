/*
 * Checks how curves are measured and travelled by distance instead of by the parameter t. Segments
 * are named by the index of their first point, so they count 0, 3, 6. Travel walks from one place
 * to another and reports whether it arrived or ran off the curve; lengths and cut-out stretches
 * must agree with it.
 */
#include "Curves.h"
#include "TVK/Path/Curves/ArcLength.h"
#include <gtest/gtest.h>

using namespace TVK::Path::Curves;

namespace {

/// A straight way of 6 in two segments of 2 and 4.
Curve3D TwoStraights() {
    // The segments share the anchor at 2, so the second is added without its first point: 4 + 3 =
    // 7 points.
    Curve3D p = Straight({0, 0, 0}, {2, 0, 0});
    const Curve3D second = Straight({2, 0, 0}, {6, 0, 0});
    p.insert(p.end(), second.begin() + 1, second.end());
    return p;
}

}

TEST(ArcLength, MeasuresStraightAndRoundCurves) {
    EXPECT_FLOAT_EQ(Bezier::GetLength(Straight({1, 2, 3}, {4, 6, 3})), 5);
    // A quarter of the circumference is 2 * pi * 10 / 4 = 5 * pi.
    EXPECT_NEAR(Bezier::GetLength(QuarterCircle(10)), 5 * Engine::Pi, 0.01f);
    EXPECT_FLOAT_EQ(Bezier::GetSegmentLength(TwoStraights(), 3), 4);
    EXPECT_EQ(Bezier::GetLength({}), 0);

    const Curve3D winding = Winding(3, 1);
    // A tolerance of 0 is treated as 0.0001, since halving until the error is zero might never
    // stop.
    EXPECT_EQ(Bezier::GetLength(winding, 0), Bezier::GetLength(winding, 0.0001f))
        << "finer would take no end";
}

TEST(ArcLength, TravelsByDistance) {
    // From the middle of the first segment 1 is left, so a distance of 3 goes 2 into the second,
    // half of its 4. A distance of 7 exceeds the 1 + 4 that remain and stops at the end.
    const struct {
        const char* what;
        int segment;
        float t, distance;
        Bezier::Travelled expected;
    } cases[] = {
        {"no way at all", 0, 0.5f, 0, {Bezier::DONE, 0, 0.5f}},
        {"no way from an end", 0, 1, 0, {Bezier::DONE, 0, 1}},
        {"within a segment", 0, 0.5f, 0.5f, {Bezier::DONE, 0, 0.75f}},
        {"exactly one segment", 0, 0, 2, {Bezier::DONE, 0, 1}},
        {"into the next", 0, 0.5f, 3, {Bezier::DONE, 3, 0.5f}},
        {"past the end", 0, 0.5f, 7, {Bezier::END_OF_CURVE, 3, 1}},
        {"from behind the end", 6, 0, 1, {Bezier::NOT_DONE, -1, 0}},
    };
    for (const auto& [what, segment, t, distance, expected] : cases) {
        const auto travelled = Bezier::Travel(TwoStraights(), segment, t, distance);
        EXPECT_EQ(travelled.result, expected.result) << what;
        EXPECT_EQ(travelled.segment, expected.segment) << what;
        EXPECT_NEAR(travelled.endT, expected.endT, 0.0002f) << what;
    }
    EXPECT_EQ(Bezier::Travel({}, 0, 0, 1).result, Bezier::NOT_DONE);
}

TEST(ArcLength, TravelMatchesTheMeasuredLength) {
    const Curve3D p = Winding(4, 7);
    const float length = Bezier::GetLength(p);
    for (const float part : {0.1f, 0.35f, 0.8f}) {
        // Cutting by distance and measuring the piece must give the same length, though t does not
        // run evenly along a winding curve.
        const Curve3D stretch = Bezier::SubCurve(p, 0, part * length, 0.0001f);
        EXPECT_NEAR(Bezier::GetLength(stretch), part * length, 0.01f);
    }
}

TEST(ArcLength, SubCurveByLength) {
    const Curve3D p = Straight({0, 0, 0}, {8, 0, 0});
    const Curve3D middle = Bezier::SubCurve(p, 2, 6, 0.0001f);
    ASSERT_EQ(middle.size(), 4u);
    EXPECT_NEAR(middle.front().x, 2, 0.001f);
    EXPECT_NEAR(middle.back().x, 6, 0.001f);
    // An end past the curve is pulled back to 8, but a start past it or behind the end leaves
    // nothing.
    EXPECT_NEAR(Bezier::SubCurve(p, 2, 100, 0.0001f).back().x, 8, 0.001f) << "ends where the curve ends";
    EXPECT_TRUE(Bezier::SubCurve(p, 9, 10, 0.0001f).empty());
    EXPECT_TRUE(Bezier::SubCurve(p, 6, 2, 0.0001f).empty());
}

TEST(ArcLength, FindsTheSharpestBend) {
    const auto straight = Bezier::Curvature(TwoStraights(), 0, 0, 5);
    EXPECT_EQ(straight.result, Bezier::DONE);
    // Without a bend there is no segment to name, so it stays -1.
    EXPECT_EQ(straight.segment, -1);

    // Straight along z, then a quarter circle: only the second segment turns across x.
    Curve3D p = Straight({10, 0, -10}, {10, 0, 0});
    const Curve3D turn = QuarterCircle(10);
    p.insert(p.end(), turn.begin() + 1, turn.end());
    // The way is only about 10 + 15.7 long, so 100 runs off the end, and the bend found until then
    // is still reported.
    const auto bend = Bezier::Curvature(p, 0, 0, 100);
    EXPECT_EQ(bend.result, Bezier::END_OF_CURVE);
    EXPECT_EQ(bend.segment, 3);
    EXPECT_NEAR(bend.curvature, 0.1f, 0.01f) << "one over the radius where the way runs along z";
    EXPECT_LT(bend.endT, 0.2f);
}
