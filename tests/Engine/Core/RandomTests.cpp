/*
 * Checks the random numbers: a seed must make a mixed series of whole and fractional draws repeat,
 * ranges must keep to their ends, and secure bytes must come in the length asked for. The range
 * tests seed first, so their draws don't vary.
 */
#include "Engine/Core/Random.h"
#include <climits>
#include <gtest/gtest.h>
#include <set>

using namespace Engine;

TEST(Random, ASeedRepeatsAGame) {
    const auto draw = [] {
        std::vector<float> drawn;
        for (int i = 0; i < 10; ++i) {
            drawn.push_back(static_cast<float>(Random::Range(0, 1000)));
            drawn.push_back(Random::Range(-1.0f, 1.0f));
        }
        return drawn;
    };
    Random::Seed(7);
    const auto first = draw();
    EXPECT_NE(draw(), first);
    Random::Seed(7);
    EXPECT_EQ(draw(), first);
}

TEST(Random, RangesKeepTheirEnds) {
    Random::Seed(1);
    std::set<int> drawn;
    for (int i = 0; i < 1000; ++i) {
        drawn.insert(Random::Range(-2, 3));
        const float value = Random::Range(2.0f, 2.5f);
        EXPECT_TRUE(value >= 2.0f && value <= 2.5f);
    }
    EXPECT_EQ(drawn, (std::set<int>{-2, -1, 0, 1, 2}));
    EXPECT_EQ(Random::Range(5, 5), 5);
    // A maximum below the minimum gives the first argument back.
    EXPECT_EQ(Random::Range(5, 1), 5);
    EXPECT_EQ(Random::Range(3.0f, 3.0f), 3.0f);
    // The width from INT_MIN to INT_MAX doesn't fit an int. A draw from the lowest quarter shows
    // that it didn't overflow.
    bool isWide = false;
    for (int i = 0; i < 100; ++i)
        isWide |= Random::Range(INT_MIN, INT_MAX) < INT_MIN / 2;
    EXPECT_TRUE(isWide);
}

TEST(Random, SecureBytesComeInAnyNumber) {
    EXPECT_TRUE(SecureBytes(0).empty());
    EXPECT_EQ(SecureBytes(1000).size(), 1000u);
    EXPECT_NE(SecureBytes(16), SecureBytes(16));
}
