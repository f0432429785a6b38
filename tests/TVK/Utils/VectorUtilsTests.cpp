/*
 * Checks plane geometry and easing against values that can be worked out by hand. The tangents are
 * tested by what makes a line a tangent rather than by listed coordinates, so the cases can use
 * circles of any size and place.
 */
#include "TVK/Utils/Interpolation.h"
#include "TVK/Utils/VectorUtils.h"
#include <gtest/gtest.h>

using namespace TVK;
using Engine::Vector2;

TEST(VectorUtils, RotatesCounterClockwise) {
    const Vector2 turned = VectorUtils::RotateVector({2, 0}, Engine::Pi / 2);
    EXPECT_NEAR(turned.x, 0, 0.0001f);
    EXPECT_NEAR(turned.y, 2, 0.0001f);
}

TEST(VectorUtils, TangentsTouchBothCircles) {
    const struct {
        Vector2 p1;
        double r1;
        Vector2 p2;
        double r2;
        // The count follows from the distance d of the centres: 4 from d = r1 + r2 upwards, 2
        // while the circles cross, 0 when one lies within the other. With radii 2 and 1.5 and d =
        // 2 they cross, as 2 lies between 0.5 and 3.5.
        std::size_t count;
    } cases[] = {
        {{0, 0}, 1, {4, 0}, 1, 4},    // apart
        {{1, 2}, 3, {-4, 7}, 0.5, 4}, // apart, of different sizes
        {{0, 0}, 2, {3, 0}, 1, 4},    // touching: the inner two are one point
        {{0, 0}, 2, {2, 0}, 1.5, 2},  // overlapping
        {{0, 0}, 2, {0.5f, 0}, 1, 0}, // one within the other
        {{0, 0}, 1, {0, 0}, 1, 0},
    };
    for (const auto& [p1, r1, p2, r2, count] : cases) {
        const auto tangents = VectorUtils::GetTangents(p1, r1, p2, r2);
        ASSERT_EQ(tangents.size(), count);
        for (const auto& tangent : tangents) {
            // Each end must lie on its own circle, and the radius drawn to it must be
            // perpendicular to the tangent.
            EXPECT_NEAR(glm::distance(tangent.p0, p1), r1, 0.0001);
            EXPECT_NEAR(glm::distance(tangent.p1, p2), r2, 0.0001);
            EXPECT_NEAR(glm::dot(tangent.m(), tangent.p0 - p1), 0, 0.0001);
            EXPECT_NEAR(glm::dot(tangent.m(), tangent.p1 - p2), 0, 0.0001);
        }
    }
    const auto outer = VectorUtils::GetTangents({0, 0}, 1, {4, 0}, 1);
    // The two outer tangents come first, the one with the greater y leading.
    EXPECT_EQ(outer[0].p1, Vector2(4, 1));
    EXPECT_EQ(outer[1].p1, Vector2(4, -1));
}

TEST(Interpolation, EasesAndBends) {
    EXPECT_FLOAT_EQ(Interpolation::EaseIn(0.5f), 0.25f);
    EXPECT_FLOAT_EQ(Interpolation::EaseOut(0.5f), 0.75f);
    // At the middle the points weigh 1/4, 1/2 and 1/4, so x is 0.5 + 0.5 = 1 and y is 0.5 * 2 = 1.
    EXPECT_EQ(Interpolation::QuadBez(Vector2(0, 0), Vector2(1, 2), Vector2(2, 0), 0.5f), Vector2(1, 1));
}
