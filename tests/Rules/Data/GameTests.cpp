/*
 * Checks the rules that concern the whole game: turn order and rounds, finding players, attribute
 * tokens, final positions and what a saved game holds. Most tests start from MakeGame, which seats
 * players without starting a turn, so the current order index is -1 until a test sets it. Content
 * is loaded just where scores need reward amounts.
 */
#include "Engine/Core/Json.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/RegisterTypes.h"
#include "Rules/TestContent.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Makes p1 the human and the others AI, so a game of one player has no human at all. The order of
// play starts out as the order of seats.
Game MakeGame(int players) {
    Game game;
    std::vector<std::int32_t> order;
    for (int i = 0; i < players; ++i) {
        const auto type = i == 1 ? GamePlayer::EType::HUMAN : GamePlayer::EType::AI;
        game.Players().emplace_back("p" + std::to_string(i), "Name", type, "", "", nullptr, "", "", "", "");
        order.push_back(i);
    }
    game.SetPlayOrder(order);
    return game;
}

}

TEST(Game, TurnsGoRoundInTheOrderOfPlay) {
    Game game = MakeGame(3);
    game.SetPlayOrder({2, 0, 1});
    EXPECT_EQ(game.GetCurrentPlayer(), nullptr);
    EXPECT_EQ(game.GetCurrentPlayerIndex(), -1);
    EXPECT_EQ(game.GetNextPlayerIndex(), 0);
    EXPECT_EQ(game.Rounds(), 1);

    // This is a place in the order of play, not a seat: place 2 of the order 2, 0, 1 is seat 1, so
    // p1 is up. Advancing from there wraps to place 0 and starts round 2.
    game.SetCurrentPlayerOrderIndex(2);
    EXPECT_EQ(game.GetCurrentPlayer()->PlayerId(), "p1");
    EXPECT_EQ(game.GetNextPlayerIndex(), 2);
    EXPECT_THAT(game.GetAllGamePlayerIds(), ElementsAre("p1", "p2", "p0"));
    game.ACTION_AdvanceCurrPlayer();
    EXPECT_EQ(game.CurrentPlayerOrderIndex(), 0);
    EXPECT_EQ(game.Rounds(), 2);

    Game alone = MakeGame(1);
    alone.SetCurrentPlayerOrderIndex(0);
    alone.ACTION_AdvanceCurrPlayer();
    EXPECT_EQ(alone.Rounds(), 2) << "every turn of a single player is a round";
}

TEST(Game, FindsPlayers) {
    Game game = MakeGame(3);
    EXPECT_EQ(game.GetGamePlayerFromIdx(3), nullptr);
    EXPECT_EQ(game.GetGamePlayerFromIdx(-1), nullptr);
    EXPECT_EQ(game.GetGamePlayerIndexForId("p2"), 2);
    EXPECT_EQ(game.GetGamePlayerFromId("x"), nullptr);
    EXPECT_EQ(game.GetFirstHuman()->PlayerId(), "p1");
    EXPECT_EQ(game.GetNumPlayersOfType(GamePlayer::EType::AI), 2);
    game.Players()[0].ACTION_AddMoney(5);
    game.Players()[2].ACTION_AddMoney(5);
    EXPECT_EQ(game.FindOpponentWithMostMoney("p1")->PlayerId(), "p0") << "the earlier seat wins a tie";
    // The asking player is left out, so p0 does not find itself although it holds as much as p2.
    EXPECT_EQ(game.FindOpponentWithMostMoney("p0")->PlayerId(), "p2");
    EXPECT_EQ(MakeGame(1).FindOpponentWithMostMoney("p0"), nullptr);
}

