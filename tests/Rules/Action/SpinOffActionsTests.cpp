/*
 * Plays spin-offs, in which several players spin in turn for places or for a payment. A start
 * action lists who spins, each result refers to that start by its action id, and the last result
 * settles the matter: it ranks the players and brings rewards, another spin-off, or a payment as
 * follow-on actions. The tests therefore first run an action that opens a spin-off, then let Spin
 * supply one number per listed player, and look at what the final result led to.
 */
#include "Engine/Core/Json.h"
#include "Rules/Data/Action/SpinOffActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "TestGame.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;

namespace {

using Result = ActionMultiplePlayersSpinStart::FinalResult;

/// Lets those who are to spin do so, in their order; answers the last one's action.
const ActionMultiplePlayersSpinResult& Spin(TestGame& test, std::initializer_list<int> results) {
    // The list of results must not be empty, since the last action is dereferenced at the end.
    const ActionMultiplePlayersSpinResult* last = nullptr;
    // Looked up once, before anybody spins: the last result may itself open a new spin-off, and a
    // later search would find that one instead.
    const auto* start = test.game.GetGameHistory().FindLast<ActionMultiplePlayersSpinStart>();
    std::size_t next = 0;
    for (const int result : results) {
        // Checks that the game is waiting for this player before the result is given. The numbers
        // follow PlayersToSpin(), which after a tie holds only some of the seats.
        EXPECT_EQ(test.game.GetGamePlayerFromId(start->PlayersToSpin()[next])->LogicState(),
            "MultiplePlayersSpinState");
        last = &test.Do<ActionMultiplePlayersSpinResult>(
            start->PlayersToSpin()[next++], start->ActionId(), result);
    }
    return *last;
}

}

TEST(SpinOffActions, EqualResultsShareAPlaceAndAReward) {
    TestGame test(4);
    test.Do<ActionStartTurn>("p0");
    test.Do<ActionMultiplePlayersSpinStart>("p0", test.game.GetAllGamePlayerIds());
    // A place is the number of better spins. For 7, 9, 3, 7 the 9 gives p1 place 0, both sevens
    // give p0 and p3 place 1, and the 3 gives p2 place 3, so place 2 stays empty. The tie is not
    // for the best spin, so nobody spins again.
    const auto& last = Spin(test, {7, 9, 3, 7});
    EXPECT_THAT(
        last.FinalResults(), ElementsAre(Result{0, "p1"}, Result{1, "p0"}, Result{1, "p3"}, Result{3, "p2"}));
    // Runs parallel to the final results: 100 belongs to p1, 50 each to p0 and p3, 0 to p2.
    EXPECT_THAT(last.Rewards(), ElementsAre(100, 50, 50, 0));
    EXPECT_EQ(test.Player(0).Money() + test.Player(3).Money(), 100);
    EXPECT_EQ(test.Player(1).Money(), 100);
    EXPECT_EQ(test.game.GetCurrentPlayer()->PlayerId(), "p1") << "the turn ended once";
    EXPECT_EQ(test.game.CurrentPlayerOrderIndex(), 1);
}

TEST(SpinOffActions, TheBestSpinAgainAndTheOthersKeepTheirPlaces) {
    TestGame test(3);
    test.Do<ActionStartTurn>("p0");
    test.Do<ActionMultiplePlayersSpinStart>("p0", test.game.GetAllGamePlayerIds());
    // The two eights tie for the best spin, so the only follow-on action is a new start, for p0
    // and p2.
    EXPECT_EQ(Codes(Spin(test, {8, 2, 8})), "MPSS");
    const auto* again = test.game.GetGameHistory().FindLast<ActionMultiplePlayersSpinStart>();
    EXPECT_THAT(again->PlayersToSpin(), ElementsAre("p0", "p2"));
    EXPECT_TRUE(again->IsRespin());
    // In the second round p2's 6 beats p0's 4. p1 didn't spin again and stays last from the 2 of
    // the first round.
    const std::vector<Result> expected = {{0, "p2"}, {1, "p0"}, {2, "p1"}};
    EXPECT_EQ(Spin(test, {4, 6}).FinalResults(), expected);

    // The start keeps the results; repeating the game must find the same ones, however often it is loaded.
    std::string text = Engine::ToJson(test.game, Engine::SavedGameJson);
    // Each pass loads the text that the previous pass wrote, so anything that a load or replay
    // added to the results would pile up and show.
    for (int load = 0; load < 3; ++load) {
        Game saved;
        ASSERT_TRUE(Engine::FromJson(text, saved));
        TestGame repeated(3);
        for (const auto& action : saved.GetGameHistory().Actions())
            repeated.Apply(action, false);
        EXPECT_EQ(repeated.game.GetGameHistory().FindLast<ActionMultiplePlayersSpinStart>()->GetResults(),
            expected);
        text = Engine::ToJson(repeated.game, Engine::SavedGameJson);
    }
    EXPECT_EQ(text, Engine::ToJson(test.game, Engine::SavedGameJson));
}

TEST(SpinOffActions, TheLoserOfABattlePays) {
    TestGame test(3);
    test.Do<ActionStartTurn>("p0");
    test.Do<ActionPickOpponent>("p0", "p2");
    // Picking the opponent has already opened the spin-off that Spin looks up. p0's 3 loses to
    // p2's 5, so p0 pays 50 from an empty purse and stands at -50.
    EXPECT_EQ(Codes(Spin(test, {3, 5})), "PP");
    EXPECT_EQ(test.Player(0).Money(), -50);
    EXPECT_EQ(test.Player(2).Money(), 50);
    EXPECT_EQ(test.Player(0).LogicState(), "CollectLoanState");
    // The debt holds up the end of the turn; only when the loan has covered it does the turn pass
    // to p1.
    test.Do<ActionTakeLoan>("p0");
    EXPECT_EQ(test.game.GetCurrentPlayer()->PlayerId(), "p1");
}

TEST(SpinOffActions, WhereNobodyWinsAnythingTheTurnEnds) {
    TestGame test(2);
    const std::vector<std::string> players = {"p0", "p1"};
    const std::vector<std::int32_t> points = {0, 0};
    EXPECT_EQ(Codes(test.Do<ActionPlayersCollectStart>(
                  "p0", players, points, ActionCollectBank::EReason::AllPlayersSpin)),
        "ET");
    // The id -1 belongs to no start action, so there is no spin-off that this result could count
    // for.
    EXPECT_THROW(test.Do<ActionMultiplePlayersSpinResult>("p0", -1, 5), std::logic_error)
        << "no spin-off has begun";
}
