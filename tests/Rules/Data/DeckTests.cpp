/*
 * Tests how often a deck draws its entries by weight, that one call draws none twice, and what a
 * draw leaves behind. The tests seed the shared random generator first, so that their draws can be
 * repeated.
 */
#include "Rules/Data/Deck.h"
#include <gmock/gmock.h>
#include <map>
#include <set>

using namespace VRN2;
using testing::ElementsAre;

namespace {

/// How often each entry is the first one drawn.
std::map<char, int> Counts(const std::vector<float>& weights, int draws = 20'000) {
    std::map<char, int> counts;
    // A fresh deck for each draw, because Pick changes the deck it draws from.
    for (int i = 0; i < draws; ++i)
        ++counts[Deck<char>({'a', 'b', 'c'}, weights).Pick(1).front()];
    return counts;
}

}

TEST(Deck, DrawsInProportionToTheWeights) {
    Engine::Random::Seed(1);
    auto counts = Counts({0.5f, 0.25f, 0.25f});
    // At one half, 20,000 draws have a standard deviation of about 71, so 300 leaves room for four
    // of them.
    EXPECT_NEAR(counts['a'], 10'000, 300);
    EXPECT_NEAR(counts['b'], 5'000, 300);

    counts = Counts({0, 1, 1});
    EXPECT_EQ(counts.count('a'), 0u);
    EXPECT_NEAR(counts['b'], 10'000, 300);

    counts = Counts({0.009f, 0, 3}); // less than a hundredth is no chance
    EXPECT_EQ(counts['c'], 20'000);

    for (const std::vector<float>& even : {std::vector<float>(), {1, 1, 1}, {0, 0, 0}}) {
        counts = Counts(even);
        for (const char entry : {'a', 'b', 'c'})
            EXPECT_NEAR(counts[entry], 6'667, 300);
    }
}

TEST(Deck, DrawsEachEntryOnceACall) {
    Engine::Random::Seed(2);
    for (const std::vector<float>& weights : {std::vector<float>(), {1, 5, 2, 0}}) {
        for (int i = 0; i < 200; ++i) {
            Deck<int> deck({1, 2, 3, 4}, weights);
            std::vector<int> slots;
            const std::vector<int> drawn = deck.Pick(3, slots);
            EXPECT_EQ(std::set<int>(drawn.begin(), drawn.end()).size(), 3u);
            // Each draw leaves one entry fewer to choose from: the slots stay below 4, 3 and 2.
            for (std::size_t k = 0; k < slots.size(); ++k)
                EXPECT_LT(slots[k], 4 - static_cast<int>(k));
            EXPECT_EQ(deck.Size(), 4);
        }
    }
    EXPECT_EQ(Deck<int>({1, 2}).Pick(5).size(), 2u);
    EXPECT_TRUE(Deck<int>({}).Pick(1).empty());
}

TEST(Deck, ADrawMovesTheLastEntryIntoTheGap) {
    Engine::Random::Seed(3);
    Deck<char> deck({'a', 'b', 'c'}, {100, 0, 0.5f});
    // Drawing c, the last entry, changes nothing, so this repeats until a is drawn and c is copied
    // over it with its weight.
    while (deck.GetItems()[0] == 'a')
        deck.Pick(1);
    EXPECT_THAT(deck.GetItems(), ElementsAre('c', 'b', 'c'));
    EXPECT_THAT(deck.GetWeights(), ElementsAre(0.5f, 0, 0.5f));
}
