/*
 * Checks how turns begin, pass on and finish. Players are put straight into the position, debt or
 * retirement that matters, a turn action is run, and then the codes of its follow-on actions and
 * the state the player ends up in are compared. The codes show what was decided at once; a step
 * that has to wait, such as a spin behind a debt, is found among the delayed consequences.
 */
#include "Engine/Core/Random.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "TestGame.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;

TEST(TurnActions, TheOrderOfPlayKeepsTheSeats) {
    // Gathers who began under each of the 20 seeds. Holding three seats at the end proves that the
    // start is really drawn and that each seat can come first.
    std::set<int> first;
    for (int seed = 0; seed < 20; ++seed) {
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        TestGame test(3);
        const auto& start = test.Do<ActionDetermineOrderOfPlay>();
        const auto& order = start.OrderOfPlay();
        first.insert(order[0]);
        // The order is a rotation of the seats, not a shuffle: if seat 2 begins, it is 2, 0, 1.
        EXPECT_THAT(order, ElementsAre(order[0], (order[0] + 1) % 3, (order[0] + 2) % 3));
        EXPECT_EQ(start.Type(), "NA");
        // One payment for each of the three players, then the start of the first turn, which is
        // why index 3 below is the starter's.
        EXPECT_EQ(Codes(start), "CB CB CB ST");
        EXPECT_EQ(start.Consequences()[0]->PlayerId(), "p0") << "the capital is paid in seat order";
        EXPECT_EQ(start.Consequences()[3]->PlayerId(), test.Player(order[0]).PlayerId());
        EXPECT_EQ(test.Player(order[0]).LogicState(), "PickForkChoiceState");
        EXPECT_EQ(test.Player(order[0]).Turns(), 1);
    }
    EXPECT_EQ(first.size(), 3u);
}

TEST(TurnActions, ATurnBeginsWithTheSpinOfThePlayersAge) {
    TestGame test(2);
    // Moved off the beginning of the board, where the turn would open with a fork choice, as in
    // the test above, rather than with a spin.
    test.Player(0).SetCurrentBoardLocation({ESection::Teenage, 1});
    EXPECT_EQ(Codes(test.Do<ActionStartTurn>("p0")), "SPS");
    EXPECT_EQ(test.Player(0).LogicState(), "SpinToMoveState");
    test.Do<ActionPickRetirementOption>("p0", ERetirementState::Pension);
    test.Do<ActionStartTurn>("p0");
    EXPECT_EQ(test.Player(0).LogicState(), "SpinRetirementState");
    EXPECT_EQ(test.Player(0).Turns(), 1) << "turns in retirement don't count";
}

TEST(TurnActions, ADebtorTakesLoansBeforeItsTurn) {
    TestGame test(2);
    test.Player(0).SetCurrentBoardLocation({ESection::Teenage, 1});
    // Takes the player from 0 to -70.
    test.Player(0).ACTION_TakeMoney(70);
    const auto& start = test.Do<ActionStartTurn>("p0");
    EXPECT_EQ(Codes(start), "SPS");
    EXPECT_EQ(test.Player(0).LogicState(), "CollectLoanState");
    // The spin is not lost but kept back until the debt is gone.
    EXPECT_EQ(start.DelayedConsequences().size(), 1u);

    // A loan brings 50: the first lifts -70 to -20, the second to 30, and only then does the
    // delayed spin come up.
    test.Do<ActionTakeLoan>("p0");
    EXPECT_EQ(test.Player(0).LogicState(), "CollectLoanState") << "20 are missing still";
    test.Do<ActionTakeLoan>("p0");
    EXPECT_EQ(test.Player(0).LogicState(), "SpinToMoveState");
    EXPECT_EQ(test.Player(0).NumLoans(), 2);
}

TEST(TurnActions, TheGameEndsOnceEverybodyHasRetired) {
    TestGame test(2);
    for (GamePlayer& player : test.game.Players())
        player.SetCurrentBoardLocation({ESection::Old, 5});
    // p1 retires while p0 still plays, so the end of p0's turn must start another turn. Only when
    // p0 has retired too does the end of a turn bring the end of the game.
    test.Do<ActionPickRetirementOption>("p1", ERetirementState::BucketList);
    EXPECT_EQ(Codes(test.Do<ActionEndTurn>("p0")), "ST");
    EXPECT_EQ(test.game.GetCurrentPlayer()->PlayerId(), "p1") << "the retired spin on";
    test.Do<ActionPickRetirementOption>("p0", ERetirementState::Pension);
    EXPECT_EQ(Codes(test.Do<ActionEndTurn>("p1")), "EG");
    EXPECT_TRUE(test.isEnded);
}

TEST(TurnActions, TheFirstOfTheBestWins) {
    // With 30, 50, 50 the tie goes to the earlier seat, p1. With no money anywhere nobody wins, so
    // three scores are registered but no win, and the winner's id is empty.
    const struct {
        int money[3];
        const char* winner;
        int progress; ///< a score for each player, and the win
    } cases[] = {{{30, 50, 50}, "p1", 4}, {{0, 0, 0}, "", 3}, {{90, 50, 0}, "p0", 4}};
    for (const auto& [money, winner, progress] : cases) {
        TestGame test(3);
        for (int i = 0; i < 3; ++i)
            test.Player(i).ACTION_AddMoney(money[i]);
        test.Do<ActionEndGame>("p0");
        EXPECT_EQ(ActionEndGame::GetWinnerId(test.game), winner);
        EXPECT_EQ(test.progress.size(), static_cast<std::size_t>(progress));
    }
}
