/*
 * Checks how a table of scores turns a category, a variant, the number of players and a spin into
 * a reward. Table builds one variant for each kind of parser plus one without a parser, and most
 * tests ask that table. The others store and reload it, and read the action names of a score
 * sheet.
 */
#include "Engine/Core/Json.h"
#include "Rules/Data/Import/Scores.h"
#include "Rules/Data/RegisterTypes.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Adds a parser with these sets: values, and the score for every number of players.
template <class Parser>
void Add(ScoreMetadata& table, const std::string& variant,
    const std::vector<std::pair<std::vector<int>, int>>& sets) {
    auto parser = std::make_shared<Parser>();
    for (const auto& [values, score] : sets)
        parser->RegisterScoreResultsSet(values)->SetScoreSet({{{0, score}}});
    // The category is registered again for each variant, so a repeated name has to lead to the
    // existing category.
    table.RegisterScoreCategory("Card").RegisterVariant(variant, parser, {2, 0, 1});
}

ScoreMetadata Table() {
    ScoreMetadata table;
    auto collect = std::make_shared<ScoreParserCollect>();
    // The first number is a count of players and 0 stands for any count without an entry of its
    // own: three players get 30, four get 10.
    collect->SetScoreSet({{{0, 10}, {3, 30}}});
    table.RegisterScoreCategory("Card").RegisterVariant("Collect", collect, {});
    // Has no parser, so it pays no money and gives attribute points alone.
    table.RegisterScoreCategory("Card").RegisterVariant("PointsOnly", nullptr, {0, 0, 4});
    Add<ScoreParserRedBlack>(table, "RedBlack", {{{0}, 5000}, {{1}, 10000}});
    Add<ScoreParserRanked>(table, "Ranked", {{{1}, 40}, {{2}, 30}, {{3}, 20}, {{4}, 10}});
    Add<ScoreParserRange>(table, "Range", {{{1, 2, 3}, -5}, {{4, 5, 6}, -8}});
    table.Init();
    return table;
}

}

TEST(Scores, RewardsDependOnPlayersAndSpin) {
    const ScoreMetadata table = Table();
    struct Case {
        const char* variant;
        int players, spin, money;
    };
    // A spin is first turned into a value: for RedBlack, even spins give 0 and odd ones 1, so 4
    // pays 5,000 and 7 pays 10,000. For Range, 5 lies in the set 4 to 6 and costs 8, while 9 is in
    // no set and gives 0.
    for (const Case& c : {Case{"Collect", 4, 0, 10}, {"Collect", 3, 9, 30}, {"RedBlack", 2, 4, 5000},
             {"RedBlack", 2, 7, 10000}, {"Ranked", 4, 2, 30}, {"Range", 2, 5, -8}, {"Range", 2, 9, 0},
             {"PointsOnly", 2, 0, 0}}) {
        EXPECT_EQ(table.GetReward("Card", c.variant, c.players, c.spin).money, c.money) << c.variant;
    }
    EXPECT_EQ(table.GetReward("Card", "PointsOnly", 2, 0).GetAttribute(), EAttribute::Wealth);
    EXPECT_EQ(table.GetReward("Nothing", "Collect", 2, 0).GetAttribute(), EAttribute::None);
    EXPECT_EQ(table.GetReward("Card", "Nothing", 2, 0).money, 0);
    // Positive refers to the value 1 and not to the money, as the even spins pay too.
    EXPECT_TRUE(table.IsPositiveSpinResult("Card", "RedBlack", 3));
    EXPECT_FALSE(table.IsPositiveSpinResult("Card", "RedBlack", 2));
    // Both sets cost money, but spins outside them cost nothing, so the best result is 0.
    EXPECT_EQ(table.GetHighestPossibleScore("Card", "Range", 2), 0);
    EXPECT_EQ(table.GetLowestPossibleScore("Card", "Range", 2), -8);
    EXPECT_THAT(table.GetValuesForScore("Card", "Range", 2, -5), ElementsAre(1, 2, 3));
}

