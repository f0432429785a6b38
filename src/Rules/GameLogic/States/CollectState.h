#pragma once
#include "Rules/GameLogic/States/PlayerState.h"
#include <string>

namespace VRN2 {

/// Makes the game action for what the player has to take note of.
using CollectAction = std::shared_ptr<GameAction> (*)(GameContext& gc, const GamePlayer& player);

/// A computer player takes note at once.
class ACollectState : public PlayerState {
public:
    ACollectState(EState type, int playerIndex, CollectAction action)
        : PlayerState(type, playerIndex), m_MakeAction(action) {}

    bool Update(GameContext& gc) override;

private:
    CollectAction m_MakeAction;
};

/// A person takes note with a tap.
class HCollectState : public HPlayerState {
public:
    HCollectState(EState type, int playerIndex, CollectAction action)
        : HPlayerState(type, playerIndex), m_MakeAction(action) {}

    void Enter(GameContext& gc) override;
    bool Update(GameContext& gc) override { return false; } ///< the action leads to another state
    void DisableInput(GameContext& gc) override;

private:
    CollectAction m_MakeAction;
    std::shared_ptr<GameAction> m_Action; ///< for what stood there when the state was entered
};

}
