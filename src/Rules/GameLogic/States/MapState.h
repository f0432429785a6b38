#pragma once
#include "Rules/GameLogic/States/PlayerState.h"

namespace VRN2 {

/// A computer player never looks at the map: where it took over from a person who did, it goes back to the
/// game.
class AMapState : public PlayerState {
public:
    using PlayerState::PlayerState;

    bool Update(GameContext& gc) override;
};

/// A person looks at the map, near or far, until a button is pressed.
class HMapState : public HPlayerState {
public:
    using HPlayerState::HPlayerState;

    void Enter(GameContext& gc) override;
    bool Update(GameContext& gc) override;
    void DisableInput(GameContext& gc) override;

private:
    enum class Event { None, MapButton, ZoomButton };

    void Press(GameContext& gc, Event event);

    Event m_Event = Event::None;
};

}
