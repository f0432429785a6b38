/*
 * Decides which object handles each turn state and fills a player's table with them. Three
 * constant tables pair a state with the function that makes its action or offer, and MakeStates
 * builds an object for each pair from the classes it is given. People and computers therefore
 * share the same actions and offers and differ in the state classes alone.
 */
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Rules/Data/Action/SpinOffActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/States/ChoiceState.h"
#include "Rules/GameLogic/States/CollectState.h"
#include "Rules/GameLogic/States/MapState.h"
#include "Rules/GameLogic/States/SpinState.h"

namespace VRN2 {

namespace {

using Made = std::shared_ptr<GameAction>;
using Id = const std::string&;

// Fits actions that are made from just a player and a result. The unused context is there to match
// SpinAction.
template <class T>
Made Spin(GameContext&, Id player, int result) {
    return std::make_shared<T>(player, result);
}

// The result carries the id of the latest spin-off start, which ties it to that round; -1 stands
// for no start in the history.
Made SpinInSpinOff(GameContext& gc, Id player, int result) {
    const auto* start = gc.GetGameData().GetGameHistory().FindLast<ActionMultiplePlayersSpinStart>();
    return std::make_shared<ActionMultiplePlayersSpinResult>(player, start ? start->ActionId() : -1, result);
}

// A state should stand in one table only, since a later loop in MakeStates would replace the
// object made by an earlier one.
constexpr std::pair<EState, SpinAction> s_Spins[] = {
    {EState::SpinToMoveState, Spin<ActionSpinToMove>},
    {EState::MultiplePlayersSpinState, SpinInSpinOff},
    {EState::SpinToWinState, Spin<ActionSpinRedBlack>},
    {EState::FateSpinState, Spin<ActionFateSpin>},
    {EState::SpinRetirementState, Spin<ActionSpinRetirement>},
};

// These functions run when a choice is due, not when the table is built, so each offer reflects
// the game at that moment.
constexpr std::pair<EState, MakeOffer> s_Picks[] = {
    {EState::PickForkChoiceState, OfferRoads},
    {EState::PickJobState, OfferJobs},
    {EState::PickActionCardState, OfferActionCards},
    {EState::PickOpponentState, OfferOpponents},
    {EState::PickFamilyMemberState, OfferFamilyMembers},
    {EState::PickSpouseState, OfferSpouses},
    {EState::PickJobOrRaiseState, OfferJobOrRaise},
    {EState::PickHouseState, OfferHouses},
    {EState::PickHouseSaleEnvelopeState, OfferSaleEnvelopes},
    {EState::PickHouseActionState, OfferHouseActions},
    {EState::PickHouseSellState, OfferHousesToSell},
    {EState::PickBucketListCardState, OfferBucketListCards},
    {EState::PickRetirementOptionState, OfferRetirementOptions},
    {EState::PickNumberOfLoansToRepayState, OfferLoansToRepay},
};

// The counterpart of Spin for actions that need nothing but the player's id.
template <class T>
Made Collect(GameContext&, const GamePlayer& player) {
    return std::make_shared<T>(player.PlayerId());
}

// The amount was settled earlier by ActionDetermineRetirementBonus and is only read back here;
// without that action the player collects 0.
Made CollectRetirementBonus(GameContext& gc, const GamePlayer& player) {
    const auto* bonus = gc.GetGameData().GetGameHistory().FindLast<ActionDetermineRetirementBonus>();
    return std::make_shared<ActionCollectBank>(player.PlayerId(), bonus ? bonus->RetirementBonus() : 0,
        ActionCollectBank::EReason::RetirementBonus, true);
}

Made CollectTileBonus(GameContext& gc, const GamePlayer& player) {
    // The reward is looked up by the number of players, so the same space can pay differently in a
    // larger game.
    const Reward reward =
        gc.GetDataStore().GetReward("TILE", "BONUS_MONEY", gc.GetGameData().NumPlayers(), 0);
    return std::make_shared<ActionCollectBank>(
        player.PlayerId(), reward.money, ActionCollectBank::EReason::BonusMoneySpace, true);
}

// The token is that of the attribute gained last, so this has to run before another gain enters
// the history. Without any gain the action carries None.
Made CollectBonusToken(GameContext& gc, const GamePlayer& player) {
    const auto* gain = gc.GetGameData().GetGameHistory().FindLast<ActionGainAttribute>();
    return std::make_shared<ActionCollectBonusToken>(
        player.PlayerId(), gain ? gain->Attribute() : EAttribute::None);
}

// Names just the first house, even where the player owns several. With no house the action is
// still made, with an empty id.
Made ConfirmHouseSale(GameContext&, const GamePlayer& player) {
    const std::vector<std::string>& houses = player.HouseIds();
    return std::make_shared<ActionPickHouseSell>(player.PlayerId(),
        houses.empty() ? std::string() : houses.front(), ActionSellHouse::EReason::GameEnd);
}

constexpr std::pair<EState, CollectAction> s_Collects[] = {
    {EState::CollectRetirementBonusState, CollectRetirementBonus},
    {EState::CollectTileBonusState, CollectTileBonus},
    {EState::CollectBonusTokenState, CollectBonusToken},
    {EState::ConfirmEndGameHouseSaleState, ConfirmHouseSale},
    {EState::CollectTaxesState, Collect<ActionPayTaxes>},
    {EState::CollectLoanState, Collect<ActionTakeLoan>},
};

// The first three classes must be constructible from type, player index and the function of their
// table; the map class takes only the first two.
template <class SpinState, class PickState, class CollectState, class MapState>
PlayerStates MakeStates(int playerIndex) {
    // All entries start as null, and those of states in none of the tables stay so. Whoever uses
    // the array has to check for that.
    PlayerStates states;
    // The value of the EState is the index itself, so each state listed in the tables must lie
    // below NumStates.
    const auto slot = [&](EState type) -> std::unique_ptr<PlayerState>& {
        return states[static_cast<std::size_t>(type)];
    };
    for (const auto& [type, action] : s_Spins)
        slot(type) = std::make_unique<SpinState>(type, playerIndex, action);
    for (const auto& [type, offer] : s_Picks)
        slot(type) = std::make_unique<PickState>(type, playerIndex, offer);
    for (const auto& [type, action] : s_Collects)
        slot(type) = std::make_unique<CollectState>(type, playerIndex, action);
    // Two objects of one class, which tell near from far by the type they are given here.
    for (const EState type : {EState::MapState, EState::MapZoomState})
        slot(type) = std::make_unique<MapState>(type, playerIndex);
    return states;
}

}

PlayerStates MakeHumanStates(int playerIndex) {
    // The order of the arguments is spin, pick, collect, map.
    return MakeStates<HSpinState, HPickChoiceState, HCollectState, HMapState>(playerIndex);
}
PlayerStates MakeComputerStates(int playerIndex) {
    return MakeStates<ASpinState, APickChoiceState, ACollectState, AMapState>(playerIndex);
}

}
