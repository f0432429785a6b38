/*
 * Checks how text is broken into lines, aligned, cut, shrunk and colored, and how positions in it
 * map to places and back, for several scripts and directions. Letters are counted in UTF-16 units,
 * ranges leave out their end, and places are relative to the box with y going up. Settings can be
 * changed at any time, and the tests then ask for lines, carets or rectangles with no separate
 * layout step. Random texts at the end check that odd input keeps lines and indexes in order.
 */
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Text/TextLayout.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

// Covers Latin, Greek and Cyrillic, right-to-left scripts mixed with digits, scripts without
// spaces between words, and emoji joined from several code points.
constexpr const char* Samples[] = {
    "A game for the whole family, from 8 to 99.",
    "Żółć, Ελληνικά и кириллица",
    "مرحبا بك في اللعبة 2026 مع Bob (4 لاعبين)",
    "Hello שלום 123 עולם!",
    "日本語の文字は、単語の間に空白がありません。",
    "ไทยไม่มีช่องว่างระหว่างคำ",
    "👩🏽‍🚀 and 👨‍👩‍👧‍👦 fly to 🇯🇵 1️⃣",
};

TextLayout Plain(std::string_view text, const TextBox& box = {}, float size = 30) {
    TextLayout layout;
    layout.SetPlain(text);
    layout.SetStyle({.size = size});
    layout.SetBox(box);
    return layout;
}

// Includes the space or line end at which the line was broken, since these belong to the line
// before the break.
std::string LineText(const TextLayout& layout, std::size_t line) {
    const TextLine& one = layout.Lines()[line];
    return Text::FromUtf16(std::u16string_view(layout.Letters()).substr(one.start, one.end - one.start));
}

}

TEST(Layouts, FitTheRoomThatTheyAskedFor) {
    for (const char* sample : Samples) {
        for (const float width : {TextBox::Unlimited, 300.0f, 150.0f}) {
            TextLayout layout = Plain(sample);
            const Vector2 size = layout.PreferredSize(width);
            EXPECT_GT(size.x, 50) << sample;
            EXPECT_LE(size.x, width + 0.1f) << sample;
            // The box gets exactly the size that was measured, so the lines must break as they did
            // in the measurement; a rounding difference would show as overflow.
            layout.SetBox({.size = size, .overflow = TextOverflow::Ellipsis});
            EXPECT_FALSE(layout.IsOverflowing()) << sample << " in " << width;
            EXPECT_NEAR(layout.Size().y, size.y, 0.01f) << sample;
        }
    }
}

TEST(Layouts, LinesEndBetweenWords) {
    const TextLayout layout =
        Plain("The car moves on\nand on and on.\n", {.size = {170, TextBox::Unlimited}});
    ASSERT_EQ(layout.Lines().size(), 5u);
    // A line end belongs to the line it closes, so the last one opens a fifth, empty line.
    // Together the lines give back the whole text.
    const char* lines[] = {"The car ", "moves on\n", "and on and ", "on.\n", ""};
    for (std::size_t i = 0; i < 5; ++i) {
        EXPECT_EQ(LineText(layout, i), lines[i]);
        EXPECT_LE(layout.Lines()[i].width, 170);
    }
    EXPECT_GT(Plain("私は日本に住んでいます", {.size = {100, TextBox::Unlimited}}).Lines().size(), 3u);
    EXPECT_GT(Plain("Donaudampfschifffahrt", {.size = {100, TextBox::Unlimited}}).Lines().size(), 3u);
    EXPECT_EQ(Plain("The car moves on", {.size = {100, 10}, .wraps = false}).Lines().size(), 1u);
}

TEST(Layouts, StandInTheBoxAsAsked) {
    for (const auto alignX : {TextAlignX::Left, TextAlignX::Center, TextAlignX::Right}) {
        for (const auto alignY : {TextAlignY::Top, TextAlignY::Middle, TextAlignY::Bottom}) {
            const TextLayout layout = Plain("Go", {.size = {200, 100}, .alignX = alignX, .alignY = alignY});
            const TextLine& line = layout.Lines()[0];
            // Left, Center and Right count as 0, 1 and 2 and give 0, 0.5 and 1 of the free room.
            // Vertically it is turned around, since Top leaves the free room below the line.
            const float partX = static_cast<float>(alignX) / 2, partY = 1 - static_cast<float>(alignY) / 2;
            EXPECT_NEAR(line.left, (200 - line.width) * partX, 0.01f);
            EXPECT_NEAR(line.Bottom(), (100 - layout.Size().y) * partY, 0.01f);
        }
    }
}

TEST(Layouts, WhatIsTooLongIsCutBetweenLetters) {
    for (const char* sample : Samples) {
        TextLayout layout =
            Plain(sample, {.size = {150, 40}, .wraps = false, .overflow = TextOverflow::Ellipsis});
        EXPECT_TRUE(layout.IsOverflowing()) << sample;
        EXPECT_LE(layout.Size().x, 150.1f) << sample;
        // The lower bound catches a cut that throws away more than it needs to.
        EXPECT_GT(layout.Size().x, 80) << sample;
        layout.SetBox({.size = {150, 80}, .overflow = TextOverflow::Cut});
        EXPECT_LE(layout.Lines().size(), 2u) << sample;
        EXPECT_LE(layout.Size().x, 150.1f) << sample;
    }
}

