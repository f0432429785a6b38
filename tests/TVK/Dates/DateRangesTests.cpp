/*
 * Checks when date ranges are on, for single ranges, lists loaded from a bundle and table rows.
 * Assets exclude their end while rows include it, and a missing or unreadable date is treated
 * differently by each kind. Lists pick the range whose dates they report by the current time,
 * which the tests set.
 */
#include "Engine/Assets/Bundle.h"
#include "Engine/Core/Time.h"
#include "TVK/Dates/DateManager.h"
#include "TVK/Dates/DateRanges.h"
#include "TVK/PersistentStorage/PlayerPrefsPersistentStorage.h"
#include "TemporaryData.h"
#include <gtest/gtest.h>

using namespace TVK;
using DateManager::ParseDate;

namespace {

// One minute is the smallest step the date texts can express, so these lie just outside the range.
const DateTime Start = ParseDate("01/12/2025 00:00"), End = ParseDate("25/12/2025 00:00"),
               Before = Start - std::chrono::minutes(1), After = End + std::chrono::minutes(1);

}

TEST(DateRanges, AssetsEndJustBeforeTheirEnd) {
    DateRangeData range;
    range.Init("01/12/2025 00:00", "25/12/2025 00:00");
    EXPECT_TRUE(range.IsActive(Start));
    EXPECT_FALSE(range.IsActive(Before));
    EXPECT_FALSE(range.IsActive(End));
    EXPECT_EQ(range.Range(), End - Start);
    // An unreadable start leaves the range open on that side and its length unlimited, while the
    // start's text keeps its earlier value.
    range.Init("never", "25/12/2025 00:00");
    EXPECT_TRUE(range.IsActive(Before));
    EXPECT_EQ(range.StartDateString(), "01/12/2025 00:00");
    EXPECT_EQ(range.Range(), TimeSpan::max());
    range.Init("", "");
    EXPECT_TRUE(range.IsActive(After));
}

TEST(DateRanges, AListIsOnWhileAnyOfItsRangesIs) {
    const TemporaryData data;
    PersistentStorage::Init(std::make_unique<PlayerPrefsPersistentStorage>());
    DataAssets::Register();
    RegisterDateRanges();
    auto made = std::make_shared<DateRangeListData>();
    // The first range has no start, yet the list is expected to be off at Before. On 20 December
    // the reported end is the 25th, not the third range's later one.
    made->DateRanges = {{"", "25/12/2025 00:00"}, {"01/12/2025 00:00", "25/12/2025 00:00"},
        {"10/12/2025 00:00", "01/01/2026 00:00"}};
    Engine::BundleWriter writer;
    writer.Add("List.asset", DataAssets::ToBytes(made));
    const auto list = Engine::Bundle::FromMemory(writer.Finish())->Load<DateRangeListData>("List.asset");
    ASSERT_TRUE(list);

    Engine::Time::SetUtcNow(ParseDate("20/12/2025 00:00"));
    EXPECT_EQ(list->EndDate(), End);
    EXPECT_FALSE(list->IsActive(Before)); // the date that is asked for counts, not today
    EXPECT_TRUE(list->IsActive(After));
    Engine::Time::SetUtcNow(After);
    EXPECT_EQ(list->StartDate(), ParseDate("10/12/2025 00:00"));
    // With no range on, the start is the earliest date, 1 January of year 1.
    Engine::Time::SetUtcNow(Before);
    EXPECT_EQ(list->StartDate(), Engine::MakeDate(1, 1, 1));
}

TEST(DateRanges, RowsIncludeTheirEnd) {
    DateRangeMetadata row;
    // Dates are read in pairs of start and end, so the third text has no partner and is ignored.
    row.Dates = {"01/12/2025 00:00", "25/12/2025 00:00", "odd"};
    EXPECT_TRUE(row.IsActive(End));
    EXPECT_FALSE(row.IsActive(After));
    EXPECT_EQ(row.GetEnd(Start), End);
    EXPECT_EQ(row.GetEnd(After), std::nullopt);
    EXPECT_TRUE(row.HasEnd());
    // The pairs are kept after the first reading. Only GetPairs(true) reads the changed texts.
    row.Dates = {"none", "NONE"};
    EXPECT_FALSE(row.IsActive(After)); // what was read once holds
    EXPECT_EQ(row.GetPairs(true).size(), 1u);

    DateRangeMetadata open;
    // Four pairs, of which the first two hold no readable date and are dropped. After lies in the
    // gap between the other two, and the last has no end, so the row has none either.
    open.Dates = {"soon", "none", "", "none", "none", "25/12/2025 00:00", "01/01/2026 00:00", "None"};
    ASSERT_EQ(open.GetPairs().size(), 2u);
    EXPECT_TRUE(open.IsActive(Before));
    EXPECT_FALSE(open.IsActive(After));
    EXPECT_TRUE(open.IsActive(ParseDate("01/01/2030 00:00")));
    EXPECT_FALSE(open.HasEnd());
}
