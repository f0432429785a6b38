/*
 * Hands the game's action classes to the engine's type registry in one function, grouped by the
 * part of play they belong to: the course of turns, spins, spin-offs, cards, roads and jobs,
 * houses, money, and the map. Nothing here runs an action or keeps any state; the classes
 * themselves come from the included headers.
 */
#include "Rules/Data/Action/RegisterActionTypes.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MapActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Rules/Data/Action/SpinOffActions.h"
#include "Rules/Data/Action/TurnActions.h"

namespace VRN2 {

// A new action class has to be added to one of these lists to be registered here; deriving it from
// an existing action does not do that.
void RegisterActionTypes() {
    using Engine::Types::Register;
    Register<ActionDetermineOrderOfPlay, ActionStartTurn, ActionSetPlayerState, ActionEndTurn,
        ActionEndGame>();
    Register<ActionSpinToMove, ActionMove, ActionFateSpin, ActionSpinRetirement, ActionSpinToWin,
        ActionSpinRedBlack>();
    // The spin-off actions follow one another during play, so they are registered as a group.
    Register<ActionPickOpponent, ActionMultiplePlayersSpinStart, ActionMultiplePlayersSpinResult>();
    Register<ActionPlayersCollectStart, ActionPlayersCollect>();
    Register<ActionDetermineActionCardChoices, ActionPickActionCard>();
    Register<ActionDetermineBucketListCardChoices, ActionPickBucketListCard>();
    Register<ActionDetermineForkChoices, ActionPickForkChoice, ActionDetermineJobChoices, ActionPickJob>();
    Register<ActionPickJobOrRaise, ActionPickSpouse, ActionPickFamilyMember, ActionGraduate>();
    Register<ActionDetermineRetirementBonus, ActionPickRetirementOption>();
    Register<ActionPickHouseAction, ActionDetermineHouseChoices, ActionPickHouse>();
    Register<ActionPickHouseSell, ActionPickHouseSaleEnvelope, ActionSellHouse>();
    Register<ActionPayBank, ActionCollectBank, ActionPayPlayer, ActionPayTaxes, ActionTakeLoan,
        ActionRepayLoans>();
    Register<ActionGainAttribute, ActionCollectAttribute, ActionInvestAttribute, ActionCollectBonusToken>();
    Register<ActionViewMap, ActionMapZoom, ActionMapUnzoom, ActionReturnFromMap>();
}

}
