/*
 * Pins down how texts are turned into names for code, with style and case as separate settings,
 * and how names are converted between camel case and underscores, edge cases included.
 */
#include "TVK/DataImport/StringUtils.h"
#include <gtest/gtest.h>

using namespace TVK::StringUtils;

TEST(StringUtils, MakesNamesForCode) {
    EXPECT_EQ(
        ApplyStringSettings("Classic World", EStringStyle::CamelCase, EStringCase::Retain), "ClassicWorld");
    EXPECT_EQ(ApplyStringSettings("cl", EStringStyle::CamelCase, EStringCase::UpperCase), "CL");
    EXPECT_EQ(
        ApplyStringSettings("In Main Menu", EStringStyle::SnakeCase, EStringCase::LowerCase), "in_main_menu");
    EXPECT_EQ(
        ApplyStringSettings("ACH_SPIN_TO_WIN", EStringStyle::Retain, EStringCase::Retain), "ACH_SPIN_TO_WIN");
    EXPECT_EQ(CamelCaseToUnderscores("ButtonPress"), "button_press");
    // Each capital starts a word of its own, except one at the very end, as ShowA shows.
    EXPECT_EQ(CamelCaseToUnderscores("NPCName"), "n_p_c_name");
    EXPECT_EQ(CamelCaseToUnderscores("ShowA"), "showa");
    EXPECT_EQ(CamelCaseToUnderscores("AB", false), "AB");
    EXPECT_EQ(UnderscoresToCamelCase("game_type"), "GameType");
    EXPECT_EQ(UnderscoresToCamelCase("a_b_c"), "ABC");
    EXPECT_EQ(UnderscoresToCamelCase("x_"), "X_");
    // The character after an underscore is raised, here the second underscore, so b stays small.
    EXPECT_EQ(UnderscoresToCamelCase("a__b"), "A_b");
    EXPECT_EQ(UnderscoresToCamelCase(""), "");
}
