/*
 * Declares the recorded choices and events that move a player through education, work, family and
 * retirement. Each action keeps its decision in private members that Describe lists for the
 * record, and readers get them through const accessors. Do applies the decision to the player and,
 * on the deciding device, adds what follows. Results that Do works out, such as the new peg or the
 * retirement bonus, are meaningful only after it has run.
 */
#pragma once
#include "Rules/Data/Action/ActionId.h"
#include "Rules/Data/Action/DescribeAction.h"

// The milestones of a life: education, work, marriage, family, retirement.

namespace VRN2 {

// A declaration is enough for the shared_ptr member, which takes its deleter where the peg is
// made.
class Peg;

// Raise is applied at once and ends the turn, while NewJob leads on to a draw of jobs.
enum class EJobUpgrade : std::int32_t { Raise, NewJob };

class ActionGraduate : public GameAction {
public:
    // The names of the two card reasons also serve as keys for their rewards, so renaming one
    // means changing the content too.
    enum class EReason : std::int32_t { CollegeSecondChance, MasterSecondChance, BoardSpace };
    static constexpr const char* TYPE_ID = ActionId::ACTION_GRADUATE;

    // Leaves the type at the base's "NA"; the constructor below is the one that sets
    // ACTION_GRADUATE.
    ActionGraduate() = default;
    ActionGraduate(std::string pid, EReason reason) : GameAction(TYPE_ID, std::move(pid)), m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionGraduate>& type);

    EReason Reason() const { return m_Reason; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    EReason m_Reason = EReason::CollegeSecondChance;
};

// Gives the reward of the job space for either choice, then ends the turn or draws new jobs.
class ActionPickJobOrRaise : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_JOB_OR_RAISE;

    ActionPickJobOrRaise() = default;
    ActionPickJobOrRaise(std::string pid, int choiceIdx, EJobUpgrade choice)
        : GameAction(TYPE_ID, std::move(pid)), m_Choice(choice), m_ChoiceIdx(choiceIdx) {}
    static void Describe(Engine::TypeBuilder<ActionPickJobOrRaise>& type);

    EJobUpgrade Choice() const { return m_Choice; }
    int ChoiceIdx() const { return m_ChoiceIdx; }

    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    EJobUpgrade m_Choice = EJobUpgrade::Raise;
    // Kept for readers of the record; Do goes by m_Choice alone.
    std::int32_t m_ChoiceIdx = 0;
};

/// Marries. The guests' gifts are spun for afterwards.
class ActionPickSpouse : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_SPOUSE;

    ActionPickSpouse() = default;
    ActionPickSpouse(std::string pid, EGender choice)
        : GameAction(TYPE_ID, std::move(pid)), m_Choice(choice) {}
    static void Describe(Engine::TypeBuilder<ActionPickSpouse>& type);

    EGender Choice() const { return m_Choice; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    EGender m_Choice = EGender::Blue;
};

// Draws a random peg of the chosen kind and adds it to the player's family.
class ActionPickFamilyMember : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_FAMILY_MEMBER;

    ActionPickFamilyMember() = default;
    ActionPickFamilyMember(std::string pid, EFamilyMember choice)
        : GameAction(TYPE_ID, std::move(pid)), m_Choice(choice) {}
    static void Describe(Engine::TypeBuilder<ActionPickFamilyMember>& type);

    EFamilyMember Choice() const { return m_Choice; }
    // Null before Do has run and when no peg was found. The action shares ownership, so do not
    // keep the pointer beyond its life.
    const Peg* NewPeg() const { return m_Peg.get(); }

    void Do(GameContext& gc, bool triggerConsequences) override;
    void RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    EFamilyMember m_Choice = EFamilyMember::Baby;
    // Also handed to the ActionGainAttribute follow-on, so that it knows the new member.
    std::shared_ptr<Peg> m_Peg; ///< travels whole
};

/// Fixes what a player who has reached the end of the board gets: more, the earlier it is there.
class ActionDetermineRetirementBonus : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_DETERMINE_RETIREMENT_BONUS;

    ActionDetermineRetirementBonus() = default;
    explicit ActionDetermineRetirementBonus(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionDetermineRetirementBonus>& type);

    int RetirementBonus() const { return m_RetirementBonus; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    // Zero until Do has looked up the reward for the player's finishing position.
    std::int32_t m_RetirementBonus = 0;
};

// Stores how the player retires, then sends the player on to the retirement spin. After a sale at
// the end of the game, this choice comes up once no house is left.
class ActionPickRetirementOption : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_RETIREMENT_OPTION;

    ActionPickRetirementOption() = default;
    ActionPickRetirementOption(std::string pid, ERetirementState choice)
        : GameAction(TYPE_ID, std::move(pid)), m_Choice(choice) {}
    static void Describe(Engine::TypeBuilder<ActionPickRetirementOption>& type);

    ERetirementState Choice() const { return m_Choice; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    ERetirementState m_Choice = ERetirementState::Pension;
};

}
