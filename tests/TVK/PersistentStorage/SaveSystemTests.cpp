/*
 * Runs one scenario of checking, saving, loading and deleting against three save handlers, one
 * after another, through the static SaveSystem interface. Init hands over a handler, which
 * replaces the one before, and both tests pass null when they are done. The second test sets the
 * clock to check the name that a game gets when none is given.
 */
#include "Engine/Core/Time.h"
#include "LogCapture.h"
#include "TVK/PersistentStorage/PlayerPrefsPersistentStorage.h"
#include "TVK/PersistentStorage/SaveSystem.h"
#include "TemporaryData.h"
#include <gtest/gtest.h>

using namespace TVK;

TEST(SaveSystem, EveryHandlerFindsGamesByTheirPath) {
    const TemporaryData data;
    const LogCapture log;
    PersistentStorage::Init(std::make_unique<PlayerPrefsPersistentStorage>());
    const std::string path = data.Path("SaveGames/#auto#_x.vrn");
    // The explicit length keeps the zero byte inside the blob; without it the string would end
    // after "a".
    const std::string blob("a\0\xFF", 3);
    std::vector<std::unique_ptr<SaveSystem>> handlers;
    handlers.push_back(std::make_unique<FileSaveSystem>());
    handlers.push_back(std::make_unique<PlayerPrefsSaveSystem>());
    handlers.push_back(std::make_unique<PersistentStorageSaveSystem>());
    for (auto& handler : handlers) {
        SaveSystem::Init(std::move(handler));
        EXPECT_FALSE(SaveSystem::HasValidAutoSave(path));
        SaveSystem::SaveGame("older", "#auto#_x");
        SaveSystem::SaveGame(blob, "#auto#_x");
        EXPECT_TRUE(SaveSystem::HasValidAutoSave(path));
        EXPECT_EQ(SaveSystem::LoadGame(path), blob);
        SaveSystem::DeleteGame(path);
        // Deleting a game that is already gone must do nothing.
        SaveSystem::DeleteGame(path);
        EXPECT_FALSE(SaveSystem::HasValidAutoSave(path));
    }
    // A missing game is no value for the handler installed last, whereas the file handler below
    // throws.
    EXPECT_EQ(SaveSystem::LoadGame(path), std::nullopt);
    SaveSystem::Init(std::make_unique<FileSaveSystem>());
    EXPECT_ANY_THROW(SaveSystem::LoadGame(path));
    SaveSystem::Init(nullptr);
}

TEST(SaveSystem, GamesWithoutNameAreNamedAfterTheTime) {
    const TemporaryData data;
    const Engine::DateTime before = Engine::Time::UtcNow();
    const Engine::DateTime moment = Engine::MakeDate(2024, 3, 5, 14, 7, 9);
    // Subtracting the local offset makes the local time 14:07:09 in whatever zone the test runs.
    Engine::Time::SetUtcNow(moment - Engine::Time::LocalOffset(moment));
    SaveSystem::Init(std::make_unique<FileSaveSystem>());
    SaveSystem::SaveGame("game", "");
    EXPECT_EQ(Engine::ReadFile(data.Path("SaveGames/2024-03-05.14-07-09.vrn")), "game");
    SaveSystem::Init(std::make_unique<PlayerPrefsSaveSystem>());
    SaveSystem::SaveGame("game", "");
    EXPECT_TRUE(Engine::Preferences::Has("2024-03-05")); // the time looks like the ending of a file
    SaveSystem::Init(nullptr);
    Engine::Time::SetUtcNow(before);
}
