/*
 * Lets a player open, zoom and leave the map and still come back to the state the turn was in.
 * Opening stores that state in the action itself; leaving looks up the latest such action in the
 * game history and switches to what it stored. A return therefore depends on the viewing action
 * having been done first.
 */
#include "Rules/Data/Action/MapActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/GameLogic/GameContext.h"

namespace VRN2 {

using Engine::Format;

void ActionViewMap::Describe(Engine::TypeBuilder<ActionViewMap>& type) {
    DescribeAction(type).WrittenField("m_PreviousState", &ActionViewMap::m_PreviousState);
}

std::string ActionViewMap::ToString() const {
    return Format("player {0} viewing map", pid);
}

// The state has to be read before the switch to MapState, or the way back would be lost. A name
// that matches no EState counts as SpinToMoveState.
void ActionViewMap::Do(GameContext& gc, bool triggerConsequences) {
    const std::string& state = GetPlayer(gc).LogicState();
    m_PreviousState = Engine::EnumFromName<EState>(state).value_or(EState::SpinToMoveState);
    if (triggerConsequences) Then<ActionSetPlayerState>(pid, EState::MapState);
    GameAction::Do(gc, triggerConsequences);
}

std::string ActionMapZoom::ToString() const {
    return Format("player {0} zooming map", pid);
}

void ActionMapZoom::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) Then<ActionSetPlayerState>(pid, EState::MapZoomState);
    GameAction::Do(gc, triggerConsequences);
}

std::string ActionMapUnzoom::ToString() const {
    return Format("player {0} unzooming map", pid);
}

void ActionMapUnzoom::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) Then<ActionSetPlayerState>(pid, EState::MapState);
    GameAction::Do(gc, triggerConsequences);
}

std::string ActionReturnFromMap::ToString() const {
    return Format("player {0} returning from map", pid);
}

void ActionReturnFromMap::Do(GameContext& gc, bool triggerConsequences) {
    if (const auto* view = gc.GetGameData().GetGameHistory().FindLast<ActionViewMap>()) {
        // A view opened from the map itself holds no useful way back, so m_TargetState then keeps
        // its value. Opened from PickHouseActionState, the target becomes that state; opened from
        // MapZoomState, it stays at the default.
        const bool wasOnMap =
            view->PreviousState() == EState::MapState || view->PreviousState() == EState::MapZoomState;
        if (!wasOnMap) m_TargetState = view->PreviousState();
    }
    if (triggerConsequences) Then<ActionSetPlayerState>(pid, m_TargetState);
    GameAction::Do(gc, triggerConsequences);
}

}
