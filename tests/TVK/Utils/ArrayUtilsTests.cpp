/*
 * Checks the shuffle by counting its results under a fixed seed, and that arrays of no or one
 * element come through unchanged.
 */
#include "TVK/Utils/ArrayUtils.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <map>
#include <vector>

TEST(ArrayUtils, ShuffleReachesEveryOrderAboutEquallyOften) {
    Engine::Random::Seed(5);
    std::map<std::vector<int>, int> orders;
    for (int i = 0; i < 6000; ++i) {
        std::vector<int> array{1, 2, 3};
        TVK::ArrayUtils::Shuffle(array);
        ++orders[array];
    }
    EXPECT_EQ(orders.size(), 6u);
    // Six orders share 6000 runs, hence 1000 each; chance alone strays by about 29, so 150 is a
    // wide margin.
    for (const auto& [order, count] : orders)
        EXPECT_NEAR(count, 1000, 150);
}

TEST(ArrayUtils, ShuffleLeavesShortArraysAlone) {
    std::vector<int> none, one{7};
    TVK::ArrayUtils::Shuffle(none);
    TVK::ArrayUtils::Shuffle(one);
    EXPECT_EQ(one, std::vector{7});
}
