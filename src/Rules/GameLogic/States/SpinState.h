#pragma once
#include "Rules/GameLogic/States/PlayerState.h"
#include <string>

namespace VRN2 {

/// Makes the game action for a spin's result, 1 to 10.
using SpinAction = std::shared_ptr<GameAction> (*)(GameContext& gc, const std::string& playerId, int result);

/// A computer player spins: the spinner turns by itself, for all to see.
class ASpinState : public PlayerState {
public:
    ASpinState(EState type, int playerIndex, SpinAction action)
        : PlayerState(type, playerIndex), m_Action(action) {}

    void Enter(GameContext& gc) override;
    bool Update(GameContext& gc) override;

private:
    SpinAction m_Action;
};

/// A person spins.
class HSpinState : public HPlayerState {
public:
    HSpinState(EState type, int playerIndex, SpinAction action)
        : HPlayerState(type, playerIndex), m_Action(action) {}

    void Enter(GameContext& gc) override;
    bool Update(GameContext& gc) override;
    void Exit(GameContext& gc) override;

private:
    SpinAction m_Action;
};

}
