/*
 * Builds the offers for forks, retirement options and bucket list cards. Forks and cards come from
 * the latest matching action in the game history, and without one the offer is empty and an error
 * is logged; the retirement offer always has its two options. Each choice gets a ready action, a
 * place and a weight, which the helpers derive from tokens, scores and money. None of these offers
 * can be declined.
 */
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/States/Offers.h"
#include "TVK/Debugging/M.h"
#include <algorithm>

namespace VRN2 {

float GetAttributeBias(const Chooser& chooser, EAttribute attribute, float least, float most) {
    // This also keeps None and anything above it from being used as an index into the points
    // below.
    if (attribute >= EAttribute::None) return 0;
    const GamePlayer* holder = chooser.gc.GetGameData().GetPlayerHoldingToken(attribute);
    if (!holder) return most;
    if (holder->PlayerId() == chooser.player.PlayerId()) return 0;
    const auto index = static_cast<std::size_t>(attribute);
    const int lead = holder->Attributes()[index] - chooser.player.Attributes()[index];
    // With 5 points for the holder, a player with 5 gets most, one with 4 gets least, and one with
    // 3 gets 0. A holder who is behind gives 0 as well.
    return lead == 0 ? most : lead == 1 ? least : 0;
}

namespace {

enum class ERank { Winning, Neutral, Losing };

// Calculates the final score of each player anew. The highest score is tested first, so ties
// favour the player: with 30, 30 and 20 both leaders are Winning, and where all are level nobody
// is Losing.
ERank GetRank(const Chooser& chooser) {
    int own = 0;
    std::vector<int> scores;
    for (GamePlayer& player : chooser.gc.GetGameData().Players()) {
        scores.push_back(player.CalculateFinalScore(chooser.gc));
        if (player.PlayerId() == chooser.player.PlayerId()) own = scores.back();
    }
    // minmax needs at least one score, so the game must have players here.
    const auto [lowest, highest] = std::ranges::minmax(scores);
    return own == highest ? ERank::Winning : own == lowest ? ERank::Losing : ERank::Neutral;
}

float GetEducationOdds(const GamePlayer& player, bool studying) {
    // With 90 money, studying gets weight 0, while the other road keeps its 0.4 or 0.5.
    if (studying && player.Money() < POOR) return 0;
    const AttributePoints& points = player.Attributes();
    // Knowledge only has to equal the highest attribute, so a player whose points are all the same
    // counts as bookish too.
    const bool isBookish =
        points[static_cast<std::size_t>(EAttribute::Knowledge)] == std::ranges::max(points);
    if (!isBookish) return 0.5f;
    return studying ? 0.6f : 0.4f;
}

float GetRoadWeight(const Chooser& chooser, ERank rank, ESection section) {
    // Gives 1, 1.2 or 1.4, so an attribute without any bias still leaves the road its basic
    // weight.
    const auto with = [&](EAttribute attribute) {
        return 1 + GetAttributeBias(chooser, attribute, 0.2f, 0.4f);
    };
    switch (section) {
    case ESection::Marriage:
    case ESection::Family:
        return with(EAttribute::Happiness);
    case ESection::StaySingle:
        return with(EAttribute::Knowledge);
    case ESection::Investment:
        return with(EAttribute::Wealth);
    case ESection::ContinueZovu:
        return GetEducationOdds(chooser.player, false);
    case ESection::OnlineCourse:
        return GetEducationOdds(chooser.player, true);
    // The leader weighs safe against risky as 0.8 to 0.5, the last player as 0.5 to 0.8, and
    // anyone between sees both at 0.5.
    case ESection::Safe:
        return rank == ERank::Winning ? 0.8f : 0.5f;
    case ESection::Risky:
        return rank == ERank::Losing ? 0.8f : 0.5f;
    default:
        return 1;
    }
}

}

Offer OfferRoads(const Chooser& chooser) {
    const auto* fork = chooser.gc.GetGameData().GetGameHistory().FindLast<ActionDetermineForkChoices>();
    if (!fork) {
        TVK::M::LogError(chooser.isComputer ? "APickForkChoice" : "HPickForkChoice",
            "couldn't find ActionDetermineForkChoices action");
        return {};
    }
    // The scores of all players are worked out just for a computer, as the weights matter to
    // nobody else; a person gets Neutral.
    const ERank rank = chooser.isComputer ? GetRank(chooser) : ERank::Neutral;
    Offer offer;
    for (int i = 0; const ForkChoice* road : fork->Choices()) {
        // Counted before the empty entries are skipped, so that places still match the screen: of
        // road, nothing, road, the second road is at place 2 although it is choice 1 in the list.
        const int place = i++;
        if (!road) continue;
        offer.choices.push_back(
            {std::make_shared<ActionPickForkChoice>(chooser.player.PlayerId(), road->UniqueId), place,
                GetRoadWeight(chooser, rank, road->Section)});
    }
    return offer;
}

Offer OfferRetirementOptions(const Chooser& chooser) {
    const GamePlayer& player = chooser.player;
    // True where nobody holds the token or another player holds it with equal points, so one more
    // point would put this player ahead. A token that the player holds already doesn't count.
    const auto isWithinReach = [&](EAttribute attribute) {
        const GamePlayer* holder = chooser.gc.GetGameData().GetPlayerHoldingToken(attribute);
        const auto index = static_cast<std::size_t>(attribute);
        return !holder ||
            (holder->PlayerId() != player.PlayerId() &&
                holder->Attributes()[index] == player.Attributes()[index]);
    };
    const bool isNearToken = isWithinReach(EAttribute::Happiness) || isWithinReach(EAttribute::Knowledge) ||
        isWithinReach(EAttribute::Wealth);
    const auto option = [&](ERetirementState state, float weight) -> Choice {
        return {std::make_shared<ActionPickRetirementOption>(player.PlayerId(), state),
            static_cast<int>(state), weight};
    };
    // A player with 90 money weighs the pension at 1, above the bucket list at 0.5 or 0.8. From
    // 100 on the pension has 0.5, so a token in reach tips it to the bucket list and otherwise
    // both are level.
    return {{option(ERetirementState::Pension, player.Money() < POOR ? 1 : 0.5f),
                option(ERetirementState::BucketList, isNearToken ? 0.8f : 0.5f)},
        nullptr};
}

Offer OfferBucketListCards(const Chooser& chooser) {
    const auto* drawn =
        chooser.gc.GetGameData().GetGameHistory().FindLast<ActionDetermineBucketListCardChoices>(
            ActionStartTurn::TYPE_ID);
    if (!drawn) {
        TVK::M::LogError(
            "HPickBucketListCardState", "couldn't find ActionDetermineBucketListCardChoices action");
        return {};
    }
    Offer offer;
    for (int i = 0; const auto& card : drawn->Cards()) {
        // As with the roads, an empty entry uses up its place.
        const int place = i++;
        if (!card) continue;
        offer.choices.push_back(
            {std::make_shared<ActionPickBucketListCard>(chooser.player.PlayerId(), card->UniqueId), place,
                1 + GetAttributeBias(chooser, card->Attribute, 0.3f, 0.4f)});
    }
    return offer;
}

}
