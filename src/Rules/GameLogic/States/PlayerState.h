#pragma once
#include "Rules/Data/PlayerTypes.h"
#include <array>
#include <memory>

namespace VRN2 {

class GameAction;
class GameContext;
class GamePlayer;

/// One step of a player's turn. It waits for what the player does, hands the game action for it to the
/// engine, and never changes the game itself. A player has one object for each state, entered whenever the
/// state comes back.
class PlayerState {
public:
    PlayerState(EState type, int playerIndex) : m_Type(type), m_PlayerIndex(playerIndex) {}
    virtual ~PlayerState() = default;

    EState GetStateType() const { return m_Type; }

    virtual void Enter(GameContext& gc) {}
    virtual bool Update(GameContext& gc) { return true; } ///< true once the work is done
    virtual void Exit(GameContext& gc) {}

protected:
    GamePlayer& GetPlayer(GameContext& gc) const;
    static void Act(GameContext& gc, std::shared_ptr<GameAction> action);
    /// Where there is nothing that the player could do.
    void EndTurnBecause(GameContext& gc, const char* reason) const;

private:
    EState m_Type;
    int m_PlayerIndex;
};

/// The base of the states in which a person acts: the way to the map is open in most of them.
class HPlayerState : public PlayerState {
public:
    using PlayerState::PlayerState;

    void Enter(GameContext& gc) override;
    void Exit(GameContext& gc) override { DisableInput(gc); }
    virtual void DisableInput(GameContext& gc);
};

/// By EState; empty where a player has nothing to do.
using PlayerStates = std::array<std::unique_ptr<PlayerState>, static_cast<std::size_t>(EState::NumStates)>;

PlayerStates MakeHumanStates(int playerIndex);
PlayerStates MakeComputerStates(int playerIndex);

}
