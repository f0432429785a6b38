/*
 * Checks which font face serves a letter, for plain and colored ones, and which regional forms
 * Chinese characters take. The second test swaps folders and a device that the whole process
 * shares, and puts the folders back at its end.
 */
#include "Engine/Core/Text.h"
#include "Engine/Device/Folders.h"
#include "Engine/Device/Preferences.h"
#include "Engine/Device/ScriptedDevice.h"
#include "Engine/Locale/Language.h"
#include "Engine/Text/FontFace.h"
#include "Engine/Text/FontFaces.h"
#include <gtest/gtest.h>

using namespace Engine;

TEST(Fonts, EveryLetterHasOne) {
    constexpr const char* Plain[] = {"a", "ő", "Ω", "Я", "ש", "ع", "،", "ह", "ไ", "漢", "한", "€", "→", "★",
        "❤", "1", "e\u0301", "g\u030D\u0353"};
    // U+FE0F asks for the colored picture, which is why the heart stands in both lists.
    constexpr const char* Colored[] = {"❤\uFE0F", "1\uFE0F\u20E3", "😀", "👍🏽", "🇯🇵", "👩‍🚀"};
    const auto check = [](const char* letter, bool isColored) {
        const std::u16string units = Text::ToUtf16(letter);
        const bool isPair = units[0] >= 0xD800 && units[0] < 0xDC00;
        // Joins a surrogate pair: 😀 is D83D DE00, so 0x10000 + (0x3D << 10) + 0x200 gives 0x1F600.
        const char32_t first =
            isPair ? 0x10000 + ((units[0] & 0x3FFu) << 10) + (units[1] & 0x3FFu) : units[0];
        for (const FontWeight weight : {FontWeight::Regular, FontWeight::Medium, FontWeight::Bold}) {
            const FontFace* face = FontFaces::Find(units, weight);
            // A failed assertion leaves only the lambda, so the letters after this one are still
            // checked.
            ASSERT_TRUE(face);
            EXPECT_TRUE(face->Has(first)) << letter;
            EXPECT_EQ(face->IsColored(), isColored) << letter;
        }
        EXPECT_TRUE(FontFaces::HasLetter(first)) << letter;
    };
    for (const char* letter : Plain)
        check(letter, false);
    for (const char* letter : Colored)
        check(letter, true);
    EXPECT_FALSE(FontFaces::HasLetter(0x10FFFF));
    EXPECT_TRUE(FontFaces::HasEmoji(0x1F600));
    EXPECT_FALSE(FontFaces::HasEmoji('1'));
}

TEST(Fonts, ChineseLettersHaveTheFormsOfTheirLanguage) {
    const Folders::Temporary folder;
    const auto content = Folders::Content(), data = Folders::Data();
    const auto forget = [] {
        Preferences::Reload();
        Language::Reload();
    };
    Folders::SetContent(folder.Path() / "content");
    Folders::SetData(folder.Path() / "data");
    WriteFile(folder.Path() / "content/terms/languages.json",
        R"([{"name": "English", "code": "en-GB"}, {"name": "日本語", "code": "ja"}, {"name": "繁體中文", "code": "zh-TW"}])",
        WriteSafety::Quick);
    {
        ScriptedDevice device;
        device.info.language = "ko";
        // Comes after the folders and the device are in place, so that preferences and language
        // are read from these.
        forget();
        using FontFaces::Forms;
        EXPECT_EQ(FontFaces::FormsOf(u"漢字"), Forms::Korean); // the device's, since English has none
        Language::SetCurrent("ja");
        EXPECT_EQ(FontFaces::FormsOf(u"漢字"), Forms::Japanese);
        Language::SetCurrent("zh-TW");
        EXPECT_EQ(FontFaces::FormsOf(u"漢字"), Forms::Traditional);
        // Kana or Hangul in the text outweigh the chosen language, here still Traditional Chinese.
        EXPECT_EQ(FontFaces::FormsOf(u"漢字と"), Forms::Japanese);
        EXPECT_EQ(FontFaces::FormsOf(u"漢字 한국"), Forms::Korean);
        EXPECT_NE(FontFaces::Find(u"骨", FontWeight::Medium, Forms::Japanese),
            FontFaces::Find(u"骨", FontWeight::Medium, Forms::Simplified));
    }
    // By now the scripted device is gone, and only EXPECT checks came before, so a failed one
    // cannot skip this. The reload comes last to read from the restored folders.
    Folders::SetContent(content);
    Folders::SetData(data);
    forget();
}
