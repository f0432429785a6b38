#pragma once
#include "Rules/Data/Board/Location.h"
#include "Rules/Data/PlayerTypes.h"
#include <string>
#include <vector>

namespace VRN2 {

class ActionCard;
class GameContext;
class GamePlayer;

/// Finds out what a player may be offered: jobs, and one action card of each kind.
namespace DeckBuilder {

/// Ids of the jobs that fit the player's education, without the current one; without earlier ones too, as
/// long as that leaves two.
std::vector<std::string> BuildJobDeck(
    const GameContext& gc, const GamePlayer& player, bool excludePreviousJobs);
std::vector<const ActionCard*> BuildActionCardDeck(const GameContext& gc, const GamePlayer& player);

/// Cards that should not be offered together.
bool ContainsMutuallyExclusiveCards(const std::vector<const ActionCard*>& cards);
bool IsActionCardInDeck(const GameContext& gc, const GamePlayer& player, const ActionCard& card);
bool IsActionCardAvailableForLocation(const GameContext& gc, const ActionCard& card, ESection section);
bool IsElligibleForProfession(const GamePlayer& player, EEducationLevel level);

}

}
