/*
 * Runs whole games between computer players, one seed after the other, and reports each as a line,
 * a story or a part of the statistics. Main loads the content, then for each seed builds a setup,
 * creates the game and hands it to Play, whose callback feeds the chosen report. Failures come
 * together in the log: each logged error raises a counter, and that counter decides the exit code.
 */
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Options.h"
#include "GameReport.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/RegisterTypes.h"
#include "Rules/Data/VRNDataStore.h"
#include "Statistics.h"
#include "TVK/Debugging/M.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"
#include <atomic>
#include <iostream>
#include <stdexcept>
#include <utility>

using namespace VRN2;
using Engine::Format;

namespace {

constexpr const char* Usage =
    "SelfPlay: computer players play whole games with the content as it is, and each game is a line.\n"
    "  --games N      how many (1)\n"
    "  --players P    2 to 4; without it, all of them by turns\n"
    "  --seed S       of the first game; the others follow (1)\n"
    "  --world CODE   (CL)\n"
    "  --story        tells the games turn by turn\n"
    "  --count        counts what was played and what won, in place of the lines\n"
    "  --content DIR  the folder that has the bundles\n"
    "Fails where a game gets stuck or logs an error.\n";

// Text that doesn't start with a number makes std::stoi throw; main calls this inside its try
// block, so the run ends with a logged error.
int GetNumber(const char* option, int otherwise) {
    const auto text = Engine::Options::Find(option);
    return text ? std::stoi(*text) : otherwise;
}

GameSetupParams MakeSetup(const VRNDataStore& content, int numPlayers) {
    GameSetupParams setup;
    setup.GameType = "LOCAL";
    setup.GameFlavour = "LOCAL_SINGLE";
    setup.WorldCode = Engine::Options::Find("world").value_or("CL");
    setup.PROTOTYPE_IsSimulation = true;
    std::vector<std::string> names;
    for (int i = 0; i < numPlayers; ++i) {
        GameSetupParams::PlayerParams& player = setup.Players[static_cast<std::size_t>(i)];
        player.Type = EPlayerType::AI;
        player.PlayerId = Format("player_{0}", i);
        player.PlayerName = names.emplace_back(content.GetRandomPlayerName(names));
        // Without a body peg in the content, PegBody keeps its default.
        if (const Peg* peg = content.GetRandomPegOfType(Peg::EType::Body)) player.PegBody = peg->UniqueId;
    }
    return setup;
}

// Calls watch after the start and after each update, before the limits are checked, so the actions
// of the last update are seen as well.
template <class Watch>
void Play(RunningGame& running, Watch watch) {
    running.Start();
    watch();
    std::size_t numActions = 0;
    // Idle is 0 in an update that brought an action and 1 in the next, so the eleventh quiet
    // update in a row gives up. The second limit catches games that stay busy but never finish.
    for (int idle = 0; !running.GetGame().HasGameFinished(); ++idle) {
        running.Update();
        watch();
        const std::size_t count = running.GetGame().GetGameHistory().Actions().size();
        if (std::exchange(numActions, count) != count) idle = 0;
        if (idle > 10) throw std::runtime_error("nobody does anything any more");
        if (count > 10000) throw std::runtime_error("it does not end");
    }
}

std::string ToLine(const Game& game, int seed) {
    std::string line = Format("seed {0}: {1} rounds, {2} actions, scores", seed, game.Rounds(),
        game.GetGameHistory().Actions().size());
    for (const GamePlayer& player : game.Players())
        line += Format(" {0}", player.SimStats().FinalScore);
    return line + ", winner " + ActionEndGame::GetWinnerId(game);
}

}

int main(int count, char** arguments) {
    Engine::Options::Set(count, arguments);
    if (Engine::Options::Has("help")) {
        std::cout << Usage;
        return 0;
    }
    std::atomic<int> numErrors = 0;
    // Installed before anything is loaded, so errors during loading count too. The counter is
    // atomic, so messages logged from several threads would still add up.
    Engine::AddLogListener(
        [&](Engine::LogLevel level, std::string_view) { numErrors += level == Engine::LogLevel::Error; });
    TVK::M::Init();
    TVK::M::SetOnlyProblems(true);
    RegisterRulesTypes();
    try {
        TVK::ResourceSystem::Init(
            TVK::ResourceSystemSettings().GetDefaultAssetBundleResourceLoadHandler(nullptr, true));
        VRNDataStore content;
        content.Load();
        const int numGames = GetNumber("games", 1), firstSeed = GetNumber("seed", 1);
        const bool isTold = Engine::Options::Has("story"), isCounted = Engine::Options::Has("count");
        Statistics statistics;
        for (int seed = firstSeed; seed < firstSeed + numGames; ++seed) {
            // Seeded before the setup is made, so that random draws for the players and for the
            // game both follow from the seed. That lets one game be repeated alone by giving its
            // seed.
            Engine::Random::Seed(static_cast<std::uint64_t>(seed));
            // Without the option, the seed sets the number of players: seed 1 gives 3, seed 2
            // gives 4 and seed 3 gives 2. The game keeps using the content, which therefore has to
            // outlive it.
            RunningGame running(CreateGame(MakeSetup(content, GetNumber("players", 2 + seed % 3))), content);
            try {
                // The story is tested first, so it takes precedence over counting.
                if (isTold) {
                    GameReport report(running, std::cout);
                    Play(running, [&] { report.Update(); });
                    report.Finish();
                } else if (isCounted) {
                    Play(running, [&] { statistics.Watch(running); });
                    statistics.Add(running);
                } else {
                    Play(running, [] {});
                }
            } catch (const std::exception& failure) {
                // Adds the seed to the message, so the failing game can be found again. The
                // exception leaves the loop, and later seeds are not played.
                throw std::runtime_error(Format("The game of seed {0}: {1}", seed, failure.what()));
            }
            if (!isCounted) std::cout << ToLine(running.GetGame(), seed) << '\n';
        }
        if (isCounted) statistics.Print(std::cout);
    } catch (const std::exception& failure) {
        // This passes through the listener above and so makes the exit code 1. An error logged
        // without an exception lets the games go on, but has the same effect on the code.
        Engine::LogError(failure.what());
    }
    return numErrors == 0 ? 0 : 1;
}
