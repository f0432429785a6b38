/*
 * Checks the text helpers and the formatter. Strings are UTF-8, but lengths and positions count
 * UTF-16 units, so a character outside the basic plane counts as two. The format tests compare a
 * table of patterns and arguments with the exact text expected.
 */
#include "Engine/Core/Text.h"
#include <cstdint>
#include <gtest/gtest.h>

using namespace Engine;

TEST(Text, CountsAndCutsUtf16Units) {
    EXPECT_EQ(Text::Length("Käse"), 4u);
    EXPECT_EQ(Text::Length("👍"), 2u);
    const std::string text = "a👍b€c";
    // The thumb takes two units and the other four characters one each, the euro sign too, though
    // it has three bytes.
    EXPECT_EQ(Text::Length(text), 6u);
    EXPECT_EQ(Text::Part(text, 0, 3), "a👍");
    EXPECT_EQ(Text::Part(text, 0, 2), "a"); // half a pair is left out, at either end
    // Position 2 is the second half of the thumb. It uses up one of the two units but is left out,
    // so only "b" remains.
    EXPECT_EQ(Text::Part(text, 2, 2), "b");
    EXPECT_EQ(Text::Part(text, 3), "b€c");
    EXPECT_EQ(Text::Part(text, 9), "");
    EXPECT_EQ(Text::FromUtf16(Text::ToUtf16(text)), text);
}

TEST(Text, StandsWhatIsNoText) {
    // The sequence breaks off after two bytes, and those count together as one unit.
    EXPECT_EQ(Text::Length("a\xF0\x9F"), 2u);
    EXPECT_EQ(Text::FromUtf16(std::u16string{u'a', char16_t(0xD83D)}), "a\uFFFD");
    EXPECT_EQ(Text::ToUpper("\xFF"), "\uFFFD");
}

TEST(Text, KnowsTheCaseOfAllLetters) {
    // The ß stays as it is, since its capital form in full case mapping is two letters.
    EXPECT_EQ(Text::ToUpper("straße élan ж"), "STRAßE ÉLAN Ж");
    EXPECT_EQ(Text::ToLower("ÉLAN İI"), "élan ii");
    EXPECT_TRUE(Text::EqualsIgnoringCase("ÉlAN", "éLan"));
    EXPECT_FALSE(Text::EqualsIgnoringCase("élan", "élans"));
}

TEST(Text, TakesApartAndPutsTogether) {
    EXPECT_EQ(Text::Trim(" \t\u00A0a b \n"), "a b");
    EXPECT_EQ(Text::Trim("  "), "");
    // Empty pieces are kept, also the one after the last comma.
    EXPECT_EQ(Text::Split("a,,b,", ","), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Text::Join({"a", "", "b"}, ", "), "a, , b");
    // What was put in is not searched again, or "XX" could shrink further. An empty search text
    // changes nothing.
    EXPECT_EQ(Text::Replace("aXXbXX", "XX", "X"), "aXbX");
    EXPECT_EQ(Text::Replace("abc", "", "X"), "abc");
}

TEST(Text, FindsWhatWasMeant) {
    const std::vector<std::string> names = {"m_Duration", "m_Delay", "m_Target"};
    // Differs from the name in the case of one letter and in two swapped ones. "Colour" is too far
    // from all of them, and no guess is made.
    EXPECT_EQ(Text::Nearest("m_duratoin", names), "m_Duration");
    EXPECT_EQ(Text::Nearest("Colour", names), "");
}

TEST(Format, WritesNumbersLikeTheInvariantCulture) {
    // Halves are rounded away from zero, so 2.5 gives "03" and 2.25 gives "2.3". A negative number
    // that rounds to zero loses its sign. Zeros in a pattern set a least number of digits, not a
    // limit: 123 stays whole under "00".
    const struct {
        const char* format;
        FormatArgument argument;
        const char* text;
    } cases[] = {
        {"{0}", 42, "42"},
        {"{0}", -7, "-7"},
        {"{0}", INT64_MIN, "-9223372036854775808"},
        {"{0}", UINT64_MAX, "18446744073709551615"},
        {"{0}", true, "True"},
        {"{0}", 'x', "x"},
        {"{0}", 0.1f, "0.1"},
        {"{0}", 0.1, "0.1"},
        {"{0}", 1.0f, "1"},
        {"{0}", 100000.0f, "100000"},
        {"{0}", -0.0001, "-0.0001"},
        {"{0}", 1.5e20, "1.5E+20"},
        {"{0}", 2e-7f, "2E-07"},
        {"Bump{0:00}", 3, "Bump03"},
        {"{0:00}", 123, "123"},
        {"{0:00}", 2.5f, "03"},
        {"{0:0}", 0.4f, "0"},
        {"{0:0}", -0.4f, "0"},
        {"{0:0.0}", 9.96f, "10.0"},
        {"{0:0.0}", 0.05f, "0.1"},
        {"{0:0.0}", 3, "3.0"},
        {"{0:0.##}", 1.5f, "1.5"},
        {"{0:0.##}", 2.0f, "2"},
        {"{0:N0}", 1234567, "1,234,567"},
        {"{0:N0}", -999, "-999"},
        {"{0:N0}", 999.5, "1,000"},
        {"{0:#,##0}", 12345, "12,345"},
        {"{0:F1}", 2.25, "2.3"},
        {"{0:D3}", 7, "007"},
        {"U+{0:X4}", 0xE9, "U+00E9"},
    };
    for (const auto& [format, argument, text] : cases)
        EXPECT_EQ(Format(format, std::vector{argument}), text) << format;
}

TEST(Format, FillsPlacesInAnyOrder) {
    EXPECT_EQ(Format("{1}-{0}-{1}", "a", std::string("b")), "b-a-b");
    EXPECT_EQ(Format("{{{0}}}", 1), "{1}");
    // A place without an argument stays as it is written, and so do braces that hold no number.
    EXPECT_EQ(Format("{0} {1} { {x} }", 1), "1 {1} { {x} }");
    EXPECT_EQ(Format("{0}", static_cast<const char*>(nullptr)), "");
}
