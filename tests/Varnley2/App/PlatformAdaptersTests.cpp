/*
 * Starts the game's storage under each platform adapter, saves a number and a game, starts again
 * and checks that the number is found and where the files lie. A second start is imitated by
 * dropping all that is held in memory, so a value can only come back from disk. Everything happens
 * in a temporary folder.
 */
#include "Engine/Device/Options.h"
#include "TVK/PersistentStorage/SaveSystem.h"
#include "TemporaryData.h"
#include "Varnley2/App/PlatformAdapters.h"
#include <gtest/gtest.h>

using namespace VRN2;
using TVK::PersistentStorage;
using TVK::Platform;
using TVK::SaveSystem;
using TVK::FileSystem::Application::PersistentDataPath;

namespace {

class PlatformAdapters : public testing::Test {
protected:
    // This body runs before m_Data is destroyed, so the adapters are gone when the old folders are
    // put back.
    ~PlatformAdapters() override {
        Engine::Options::Set({});
        Platform::Reset();
        SaveSystem::Init(nullptr);
    }

    /// Stores a value and a game, and answers whether a second start finds the value.
    template <class Adapter>
    static bool Keeps() {
        // Taken before Init, since an adapter may move the data path. Restart has to begin from
        // the same place, or an adapter that appends folders would append them twice.
        const std::string path = PersistentDataPath();
        Platform::Init<Adapter>(nullptr);
        PersistentStorage::SetInt("games", 3);
        PersistentStorage::Save();
        SaveSystem::SaveGame("game", "auto");
        Restart<Adapter>(path);
        return PersistentStorage::GetInt("games") == 3;
    }
    template <class Adapter>
    static void Restart(const std::string& path) {
        // Forgets the stored values and reads the preferences anew before the path is put back and
        // the adapter set up; without this the value could simply come from memory.
        PersistentStorage::Reset();
        Engine::Preferences::Reload();
        TVK::FileSystem::Application::SetPersistentDataPath(path);
        Platform::Init<Adapter>(nullptr);
    }

    TemporaryData m_Data;
};

}

TEST_F(PlatformAdapters, PhonesUsePreferencesAndFiles) {
    EXPECT_TRUE(Keeps<VRN2MobilePlatform>());
    EXPECT_EQ(Engine::Preferences::GetInt("games"), 3);
    EXPECT_EQ(Engine::ReadFile(m_Data.Path("SaveGames/auto.vrn")), "game");
}

TEST_F(PlatformAdapters, DevelopersCanReadTheirFile) {
    EXPECT_TRUE(Keeps<VRN2EditorPlatform>());
    EXPECT_NE(Engine::ReadFile(m_Data.Path("EditorSaveData.vrn2"))->find("games"), std::string::npos);
    // This adapter keeps the saved game in the preferences, under its name, and not in a file of
    // its own.
    EXPECT_TRUE(Engine::Preferences::Has("auto"));
}

TEST_F(PlatformAdapters, DesktopsEncryptTheirFile) {
    EXPECT_TRUE(Keeps<VRN2StandalonePlatform>());
    const auto file = Engine::ReadFile(m_Data.Path("Tovrick Game Studio/Varnley2/SaveData.vrn"));
    ASSERT_TRUE(file);
    EXPECT_TRUE(file->starts_with("VRN2"));
    // The key must not be readable in the file, whereas the saved game below is stored as plain
    // text.
    EXPECT_EQ(file->find("games"), std::string::npos);
    EXPECT_EQ(Engine::ReadFile(m_Data.Path("Tovrick Game Studio/Varnley2/SaveGames/auto.vrn")), "game");
}

TEST_F(PlatformAdapters, AResetElsewhereLeavesThePlayersStoreAlone) {
    ASSERT_TRUE(Keeps<VRN2StandalonePlatform>());
    // The reset is asked for together with another folder, and so may only empty the store in that
    // folder.
    Engine::Options::Set({"-persistentPathOverride", m_Data.Path("other"), "-resetPlayerPrefs"});
    Restart<VRN2StandalonePlatform>(m_Data.Path(""));
    EXPECT_EQ(PersistentDataPath(), m_Data.Path("other"));
    EXPECT_FALSE(PersistentStorage::HasKey("games"));
    // Writes the emptied store. If it went to the usual folder, the 3 would be lost and the last
    // check would fail.
    PersistentStorage::Save();

    Engine::Options::Set({});
    Restart<VRN2StandalonePlatform>(m_Data.Path(""));
    EXPECT_EQ(PersistentStorage::GetInt("games"), 3);
}

TEST_F(PlatformAdapters, StoreUsersHaveTheirFolders) {
    EXPECT_TRUE(Keeps<VRN2SteamPlatform>());
    EXPECT_TRUE(Engine::ReadFile(m_Data.Path("SaveData.vrn"))); // the user without an id
    EXPECT_EQ(Platform::Get()->GetAvatar("me"), nullptr);
}
