/*
 * Draws text into a hidden window of 320 by 180 and judges it by counting pixels in the captured
 * picture. A TextLayout writes its triangles into a DrawList2D, which can be drawn again later
 * without the layout. The window is opened once for the suite and reused, so Show paints the
 * background black before each picture. The last test needs no window and checks which font files
 * the process has mapped.
 */
#include "Engine/Core/Time.h"
#include "Engine/Render/Display.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/RenderTexture.h"
#include "Engine/Render/Sprite.h"
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Text/TextSprites.h"
#include <fstream>
#include <glm/ext/matrix_transform.hpp>
#include <gtest/gtest.h>

using namespace Engine;

namespace {

class TextDrawing : public testing::Test {
protected:
    static void SetUpTestSuite() { ASSERT_TRUE(Display::Open({.size = {320, 180}, .hidden = true})); }

    static Image Show(const DrawList2D& list) {
        DrawList2D background;
        background.AddRect({0, 0, 320, 180}, {0, 0, 0});
        background.DrawTo(*Display::Target());
        list.DrawTo(*Display::Target());
        Display::Present();
        return Display::Capture();
    }

    static Image Show(const TextLayout& layout) {
        DrawList2D list;
        layout.Draw(list, {10, 10});
        return Show(list);
    }
};

int Count(const Image& picture, const std::function<bool(Pixel)>& matches) {
    return static_cast<int>(std::count_if(picture.Pixels().begin(), picture.Pixels().end(), matches));
}

// Counts pixels whose green differs by more than 8, so slight rounding passes. It looks only at
// green and needs b to be at least as large as a.
int Difference(const Image& a, const Image& b) {
    int difference = 0;
    for (std::size_t i = 0; i < a.Pixels().size(); ++i)
        difference += std::abs(a.Pixels()[i].g - b.Pixels()[i].g) > 8;
    return difference;
}

bool IsOpen(std::string_view font) {
    // Linux lists the files mapped into the process here. Where the list cannot be opened, no line
    // is read and the answer is false.
    std::ifstream maps("/proc/self/maps");
    std::string line;
    while (std::getline(maps, line)) {
        if (line.find(font) != line.npos) return true;
    }
    return false;
}

}

TEST_F(TextDrawing, LettersOutlinesAndPicturesHaveTheirColors) {
    TextLayout layout;
    layout.SetRich("II<color=#00FF00>II</color>🍎");
    layout.SetStyle({.size = 80,
        .weight = FontWeight::Bold,
        .color = {1, 0, 0, 1},
        .outlineColor = {0, 0, 1, 1},
        .outlineWidth = 0.05f});
    const Image picture = Show(layout);
    // Exact matches count the insides of the letters, as smooth edges are blends; the large size
    // leaves enough of them.
    EXPECT_GT(Count(picture, [](Pixel p) { return p == Pixel(255, 0, 0); }), 500);
    EXPECT_GT(Count(picture, [](Pixel p) { return p == Pixel(0, 255, 0); }), 500);
    EXPECT_GT(Count(picture, [](Pixel p) { return p == Pixel(0, 0, 255); }), 1000);
    EXPECT_GT(
        Count(picture, [](Pixel p) { return p.r > 150 && p.g > 20 && p.g < 120 && p.b < 120 && p.b > 20; }),
        300);

    layout.SetColor(0, 2, {255, 255, 255});
    EXPECT_EQ(Count(Show(layout), [](Pixel p) { return p == Pixel(255, 0, 0); }), 0);
}

TEST_F(TextDrawing, PicturesStandAmongLetters) {
    const auto sprites = std::make_shared<TextSprites>();
    sprites->Add("Coin", Sprite::Create(Texture::Create(Image(40, 20, {250, 200, 0}))));
    TextLayout layout;
    layout.SetRich("<sprite name=\"coin\">5");
    layout.SetStyle({.size = 50});
    layout.SetSprites(sprites);
    const float width = layout.CaretAt(1).bottom.x;
    EXPECT_GT(width, 50);
    const int seen = Count(Show(layout), [](Pixel p) { return p == Pixel(250, 200, 0); });
    // The picture is twice as wide as high: at width w it covers w * w / 2 pixels, so 60 would
    // give 1800, give or take 120 for its edges.
    EXPECT_NEAR(static_cast<float>(seen), width * width / 2, width * 2);
}

