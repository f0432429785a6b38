/*
 * Checks a player's salary, loans, score, state and path against a small set of made-up content.
 * The fixture loads one job and the reward amounts, then seats a single player in a game. The
 * tests change that player through its ACTION_ methods and read the results, passing the game and
 * the data store where amounts depend on content.
 */
#include "Rules/Data/Game.h"
#include "Rules/TestContent.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class GamePlayerTest : public testing::Test {
protected:
    GamePlayerTest() {
        content.Add<Job>("job_0_baker").Salary = 100'000;
        content.Reward("Job", "Raise", 10)
            .Reward("Loan", "RepayLoan", -20'000)
            .Reward("Loan", "RepayLoanEndGame", -60'000);
        content.Reward("AttributeMoney", "EndGame", 5'000).Reward("AttributeMoney", "TokenAttribute", 20'000);
        dataStore = content.Load();
        game.Players().emplace_back("p0", "Name", GamePlayer::EType::HUMAN, "colour", "vehicle", nullptr,
            "outfit", "peg", "pc", "alias");
        // Taken after the player is in the list; adding another one later could move the players
        // and leave this pointer dangling.
        player = &game.Players()[0];
    }

    TestContent content;
    std::unique_ptr<VRNDataStore> dataStore;
    Game game;
    GamePlayer* player;
};

}

// The reward of 10 acts as a percentage of the salary already raised: 100,000 becomes 110,000,
// then 121,000, and after five raises 161,051. Without a job the salary is 0.
TEST_F(GamePlayerTest, RaisesCompoundAndAreCutOff) {
    EXPECT_EQ(player->GetSalary(game, *dataStore), 0);
    player->ACTION_SetJobId("job_0_baker");
    EXPECT_EQ(player->GetSalary(game, *dataStore), 100'000);
    player->ACTION_AddRaise();
    player->ACTION_AddRaise();
    EXPECT_EQ(player->GetSalary(game, *dataStore), 121'000);
    for (int i = 0; i < 3; ++i)
        player->ACTION_AddRaise();
    EXPECT_EQ(player->GetSalary(game, *dataStore), 161'051);
    // Taking the same job again still counts as a change: the raises are lost and the job is
    // listed as a previous one.
    player->ACTION_SetJobId("job_0_baker");
    EXPECT_EQ(player->Raises(), 0);
    EXPECT_THAT(player->PreviousJobIds(), ElementsAre("job_0_baker"));
}

// A loan costs 20,000 to repay, so 45,000 covers one or both. Taking 25,001 leaves 19,999, one
// short of a single loan, and no choice remains.
TEST_F(GamePlayerTest, RepaysWhatItOwesAndCanPay) {
    player->ACTION_AddLoan();
    player->ACTION_AddLoan();
    player->ACTION_AddMoney(45'000);
    EXPECT_THAT(player->GetNumRepayableLoans(game, *dataStore), ElementsAre(1, 2));
    player->ACTION_TakeMoney(25'001);
    EXPECT_THAT(player->GetNumRepayableLoans(game, *dataStore), IsEmpty());
    player->ACTION_TakeMoney(100'000);
    EXPECT_THAT(player->GetNumRepayableLoans(game, *dataStore), IsEmpty());
}

TEST_F(GamePlayerTest, TheFinalScoreCountsAttributesTokensAndLoans) {
    player->ACTION_AddMoney(10);
    player->ACTION_AddAttributePoints(AttributePoints{2, 0, 1});
    game.ACTION_ResolveAttributeToken(); // happiness
    player->ACTION_AddLoan();
    // The sum is 10 + 3 × 5,000 for points + 20,000 for the token - 60,000 for the loan = -24,990,
    // which is raised to 0 unless negative scores are allowed.
    EXPECT_EQ(player->CalculateFinalScore(game, *dataStore), 0);
    game.PROTOTYPE_AllowNegativeScores = true;
    EXPECT_EQ(player->CalculateFinalScore(game, *dataStore), -24'990);
    EXPECT_TRUE(player->Finished());
    EXPECT_FALSE(player->IsRetired());
}

TEST_F(GamePlayerTest, MoneyIsNeverMovedBackwards) {
    player->ACTION_AddMoney(-5);
    player->ACTION_TakeMoney(-5);
    EXPECT_EQ(player->Money(), 0);
}

TEST_F(GamePlayerTest, TheStateChangeIsTakenOnce) {
    EXPECT_TRUE(player->CheckAndClearLogicStateChanged());
    EXPECT_FALSE(player->CheckAndClearLogicStateChanged());
    player->ACTION_SetLogicState(EState::MoveState);
    // Clears the mark of the first change, so the check below answers for the second one alone.
    player->CheckAndClearLogicStateChanged();
    player->ACTION_SetLogicState(EState::MoveState);
    EXPECT_EQ(player->LogicState(), "MoveState");
    EXPECT_TRUE(player->CheckAndClearLogicStateChanged()) << "the same state begins anew";
    player->SetIdle();
    EXPECT_EQ(player->LogicState(), "IdleState");
}

// The 7 that ends one path and starts the next is kept once. The empty path in between neither
// adds a tile nor breaks the join.
TEST_F(GamePlayerTest, PathsJoinAtTheTileTheyShare) {
    player->ACTION_AddPath(std::vector<std::int32_t>{5, 6, 7});
    player->ACTION_AddPath(std::vector<std::int32_t>{});
    player->ACTION_AddPath(std::vector<std::int32_t>{7, 8});
    EXPECT_THAT(player->PathTravelled(), ElementsAre(5, 6, 7, 8));
}

TEST_F(GamePlayerTest, ACopyOfTheIdentityStartsAfresh) {
    player->ACTION_AddMoney(5);
    player->ACTION_SetJobId("job_0_baker");
    player->SetCurrentBoardLocation({ESection::Old, 2});
    // Type, peg and alias are carried over, while money, job and place start anew. The statistics
    // are a separate object, so the two players do not count into each other's.
    const GamePlayer copy = GamePlayer::WithIdentityOf(*player);
    EXPECT_EQ(copy.PlayerType(), "HUMAN");
    EXPECT_EQ(copy.PegId(), "peg");
    EXPECT_EQ(copy.Alias(), "alias");
    EXPECT_EQ(copy.Money(), 0);
    EXPECT_FALSE(copy.HasJob());
    EXPECT_EQ(copy.CurrentBoardLocation(), Location(ESection::Start, -1));
    EXPECT_NE(copy.SharedSimStats(), player->SharedSimStats());
}
