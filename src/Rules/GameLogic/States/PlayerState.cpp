/*
 * Holds what the turn states share: finding their player, handing actions to the game logic,
 * ending a turn without options, and the map button of a person's states. Derived states extend
 * Enter and DisableInput and send their actions through Act.
 */
#include "Rules/GameLogic/States/PlayerState.h"
#include "Rules/Data/Action/MapActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/AudioFiles.h"
#include "Rules/Data/Game.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/GameLogic.h"
#include "TVK/Debugging/M.h"
#include <stdexcept>

namespace VRN2 {

GamePlayer& PlayerState::GetPlayer(GameContext& gc) const {
    GamePlayer* player = gc.GetGameData().GetGamePlayerFromIdx(m_PlayerIndex);
    // Callers get a reference and don't check it, so a wrong index has to stop here.
    if (!player) throw std::logic_error("A turn state belongs to no player");
    return *player;
}

void PlayerState::Act(GameContext& gc, std::shared_ptr<GameAction> action) {
    gc.GetGameLogic().GameActionReceived(gc, std::move(action), true);
}

// Ends the turn of the current player, who is looked up here and not by m_PlayerIndex. Without
// one, nothing is logged or sent.
void PlayerState::EndTurnBecause(GameContext& gc, const char* reason) const {
    const GamePlayer* current = gc.GetGameData().GetCurrentPlayer();
    if (!current) return;
    TVK::M::LogWarningF("PlayerState", "{0}: the turn of player {1} ends, because {2}",
        Engine::EnumName(m_Type), current->PlayerId(), reason);
    Act(gc, std::make_shared<ActionEndTurn>(current->PlayerId()));
}

void HPlayerState::Enter(GameContext& gc) {
    ITurnView* view = gc.GetGameView();
    if (!view || !ActionSetPlayerState::ShouldShowMapButton(GetStateType())) return;
    view->EnableMapButton(ITurnView::EMapButton::Open, [this, &gc] {
        // The call is virtual, so a press also switches off the input that a derived state adds in
        // its override.
        DisableInput(gc);
        gc.GetApp().PlaySoundEffect(AudioFiles.SFX_BUTTON_PRESS);
        Act(gc, std::make_shared<ActionViewMap>(gc.GetGameData().GetCurrentPlayer()->PlayerId()));
    });
}

void HPlayerState::DisableInput(GameContext& gc) {
    if (ITurnView* view = gc.GetGameView()) view->DisableMapButton(ITurnView::EMapButton::Open);
}

}
