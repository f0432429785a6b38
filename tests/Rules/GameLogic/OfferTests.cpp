/*
 * Checks how strongly a computer player is drawn to each choice that an offer makes. The tests
 * bend the state of a running simulation through ACTION_ calls, have the history draw cards,
 * houses or roads where an offer depends on them, and then compare the weights in the order of the
 * choices. Player 0 is the one who decides; players 1 and 2 are there to hold tokens and to be
 * richer or poorer. Many tests go on from the state that their previous step left, so the order of
 * their lines matters.
 */
#include "Games.h"
#include "LogCapture.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/CardActions.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/States/Offers.h"
#include "TVK/Debugging/M.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::FloatEq;
using testing::Pointwise;

namespace {

constexpr auto Happiness = EAttribute::Happiness, Knowledge = EAttribute::Knowledge,
               Wealth = EAttribute::Wealth;

/// What the first of three computer players likes.
class Offers : public testing::Test {
protected:
    // Leaves the three players with exactly 100 each, whatever the start of the game gave them.
    // Nobody is ahead by money, and taking 1 is enough in several tests to push player 0 below a
    // limit.
    Offers() {
        TVK::M::Init();
        TVK::M::SetOnlyProblems(true);
        running.Start();
        for (GamePlayer& other : running.GetGame().Players()) {
            other.ACTION_TakeMoney(other.Money());
            other.ACTION_AddMoney(100);
        }
    }
    ~Offers() override { TVK::M::SetOnlyProblems(false); }

    Game& game() { return running.GetGame(); }
    GamePlayer& Player(int index) { return *game().GetGamePlayerFromIdx(index); }

    /// Points as if they had been gained: tokens move.
    void Gain(int playerIndex, EAttribute attribute, int points) {
        // Adding points does not hand over a token by itself, so tokens are resolved until nothing
        // is left to move. Tests that call ACTION_AddAttributePoints directly rely on this: the
        // player draws level while the other one keeps the token.
        Player(playerIndex).ACTION_AddAttributePoints(attribute, points);
        while (game().ACTION_ResolveAttributeToken()) {
        }
    }

    // The true makes the offer one for a computer player. Weights come back in the order of the
    // choices, so an expected list also fixes how many choices there are.
    std::vector<float> Weights(MakeOffer makeOffer) {
        std::vector<float> weights;
        for (const Choice& choice : makeOffer({running.GetContext(), Player(0), true}).choices)
            weights.push_back(choice.weight);
        return weights;
    }

    /// Has the history offer something to the first player.
    template <class T, class... Arguments>
    const T& Draw(Arguments&&... arguments) {
        // The player's id goes in front of the arguments given. The reference returned is valid
        // for as long as the game keeps its share of the action, since the local pointer ends
        // here.
        auto action = std::make_shared<T>(Player(0).PlayerId(), std::forward<Arguments>(arguments)...);
        running.GetContext().GetGameLogic().GameActionReceived(running.GetContext(), action, true);
        return *action;
    }

    // Declared before the game, so it is there when the game is created and is destroyed after it.
    const LogCapture log;
    RunningGame running{CreateGame(MakeSimulation(3)), GetTestWorld()};
};

}

// A macro, so that a failure is reported at the line of the test. Pointwise also fails if the
// numbers of weights differ.
#define EXPECT_WEIGHTS(offer, ...)                                                                           \
    EXPECT_THAT(Weights(offer), Pointwise(FloatEq(), std::vector<float>{__VA_ARGS__}))

