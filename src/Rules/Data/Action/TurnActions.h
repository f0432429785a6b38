#pragma once
#include "Rules/Data/Action/ActionId.h"
#include "Rules/Data/Action/DescribeAction.h"

// The flow of a game from its first turn to its end.

namespace VRN2 {

class Game;

/// Starts the game: draws who begins, pays the starting capital and starts the first turn. The first action
/// of a game is made without code and, on one device, without player.
class ActionDetermineOrderOfPlay : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_DETERMINE_ORDER_OF_PLAY;

    ActionDetermineOrderOfPlay() = default;
    explicit ActionDetermineOrderOfPlay(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionDetermineOrderOfPlay>& type);

    const std::vector<std::int32_t>& OrderOfPlay() const { return m_OrderOfPlay; } ///< indexes of players
    /// For the one that starts an online game: it carries the id of the device's user.
    void SetPlayerId(std::string playerId) { pid = std::move(playerId); }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::vector<std::int32_t> m_OrderOfPlay;
};

/// Begins a player's turn with what the player does first: choose a road, spin, or take a loan.
class ActionStartTurn : public InterruptibleAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_START_TURN;

    ActionStartTurn() = default;
    explicit ActionStartTurn(std::string pid) : InterruptibleAction(TYPE_ID, std::move(pid), {}) {}
    static void Describe(Engine::TypeBuilder<ActionStartTurn>& type) {
        DescribeAction<InterruptibleAction>(type);
    }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
};

/// Puts a player into a turn state. Nearly every other kind of action ends in one of these.
class ActionSetPlayerState : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_SET_PLAYER_STATE;

    ActionSetPlayerState() = default;
    ActionSetPlayerState(std::string pid, EState state)
        : GameAction(TYPE_ID, std::move(pid)), m_State(state) {}
    static void Describe(Engine::TypeBuilder<ActionSetPlayerState>& type);

    EState State() const { return m_State; }
    static bool ShouldShowMapButton(EState state);

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    EState m_State = EState::SpinToMoveState;
};

/// Passes the turn on, or ends the game once everybody has retired.
class ActionEndTurn : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_END_TURN;

    ActionEndTurn() = default;
    explicit ActionEndTurn(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionEndTurn>& type) { DescribeAction(type); }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
};

/// Counts the final scores and ends the game.
class ActionEndGame : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_END_GAME;

    ActionEndGame() = default;
    explicit ActionEndGame(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionEndGame>& type) { DescribeAction(type); }

    /// The first player with the highest final score; empty where nobody has more than 0.
    static std::string GetWinnerId(const Game& game);

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    /// Every player's own progress counts, not only that of whoever ended the game.
    void RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler) override;
};

}
