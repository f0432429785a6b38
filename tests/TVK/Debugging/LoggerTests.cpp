/*
 * Checks the channel logger and the text lists in the preferences where it keeps its switches. A
 * listener collects the printed lines, marked W or E for warnings and errors, so tests can compare
 * them with the stored channel states. Logging on a new channel notes it as on; later calls
 * consult its switch and those of its prefixes. The logger's state is static and outlives a test,
 * so the fixture puts it back.
 */
#include "Engine/Core/Log.h"
#include "TVK/Debugging/M.h"
#include "TVK/Debugging/PlayerPrefsX.h"
#include "TemporaryData.h"
#include <gtest/gtest.h>
#include <thread>

using TVK::M;
using Lines = std::vector<std::string>;

namespace {

class Logger : public testing::Test {
protected:
    Logger() : m_WasEnabled(Engine::IsConsoleEnabled()) {
        Engine::SetConsoleEnabled(false);
        m_Listener = Engine::AddLogListener([this](Engine::LogLevel level, std::string_view text) {
            lines.push_back(std::string(level == Engine::LogLevel::Info  ? ""
                                    : level == Engine::LogLevel::Warning ? "W "
                                                                         : "E ") +
                std::string(text));
        });
        M::Init();
    }
    // The listener holds a pointer to this fixture and has to go before the lines it fills.
    ~Logger() override {
        Engine::RemoveLogListener(m_Listener);
        Engine::SetConsoleEnabled(m_WasEnabled);
        M::SetLogsEnabled(true);
        M::SetDisabledChannelsSuppressErrors(false);
        M::SetDisabledChannelsSuppressWarnings(false);
    }

    static Lines Stored() { return TVK::PlayerPrefsX::GetStringArray("tvk_channels"); }

    TemporaryData data;
    Lines lines;

private:
    int m_Listener = 0;
    bool m_WasEnabled;
};

TEST_F(Logger, PrintsWithItsChannel) {
    M::Log("Singleton", "made");
    M::Log("", "bare");
    // Booleans print with a capital letter, as True.
    M::LogF("Singleton", "{0} of {1}", 3, true);
    M::LogF("Singleton", "{0} {}"); // nothing to fill in
    EXPECT_EQ(lines, (Lines{"[Singleton] made", "bare", "[Singleton] 3 of True", "[Singleton] {0} {}"}));
    EXPECT_EQ(Stored(), (Lines{"Singleton:1", ":1"}));
}

TEST_F(Logger, APrefixThatIsOffSilencesWhatIsBelow) {
    // A new channel is noted together with the prefix before its dot.
    M::Log("AI.PickChoice", "1");
    EXPECT_EQ(Stored(), (Lines{"AI.PickChoice:1", "AI:1"}));
    // Turning off AI leaves the switch of AI.PickChoice on, but its plain lines stop. Warnings and
    // errors still pass until the two suppress settings below are on.
    M::EnableChannel("AI", false);
    M::Log("AI.PickChoice", "2");
    M::LogWarning("AI.PickChoice", "3");
    M::LogError("AI.PickChoice", "4");
    M::SetDisabledChannelsSuppressWarnings(true);
    M::SetDisabledChannelsSuppressErrors(true);
    M::LogWarning("AI.PickChoice", "5");
    M::LogError("AI.PickChoice", "6");
    EXPECT_EQ(lines, (Lines{"[AI.PickChoice] 1", "W [AI.PickChoice] 3", "E [AI.PickChoice] 4"}));
    // With false, only the channel's own switch is asked, not that of its prefix.
    EXPECT_TRUE(M::ChannelIsEnabled("AI.PickChoice", false));
    EXPECT_EQ(Stored(), (Lines{"AI.PickChoice:1", "AI:0"}));
}

TEST_F(Logger, NothingPrintsOrIsNotedWhileLogsAreOff) {
    M::SetLogsEnabled(false);
    M::LogError("New", "1");
    EXPECT_TRUE(lines.empty());
    EXPECT_TRUE(Stored().empty());
}

TEST_F(Logger, OnlyProblemsChangesNoSwitch) {
    // Plain lines are neither printed nor noted meanwhile, so New is stored after Other, once its
    // second line prints.
    M::SetOnlyProblems(true);
    M::Log("New", "1");
    M::LogErrorF("Other", "{0}", 2);
    M::SetOnlyProblems(false);
    M::Log("New", "3");
    EXPECT_EQ(lines, (Lines{"E [Other] 2", "[New] 3"}));
    EXPECT_EQ(Stored(), (Lines{"Other:1", "New:1"}));
}

TEST_F(Logger, SwitchesOutliveTheRunUnlessAnotherThreadSetThem) {
    M::EnableChannel("EventFeedback", false);
    // The other thread's switch holds in memory but is not stored. Init loads the switches again,
    // so Network is back to on.
    std::thread([] { M::EnableChannel("Network", false); }).join();
    EXPECT_FALSE(M::ChannelIsEnabled("Network"));
    M::Init();
    EXPECT_FALSE(M::ChannelIsEnabled("EventFeedback"));
    EXPECT_TRUE(M::ChannelIsEnabled("Network"));
}

TEST_F(Logger, LinesForTheDevelopersComputer) {
    // On a computer that is not the developer's the line prints as plain text. Once the names
    // match, whatever their case, it prints as an error.
    M::SetDevMachine("somewhere else");
    M::DevMachineLog("A", "1");
    M::Init("Build-7");
    M::SetDevMachine("build-7");
    M::DevMachineLogF("A", "{0}", 2);
    EXPECT_EQ(lines, (Lines{"[A] 1", "E [A] 2"}));
}

TEST_F(Logger, ListsOfTextsInThePreferences) {
    using namespace TVK::PlayerPrefsX;
    const auto store = [](std::string_view value) { Engine::Preferences::SetText("key", value); };

    EXPECT_TRUE(SetStringArray("key", Lines{"EventFeedback:0", "Singleton:1"}));
    EXPECT_EQ(Engine::Preferences::GetText("key"), "Aw8L|EventFeedback:0Singleton:1");
    // An entry may be empty or contain the separator itself, since the part before the first
    // separator tells where entries end.
    EXPECT_TRUE(SetStringArray("key", Lines{"Zoë 😀", "", "b|c"}));
    EXPECT_EQ(GetStringArray("key"), (Lines{"Zoë 😀", "", "b|c"}));
    // An entry of 256 characters or a missing one is refused, and the list of three stored before
    // stays untouched.
    EXPECT_FALSE(SetStringArray("key", Lines{std::string(256, 'x')}));
    EXPECT_FALSE(SetStringArray("key", std::vector<std::optional<std::string>>{std::nullopt}));
    EXPECT_EQ(GetStringArray("key").size(), 3u);
    EXPECT_TRUE(SetStringArray("key", Lines{}));
    // An empty list still has a head, so it can be told from a missing or broken one.
    EXPECT_EQ(Engine::Preferences::GetText("key"), "Aw==|");

    lines.clear();
    // A malformed head, no separator, a foreign character and too little text: each gives an empty
    // list and one error line.
    for (const char* broken : {"Aw=|", "Aw8L", "A*8L|abc", "Aw8L|short"}) {
        store(broken);
        EXPECT_TRUE(GetStringArray("key").empty()) << broken;
    }
    EXPECT_EQ(lines, Lines(4, "E Corrupt preference file for key"));
    // The same entries behind another head are well formed but not a string array, so the error
    // differs.
    store("AQ8L|EventFeedback:0Singleton:1");
    EXPECT_TRUE(GetStringArray("key").empty());
    EXPECT_EQ(lines.back(), "E key is not a string array");
}

}
