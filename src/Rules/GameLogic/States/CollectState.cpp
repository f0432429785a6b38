/*
 * Has a player take note of something by performing one prepared action, at once for a computer
 * player and on a tap for a person.
 */
#include "Rules/GameLogic/States/CollectState.h"
#include "Rules/Data/Action/GameAction.h"
#include "Rules/GameLogic/GameContext.h"
#include <utility>

namespace VRN2 {

bool ACollectState::Update(GameContext& gc) {
    Act(gc, m_MakeAction(gc, GetPlayer(gc)));
    return true;
}

void HCollectState::Enter(GameContext& gc) {
    HPlayerState::Enter(gc);
    m_Action = m_MakeAction(gc, GetPlayer(gc));
    ITurnView* view = gc.GetGameView();
    if (!view) return;
    view->STATE_ENTER_EnableCollectInput([this, &gc] {
        DisableInput(gc);
        // The exchange empties m_Action before Act runs, so a second tap can't perform it again.
        if (m_Action) Act(gc, std::exchange(m_Action, nullptr));
    });
}

void HCollectState::DisableInput(GameContext& gc) {
    HPlayerState::DisableInput(gc);
    if (ITurnView* view = gc.GetGameView()) view->STATE_EXIT_DisableCollectInput();
}

}
