/*
 * Checks the packed action cards, bucket list cards and spinners against what the rules expect of
 * them. The tests read one shared store through PackedContent and mostly go from enumerations or
 * fixed names to the data, so that a card, weight or reward nobody wrote shows up as a failure.
 * The locations tie the tables together: they list card ids by section and type, and each id is
 * looked up among the action cards.
 */
#include "Engine/Core/Text.h"
#include "PackedContent.h"
#include "Rules/Data/Import/SpinnerExtensions.h"
#include <algorithm>
#include <gmock/gmock.h>
#include <set>

using namespace VRN2;
using Engine::EnumName;

namespace {

std::vector<const ActionCard*> ActionCards() {
    return PackedContent().GetMetadataCollectionArray<ActionCard>(EMetadataType::ActionCard);
}

// Looks only at the section's own tiles: a shared last tile counts for the section that follows,
// which is checked in its own turn.
bool DealsCards(ESection section) {
    const Board& board = *PackedContent().GetBoard();
    return std::ranges::any_of(OwnTiles(board, section), [&](int tile) {
        return TypeOf(board, tile) == Tile::EType::ACTION || TypeOf(board, tile) == Tile::EType::FATE_SPIN;
    });
}

}

TEST(CardContent, EachTypeHasSeveralCards) {
    for (int i = 0; i < static_cast<int>(EActionCardType::NumTypes); ++i) {
        const auto type = static_cast<EActionCardType>(i);
        EXPECT_GE(std::ranges::count(ActionCards(), type, &ActionCard::ActionCardType), 2) << EnumName(type);
    }
}

TEST(CardContent, EverySectionThatDealsCardsHasEnough) {
    for (int i = 0; i < NUM_SECTIONS; ++i) {
        const auto section = static_cast<ESection>(i);
        if (!DealsCards(section)) continue;
        const auto weights = PackedContent().GetCardWeights()->GetWeightsForSection(section);
        // The weights are indexed by card type further down, so a short row has to end the test
        // here.
        ASSERT_GE(weights.size(), 3u) << "CardWeights, row " << EnumName(section);
        // Types after CollectHappiness are not required to be listed for a section.
        for (int j = 0; j <= static_cast<int>(EActionCardType::CollectHappiness); ++j) {
            const auto type = static_cast<EActionCardType>(j);
            SCOPED_TRACE("row " + EnumName(section) + ", column " + EnumName(type));
            const std::string ids =
                PackedContent().GetActionCardLocations()->GetActionCardIdsForSection(type, section);
            EXPECT_FALSE(ids.empty()) << "ActionCardLocations lists no card";
            for (const std::string& id : Engine::Text::Split(ids, ",")) {
                // Kept in a local because ActionCards returns a new vector each time, and the
                // iterator must be compared with the end of the same one.
                const auto cards = ActionCards();
                const auto card = std::ranges::find(cards, Engine::Text::Trim(id), &ActionCard::ID);
                EXPECT_TRUE(card != cards.end() && (*card)->ActionCardType == type)
                    << "ActionCardLocations has " << id;
            }
            if (type <= EActionCardType::RedBlack) {
                EXPECT_GT(weights[static_cast<std::size_t>(j)], 0)
                    << "CardWeights: two cards that go together are always needed";
            }
        }
    }
}

TEST(CardContent, CardsNameTheAttributeThatTheyGrant) {
    for (const ActionCard* card : ActionCards()) {
        const std::string type = EnumName(card->ActionCardType);
        // Relies on the order of the enumeration: every type from MarriageSecondChance on counts
        // as a second chance, so a new type put behind it would too.
        const bool isSecondChance = card->ActionCardType >= EActionCardType::MarriageSecondChance;
        const bool grantsPoints = card->IsAttributeGainCard() || isSecondChance;
        const EAttribute granted = grantsPoints
            ? PackedContent().GetReward("ActionCard", type, 0, 0).GetAttribute()
            : EAttribute::None;
        EXPECT_EQ(card->Attribute, granted) << card->UniqueId;
        // The type's name has to end with the attribute's, so CollectWealth passes with an
        // attribute named Wealth.
        if (card->IsAttributeGainCard()) {
            EXPECT_TRUE(type.ends_with(EnumName(card->Attribute))) << card->UniqueId;
        }
    }
    std::set<EAttribute> wishes;
    for (const auto* card :
        PackedContent().GetMetadataCollectionArray<BucketListCard>(EMetadataType::BucketListCard)) {
        EXPECT_NE(card->Attribute, EAttribute::None) << card->UniqueId;
        wishes.insert(card->Attribute);
    }
    EXPECT_GE(wishes.size(), 2u) << "two wishes of different attributes are offered";
}

TEST(CardContent, SpinnersHaveTenOutcomesThatTheRulesKnow) {
    const std::set<std::string> fates = {"ACTION", "JOB", "HOUSE", "FAMILY", "BONUS_MONEY", "TAXES"};
    const std::set<std::string> pastimes = {"Collect", "BucketListCard", "EndTurn"};
    for (const auto& [name, known] :
        {std::pair("FateSpin", fates), {"PensionSpin", pastimes}, {"BucketListSpin", pastimes}}) {
        SCOPED_TRACE(std::string("SpinnerExtensions, ") + name);
        const SpinnerExtension* spinner = PackedContent().GetSpinnerExtensions()->GetSpinnerExtension(name);
        // Both assertions guard the loop, which follows the pointer and reads the indices 0 to 9.
        ASSERT_TRUE(spinner);
        ASSERT_EQ(spinner->Size(), 10);
        for (int i = 0; i < 10; ++i)
            EXPECT_TRUE(known.contains((*spinner)[i].ToString())) << (*spinner)[i].ToString();
    }
}
