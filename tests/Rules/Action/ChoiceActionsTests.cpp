/*
 * Checks the actions that offer a player cards, jobs, roads and houses, and those that take up an
 * offer. A test applies an action with Do and then reads the action itself, the player, or the
 * logic state in which the turn waits. Codes gives the short codes of an action's direct
 * consequences. Picks build on what was offered or begun before them, so the order of the calls
 * matters. Where chance plays a part, a loop over fixed seeds makes the draws repeatable.
 */
#include "Engine/Core/Random.h"
#include "Rules/Data/Action/DrawTwo.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/DeckBuilder.h"
#include "Rules/Data/Import/House.h"
#include "TestGame.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;

TEST(DrawTwo, OffersWhatThereIs) {
    const auto sameParity = [](int a, int b) { return a % 2 == b % 2; };
    for (int seed = 0; seed < 50; ++seed) {
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        // Only numbers among 1, 3, 5 or among 2, 4 go together here. Where no pair fits, as with 1
        // and 2, both are given all the same, and a single entry is given twice.
        const auto [a, b] = DrawTwo<int>({1, 2, 3, 4, 5}, {1, 2, 3, 1, 1}, sameParity);
        EXPECT_TRUE(sameParity(a, b));
        EXPECT_NE(a, b);
        const auto [c, d] = DrawTwo<int>({1, 2}, {}, sameParity);
        EXPECT_EQ(c + d, 3) << "two that don't go together are better than one";
    }
    EXPECT_EQ(DrawTwo<int>({7}), std::pair(7, 7));
}

TEST(ChoiceActions, OfferedCardsGoTogether) {
    for (int seed = 0; seed < 50; ++seed) {
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        TestGame test(2);
        test.Player(0).SetCurrentBoardLocation({ESection::Teenage, 1});
        const auto cards = test.Do<ActionDetermineActionCardChoices>("p0").Cards();
        EXPECT_NE(cards[0], cards[1]);
        EXPECT_FALSE(DeckBuilder::ContainsMutuallyExclusiveCards({cards[0], cards[1]}));
    }
}

TEST(ChoiceActions, AJobComesWithItsLuckyNumber) {
    for (int seed = 0; seed < 20; ++seed) {
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        TestGame test(2);
        test.Player(1).ACTION_SetLuckyNumber(4);
        // The offer is read again after the pick, so the game has to keep applied actions alive.
        const auto& offer =
            test.Do<ActionDetermineJobChoices>("p0", ActionDetermineJobChoices::EReason::CareerStart);
        const auto [first, second] = offer.LuckyNumbers();
        // The 4 is held by the other player and must not be offered; the two numbers must differ
        // from each other as well.
        EXPECT_TRUE(first != second && first != 4 && second != 4 && first > 0 && second > 0);
        // The last argument is the index of the choice: 1 takes the second job and with it the
        // second number.
        test.Do<ActionPickJob>("p0", offer.Jobs()[1]->UniqueId, 1);
        EXPECT_EQ(test.Player(0).LuckyNumber(), second);
        EXPECT_EQ(test.Player(0).JobId(), offer.Jobs()[1]->UniqueId);
        EXPECT_EQ(test.Player(0).LogicState(), "SpinToMoveState");
    }
    TestGame test(2);
    EXPECT_THROW(test.Do<ActionPickJob>("p0", "job_1_test", 0), std::logic_error) << "none was offered";
    EXPECT_FALSE(test.Player(0).HasJob());
}

TEST(ChoiceActions, TheRoadToCollegeIsPaidFirst) {
    TestGame test(2);
    EXPECT_THAT(test.Do<ActionDetermineForkChoices>("p0").ChoiceIds(),
        ElementsAre(ESection::College, ESection::Career));
    const auto& pick = test.Do<ActionPickForkChoice>("p0", "fork_College");
    EXPECT_EQ(Codes(pick), "PB");
    // The price takes the player below zero, so the turn stops for a loan, although the player
    // already stands on the first college tile.
    EXPECT_EQ(test.Player(0).Money(), -100);
    EXPECT_EQ(test.Player(0).LogicState(), "CollectLoanState");
    EXPECT_EQ(test.Player(0).CurrentBoardLocation(), Location(ESection::College, 0));
}

