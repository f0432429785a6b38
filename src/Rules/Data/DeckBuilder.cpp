/*
 * Filters the content down to what one player may be offered at this moment. For jobs it answers
 * all ids that fit; for action cards it groups the fitting cards by type and lets a Deck draw one
 * from each group by weight. Both read the state of the game and change nothing in it. Whether the
 * drawn cards go together is a separate question that the caller has to ask with
 * ContainsMutuallyExclusiveCards.
 */
#include "Rules/Data/DeckBuilder.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Deck.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/Job.h"
#include "Rules/Data/Import/World.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Debugging/M.h"
#include <algorithm>

namespace VRN2::DeckBuilder {

namespace {

using Type = EActionCardType;

/// Of each group at most one card should be offered.
const std::vector<std::vector<Type>> s_MutuallyExclusiveCardTypes = {
    {Type::CollectHappiness, Type::CollectKnowledge, Type::CollectWealth},
    {Type::InvestHappiness, Type::InvestKnowledge, Type::InvestWealth},
    {Type::CollectHappiness, Type::MarriageSecondChance},
};

template <class List, class Item>
bool Contains(const List& list, const Item& item) {
    return std::find(list.begin(), list.end(), item) != list.end();
}

std::vector<const Job*> JobsOfWorld(const GameContext& gc) {
    const VRNDataStore& dataStore = gc.GetDataStore();
    const std::string& worldCode = gc.GetGameData().WorldCode();
    std::vector<const Job*> jobs = dataStore.GetMetadataCollectionArray<Job>(EMetadataType::Job, worldCode);
    const World* world = dataStore.GetWorldByCode(worldCode);
    // Only a world marked as a prototype borrows the jobs of another code; any other world without
    // jobs yields an empty list.
    if (jobs.empty() && world && world->Prototyping)
        jobs = dataStore.GetMetadataCollectionArray<Job>(EMetadataType::Job, "CL");
    return jobs;
}

/// Whether the player's place on the track lies behind the beginning of a section.
bool IsPast(const GameContext& gc, const GamePlayer& player, ESection section) {
    // Compares positions in the board's tile list, so the answer depends on that list's order.
    // Standing on the section's first tile is not yet past it, and a place off the board counts as
    // -1, which is never past. Without a board the answer is false.
    const Board* board = gc.GetDataStore().GetBoard(gc.GetGameData().BoardId());
    return board &&
        board->GetUniqueTileIndex(player.CurrentBoardLocation()) >
        board->GetUniqueTileIndex(Location(section, 0));
}

}

std::vector<std::string> BuildJobDeck(
    const GameContext& gc, const GamePlayer& player, bool excludePreviousJobs) {
    std::vector<std::string> deck;
    for (const Job* job : JobsOfWorld(gc)) {
        // These conditions hold in both passes; only the rule on earlier jobs is given up when too
        // few are left.
        if (job->Excluded || !IsElligibleForProfession(player, job->EducationLevel) ||
            job->UniqueId == player.JobId())
            continue;
        if (excludePreviousJobs && Contains(player.PreviousJobIds(), job->UniqueId)) continue;
        deck.push_back(job->UniqueId);
    }
    // A choice needs two jobs. If three fit the player's education, one of them current and one
    // held before, the first pass finds one and the second finds two.
    if (deck.size() > 1) return deck;
    // Recurses at most once, as the second pass no longer excludes earlier jobs.
    if (excludePreviousJobs) return BuildJobDeck(gc, player, false);
    TVK::M::LogError("DeckBuilder", "Ran out of jobs to pick from, this should not happen");
    // May hold one job or none, so callers must not count on two.
    return deck;
}

std::vector<const ActionCard*> BuildActionCardDeck(const GameContext& gc, const GamePlayer& player) {
    struct Group {
        std::vector<const ActionCard*> cards;
        std::vector<float> weights;
    };
    Engine::OrderedMap<Type, Group> groups;
    for (const ActionCard* card :
        gc.GetDataStore().GetMetadataCollectionArray<ActionCard>(EMetadataType::ActionCard)) {
        if (!IsActionCardInDeck(gc, player, *card)) continue;
        // Creates the group when its first card arrives, so no group is ever empty and the draw
        // below can rely on front(). Cards and weights are added in pairs because the Deck demands
        // one weight for each entry.
        Group& group = groups[card->ActionCardType];
        group.cards.push_back(card);
        group.weights.push_back(card->Weight);
    }
    std::vector<const ActionCard*> drawn;
    // Each group gets a Deck of its own that is thrown away after one draw, so moving the lists
    // into it is fine. Two cards with weights 1 and 3 are drawn in a quarter and three quarters of
    // the cases.
    for (auto& [type, group] : groups)
        drawn.push_back(Deck(std::move(group.cards), std::move(group.weights)).Pick(1).front());
    return drawn;
}

bool ContainsMutuallyExclusiveCards(const std::vector<const ActionCard*>& cards) {
    return std::any_of(s_MutuallyExclusiveCardTypes.begin(), s_MutuallyExclusiveCardTypes.end(),
        [&](const std::vector<Type>& group) {
            // Counts cards, not types, so two cards of one type clash as well. CollectHappiness
            // stands in two groups: it clashes with MarriageSecondChance, while CollectKnowledge
            // does not.
            return std::count_if(cards.begin(), cards.end(),
                       [&](const ActionCard* card) { return Contains(group, card->ActionCardType); }) > 1;
        });
}

bool IsActionCardInDeck(const GameContext& gc, const GamePlayer& player, const ActionCard& card) {
    // The types named here depend on the player's state alone and never look at the table of
    // locations; all others depend only on that table and the player's section.
    switch (card.ActionCardType) {
    case Type::RepayLoan:
        // Money has to be at least 60, besides an open loan.
        return player.NumLoans() > 0 && player.Money() > 59;
    case Type::SellHouse:
        return !player.HouseIds().empty();
    case Type::MarriageSecondChance:
        return !player.Married() && IsPast(gc, player, ESection::Family);
    case Type::CollegeSecondChance:
        // Asks for the exact level, so a player who has moved on from Career no longer gets this
        // card; the master's card below does the same with College.
        return player.HasJob() && player.EducationLevel() == EEducationLevel::Career &&
            IsPast(gc, player, ESection::Marriage);
    case Type::MasterSecondChance:
        return player.HasJob() && player.EducationLevel() == EEducationLevel::College &&
            IsPast(gc, player, ESection::OnlineCourse);
    default:
        return IsActionCardAvailableForLocation(gc, card, player.CurrentBoardLocation().section);
    }
}

bool IsActionCardAvailableForLocation(const GameContext& gc, const ActionCard& card, ESection section) {
    const ActionCardLocations* locations = gc.GetDataStore().GetActionCardLocations();
    if (!locations) return false;
    const std::string ids = locations->GetActionCardIdsForSection(card.ActionCardType, section);
    const std::vector<std::string> pieces = Engine::Text::Split(ids, ",");
    // Whole pieces are compared after trimming, so "A1" is not found in "A12, B3". An empty list
    // offers nothing, not even a card with an empty ID.
    return !ids.empty() && std::any_of(pieces.begin(), pieces.end(), [&](const std::string& piece) {
        return Engine::Text::Trim(piece) == card.ID;
    });
}

bool IsElligibleForProfession(const GamePlayer& player, EEducationLevel level) {
    // An exact match, not a minimum: a higher education does not open the jobs of a lower level.
    return player.EducationLevel() == level;
}

}
