/*
 * Checks routines, which are coroutines that wait for frames, clocks, conditions, tasks and one
 * another. A test starts them through a runner or a component, runs frames by hand and then
 * compares the text that the routines wrote into a shared string, so that string shows both what
 * ran and in which order. Frame time is fixed, which makes every wait a countable number of
 * frames. The later tests cover how routines end: by failure, by being stopped or with their
 * owner.
 */
#include "Engine/Core/Routine.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "LogCapture.h"
#include <gtest/gtest.h>
#include <stdexcept>

using namespace Engine;

namespace {

// Each frame lasts 0.1 seconds whatever the machine does. The destructor's body resets the frame
// state while the runner and the text are still alive, since members are destroyed after it.
struct RoutineTest : testing::Test {
    RoutineTest() { Time::SetFixedFrameTime(0.1f); }
    ~RoutineTest() override { Frame::Reset(); }

    RoutineHandle Start(Routine routine) { return runner.Start(std::move(routine)); }
    static void Run(int frames) {
        while (frames-- > 0)
            Frame::Run();
    }

    RoutineRunner runner;
    std::string order;
};

// The text and the wait are taken by value, so the coroutine keeps its own copies. The string is
// only referred to and must outlive the routine.
Routine Note(std::string& order, std::string text, Wait wait) {
    co_await wait;
    order += text;
}

/// Writes when it is cleaned up.
struct Trace {
    std::string& order;
    std::string text;
    ~Trace() { order += text; }
};

struct Idle : Component {};

}

TEST_F(RoutineTest, ItsFirstStretchRunsInsideTheStartCall) {
    // The string comes as a parameter and not as a capture: a coroutine keeps its parameters, but
    // captures stay in the lambda object, which may be gone when the routine goes on.
    const auto routine = [](std::string& order) -> Routine {
        order += "a";
        co_await NextFrame();
        order += "b";
    };
    Routine waiting = routine(order);
    EXPECT_EQ(order, ""); // as a value it has not begun
    const RoutineHandle handle = Start(std::move(waiting));
    EXPECT_EQ(order, "a");
    EXPECT_TRUE(handle.IsRunning());
    Run(1);
    EXPECT_EQ(order, "ab");
    EXPECT_FALSE(handle.IsRunning());
}

TEST_F(RoutineTest, WaitsLastAsLongAsTheySay) {
    // At half speed a frame adds 0.05 seconds of game time but 0.1 of real time, so half a second
    // takes 10 frames by the one clock and 5 by the other.
    Time::SetScale(0.5f);
    bool isOpen = false;
    const struct {
        Wait wait;
        int frames;
    } cases[] = {{NextFrame(), 1}, {Seconds(0), 1}, {Seconds(0.5f), 10}, {RealSeconds(0.5f), 5},
        {RealSeconds(0), 1}, {NextFixedStep(), 1}, {EndOfFrame(), 1},
        {Until([&isOpen] { return isOpen; }), 12}};
    std::vector<RoutineHandle> handles;
    // Counting starts at 1 to include the frame in which a routine ends: one that ends in frame 5
    // is seen running after frames 1 to 4, which gives 1 + 4.
    std::vector<int> frames(std::size(cases), 1);
    for (const auto& entry : cases)
        handles.push_back(Start(Note(order, "", entry.wait)));
    for (int frame = 1; frame < 15; ++frame) {
        // The condition turns true just before frame 12 runs, so that is the frame in which the
        // last case ends.
        isOpen = frame >= 12;
        Frame::Run();
        for (std::size_t i = 0; i < handles.size(); ++i)
            frames[i] += handles[i].IsRunning() ? 1 : 0;
    }
    for (std::size_t i = 0; i < handles.size(); ++i)
        EXPECT_EQ(frames[i], cases[i].frames) << "case " << i;
}

TEST_F(RoutineTest, GoesOnAtItsPointOfTheFrame) {
    // They start in another order than the one expected below, so the point of the frame must
    // decide and not the order of starting.
    Start(Note(order, "end ", EndOfFrame()));
    Start(Note(order, "frame ", NextFrame()));
    Start(Note(order, "step ", NextFixedStep()));
    Run(1);
    EXPECT_EQ(order, "step frame end ");
}

