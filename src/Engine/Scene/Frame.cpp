/*
 * Drives the program frame by frame: Run interleaves the built-in passes over components, routines
 * and posted calls with the functions that other facilities have added at each stage. The lists of
 * these functions, the time left for fixed steps and the flags lie in one shared State. Run has to
 * open with Life::BeginFrame and close with Life::FreeDestroyed, since destroyed objects keep
 * their memory between the two. Reset takes the state back to its start but leaves the added calls
 * and the rate alone.
 */
#include "Engine/Scene/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/MainThread.h"
#include "Engine/Core/Routine.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Life.h"
#include "Engine/Scene/Scene.h"
#include <algorithm>
#include <array>
#include <chrono>
#include <memory>
#include <thread>
#include <vector>

namespace Engine::Frame {

namespace {

struct Call {
    std::string name;
    std::function<void(float)> run;
    bool isRemoved = false;
};

struct State {
    // Indexed by stage, so End must stay the last enumerator, or the array comes out too short.
    std::array<std::vector<std::shared_ptr<Call>>, static_cast<std::size_t>(FrameStage::End) + 1> calls;
    double untilStep = 0; ///< time that no fixed step has covered yet
    int rate = 60;
    int resets = 0;
    bool isQuitting = false;
    bool isFocused = true;
    bool isPaused = false;
};

// Never freed: facilities may take their calls back while the program ends.
State& The() {
    static auto* const state = new State;
    return *state;
}

void RunCalls(FrameStage stage, float dt) {
    auto& calls = The().calls[static_cast<std::size_t>(stage)];
    for (std::size_t i = 0; i < calls.size(); ++i) { // may grow
        // A copy, because the list may move its pointers to new memory when the running function
        // adds a call.
        const std::shared_ptr<Call> call = calls[i];
        if (call->isRemoved) continue;
        try {
            call->run(dt);
        } catch (...) {
            LogFailure("The frame's " + call->name + " failed");
        }
    }
    std::erase_if(calls, [](const auto& call) { return call->isRemoved; });
}

void RunFixedSteps() {
    double& untilStep = The().untilStep;
    untilStep += Time::Delta();
    // Whole steps are taken and the rest is carried over: with steps of 0.02 s, a delta of 0.05 s
    // gives two steps and leaves 0.01 s. Rounding lets a sum that falls a hair short of a step
    // count as one.
    while (untilStep + Time::Rounding >= Time::FixedStep) {
        untilStep -= Time::FixedStep;
        Life::RunFixedSteps(Time::FixedStep);
        RoutineRunner::Resume(Wait::Kind::FixedStep);
        RunCalls(FrameStage::FixedStep, Time::FixedStep);
    }
}

}

void Add(FrameStage stage, std::string name, std::function<void(float)> run) {
    The().calls[static_cast<std::size_t>(stage)].push_back(
        std::make_shared<Call>(std::move(name), std::move(run)));
}

void Remove(const std::string& name) {
    for (const auto& calls : The().calls) {
        for (const auto& call : calls) {
            if (call->name == name) call->isRemoved = true; // and leaves the list when the stage has run
        }
    }
}

void Run() {
    Life::BeginFrame();
    Time::Advance();
    const float dt = Time::Delta();
    RunCalls(FrameStage::Clock, dt);
    MainThread::RunPosted();
    RunCalls(FrameStage::Queue, dt);
    // Comes before the updates of this frame; a component first enabled after this line waits for
    // the next frame to be started and updated.
    Life::RunStarts();
    RunCalls(FrameStage::Start, dt);
    RunFixedSteps();
    Life::RunUpdates(dt);
    RunCalls(FrameStage::Update, dt);
    RoutineRunner::Resume(Wait::Kind::NextFrame);
    RunCalls(FrameStage::Routines, dt);
    RunCalls(FrameStage::Tweens, dt);
    RunCalls(FrameStage::Animation, dt);
    Life::RunLateUpdates(dt);
    for (const FrameStage stage :
        {FrameStage::LateUpdate, FrameStage::Camera, FrameStage::Layout, FrameStage::Draw})
        RunCalls(stage, dt);
    RoutineRunner::Resume(Wait::Kind::EndOfFrame);
    RunCalls(FrameStage::End, dt);
    Life::FreeDestroyed();
}

void RunUntilQuit() {
    using Clock = std::chrono::steady_clock;
    auto due = Clock::now();
    while (!The().isQuitting) {
        Run();
        if (Time::FixedFrameTime() > 0) continue;
        // At a rate of 60 the next frame is due about 16.67 ms after the last due time; if that
        // has passed already, it begins at once.
        due = std::max(due + std::chrono::nanoseconds(std::chrono::seconds(1)) / The().rate,
            Clock::now()); // a late frame is not made up for
        std::this_thread::sleep_until(due);
    }
    Life::TellQuitting();
}

void SetRate(int framesPerSecond) {
    // At least 1, since RunUntilQuit divides by it.
    The().rate = std::max(framesPerSecond, 1);
}
int Rate() {
    return The().rate;
}

void Quit() {
    The().isQuitting = true;
}
bool IsQuitting() {
    return The().isQuitting;
}

void SetFocused(bool focused) {
    if (std::exchange(The().isFocused, focused) != focused) Life::TellFocus(focused);
}

void SetPaused(bool paused) {
    if (std::exchange(The().isPaused, paused) != paused) Life::TellPause(paused);
}

Signal<>& WhenReset() {
    static auto* const signal = new Signal<>;
    return *signal;
}

int ResetCount() {
    return The().resets;
}

void Reset() {
    WhenReset().Raise();
    for (int round = 0; round < 3; ++round) { // last hooks may begin something new
        RoutineRunner::Shared().StopAll();
        Detail::RunningTask::DestroyAll();
        Scene::CloseAll();
        Life::FreeDestroyed();
    }
    MainThread::Clear();
    Time::SetScale(1);
    State& state = The();
    state.untilStep = 0;
    state.isQuitting = state.isPaused = false;
    state.isFocused = true;
    // Counted last, so listeners of WhenReset and the last hooks still see the old number.
    ++state.resets;
}

}
