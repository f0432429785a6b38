/*
 * Lets a player choose from an offer, which a function given to the state builds anew on each
 * entry. The computer state waits, draws by weight and acts; the state for a person hands the view
 * a callback and acts when a place comes back. In both, an offer without choices ends the turn,
 * even if it could be declined.
 */
#include "Rules/GameLogic/States/ChoiceState.h"
#include "Engine/Core/Time.h"
#include "Rules/Data/Action/GameAction.h"
#include "Rules/Data/Deck.h"
#include "Rules/Data/Game.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Debugging/M.h"

namespace VRN2 {

using TVK::M;

void APickChoiceState::Enter(GameContext& gc) {
    // The same state object can be entered again, so the clock starts over each time.
    m_Time = 0;
    m_ThinkTime = Engine::Random::Range(0.75f, 2.0f);
    m_Offer = m_MakeOffer({gc, GetPlayer(gc), true});
}

bool APickChoiceState::Update(GameContext& gc) {
    const Game& game = gc.GetGameData();
    m_Time += Engine::Time::Delta();
    if (m_Time <= m_ThinkTime && !game.PROTOTYPE_IsSimulation) return false;
    if (m_Offer.choices.empty()) {
        EndTurnBecause(gc, "there is nothing to choose from");
        return true;
    }
    std::vector<float> weights;
    // Equal weights make the draw uniform for the random prototype.
    for (const Choice& choice : m_Offer.choices)
        weights.push_back(game.PROTOTYPE_FullyRandomAI ? 1 : choice.weight);
    const Choice choice = Deck(std::move(m_Offer.choices), std::move(weights)).Pick(1).front();
    // The choices were moved into the deck, so the rest of the offer is cleared too; the chosen
    // action lives on in the local copy.
    m_Offer = {};
    if (M::Prints("AI.PickChoice")) M::LogF("AI.PickChoice", "Chose: '{0}", choice.action->ToString());

    ITurnView* view = gc.GetGameView();
    if (view && !game.PROTOTYPE_IsSimulation) view->SimulateSelect(choice.place);
    Act(gc, choice.action);
    return true;
}

void HPickChoiceState::Enter(GameContext& gc) {
    HPlayerState::Enter(gc);
    m_Offer = m_MakeOffer({gc, GetPlayer(gc), false});
    if (ITurnView* view = gc.GetGameView())
        view->STATE_ENTER_EnableChoiceInput([this, &gc](int place) { Pick(gc, place); });
}

void HPickChoiceState::Pick(GameContext& gc, int place) {
    // A negative place means declining, which works only if the offer has an action for it.
    std::shared_ptr<GameAction> action = place < 0 ? m_Offer.decline : nullptr;
    for (const Choice& choice : m_Offer.choices) {
        if (choice.place == place) action = choice.action;
    }
    if (!action) return M::LogWarningF("HPickChoiceState", "There is no choice {0}", place);
    // Input is closed and the offer emptied before Act, which may already lead to another state.
    DisableInput(gc);
    m_Offer = {};
    Act(gc, std::move(action));
}

bool HPickChoiceState::Update(GameContext& gc) {
    if (m_Offer.choices.empty()) {
        EndTurnBecause(gc, "there is nothing to choose from");
        return true;
    }
    const int number = gc.GetApp().DebugInput();
    if (number > 0 && number <= static_cast<int>(m_Offer.choices.size())) {
        // The number typed counts through the list from 1, and the place is looked up: with places
        // 0 and 2, typing 2 picks place 2.
        Pick(gc, m_Offer.choices[static_cast<std::size_t>(number - 1)].place);
        return true;
    }
    if (ITurnView* view = gc.GetGameView()) view->STATE_UPDATE_ChoiceInput();
    return false;
}

void HPickChoiceState::DisableInput(GameContext& gc) {
    HPlayerState::DisableInput(gc);
    if (ITurnView* view = gc.GetGameView()) view->STATE_EXIT_DisableChoiceInput();
}

}
