/*
 * Builds the lists of choices for action cards: which card to take, which opponent to pick and how
 * many loans to repay. Each choice pairs a ready-made game action with a place, by which the view
 * and the state identify it, and some carry a weight that steers the draw of a computer player.
 * The cards come from the draw recorded in the history, while opponents and loans are read from
 * the current state.
 */
#include "Rules/Data/Action/CardActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/SpinOffActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/States/Offers.h"
#include "TVK/Debugging/M.h"

namespace VRN2 {

namespace {

// Weights are relative, with 1 as the neutral value. Being poor lowers the cards that tend to cost
// money: an investment without any bias falls from 1 to 0.6.
float GetWeightForCard(const Chooser& chooser, const ActionCard& card) {
    const GamePlayer& player = chooser.player;
    const bool isPoor = player.Money() < POOR;
    switch (card.ActionCardType) {
    case EActionCardType::PickOpponent:
        return isPoor ? 0.8f : 1;
    case EActionCardType::InvestWealth:
    case EActionCardType::InvestKnowledge:
    case EActionCardType::InvestHappiness:
        return 1 + GetAttributeBias(chooser, card.Attribute, 0.2f, 0.3f) - (isPoor ? 0.4f : 0);
    case EActionCardType::CollectWealth:
    case EActionCardType::CollectKnowledge:
    case EActionCardType::CollectHappiness:
        return 1 + GetAttributeBias(chooser, card.Attribute, 0.3f, 0.4f);
    case EActionCardType::RepayLoan:
        // Each loan adds 0.05, so three loans give 1.15; a poor player gets 0.8 however many there
        // are.
        return isPoor ? 0.8f : 1 + 0.05f * static_cast<float>(player.NumLoans());
    case EActionCardType::SellHouse:
        return 1.5f;
    case EActionCardType::MarriageSecondChance:
        return 1.3f;
    case EActionCardType::CollegeSecondChance:
    case EActionCardType::MasterSecondChance: {
        const Job* job = chooser.gc.GetDataStore().GetThemeableAssetMetadata<Job>(player.JobId());
        // True if the job asks for less education than the player has. Such a player gets 1.2, or
        // 0.9 when poor as well.
        const bool isOverqualified = job && job->EducationLevel < player.EducationLevel();
        return (isOverqualified ? 1.2f : 1) - (isPoor ? 0.3f : 0);
    }
    default:
        return 1;
    }
}

}

Offer OfferActionCards(const Chooser& chooser) {
    const auto* drawn = chooser.gc.GetGameData().GetGameHistory().FindLast<ActionDetermineActionCardChoices>(
        ActionStartTurn::TYPE_ID);
    if (!drawn) {
        TVK::M::LogError("HPickActionCardState", "couldn't find ActionDetermineActionCardChoices action");
        return {};
    }
    Offer offer;
    for (int i = 0; const ActionCard* card : drawn->Cards()) {
        // Counted before the null check, so a gap keeps its number: with the middle one of three
        // cards missing, the places are 0 and 2.
        const int place = i++;
        if (!card) continue;
        offer.choices.push_back(
            {std::make_shared<ActionPickActionCard>(chooser.player.PlayerId(), card->UniqueId, place), place,
                GetWeightForCard(chooser, *card)});
    }
    return offer;
}

Offer OfferOpponents(const Chooser& chooser) {
    Game& game = chooser.gc.GetGameData();
    const std::string& player = chooser.player.PlayerId();
    const GamePlayer* richest = game.FindOpponentWithMostMoney(player);
    Offer offer;
    for (const std::string& opponent : game.GetAllGamePlayerIds()) {
        if (opponent == player) continue;
        // Places number the opponents, not all players: if the second of three players chooses,
        // the first gets 0 and the third gets 1.
        const int place = static_cast<int>(offer.choices.size());
        const float weight = richest && opponent == richest->PlayerId() ? 1.4f : 1;
        offer.choices.push_back({std::make_shared<ActionPickOpponent>(player, opponent), place, weight});
    }
    return offer;
}

Offer OfferLoansToRepay(const Chooser& chooser) {
    constexpr auto reason = ActionRepayLoans::EReason::ActionCard;
    Offer offer;
    for (const int number : chooser.player.GetNumRepayableLoans(chooser.gc)) {
        // The place starts at 0 while the number of loans starts at 1, so repaying two loans is
        // place 1.
        offer.choices.push_back(
            {std::make_shared<ActionRepayLoans>(chooser.player.PlayerId(), number, reason), number - 1});
    }
    return offer;
}

}
