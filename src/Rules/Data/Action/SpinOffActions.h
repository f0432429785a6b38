#pragma once
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/MoveActions.h"

// Spin-offs: several players spin in turn and are ranked. Those who share the first place spin again. All
// players together win money one after another; of two opponents the loser pays.

namespace VRN2 {

/// Challenges another player.
class ActionPickOpponent : public GameAction {
public:
    static constexpr const char* TYPE_ID = "PO";

    ActionPickOpponent() = default;
    ActionPickOpponent(std::string pid, std::string opponentId)
        : GameAction(TYPE_ID, std::move(pid)), m_OpponentId(std::move(opponentId)) {}
    static void Describe(Engine::TypeBuilder<ActionPickOpponent>& type);

    const std::string& OpponentId() const { return m_OpponentId; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::string m_OpponentId;
};

class ActionMultiplePlayersSpinStart : public GameAction {
public:
    /// Players with equal results share a position; 0 is the first.
    struct FinalResult {
        std::int32_t position = 0;
        std::string playerId;

        static void Describe(Engine::TypeBuilder<FinalResult>& type);
        bool operator==(const FinalResult&) const = default;
    };
    using Results = std::vector<FinalResult>; ///< best first

    static constexpr const char* TYPE_ID = ActionId::ACTION_MULTIPLE_PLAYERS_SPIN_START;

    ActionMultiplePlayersSpinStart() = default;
    ActionMultiplePlayersSpinStart(std::string pid, std::vector<std::string> playersToSpin)
        : GameAction(TYPE_ID, std::move(pid)), m_PlayersToSpin(std::move(playersToSpin)) {}
    /// Again, for those who are not placed yet.
    ActionMultiplePlayersSpinStart(
        std::string pid, std::vector<std::string> playersToSpin, Results currentResults)
        : GameAction(TYPE_ID, std::move(pid)), m_PlayersToSpin(std::move(playersToSpin)),
          m_FinalResults(std::move(currentResults)), m_IsRespin(true) {}
    static void Describe(Engine::TypeBuilder<ActionMultiplePlayersSpinStart>& type);

    const std::vector<std::string>& PlayersToSpin() const { return m_PlayersToSpin; } ///< in this order
    const Results& GetResults() const { return m_FinalResults; }
    void SetResults(GameContext& gc, Results results);
    bool IsRespin() const { return m_IsRespin; }
    std::vector<std::string> GetAllPlayersIds() const;

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::vector<std::string> m_PlayersToSpin;
    Results m_FinalResults;
    bool m_IsRespin = false;
};

/// One player's spin. The last one ranks them all.
class ActionMultiplePlayersSpinResult : public ActionSpin {
public:
    using Results = ActionMultiplePlayersSpinStart::Results;
    static constexpr const char* TYPE_ID = ActionId::ACTION_MULTIPLE_PLAYERS_SPIN_RESULT;

    ActionMultiplePlayersSpinResult() = default;
    ActionMultiplePlayersSpinResult(std::string pid, int startActionId, int result)
        : ActionSpin(TYPE_ID, std::move(pid), result), m_StartActionId(startActionId) {}
    static void Describe(Engine::TypeBuilder<ActionMultiplePlayersSpinResult>& type);

    const std::string& NextPlayerId() const { return m_NextPlayerId; } ///< empty once all have spun
    int NumberWinners() const { return m_NumWinners; }                 ///< 0 until all have spun
    const Results& FinalResults() const { return m_FinalResults; }
    const std::vector<int>& Rewards() const { return m_Rewards; } ///< in the order of the results

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    using Spins = std::vector<const ActionMultiplePlayersSpinResult*>; ///< highest result first

    void Rank(const Spins& spins, const ActionMultiplePlayersSpinStart& start);
    void Reward(GameContext& gc, const ActionMultiplePlayersSpinStart& start, bool triggerConsequences);

    std::int32_t m_StartActionId = -1;
    std::string m_NextPlayerId;
    int m_NumWinners = 0;
    Results m_FinalResults;
    std::vector<int> m_Rewards;
};

/// Starts a chain in which players collect money one after another; those who get none are left out.
class ActionPlayersCollectStart : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PLAYERS_COLLECT_START;

    ActionPlayersCollectStart() = default;
    ActionPlayersCollectStart(std::string playerId, const std::vector<std::string>& playersToCollect,
        const std::vector<std::int32_t>& pointsToCollect, ActionCollectBank::EReason reason);
    static void Describe(Engine::TypeBuilder<ActionPlayersCollectStart>& type);

    const std::vector<std::string>& PlayersToCollect() const { return m_PlayersToCollect; }
    const std::vector<std::int32_t>& PointsToCollect() const { return m_PointsToCollect; }

    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::vector<std::string> m_PlayersToCollect;
    std::vector<std::int32_t> m_PointsToCollect;
    ActionCollectBank::EReason m_Reason = ActionCollectBank::EReason::StartingCapital;
};

/// One player of the chain; the next one follows from it.
class ActionPlayersCollect : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PLAYERS_COLLECT;

    ActionPlayersCollect() = default;
    ActionPlayersCollect(std::string pid, int points, ActionCollectBank::EReason reason)
        : GameAction(TYPE_ID, std::move(pid)), m_Points(points), m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionPlayersCollect>& type);

    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::int32_t m_Points = 0;
    ActionCollectBank::EReason m_Reason = ActionCollectBank::EReason::StartingCapital;
};

}
