/*
 * Builds artificial games with a given number of actions and times saving and searching them.
 * GameOf makes the game before the timing starts. Saving and bare writing both end in WriteFile
 * with a text of the same kind of game, so the difference between them is what producing the JSON
 * costs.
 */
#include "Engine/Core/Json.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/RegisterTypes.h"
#include <benchmark/benchmark.h>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <unistd.h>

// What a long game costs: late saves stand beside the bare writing of their bytes, searches beside those in a
// game that has just begun.

using namespace VRN2;

namespace {

Game GameOf(std::int64_t actions) {
    // Runs again for every game made, so the registration has to bear being repeated.
    RegisterRulesTypes();
    Game game;
    for (int i = 0; i < 4; ++i)
        game.Players().emplace_back(
            "player_" + std::to_string(i), "Name", GamePlayer::EType::AI, "", "", nullptr, "", "", "", "");
    for (std::int64_t i = 0; i < actions; ++i) {
        auto action = std::make_shared<ActionSetPlayerState>("player_1", EState::SpinToMoveState);
        // Each action carries one consequence: 3000 actions make 6000 action objects.
        action->AddConsequence(std::make_shared<ActionSetPlayerState>("player_1", EState::MoveState));
        action->SetUniqueId(game.GetGameHistory().GenerateUniqueId());
        game.RegisterAction(std::move(action));
    }
    return game;
}

/// Beside the old file, then in its place.
void WriteFile(const std::string& text) {
    // The process id keeps two benchmarks running at once out of each other's files.
    static const std::string path =
        (std::filesystem::temp_directory_path() / ("history-bench-" + std::to_string(getpid()))).string();
    // The stream is a temporary and closes at the end of this statement, so all bytes are handed
    // over before the rename.
    std::ofstream(path + ".new", std::ios::binary)
        .write(text.data(), static_cast<std::streamsize>(text.size()));
    std::filesystem::rename(path + ".new", path);
    // Leaves nothing behind; both benchmarks that write pay for this equally.
    std::filesystem::remove(path);
}

void History_SaveAfterAnAction(benchmark::State& state) {
    Game game = GameOf(state.range(0));
    std::string text = Engine::ToJson(game, Engine::SavedGameJson);
    for (auto _ : state) {
        // Marks the last action before each save, so that every iteration has a change to write.
        game.GetGameHistory().ActionChanged(*game.GetGameHistory().Actions().back()); // as if it were new
        // The former text is moved in and the new one takes its place; between the two it must not
        // be read.
        text = Engine::ToJson(game, Engine::SavedGameJson, std::move(text));
        WriteFile(text);
    }
}

void History_BareWriting(benchmark::State& state) {
    const std::string text = Engine::ToJson(GameOf(state.range(0)), Engine::SavedGameJson);
    for (auto _ : state)
        WriteFile(text);
    state.counters["bytes"] = static_cast<double>(text.size());
}

void History_Search(benchmark::State& state) {
    const Game game = GameOf(state.range(0));
    const GameHistory& history = game.GetGameHistory();
    for (auto _ : state) {
        benchmark::DoNotOptimize(history.FindAction("EG"));
        benchmark::DoNotOptimize(history.FindAction("PSE", "SPS"));
        benchmark::DoNotOptimize(history.FindAction(12345));
    }
}

}

BENCHMARK(History_SaveAfterAnAction)->Arg(3000)->MinTime(0.2);
BENCHMARK(History_BareWriting)->Arg(3000)->MinTime(0.2);
// The same lookups among 30 and 3000 actions: similar times mean that the length of the game
// hardly matters.
BENCHMARK(History_Search)->Arg(30)->Arg(3000)->MinTime(0.1);
