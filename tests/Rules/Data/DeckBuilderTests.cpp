/*
 * Tests which jobs and action cards a player is offered. The fixture starts with a board and one
 * player; Load turns the content into a store and a game context, and a test then changes the
 * player and asks DeckBuilder again. The player's state carries over from one step to the next, so
 * the order of the calls within a test matters. The last test needs no content and compares pairs
 * of cards.
 */
#include "Rules/Data/DeckBuilder.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/BoardRecords.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/GameLogic.h"
#include "Rules/TestContent.h"
#include <gmock/gmock.h>

using namespace VRN2;
using enum EActionCardType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Nothing here asks the turn engine.
class NoLogic : public GameLogic {
    EActionErrorCode GameActionReceived(GameContext&, std::shared_ptr<GameAction>, bool) override {
        return EActionErrorCode::None;
    }
    void EndGame(GameContext&) override {}
    PlayerLogic* GetPlayerLogicForId(GameContext&, std::string_view) override { return nullptr; }
    EActionErrorCode ExecuteConsequence(GameContext&, GameAction&, bool) override {
        return EActionErrorCode::None;
    }
};

/// A board of 15 sections in a row, two tiles each.
std::shared_ptr<BoardAsset> StraightBoard() {
    auto asset = std::make_shared<BoardAsset>();
    for (int section = 0; section < 15; ++section) {
        asset->board.sections.push_back({"", {2 * section, 2 * section + 1}, {section + 1}});
        // Tiles are added in the order of the indices given to the sections: section 3 has the
        // tiles 6 and 7, and tile 7 is the second one there.
        for (int tile = 0; tile < 2; ++tile)
            asset->board.tiles.push_back({{section, tile}, "ACTION"});
    }
    return asset;
}

class DeckBuilderTest : public testing::Test {
protected:
    DeckBuilderTest() {
        content.Add(StraightBoard());
        game.SetWorldCode("CL");
        game.Players().emplace_back("p0", "Name", GamePlayer::EType::HUMAN, "", "", nullptr, "", "", "", "");
        // Taken only after the player was added; adding another one later could move it.
        player = &game.Players()[0];
    }

    // Has to run after the test's content was added and before DeckBuilder is asked, since gc is
    // null until then.
    void Load() {
        dataStore = content.Load();
        gc = std::make_unique<GameContext>(game, *dataStore, logic, photon, app);
    }

    void AddJob(
        const std::string& id, EEducationLevel level = EEducationLevel::Career, bool excluded = false) {
        Job& job = content.Add<Job>(id);
        job.WorldCode = "CL";
        job.EducationLevel = level;
        job.Excluded = excluded;
    }

    bool CanDraw(EActionCardType type) const {
        ActionCard card;
        card.ActionCardType = type;
        return DeckBuilder::IsActionCardInDeck(*gc, *player, card);
    }

    TestContent content;
    std::unique_ptr<VRNDataStore> dataStore;
    Game game;
    GamePlayer* player;
    NoLogic logic;
    IPhotonController photon;
    IAppController app;
    // Declared last and so destroyed first, before the game, store and controllers it was made
    // from.
    std::unique_ptr<GameContext> gc;
};

}

TEST_F(DeckBuilderTest, OffersEarlierJobsOnlyWhereNothingElseIsLeft) {
    for (const char* id : {"job_0", "job_1", "job_2", "job_3"})
        AddJob(id);
    AddJob("job_4", EEducationLevel::College);
    AddJob("job_5", EEducationLevel::Career, true);
    Load();
    EXPECT_THAT(
        DeckBuilder::BuildJobDeck(*gc, *player, true), ElementsAre("job_0", "job_1", "job_2", "job_3"));
    player->ACTION_SetJobId("job_0");
    player->ACTION_SetJobId("job_1");
    EXPECT_THAT(DeckBuilder::BuildJobDeck(*gc, *player, true), ElementsAre("job_2", "job_3"));
    player->ACTION_SetJobId("job_2");
    // Only job_3 is new now, and one new job is not enough: job_0 and job_1 come back, while
    // job_2, the current one, stays out. Two new ones were enough in the step before.
    EXPECT_THAT(DeckBuilder::BuildJobDeck(*gc, *player, true), ElementsAre("job_0", "job_1", "job_3"));
    player->ACTION_Graduate();
    EXPECT_THAT(DeckBuilder::BuildJobDeck(*gc, *player, true), ElementsAre("job_4"));
}