TEST(Layouts, LettersGetTheLargestSizeThatFits) {
    TextLayout layout = Plain("A headline for a box", {.size = {200, 50}, .leastSize = 5}, 60);
    const float size = layout.LetterSize();
    EXPECT_GT(size, 5);
    EXPECT_LT(size, 60);
    EXPECT_FALSE(layout.IsOverflowing());
    // Only 5 percent more must be too large, so the size found is close to the limit. Without
    // leastSize the letters do not shrink.
    layout = Plain("A headline for a box", {.size = {200, 50}}, size * 1.05f);
    EXPECT_TRUE(layout.IsOverflowing());
    EXPECT_EQ(Plain("Go", {.size = {200, 90}, .leastSize = 5}, 60).LetterSize(), 60);
    EXPECT_EQ(Plain("A headline for a box", {.size = {20, 5}, .leastSize = 12}, 60).LetterSize(), 12);
}

TEST(Layouts, StepsGoOverWholeLetters) {
    // Steps are the ends of whole letters. In the third text, woman, skin tone, joiner and rocket
    // take 2 + 2 + 1 + 2 = 7 units, the flag takes 4 and x takes 1, which gives 7, 11 and 12.
    const struct {
        const char* text;
        std::vector<int> steps;
    } cases[] = {
        {"abc", {1, 2, 3}},
        {"e\u0301a", {2, 3}},
        {"👩🏽‍🚀🇯🇵x", {7, 11, 12}},
        {"a\r\nb", {1, 3, 4}},
        {"กี่ก", {3, 4}},
    };
    for (const auto& one : cases) {
        const TextLayout layout = Plain(one.text);
        int index = 0;
        for (const int step : one.steps) {
            EXPECT_EQ(layout.PreviousIndex(step), index) << one.text;
            index = layout.NextIndex(index);
            EXPECT_EQ(index, step) << one.text;
        }
        EXPECT_EQ(layout.NextIndex(index), index);
        EXPECT_EQ(layout.PreviousIndex(0), 0);
    }
    EXPECT_EQ(Plain("go to jail").WordAt(4), std::pair(3, 5));
}

TEST(Layouts, TheCaretIsFoundWhereItStands) {
    for (const char* sample : Samples) {
        const TextLayout layout = Plain(sample, {.size = {2000, 100}});
        const int length = static_cast<int>(layout.Letters().size());
        for (int index = 0; index < length; index = layout.NextIndex(index)) {
            const TextCaret caret = layout.CaretAt(index);
            const int found = layout.IndexAt(caret.bottom + Vector2(0, caret.height / 2));
            // Where directions meet, two indexes share a place.
            EXPECT_NEAR(layout.CaretAt(found).bottom.x, caret.bottom.x, 0.01f) << sample << " at " << index;
        }
    }
}

TEST(Layouts, DirectionsAreMixedAsTheyAreRead) {
    const TextLayout layout = Plain("ab אבג cd");
    const auto at = [&](int index) { return layout.CaretAt(index).bottom.x; };
    EXPECT_LT(at(0), at(1));
    EXPECT_GT(at(3), at(4)); // Hebrew goes to the left
    EXPECT_GT(at(4), at(5));
    EXPECT_LT(at(6), at(7));
    EXPECT_LT(at(3), at(7));
    // On the screen the third Hebrew letter stands between the space and the two chosen ones,
    // which leaves a gap.
    const auto rects = layout.RectsOf(2, 5); // a space and two of three letters: two places
    ASSERT_EQ(rects.size(), 2u);
    EXPECT_LT(rects[0].Right(), rects[1].x);

    const TextLayout hebrew = Plain("שלום Bob!", {.size = {500, 50}, .alignX = TextAlignX::Right});
    EXPECT_NEAR(hebrew.CaretAt(0).bottom.x, 500, 0.1f);
    // The first letter makes the whole paragraph run from right to left, so its end, index 9, lies
    // to the left of Bob.
    EXPECT_LT(
        hebrew.CaretAt(9).bottom.x, hebrew.CaretAt(5).bottom.x); // the "!" ends the sentence on the left
}

TEST(Layouts, ALineEndSeparatesJoinedLetters) {
    const TextLayout whole = Plain("ببببببببب");
    // At 0.6 of its width the word has to break inside, and Arabic letters change their shape with
    // their neighbours, so those at the break look different.
    const TextLayout broken = Plain("ببببببببب", {.size = {whole.Size().x * 0.6f, 200}});
    ASSERT_EQ(broken.Lines().size(), 2u);
    DrawList2D list;
    broken.Draw(list, {0, 0});
    // Nine letters of two triangles each; a letter drawn on both lines would add two.
    EXPECT_EQ(list.TriangleCount(), 18u); // each letter is there once
}