TEST_F(RoutineTest, WaitsForOthersHoweverDeep) {
    struct Deep {
        // Never waits for a frame itself, so however deep it goes it ends within the call that
        // begins it.
        static Routine Go(int depth) {
            if (depth > 0) co_await Go(depth - 1);
        }
    };
    const auto outer = [](std::string& order) -> Routine {
        co_await Note(order, "inner ", NextFrame());
        co_await Routine(); // none
        // A thousand routines inside one another, then 200,000 one after another that end at once:
        // neither may use up the stack.
        co_await Deep::Go(1000);
        for (int i = 0; i < 200'000; ++i)
            co_await Deep::Go(0);
        order += "outer";
    };
    Start(outer(order));
    EXPECT_EQ(order, "");
    // Only the inner note waits for a frame. Everything after it ends at once, so one frame is
    // enough for the whole routine.
    Run(1);
    EXPECT_EQ(order, "inner outer");
}

TEST_F(RoutineTest, WaitsForTasksOperationsAndStartedRoutines) {
    struct Loading : Operation {
        bool IsDone() const override { return isDone; }
        bool isDone = false;
    };
    const auto loading = std::make_shared<Loading>();
    const TaskSource<int> source;
    const RoutineHandle other = Start(Note(order, "other ", Seconds(0.3f)));
    const auto routine = [](std::string& order, Task<int> task, std::shared_ptr<Loading> loading,
                             RoutineHandle other) -> Routine {
        co_await std::shared_ptr<Operation>(); // an unknown one never began
        order += std::to_string(co_await task) + " ";
        co_await loading;
        order += "loaded ";
        co_await other;
        order += "done";
    };
    Start(routine(order, source.Task(), loading, other));
    // The task has its outcome before the frame, but the routine is still waiting for it and
    // writes the number when the frame runs.
    source.Succeed(7);
    Run(1);
    EXPECT_EQ(order, "7 ");
    loading->isDone = true;
    // The other routine needs 0.3 seconds, about three frames, and one has passed. Loading is
    // found done first, so "loaded" comes before "other".
    Run(3);
    EXPECT_EQ(order, "7 loaded other done");
}

TEST_F(RoutineTest, AFailureEndsOnlyThatRoutine) {
    const LogCapture log;
    const auto failing = []() -> Routine {
        co_await NextFrame();
        throw std::runtime_error("lost");
    };
    const auto catching = [](std::string& order, Routine inner) -> Routine {
        try {
            co_await std::move(inner);
        } catch (const std::runtime_error& failure) {
            order += failure.what();
        }
    };
    Start(catching(order, failing()));
    const RoutineHandle failed = Start(failing());
    // Here the condition itself throws when it is asked, which must end the routine just as a
    // throw in its body does.
    const RoutineHandle asking =
        Start(Note(order, "", Until([]() -> bool { throw std::runtime_error("unknown"); })));
    Start(Note(order, " other", NextFrame()));
    Run(1);
    EXPECT_EQ(order, "lost other");
    EXPECT_FALSE(failed.IsRunning());
    EXPECT_FALSE(asking.IsRunning());
    // Two routines failed with nobody to catch it. The failure caught by the outer routine is not
    // logged.
    ASSERT_EQ(log.lines.size(), 2u);
    EXPECT_TRUE(log.Contains("lost"));
    EXPECT_TRUE(log.Contains("unknown"));
}

TEST_F(RoutineTest, StoppingCleansUp) {
    const auto inner = [](std::string& order) -> Routine {
        const Trace trace{order, "inner "};
        co_await Seconds(100);
    };
    const auto outer = [](std::string& order, Routine inner) -> Routine {
        const Trace trace{order, "outer"};
        co_await std::move(inner);
    };
    // The outer routine begins the inner one within this call, so both traces exist before the
    // stop. The inner one is cleaned up first.
    const RoutineHandle handle = Start(outer(order, inner(order)));
    Run(1);
    handle.Stop();
    EXPECT_EQ(order, "inner outer");
    EXPECT_FALSE(handle.IsRunning());
    // Stopping a second time, or through a handle that never had a routine, must do no harm, and
    // neither must the next frame.
    handle.Stop();
    RoutineHandle().Stop();
    Run(1);
}

TEST_F(RoutineTest, EndsWithItsComponent) {
    Object* object = Object::Create("Owner");
    Idle* owner = object->Add<Idle>();
    const auto routine = [](std::string& order, std::string text) -> Routine {
        const Trace trace{order, std::move(text)};
        co_await Seconds(100);
    };
    owner->StartRoutine(routine(order, "a"));
    owner->SetEnabled(false); // its own switch doesn't count
    EXPECT_EQ(order, "");
    object->SetActive(false);
    EXPECT_EQ(order, "a");

    const LogCapture log;
    // An object that is not active takes no routines: the handle is not running and one line is
    // logged. The routine never began, so its trace writes nothing.
    EXPECT_FALSE(owner->StartRoutine(routine(order, "b")).IsRunning());
    EXPECT_EQ(log.lines.size(), 1u);

    order.clear();
    object->SetActive(true);
    owner->StartRoutine(routine(order, "c"));
    // The routine is cleaned up inside this call, without a frame having to run.
    object->Destroy();
    EXPECT_EQ(order, "c");
}

TEST_F(RoutineTest, MayEndItsOwner) {
    const auto routine = [](std::string& order, Idle* owner, bool atOnce) -> Routine {
        const Trace trace{order, "freed "};
        co_await NextFrame();
        // The routine destroys the owner it runs on. It must not be freed under its own feet: it
        // goes on to its next wait and is cleaned up there, so "never" is not written, whichever
        // way the owner goes.
        atOnce ? owner->GetObject().DestroyImmediately() : owner->GetObject().Destroy();
        order += "goes on ";
        co_await NextFrame();
        order += "never";
    };
    for (const bool atOnce : {false, true}) {
        order.clear();
        Idle* owner = Object::Create("Owner")->Add<Idle>();
        owner->StartRoutine(routine(order, owner, atOnce));
        Run(3);
        EXPECT_EQ(order, "goes on freed ");
    }
}
