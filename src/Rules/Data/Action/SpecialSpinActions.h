#pragma once
#include "Rules/Data/Action/MoveActions.h"

// What the spinner decides besides moves: fate, retirement, and winnings or gifts by red and black.

namespace VRN2 {

/// Does what one of the tiles would ask for.
class ActionFateSpin : public ActionSpin {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_FATE_SPIN;

    ActionFateSpin() = default;
    ActionFateSpin(std::string pid, int spinResult) : ActionSpin(TYPE_ID, std::move(pid), spinResult) {}
    static void Describe(Engine::TypeBuilder<ActionFateSpin>& type) { DescribeAction<ActionSpin>(type); }

    Tile::EType GetOutcome(GameContext& gc) const;

    void Do(GameContext& gc, bool triggerConsequences) override;
};

/// A turn in retirement: money, a bucket-list card or nothing.
class ActionSpinRetirement : public ActionSpin {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_SPIN_RETIREMENT;

    ActionSpinRetirement() = default;
    ActionSpinRetirement(std::string pid, int spinResult) : ActionSpin(TYPE_ID, std::move(pid), spinResult) {}
    static void Describe(Engine::TypeBuilder<ActionSpinRetirement>& type) {
        DescribeAction<ActionSpin>(type);
    }

    /// "Collect", "BucketListCard" or "EndTurn".
    std::string GetOutcome(GameContext& gc) const;

    void Do(GameContext& gc, bool triggerConsequences) override;
};

/// Announces a red/black spin, and what it is for.
class ActionSpinToWin : public GameAction {
public:
    enum class EReason : std::int32_t { ActionCard, Marriage };
    static constexpr const char* TYPE_ID = ActionId::ACTION_SPIN_TO_WIN;

    ActionSpinToWin() = default;
    ActionSpinToWin(std::string pid, EReason reason)
        : GameAction(TYPE_ID, std::move(pid)), m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionSpinToWin>& type);

    EReason Reason() const { return m_Reason; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    EReason m_Reason = EReason::ActionCard;
};

/// Pays the winnings of a card, or lets the guests pay their wedding gifts.
class ActionSpinRedBlack : public ActionSpin {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_SPIN_RED_BLACK;

    ActionSpinRedBlack() = default;
    ActionSpinRedBlack(std::string pid, int spinResult) : ActionSpin(TYPE_ID, std::move(pid), spinResult) {}
    static void Describe(Engine::TypeBuilder<ActionSpinRedBlack>& type);

    ActionSpinToWin::EReason Reason() const { return m_Reason; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    void CollectGifts(GameContext& gc);

    ActionSpinToWin::EReason m_Reason = ActionSpinToWin::EReason::ActionCard;
};

}
