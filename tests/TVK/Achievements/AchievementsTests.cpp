/*
 * Checks how statistics turn into milestones and achievements, and on which platforms an
 * achievement exists. The test service writes down what it is told, and the tests compare that
 * list with the expected one. Achievements keeps its definitions and services in static state, so
 * Init comes first, and a last Init with empty lists clears up for the tests after it.
 */
#include "Engine/Device/ScriptedDevice.h"
#include "LogCapture.h"
#include "TVK/Achievements/Achievements.h"
#include <gmock/gmock.h>

using namespace TVK;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The using lines make inherited members public so that the tests can call them.
class Service final : public Achievements {
public:
    std::vector<std::string> told;
    using Achievements::GetAchievement;
    using Achievements::IsAvailableOnPlatform;

protected:
    void NotifyAchievementStatProgress(std::string_view achievementId, int progress, int maxValue) override {
        told.push_back(Engine::Format("{0} {1}/{2}", achievementId, progress, maxValue));
    }
    void Gain(std::string_view achievementId) override {
        // The base call does the gaining that the tests read from Achieved; the note is added on
        // top.
        Achievements::Gain(achievementId);
        told.push_back("gained " + std::string(achievementId));
    }
};

// A step of 0 means that no milestones are told, only the gain itself.
Achievement Make(std::string id, std::string stat, int maxValue, int step) {
    Achievement achievement;
    achievement.Id = std::move(id);
    achievement.StatId = std::move(stat);
    achievement.MaxValue = maxValue;
    achievement.MilestoneStep = step;
    return achievement;
}

}

TEST(Achievements, StatisticsLeadToMilestonesAndAchievements) {
    const LogCapture log;
    const auto service = std::make_shared<Service>(), second = std::make_shared<Service>();
    Achievements::Init(
        {Make("spinner", "spins", 20, 5), Make("rich", "money", 1, 0), Make("dizzy", "spins", 21, 0)},
        {{"spins", "Spins", 0}, {"money", "Money", 0}}, {service, second});
    EXPECT_EQ(Achievements::GetAchievementMaxValue("spinner"), 20);
    EXPECT_EQ(Achievements::GetAchievementMaxValue("Spinner"), 0);
    // The statistic goes 3, 6, 9, 12, 15, 18, 21. With a step of 5, a note comes when a multiple
    // of 5 is reached or passed, so 3, 9 and 18 stay silent. The value isn't cut to the maximum,
    // hence 21/20, and the same increase gains both spinner and dizzy.
    for (int i = 0; i < 7; ++i)
        Achievements::IncrementAchievementStatProgress("spins", 3);
    EXPECT_THAT(service->told,
        ElementsAre("spinner 6/20", "spinner 12/20", "spinner 15/20", "spinner 21/20", "gained spinner",
            "gained dizzy"));
    EXPECT_EQ(second->told, service->told);
    EXPECT_TRUE(service->GetAchievement("dizzy")->Achieved);
    EXPECT_FALSE(service->GetAchievement("rich")->Achieved);

    service->told.clear();
    Achievements::ResetAchievementStatProgress("spins");
    Achievements::IncrementAchievementStatProgress("spins", 4);
    // From 4 to 16 passes 5, 10 and 15 in one go, which gives a single note with the final value.
    Achievements::IncrementAchievementStatProgress("spins", 12);
    EXPECT_THAT(service->told, ElementsAre("spinner 16/20"));

    Achievements::GainAchievement("rich");
    EXPECT_TRUE(service->GetAchievement("rich")->Achieved);
    // Must stand before the unknown statistic below, which does log.
    EXPECT_THAT(log.lines, IsEmpty());
    Achievements::IncrementAchievementStatProgress("jumps", 1);
    EXPECT_TRUE(log.Contains("AchievementStat jumps unknown"));

    Achievements::Init({}, {}, {});
    // Gaining an id that is no longer defined has no effect and doesn't fail.
    Achievements::GainAchievement("rich");
    EXPECT_EQ(Achievements::GetAchievementMaxValue("spinner"), 0);
}

TEST(Achievements, ExistOnSomePlatformsOnly) {
    const LogCapture log;
    Engine::ScriptedDevice device;
    Achievement achievement;
    achievement.Platforms = {Engine::DevicePlatform::PS4, Engine::DevicePlatform::Windows};
    EXPECT_FALSE(Service::IsAvailableOnPlatform(achievement));
    // The platform is looked up at the time of the call, so a change to the scripted device counts
    // at once.
    device.info.platform = Engine::DevicePlatform::Windows;
    EXPECT_TRUE(Service::IsAvailableOnPlatform(achievement));
}