TEST_F(Offers, APoorPlayerBuysNoHouses) {
    EXPECT_WEIGHTS(OfferHouseActions, 1.0f);
    // Owning a house adds a second choice, whose weight then stays at 1. The first falls to 0.6
    // with 99 instead of 100, and recovers to 0.8 and 0.9 as the Wealth token goes to player 1 and
    // player 0 then draws level.
    Player(0).ACTION_AddHouse("house_1");
    EXPECT_WEIGHTS(OfferHouseActions, 1.0f, 1.0f);
    Player(0).ACTION_TakeMoney(1);
    EXPECT_WEIGHTS(OfferHouseActions, 0.6f, 1.0f);
    Gain(1, Wealth, 1);
    EXPECT_WEIGHTS(OfferHouseActions, 0.8f, 1.0f);
    Player(0).ACTION_AddAttributePoints(Wealth, 1);
    EXPECT_WEIGHTS(OfferHouseActions, 0.9f, 1.0f);
}

TEST_F(Offers, HousesAreBoughtCheapAndSoldDear) {
    const auto& drawn = Draw<ActionDetermineHouseChoices>();
    // The draw is random, so the test works out which house is cheaper. On equal prices the first
    // one is expected to get the 1.5.
    const bool isFirst = drawn.Houses()[0]->Price <= drawn.Houses()[1]->Price;
    EXPECT_WEIGHTS(OfferHouses, isFirst ? 1.5f : 1.0f, isFirst ? 1.0f : 1.5f);
    for (const char* house : {"house_2", "house_7", "house_5"})
        Player(0).ACTION_AddHouse(house);
    // A weight of 0 leaves the other two houses out of the running: one house alone is worth
    // selling.
    EXPECT_WEIGHTS(OfferHousesToSell, 0.0f, 1.0f, 0.0f);
}

TEST_F(Offers, TaxesCountFromAdultOn) {
    const auto& drawn = Draw<ActionDetermineJobChoices>(ActionDetermineJobChoices::EReason::BoardSpace);
    const bool isFirst = drawn.Jobs()[0]->Taxes < drawn.Jobs()[1]->Taxes;
    // The same two jobs are weighed twice, so the place on the board is all that changes. In the
    // Family section taxes make no difference; in the Adult section the lower ones bring 1.3.
    Player(0).SetCurrentBoardLocation({ESection::Family, 1});
    EXPECT_WEIGHTS(OfferJobs, 1.0f, 1.0f);
    Player(0).SetCurrentBoardLocation({ESection::Adult, 1});
    EXPECT_WEIGHTS(OfferJobs, isFirst ? 1.3f : 1.0f, isFirst ? 1.0f : 1.3f);
}

TEST_F(Offers, WhoEarnsTopDollarPrefersARaise) {
    Player(0).ACTION_SetJobId("job_0_test");
    EXPECT_WEIGHTS(OfferJobOrRaise, 1.0f, 1.0f);
    Player(0).ACTION_SetJobId("job_3_test"); // the best one without education
    EXPECT_WEIGHTS(OfferJobOrRaise, 1.2f, 1.0f);
}

TEST_F(Offers, RoadsLeadToTokensWithinReach) {
    // Of the two numbers, 0.2 is given to a player one point behind the holder, and 0.4 to one who
    // is level or where there is no holder. Against a holder with 2 points, player 0 gets 0 with
    // no points, 0.2 with one and 0.4 with two; the third point takes the token and the bias is 0
    // again.
    const auto biasOf = [&](EAttribute attribute) {
        return GetAttributeBias({running.GetContext(), Player(0), true}, attribute, 0.2f, 0.4f);
    };
    EXPECT_FLOAT_EQ(biasOf(Happiness), 0.4f) << "nobody holds it";
    Gain(1, Happiness, 2);
    EXPECT_FLOAT_EQ(biasOf(Happiness), 0.0f) << "two points ahead";
    Player(0).ACTION_AddAttributePoints(Happiness, 1);
    EXPECT_FLOAT_EQ(biasOf(Happiness), 0.2f);
    Player(0).ACTION_AddAttributePoints(Happiness, 1);
    EXPECT_FLOAT_EQ(biasOf(Happiness), 0.4f) << "level with the holder";
    Gain(0, Happiness, 1);
    EXPECT_FLOAT_EQ(biasOf(Happiness), 0.0f) << "holds it already";
    EXPECT_FLOAT_EQ(biasOf(EAttribute::None), 0.0f);
}

