/*
 * Declares two pairs of actions, one for the roads of a fork and one for jobs. The first of each
 * pair holds the offer and the second is created with the id of what was picked. Ids, lucky
 * numbers and the reason are the described data; the ForkChoice and Job pointers are filled in by
 * Do and are not owned. ActionPickJob reads the jobs and the reason back from the offer, so the
 * offer has to precede it.
 */
#pragma once
#include "Rules/Data/Action/CardActions.h"
#include "Rules/Data/Board/Location.h"

// Where to go and what to work as: the choice between the roads of a fork, and the choice between two jobs.

namespace VRN2 {

class ForkChoice;
class Job;

// Finds the roads that lead on from the player's section. From the start these are College and
// Career, elsewhere the connected sections of the board.
class ActionDetermineForkChoices : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_DETERMINE_FORK_CHOICES;

    ActionDetermineForkChoices() = default;
    explicit ActionDetermineForkChoices(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionDetermineForkChoices>& type);

    // Empty until Do has run. SetOrder replaces the contents, so pointers into this vector or its
    // iterators should not be kept across that call.
    const std::vector<const ForkChoice*>& Choices() const { return m_Choices; }
    const std::vector<ESection>& ChoiceIds() const { return m_ChoiceIds; }
    /// Puts the choices into the order in which the roads lie on the screen, from left to right.
    void SetOrder(GameContext& gc, std::vector<ESection> choiceIds);

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    // The source for m_Choices. Do and SetOrder look the pointers up again whenever they have
    // settled this list.
    std::vector<ESection> m_ChoiceIds;
    std::vector<const ForkChoice*> m_Choices;
};

/// Takes a road: the player stands at its beginning afterwards.
class ActionPickForkChoice : public ActionPickChoice {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_FORK_CHOICE;

    ActionPickForkChoice() = default;
    ActionPickForkChoice(std::string pid, std::string choiceId)
        : ActionPickChoice(TYPE_ID, std::move(pid), std::move(choiceId)) {}
    static void Describe(Engine::TypeBuilder<ActionPickForkChoice>& type);

    // Null before Do, or when the content lacks the chosen road; the player is not moved in that
    // case.
    const ForkChoice* Fork() const { return m_Choice; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    // Adds what follows from the road without moving the player, which Do does afterwards.
    void Take(GameContext& gc, ESection section);

    const ForkChoice* m_Choice = nullptr;
};

/// Draws two jobs, each with a lucky number that nobody has.
class ActionDetermineJobChoices : public GameAction {
public:
    // The order matters: ActionPickJob treats everything up to MasterFork as a stop on the way,
    // after which the player spins on. A new reason has to be placed on the right side of that
    // border.
    enum class EReason : std::int32_t { CareerStart, CollegeStop, MasterFork, BoardSpace, ActionCard };
    static constexpr const char* TYPE_ID = ActionId::ACTION_DETERMINE_JOB_CHOICES;

    ActionDetermineJobChoices() = default;
    ActionDetermineJobChoices(std::string pid, EReason reason)
        : GameAction(TYPE_ID, std::move(pid)), m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionDetermineJobChoices>& type);

    const std::array<const Job*, 2>& Jobs() const { return m_Jobs; }
    // Shares its indices with Jobs: the first number belongs to the first job.
    const std::array<std::int32_t, 2>& LuckyNumbers() const { return m_LuckyNumbers; }
    EReason Reason() const { return m_Reason; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    // Both are empty if there was no job to offer. An id may name a job that has been replaced
    // since, so m_Jobs can hold a job with a different id.
    std::array<std::string, 2> m_JobIds;
    std::array<std::int32_t, 2> m_LuckyNumbers{};
    EReason m_Reason = EReason::CareerStart;
    std::array<const Job*, 2> m_Jobs{};
};

// Gives the player the picked job and its lucky number. Do throws if the history has no job offer.
class ActionPickJob : public ActionPickChoice {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_JOB;

    ActionPickJob() = default;
    ActionPickJob(std::string pid, std::string choiceId, int choiceIdx)
        : ActionPickChoice(TYPE_ID, std::move(pid), std::move(choiceId)), m_ChoiceIdx(choiceIdx) {}
    static void Describe(Engine::TypeBuilder<ActionPickJob>& type);

    int ChoiceIdx() const { return m_ChoiceIdx; }
    // One of the two offered jobs, or null if none matched. Its id can differ from Choice when it
    // was matched by salary.
    const Job* PickedJob() const { return m_Choice; }

    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    // Described along with the id, but Do finds the job by id and salary and does not read this.
    std::int32_t m_ChoiceIdx = 0;
    const Job* m_Choice = nullptr;
};

}
