/*
 * Tests how games are named, written, read back and refused, and how text is packed for sending.
 * The fixture uses the real FileSaveSystem in a temporary folder, because the tests look at the
 * files themselves. An automatic save is judged by HasValidAutoSave, which also puts a bad file
 * aside under another name. JSONToGame and DecompressString are fed damaged input and have to
 * refuse it.
 */
#include "Engine/Core/Bytes.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Games.h"
#include "LogCapture.h"
#include "Rules/GameLogic/SavedGames.h"
#include "TVK/Debugging/M.h"
#include "TVK/PersistentStorage/SaveSystem.h"
#include "TemporaryData.h"
#include <gmock/gmock.h>

using namespace VRN2;
using namespace VRN2::SavedGames;
using testing::HasSubstr;

namespace {

class SavedGame : public testing::Test {
protected:
    // The save system is shared by the whole process, so the destructor takes it away again and
    // the next fixture sets up its own.
    SavedGame() {
        TVK::M::Init();
        TVK::SaveSystem::Init(std::make_unique<TVK::FileSaveSystem>());
    }
    ~SavedGame() override { TVK::SaveSystem::Init(nullptr); }

    static bool IsValid() { return HasValidAutoSave(EType::LOCAL, EFlavour::LOCAL_FRIENDS, GetTestWorld()); }

    TemporaryData data;
    LogCapture log;
};

}

TEST_F(SavedGame, HasANameForEachKindOfGame) {
    EXPECT_EQ(AutoSaveFilename(EType::LOCAL, EFlavour::NONE), "#auto#_LOCAL");
    EXPECT_EQ(
        AutoSaveFilename(EType::MULTIPLAYER, EFlavour::ONLINE_FRIENDS), "#auto#_MULTIPLAYER_ONLINE_FRIENDS");
    EXPECT_EQ(AutoSaveFilename("LOCAL", ""), "#auto#_LOCAL");
    EXPECT_EQ(AutoSaveAbsolutePath(EType::LOCAL, EFlavour::LOCAL_FRIENDS),
        data.Path("SaveGames/#auto#_LOCAL_LOCAL_FRIENDS.vrn"));
}

TEST_F(SavedGame, CanBeResumedUntilItIsDeletedOrDamaged) {
    EXPECT_FALSE(IsValid());
    RunningGame running(CreateGame(MakeSetup(2)), GetTestWorld());
    running.Start();
    // Starting is enough to write the first automatic save; no turn has to be played.
    EXPECT_TRUE(IsValid());
    DeleteAllSaveFiles();
    EXPECT_FALSE(IsValid());
    DeleteAllSaveFiles(); // nothing there

    const std::string name = AutoSaveFilename(EType::LOCAL, EFlavour::LOCAL_FRIENDS);
    // The file is sound, but its game is of another kind than its name says, so it is refused like
    // a damaged one.
    running.GetGame().SetGameType("MULTIPLAYER");
    SaveGame(running.GetGame(), name);
    EXPECT_FALSE(IsValid()) << "nobody would come to play it";
    TVK::SaveSystem::SaveGame("{\"$type\":", name);
    EXPECT_FALSE(IsValid());
    EXPECT_TRUE(log.Contains("can't be read"));
    // The refused file is moved away, which leaves its name free for the next save. A number is
    // added to the new name if that is taken already.
    EXPECT_FALSE(TVK::FileSystem::File::Exists(data.Path("SaveGames/" + name + ".vrn")));
    // Both are kept: the one of the other kind of game, and the damaged one.
    EXPECT_NE(TVK::FileSystem::File::ReadAllText(data.Path("SaveGames/" + name + "_unreadable.vrn"))
                  .find("MULTIPLAYER"),
        std::string::npos);
    EXPECT_EQ(TVK::FileSystem::File::ReadAllText(data.Path("SaveGames/" + name + "_unreadable2.vrn")),
        "{\"$type\":");
}