TEST_F(Offers, RoadsDependOnKnowledgeMoneyAndRank) {
    // Moves first and draws afterwards, so that the roads on offer are those drawn at the new
    // place.
    const auto weightsAt = [&](ESection section) {
        Player(0).SetCurrentBoardLocation({section, 0});
        Draw<ActionDetermineForkChoices>();
        return Weights(OfferRoads);
    };
    const auto are = [](std::vector<float> weights) { return Pointwise(FloatEq(), std::move(weights)); };
    EXPECT_THAT(weightsAt(ESection::Adult), are({0.4f, 0.6f})) << "all attributes are level";
    Gain(0, Happiness, 1);
    EXPECT_THAT(weightsAt(ESection::Adult), are({0.5f, 0.5f}));
    Player(0).ACTION_TakeMoney(1);
    EXPECT_THAT(weightsAt(ESection::Adult), are({0.5f, 0.0f}));

    // Player 0 leads with 99 against 100 because of its point of Happiness, so rank is more than
    // money. The first road gains for the leader, the second for the last, and in between both
    // stay at 0.5.
    EXPECT_THAT(weightsAt(ESection::Midlife), are({0.8f, 0.5f})) << "leads";
    Player(1).ACTION_AddMoney(1000);
    EXPECT_THAT(weightsAt(ESection::Midlife), are({0.5f, 0.5f}));
    Player(2).ACTION_AddMoney(1000);
    EXPECT_THAT(weightsAt(ESection::Midlife), are({0.5f, 0.8f})) << "comes last";
}

TEST_F(Offers, RetirementIsSpentWhereItPays) {
    EXPECT_WEIGHTS(OfferRetirementOptions, 0.5f, 0.8f);
    // Player 1 now holds the three tokens and is one point ahead in each, which lowers the second
    // option from 0.8 to 0.5. Drawing level in Wealth alone brings it back.
    for (const EAttribute attribute : {Happiness, Knowledge, Wealth})
        Gain(1, attribute, 1);
    EXPECT_WEIGHTS(OfferRetirementOptions, 0.5f, 0.5f);
    Player(0).ACTION_AddAttributePoints(Wealth, 1);
    Player(0).ACTION_TakeMoney(1);
    EXPECT_WEIGHTS(OfferRetirementOptions, 1.0f, 0.8f);
}

TEST_F(Offers, SpousesAndOpponentsAreNotAllTheSame) {
    EXPECT_WEIGHTS(OfferSpouses, 0.4f, 0.4f, 0.4f);
    Player(2).ACTION_AddMoney(1);
    const Offer opponents = OfferOpponents({running.GetContext(), Player(0), true});
    ASSERT_EQ(opponents.choices.size(), 2u);
    // Looks at the action to find out whom a choice is about, so the order of opponents doesn't
    // matter. Player 2 has 101 against 100 and therefore weighs 1.4.
    for (const Choice& choice : opponents.choices) {
        EXPECT_FLOAT_EQ(choice.weight, choice.action->ToString().ends_with("player_2") ? 1.4f : 1.0f)
            << choice.action->ToString();
    }
}

