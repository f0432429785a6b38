/*
 * Carries out gains of attribute points and the moves of tokens they cause. Collecting and
 * investing look up a reward and queue a gain, which holds back the actions that should follow it.
 * If no token moves, the gain releases them itself; otherwise the player is sent to collect the
 * token, and that action releases them. Without triggerConsequences, points and tokens still
 * change but nothing is queued.
 */
#include "Rules/Data/Action/AttributeActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Scores.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Analytics/AnalyticsEvent.h"
#include <cstdlib>

namespace VRN2 {

using Engine::EnumName;
using Engine::Format;

namespace {

// For fields that must name an actual attribute, as the last valid index is one below the count.
Between RealAttribute() {
    return {0, NUM_ATTRIBUTES - 1};
}

}

// Whether a token was won and the new family member are not described here; Do works out the
// former afresh.
void ActionGainAttribute::Describe(Engine::TypeBuilder<ActionGainAttribute>& type) {
    DescribeAction<InterruptibleAction>(type);
    type.WrittenField("m_AttributePoints", &ActionGainAttribute::m_AttributePoints, Points());
    type.WrittenField("m_Amount", &ActionGainAttribute::m_Amount);
    type.WrittenField("m_Reason", &ActionGainAttribute::m_Reason);
}

EAttribute ActionGainAttribute::Attribute() const {
    // Wraps the points in a temporary Reward to use its rule for picking one attribute.
    return Reward{0, m_AttributePoints}.GetAttribute();
}

std::string ActionGainAttribute::ToString() const {
    return Format("Gaining attribute points {0},{1},{2}, reason: {3}", m_AttributePoints[0],
        m_AttributePoints[1], m_AttributePoints[2], EnumName(m_Reason));
}

void ActionGainAttribute::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    player.ACTION_AddAttributePoints(m_AttributePoints);
    // Has to come after the points are added, since the holder of a token depends on them.
    m_WonToken = gc.GetGameData().ACTION_ResolveAttributeToken();
    if (m_WonToken) {
        for (std::size_t i = 0; i < m_AttributePoints.size(); ++i) {
            // The index doubles as the EAttribute value, so both must keep the same order. Points
            // of {0, 2, 0} report index 1 alone.
            if (m_AttributePoints[i] > 0) player.ReportTokenCollected(static_cast<EAttribute>(i));
        }
        if (triggerConsequences) Then<ActionSetPlayerState>(pid, EState::CollectBonusTokenState);
    } else if (triggerConsequences) {
        // Adds copies, so this action keeps its own list.
        AddCopiesOf(m_DelayedConsequences);
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionGainAttribute::RegisterAccomplishmentProgress(
    GameContext& gc, IRegisterAccomplishmentProgress& handler) {
    IncrementAccomplishmentProgressForAttributePoints(gc, handler, m_AttributePoints);
}

void ActionCollectAttribute::Describe(Engine::TypeBuilder<ActionCollectAttribute>& type) {
    DescribeAction(type).WrittenField("m_Attribute", &ActionCollectAttribute::m_Attribute, RealAttribute());
}

std::string ActionCollectAttribute::ToString() const {
    return Format("Player {0} collects attribute {1}", pid, EnumName(m_Attribute));
}

void ActionCollectAttribute::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        const Reward reward = GetReward(gc, "ActionCard", "Collect" + EnumName(m_Attribute));
        // The end of the turn is handed to the gain instead of being queued here, so that a token
        // can be collected before it.
        Then<ActionGainAttribute>(pid, reward.attributes, ActionGainAttribute::EReason::ActionCardCollect,
            Later<ActionEndTurn>(pid));
    }
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionCollectAttribute::CreateAnalyticsEvent(GameContext&) {
    return Event("ActionCardCollect", "Attribute", EnumName(m_Attribute));
}

void ActionInvestAttribute::Describe(Engine::TypeBuilder<ActionInvestAttribute>& type) {
    DescribeAction(type);
    type.WrittenField("m_Attribute", &ActionInvestAttribute::m_Attribute, RealAttribute());
    type.WrittenField("m_Reason", &ActionInvestAttribute::m_Reason);
}

std::string ActionInvestAttribute::ToString() const {
    return Format("Player {0} invests in attribute {1}", pid, EnumName(m_Attribute));
}

void ActionInvestAttribute::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        // For a card the key contains the attribute; for the other reasons it is the reason alone,
        // and the attribute plays no part in the lookup.
        const Reward reward = m_Reason == EReason::ActionCard
            ? GetReward(gc, "ActionCard", "Invest" + EnumName(m_Attribute))
            : GetReward(gc, "FORK", EnumName(m_Reason));
        // Nested from first to last: points, then payment, then the end of the turn. The absolute
        // value turns a cost listed as -50 into a payment of 50.
        Then<ActionGainAttribute>(pid, reward.attributes, ActionGainAttribute::EReason::ActionCardInvest,
            Later<ActionPayBank>(pid, std::abs(reward.money), ActionPayBank::EReason::InvestAttribute,
                Later<ActionEndTurn>(pid)));
    }
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionInvestAttribute::CreateAnalyticsEvent(GameContext&) {
    return Event("ActionCardInvest", "Attribute", EnumName(m_Attribute));
}

void ActionCollectBonusToken::Describe(Engine::TypeBuilder<ActionCollectBonusToken>& type) {
    // None is right too: a token may move for points of an earlier gain.
    DescribeAction(type).WrittenField("m_Attribute", &ActionCollectBonusToken::m_Attribute);
}

std::string ActionCollectBonusToken::ToString() const {
    return Format("Player {0} collects bonus token {1}", pid, EnumName(m_Attribute));
}

void ActionCollectBonusToken::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        // The search isn't given a player, so it relies on the latest gain in the history being
        // the one that moved this token.
        if (const auto* gain = gc.GetGameData().GetGameHistory().FindLast<ActionGainAttribute>()) {
            AddCopiesOf(gain->DelayedConsequences());
        } else {
            // With no gain to continue from, nothing would be queued and the turn would hang, so
            // it is ended with a reason.
            EndTurnBecause("no gain of points came before the token");
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

}
