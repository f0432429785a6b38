/*
 * Checks the score table: that the entries the rules ask for exist, have the expected kind and
 * stay in range, that amounts for a certain number of players have a general one beside them, and
 * that points go to a single attribute. Some checks read the entries of the table itself, others
 * go through GetReward, which yields money and attributes together. Zero players stands for the
 * column that holds for any number.
 */
#include "PackedContent.h"
#include <algorithm>
#include <cstdlib>
#include <gmock/gmock.h>

using namespace VRN2;

namespace {

const ScoreMetadata& Rewards() {
    return *PackedContent().GetScoreData();
}

std::string NameOf(const char* category, const std::string& variant) {
    return std::string("Scores, ") + category + " " + variant;
}

// Goes there and back: takes the score for the result, asks which results have that score, and
// looks for the first one among them.
bool ListsResult(const ScoreParser& parser, int result) {
    const std::vector<int> results = parser.GetValuesForScore(0, parser.GetScore(0, result));
    return std::ranges::find(results, result) != results.end();
}

int NumPoints(const AttributePoints& points) {
    return points[0] + points[1] + points[2];
}

}

TEST(RewardContent, EveryAmountIsThere) {
    struct Amount {
        const char* category;
        const char* variant;
        int least, most; ///< without the sign where the rules take it off
        const char* kind;
        bool isAbsolute = false;
    };
    // An upper limit for amounts that need no tighter one; the range check includes both limits.
    constexpr int any = 10000;
    for (const Amount& amount : std::initializer_list<Amount>{
             {"FORK", "Start", 0, any, "Collect/Deduct"},
             {"FORK", "End", 0, any, "Rank"},
             {"FORK", "College", 0, any, "Collect/Deduct", true},
             {"FORK", "OnlineCourse", 0, any, "Collect/Deduct", true},
             {"STOP", "Marriage", 0, any, "RedBlack"},
             {"TILE", "BONUS_MONEY", 0, any, "Collect/Deduct"},
             {"END", "PensionSpin", 0, any, "RedBlack"},
             {"Loan", "TakeLoan", 1, 60, "Collect/Deduct"},
             {"Loan", "RepayLoan", 1, 60, "Collect/Deduct", true},
             {"Loan", "RepayLoanEndGame", 1, any, "Collect/Deduct", true},
             {"Job", "Raise", 1, 100, "Collect/Deduct"}, // per cent
             {"AttributeMoney", "EndGame", 1, any, "Collect/Deduct"},
             {"AttributeMoney", "TokenAttribute", 1, any, "Collect/Deduct"},
             {"ActionCard", "AllPlayersSpin", 0, any, "Rank"},
             {"ActionCard", "PickOpponent", 0, any, "Collect/Deduct"},
             {"ActionCard", "RedBlack", 0, any, "RedBlack"},
             {"ActionCard", "InvestHappiness", 0, any, "Collect/Deduct", true},
             {"ActionCard", "InvestKnowledge", 0, any, "Collect/Deduct", true},
             {"ActionCard", "InvestWealth", 0, any, "Collect/Deduct", true},
             {"ActionCard", "CollegeSecondChance", 0, any, "Collect/Deduct", true},
             {"ActionCard", "MasterSecondChance", 0, any, "Collect/Deduct", true},
         }) {
        SCOPED_TRACE(NameOf(amount.category, amount.variant));
        const ScoreParser* parser = Rewards().FindParser(amount.category, amount.variant);
        // A missing entry ends the whole test, since the parser is used right below; the amounts
        // after it are then not checked in that run.
        ASSERT_TRUE(parser) << "the entry is missing";
        const std::string kind = parser->ToString();
        EXPECT_EQ(kind, amount.kind);
        // Which results are tried depends on the kind: places 1 to 4 for Rank, 0 and 1 for
        // RedBlack, and just 0 for Collect/Deduct, where ListsResult is not asked.
        const std::vector<int> results = kind == "Rank" ? std::vector{1, 2, 3, 4}
            : kind == "RedBlack"                        ? std::vector{0, 1}
                                                        : std::vector{0};
        for (const int result : results) {
            if (kind != "Collect/Deduct")
                EXPECT_TRUE(ListsResult(*parser, result)) << "it has nothing for the result " << result;
            for (const int numPlayers : {0, 2, 3, 4}) {
                const int money = parser->GetScore(numPlayers, result);
                // With isAbsolute an entry of -50 is measured as 50, so RepayLoan accepts it
                // within 1 to 60; without it the lower limit would refuse any negative amount.
                EXPECT_THAT(amount.isAbsolute ? std::abs(money) : money,
                    testing::AllOf(testing::Ge(amount.least), testing::Le(amount.most)))
                    << "for " << numPlayers << " players";
            }
        }
    }
    // The table above lets AllPlayersSpin pay 0; first place has to bring something.
    for (const int numPlayers : {0, 2, 3, 4})
        EXPECT_GT(PackedContent().GetReward("ActionCard", "AllPlayersSpin", numPlayers, 1).money, 0);
}