TEST(Scores, PointEntriesReadAsThePlayerSeesThem) {
    const ScoreMetadata table = Table();
    // Three players cannot reach a fourth place, so the entry worth 10 is left out.
    EXPECT_THAT(table.GetPointEntries("Card", "Ranked", 3),
        ElementsAre(PointEntry{"1st", 40}, PointEntry{"2nd", 30}, PointEntry{"3rd", 20}));
    EXPECT_THAT(
        table.GetPointEntries("Card", "Range", 2), ElementsAre(PointEntry{"4-6", -8}, PointEntry{"1-3", -5}));
    EXPECT_THAT(table.GetPointEntries("Card", "RedBlack", 2),
        ElementsAre(PointEntry{"0", 5000}, PointEntry{"1", 10000}));
}

TEST(Scores, TheStoredTableKeepsEveryParser) {
    RegisterRulesTypes();
    Scores stored;
    stored.ScoreData = std::make_shared<ScoreMetadata>(Table());
    // Has to run before the table is written, as Deserialize does after reading: the parsers are
    // restored by this pair of calls.
    stored.Serialize();
    Scores loaded;
    ASSERT_TRUE(Engine::FromJson(Engine::ToJson(stored, Engine::SettingsJson), loaded));
    loaded.Deserialize();
    ASSERT_TRUE(loaded.ScoreData);
    loaded.Init();
    for (const char* variant : {"Collect", "RedBlack", "Ranked", "Range", "PointsOnly"}) {
        // Includes spins that belong to no set, and three players, for whom Collect has its own
        // entry.
        for (int spin = 0; spin <= 10; ++spin) {
            const Reward a = stored.ScoreData->GetReward("Card", variant, 3, spin),
                         b = loaded.ScoreData->GetReward("Card", variant, 3, spin);
            EXPECT_EQ(a.money, b.money) << variant << spin;
            EXPECT_EQ(a.attributes, b.attributes);
        }
    }
}

TEST(Scores, ReadsTheRowsOfAScoreSheet) {
    const auto parser = [](const char* action) {
        const auto made = Scores::GetScoreParserForAction(action);
        return made ? made->ToString() : "none";
    };
    EXPECT_EQ(parser("Deduct"), "Collect/Deduct");
    EXPECT_EQ(parser("SpinRedBlack(Red)"), "RedBlack");
    EXPECT_EQ(parser("BonusMiss(1)"), "Bonus");
    EXPECT_EQ(parser("RankCollect(1)"), "Rank");
    EXPECT_EQ(parser("Range(1,2)"), "Range");
    // The bare Rank is not recognised, although RankCollect and SpinRank are names the sheet can
    // use.
    EXPECT_EQ(parser("Rank(1)"), "none");

    EXPECT_THAT(Scores::GetResultValuesForAction("SpinRedBlack(Black)"), ElementsAre(0));
    EXPECT_THAT(Scores::GetResultValuesForAction("SpinRedBlack(Red)"), ElementsAre(1));
    // The numbers name the spins to leave out, so the result is the rest of 1 to 10.
    EXPECT_THAT(Scores::GetResultValuesForAction("BonusMiss(3,7)"), ElementsAre(1, 2, 4, 5, 6, 8, 9, 10));
    EXPECT_THAT(Scores::GetResultValuesForAction("SpinRank(2, 3)"), ElementsAre(2, 3));
    // Both ends belong to the range, but equal ends, as in the next case, give no values at all.
    EXPECT_THAT(Scores::GetResultValuesForAction("Range(2,5)"), ElementsAre(2, 3, 4, 5));
    EXPECT_THAT(Scores::GetResultValuesForAction("Range(3,3)"), IsEmpty());
    EXPECT_THAT(Scores::GetResultValuesForAction("Range"), IsEmpty());
    EXPECT_THAT(Scores::GetResultValuesForAction("Collect"), IsEmpty());
}