/// Every kind of card, until each was drawn.
TEST_F(Offers, CardsAreWeighedByMoneyLoansAndTokens) {
    Player(0).ACTION_SetJobId("job_0_test");
    Player(0).ACTION_AddHouse("house_1");
    for (int i = 0; i < 4; ++i)
        Player(0).ACTION_AddLoan();
    Player(0).SetCurrentBoardLocation({ESection::Old, 1});
    // Holding the Wealth token takes away the reason to gain more of it. That is why the cards for
    // Wealth stay at 1.0 below, while those for Happiness, whose token is free, get 1.3 and 1.4.
    Gain(0, Wealth, 1);
    const struct {
        const char* card;
        float weight, whenPoor;
    } cases[] = {
        {"card_AllPlayersSpin", 1.0f, 1.0f},
        {"card_PickOpponent", 1.0f, 0.8f},
        {"card_InvestHappiness", 1.3f, 0.9f},
        {"card_InvestWealth", 1.0f, 0.6f},
        {"card_CollectHappiness", 1.4f, 1.4f},
        {"card_CollectWealth", 1.0f, 1.0f},
        {"card_RepayLoan", 1.2f, 0.8f},
        {"card_SellHouse", 1.5f, 1.5f},
        {"card_MarriageSecondChance", 1.3f, 1.3f},
        {"card_CollegeSecondChance", 1.0f, 0.7f},
    };
    std::set<std::string> missing;
    for (const auto& expected : cases)
        missing.insert(expected.card);
    // Cards come at random, so drawing goes on until the table is used up. A card that isn't in
    // the table is passed over, and one that comes again is checked again.
    for (int draws = 0; !missing.empty(); ++draws) {
        ASSERT_LT(draws, 1000) << *missing.begin() << " is never drawn";
        const auto& cards = Draw<ActionDetermineActionCardChoices>().Cards();
        const std::vector<float> rich = Weights(OfferActionCards);
        // The same draw is weighed a second time with 1 less, which is then given back so that the
        // next round starts rich again.
        Player(0).ACTION_TakeMoney(1);
        const std::vector<float> poor = Weights(OfferActionCards);
        Player(0).ACTION_AddMoney(1);
        for (const auto& expected : cases) {
            for (std::size_t i = 0; i < cards.size(); ++i) {
                if (cards[i]->UniqueId != expected.card) continue;
                missing.erase(expected.card);
                EXPECT_FLOAT_EQ(rich[i], expected.weight) << expected.card;
                EXPECT_FLOAT_EQ(poor[i], expected.whenPoor) << expected.card;
            }
        }
    }
}

/// Six envelopes; whatever was turned down is gone for the computer, and its third offer is the last.
TEST_F(Offers, AHouseSaleGoesOnWhereItWasLeft) {
    const House& house = *GetTestWorld().GetMetadata<House>(EMetadataType::House, "house_4");
    const std::vector<std::int32_t> prices(house.SalePrices.begin(), house.SalePrices.end());
    Player(0).ACTION_AddHouse(house.UniqueId);
    // Sets the prices in the order of the house itself, so that envelope i holds prices[i] and the
    // places can be foretold.
    game().ACTION_SetShuffledSalePrices(house, prices);
    const auto places = [&](bool isComputer) {
        std::vector<int> result;
        for (const Choice& choice : OfferSaleEnvelopes({running.GetContext(), Player(0), isComputer}).choices)
            result.push_back(choice.place);
        return result;
    };
    // An action carries the values of the whole sale so far, the latest one last.
    const auto pick = [&](std::vector<std::int32_t> values) {
        Draw<ActionPickHouseSaleEnvelope>(house.UniqueId, std::move(values));
    };
    EXPECT_THAT(places(true), testing::ElementsAre(0, 1, 2, 3, 4, 5));
    pick({prices[2]});
    // The latest pick is still undecided, so nothing has been turned down yet. The next pick shows
    // that prices[2] was refused, and place 2 disappears for the computer, though not for a
    // person.
    EXPECT_THAT(places(true), testing::ElementsAre(0, 1, 2, 3, 4, 5));
    pick({prices[2], prices[0]});
    EXPECT_THAT(places(true), testing::ElementsAre(0, 1, 3, 4, 5));
    EXPECT_THAT(places(false), testing::ElementsAre(0, 1, 2, 3, 4, 5));
    pick({prices[2], prices[0], prices[4]});
    EXPECT_THAT(places(true), testing::ElementsAre(4));
    Draw<ActionEndTurn>();
    EXPECT_THAT(places(true), testing::SizeIs(6)) << "a new turn, a new sale";
}
