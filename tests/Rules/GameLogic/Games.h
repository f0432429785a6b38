#pragma once
#include "Rules/Action/TestWorld.h"
#include "Rules/GameLogic/RunningGame.h"
#include <string>

namespace VRN2 {

const VRNDataStore& GetTestWorld();

/// A local game of computer players, the first `numHumans` of them people.
GameSetupParams MakeSetup(int numPlayers, int numHumans = 0);
GameSetupParams MakeSimulation(int numPlayers);

/// All that a replay and other devices must agree on.
std::string Snapshot(const Game& game);

/// What must hold after every action; empty where all is well.
std::string FindBrokenRule(const Game& game);

}