TEST(Game, TokensMoveOneAtATimeAndNeverOnATie) {
    Game game = MakeGame(2);
    EXPECT_FALSE(game.ACTION_ResolveAttributeToken());
    game.Players()[0].ACTION_AddAttributePoints(EAttribute::Knowledge, 3);
    game.Players()[1].ACTION_AddAttributePoints(EAttribute::Happiness, 1);
    // Two tokens are due, one for each player, but a call moves one at most. The caller repeats it
    // until it returns false.
    EXPECT_TRUE(game.ACTION_ResolveAttributeToken());
    EXPECT_EQ(game.GetPlayerHoldingToken(EAttribute::Knowledge)->PlayerId(), "p0");
    EXPECT_EQ(game.GetPlayerHoldingToken(EAttribute::Happiness), nullptr);
    EXPECT_TRUE(game.ACTION_ResolveAttributeToken());
    EXPECT_FALSE(game.ACTION_ResolveAttributeToken());

    game.Players()[1].ACTION_AddAttributePoints(EAttribute::Knowledge, 3);
    // Both players now have 3 Knowledge points, and a tie leaves the token with its holder. One
    // more point, 4 against 3, moves it.
    EXPECT_FALSE(game.ACTION_ResolveAttributeToken());
    game.Players()[1].ACTION_AddAttributePoints(EAttribute::Knowledge, 1);
    EXPECT_TRUE(game.ACTION_ResolveAttributeToken());
    EXPECT_THAT(game.GetTokensForPlayer("p1"), ElementsAre(EAttribute::Happiness, EAttribute::Knowledge));
    EXPECT_THAT(game.GetTokensForPlayer("nobody"), IsEmpty());
}

TEST(Game, EqualScoresShareAPosition) {
    Game game = MakeGame(4);
    const int money[] = {50, 80, 80, 10};
    for (std::size_t i = 0; i < 4; ++i)
        game.Players()[i].ACTION_AddMoney(money[i]);
    // The builder is a temporary that ends with this statement, so the loaded data store has to
    // stand without it.
    const auto dataStore = TestContent()
                               .Reward("AttributeMoney", "EndGame", 1)
                               .Reward("AttributeMoney", "TokenAttribute", 1)
                               .Reward("Loan", "RepayLoanEndGame", -1)
                               .Load();
    // A position is the number of players with a higher score: both with 80 get 0, the one with 50
    // gets 2 and the last 3, so position 1 stays empty.
    EXPECT_THAT(game.CalculatePlayerPositions(*dataStore), ElementsAre(2, 0, 0, 3));
    EXPECT_TRUE(game.Players()[3].Finished());
}

// The same job and house records serve both games, while lucky numbers and sale prices are kept by
// game. For the second game they read as 0 and empty, meaning that nothing was set.
TEST(Game, TwoGamesDrawForTheSameRecords) {
    Game first = MakeGame(2), second = MakeGame(2);
    Job job;
    job.UniqueId = "job_0";
    House house;
    house.UniqueId = "house_0";
    first.ACTION_SetLuckyNumber(job, 7);
    first.ACTION_SetShuffledSalePrices(house, {3, 1, 2});
    EXPECT_EQ(first.GetLuckyNumber(job), 7);
    EXPECT_THAT(first.GetShuffledSalePrices(house), ElementsAre(3, 1, 2));
    EXPECT_EQ(second.GetLuckyNumber(job), 0);
    EXPECT_THAT(second.GetShuffledSalePrices(house), IsEmpty());
}

TEST(Game, SavedGamesHoldIdentityAndMetadata) {
    // The types have to be known before the game is written or read, as the text names them in its
    // $type entries.
    RegisterRulesTypes();
    Game game = MakeGame(2);
    game.SetGameType("LOCAL");
    game.SetWorldCode("CL");
    game.Players()[1].ACTION_AddMoney(12);
    game.Players()[1].SetCurrentBoardLocation({ESection::Old, 5});
    game.SetCurrentPlayerOrderIndex(1);
    game.ReportGameFinished();

    const std::string text = Engine::ToJson(game, Engine::SavedGameJson);
    // Pins the order of the fields too, not just their values.
    EXPECT_TRUE(text.starts_with(
        R"({"$type":"VRN2.Data.Game, Varnley2","m_GameType":"LOCAL","m_GameFlavour":"NONE","m_Players":[{"$type":)"))
        << text;
    Game read;
    std::string failure;
    ASSERT_TRUE(Engine::FromJson(text, read, &failure)) << failure;
    // Writing the read game again must give the same text, so a field that is written but not read
    // back shows up here.
    EXPECT_EQ(Engine::ToJson(read, Engine::SavedGameJson), text);
    EXPECT_EQ(read.WorldCode(), "CL");
    EXPECT_EQ(read.Players()[1].CurrentBoardLocation(), Location(ESection::Old, 5));
    EXPECT_EQ(read.CurrentPlayerOrderIndex(), -1) << "comes back with the history";
}
