#pragma once
#include "Rules/Data/GameHistory.h"
#include "Rules/GameLogic/GameLogic.h"
#include "Rules/GameLogic/Surroundings.h"

// Ways to bring a game back from its history: every action is applied again, and nothing is drawn anew.

namespace VRN2 {

/// Repeats a whole history at once, without presentation.
class LoadDataGameLogic : public GameLogic {
public:
    void StartGame(GameContext& gameContext) override;
    /// Only writes the action down.
    EActionErrorCode GameActionReceived(
        GameContext& gameContext, std::shared_ptr<GameAction> action, bool replicate) override;
    void EndGame(GameContext& gameContext) override;
};

/// Restores a game for players who watch. It stands in for the turn engine until all is repeated. With quick
/// load, only the turn in which the game was left is presented.
class ReplayGameLogic : public GameLogic {
public:
    explicit ReplayGameLogic(GameLogic& originalGameLogic) : m_OriginalGameLogic(&originalGameLogic) {}

    void StartGame(GameContext& gameContext) override;
    /// The action is repeated after all others.
    EActionErrorCode GameActionReceived(
        GameContext& gameContext, std::shared_ptr<GameAction> action, bool replicate) override;
    void Update(GameContext& gameContext) override;
    void EndGame(GameContext& gameContext) override;
    using GameLogic::SetPlayerLogic;
    void SetPlayerLogic(
        GameContext& gameContext, std::string_view playerId, EPlayerType newPlayerType) override;

private:
    void CreateFeedback(IFeedbackController& feedback, const std::shared_ptr<GameAction>& action);
    void StartAgain(GameContext& gameContext);
    void HandBack(GameContext& gameContext);

    GameLogic* m_OriginalGameLogic;
    GameHistory m_ReplayHistory;
    int m_CurrentReplayAction = -1;
    const ActionStartTurn* m_QuickLoadLastStartTurn = nullptr; ///< lives in the history
    bool m_QuickLoad = true;
    bool m_Skip = true;            ///< presentations run as fast as they can
    bool m_CreateFeedback = false; ///< from here on, actions are presented
    int m_CreateFeedbackAsOfAction = GameAction::DEFAULT_ACTION_ID;
    int m_ResumeFeedbackAsOfAction =
        GameAction::DEFAULT_ACTION_ID; ///< from here on they aren't skipped any more
};

}
