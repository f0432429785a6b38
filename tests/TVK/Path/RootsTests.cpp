/*
 * Compares the extremes and roots of cubics, given by their four control values, with results
 * worked out by hand. Pointwise compares in order, so the sequence of the results is checked too.
 */
#include "TVK/Path/Curves/Roots.h"
#include <gmock/gmock.h>

using namespace TVK::Path::Curves;
using testing::FloatNear;
using testing::Pointwise;

TEST(Roots, ExtremesOfOneCoordinate) {
    EXPECT_TRUE(Bezier::Extremes(0, 1, 2, 3).empty());
    EXPECT_TRUE(Bezier::Extremes(0, 1, 1, 0).empty());
    // The slope is proportional to 10t² - 10t + 2, zero at 0.7236 and 0.2764. The last value, 0.5,
    // is where the curvature changes sign.
    EXPECT_THAT(Bezier::Extremes(0, 2, -1, 1), Pointwise(FloatNear(0.0001f), {0.7236f, 0.2764f, 0.5f}));
    // The y values rise evenly and add nothing. The places found for x come back sorted here.
    EXPECT_THAT(Bezier::Extremes(Curve2D{{0, 0}, {2, 1}, {-1, 2}, {1, 3}}),
        Pointwise(FloatNear(0.0001f), {0.2764f, 0.5f, 0.7236f}));
}

TEST(Roots, OfCubics) {
    const struct {
        float pa, pb, pc, pd;
        std::vector<float> roots;
    } cases[] = {
        {1, 1, 1, 1, {}}, {-1, -1, 1, 1, {0.5f}}, {0, 1, 1, 0, {0, 1}}, {-1, 0, 1, 2, {1 / 3.0f}}, // a line
        {-0.0625f, 0.1458333f, -0.1458333f, 0.0625f, {0.8536f, 0.1464f, 0.5f}},
        {-1, -1, -1, 7, {0.5f}}, // 8t³ - 1
    };
    for (const auto& [pa, pb, pc, pd, roots] : cases) {
        EXPECT_THAT(Bezier::FindCubicRoots(pa, pb, pc, pd), Pointwise(FloatNear(0.0001f), roots))
            << pa << " " << pb;
    }
}
