/*
 * Checks the game's clock and the text form of its dates. The current date is built from the
 * device's clock or a server's time, then shifted by a modifier kept in persistent storage. These
 * are static states, so the fixture sets up storage and a fixed time before each test and resets
 * them afterwards.
 */
#include "Engine/Core/Time.h"
#include "LogCapture.h"
#include "TVK/Dates/DateManager.h"
#include "TVK/PersistentStorage/PlayerPrefsPersistentStorage.h"
#include "TemporaryData.h"
#include <gtest/gtest.h>

using namespace TVK;
using namespace std::chrono;
using Engine::MakeDate;
using Engine::TimeSpan;

namespace {

class DateManagerTest : public testing::Test {
protected:
    DateManagerTest() {
        PersistentStorage::Init(std::make_unique<PlayerPrefsPersistentStorage>());
        // Each Time::Advance now moves the clock by exactly one second.
        Engine::Time::SetFixedFrameTime(1);
        Engine::Time::SetUtcNow(MakeDate(2026, 3, 5, 9, 7));
    }
    ~DateManagerTest() override {
        Engine::Time::SetFixedFrameTime(0);
        DateManager::Reset();
    }

    TemporaryData m_Data;
    LogCapture m_Log;
};

}

TEST_F(DateManagerTest, DevelopersMoveTheClock) {
    EXPECT_EQ(DateManager::CurrentDate(), MakeDate(2026, 3, 5, 9, 7));
    // The parts are days, hours and minutes, each read on its own: in "x,5" the days count as zero
    // and the five hours stay. Numbers too large for the type or for a span of days also count as
    // zero.
    const std::pair<const char*, TimeSpan> stored[] = {{"1,2,30", days(1) + hours(2) + minutes(30)},
        {"1", days(1)}, {"x,5", hours(5)}, {" -1 ,+2,3,4", -days(1) + hours(2) + minutes(3)}, {"", {}},
        {",,7 ", minutes(7)}, {"99999999999,1", hours(1)}, {"2000000000", {}}};
    for (const auto& [text, span] : stored) {
        SCOPED_TRACE(text);
        PersistentStorage::SetString("DATE_MODIFIER", text);
        EXPECT_EQ(DateManager::CurrentDate() - DateManager::UtcNow(), span);
    }
    const TimeSpan span = days(1) + hours(2) + minutes(30);
    // Each part carries the sign, and the 40 seconds are cut off, so the modifier reads back as
    // exactly -span.
    DateManager::SetDateModifier(-span - seconds(40));
    EXPECT_EQ(PersistentStorage::GetString("DATE_MODIFIER"), "-1,-2,-30");
    EXPECT_EQ(DateManager::DateModifier(), -span);
}

TEST_F(DateManagerTest, AServersTimeRunsOnWhateverTheDeviceSays) {
    EXPECT_FALSE(DateManager::TimeIsAuthentic());
    DateManager::SetServerTime(MakeDate(2026, 3, 5, 10, 6));
    EXPECT_TRUE(DateManager::TimeIsAuthentic());
    // The device now lags years behind the server's time, yet UtcNow goes on from 10:06 by the
    // frames that pass.
    Engine::Time::SetUtcNow(MakeDate(2020, 1, 1));
    EXPECT_FALSE(DateManager::TimeIsAuthentic());
    for (int i = 0; i < 60; ++i)
        Engine::Time::Advance();
    // Sixty frames lead from 10:06 to 10:07. The text drops seconds, so the extra one keeps a tiny
    // rounding loss from showing 10:06.
    EXPECT_EQ(DateManager::DateToString(DateManager::UtcNow() + seconds(1)), "05/03/2026 10:07");
    // The server's modifier counts days: the 5th becomes the 7th.
    DateManager::SetServerModifier(2);
    EXPECT_EQ(DateManager::DateToString(DateManager::UtcNow() + seconds(1)), "07/03/2026 10:07");
    Engine::Time::SetUtcNow(MakeDate(2030, 1, 1));
    EXPECT_TRUE(DateManager::TimeIsAuthentic()); // only a device that is behind looks wrong
}

TEST_F(DateManagerTest, DatesHaveOneForm) {
    const Engine::DateTime date = MakeDate(2026, 3, 5, 9, 7);
    EXPECT_EQ(DateManager::DateToString(date), "05/03/2026 09:07");
    EXPECT_EQ(DateManager::ParseDate("05/03/2026 09:07"), date);
    EXPECT_EQ(DateManager::ParseDate(2026, 3, 5, 9, 7), date);
    EXPECT_EQ(DateManager::ParseDate(2028, 2, 29), MakeDate(2028, 2, 29));
    // Missing zeros, a missing time, a day the month lacks and hour 24 are all refused, not
    // corrected.
    for (const char* text : {"5/3/2026 9:07", "05/03/2026", "31/02/2026 00:00", "05/03/2026 24:00", ""})
        EXPECT_EQ(DateManager::TryParseDate(text), std::nullopt) << text;
    EXPECT_THROW(DateManager::ParseDate("tomorrow"), std::invalid_argument);
    EXPECT_THROW(DateManager::ParseDate(2026, 2, 29), std::invalid_argument);
    EXPECT_EQ(DateManager::TryParseDate(10000, 1, 1), std::nullopt);
    EXPECT_EQ(DateManager::TryParseDate(2026, 1, 1, -1, 0), std::nullopt);
    // Ten hours before 09:07 UTC it is still the 4th locally. The default takes that local day
    // with the time 09:00.
    Engine::Time::SetLocalOffset(hours(-10));
    EXPECT_EQ(DateManager::DefaultDateTimeString(), "04/03/2026 09:00");
    Engine::Time::SetLocalOffset(std::nullopt);
}
