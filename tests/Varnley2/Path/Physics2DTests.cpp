/*
 * Checks the flat geometry helpers with numbers that floats hold exactly, so results can be
 * compared without a tolerance.
 */
#include "Varnley2/Path/Physics2D.h"
#include <gtest/gtest.h>

using namespace VRN2;
using Engine::Vector2;

TEST(Physics2D, NearAndNearest) {
    // The distance is exactly 5, so the limit itself still counts as close.
    EXPECT_TRUE(Physics2D::CloseEnough({0, 0}, {3, 4}, 5));
    EXPECT_FALSE(Physics2D::CloseEnough({0, 0}, {3, 4}, 4.9f));

    const struct {
        Vector2 point, s1, nearest;
        float t;
    } cases[] = {
        {{1, 3}, {4, 0}, {1, 0}, 0.25f}, {{9, 3}, {4, 0}, {4, 0}, 1}, {{-9, 3}, {4, 0}, {0, 0}, 0},
        {{5, 5}, {0, 0}, {0, 0}, 0}, // a segment without length
    };
    // Segments start at the origin. For (1, 3) on (4, 0), t is 4 / 16 = 0.25; for (9, 3) it would
    // be 2.25 and is held at 1.
    for (const auto& [point, s1, nearest, t] : cases) {
        const auto found = Physics2D::ClosestPtPointSegment(point, {0, 0}, s1);
        EXPECT_EQ(found.p, nearest);
        EXPECT_EQ(found.t, t);
    }
}

TEST(Physics2D, SegmentsCrossWhereOneOfThemIsHit) {
    Vector2 crossing;
    // The first segment ends at x = 1, yet the hit at x = 2 counts: only the second one has to be
    // reached.
    EXPECT_TRUE(Physics2D::SegmentSegmentIntersection({0, 0}, {1, 0}, {2, -1}, {2, 1}, crossing));
    EXPECT_EQ(crossing, Vector2(2, 0));
    EXPECT_FALSE(Physics2D::SegmentSegmentIntersection({0, 0}, {1, 0}, {2, 1}, {2, 2}, crossing));
    EXPECT_EQ(crossing, Vector2(2, 0));
    EXPECT_FALSE(Physics2D::SegmentSegmentIntersection({0, 0}, {1, 0}, {0, 1}, {1, 1}, crossing))
        << "parallel";
    EXPECT_EQ(Physics2D::LineLineIntersection({0, 0}, {1, 1}, {4, 0}, {4, 1}), Engine::Vector3(4, 4, 0));
}
