/*
 * Applies the milestones outside the housing market: graduation, job or raise, marriage, a new
 * family member and retirement. Most of them change the player on every device, then let the
 * deciding device add a reward as ActionGainAttribute. What comes next, such as a job draw, a spin
 * or the end of the turn, is handed to that action as a delayed follow-on, so it waits until the
 * reward is through. The two retirement steps give no attributes and move the player to the next
 * state instead.
 */
#include "Rules/Data/Action/LifeActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/KnownRecord.h"
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Analytics/AnalyticsEvent.h"

namespace VRN2 {

using Engine::EnumName;
using Engine::Format;

void ActionGraduate::Describe(Engine::TypeBuilder<ActionGraduate>& type) {
    DescribeAction(type).WrittenField("m_Reason", &ActionGraduate::m_Reason);
}

std::string ActionGraduate::ToString() const {
    return Format("Player {0} is graduating - reason {1}", pid, EnumName(m_Reason));
}

void ActionGraduate::Do(GameContext& gc, bool triggerConsequences) {
    GetPlayer(gc).ACTION_Graduate();
    if (triggerConsequences) {
        using EJobReason = ActionDetermineJobChoices::EReason;
        const bool isBoardSpace = m_Reason == EReason::BoardSpace;
        // Cards look up their reward by the name of the reason, so the content needs an
        // "ActionCard" reward for each card reason. The board space has its own entry.
        const Reward reward = isBoardSpace ? GetReward(gc, "STOP", "Graduate")
                                           : GetReward(gc, "ActionCard", EnumName(m_Reason));
        // The job draw waits behind the reward. It is told whether a college stop or a card led to
        // it.
        Then<ActionGainAttribute>(pid, reward.attributes, ActionGainAttribute::EReason::Graduation,
            Later<ActionDetermineJobChoices>(
                pid, isBoardSpace ? EJobReason::CollegeStop : EJobReason::ActionCard));
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickJobOrRaise::Describe(Engine::TypeBuilder<ActionPickJobOrRaise>& type) {
    DescribeAction(type).WrittenField("m_Choice", &ActionPickJobOrRaise::m_Choice);
    type.WrittenField("m_ChoiceIdx", &ActionPickJobOrRaise::m_ChoiceIdx, ChoiceOfTwo());
}

void ActionPickJobOrRaise::Do(GameContext& gc, bool triggerConsequences) {
    const bool isRaise = m_Choice == EJobUpgrade::Raise;
    // The raise is a change to the player and so happens on every device, not just on the one that
    // decides.
    if (isRaise) GetPlayer(gc).ACTION_AddRaise();
    if (triggerConsequences) {
        // Both choices earn the same reward and differ in what follows: a raise is complete and
        // ends the turn, while a new job still has to be drawn and picked.
        ActionList afterwards = isRaise
            ? Later<ActionEndTurn>(pid)
            : Later<ActionDetermineJobChoices>(pid, ActionDetermineJobChoices::EReason::BoardSpace);
        Then<ActionGainAttribute>(pid, GetReward(gc, "TILE", "JOB").attributes,
            ActionGainAttribute::EReason::JobSpace, std::move(afterwards));
    }
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionPickJobOrRaise::CreateAnalyticsEvent(GameContext&) {
    return Event("JobTileChoice", "Choice", EnumName(m_Choice));
}

void ActionPickSpouse::Describe(Engine::TypeBuilder<ActionPickSpouse>& type) {
    DescribeAction(type).WrittenField("m_Choice", &ActionPickSpouse::m_Choice);
}

std::string ActionPickSpouse::ToString() const {
    return Format("Picked spouse {0}", EnumName(m_Choice));
}

void ActionPickSpouse::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    player.ACTION_SetSpouse(m_Choice);
    player.ACTION_SetMarried();
    if (triggerConsequences) {
        // The spin is held back until the marriage reward has been handled. The turn is not ended
        // here, since the spin comes next.
        Then<ActionGainAttribute>(pid, GetReward(gc, "STOP", "Marriage").attributes,
            ActionGainAttribute::EReason::Marriage,
            Later<ActionSpinToWin>(pid, ActionSpinToWin::EReason::Marriage));
    }
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionPickSpouse::CreateAnalyticsEvent(GameContext&) {
    return Event("SpouseChoice", "Choice", EnumName(m_Choice));
}

void ActionPickFamilyMember::Describe(Engine::TypeBuilder<ActionPickFamilyMember>& type) {
    DescribeAction(type).WrittenField("m_Choice", &ActionPickFamilyMember::m_Choice, Between(0, 1));
    // None is allowed because the draw may find no peg of the wanted type.
    type.WrittenField(
        "m_Peg", &ActionPickFamilyMember::m_Peg, KnownRecord<Peg>(EMetadataType::Peg, ENone::Allowed));
}

void ActionPickFamilyMember::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences || !m_Peg) {
        // Pet is the only choice that draws a pet; anything else draws a baby.
        const auto type = m_Choice == EFamilyMember::Pet ? Peg::EType::Pet : Peg::EType::Baby;
        const Peg* drawn = gc.GetDataStore().GetRandomPegOfType(type);
        // The action keeps its own copy of the drawn peg, which is then written into the record.
        m_Peg = drawn ? std::make_shared<Peg>(*drawn) : nullptr;
    }
    if (triggerConsequences) {
        Then<ActionGainAttribute>(pid, GetReward(gc, "TILE", "FAMILY").attributes,
            ActionGainAttribute::EReason::ExpandFamily, Later<ActionEndTurn>(pid));
    }
    // Has to come after the follow-on was added and before the base runs. It is done outside the
    // deciding branch because a replay brings its follow-ons along in the record, and they need
    // the peg as well.
    for (const auto& consequence : m_Consequences) {
        if (auto* gain = dynamic_cast<ActionGainAttribute*>(consequence.get()))
            gain->SetNewFamilyMember(m_Peg);
    }
    // Without a peg the family stays as it is, but the reward and the end of the turn still
    // follow.
    if (m_Peg) GetPlayer(gc).ACTION_ExpandFamily(*m_Peg);
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickFamilyMember::RegisterAccomplishmentProgress(
    GameContext& gc, IRegisterAccomplishmentProgress& handler) {
    IncrementAccomplishmentProgress(gc, handler, EAccomplishmentType::ExpandFamily, 1);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionPickFamilyMember::CreateAnalyticsEvent(GameContext&) {
    return Event("FamilyTileChoice", "Choice", EnumName(m_Choice));
}

void ActionDetermineRetirementBonus::Describe(Engine::TypeBuilder<ActionDetermineRetirementBonus>& type) {
    DescribeAction(type).WrittenField(
        "m_RetirementBonus", &ActionDetermineRetirementBonus::m_RetirementBonus, Amount());
}

std::string ActionDetermineRetirementBonus::ToString() const {
    return Format("determined retirement bonus for player {0}: {1}", pid, m_RetirementBonus);
}

void ActionDetermineRetirementBonus::Do(GameContext& gc, bool triggerConsequences) {
    // Counts those who finished earlier, so this player must not be among them yet. With none
    // finished the position is 1, with two it is 3.
    const int position = gc.GetGameData().GetNumPlayersFinished() + 1;
    // The position is passed where other rewards take a spin result. Every device works the bonus
    // out again and overwrites the recorded value, so all need the same count of finished players.
    m_RetirementBonus = GetReward(gc, "FORK", "End", position).money;
    if (triggerConsequences) Then<ActionSetPlayerState>(pid, EState::CollectRetirementBonusState);
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionDetermineRetirementBonus::CreateAnalyticsEvent(GameContext& gc) {
    const GamePlayer& player = GetPlayer(gc);
    auto event = std::make_unique<TVK::AnalyticsEvent>("EndTileReached");
    // The order of the attributes is fixed by index: 0 is happiness, 1 knowledge and 2 wealth. A
    // change to that order has to be repeated here.
    event->AddParameter("Happiness", player.Attributes()[0])
        .AddParameter("Knowledge", player.Attributes()[1]);
    event->AddParameter("Wealth", player.Attributes()[2]).AddParameter("Money", player.Money());
    return event;
}

void ActionPickRetirementOption::Describe(Engine::TypeBuilder<ActionPickRetirementOption>& type) {
    DescribeAction(type).WrittenField("m_Choice", &ActionPickRetirementOption::m_Choice, Between(0, 1));
}

std::string ActionPickRetirementOption::ToString() const {
    return Format("picked retirement option {0}", EnumName(m_Choice));
}

void ActionPickRetirementOption::Do(GameContext& gc, bool triggerConsequences) {
    // The choice is stored on the player on every device. Only the move to the retirement spin is
    // left to the deciding one.
    GetPlayer(gc).ACTION_SetRetirementState(gc, m_Choice);
    if (triggerConsequences) Then<ActionSetPlayerState>(pid, EState::SpinRetirementState);
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionPickRetirementOption::CreateAnalyticsEvent(GameContext&) {
    return Event("Retirement", "Choice", EnumName(m_Choice));
}

}
