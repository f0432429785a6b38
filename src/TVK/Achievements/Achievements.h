#pragma once
#include "Engine/Device/Device.h"
#include "TVK/Utils/TVKPlugin.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace TVK {

/// Something that a player can gain on the platform. A statistic may drive it.
struct Achievement {
    std::string Id;
    std::string DisplayName;
    std::string Description;
    std::string StatId;
    int MaxValue = 0;      ///< of the statistic, at which it is gained
    int MilestoneStep = 0; ///< each crossing of a multiple is reported; 0 for none
    bool Achieved = false;
    std::vector<Engine::DevicePlatform> Platforms; ///< on which it exists
    int PS4ID = 0;
    int XboxID = 0;
    int PS5ID = 0;
    int PlaystationTrophyGroupId = 0;
};

struct AchievementStat {
    std::string Id;
    std::string DisplayName;
    int Progress = 0;
};

/// Tells every platform service what the player has achieved. The static side is for the game; each service
/// is an object of a derived class, which inherits the counting and reports what comes of it.
class Achievements {
public:
    using TVKPlugin = Detail::LogsToChannels;

    static void Init(const std::vector<Achievement>& achievements,
        const std::vector<AchievementStat>& achievementStats,
        std::vector<std::shared_ptr<Achievements>> achievementHandlers);
    static void GainAchievement(std::string_view achievementId);
    static void ResetAchievementStatProgress(std::string_view achievementStatId);
    static void IncrementAchievementStatProgress(std::string_view achievementStatId, int increment);
    /// As the first service knows it; 0 for an unknown achievement.
    static int GetAchievementMaxValue(std::string_view achievementId);

    virtual ~Achievements() = default;

protected:
    virtual void Begin(std::vector<Achievement> achievements, std::vector<AchievementStat> achievementStats);
    /// Also called for what was gained before, whenever its statistic grows.
    virtual void Gain(std::string_view achievementId);
    virtual void ResetProgress(std::string_view achievementStatId);
    virtual void IncrementProgress(std::string_view achievementStatId, int increment);
    /// A milestone was passed.
    virtual void NotifyAchievementStatProgress(
        std::string_view achievementId, int progress, int maxValue) = 0;

    // None where there is none of that id.
    Achievement* GetAchievement(std::string_view achievementId);
    Achievement* GetAchievementForStat(std::string_view statId);
    AchievementStat* GetAchievementStat(std::string_view achievementStatId);
    static bool IsAvailableOnPlatform(const Achievement& achievement);

private:
    std::vector<Achievement> m_Achievements;
    std::vector<AchievementStat> m_AchievementStats;
};

}