TEST(Layouts, LinksAreFoundUnderThePointer) {
    TextLayout layout;
    layout.SetRich("Read <link=\"terms\">our terms and conditions</link> or <link=\"help\">get help</link>");
    layout.SetStyle({.size = 30});
    layout.SetBox({.size = {200, 300}});
    ASSERT_EQ(layout.Links().size(), 2u);
    for (int i = 0; i < 2; ++i) {
        const auto rects = layout.RectsOf(layout.Links()[i].start, layout.Links()[i].end);
        // The first link is too long for one line of 200, so it needs a rectangle on each line it
        // touches.
        EXPECT_GE(rects.size(), i == 0 ? 2u : 1u);
        for (const Rect& rect : rects)
            EXPECT_EQ(layout.LinkAt(rect.Center()), i);
    }
    EXPECT_EQ(layout.LinkAt({5, 295}), -1);
    EXPECT_EQ(layout.LinkAt({199, 5}), -1);
}

TEST(Layouts, SingleLettersTakeColors) {
    TextLayout layout;
    layout.SetRich("a<color=#FF0000>b</color>c");
    layout.SetStyle({.color = {0, 0, 1, 0.5f}});
    EXPECT_EQ(layout.ColorAt(0), Pixel(0, 0, 255, 128));
    // The tag replaces the color but keeps the style's opacity: 0.5 * 255 rounds to 128.
    EXPECT_EQ(layout.ColorAt(1), Pixel(255, 0, 0, 128));
    layout.SetColor(1, 3, {0, 255, 0});
    EXPECT_EQ(layout.ColorAt(0), Pixel(0, 0, 255, 128));
    EXPECT_EQ(layout.ColorAt(2), Pixel(0, 255, 0));
    layout.SetRich("abc");
    EXPECT_EQ(layout.ColorAt(2), Pixel(0, 0, 255, 128));
}

/// Whatever people type or paste must neither crash nor lose its place.
TEST(Layouts, StandAnyText) {
    constexpr char32_t Signs[] = {'a', ' ', '\n', '\r', '\t', 1, 0x7F, '<', '>', '/', 'b', 0xA0, 0x301, 0x5D0,
        0x627, 0x644, 0x661, 0xE01, 0xE35, 0x915, 0x94D, 0x937, 0x200B, 0x200D, 0x200F, 0x202E, 0x202C,
        0x2028, 0x2066, 0x2069, 0x3042, 0x4E00, 0xAC00, 0xFE0F, 0xFFFC, 0xFFFD, 0xFDFD, 0x1F468, 0x1F3FD,
        0x1F1E9, 0x1F1EA, 0xE0067, 0x10FFFF};
    Random::Seed(7);
    DrawList2D list;
    for (int turn = 0; turn < 1500; ++turn) {
        std::u16string letters;
        for (int i = Random::Range(0, 25); i > 0; --i) {
            const char32_t sign = Signs[Random::Range(0, static_cast<int>(std::size(Signs)))];
            // 0xD7C0 is 0xD800 - 0x40, which takes off the 0x10000 that a pair leaves out: 0x1F468
            // becomes D83D DC68.
            if (sign >= 0x10000)
                letters += {static_cast<char16_t>(0xD7C0 + (sign >> 10)),
                    static_cast<char16_t>(0xDC00 | (sign & 0x3FF))};
            else
                letters += static_cast<char16_t>(sign);
        }
        const std::string text = Text::FromUtf16(letters);
        TextLayout layout;
        // The divisors 2, 3, 5 and 7 share no factor, so 210 turns go through every combination of
        // their remainders, and 1500 turns do so seven times.
        turn % 2 ? layout.SetRich(text) : layout.SetPlain(text);
        layout.SetStyle({.size = 20, .letterSpacing = turn % 3 ? 0 : -0.1f});
        layout.SetBox(
            {.size = {static_cast<float>(Random::Range(0, 200)), static_cast<float>(Random::Range(0, 100))},
                .wraps = turn % 5 != 0,
                .overflow = static_cast<TextOverflow>(turn % 3),
                .leastSize = turn % 7 ? 0.0f : 4.0f});
        list.Clear();
        layout.Draw(list, {0, 0});
        const int length = static_cast<int>(layout.Letters().size());
        int end = 0;
        for (const TextLine& line : layout.Lines()) {
            EXPECT_EQ(line.start, end) << text;
            end = line.end;
        }
        // The other kinds of overflow may drop what does not fit, so their lines can end early.
        if (layout.Box().overflow == TextOverflow::Visible) {
            EXPECT_EQ(end, length) << text;
        }
        // Goes through each unit, also the middle of a pair or a joined letter, where NextIndex
        // would not stop.
        for (int index = 0; index <= length; ++index) {
            const int found = layout.IndexAt(layout.CaretAt(index).bottom);
            EXPECT_TRUE(found >= 0 && found <= length);
        }
        layout.RectsOf(0, length);
    }
}
