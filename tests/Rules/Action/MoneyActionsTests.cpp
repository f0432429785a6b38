/*
 * Checks the actions that move money and attribute points, and how a turn is held up and taken up
 * again. When players fall below zero in their own turn, or win a token, the game enters a state
 * that waits for another action, and the rest of the turn follows from that one. The interrupted
 * action is compared as JSON before and after, because the later steps must hang on the new action
 * and leave the old one alone.
 */
#include "Engine/Core/Json.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "TestGame.h"
#include <gmock/gmock.h>

using namespace VRN2;

TEST(MoneyActions, ADebtHoldsTheTurnUpUntilItIsPaid) {
    TestGame test(2);
    test.Player(0).ACTION_SetJobId("job_5_test"); // taxes of 25
    test.Player(0).SetCurrentBoardLocation({ESection::Teenage, 0});
    test.Do<ActionStartTurn>("p0");
    // 35 and the taxes of 25 make -60. The first loan brings that to -10, still short, so the
    // state is set once more; the second reaches 40 and the turn ends.
    test.Player(0).ACTION_TakeMoney(35);
    test.Do<ActionPayTaxes>("p0"); // 60 below 0: two loans of 50
    EXPECT_EQ(test.Player(0).LogicState(), "CollectLoanState");
    // Refers to the action in the history and is no copy of it, so the comparison at the end would
    // show any consequence added later.
    const auto interrupted = test.game.GetGameHistory().Actions().back();
    const std::string text = Engine::ToJson(interrupted, Engine::SavedGameJson);

    EXPECT_EQ(Codes(test.Do<ActionTakeLoan>("p0")), "SPS");
    EXPECT_EQ(Codes(test.Do<ActionTakeLoan>("p0")), "ET");
    EXPECT_EQ(test.Player(0).Money(), 40);
    EXPECT_EQ(test.game.GetCurrentPlayer()->PlayerId(), "p1");
    EXPECT_EQ(Engine::ToJson(interrupted, Engine::SavedGameJson), text)
        << "what is saved already must not change";
}

TEST(MoneyActions, WithoutAJobThereAreNoTaxes) {
    TestGame test(2);
    test.Player(0).ACTION_AddMoney(50);
    EXPECT_EQ(Codes(test.Do<ActionPayTaxes>("p0")), "ET");
    EXPECT_EQ(test.Player(0).Money(), 50);
}

TEST(MoneyActions, ADebtToAPlayerWaitsForThePayersOwnTurn) {
    using EReason = ActionPayPlayer::EReason;
    // What is to follow the payment. It comes at once where the turn is not the payer's, even with
    // the payer at -30; in the payer's own turn the state for taking a loan comes in its place.
    const ActionList later = {std::make_shared<ActionEndTurn>("p0")};
    TestGame test(2); // the turn is p0's
    EXPECT_EQ(
        Codes(test.Do<ActionPayPlayer>("p1", "p0", 30, 0, EReason::OpponentBattle, later, false)), "ET");
    EXPECT_EQ(test.Player(1).Money(), -30);
    EXPECT_EQ(test.Player(0).Money(), 30);
    TestGame own(2);
    EXPECT_EQ(
        Codes(own.Do<ActionPayPlayer>("p0", "p1", 30, 0, EReason::OpponentBattle, later, false)), "SPS");
    EXPECT_EQ(own.Player(0).LogicState(), "CollectLoanState");
}

TEST(MoneyActions, LoansAreRepaidAtTheirPrice) {
    TestGame test(2);
    for (int i = 0; i < 4; ++i)
        test.Player(0).ACTION_AddLoan();
    test.Player(0).ACTION_AddMoney(200);
    // Three loans at 60 take 180 of the 200, and the fourth stays open. Taking a loan brings in
    // only 50, as the first test shows.
    EXPECT_EQ(Codes(test.Do<ActionRepayLoans>("p0", 3, ActionRepayLoans::EReason::ActionCard)), "ET");
    EXPECT_EQ(test.Player(0).Money(), 20);
    EXPECT_EQ(test.Player(0).NumLoans(), 1);
}

TEST(MoneyActions, TheRetirementBonusLeadsToTheHousesFirst) {
    using EReason = ActionCollectBank::EReason;
    TestGame test(2);
    test.Do<ActionCollectBank>("p0", 100, EReason::RetirementBonus, true);
    EXPECT_EQ(test.Player(0).LogicState(), "PickRetirementOptionState");
    // A house still owned has to be sold before the choice of retirement, so the same bonus now
    // leads to another state.
    test.Player(0).ACTION_AddHouse("house_1");
    test.Do<ActionCollectBank>("p0", 100, EReason::RetirementBonus, true);
    EXPECT_EQ(test.Player(0).LogicState(), "ConfirmEndGameHouseSaleState");
}

TEST(AttributeActions, ATokenIsCollectedBeforeTheTurnGoesOn) {
    TestGame test(2);
    test.Player(0).ACTION_AddMoney(100);
    const auto& invest =
        test.Do<ActionInvestAttribute>("p0", EAttribute::Wealth, ActionInvestAttribute::EReason::ActionCard);
    // The cast is not checked at run time, so the gain has to be the first consequence.
    const auto& gain = static_cast<const ActionGainAttribute&>(*invest.Consequences()[0]);
    EXPECT_TRUE(gain.WonToken());
    EXPECT_EQ(gain.Attribute(), EAttribute::Wealth);
    EXPECT_EQ(test.Player(0).LogicState(), "CollectBonusTokenState");
    EXPECT_EQ(test.Player(0).Money(), 100) << "the points come first, the price afterwards";
    const auto saved = test.game.GetGameHistory().Actions().back();
    const std::string text = Engine::ToJson(saved, Engine::SavedGameJson);

    // The price of 60 is paid only now, which leaves 40 of the 100, and then the turn passes to
    // the other player.
    EXPECT_EQ(Codes(test.Do<ActionCollectBonusToken>("p0", EAttribute::Wealth)), "PB");
    EXPECT_EQ(test.Player(0).Money(), 40);
    EXPECT_EQ(test.game.GetCurrentPlayer()->PlayerId(), "p1");
    EXPECT_EQ(Engine::ToJson(saved, Engine::SavedGameJson), text);

    const ActionList later = {std::make_shared<ActionEndTurn>("p1")};
    // The investment gave p0 2 points of wealth, so 2 for p1 only draw level and the turn ends.
    // One more makes 3, which wins the token and sets a state instead.
    const AttributePoints two = {0, 0, 2}, one = {0, 0, 1};
    EXPECT_EQ(
        Codes(test.Do<ActionGainAttribute>("p1", two, ActionGainAttribute::EReason::JobSpace, later)), "ET")
        << "a tie takes no token";
    EXPECT_EQ(
        Codes(test.Do<ActionGainAttribute>("p1", one, ActionGainAttribute::EReason::JobSpace, later)), "SPS");
}
