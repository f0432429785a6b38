/*
 * Checks the parser that turns tagged text into bare letters, parts with a look, links and sprite
 * names. Parse takes tags out, Plain keeps them as letters, and Escape prepares foreign text so
 * that Parse shows it unchanged. Starts and ends count UTF-16 units of the bare letters, so a tag
 * that only changes the look takes up no room.
 */
#include "Engine/Core/Text.h"
#include "Engine/Text/RichText.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

std::string Shown(std::string_view text) {
    return Text::FromUtf16(RichText::Parse(text).letters);
}

}

TEST(RichTexts, ShowTheLettersWithoutTheTags) {
    // Tag names ignore case, and values may stand with or without quotes. A closing tag without an
    // opening one vanishes, but an unknown tag or a bad value stays visible.
    const struct {
        const char *text, *shown;
    } cases[] = {
        {"plain", "plain"},
        {"<b>bold</b> and <i>slanted</i>", "bold and slanted"},
        {"<color=green>a</color><COLOR='#F80'>b</Color><color=\"#11223344\">c", "abc"},
        {"<size=66%>a</size><size=+4>b</size><size=40>c</size>", "abc"},
        {"one<br>two", "one\ntwo"},
        {"</b>loose ends</color>", "loose ends"},
        {"a < b > c <3 <", "a < b > c <3 <"},
        {"<unknown> <b x> <color=nocolor> <size=> <size=1e9> <sprite>",
            "<unknown> <b x> <color=nocolor> <size=> <size=1e9> <sprite>"},
        {"<<b>>", "<>"},
        {"<lt>b>", "<b>"},
    };
    // The sign that the lt tag produces is not read again as the start of a tag, as the last case
    // shows.
    for (const auto& one : cases)
        EXPECT_EQ(Shown(one.text), one.shown) << one.text;
}

TEST(RichTexts, TagsOfOtherPeopleAreLetters) {
    for (const char* name : {"<color=red>Bob</color>", "<lt>", "</b><size=900%>", "<<b>>", "a<"}) {
        EXPECT_EQ(Text::FromUtf16(RichText::Plain(name).letters), name);
        const RichText greeting = RichText::Parse("<b>" + RichText::Escape(name) + "</b> joined");
        EXPECT_EQ(Text::FromUtf16(greeting.letters), std::string(name) + " joined");
        // Two parts, the bold name and the plain rest, show that a closing tag within the name did
        // not end the bold early.
        ASSERT_EQ(greeting.parts.size(), 2u);
        EXPECT_EQ(greeting.parts[1].start, static_cast<int>(Text::Length(name)));
    }
}

TEST(RichTexts, PartsTellHowLettersLook) {
    const RichText text =
        RichText::Parse("a<b>b<color=#102030>c</b>d<size=150%>😀</color></size><sprite name=\"Star\">e");
    // The emoji takes units 4 and 5, so the sprite stands at 6 as one letter, with 0 as its index
    // in sprites. Bold ends while the color goes on, so tags need not nest.
    const struct {
        int start;
        bool isBold, hasColor;
        float size;
        int sprite;
    } wanted[] = {{0, false, false, 1, -1}, {1, true, false, 1, -1}, {2, true, true, 1, -1},
        {3, false, true, 1, -1}, {4, false, true, 1.5f, -1}, {6, false, false, 1, 0},
        {7, false, false, 1, -1}};
    ASSERT_EQ(text.parts.size(), std::size(wanted));
    for (std::size_t i = 0; i < text.parts.size(); ++i) {
        const RichText::Part& part = text.parts[i];
        EXPECT_EQ(part.start, wanted[i].start) << i;
        EXPECT_EQ(part.isBold, wanted[i].isBold) << i;
        EXPECT_EQ(part.hasColor, wanted[i].hasColor) << i;
        EXPECT_EQ(part.sizeTimes, wanted[i].size) << i;
        EXPECT_EQ(part.sprite, wanted[i].sprite) << i;
    }
    EXPECT_EQ(text.parts[2].color, Pixel(0x10, 0x20, 0x30));
    EXPECT_EQ(text.sprites, std::vector<std::string>{"Star"});
}

TEST(RichTexts, LinksKnowTheirLetters) {
    const RichText text = RichText::Parse("See <link=\"terms\"><u>our terms</u></link> or <link=help>help");
    ASSERT_EQ(text.links.size(), 2u);
    EXPECT_EQ(text.links[0].id, "terms");
    EXPECT_EQ(
        text.letters.substr(text.links[0].start, text.links[0].end - text.links[0].start), u"our terms");
    EXPECT_EQ(text.links[1].id, "help");
    // A link that is not closed runs to the end of the text.
    EXPECT_EQ(text.links[1].end, static_cast<int>(text.letters.size()));
}
