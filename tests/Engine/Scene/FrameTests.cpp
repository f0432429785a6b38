/*
 * Runs whole frames and checks what happens in them: the order of stages, hooks and routines,
 * failures, fixed steps, clocks and memory use. Hooks, stages and routines write words into one
 * shared string, which is compared with the expected sequence. The fixture sets a frame to 0.02
 * seconds and resets Frame after a test; stages a test added are also removed by name. A replaced
 * operator new counts allocations for the last test.
 */
#include "Engine/Core/MainThread.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "LogCapture.h"
#include <cstdlib>
#include <gtest/gtest.h>
#include <new>

using namespace Engine;

namespace {

std::size_t s_Allocations = 0;

std::string s_Order;

struct Worker : Component {
    void Started() override { s_Order += "start "; }
    void FixedStep(float) override { s_Order += "step "; }
    void Update(float) override { s_Order += "update "; }
    void LateUpdate(float) override { s_Order += "late "; }
    void Destroyed() override { s_Order += "destroyed "; }
};

struct Quiet : Component {
    void Update(float) override { ++updates; }
    void LateUpdate(float) override { ++updates; }
    int updates = 0;
};

struct FrameTest : testing::Test {
    FrameTest() { Time::SetFixedFrameTime(0.02f); }
    ~FrameTest() override { Frame::Reset(); }
};

// A coroutine keeps its own copies of parameters taken by value, so text and wait outlive the call
// that started it.
Routine Say(std::string text, Wait wait) {
    co_await wait;
    s_Order += text;
}

}

// Counts what the frames of these tests allocate.
void* operator new(std::size_t size) {
    // This replaces operator new for the whole test program, so only differences of the counter
    // mean anything.
    ++s_Allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
// Memory from the operator new above comes from malloc, so both forms of delete must hand it to
// free.
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

TEST_F(FrameTest, StagesFollowEachOther) {
    // Listed from last to first, so that the order of adding can't produce the expected result by
    // chance.
    const struct {
        FrameStage stage;
        const char* name;
    } stages[] = {{FrameStage::End, "end"}, {FrameStage::Draw, "draw"}, {FrameStage::Layout, "layout"},
        {FrameStage::Camera, "camera"}, {FrameStage::Animation, "animation"}, {FrameStage::Tweens, "tweens"},
        {FrameStage::FixedStep, "worlds"}, {FrameStage::Clock, "clock"}};
    for (const auto& [stage, name] : stages)
        Frame::Add(stage, name, [name = name](float) { s_Order += std::string(name) + " "; });
    Worker* worker = Object::Create("worker")->Add<Worker>();
    worker->StartRoutine(Say("routine ", NextFrame()));
    worker->StartRoutine(Say("step-routine ", NextFixedStep()));
    worker->StartRoutine(Say("end-routine ", EndOfFrame()));
    MainThread::Post([] { s_Order += "posted "; });
    // Destroys the worker in the Update stage, after its own Update has run.
    Frame::Add(FrameStage::Update, "destroyer", [worker](float) { worker->Destroy(); });
    s_Order.clear();
    Frame::Run();
    for (const auto& [stage, name] : stages)
        Frame::Remove(name);
    Frame::Remove("destroyer");
    // Being destroyed during Update, the worker gets no LateUpdate, and its routines waiting for
    // the next frame and the end of the frame don't go on. Destroyed itself waits until after the
    // End stage.
    EXPECT_EQ(s_Order,
        "clock posted start step step-routine worlds update tweens animation camera layout draw end "
        "destroyed ");
    s_Order.clear();
    Frame::Run();
    EXPECT_EQ(s_Order, "");
}

TEST_F(FrameTest, AFailureInAStageIsLogged) {
    const LogCapture log;
    // An int carries no message, so the log is searched for the stage's name.
    Frame::Add(FrameStage::Tweens, "broken stage", [](float) { throw 5; });
    MainThread::Post([] { throw std::runtime_error("posted nonsense"); });
    bool ran = false;
    // Posted after the failing one, to show that the rest of the queue still runs.
    MainThread::Post([&ran] { ran = true; });
    Frame::Run();
    Frame::Remove("broken stage");
    EXPECT_TRUE(ran);
    EXPECT_TRUE(log.Contains("broken stage"));
    EXPECT_TRUE(log.Contains("posted nonsense"));
}

TEST_F(FrameTest, FixedStepsKeepUpWithTheClock) {
    int steps = 0;
    Frame::Add(FrameStage::FixedStep, "counter", [&steps](float dt) {
        EXPECT_FLOAT_EQ(dt, 0.02f);
        ++steps;
    });
    // Steps are frames * frameTime * scale / 0.02. For 0.1, scale 2 and 10 frames that is 2 / 0.02
    // = 100, ten steps in a frame. The time of a case is a whole number of steps, so it leaves
    // nothing over for the next one.
    const struct {
        float frameTime;
        float scale;
        int frames;
        int steps;
    } cases[] = {{0.02f, 1, 10, 10}, {0.005f, 1, 40, 10}, {0.1f, 1, 10, 50}, {1.0f / 60, 1, 60, 50},
        {0.1f, 0, 10, 0}, {0.1f, 2, 10, 100}};
    for (const auto& entry : cases) {
        steps = 0;
        Time::SetFixedFrameTime(entry.frameTime);
        Time::SetScale(entry.scale);
        for (int i = 0; i < entry.frames; ++i)
            Frame::Run();
        EXPECT_EQ(steps, entry.steps) << entry.frameTime << " * " << entry.scale;
    }
    Frame::Remove("counter");
}

TEST_F(FrameTest, ClocksMoveTogether) {
    Time::SetFixedFrameTime(0.25f);
    Time::SetUtcNow(MakeDate(2030, 1, 1));
    const double now = Time::Now();
    const double real = Time::RealNow();
    const std::uint64_t frame = Time::Frame();
    for (int i = 0; i < 8; ++i) {
        // Four frames of 0.25 run at full speed and four stand still: Now gains 1 second, while
        // RealNow and the date gain 2. A quarter is exact in binary, so the checks need no
        // tolerance.
        if (i == 4) Time::SetScale(0);
        Frame::Run();
    }
    EXPECT_EQ(Time::Delta(), 0);
    EXPECT_EQ(Time::UnscaledDelta(), 0.25f);
    EXPECT_EQ(Time::Now() - now, 1);
    EXPECT_EQ(Time::RealNow() - real, 2);
    EXPECT_EQ(Time::Frame() - frame, 8u);
    EXPECT_EQ(Time::UtcNow(), MakeDate(2030, 1, 1, 0, 0, 2));
}

TEST_F(FrameTest, NothingHappeningAllocatesNothing) {
    Object* root = Object::Create("root");
    std::vector<Quiet*> components;
    for (int i = 0; i < 100; ++i)
        components.push_back(Object::Create("quiet", root)->Add<Quiet>());
    // Neither wait ends during the test: twelve frames last 0.24 seconds, and the condition is
    // never true.
    components[0]->StartRoutine(Say("", Seconds(1000)));
    components[0]->StartRoutine(Say("", Until([] { return false; })));
    const Task<> delay = Delay(1000);
    // The first frames may still allocate while things start, so counting begins after two of
    // them.
    Frame::Run();
    Frame::Run();
    const std::size_t before = s_Allocations;
    for (int i = 0; i < 10; ++i)
        Frame::Run();
    EXPECT_EQ(s_Allocations - before, 0u);
    // Two warm-up and ten counted frames, with two hooks each, make 24.
    EXPECT_EQ(components[0]->updates, 24);
}
