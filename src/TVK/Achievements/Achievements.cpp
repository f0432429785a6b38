/*
 * Counts statistics and gains achievements separately for each platform service. The static calls
 * go in turn to every handler stored by Init, and each handler works on its own copy of both
 * lists. IncrementProgress links these lists: it raises a statistic, reports milestones and gains
 * whatever has reached its maximum. Before Init there are no handlers, so the static calls have no
 * effect and the maximum is 0.
 */
#include "TVK/Achievements/Achievements.h"
#include "Engine/Core/Enum.h"
#include <algorithm>

namespace TVK {

namespace {

// A local static is created at first use, so it is ready even if another file's static objects
// call in early.
std::vector<std::shared_ptr<Achievements>>& Handlers() {
    static std::vector<std::shared_ptr<Achievements>> handlers;
    return handlers;
}

// The field is a pointer to a member, so one search serves ids and statistic ids alike. It returns
// the first match as a pointer into the list, which stays valid only until the list is changed.
template <class List, class Field>
auto* FindBy(List& list, Field field, std::string_view id) {
    const auto found =
        std::find_if(list.begin(), list.end(), [&](const auto& entry) { return entry.*field == id; });
    return found != list.end() ? &*found : nullptr;
}

}

void Achievements::Init(const std::vector<Achievement>& achievements,
    const std::vector<AchievementStat>& achievementStats,
    std::vector<std::shared_ptr<Achievements>> achievementHandlers) {
    // Replaces the handlers of an earlier Init. None of the new ones may be null, as they are
    // called without a check.
    Handlers() = std::move(achievementHandlers);
    for (const auto& handler : Handlers())
        handler->Begin(achievements, achievementStats);
}

void Achievements::GainAchievement(std::string_view achievementId) {
    for (const auto& handler : Handlers())
        handler->Gain(achievementId);
}
void Achievements::ResetAchievementStatProgress(std::string_view achievementStatId) {
    for (const auto& handler : Handlers())
        handler->ResetProgress(achievementStatId);
}
void Achievements::IncrementAchievementStatProgress(std::string_view achievementStatId, int increment) {
    for (const auto& handler : Handlers())
        handler->IncrementProgress(achievementStatId, increment);
}

int Achievements::GetAchievementMaxValue(std::string_view achievementId) {
    const Achievement* const achievement =
        Handlers().empty() ? nullptr : Handlers().front()->GetAchievement(achievementId);
    return achievement ? achievement->MaxValue : 0;
}

void Achievements::Begin(
    std::vector<Achievement> achievements, std::vector<AchievementStat> achievementStats) {
    // Pointers that GetAchievement or GetAchievementStat gave out before are invalid after this.
    m_Achievements = std::move(achievements);
    m_AchievementStats = std::move(achievementStats);
}

void Achievements::Gain(std::string_view achievementId) {
    if (Achievement* const achievement = GetAchievement(achievementId)) {
        achievement->Achieved = true;
    } else {
        Engine::LogError("Achievement " + std::string(achievementId) + " unknown");
    }
}

void Achievements::ResetProgress(std::string_view achievementStatId) {
    // Only the count goes back to 0; achievements already gained keep their flag.
    if (AchievementStat* const stat = GetAchievementStat(achievementStatId)) stat->Progress = 0;
}

void Achievements::IncrementProgress(std::string_view achievementStatId, int increment) {
    AchievementStat* const stat = GetAchievementStat(achievementStatId);
    if (!stat) {
        Engine::LogError("AchievementStat " + std::string(achievementStatId) + " unknown");
        return;
    }
    const int before = stat->Progress;
    const int now = stat->Progress += increment;
    for (const Achievement& achievement : m_Achievements) {
        if (achievement.StatId != achievementStatId) continue;
        const int step = achievement.MilestoneStep;
        // Integer division counts the multiples reached so far. With a step of 10, going from 8 to
        // 23 compares 0 with 2 and gives one report, though 10 and 20 were both passed. The test
        // for a positive step also prevents a division by zero.
        if (step > 0 && before / step < now / step)
            NotifyAchievementStatProgress(achievement.Id, now, achievement.MaxValue);
        // Achieved isn't looked at, so an override of Gain must cope with repeated calls for the
        // same id.
        if (now >= achievement.MaxValue) Gain(achievement.Id);
    }
}

Achievement* Achievements::GetAchievement(std::string_view achievementId) {
    return FindBy(m_Achievements, &Achievement::Id, achievementId);
}
// Several achievements may share a statistic; this gives the first in the list, while
// IncrementProgress goes through them all.
Achievement* Achievements::GetAchievementForStat(std::string_view statId) {
    return FindBy(m_Achievements, &Achievement::StatId, statId);
}
AchievementStat* Achievements::GetAchievementStat(std::string_view achievementStatId) {
    return FindBy(m_AchievementStats, &AchievementStat::Id, achievementStatId);
}

// An achievement with an empty platform list is available nowhere.
bool Achievements::IsAvailableOnPlatform(const Achievement& achievement) {
    const Engine::DevicePlatform here = Engine::Device::Info().Platform();
    const auto& platforms = achievement.Platforms;
    if (std::find(platforms.begin(), platforms.end(), here) != platforms.end()) return true;
    Engine::LogInfo(Engine::Format("Achievements: achievement {0} is not available on platform {1}",
        achievement.Id, Engine::EnumName(here)));
    return false;
}

}
