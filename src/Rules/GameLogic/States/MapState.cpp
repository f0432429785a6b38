/*
 * Turns presses of the map buttons into game actions. For a person this takes two steps: the
 * callbacks installed by Enter only record the press in m_Event, and the next Update sends the
 * matching action. The computer's state waits for nothing and returns from the map in its first
 * Update.
 */
#include "Rules/GameLogic/States/MapState.h"
#include "Rules/Data/Action/MapActions.h"
#include "Rules/Data/AudioFiles.h"
#include "Rules/Data/Game.h"
#include "Rules/GameLogic/GameContext.h"

namespace VRN2 {

using EMapButton = ITurnView::EMapButton;

namespace {
const std::string& CurrentPlayerId(GameContext& gc) {
    return gc.GetGameData().GetCurrentPlayer()->PlayerId();
}
}

bool AMapState::Update(GameContext& gc) {
    if (ITurnView* view = gc.GetGameView()) {
        view->DisableMapButton(EMapButton::Open);
        view->DisableMapButton(EMapButton::Zoom);
    }
    gc.GetApp().PlaySoundEffect(AudioFiles.SFX_BUTTON_PRESS);
    Act(gc, std::make_shared<ActionReturnFromMap>(CurrentPlayerId(gc)));
    return true;
}

void HMapState::Enter(GameContext& gc) {
    // The object is entered again on later visits, so a press kept from the last one would
    // otherwise act at once.
    m_Event = Event::None;
    ITurnView* view = gc.GetGameView();
    if (!view) return;
    view->EnableMapButton(EMapButton::Close, [this, &gc] { Press(gc, Event::MapButton); });
    view->EnableMapButton(EMapButton::Zoom, [this, &gc] { Press(gc, Event::ZoomButton); });
}

void HMapState::Press(GameContext& gc, Event event) {
    // Both buttons go off first, so that a second press can't replace m_Event before Update has
    // read it.
    DisableInput(gc);
    gc.GetApp().PlaySoundEffect(AudioFiles.SFX_BUTTON_PRESS);
    m_Event = event;
}

bool HMapState::Update(GameContext& gc) {
    if (m_Event == Event::None) return false;
    const std::string& player = CurrentPlayerId(gc);
    if (m_Event == Event::MapButton) {
        // The same class serves MapState and MapZoomState, so for the zoom button the state's own
        // type decides between zooming in and out.
        Act(gc, std::make_shared<ActionReturnFromMap>(player));
    } else if (GetStateType() == EState::MapState) {
        Act(gc, std::make_shared<ActionMapZoom>(player));
    } else {
        Act(gc, std::make_shared<ActionMapUnzoom>(player));
    }
    return true;
}

// Runs on a press and again from HPlayerState::Exit, so it has to bear being called twice in one
// visit.
void HMapState::DisableInput(GameContext& gc) {
    if (ITurnView* view = gc.GetGameView()) {
        view->DisableMapButton(EMapButton::Close);
        view->DisableMapButton(EMapButton::Zoom);
    }
    HPlayerState::DisableInput(gc);
}

}
