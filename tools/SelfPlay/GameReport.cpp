/*
 * Prints a running game as indented text. Update walks through the actions that are new in the
 * history, and Tell writes each one with its consequences below it, handing starts of turns to
 * TellTurn for a heading. Finish adds the scores and belongs after the last Update.
 */
#include "GameReport.h"
#include "Engine/Core/Text.h"
#include "Picks.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/VRNDataStore.h"

using namespace VRN2;

// m_NumTold marks how far the history has been told. An action is told once, with the consequences
// it has at that moment.
void GameReport::Update() {
    const auto& actions = m_Running.GetGame().GetGameHistory().Actions();
    for (; m_NumTold < actions.size(); ++m_NumTold)
        Tell(*actions[m_NumTold], 0);
}

// State changes and ends of turns print no line of their own, but their consequences are still
// told, one level deeper. A start of turn resets the depth, so what follows from it is indented by
// four spaces wherever it was nested.
void GameReport::Tell(const GameAction& action, int depth) {
    if (action.Type() == ActionStartTurn::TYPE_ID) {
        TellTurn(action);
        depth = 0;
    } else if (action.Type() != ActionSetPlayerState::TYPE_ID && action.Type() != ActionEndTurn::TYPE_ID) {
        const auto pick = GetPick(action, m_Running.GetContext());
        // Tiles keep the action's own text; other picks get a short sentence.
        std::string text = pick && pick->group != "Tiles"
            ? "Player " + action.PlayerId() + " picks " + pick->entry
            : action.ToString();
        // The longer form goes first: replacing the bare id first would leave the word "Player" in
        // front of the name.
        for (const GamePlayer& player : m_Running.GetGame().Players()) {
            text = Engine::Text::Replace(text, "Player " + player.PlayerId(), player.PlayerName());
            text = Engine::Text::Replace(text, player.PlayerId(), player.PlayerName());
        }
        m_Out << std::string(static_cast<std::size_t>(2 * depth + 2), ' ') << text << '\n';
    }
    for (const auto& consequence : action.Consequences())
        Tell(*consequence, depth + 1);
}

// The values are the player's at the time of telling, not stored in the action, so Update should
// be called often.
void GameReport::TellTurn(const GameAction& action) {
    const Game& game = m_Running.GetGame();
    const GamePlayer& player = *game.GetGamePlayerFromId(action.PlayerId());
    const Job* job = m_Running.GetContext().GetDataStore().GetThemeableAssetMetadata<Job>(player.JobId());
    m_Out << Engine::Format("\nRound {0}: {1} at {2}, {3}, money {4}, loans {5}, {6}\n", game.Rounds(),
        player.PlayerName(), player.CurrentBoardLocation().ToString(),
        job                      ? job->JobName
            : player.IsRetired() ? "retired"
                                 : "no job",
        player.Money(), player.NumLoans(), player.AttributesString());
}

void GameReport::Finish() {
    m_Out << '\n';
    for (const GamePlayer& player : m_Running.GetGame().Players()) {
        m_Out << player.PlayerName() << ": " << player.VerboseCalculcateFinalScore(m_Running.GetContext())
              << '\n';
    }
}
