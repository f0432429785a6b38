/*
 * Reads and writes one large document in two ways, into typed objects and into a generic tree.
 * History builds the objects once and registers their types, and Text turns them into JSON once,
 * so all four benchmarks work on the same content. Text calls History, which is why the types are
 * known before anything is read.
 */
#include "Engine/Core/Json.h"
#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

// Typed reading and writing of a saved game's kind of document, 2 MB long, beside the untyped tree of the
// JSON library.

using namespace Engine;

namespace {

struct Step {
    // Makes the type polymorphic, so that a Pay held as a Step can be told from a plain Step at
    // run time.
    virtual ~Step() = default;
    static void Describe(TypeBuilder<Step>& type) {
        type.WrittenField("tid", &Step::tid)
            .WrittenField("pid", &Step::pid)
            .WrittenField("aid", &Step::aid)
            .WrittenField("next", &Step::next);
    }
    std::string tid = "SPS";
    std::string pid = "player_0";
    int aid = 0;
    std::vector<std::shared_ptr<Step>> next;
};

struct Pay : Step {
    static void Describe(TypeBuilder<Pay>& type) {
        // Takes in the fields of Step, so that only the additional ones are listed here.
        type.Base<Step>()
            .WrittenField("amount", &Pay::amount)
            .WrittenField("shares", &Pay::shares)
            .WrittenField("loan", &Pay::loan);
    }
    int amount = 12000;
    std::vector<float> shares = {0.5f, 0.25f, 12.75f};
    bool loan = false;
};

const std::vector<std::shared_ptr<Step>>& History() {
    static const auto history = [] {
        Types::Register<Step, Pay>();
        std::vector<std::shared_ptr<Step>> steps;
        for (int i = 0; i < 5000; ++i) {
            auto step = std::make_shared<Step>();
            // Children take the next two numbers: step 1 has 7919, its payments 7920 and 7921. The
            // largest, about 39.6 million, fits an int.
            step->aid = i * 7919;
            for (int k = 0; k < 2; ++k) {
                auto pay = std::make_shared<Pay>();
                pay->aid = step->aid + k + 1;
                step->next.push_back(pay);
            }
            steps.push_back(step);
        }
        // 5000 steps with two payments each are 15,000 objects.
        return steps;
    }();
    return history;
}

const std::string& Text() {
    static const std::string text = ToJson(History(), SavedGameJson);
    return text;
}

void ReadTyped(benchmark::State& state) {
    for (auto _ : state) {
        std::vector<std::shared_ptr<Step>> steps;
        // A refused text would end early and look fast, so it is reported as an error.
        if (!FromJson(Text(), steps)) state.SkipWithError("refused");
        benchmark::DoNotOptimize(steps);
    }
    // Iterations times the length of the text, from which the library reports bytes per second.
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * Text().size()));
}

void ReadTree(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(nlohmann::json::parse(Text()));
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * Text().size()));
}

void WriteTyped(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(ToJson(History(), SavedGameJson));
}

void WriteTree(benchmark::State& state) {
    // Parsed before the loop, so that only dump is timed.
    const auto tree = nlohmann::json::parse(Text());
    for (auto _ : state)
        benchmark::DoNotOptimize(tree.dump());
}

}

BENCHMARK(ReadTyped)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadTree)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteTyped)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteTree)->Unit(benchmark::kMillisecond);