/// Where files can't be written, the game goes on.
TEST_F(SavedGame, IsNotNeededToPlay) {
    // /dev/null is no folder, so nothing can be created beneath it, whatever rights the user has.
    TVK::FileSystem::Application::SetPersistentDataPath("/dev/null");
    RunningGame running(CreateGame(MakeSetup(2)), GetTestWorld());
    running.Start();
    EXPECT_TRUE(log.Contains("Saving the game"));
    EXPECT_EQ(running.GetGame().GetGameHistory().Actions().size(), 1u);
}

TEST_F(SavedGame, IsRefusedWhereItDoesntFit) {
    const std::string json = GameToJSON(CreateGame(MakeSetup(2)));
    std::string failure;
    // The untouched text has to load, or else the refusals below would prove nothing about the
    // changes.
    ASSERT_TRUE(JSONToGame(json, GetTestWorld(), &failure)) << failure;
    // An empty failure matches whatever message comes: those rows demand a refusal and leave its
    // wording open. The last row replaces the whole text with null.
    const struct {
        const char *what, *with, *failure;
    } cases[] = {
        {"\"m_GameType\":\"LOCAL\"", "\"m_GameType\":\"../../LOCAL\"", "no type of game"},
        {"LOCAL_FRIENDS", "x/y", "no flavour"},
        {"\"WorldCodeOverride\":\"CL\"", "\"WorldCodeOverride\":\"../CL\"", "no world"},
        {"player_1", "player_0", "can't be told apart"},
        {"\"m_PlayerType\":\"AI\"", "\"m_PlayerType\":\"GOD\"", "no type of player"},
        {"\"m_PlayOrder\":[0,1]", "\"m_PlayOrder\":[0,2]", "order of play"},
        {"VRN2.Data.Game,", "VRN2.Data.GamePlayer,", ""},
        {"{", "[{", ""},
        {json.c_str(), "null", "empty"},
    };
    for (const auto& [what, with, expected] : cases) {
        const std::string changed = Engine::Text::Replace(json, what, with);
        // Guards against a row that has gone stale: if the text sought no longer occurs, nothing
        // is changed and the row tests nothing.
        ASSERT_NE(changed, json) << what;
        EXPECT_FALSE(JSONToGame(changed, GetTestWorld(), &failure)) << with;
        EXPECT_THAT(failure, HasSubstr(expected));
    }
}

TEST_F(SavedGame, TravelsAsText) {
    const std::string text = "{\"name\":\"Zoë 🦆\"}";
    const std::string sent = CompressString(text);
    EXPECT_EQ(DecompressString(sent), text);
    // Empty text is a valid message and comes back as an empty string, unlike the refusals below,
    // which give no value.
    EXPECT_EQ(DecompressString(CompressString("")), "");
    const std::string bytes = *Engine::FromBase64(sent);
    // The text has 16 characters but takes 20 bytes in UTF-8, as ë needs two and the duck four; 20
    // is 0x14, lowest byte first. The size is passed to std::string because the literal would
    // otherwise end at its first zero.
    EXPECT_EQ(bytes.substr(0, 4), std::string("\x14\0\0\0", 4)) << "the length in bytes";

    const auto refuses = [](const std::string& received) { return !DecompressString(received); };
    EXPECT_TRUE(refuses("?"));
    EXPECT_TRUE(refuses(Engine::ToBase64("abc"))) << "no length";
    EXPECT_TRUE(refuses(Engine::ToBase64(std::string("\x05\0\0\0", 4) + bytes.substr(4))))
        << "longer than it says";
    EXPECT_TRUE(refuses(Engine::ToBase64(std::string("\x15\0\0\0", 4) + bytes.substr(4))))
        << "shorter than it says";
    EXPECT_TRUE(refuses(Engine::ToBase64(std::string("\xff\xff\xff\xff", 4) + bytes.substr(4))))
        << "too long";
    EXPECT_TRUE(refuses(Engine::ToBase64(bytes.substr(0, bytes.size() / 2)))) << "cut off";
}
