/*
 * Checks where a spin takes a player, what is paid on the way, and what comes next. Tests set the
 * start tile and, where pay or taxes matter, a job; then they apply the move or spin and compare
 * the tile, the money and the codes of the direct consequences. A spin on red and black depends on
 * what was announced before it, so ActionSpinToWin has to come first.
 */
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MoveActions.h"
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "TestGame.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;

TEST(MoveActions, WalkUntilTheSpinOrAStopEndsThem) {
    // Pay days are steps counted from 1, not tiles. From career tile 1 a spin of 10 meets them at
    // steps 1 and 6. Four steps lead to teenage tile 0 and four more to tile 4, where the walk
    // stops and the last two steps are lost.
    const struct {
        Location start;
        int spin;
        Location end;
        std::vector<int> payDays;
        std::string consequences;
    } cases[] = {
        {{ESection::Career, 0}, 2, {ESection::Career, 2}, {2}, "CB ET"},   // a payday is also one to land on
        {{ESection::Career, 1}, 4, {ESection::Teenage, 0}, {1}, "CB SPS"}, // two stretches share a tile
        {{ESection::Career, 1}, 10, {ESection::Teenage, 4}, {1, 6}, "CB CB DFC"},
        {{ESection::College, 0}, 10, {ESection::College, 3}, {}, "AG"},
        {{ESection::Marriage, 0}, 5, {ESection::Marriage, 2}, {}, "SPS"},
        {{ESection::Old, 1}, 10, {ESection::Old, 5}, {}, "DRB"},
    };
    for (const auto& [start, spin, end, payDays, consequences] : cases) {
        TestGame test(2);
        test.Player(0).ACTION_SetJobId("job_5_test");
        test.Player(0).SetCurrentBoardLocation(start);
        const auto& move = test.Do<ActionMove>("p0", spin);
        EXPECT_EQ(move.EndLocation(), end) << move.EndLocation().ToString();
        EXPECT_EQ(test.Player(0).CurrentBoardLocation(), end);
        EXPECT_EQ(move.PayDays(), payDays);
        EXPECT_EQ(Codes(move), consequences);
        // A payday brings the 100 of this job whether it is passed or landed on, and the player
        // starts with nothing.
        EXPECT_EQ(test.Player(0).Money(), 100 * static_cast<int>(payDays.size()));
    }
}

TEST(MoveActions, ALuckyNumberPaysBeforeTheMove) {
    // The spinner's own number brings 20, with the move beside the payment. Another player's
    // number costs the spinner 20, and the move hangs below the payment. Either way the stop on
    // marriage tile 2 cuts the spin of 3 short.
    for (const int holder : {0, 1}) {
        TestGame test(2);
        for (GamePlayer& player : test.game.Players()) {
            player.ACTION_SetJobId("job_5_test");
            player.ACTION_AddMoney(100);
        }
        test.Player(holder).ACTION_SetLuckyNumber(3);
        test.Player(0).SetCurrentBoardLocation({ESection::Marriage, 0});
        const auto& spin = test.Do<ActionSpinToMove>("p0", 3);
        EXPECT_EQ(Codes(spin), holder == 0 ? "CB MV" : "PP");
        if (holder == 1) EXPECT_EQ(Codes(*spin.Consequences()[0]), "MV");
        EXPECT_EQ(test.Player(0).Money(), holder == 0 ? 120 : 80);
        EXPECT_EQ(test.Player(0).CurrentBoardLocation(), Location(ESection::Marriage, 2));
    }
}

TEST(MoveActions, NobodyWithoutAJobIsAskedForTaxes) {
    TestGame test(2);
    test.Player(0).SetCurrentBoardLocation({ESection::Old, 2});
    EXPECT_EQ(Codes(test.Do<ActionMove>("p0", 1)), "ET");
    EXPECT_EQ(Codes(test.Do<ActionFateSpin>("p0", 6)), "ET");
    test.Player(0).ACTION_SetJobId("job_5_test");
    // The same spin as before now holds the turn up, as there is a job to tax.
    test.Do<ActionFateSpin>("p0", 6);
    EXPECT_EQ(test.Player(0).LogicState(), "CollectTaxesState");
}

TEST(SpecialSpins, RedAndBlackPayTheCardOrTheWedding) {
    TestGame test(3);
    test.Player(0).SetCurrentBoardLocation({ESection::Marriage, 2});
    EXPECT_THROW(test.Do<ActionSpinRedBlack>("p0", 4), std::logic_error) << "nobody said what for";
    // The failed spin is taken out of the history again, so that the next actions do not follow on
    // it.
    test.game.UnregisterAction(*test.game.GetGameHistory().Actions().back());
    EXPECT_EQ(test.Player(0).Money(), 0);

    test.Do<ActionPickSpouse>("p0", EGender::Blue);
    test.Do<ActionSpinToWin>("p0", ActionSpinToWin::EReason::Marriage);
    // For a 4 the two others pay 100 each. The 3 further down brings 50 from each, and on a tile
    // outside the marriage stretch the turn ends instead of going on.
    EXPECT_EQ(Codes(test.Do<ActionSpinRedBlack>("p0", 4)), "PP PP SPS") << "at the wedding the turn goes on";
    EXPECT_EQ(test.Player(0).Money(), 200);
    test.Player(0).SetCurrentBoardLocation({ESection::Old, 1});
    EXPECT_EQ(Codes(test.Do<ActionSpinRedBlack>("p0", 3)), "PP PP ET");
    test.Do<ActionSpinToWin>("p1", ActionSpinToWin::EReason::ActionCard);
    EXPECT_EQ(Codes(test.Do<ActionSpinRedBlack>("p1", 3)), "CB ET");
    // 100 and 50 were paid for the wedding, and the card then brings 20, which no other player has
    // to pay.
    EXPECT_EQ(test.Player(1).Money(), -150 + 20);
}

TEST(LifeActions, TheSecondToRetireGetsTheSecondBonus) {
    TestGame test(3);
    // With p2 retired already, p0 comes second, and the bonus for that is 300.
    test.Do<ActionPickRetirementOption>("p2", ERetirementState::Pension);
    EXPECT_EQ(test.Do<ActionDetermineRetirementBonus>("p0").RetirementBonus(), 300);
}
