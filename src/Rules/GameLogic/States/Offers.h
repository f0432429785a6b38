#pragma once
#include "Rules/Data/PlayerTypes.h"
#include <memory>
#include <vector>

// What players are offered in the pick states: for each choice the game action that picking it makes. The
// choices are the same for people and computers; the weights say which ones a computer player likes.

namespace VRN2 {

class GameAction;
class GameContext;
class GamePlayer;

struct Choice {
    std::shared_ptr<GameAction> action;
    int place; ///< among the choices on the screen, from 0
    float weight = 1;
};

struct Offer {
    std::vector<Choice> choices;
    std::shared_ptr<GameAction> decline; ///< for who wants none; empty where one must be picked
};

struct Chooser {
    GameContext& gc;
    const GamePlayer& player;
    bool isComputer;
};

using MakeOffer = Offer (*)(const Chooser& chooser);

// Without choices where the history has no offer for the player in this turn; that is logged.
Offer OfferJobs(const Chooser& chooser);
Offer OfferJobOrRaise(const Chooser& chooser);
Offer OfferSpouses(const Chooser& chooser);
Offer OfferFamilyMembers(const Chooser& chooser);

Offer OfferHouseActions(const Chooser& chooser);
Offer OfferHouses(const Chooser& chooser);
Offer OfferHousesToSell(const Chooser& chooser);
Offer OfferSaleEnvelopes(const Chooser& chooser);

Offer OfferRoads(const Chooser& chooser);
Offer OfferRetirementOptions(const Chooser& chooser);
Offer OfferBucketListCards(const Chooser& chooser);

Offer OfferActionCards(const Chooser& chooser);
Offer OfferOpponents(const Chooser& chooser);
Offer OfferLoansToRepay(const Chooser& chooser);

/// Who has less money than this is careful with it.
inline constexpr int POOR = 100;

/// How much more a computer player likes what gives points of an attribute: most where nobody holds its token
/// or the holder is level with the player, less where the holder is one point ahead, not at all otherwise.
float GetAttributeBias(const Chooser& chooser, EAttribute attribute, float least, float most);

}