TEST_F(TextDrawing, ManyTextsNeedOneCall) {
    DrawList2D list;
    // Ten sizes, underlines, outlines, Japanese letters and emoji are mixed, and a change of
    // texture between them would split the call.
    for (int i = 0; i < 40; ++i) {
        TextLayout layout;
        layout.SetRich("<u>Label</u> " + std::to_string(i) + " 日本 👍");
        layout.SetStyle({.size = 12.0f + static_cast<float>(i % 10), .outlineWidth = 0.05f});
        layout.Draw(list, {10, static_cast<float>(i)});
    }
    EXPECT_EQ(list.CallCount(), 1u);
}

/// A turned text is nearly the same as the plain one when it is turned by nothing.
TEST_F(TextDrawing, SmoothAndCrispTextStandAtTheSamePlace) {
    TextLayout layout;
    layout.SetPlain("Varnley");
    layout.SetStyle({.size = 64, .weight = FontWeight::Bold});
    DrawList2D smooth;
    layout.Draw(smooth, glm::translate(Matrix4(1), Vector3(10, 10, 0)), 1);
    const Image crisp = Show(layout), turned = Show(smooth);
    const auto isLit = [](Pixel p) { return p.g > 128; };
    EXPECT_GT(Count(crisp, isLit), 2000);
    // With 2400 lit pixels, fewer than 1200 may differ and the counts must agree within 120: edges
    // may vary, place and weight may not.
    EXPECT_LT(Difference(crisp, turned), Count(crisp, isLit) / 2);
    EXPECT_NEAR(Count(crisp, isLit), Count(turned, isLit), Count(crisp, isLit) / 20);
}

TEST_F(TextDrawing, FullPagesMakeRoomWithoutSpoilingWhatIsShown) {
    TextLayout layout;
    layout.SetPlain("Stay 👍");
    layout.SetStyle({.size = 50});
    DrawList2D kept;
    layout.Draw(kept, {10, 10});
    const Image before = Show(kept);
    DrawList2D others;
    // Forty sizes from 100 to 295, with 26 letters each, ask for 1040 large glyphs, so that older
    // ones have to give way.
    for (int size = 100; size < 300; size += 5) {
        Time::Advance();
        TextLayout other;
        other.SetPlain("ABCDEFGHIJKLMNOPQRSTUVWXYZ");
        other.SetStyle({.size = static_cast<float>(size)});
        other.Draw(others, {0, 0});
        others.Clear();
    }
    EXPECT_EQ(GlyphAtlas::PageCount(), 8);
    // The old list is not rebuilt, so its letters must still be where it expects them. The layout
    // is drawn anew and must look the same.
    EXPECT_EQ(Difference(Show(kept), before), 0);
    EXPECT_EQ(Difference(Show(layout), before), 0);
}

/// The large fonts would cost the start of the program a noticeable time.
TEST(FontFacesDeathTest, FontsAreOpenedWhenALetterNeedsThem) {
    // The threadsafe style starts the program again for this test, so fonts that earlier tests
    // opened are not mapped there.
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // in a process of its own
    const auto draw = [](const char* text) {
        TextLayout layout;
        layout.SetPlain(text);
        DrawList2D list;
        layout.Draw(list, {0, 0});
    };
    // Only the exit code comes back from that process: 0 if no Noto font was open after the Latin
    // text and both the CJK and the emoji font are after the second.
    EXPECT_EXIT(
        {
            draw("Welcome, Zoë! 12%");
            const bool isEarly = IsOpen("Noto");
            draw("日👍");
            std::exit(!isEarly && IsOpen("NotoSansCJK") && IsOpen("NotoColorEmoji") ? 0 : 1);
        },
        testing::ExitedWithCode(0), "");
}
