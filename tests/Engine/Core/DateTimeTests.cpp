/*
 * Checks dates in three ways: splitting and joining their parts, reading and writing them by
 * patterns, and the ISO 8601 form. Texts that don't fit, or that name a day that doesn't exist,
 * give an empty optional instead of a corrected date.
 */
#include "Engine/Core/DateTime.h"
#include <gtest/gtest.h>

using namespace Engine;
using namespace std::chrono_literals;

TEST(DateTime, SplitsAndMakesDates) {
    // TimeSpan(1) is the smallest step, 100 nanoseconds, so the fraction counts ten-millionths of
    // a second.
    const DateTime moment = MakeDate(2024, 2, 29, 23, 59, 58) + 1234567 * TimeSpan(1);
    const DateParts parts = SplitDate(moment);
    EXPECT_EQ(parts.day, 29);
    EXPECT_EQ(parts.second, 58);
    EXPECT_EQ(parts.fraction, 1234567);
    EXPECT_EQ(MakeDate(parts), moment);
    EXPECT_EQ(ToUnixSeconds(MakeDate(1970, 1, 2)), 86400);
    EXPECT_EQ(ToUnixSeconds(FromUnixSeconds(-5)), -5);
    EXPECT_EQ(SplitDate(MakeDate(1, 1, 1)).year, 1);
}

TEST(DateTime, FollowsPatterns) {
    const DateTime moment = MakeDate(2021, 3, 4, 5, 6, 7) + 250ms;
    EXPECT_EQ(FormatDate(moment, "dd/MM/yyyy HH:mm"), "04/03/2021 05:06");
    EXPECT_EQ(FormatDate(moment, "d.M.yy H:m:s.fff"), "4.3.21 5:6:7.250");
    EXPECT_EQ(ParseDate("04/03/2021 05:06", "dd/MM/yyyy HH:mm"), MakeDate(2021, 3, 4, 5, 6));
    EXPECT_EQ(ParseDate("14/3/2021", "d/M/yyyy"), MakeDate(2021, 3, 14));
    // "dd" insists on two digits and "yyyy" on four, separators must match, and nothing may
    // follow, not even a space.
    for (const char* text : {"", "4/03/2021", "31/02/2021", "00/01/2021", "04/13/2021", "04/03/2021 ",
             "04-03-2021", "04/03/21"}) {
        EXPECT_EQ(ParseDate(text, "dd/MM/yyyy"), std::nullopt) << text;
    }
}

TEST(DateTime, ReadsAndWritesIso8601) {
    EXPECT_EQ(ToIso8601(MakeDate(2021, 3, 4, 10)), "2021-03-04T10:00:00Z");
    // 1200 steps are 0.00012 seconds; zeros at the end are left out.
    EXPECT_EQ(ToIso8601(MakeDate(2021, 3, 4) + TimeSpan(1200)), "2021-03-04T00:00:00.00012Z");

    const DateTime noon = MakeDate(2021, 3, 4, 12);
    // All of these are noon in UTC: 14:00 is two hours ahead, 06:30 five and a half behind, and a
    // missing zone counts as UTC. The last fraction is finer than one step and is dropped.
    for (const char* text :
        {"2021-03-04T12:00:00Z", "2021-03-04T12:00:00", "2021-03-04T12:00Z", "2021-03-04T14:00:00+02:00",
            "2021-03-04T06:30:00.0000000-0530", "2021-03-04 12:00:00.00000001Z"}) {
        EXPECT_EQ(ParseIso8601(text), noon) << text;
    }
    EXPECT_EQ(ParseIso8601("2021-03-04T12:00:00.5Z"), noon + 500ms);
    EXPECT_EQ(ParseIso8601("2021-03-04"), MakeDate(2021, 3, 4));
    for (const char* text :
        {"", "2021-03-04T", "2021-02-30T12:00:00Z", "2021-03-04T25:00:00Z", "2021-03-04T12:00:00.Z",
            "2021-03-04T12:00:00X", "2021-03-04T12:00:00+2", "2021-03-04T12:00:00Zz"}) {
        EXPECT_EQ(ParseIso8601(text), std::nullopt) << text;
    }
}
