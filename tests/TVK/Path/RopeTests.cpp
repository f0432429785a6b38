/*
 * Steps ropes by hand with fixed time steps and checks their lengths, ends, joints and springs,
 * then lets a scene drive one through its frames. A chain starts as two ends, a number of points
 * and a length. Check turns this into the full list of points and the link length, so the tests
 * call it before they step the rope.
 */
#include "Engine/Core/Time.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "TVK/Path/TVKRope.h"
#include <gtest/gtest.h>

using namespace TVK::Path;

namespace {

// Sets just the two ends; the points between them are missing until Check has run.
Rope::Chain Hanging(int points, float length, const Vector3& first, const Vector3& last) {
    Rope::Chain chain;
    chain.points = {first, last};
    chain.numPoints = points;
    chain.chainLength = length;
    return chain;
}

}

TEST(Rope, CheckGivesChainsTheirPoints) {
    Rope rope;
    // After the ordinary chain come the limits: one point is raised to two, 5000 are cut to 1000,
    // and a chain with nothing set gets default points.
    rope.chain = {Hanging(5, 8, {0, 0, 0}, {4, 0, 0}), Hanging(1, 1, {}, {}), Hanging(5000, 1, {}, {}), {}};
    rope.Check();
    // The filled-in points advance by 4 / 5 = 0.8, the span over the number of points, while the
    // last one keeps its place at 4.
    EXPECT_FLOAT_EQ(rope.chain[0].points[1].x, 0.8f);
    EXPECT_FLOAT_EQ(rope.chain[0].points[3].x, 2.4f);
    EXPECT_EQ(rope.chain[0].points[4].x, 4);
    // Five points make four links, so each is 8 / 4 = 2 long, whatever the distance between the
    // ends.
    EXPECT_EQ(rope.chain[0].linkLength, 2);
    EXPECT_EQ(rope.chain[1].points.size(), 2u);
    EXPECT_EQ(rope.chain[2].points.size(), 1000u);
    EXPECT_EQ(rope.chain[3].points[0], Vector3(0, 1, 0));
}

TEST(Rope, HangsFromBothEndsWithItsOwnLength) {
    Rope rope;
    rope.chain = {Hanging(11, 10, {0, 0, 0}, {6, 0, 0})};
    rope.chain[0].lastPointIsFixed = true;
    rope.Check();
    const auto before = rope.chain[0].points;
    rope.Step(0.02f);
    EXPECT_EQ(rope.chain[0].points, before) << "without gravity nothing moves";

    rope.gravity = true;
    for (int i = 0; i < 100; ++i)
        rope.Step(0.02f);
    const auto& chain = rope.chain[0];
    EXPECT_EQ(chain.points.front(), Vector3(0));
    EXPECT_EQ(chain.points.back(), Vector3(6, 0, 0));
    EXPECT_NEAR(chain.actualChainLength, 10, 0.2f);
    // Two straight halves of 5 over a half span of 3 would reach down to -4, so a rope that keeps
    // its length has to pass -3.
    EXPECT_LT(chain.points[5].y, -3) << "sags in the middle";
}

TEST(Rope, IsNeverStretched) {
    Rope rope;
    // The ends are 10 apart but the chain is only 4 long. With the last point held at x = 10, the
    // first has to come to 10 - 4 = 6.
    rope.chain = {Hanging(3, 4, {0, 0, 0}, {10, 0, 0})};
    rope.chain[0].lastPointIsFixed = true;
    rope.Check();
    rope.UpdateChain(rope.chain[0]);
    EXPECT_FLOAT_EQ(rope.chain[0].points[0].x, 6) << "the first point gives way";
}

TEST(Rope, StraightensAndSmoothsWithoutBreaking) {
    Rope rope;
    rope.straighten = rope.smooth = rope.gravity = true;
    rope.iterations = 5;
    // The second chain has no length and both ends in one place, where a division by a distance or
    // link length would give values that are not finite.
    rope.chain = {Hanging(9, 8, {0, 0, 0}, {7, 0, 0}), Hanging(4, 0, {0, 0, 0}, {0, 0, 0}), {}};
    for (auto& chain : rope.chain)
        chain.lastPointIsFixed = true;
    rope.Check();
    // Added after Check on purpose: Check would have given this chain its points, and Step has to
    // cope with none.
    rope.chain.emplace_back().lastPointIsFixed = true; // no points at all
    for (int i = 0; i < 50; ++i)
        rope.Step(0.02f);
    for (const auto& chain : rope.chain) {
        // One NaN or infinite coordinate is enough to make the sum not finite, so a single test
        // covers all three.
        for (const Vector3& point : chain.points)
            EXPECT_TRUE(std::isfinite(point.x + point.y + point.z));
    }
}

TEST(Rope, JointsTieFirstPointsAndSplitsKeepThePlace) {
    Rope rope;
    rope.chain = {Hanging(3, 2, {0, 0, 0}, {0, -2, 0}), Hanging(3, 2, {2, 0, 0}, {2, -2, 0})};
    // The first joint ties chains 0 and 1, the second ties none and so has to stay where it is.
    rope.joint = {{{0, 0, 0}, {0, 1}}, {{5, 5, 5}, {}}};
    rope.Check();
    rope.PostUpdateJoints();
    // Halfway between the first points at x = 0 and x = 2; the chains are then moved to it.
    EXPECT_EQ(rope.joint[0].position, Vector3(1, 0, 0));
    EXPECT_EQ(rope.chain[1].points[0], Vector3(1, 0, 0));
    EXPECT_EQ(rope.joint[1].position, Vector3(5));

    // Both parts keep the point they are split at. The lower part is turned round: it starts at
    // the old end and finishes at the split, with one of the two links and so half the length.
    const auto [upper, lower] = Rope::SplitChain(rope.chain[0], 1);
    EXPECT_EQ(upper.points.size(), 2u);
    EXPECT_EQ(lower.points.front(), rope.chain[0].points.back());
    EXPECT_EQ(lower.points.back(), upper.points.back());
    EXPECT_EQ(lower.chainLength, 1);
}

TEST(Rope, MassesMoveByTheirSprings) {
    Rope rope;
    rope.mass = 2;
    rope.Solve(Hanging(2, 1, {0, 0, 0}, {1, 0, 0}));
    rope.Simulate(0.5f);
    EXPECT_EQ(rope.Masses()[0].p, Vector3(0)) << "the first one is fixed";
    // The speed is updated before the place: 0.5 · 0.5 = 0.25, then 1 + 0.25 · 0.5 = 1.125. With
    // the order swapped the mass would still be at 1 after this first step.
    EXPECT_FLOAT_EQ(rope.Masses()[1].p.x, 1.125f); // force 1, so half a metre a second faster every second
}

TEST(Rope, SagsInAScene) {
    // A fixed frame time makes the twenty frames below the same 0.4 seconds on any machine.
    Engine::Time::SetFixedFrameTime(0.02f);
    auto* rope = Engine::Object::Create("Rope")->Add<TVKRope>();
    rope->chain = {Hanging(5, 4, {0, 0, 0}, {3, 0, 0})};
    rope->gravity = true;
    rope->Check();
    for (int i = 0; i < 20; ++i)
        Engine::Frame::Run();
    EXPECT_LT(rope->chain[0].points.back().y, -1);
    Engine::Frame::Reset();
}