TEST(HouseActions, EnvelopesAreOpenedUntilAnOfferIsTaken) {
    // A house goes for the last envelope picked if that is the top price, if it repeats the one
    // before, or if it is the fourth. So 50, 80 leaves it open, 50, 80, 80 sells for 80, and 50,
    // 80, 110, 140 sells for 140. Until then house and money stay as they are.
    const struct {
        std::vector<std::int32_t> picked; ///< the top price is 200
        bool isSold;
    } cases[] = {
        {{80}, false}, {{200}, true}, {{50, 80}, false}, {{50, 80, 80}, true}, {{50, 80, 110}, false},
        {{50, 80, 110, 110}, true}, {{50, 80, 110, 140}, true}, // too many, but the last offer counts
    };
    for (const auto& [picked, isSold] : cases) {
        TestGame test(2);
        test.Do<ActionPickHouse>("p0", "house_0");
        test.Do<ActionPickHouseSell>("p0", "house_0", ActionSellHouse::EReason::PlayerInitiated);
        // Taken after the purchase, so that only the sale shows in the difference.
        const int before = test.Player(0).Money();
        const auto& pick = test.Do<ActionPickHouseSaleEnvelope>("p0", "house_0", picked);
        EXPECT_EQ(Codes(pick), isSold ? "SH" : "SPS") << testing::PrintToString(picked);
        EXPECT_EQ(test.Player(0).Money(), isSold ? before + picked.back() : before);
        EXPECT_EQ(test.Player(0).HouseIds().empty(), isSold);
    }
    // The order of the envelopes is kept. The last one picked is selected, an earlier pick is
    // discarded, and one not picked stays available.
    const auto envelopes = ActionPickHouseSaleEnvelope::GetEnvelopes({140, 50, 80}, {50, 80});
    EXPECT_THAT(envelopes,
        ElementsAre(HouseEnvelope{140, EChoiceState::Available}, HouseEnvelope{50, EChoiceState::Discarded},
            HouseEnvelope{80, EChoiceState::Selected}));
}

TEST(HouseActions, AtTheEndAllHousesAreSoldWithOneEnvelopeEach) {
    TestGame test(2);
    test.Do<ActionPickHouse>("p0", "house_0");
    test.Do<ActionPickHouse>("p0", "house_1");
    test.Player(0).SetCurrentBoardLocation({ESection::Old, 5});
    test.Do<ActionPickHouseSell>("p0", "house_0", ActionSellHouse::EReason::GameEnd);
    // At the end of the game a single envelope sells, where 80 alone did not during a turn. The
    // next house follows at once, and the choice of retirement comes only after the last one.
    test.Do<ActionPickHouseSaleEnvelope>("p0", "house_0", std::vector<std::int32_t>{50});
    EXPECT_THAT(test.Player(0).HouseIds(), ElementsAre("house_1"));
    EXPECT_EQ(test.Player(0).LogicState(), "PickHouseSaleEnvelopeState");
    test.Do<ActionPickHouseSaleEnvelope>("p0", "house_1", std::vector<std::int32_t>{60});
    EXPECT_EQ(test.Player(0).LogicState(), "PickRetirementOptionState");
}

TEST(HouseActions, WhereEveryHouseHasAnOwnerTheTurnEnds) {
    TestGame test(2);
    for (const House* house : test.dataStore->GetMetadataCollectionArray<House>(EMetadataType::House)) {
        // With every house given to the other player there is nothing to offer, so the action must
        // end the turn rather than wait for a pick.
        test.Player(1).ACTION_AddHouse(house->UniqueId);
    }
    EXPECT_EQ(Codes(test.Do<ActionDetermineHouseChoices>("p0")), "ET");
}
