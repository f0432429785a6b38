/*
 * Carries a spin from its start to the game action. Enter starts the spinner or frees it for a
 * person, Update asks the view for a result in each call, and m_Action turns that result into the
 * action to send.
 */
#include "Rules/GameLogic/States/SpinState.h"
#include "Engine/Core/Random.h"
#include "Rules/Data/Game.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Debugging/M.h"

namespace VRN2 {

void ASpinState::Enter(GameContext& gc) {
    ITurnView* view = gc.GetGameView();
    if (!view || gc.GetGameData().PROTOTYPE_IsSimulation) return;
    const float velocity = view->SimulateSpin();
    if (!gc.GetPhoton().IsLocalGame()) gc.GetPhoton().SendSpin(velocity);
}

bool ASpinState::Update(GameContext& gc) {
    ITurnView* view = gc.GetGameData().PROTOTYPE_IsSimulation ? nullptr : gc.GetGameView();
    // In a simulation or without a view the number is drawn at random, so the state is done in its
    // first Update.
    const std::optional<int> result = view ? view->GetSpinResult() : Engine::Random::Range(1, 11);
    if (result) Act(gc, m_Action(gc, GetPlayer(gc).PlayerId(), *result));
    return result.has_value();
}

void HSpinState::Enter(GameContext& gc) {
    HPlayerState::Enter(gc);
    TVK::M::Log("HSpinState", "Enter HSpinState");
    if (ITurnView* view = gc.GetGameView()) view->ActivateSpinner();
}

bool HSpinState::Update(GameContext& gc) {
    ITurnView* view = gc.GetGameView();
    const std::optional<int> result = view ? view->GetSpinResult() : std::nullopt;
    // Without a view there is never a result and the state goes on waiting; past this line the
    // view can't be null.
    if (!result) return false;
    view->DeactivateSpinner();
    Act(gc, m_Action(gc, GetPlayer(gc).PlayerId(), *result));
    return true;
}

void HSpinState::Exit(GameContext& gc) {
    // Needed for a state that is left before the spin has given a result.
    if (ITurnView* view = gc.GetGameView()) view->DeactivateSpinner();
    HPlayerState::Exit(gc);
}

}