TEST_F(DeckBuilderTest, CardsFitTheSituation) {
    Load();
    player->ACTION_AddMoney(60);
    EXPECT_FALSE(CanDraw(RepayLoan));
    player->ACTION_AddLoan();
    EXPECT_TRUE(CanDraw(RepayLoan));
    // One less than before is too little, so having a loan is not enough by itself.
    player->ACTION_TakeMoney(1);
    EXPECT_FALSE(CanDraw(RepayLoan));

    EXPECT_FALSE(CanDraw(SellHouse));
    player->ACTION_AddHouse("house_0");
    EXPECT_TRUE(CanDraw(SellHouse));

    player->SetCurrentBoardLocation({ESection::Family, 0});
    EXPECT_FALSE(CanDraw(MarriageSecondChance)) << "at the section's first tile is not past it";
    player->SetCurrentBoardLocation({ESection::Family, 1});
    EXPECT_TRUE(CanDraw(MarriageSecondChance));
    player->ACTION_SetMarried();
    EXPECT_FALSE(CanDraw(MarriageSecondChance));

    EXPECT_FALSE(CanDraw(CollegeSecondChance)) << "without a job";
    player->ACTION_SetJobId("job_0");
    EXPECT_TRUE(CanDraw(CollegeSecondChance));
    player->ACTION_Graduate();
    EXPECT_FALSE(CanDraw(CollegeSecondChance));
    EXPECT_FALSE(CanDraw(MasterSecondChance));
    // Graduating did not allow this card by itself; the later section does, even on its first
    // tile.
    player->SetCurrentBoardLocation({ESection::Old, 0});
    EXPECT_TRUE(CanDraw(MasterSecondChance));
}

TEST_F(DeckBuilderTest, DealsOneCardOfEachTypeThatTheSectionLists) {
    struct Row {
        const char* id;
        EActionCardType type;
        float weight;
    };
    // A1 is listed but has the weight 0, C3 has the highest weight but is not listed, and the type
    // of D4 is not listed at all; none of them may be dealt.
    for (const Row& row : {Row{"A1", RedBlack, 0}, {"A2", AllPlayersSpin, 1}, {"B2", RedBlack, 1},
             {"C3", RedBlack, 5}, {"D4", PickOpponent, 1}}) {
        ActionCard& card = content.Add<ActionCard>(std::string("actioncard_") + row.id);
        card.ID = row.id;
        card.ActionCardType = row.type;
        card.Weight = row.weight;
    }
    auto locations = std::make_shared<ActionCardLocations>();
    // The blanks around the comma belong to the test: B2 has to be found in spite of them.
    locations->SetValuesDict({{ESection::Adult, {{AllPlayersSpin, "A2"}, {RedBlack, "A1 , B2"}}}});
    locations->Serialize();
    content.Add(locations);
    Load();
    player->SetCurrentBoardLocation({ESection::Adult, 1});
    // Repeated so that a card which gets in only by chance has twenty occasions to show.
    for (int i = 0; i < 20; ++i) {
        std::vector<std::string> ids;
        for (const ActionCard* card : DeckBuilder::BuildActionCardDeck(*gc, *player))
            ids.push_back(card->ID);
        // The order counts too: RedBlack comes first, although the locations name AllPlayersSpin
        // first.
        EXPECT_THAT(ids, ElementsAre("B2", "A2"));
    }
    player->SetCurrentBoardLocation({ESection::Old, 1});
    EXPECT_THAT(DeckBuilder::BuildActionCardDeck(*gc, *player), IsEmpty());
}

TEST(DeckBuilder, SomeCardsAreNotOfferedTogether) {
    const auto excludeEachOther = [](EActionCardType a, EActionCardType b) {
        ActionCard first, second;
        first.ActionCardType = a;
        second.ActionCardType = b;
        return DeckBuilder::ContainsMutuallyExclusiveCards({&first, &second});
    };
    // Equal types are not the rule as such: two CollectWealth cards exclude each other, two
    // RedBlack cards do not. Different types can exclude each other as well.
    EXPECT_TRUE(excludeEachOther(CollectWealth, CollectWealth));
    EXPECT_TRUE(excludeEachOther(InvestWealth, InvestHappiness));
    EXPECT_TRUE(excludeEachOther(CollectHappiness, MarriageSecondChance));
    EXPECT_FALSE(excludeEachOther(CollectWealth, MarriageSecondChance));
    EXPECT_FALSE(excludeEachOther(RedBlack, RedBlack));
}
