/*
 * Plays games by calling RunningGame::Update until they end, and times that as well as storing and
 * restoring the result. Content() sets up the libraries and the data on its first call, and every
 * RunningGame is given what it returns. LateGame keeps one finished game, whose text is written,
 * replayed and barely parsed by three benchmarks, so that their times belong to the same bytes.
 * Benchmarks that write hold a SaveFolder, which leads the save system into a temporary folder.
 */
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Device/Folders.h"
#include "Rules/Data/RegisterTypes.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/RunningGame.h"
#include "Rules/GameLogic/SavedGames.h"
#include "TVK/Debugging/M.h"
#include "TVK/FileSystem/FileSystem.h"
#include "TVK/PersistentStorage/SaveSystem.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"
#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

// Whole games of four computer players, and what it takes to save them after every action and to bring them
// back.

using namespace VRN2;

namespace {

// The static is filled once by the lambda and lives until the program ends, so the reference may
// be kept. Logging, types and resources are set up before the store loads.
const VRNDataStore& Content() {
    static const auto content = [] {
        TVK::M::Init();
        TVK::M::SetLogsEnabled(false); // the long games run out of houses
        RegisterRulesTypes();
        TVK::ResourceSystem::Init(
            TVK::ResourceSystemSettings().GetDefaultAssetBundleResourceLoadHandler(nullptr, true));
        auto store = std::make_unique<VRNDataStore>();
        store->Load();
        return store;
    }();
    return *content;
}

GameSetupParams Setup() {
    GameSetupParams setup;
    setup.GameType = "LOCAL";
    setup.GameFlavour = "LOCAL_SINGLE";
    setup.WorldCode = "CL";
    setup.PROTOTYPE_IsSimulation = true;
    // Every seat becomes a computer player, so no turn waits for input. The ids are player_0,
    // player_1 and so on.
    for (std::size_t i = 0; i < setup.Players.size(); ++i) {
        setup.Players[i].Type = EPlayerType::AI;
        setup.Players[i].PlayerId = "player_" + std::to_string(i);
    }
    return setup;
}

// The finished game comes back inside its RunningGame, because GetGame only lends it. The loop has
// no other way out than the end of the game.
std::unique_ptr<RunningGame> PlayWholeGame() {
    auto running = std::make_unique<RunningGame>(CreateGame(Setup()), Content());
    running->Start();
    while (!running->GetGame().HasGameFinished())
        running->Update();
    return running;
}

void WholeGame(benchmark::State& state) {
    // Loads the content before the timing starts, or the first game would pay for it.
    Content();
    // Seeded once, outside the loop: the iterations play different games, but the same series of
    // them each time.
    Engine::Random::Seed(1);
    std::size_t actions = 0;
    for (auto _ : state)
        actions += PlayWholeGame()->GetGame().GetGameHistory().Actions().size();
    // kAvgIterations divides the sum by the iterations, which gives actions per game.
    state.counters["actions"] =
        benchmark::Counter(static_cast<double>(actions), benchmark::Counter::kAvgIterations);
}

/// Nobody gets past the middle of the board, so that the game becomes as long as wanted: its end should take
/// no longer than its beginning.
void LongGame(benchmark::State& state) {
    Content();
    for (auto _ : state) {
        // Seeded anew in each iteration, so that all of them play the same game.
        Engine::Random::Seed(1);
        RunningGame running(CreateGame(Setup()), Content());
        running.Start();
        Game& game = running.GetGame();
        while (static_cast<int>(game.GetGameHistory().Actions().size()) < state.range(0)) {
            // Before each update, whoever has reached the Adult section goes back to the first
            // place of YoungAdult.
            for (GamePlayer& player : game.Players()) {
                if (player.CurrentBoardLocation().section == ESection::Adult)
                    player.SetCurrentBoardLocation({ESection::YoungAdult, 0});
            }
            running.Update();
        }
    }
    state.SetComplexityN(state.range(0));
}

// The content's static is complete before this one is, so at exit the game is destroyed first and
// never outlives its content.
const Game& LateGame() {
    static const auto late = PlayWholeGame();
    return late->GetGame();
}

// The folder is a member, so it exists before the constructor's body uses its path, and it goes
// only after the destructor's body has taken the save system away.
class SaveFolder {
public:
    SaveFolder() {
        TVK::FileSystem::Application::SetPersistentDataPath(m_Folder.Path().string());
        TVK::SaveSystem::Init(std::make_unique<TVK::FileSaveSystem>());
    }
    ~SaveFolder() { TVK::SaveSystem::Init(nullptr); }

private:
    Engine::Folders::Temporary m_Folder;
};

void SaveLateInTheGame(benchmark::State& state) {
    const SaveFolder folder;
    // A game of its own, since the loop changes it and LateGame is const.
    Game game = std::move(PlayWholeGame()->GetGame());
    // The first save stays outside the loop, so that each measured one follows an earlier save.
    SavedGames::SaveGame(game, "game");
    for (auto _ : state) {
        game.GetGameHistory().ActionChanged(
            *game.GetGameHistory().Actions().back()); // as if it had just come
        SavedGames::SaveGame(game, "game");
    }
}

void WriteTheSameBytes(benchmark::State& state) {
    const SaveFolder folder;
    const std::string text = SavedGames::GameToJSON(LateGame());
    for (auto _ : state)
        TVK::SaveSystem::SaveGame(text, "game");
    state.counters["bytes"] = static_cast<double>(text.size());
}

void ReadAndReplay(benchmark::State& state) {
    const std::string text = SavedGames::GameToJSON(LateGame());
    for (auto _ : state) {
        RunningGame running(std::move(*SavedGames::JSONToGame(text, Content())), Content());
        running.Start();
        running.Update();
        // One Update must bring back the whole history: the replay is over and the game is
        // finished again. Otherwise the time would mean nothing.
        if (running.IsReplaying() || !running.GetGame().HasGameFinished())
            state.SkipWithError("not restored");
    }
}

void ReadTheSameTextBarely(benchmark::State& state) {
    const std::string text = SavedGames::GameToJSON(LateGame());
    for (auto _ : state)
        benchmark::DoNotOptimize(nlohmann::json::parse(text));
}

}

BENCHMARK(WholeGame)->Unit(benchmark::kMillisecond);
// Runs with 512, 1024, 2048, 4096 and 8192 actions; Complexity() fits a curve to the times, which
// should double with the actions.
BENCHMARK(LongGame)->RangeMultiplier(2)->Range(512, 8192)->Unit(benchmark::kMillisecond)->Complexity();
BENCHMARK(SaveLateInTheGame)->Unit(benchmark::kMicrosecond);
BENCHMARK(WriteTheSameBytes)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadAndReplay)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadTheSameTextBarely)->Unit(benchmark::kMicrosecond);
