/*
 * Lets a player choose a road at a fork and a job out of two. For each choice one action works out
 * the offer and asks for a picking state, and a second one applies the answer. Picking the career
 * road leads straight on to a job offer, while the study roads first charge tuition. Offers are
 * worked out only when triggerConsequences is true, whereas pointers, lucky numbers, board
 * location and job are set in both modes, so that a repeated run rebuilds the same state. The job
 * pick also depends on the history, where it looks for the latest offer.
 */
#include "Rules/Data/Action/ForkActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/DrawTwo.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/DeckBuilder.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Analytics/AnalyticsEvent.h"
#include "TVK/Debugging/M.h"
#include <cstdlib>
#include <stdexcept>

namespace VRN2 {

using Engine::EnumName;
using Engine::Format;

namespace {

/// A job that the content has, or has a substitute for: games are saved for longer than jobs live.
struct JobId final : TextRule {
    // Empty text passes only where no job is allowed, as in an offer that found none. Other text
    // passes if the lookup gives a job, be it the named one or its substitute.
    bool Accepts(const std::string& text, const Game&, const VRNDataStore& dataStore) const override {
        return text.empty() ? none == ENone::Allowed
                            : dataStore.GetThemeableAssetMetadata<Job>(text) != nullptr;
    }
    explicit JobId(ENone none = ENone::Refused) : none(none) {}
    ENone none;
};

}

void ActionDetermineForkChoices::Describe(Engine::TypeBuilder<ActionDetermineForkChoices>& type) {
    // Sections are numbered from 0 to NUM - 1. The list may be empty, because Do leaves it so when
    // no road leads on.
    constexpr int last = static_cast<int>(ESection::NUM) - 1;
    DescribeAction(type).WrittenField(
        "m_ChoiceIds", &ActionDetermineForkChoices::m_ChoiceIds, Length(0, last), Between(0, last));
}

std::string ActionDetermineForkChoices::ToString() const {
    std::vector<std::string> names;
    for (const ESection section : m_ChoiceIds)
        names.push_back(EnumName(section));
    return Format("Player {0} fork choices {1}", pid, Engine::Text::Join(names, ", "));
}

void ActionDetermineForkChoices::Do(GameContext& gc, bool triggerConsequences) {
    const VRNDataStore& dataStore = gc.GetDataStore();
    if (triggerConsequences) {
        // The player still stands on the old section here; ActionPickForkChoice moves them later.
        const ESection section = GetPlayer(gc).CurrentBoardLocation().section;
        const Board* board = dataStore.GetBoard(gc.GetGameData().BoardId());
        if (section == ESection::Start) {
            // The two roads from the start are fixed and do not come from the board.
            m_ChoiceIds = {ESection::College, ESection::Career};
        } else if (const Section* here = board ? board->GetSection(static_cast<int>(section)) : nullptr) {
            // Appends, and so relies on the list being empty. That holds for a new action, and
            // GameAction::Do refuses to trigger one twice.
            for (const int next : here->connected)
                m_ChoiceIds.push_back(static_cast<ESection>(next));
        }
        // Also reached when the board, or the section on it, was not found.
        if (m_ChoiceIds.empty()) {
            EndTurnBecause("no road leaves " + EnumName(section));
        } else {
            Then<ActionSetPlayerState>(pid, EState::PickForkChoiceState);
        }
    }
    // Derived from the ids in both modes, so that Choices also works after a run from stored data.
    m_Choices = dataStore.GetForkChoices(m_ChoiceIds);
    GameAction::Do(gc, triggerConsequences);
}

void ActionDetermineForkChoices::SetOrder(GameContext& gc, std::vector<ESection> choiceIds) {
    // An unchanged order returns early, so the history is not told of a change that did not
    // happen.
    if (choiceIds == m_ChoiceIds) return;
    // The ids are taken as given, so the caller has to pass the same sections in another order.
    // The pointers are then looked up again to keep both lists in step.
    m_ChoiceIds = std::move(choiceIds);
    m_Choices = gc.GetDataStore().GetForkChoices(m_ChoiceIds);
    gc.GetGameData().GetGameHistory().ActionChanged(*this);
}

void ActionPickForkChoice::Describe(Engine::TypeBuilder<ActionPickForkChoice>& type) {
    DescribeAction<ActionPickChoice>(type).WrittenField(
        "m_ChoiceId", &ActionPickForkChoice::m_ChoiceId, RecordId(EMetadataType::ForkChoice));
}

std::string ActionPickForkChoice::ToString() const {
    return Format("Picked fork choice {0}", m_ChoiceId);
}

void ActionPickForkChoice::Do(GameContext& gc, bool triggerConsequences) {
    m_Choice = gc.GetDataStore().GetMetadata<ForkChoice>(EMetadataType::ForkChoice, m_ChoiceId);
    if (m_Choice) {
        const ESection section = m_Choice->Section;
        // Only adds the consequence, which runs in GameAction::Do below. By then the player stands
        // at the start of the new road, so what follows sees the new location.
        if (triggerConsequences) Take(gc, section);
        GamePlayer& player = GetPlayer(gc);
        player.ReportSectionChosen(section);
        player.SetCurrentBoardLocation(Location(section, 0));
    } else if (triggerConsequences) {
        EndTurnBecause("the content has no road " + m_ChoiceId);
    }
    GameAction::Do(gc, triggerConsequences);
}

// Adds one consequence that fits the road: a job offer for Career, tuition for College and
// OnlineCourse, and a spin for the others.
void ActionPickForkChoice::Take(GameContext& gc, ESection section) {
    if (section == ESection::Career) {
        return Then<ActionDetermineJobChoices>(pid, ActionDetermineJobChoices::EReason::CareerStart);
    }
    if (section != ESection::College && section != ESection::OnlineCourse) {
        return Then<ActionSetPlayerState>(pid, EState::SpinToMoveState);
    }
    // Only the size of the reward counts: an entry of -100 gives a tuition of 100.
    const int tuition = std::abs(GetReward(gc, "FORK", EnumName(section)).money);
    // After paying, a college player spins to move along the road, whereas an online course leads
    // directly to graduation.
    ActionList afterwards = section == ESection::College
        ? Later<ActionSetPlayerState>(pid, EState::SpinToMoveState)
        : Later<ActionGraduate>(pid, ActionGraduate::EReason::BoardSpace);
    Then<ActionPayBank>(pid, tuition, ActionPayBank::EReason::CollegeTuition, std::move(afterwards));
}

std::unique_ptr<TVK::AnalyticsEvent> ActionPickForkChoice::CreateAnalyticsEvent(GameContext&) {
    return m_Choice ? Event("Crossroad", "Choice", EnumName(m_Choice->Section)) : nullptr;
}

void ActionDetermineJobChoices::Describe(Engine::TypeBuilder<ActionDetermineJobChoices>& type) {
    DescribeAction(type);
    type.WrittenField("m_JobIds", &ActionDetermineJobChoices::m_JobIds, JobId(ENone::Allowed));
    // Drawn numbers lie between 1 and 10; 0 is the value before a draw.
    type.WrittenField("m_LuckyNumbers", &ActionDetermineJobChoices::m_LuckyNumbers, Between(0, 10));
    type.WrittenField("m_Reason", &ActionDetermineJobChoices::m_Reason);
}

std::string ActionDetermineJobChoices::ToString() const {
    return Format("Player {0} has drawn jobs: {1} and {2}", pid, m_JobIds[0], m_JobIds[1]);
}

void ActionDetermineJobChoices::Do(GameContext& gc, bool triggerConsequences) {
    Game& game = gc.GetGameData();
    if (triggerConsequences) {
        // Collects the numbers that no player holds: with 3 and 7 taken, eight remain. DrawTwo
        // needs at least one entry, so one number must be free; if it is the only one, both jobs
        // get it.
        std::vector<std::int32_t> luckyNumbers;
        for (int number = 1; number <= 10; ++number) {
            if (!game.GetPlayerWithLuckyNumber(number)) luckyNumbers.push_back(number);
        }
        const auto [firstNumber, secondNumber] = DrawTwo(luckyNumbers);
        m_LuckyNumbers = {firstNumber, secondNumber};

        const auto deck = DeckBuilder::BuildJobDeck(gc, GetPlayer(gc), true);
        if (deck.empty()) {
            EndTurnBecause("there is no job to offer");
        } else {
            // No weights and no pairing rule are given, so any two entries may meet. A deck with
            // one job offers it twice.
            const auto [first, second] = DrawTwo(deck);
            m_JobIds = {first, second};
            Then<ActionSetPlayerState>(pid, EState::PickJobState);
        }
    }
    // Ties each number to the job found for its id, which may be a substitute. It runs in both
    // modes because ActionPickJob asks the game for the number of the picked job.
    for (std::size_t i = 0; i < m_Jobs.size(); ++i) {
        m_Jobs[i] = gc.GetDataStore().GetThemeableAssetMetadata<Job>(m_JobIds[i]);
        if (m_Jobs[i]) game.ACTION_SetLuckyNumber(*m_Jobs[i], m_LuckyNumbers[i]);
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickJob::Describe(Engine::TypeBuilder<ActionPickJob>& type) {
    DescribeAction<ActionPickChoice>(type).With(Answers(ActionDetermineJobChoices::TYPE_ID));
    type.WrittenField("m_ChoiceId", &ActionPickJob::m_ChoiceId, JobId());
    type.WrittenField("m_ChoiceIdx", &ActionPickJob::m_ChoiceIdx, ChoiceOfTwo());
}

void ActionPickJob::Do(GameContext& gc, bool triggerConsequences) {
    using EReason = ActionDetermineJobChoices::EReason;
    Game& game = gc.GetGameData();
    // The offer supplies the jobs and the reason, so it must have been made before. The latest one
    // counts, as a game can hold several.
    const auto* offer = game.GetGameHistory().FindLast<ActionDetermineJobChoices>();
    if (!offer) {
        const char* const error = "Couldn't find ActionDetermineJobChoices in history!";
        TVK::M::LogError("ActionPickJob", error);
        throw std::logic_error(error);
    }
    // Where the content has changed since, the job that is worth the same takes the place of the chosen one.
    const Job* chosen = gc.GetDataStore().GetThemeableAssetMetadata<Job>(m_ChoiceId);
    // Cleared first, so that a job which matches neither by salary nor by id leaves no choice.
    m_Choice = nullptr;
    for (const Job* job : offer->Jobs()) {
        if (job && chosen && job->Salary == chosen->Salary) m_Choice = job;
    }
    // Runs second so that an exact id beats an equal salary. If A and B both pay 50 and A was
    // picked, the first loop ends on B and this one puts A back.
    for (const Job* job : offer->Jobs()) {
        if (job && job->UniqueId == m_ChoiceId) m_Choice = job;
    }

    GamePlayer& player = GetPlayer(gc);
    // The player keeps the id that was picked, even if m_Choice is another job of the same salary.
    // The lucky number comes from the offered job, since the offer registered it there, and is 0
    // without a match.
    player.ACTION_SetJobId(m_ChoiceId);
    player.ACTION_SetLuckyNumber(m_Choice ? game.GetLuckyNumber(*m_Choice) : 0);
    if (triggerConsequences) {
        // Compares by the order of the enumerators: CareerStart, CollegeStop and MasterFork let
        // the player spin on, BoardSpace and ActionCard end the turn.
        const bool goesOn = offer->Reason() <= EReason::MasterFork;
        if (goesOn) {
            Then<ActionSetPlayerState>(pid, EState::SpinToMoveState);
        } else {
            Then<ActionEndTurn>(pid);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionPickJob::CreateAnalyticsEvent(GameContext&) {
    return m_Choice ? Event("JobChosen", "Choice", m_Choice->JobName) : nullptr;
}

}