TEST(RewardContent, EveryAmountHoldsForAnyNumberOfPlayersToo) {
    for (const ScoreCategory& category : Rewards().GetScoreCategories()) {
        for (const ScoreCategoryVariant& entry : category.Variants) {
            if (!entry.Parser()) continue;
            for (int result = 0; result <= 10; ++result) {
                // Fails when only a certain number of players has an amount: 0 for any and 20 for
                // three players fails, 20 for any and 0 for three passes.
                const bool hasAny = entry.Parser()->GetScore(0, result) != 0;
                for (const int numPlayers : {2, 3, 4}) {
                    EXPECT_TRUE(hasAny || entry.Parser()->GetScore(numPlayers, result) == 0)
                        << NameOf(category.Category().c_str(), entry.Variant())
                        << " has nothing in the column All";
                }
            }
        }
    }
}

TEST(RewardContent, PointsGoToOneAttributeAtATime) {
    for (const ScoreCategory& category : Rewards().GetScoreCategories()) {
        for (const ScoreCategoryVariant& entry : category.Variants) {
            const AttributePoints& points = entry.Attributes();
            // Counts the attributes in use, not the points: {0, 2, 0} passes and {1, 1, 0} fails.
            // An entry without points passes here too.
            EXPECT_LE(std::ranges::count_if(points, [](int number) { return number != 0; }), 1)
                << NameOf(category.Category().c_str(), entry.Variant());
            if (category.Category() == "ActionCard") {
                EXPECT_LE(NumPoints(points), 2)
                    << NameOf("ActionCard", entry.Variant()) << ": a card has room for two";
            }
        }
    }
    // These have to grant at least one point, which the loop above does not ask for, as it accepts
    // entries with none.
    for (const auto& [category, variant] : std::initializer_list<std::pair<const char*, const char*>>{
             {"STOP", "Graduate"}, {"STOP", "Marriage"}, {"TILE", "FAMILY"}, {"TILE", "JOB"},
             {"House", "CollectWealth"}, {"ActionCard", "CollectHappiness"},
             {"ActionCard", "CollectKnowledge"}, {"ActionCard", "CollectWealth"},
             {"ActionCard", "InvestHappiness"}, {"ActionCard", "InvestKnowledge"},
             {"ActionCard", "InvestWealth"}, {"ActionCard", "CollegeSecondChance"},
             {"ActionCard", "MasterSecondChance"}, {"BucketListCard", "CollectChosenAttribute"}}) {
        EXPECT_GT(NumPoints(PackedContent().GetReward(category, variant, 4, 0).attributes), 0)
            << NameOf(category, variant);
    }
    // The sum checked above would also accept points in the second or third place.
    EXPECT_GT(PackedContent().GetReward("BucketListCard", "CollectChosenAttribute", 4, 0).attributes[0], 0)
        << "the points of a wish stand in the first attribute, and go to the card's own";
    EXPECT_EQ(PackedContent().GetReward("ActionCard", "MarriageSecondChance", 4, 0).attributes,
        PackedContent().GetReward("STOP", "Marriage", 4, 0).attributes)
        << "the card shows what a wedding grants";
}
