/*
 * Times single frames under different animation loads. Each benchmark first makes a Stage, which
 * fixes the frame time and on leaving resets the frame and lifts the fix, then builds its objects,
 * and only then enters the timing loop around Frame::Run. The work of setting up is therefore not
 * in the figures, and the empty frame can be subtracted from the others that move the same
 * thousand objects.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Time.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Frame.h"
#include <benchmark/benchmark.h>
#include <vector>

// Frames in which everything moves. 1,000 tweens may take 0.2 ms; the plain loop beside them moves as many
// objects by the same curve. An empty frame is part of each.

using namespace Engine;

namespace {

struct Stage {
    Stage() {
        // With a fixed step each iteration advances by the same 1/60 s, however long the frame
        // really took.
        Time::SetFixedFrameTime(1.0f / 60);
        Types::Register<Animator>();
    }
    ~Stage() {
        Frame::Reset();
        Time::SetFixedFrameTime(0);
    }
};

// The pointers are borrowed and nothing here deletes them: use them only while the Stage lives.
std::vector<Object*> MakeObjects() {
    std::vector<Object*> objects;
    Object* root = Object::Create("root");
    for (int i = 0; i < 1000; ++i)
        objects.push_back(Object::Create("card", root));
    return objects;
}

void AnimationEmptyFrame(benchmark::State& state) {
    const Stage stage;
    const auto objects = MakeObjects();
    for (auto _ : state)
        Frame::Run();
}

void AnimationPlainLoop(benchmark::State& state) {
    const Stage stage;
    const auto objects = MakeObjects();
    float time = 0;
    for (auto _ : state) {
        Frame::Run();
        // Such small steps need about a million iterations to reach 1, the end of the curve.
        time += 1e-6f;
        for (Object* object : objects)
            object->SetLocalPosition(Vector3(100, 50, 0) * Eased(Ease::InOutQuad, time));
    }
}

void AnimationTweens(benchmark::State& state) {
    const Stage stage;
    // 1e5 s at 1/60 s a frame are 6 million frames, so the tweens stay under way during the
    // measurement.
    for (Object* object : MakeObjects())
        Tween::MoveLocal(*object, {100, 50, 0}, 1e5f).SetEase(Ease::InOutQuad);
    for (auto _ : state)
        Frame::Run();
}

/// Vehicles as in the game: a clip that moves two parts, and transitions that wait for parameters.
void AnimationAnimators(benchmark::State& state) {
    const Stage stage;
    const Folders::Temporary content;
    const auto program = Folders::Content();
    Folders::SetContent(content.Path());
    // The file name must match the clip that the Idle state names below.
    WriteFile(content.Path() / "animations/bench_rock.json", R"({"loop": true, "tracks": [
        {"path": "Body", "property": "rotation", "keys": [[0, 0, 0, 0], [0.5, 0, 0, 5], [1, 0, 0, 0]]},
        {"path": "Body", "property": "scale", "keys": [[0, 1, 1, 1], [0.5, 1.1, 0.9, 1], [1, 1, 1, 1]]},
        {"path": "Wheel", "property": "position", "keys": [[0, 0, 0, 0], [0.3, 0, 0.1, 0], [1, 0, 0, 0]]}
    ]})");
    constexpr const char* text =
        R"({"children": [{"name": "Body"}, {"name": "Wheel"}], "Animator": {"layers": [{
        "states": [{"name": "Idle", "clip": "bench_rock"}, {"name": "Start", "length": 1}, {"name": "Drive"}],
        "transitions": [
            {"from": "Idle", "to": "Start", "when": ["Start"]},
            {"from": "Start", "to": "Drive", "when": ["end", "Accelerating"]},
            {"from": "Idle", "to": "Drive", "when": ["Accelerating", "IdleSeed > 0"]}
        ]
    }]}})";
    const auto vehicle = Template::Read("Vehicle", text);
    for (int i = 0; i < 100; ++i)
        vehicle->Copy();
    for (auto _ : state)
        Frame::Run();
    // Goes back to the former folder while the temporary one still exists; that one is destroyed
    // only after this line.
    Folders::SetContent(program);
}

void AnimationParticles(benchmark::State& state) {
    const Stage stage;
    for (int i = 0; i < 4; ++i) {
        auto* confetti = Object::Create("confetti")->Add<ParticleSystem>();
        confetti->loop = true;
        confetti->rate = 1000;
        confetti->most = 500;
        // At 1000 a second and 1 to 2 s of life about 1500 would fly at once, so the limit of 500
        // sets the load.
        confetti->lifetime = {1, 2};
        confetti->gravity = {0, -2, 0};
        confetti->haste = Curve({{0, {1, 0, 0}}, {1, {0.2f, 0, 0}}});
    }
    // 120 frames of 1/60 s are 2 s, the longest lifetime.
    for (int i = 0; i < 120; ++i)
        Frame::Run(); // until all fly
    for (auto _ : state)
        Frame::Run();
}

}

BENCHMARK(AnimationEmptyFrame)->Unit(benchmark::kMicrosecond);
BENCHMARK(AnimationPlainLoop)->Unit(benchmark::kMicrosecond);
BENCHMARK(AnimationTweens)->Unit(benchmark::kMicrosecond);
BENCHMARK(AnimationAnimators)->Unit(benchmark::kMicrosecond);
BENCHMARK(AnimationParticles)->Unit(benchmark::kMicrosecond);
