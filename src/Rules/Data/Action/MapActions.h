/*
 * Carries a player's turn into the map and back out. The opening action remembers the state it
 * left, zooming switches between the two map states, and the returning action finds the remembered
 * state through the game history. That history links the two ends of the detour, as neither action
 * refers to the other.
 */
#pragma once
#include "Rules/Data/Action/ActionId.h"
#include "Rules/Data/Action/DescribeAction.h"

// A look at the map during one's turn. The turn goes on afterwards where it was left.

namespace VRN2 {

class ActionViewMap : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_VIEW_MAP;

    ActionViewMap() = default;
    explicit ActionViewMap(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionViewMap>& type);

    EState PreviousState() const { return m_PreviousState; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    // Filled by Do; a newly built action holds the default until then.
    EState m_PreviousState = EState::SpinToMoveState;
};

// Adds no field: the way back stays with the earlier ActionViewMap, so zooming in and out does not
// disturb it.
class ActionMapZoom : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_MAP_ZOOM;

    ActionMapZoom() = default;
    explicit ActionMapZoom(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionMapZoom>& type) { DescribeAction(type); }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
};

class ActionMapUnzoom : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_MAP_UNZOOM;

    ActionMapUnzoom() = default;
    explicit ActionMapUnzoom(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionMapUnzoom>& type) { DescribeAction(type); }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
};

class ActionReturnFromMap : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_RETURN_FROM_MAP;

    ActionReturnFromMap() = default;
    explicit ActionReturnFromMap(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionReturnFromMap>& type) { DescribeAction(type); }

    // Settled by Do, even when no consequences are triggered.
    EState TargetState() const { return m_TargetState; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    // Stays as it is when the history holds no ActionViewMap, or when the last one was opened from
    // a map state.
    EState m_TargetState = EState::SpinToMoveState;
};

}
