/*
 * Checks the lookup of translated terms, the choice of language and the labels that follow it. The
 * fixture writes a small set of languages and term files into a temporary folder, points the
 * content and data folders there and makes the engine read everything anew. Tests set the device's
 * language or the player's choice, call Forget to act out a restart, and compare the answers.
 * Folders, preferences and language are global, so the fixture puts them back at the end.
 */
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include "Engine/Device/Preferences.h"
#include "Engine/Device/ScriptedDevice.h"
#include "Engine/Locale/Language.h"
#include "Engine/Locale/TermLabel.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "Engine/Scene/Scene.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

// Takes the text that TermLabel shows on the same object; the first value reveals whether anything
// was written at all.
struct Label : Component, ITermTarget {
    static void Describe(TypeBuilder<Label>& type) { type.Base<Component>(); }
    std::string text = "untouched";
    void ShowTerm(const std::string& translation) override { text = translation; }
};

class Languages : public testing::Test {
protected:
    // The old folders are remembered before the body replaces them, so that the destructor can
    // restore them.
    Languages() : m_Content(Folders::Content()), m_Data(Folders::Data()) {
        Folders::SetContent(m_Folder.Path() / "content");
        Folders::SetData(m_Folder.Path() / "data");
        // The last language but one is disabled and based on itself: a lookup in it must give up
        // instead of going in circles.
        Write("languages.json", R"([
            {"name": "English", "code": "en-GB"}, // the first one is the last resort
            {"name": "American", "code": "en-US", "basedOn": "en-GB"},
            {"name": "Hidden", "code": "xx", "enabled": false, "basedOn": "xx"},
            {"name": "עברית", "code": "he", "rightToLeft": true}])");
        Write("en-GB/hub.json",
            R"({"Hub": {"Button": {"OK": "OK", "Colour": "Colour"}, "Invite": "{[Player]} invites you to {[Game]}. {[Player]}!"}})");
        // Terms may be nested objects or paths with slashes. The number isn't a text and causes
        // the one warning that the first test expects.
        Write("en-GB/game.json", R"({"Menu/Quit": "Quit", "Menu/Number": 5})");
        Write("en-US/all.json", R"({"Hub/Button/Colour": "Color"})");
        Write("he/all.json", R"({"Hub/Button/OK": "אישור"})");
        device.info.language = "en";
        // Has to come after the files and the device's language are in place, since both are read
        // anew from here on.
        Forget();
        m_Listener = AddLogListener([this](LogLevel level, std::string_view line) {
            if (level != LogLevel::Info) warnings.emplace_back(line);
        });
    }

    ~Languages() override {
        // The listener writes into this object, so it goes first; the folders are back before
        // Forget, which then drops what came from the temporary ones.
        RemoveLogListener(m_Listener);
        Folders::SetContent(m_Content);
        Folders::SetData(m_Data);
        Forget();
        Frame::Reset();
    }

    void Write(const char* name, const char* text) {
        WriteFile(m_Folder.Path() / "content/terms" / name, text, WriteSafety::Quick);
    }
    static void Forget() {
        Preferences::Reload();
        Language::Reload();
    }

    ScriptedDevice device;
    std::vector<std::string> warnings;

private:
    Folders::Temporary m_Folder;
    std::filesystem::path m_Content, m_Data;
    int m_Listener = 0;
};

}

TEST_F(Languages, TranslatesAndFillsIn) {
    EXPECT_EQ(Language::Translate("Hub/Button/OK"), "OK");
    EXPECT_EQ(Language::Translate("Menu/Quit"), "Quit");
    // Values are put in once and not searched again: the "{[Game]}" that came in as the player's
    // name stays as it is.
    EXPECT_EQ(Language::Translate("Hub/Invite", {{"Player", "{[Game]}"}, {"Game", "Varnley"}}),
        "{[Game]} invites you to Varnley. {[Game]}!");
    // A placeholder without a value is left standing.
    EXPECT_EQ(Language::Translate("Hub/Invite", {{"Game", "x"}}), "{[Player]} invites you to x. {[Player]}!");
    EXPECT_EQ(Language::Find("Hub/Button/OK", {}, "he"), "אישור");
    // A language is found by its name as well as by its code.
    EXPECT_EQ(Language::Find("Hub/Button/Colour", {}, "American"), "Color");
    EXPECT_EQ(Language::Find("Menu/Quit", {}, "en-US"), "Quit"); // from the one that it is based on
    EXPECT_EQ(Language::Find("Menu/Quit", {}, "xx"), std::nullopt);
    // This path leads to a group of terms, not to a term.
    EXPECT_EQ(Language::Find("Hub/Button", {}), std::nullopt);
    EXPECT_EQ(Language::Find(""), std::nullopt);
    ASSERT_EQ(warnings.size(), 1u); // of the wrong file alone
    EXPECT_NE(warnings[0].find("content/terms/en-GB/game.json:1:"), std::string::npos) << warnings[0];

    // A missing term shows the last part of its path. Asking twice warns once, which makes 2 with
    // the warning above.
    EXPECT_EQ(Language::Translate("Hub/Nowhere/Lost"), "Lost");
    EXPECT_EQ(Language::Translate("Hub/Nowhere/Lost"), "Lost");
    EXPECT_EQ(warnings.size(), 2u);
}

TEST_F(Languages, TheChoiceIsKept) {
    EXPECT_EQ(Language::Names(), (std::vector<std::string>{"English", "American", "עברית"}));
    EXPECT_EQ(Language::Current().code, "en-GB");
    device.info.language = "en-US";
    Forget();
    EXPECT_EQ(Language::Current().code, "en-US");
    // No language has this code, but the part before the dash finds "he".
    device.info.language = "he-IL";
    Forget();
    EXPECT_TRUE(Language::Current().rightToLeft);
    // Nothing fits, so the first language is taken.
    device.info.language = "zz";
    Forget();
    EXPECT_EQ(Language::Current().code, "en-GB");

    // From here the player's choice outweighs the device, which still says "zz"; the refused name
    // doesn't disturb it.
    EXPECT_TRUE(Language::SetCurrent("American"));
    EXPECT_FALSE(Language::SetCurrent("Klingon"));
    Forget();
    EXPECT_EQ(Language::Current().code, "en-US");
}

TEST_F(Languages, LabelsFollow) {
    Object* const parent = Object::Create("Parent");
    // The values sit on the parent and the label on its child, so they must be found further up.
    auto* const values = parent->Add<TermValues>();
    Object* const object = Object::Create("Label", parent);
    auto* const label = object->Add<Label>();
    auto* const term = object->Add<TermLabel>();
    EXPECT_EQ(label->text, "untouched");
    term->SetTerm("Hub/Button/Colour");
    EXPECT_EQ(label->text, "Colour");
    Language::SetCurrent("en-US");
    EXPECT_EQ(label->text, "Color");

    // An inactive label stays as it is and catches up when it is switched on again.
    object->SetActive(false);
    Language::SetCurrent("en-GB");
    EXPECT_EQ(label->text, "Color");
    object->SetActive(true);
    EXPECT_EQ(label->text, "Colour");

    term->SetTerm("Hub/Invite");
    // Set after the term, so each value must refresh the text already shown.
    values->Set("Player", "Ann");
    values->Set("Game", "Varnley");
    EXPECT_EQ(label->text, "Ann invites you to Varnley. Ann!");
    parent->Destroy();
    Language::SetCurrent("he"); // nobody is there to follow
}
