/*
 * Builds the choices around houses: whether to trade, which house to buy or sell, and which
 * envelope to accept as the price. Buying uses the draw recorded in the history, and so does an
 * ongoing sale, whose earlier envelopes FindSale gathers from past actions. OfferSaleEnvelopes
 * then narrows the envelopes for a computer player, while a person sees them all. An offer of
 * houses to buy or sell also has an action for declining, made with an empty house id.
 */
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/States/Offers.h"
#include "TVK/Debugging/M.h"
#include <algorithm>

namespace VRN2 {

namespace {

const House* FindHouse(const Chooser& chooser, const std::string& id) {
    return chooser.gc.GetDataStore().GetMetadata<House>(EMetadataType::House, id);
}

// Buying gains weight if it could win the wealth token from another player: 1.2 when one point
// behind the holder, 1.3 when level. Being poor takes off 0.4, so these become 0.8 and 0.9.
float LikesBuying(const Chooser& chooser) {
    constexpr auto wealth = static_cast<std::size_t>(EAttribute::Wealth);
    const GamePlayer& player = chooser.player;
    const GamePlayer* holder = chooser.gc.GetGameData().GetPlayerHoldingToken(EAttribute::Wealth);
    float weight = 1;
    if (holder && holder->PlayerId() != player.PlayerId()) {
        const int lead = holder->Attributes()[wealth] - player.Attributes()[wealth];
        if (lead == 1) weight += 0.2f;
        if (lead == 0) weight += 0.3f;
    }
    return player.Money() < POOR ? weight - 0.4f : weight;
}

}

Offer OfferHouseActions(const Chooser& chooser) {
    Offer offer;
    for (const HouseAction& option : chooser.player.GetAvailableHouseActions()) {
        if (option.State != EChoiceState::Available) continue;
        // The place is the value of the enum, not the position in the list, so skipping
        // unavailable actions doesn't shift it.
        const int place = static_cast<int>(option.Action);
        const float weight = option.Action == EHouseAction::Buy ? LikesBuying(chooser) : 1;
        offer.choices.push_back(
            {std::make_shared<ActionPickHouseAction>(chooser.player.PlayerId(), place, option.Action), place,
                weight});
    }
    return offer;
}

Offer OfferHouses(const Chooser& chooser) {
    const std::string& player = chooser.player.PlayerId();
    const auto* drawn = chooser.gc.GetGameData().GetGameHistory().FindLast<ActionDetermineHouseChoices>(
        ActionStartTurn::TYPE_ID);
    if (!drawn) {
        TVK::M::LogError("HPickHouseState", "couldn't find ActionDetermineHouseChoices action");
        return {};
    }
    // A missing house is never cheaper and any house beats a missing one, so the minimum is a real
    // house whenever there is one.
    const auto isCheaper = [](const House* a, const House* b) { return a && (!b || a->Price < b->Price); };
    const auto cheapest = std::ranges::min_element(drawn->Houses(), isCheaper);
    Offer offer{{}, std::make_shared<ActionPickHouse>(player, std::string())};
    for (auto house = drawn->Houses().begin(); house != drawn->Houses().end(); ++house) {
        if (!*house) continue;
        const int place = static_cast<int>(house - drawn->Houses().begin());
        offer.choices.push_back({std::make_shared<ActionPickHouse>(player, (*house)->UniqueId), place,
            house == cheapest ? 1.5f : 1});
    }
    return offer;
}

Offer OfferHousesToSell(const Chooser& chooser) {
    constexpr auto reason = ActionSellHouse::EReason::PlayerInitiated;
    const std::string& player = chooser.player.PlayerId();
    Offer offer{{}, std::make_shared<ActionPickHouseSell>(player, std::string(), reason)};
    // Below any price from zero up, so the first house found becomes the best at once.
    int bestPrice = -1;
    for (int i = 0; const std::string& id : chooser.player.HouseIds()) {
        const int place = i++;
        const House* house = FindHouse(chooser, id);
        if (!house) continue;
        // Each house needs at least one sale price, since the last one is read here. Last prices
        // of 100, 300 and 200 end with weights 0, 1 and 0; on a tie the earlier house keeps its 1.
        const bool isBest = house->SalePrices.back() > bestPrice;
        if (isBest) {
            bestPrice = house->SalePrices.back();
            for (Choice& other : offer.choices)
                other.weight = 0;
        }
        offer.choices.push_back(
            {std::make_shared<ActionPickHouseSell>(player, id, reason), place, isBest ? 1.0f : 0.0f});
    }
    return offer;
}

namespace {

/// A sale that has begun: the house, and the offers turned down so far.
struct Sale {
    std::string houseId;
    std::vector<std::int32_t> attempts;
};

Sale FindSale(const Chooser& chooser) {
    const GameHistory& history = chooser.gc.GetGameData().GetGameHistory();
    const std::vector<std::string>& houses = chooser.player.HouseIds();
    // The order of these cases matters. At the end of the game the first house is sold afresh;
    // otherwise an envelope already picked continues its sale, before a single house or the latest
    // pick starts a new one.
    if (ActionPickHouseSaleEnvelope::IsAtEndOfGame(chooser.player) && !houses.empty())
        return {houses.front(), {}};
    if (const auto* last = history.FindLast<ActionPickHouseSaleEnvelope>(ActionEndTurn::TYPE_ID)) {
        return {last->HouseId(), last->PickedEnvelopeValues()};
    }
    if (houses.size() == 1) return {houses.front(), {}};
    const auto* picked = history.FindLast<ActionPickHouseSell>();
    return {picked ? picked->Choice() : std::string(), {}};
}

}

Offer OfferSaleEnvelopes(const Chooser& chooser) {
    const Sale sale = FindSale(chooser);
    const House* house = FindHouse(chooser, sale.houseId);
    if (!house) return {};

    // A computer player may take the last offer again, but none that it turned down before; the third one is
    // its last.
    std::vector<std::int32_t> refused;
    // Leaves out the latest attempt, which may still be accepted: after 100 and 200, only 100 is
    // refused.
    if (chooser.isComputer && !sale.attempts.empty())
        refused.assign(sale.attempts.begin(), sale.attempts.end() - 1);
    const bool mustAccept = chooser.isComputer && sale.attempts.size() == 3;
    Offer offer;
    for (int i = 0; const int price : chooser.gc.GetGameData().GetShuffledSalePrices(*house)) {
        // Counts envelopes that are left out below as well, so places match the shuffled prices.
        const int place = i++;
        const auto found = std::find(refused.begin(), refused.end(), price);
        if (found != refused.end()) {
            // Each refusal removes one envelope only. If two hold 100 and 100 was refused once,
            // the second remains on offer.
            refused.erase(found);
            continue;
        }
        // After attempts of 100, 200 and 150, the first two are refused and only an envelope with
        // 150 gets past this line.
        if (mustAccept && price != sale.attempts.back()) continue;
        std::vector<std::int32_t> values = sale.attempts;
        // The action carries all earlier values plus this one, which is how the next visit learns
        // the whole course of the sale.
        values.push_back(price);
        offer.choices.push_back({std::make_shared<ActionPickHouseSaleEnvelope>(
                                     chooser.player.PlayerId(), sale.houseId, std::move(values)),
            place});
    }
    return offer;
}

}
