/*
 * Carries a house from purchase to sale as a chain of recorded actions. A buyer draws two houses
 * without an owner and picks one or none; the sale prices of a bought house are shuffled into
 * envelopes, whose order goes into the game data. A seller picks a house and then opens envelopes,
 * where every pick is a new action that holds the values so far, until one counts as a sale and
 * ActionSellHouse pays it out. Follow-on actions are added only on the deciding device, while the
 * ids, amounts and orders in the record let the others repeat the changes.
 */
#include "Rules/Data/Action/HouseActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/DrawTwo.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Analytics/AnalyticsEvent.h"
#include "TVK/Debugging/M.h"
#include "TVK/Utils/ArrayUtils.h"
#include <algorithm>
#include <stdexcept>

namespace VRN2 {

using Engine::EnumName;
using Engine::Format;

namespace {

// Callers treat a null result as "no house". The actions keep the plain pointer without owning it.
const House* FindHouse(GameContext& gc, const std::string& id) {
    return gc.GetDataStore().GetMetadata<House>(EMetadataType::House, id);
}

}

void ActionPickHouseAction::Describe(Engine::TypeBuilder<ActionPickHouseAction>& type) {
    DescribeAction(type).WrittenField("m_Action", &ActionPickHouseAction::m_Action);
    // Recorded with the action, but Do does not read it: the next step depends on m_Action alone.
    type.WrittenField("m_ChoiceIdx", &ActionPickHouseAction::m_ChoiceIdx, ChoiceOfTwo());
}

// Changes nothing itself and only chooses what follows. Selling waits for the player to pick a
// house, while any other value draws the two houses on offer.
void ActionPickHouseAction::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        if (m_Action == EHouseAction::Sell) {
            Then<ActionSetPlayerState>(pid, EState::PickHouseSellState);
        } else {
            Then<ActionDetermineHouseChoices>(pid);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionPickHouseAction::CreateAnalyticsEvent(GameContext&) {
    return Event("HouseTileChoice", "Choice", EnumName(m_Action));
}

void ActionDetermineHouseChoices::Describe(Engine::TypeBuilder<ActionDetermineHouseChoices>& type) {
    // None has to be allowed, because both ids stay empty when no free house was left to draw.
    DescribeAction(type).WrittenField("m_HouseIds", &ActionDetermineHouseChoices::m_HouseIds,
        RecordId(EMetadataType::House, ENone::Allowed));
}

std::string ActionDetermineHouseChoices::ToString() const {
    return Format("Player {0} has drawn house cards: {1} and {2}", pid, m_HouseIds[0], m_HouseIds[1]);
}

void ActionDetermineHouseChoices::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        std::vector<std::string> free;
        for (const House* house : gc.GetDataStore().GetMetadataCollectionArray<House>(EMetadataType::House)) {
            // Houses of all players are left out, so the two on offer can be bought by whoever
            // draws them.
            if (!gc.GetGameData().IsHouseOwned(house->UniqueId)) free.push_back(house->UniqueId);
        }
        if (free.empty()) {
            EndTurnBecause("every house has an owner");
        } else {
            const auto [first, second] = DrawTwo(free);
            // The draw is random, so its result is kept as ids in the record and a replay does not
            // draw again.
            m_HouseIds = {first, second};
            Then<ActionSetPlayerState>(pid, EState::PickHouseState);
        }
    }
    // Runs on every device, after the draw: the record holds only the ids, so the pointers have to
    // be looked up again from them.
    for (std::size_t i = 0; i < m_Houses.size(); ++i)
        m_Houses[i] = FindHouse(gc, m_HouseIds[i]);
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickHouse::Describe(Engine::TypeBuilder<ActionPickHouse>& type) {
    DescribeAction<ActionPickChoice>(type);
    type.WrittenField(
        "m_ChoiceId", &ActionPickHouse::m_ChoiceId, RecordId(EMetadataType::House, ENone::Allowed));
    // An empty list is valid for a player who buys nothing. For a bought house, Do insists on at
    // least one price.
    type.WrittenField("m_ShuffledPrices", &ActionPickHouse::m_ShuffledPrices, Length(0, 6), Amount());
}

// The house is added on every device, but only the deciding one shuffles. With sale prices 10, 20,
// 30 it may write down 30, 10, 20, and a replay takes over exactly that order.
void ActionPickHouse::Do(GameContext& gc, bool triggerConsequences) {
    m_Choice = FindHouse(gc, m_ChoiceId);
    if (m_Choice) {
        GetPlayer(gc).ACTION_AddHouse(m_ChoiceId);
        if (triggerConsequences) {
            m_ShuffledPrices.assign(m_Choice->SalePrices.begin(), m_Choice->SalePrices.end());
            TVK::ArrayUtils::Shuffle(m_ShuffledPrices);
            // The nesting sets the order: first the attributes are gained, then the price is paid,
            // and the turn ends last. Each step holds the next one back, so an interruption cannot
            // let the turn end before the payment.
            Then<ActionGainAttribute>(pid, GetReward(gc, "House", "CollectWealth").attributes,
                ActionGainAttribute::EReason::BuyHouse,
                Later<ActionPayBank>(
                    pid, m_Choice->Price, ActionPayBank::EReason::BuyHouse, Later<ActionEndTurn>(pid)));
        } else if (m_ShuffledPrices.empty()) {
            // A replay cannot shuffle for itself, as its order would differ from the other
            // devices. A purchase without recorded prices therefore stops here, before an empty
            // order reaches the game data.
            throw std::logic_error("The house " + m_ChoiceId + " has no envelopes: nobody could sell it");
        }
        // PickedMaxPrice reads this order back when the house is sold, so it has to be stored on
        // every device.
        gc.GetGameData().ACTION_SetShuffledSalePrices(*m_Choice, m_ShuffledPrices);
    } else if (triggerConsequences) {
        Then<ActionEndTurn>(pid);
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickHouse::RegisterAccomplishmentProgress(
    GameContext& gc, IRegisterAccomplishmentProgress& handler) {
    // m_Choice is set by Do, so this counts a purchase only after Do has run. Declining a house
    // gives no progress.
    if (m_Choice) IncrementAccomplishmentProgress(gc, handler, EAccomplishmentType::BuyHouses, 1);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionPickHouse::CreateAnalyticsEvent(GameContext& gc) {
    return m_Choice ? Event("HouseBought", "House", m_Choice->GetHouseName(gc)) : nullptr;
}

void ActionPickHouseSell::Describe(Engine::TypeBuilder<ActionPickHouseSell>& type) {
    DescribeAction<ActionPickChoice>(type);
    type.WrittenField(
        "m_ChoiceId", &ActionPickHouseSell::m_ChoiceId, RecordId(EMetadataType::House, ENone::Allowed));
    type.WrittenField("m_Reason", &ActionPickHouseSell::m_Reason);
}

// Nothing is sold yet. A chosen house leads on to its envelopes, and the sale follows from
// ActionPickHouseSaleEnvelope; without a choice the turn ends.
void ActionPickHouseSell::Do(GameContext& gc, bool triggerConsequences) {
    m_Choice = FindHouse(gc, m_ChoiceId);
    if (triggerConsequences) {
        if (m_Choice) {
            Then<ActionSetPlayerState>(pid, EState::PickHouseSaleEnvelopeState);
        } else {
            Then<ActionEndTurn>(pid);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickHouseSaleEnvelope::Describe(Engine::TypeBuilder<ActionPickHouseSaleEnvelope>& type) {
    DescribeAction(type);
    type.WrittenField("m_HouseId", &ActionPickHouseSaleEnvelope::m_HouseId, RecordId(EMetadataType::House));
    // Four values are the most a sale can need: three different envelopes and a last pick that
    // repeats the third.
    type.WrittenField("m_PickedEnvelopeValues", &ActionPickHouseSaleEnvelope::m_PickedEnvelopeValues,
        Length(1, 4), Amount());
}

bool ActionPickHouseSaleEnvelope::IsAtEndOfGame(const GamePlayer& player) {
    return player.CurrentBoardLocation() == Location(ESection::Old, 5);
}

// Envelopes are matched by amount, not by position. With prices 30, 10, 20 and picks 10, 30, the
// result is 30 Selected, 10 Discarded and 20 Available: only the latest pick is the current offer.
// Without picks all are Available, and back() is not reached because wasPicked is false.
std::vector<HouseEnvelope> ActionPickHouseSaleEnvelope::GetEnvelopes(
    const std::vector<std::int32_t>& shuffledPrices, const std::vector<std::int32_t>& pickedValues) {
    std::vector<HouseEnvelope> envelopes;
    for (const int price : shuffledPrices) {
        const bool wasPicked =
            std::find(pickedValues.begin(), pickedValues.end(), price) != pickedValues.end();
        const bool isLast = wasPicked && pickedValues.back() == price;
        envelopes.push_back({price,
            isLast          ? EChoiceState::Selected
                : wasPicked ? EChoiceState::Discarded
                            : EChoiceState::Available});
    }
    return envelopes;
}

// The last entry of SalePrices is taken as the top price, so the content has to list the highest
// one last. Only a Selected envelope counts, which means the latest pick has to be that price.
bool ActionPickHouseSaleEnvelope::PickedMaxPrice(GameContext& gc) const {
    const House* house = FindHouse(gc, m_HouseId);
    if (!house) return false;
    const auto envelopes =
        GetEnvelopes(gc.GetGameData().GetShuffledSalePrices(*house), m_PickedEnvelopeValues);
    return std::find(envelopes.begin(), envelopes.end(),
               HouseEnvelope{house->SalePrices.back(), EChoiceState::Selected}) != envelopes.end();
}

// Picking the same value twice in a row accepts it: 10, 20, 20 confirms 20, while 10, 20, 10 does
// not confirm. A fourth value that differs from the third is logged and still ends the picking, so
// the choice cannot go on for ever.
bool ActionPickHouseSaleEnvelope::IsConfirm() const {
    const std::vector<std::int32_t>& picked = m_PickedEnvelopeValues;
    const std::size_t count = picked.size();
    if (count >= 2 && picked[count - 1] == picked[count - 2]) return true;
    if (count <= 3) return false;
    TVK::M::LogError("ActionPickHouseSaleEnvelope", "Final envelope select was not a valid confirm!");
    return true;
}

bool ActionPickHouseSaleEnvelope::IsSale(GameContext& gc) const {
    return IsAtEndOfGame(GetPlayer(gc)) || PickedMaxPrice(gc) || IsConfirm();
}

std::string ActionPickHouseSaleEnvelope::ToString() const {
    std::vector<std::string> values;
    for (const int value : m_PickedEnvelopeValues)
        values.push_back(std::to_string(value));
    return Format(
        "Player {0} picked sale envelope - values so far: {1}", pid, Engine::Text::Join(values, ", "));
}

void ActionPickHouseSaleEnvelope::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    // Done on every device. Where picking goes on, the follow-on ActionSetPlayerState puts the
    // player back into the envelope state.
    player.SetIdle();
    if (triggerConsequences) {
        // The check for an empty list comes first, because IsSale is true at the end of the game
        // even without a pick, and back() needs an element.
        if (!m_PickedEnvelopeValues.empty() && IsSale(gc)) {
            Then<ActionSellHouse>(pid, m_HouseId, m_PickedEnvelopeValues.back(),
                IsAtEndOfGame(player) ? ActionSellHouse::EReason::GameEnd
                                      : ActionSellHouse::EReason::PlayerInitiated);
        } else {
            Then<ActionSetPlayerState>(pid, EState::PickHouseSaleEnvelopeState);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionSellHouse::Describe(Engine::TypeBuilder<ActionSellHouse>& type) {
    DescribeAction(type);
    type.WrittenField("m_HouseId", &ActionSellHouse::m_HouseId, RecordId(EMetadataType::House));
    type.WrittenField("m_SalePrice", &ActionSellHouse::m_SalePrice, Amount());
    type.WrittenField("m_Reason", &ActionSellHouse::m_Reason);
}

std::string ActionSellHouse::ToString() const {
    return Format("Player {0} is selling house for {1}, reason: {2}", pid, m_SalePrice, EnumName(m_Reason));
}

void ActionSellHouse::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    const bool isGameEnd = m_Reason == EReason::GameEnd;
    // The sale comes before HouseIds is read below, so that the list shows what is left to sell.
    player.ACTION_SellHouse(m_HouseId, isGameEnd);
    if (triggerConsequences) {
        Then<ActionCollectBank>(pid, m_SalePrice, ActionCollectBank::EReason::SellHouse, true);
        if (!isGameEnd) {
            Then<ActionEndTurn>(pid);
        } else if (player.HouseIds().empty()) {
            Then<ActionSetPlayerState>(pid, EState::PickRetirementOptionState);
        } else {
            // At the end of the game the houses go one after another, without asking which. With
            // two houses, the first sale leads to the second one's envelope, and after that sale
            // the list is empty and the retirement choice follows.
            Then<ActionPickHouseSell>(pid, player.HouseIds().front(), EReason::GameEnd);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionSellHouse::CreateAnalyticsEvent(GameContext& gc) {
    const House* house = FindHouse(gc, m_HouseId);
    // Compares the price with the last entry of SalePrices, as PickedMaxPrice does. Any lower sale
    // creates no event.
    if (!house || m_SalePrice != house->SalePrices.back()) return nullptr;
    return Event("HouseSoldAtMaxPrice", "House", house->GetHouseName(gc));
}

}
