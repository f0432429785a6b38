#pragma once
#include "Rules/GameLogic/RunningGame.h"
#include "Rules/GameLogic/SavedGames.h"
#include "TVK/PersistentStorage/SaveSystem.h"
#include <functional>
#include <map>
#include <string>

namespace VRN2 {

const VRNDataStore& GetTestWorld();
/// The game's own content; none where it wasn't packed.
const VRNDataStore* GetPackedContent();

/// A local game of computer players, the first `numHumans` of them people.
GameSetupParams MakeSetup(int numPlayers, int numHumans = 0);
GameSetupParams MakeSimulation(int numPlayers);

/// Keeps saved games in memory: some tests save thousands.
class MemorySaves : public TVK::SaveSystem {
    void Write(std::string_view text, const std::string& name) override {
        m_Games[SavedGames::GetSaveGamePath() + name + ".vrn"] = text;
    }
    std::optional<std::string> Read(const std::string& path) const override { return m_Games.at(path); }
    void Remove(const std::string& path) override { m_Games.erase(path); }
    bool Contains(const std::string& path) const override { return m_Games.contains(path); }

    std::map<std::string, std::string> m_Games;
};

/// All that a replay and other devices must agree on.
std::string Snapshot(const Game& game);

/// What must hold after every action; empty where all is well.
std::string FindBrokenRule(const Game& game, const VRNDataStore& content);

/// Plays frame by frame until the game has ended, and looks at it after every action. Computer players need
/// no time to think.
void PlayToEnd(RunningGame& running, const std::function<void()>& afterAction = [] {});

}
