/*
 * Applies the actions of a history again, in one go or spread over frames. The game starts over
 * and hands out its old history, and Repeat registers and carries out one action after the other.
 * Meanwhile the repeating engine stands in the context, and the previous one is put back at the
 * end. A refused action is passed over, whereas a failed one ends the repeat.
 */
#include "Rules/GameLogic/ReplayGameLogic.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/FieldRules.h"
#include "Rules/Data/Game.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Debugging/M.h"
#include <utility>

namespace VRN2 {

using TVK::M;

namespace {

constexpr const char* C = "ReplayGameLogic";

EActionErrorCode Ask(GameContext& gc, GameAction& action) {
    const EActionErrorCode code = action.CanDo(gc);
    if (code != EActionErrorCode::None) {
        M::LogErrorF(C, "Action '{0}' for player '{1}' can not be executed: {2}", action.Type(),
            action.PlayerId(), Engine::EnumName(code));
    }
    return code;
}

/// Histories come from files and from other devices. Failed where one is damaged: what comes after that makes
/// no sense any more, so the game goes on from there.
EActionErrorCode Repeat(GameContext& gc, const std::shared_ptr<GameAction>& action) {
    Game& game = gc.GetGameData();
    std::string fault = FindFault(*action, game, gc.GetDataStore());
    if (fault.empty()) {
        const EActionErrorCode code = Ask(gc, *action);
        if (code != EActionErrorCode::None) return code;
        game.RegisterAction(action);
        try {
            // False, so that the action repeats its stored results and consequences instead of
            // deciding anew.
            action->Do(gc, false);
            return EActionErrorCode::None;
        } catch (const std::exception& failure) {
            // Keeps the failed action out of the game's history, from which StartAgain takes its
            // next attempt.
            game.UnregisterAction(*action);
            fault = failure.what();
        }
    }
    M::LogErrorF(
        C, "The game ends before the action '{0}' #{1}: {2}", action->Type(), action->ActionId(), fault);
    return EActionErrorCode::Failed;
}

/// Finds the turn in which the game was left, or was last presented.
struct LastStartTurn final : GameHistory::IActionFilter {
    explicit LastStartTurn(int resumeAction) : pendingId(resumeAction) {}

    GameHistory::EActionFilterReturnCode Check(GameAction& action) override {
        // The search opens once the wanted id has come by, and is open from the start for the
        // default id. When resuming at #12, turn starts that are offered before #12 are passed
        // over, and #12 itself may match.
        if (action.ActionId() == pendingId) pendingId = GameAction::DEFAULT_ACTION_ID;
        const bool isFound =
            pendingId == GameAction::DEFAULT_ACTION_ID && action.Type() == ActionStartTurn::TYPE_ID;
        return isFound ? GameHistory::EActionFilterReturnCode::FOUND
                       : GameHistory::EActionFilterReturnCode::NONE;
    }

