#pragma once
#include "Rules/Data/Action/ActionId.h"
#include "Rules/Data/Action/DescribeAction.h"

// Attribute points, and the token of each attribute, which whoever has most points of it holds.

namespace VRN2 {

class Peg;

/// Adds points; whatever else gives some makes one of these. Where a token moves, the player collects it
/// first.
class ActionGainAttribute : public InterruptibleAction {
public:
    enum class EReason : std::int32_t {
        ActionCardCollect,
        ActionCardInvest,
        ExpandFamily,
        BuyHouse,
        JobSpace,
        MiniGame,
        Marriage,
        Graduation,
        BucketListCard
    };
    static constexpr const char* TYPE_ID = ActionId::ACTION_GAIN_ATTRIBUTE;

    ActionGainAttribute() = default;
    ActionGainAttribute(
        std::string pid, const AttributePoints& points, EReason reason, ActionList delayedConsequences)
        : InterruptibleAction(TYPE_ID, std::move(pid), std::move(delayedConsequences)),
          m_AttributePoints(points), m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionGainAttribute>& type);

    const AttributePoints& GetAttributePoints() const { return m_AttributePoints; }
    EAttribute Attribute() const; ///< the first one with points
    EReason Reason() const { return m_Reason; }
    bool WonToken() const { return m_WonToken; }
    /// A new family member that takes its seat once the points are counted; never stored.
    const std::shared_ptr<const Peg>& NewFamilyMember() const { return m_NewFamilyMember; }
    void SetNewFamilyMember(std::shared_ptr<const Peg> peg) { m_NewFamilyMember = std::move(peg); }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    void RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler) override;

private:
    AttributePoints m_AttributePoints{};
    std::int32_t m_Amount = 0; ///< stands in saved games, and is never used
    EReason m_Reason = EReason::ActionCardCollect;
    bool m_WonToken = false;
    std::shared_ptr<const Peg> m_NewFamilyMember;
};

/// A card that gives points.
class ActionCollectAttribute : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_COLLECT_ATTRIBUTE;

    ActionCollectAttribute() = default;
    ActionCollectAttribute(std::string pid, EAttribute attribute)
        : GameAction(TYPE_ID, std::move(pid)), m_Attribute(attribute) {}
    static void Describe(Engine::TypeBuilder<ActionCollectAttribute>& type);

    EAttribute Attribute() const { return m_Attribute; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    EAttribute m_Attribute = EAttribute::Happiness;
};

/// Buys points.
class ActionInvestAttribute : public GameAction {
public:
    enum class EReason : std::int32_t { College, OnlineCourse, ActionCard };
    static constexpr const char* TYPE_ID = ActionId::ACTION_INVEST_ATTRIBUTE;

    ActionInvestAttribute() = default;
    ActionInvestAttribute(std::string pid, EAttribute attribute, EReason reason)
        : GameAction(TYPE_ID, std::move(pid)), m_Attribute(attribute), m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionInvestAttribute>& type);

    EAttribute Attribute() const { return m_Attribute; }
    EReason Reason() const { return m_Reason; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    EAttribute m_Attribute = EAttribute::Happiness;
    EReason m_Reason = EReason::College;
};

/// The player has taken a token that moved; the turn goes on with what the gain held back.
class ActionCollectBonusToken : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_COLLECT_BONUS_TOKEN;

    ActionCollectBonusToken() = default;
    ActionCollectBonusToken(std::string pid, EAttribute attribute)
        : GameAction(TYPE_ID, std::move(pid)), m_Attribute(attribute) {}
    static void Describe(Engine::TypeBuilder<ActionCollectBonusToken>& type);

    EAttribute Attribute() const { return m_Attribute; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    EAttribute m_Attribute = EAttribute::Happiness;
};

}