    int pendingId;
};

}

void LoadDataGameLogic::StartGame(GameContext& gc) {
    GameLogic& engine = gc.GetGameLogic();
    // From here on, actions that arrive through the context are only written down.
    gc.SetGameLogic(*this);
    const GameHistory history = gc.GetGameData().StartOver();
    for (const auto& action : history.Actions()) {
        if (Repeat(gc, action) == EActionErrorCode::Failed) break;
    }
    gc.SetGameLogic(engine);
}

EActionErrorCode LoadDataGameLogic::GameActionReceived(
    GameContext& gc, std::shared_ptr<GameAction> action, bool) {
    const EActionErrorCode code = Ask(gc, *action);
    if (code == EActionErrorCode::None) gc.GetGameData().RegisterAction(std::move(action));
    return code;
}

// Logs no analytics events, unlike GameLogic::EndGame, so a finished game isn't reported again
// when it is repeated.
void LoadDataGameLogic::EndGame(GameContext& gc) {
    gc.GetGameData().EndGame();
}

void ReplayGameLogic::StartGame(GameContext& gc) {
    Game& game = gc.GetGameData();
    Game::SaveGameMetaData& metadata = game.SaveGameMetadata();
    m_ReplayHistory = game.StartOver();
    m_QuickLoad = metadata.QuickLoad;
    m_Skip = metadata.SkipFeedback;

    PlayerLogics logics;
    for (int i = 0; const auto& original : m_OriginalGameLogic->PlayersLogic()) {
        original->Init(i++);
        logics.push_back(std::make_shared<ReplayPlayerLogic>(original));
    }
    SetPlayerLogic(gc, std::move(logics));
    gc.SetGameLogic(*this);
    m_CurrentReplayAction = 0;
    m_CreateFeedback = true;
    if (!m_QuickLoad) return;

    // The id is used up here: when StartAgain comes through a second time, the search no longer
    // waits for an action that may be gone.
    m_ResumeFeedbackAsOfAction = std::exchange(metadata.FeedbackActionId, GameAction::DEFAULT_ACTION_ID);
    LastStartTurn filter(m_ResumeFeedbackAsOfAction);
    m_QuickLoadLastStartTurn = dynamic_cast<const ActionStartTurn*>(m_ReplayHistory.FindAction(filter));
    // Without a turn start in the history, everything is presented from the first action on.
    if (m_QuickLoadLastStartTurn) {
        m_CreateFeedback = false;
        m_CreateFeedbackAsOfAction = m_QuickLoadLastStartTurn->ActionId();
    }
    if (IFeedbackController* feedback = gc.GetFeedback()) {
        feedback->AppendLoadGameStart(
            m_QuickLoadLastStartTurn ? m_QuickLoadLastStartTurn->PlayerId() : std::string());
    }
}

EActionErrorCode ReplayGameLogic::GameActionReceived(
    GameContext& gc, std::shared_ptr<GameAction> action, bool replicate) {
    M::LogF(C, "GameLogic # GameActionReceived {0} replicate: {1}", action->Type(), replicate);
    const EActionErrorCode code = Ask(gc, *action);
    if (code == EActionErrorCode::None) m_ReplayHistory.RegisterAction(std::move(action));
    return code;
}

void ReplayGameLogic::Update(GameContext& gc) {
    const int count = static_cast<int>(m_ReplayHistory.Actions().size());
    if (m_CurrentReplayAction < 0 || m_CurrentReplayAction >= count) return;
    // Without presentation the loop goes on within one frame; with it, each frame repeats one
    // action. If the turn start is the 31st of 40 actions and there is feedback, the first frame
    // repeats 31 and the next nine one each.
    do {
        // A copy of the pointer, which stays good when the list grows during Do.
        const std::shared_ptr<GameAction> action =
            m_ReplayHistory.Actions()[static_cast<std::size_t>(m_CurrentReplayAction++)];
        const EActionErrorCode code = Repeat(gc, action);
        if (code == EActionErrorCode::Failed) return StartAgain(gc);
        IFeedbackController* feedback = gc.GetFeedback();
        if (code == EActionErrorCode::None && feedback) CreateFeedback(*feedback, action);
    } while (!m_CreateFeedback && m_CurrentReplayAction < count);
    // The size is read again because actions may have been added meanwhile. If there were 10 and
    // one was added during the last, the replay goes on in the next frame.
    if (m_CurrentReplayAction >= static_cast<int>(m_ReplayHistory.Actions().size())) HandBack(gc);
}

/// With what could be repeated, so that the turn in which it ends now is presented.
void ReplayGameLogic::StartAgain(GameContext& gc) {
    if (!gc.GetGameData().GetGameHistory().Actions().empty()) return StartGame(gc);
    // The turn engine has to be back in the context before it starts a fresh game, or actions sent
    // through the context would end up in this replay.
    HandBack(gc);
    m_OriginalGameLogic->StartGame(gc);
}

void ReplayGameLogic::HandBack(GameContext& gc) {
    if (IFeedbackController* feedback = gc.GetFeedback()) {
        feedback->AppendLoadGameDone();
        // CreateFeedback reports the end of loading only once skipping is off. If that never
        // happened, or presentation never began, it is made up for here.
        if (m_Skip || !m_CreateFeedback) feedback->AppendNotifyLoadingComplete();
    }
    gc.SetGameLogic(*m_OriginalGameLogic);
    // The original logics have had no state since StartGame. The mark makes them choose one in
    // their next update.
    for (GamePlayer& player : gc.GetGameData().Players())
        player.ACTION_MarkLogicStateChanged();
}

void ReplayGameLogic::CreateFeedback(
    IFeedbackController& feedback, const std::shared_ptr<GameAction>& action) {
    if (!m_CreateFeedback && action->ActionId() == m_CreateFeedbackAsOfAction) {
        m_CreateFeedback = true;
        if (m_QuickLoad) feedback.AppendQuickLoadGameDone(m_QuickLoadLastStartTurn);
        if (!m_Skip) feedback.AppendNotifyLoadingComplete();
    }
    if (m_CreateFeedback) {
        // Skipping ends with the action at which the game was left. With a turn start at #30 and
        // that action at #34, #30 to #33 run skipped and #34 is shown normally.
        if (m_Skip && action->ActionId() == m_ResumeFeedbackAsOfAction) {
            m_Skip = false;
            feedback.AppendNotifyLoadingComplete();
        }
        feedback.AppendAction(action, m_Skip);
    }
    for (const auto& consequence : action->Consequences())
        CreateFeedback(feedback, consequence);
}

void ReplayGameLogic::EndGame(GameContext& gc) {
    gc.GetGameData().EndGame();
}

void ReplayGameLogic::SetPlayerLogic(GameContext& gc, std::string_view playerId, EPlayerType newPlayerType) {
    M::LogF(C, "Set PlayerLogic for {0} to {1}", playerId, Engine::EnumName(newPlayerType));
    m_OriginalGameLogic->SetPlayerLogic(gc, playerId, newPlayerType);
}

}
