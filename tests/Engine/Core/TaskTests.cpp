/*
 * Checks tasks, whose results arrive later and which coroutines can await. A source gives a task
 * its outcome: a result, a failure or a cancellation. Whoever waits for it goes on when a frame
 * runs, not inside the call that ended it, while waits that are already finished don't pause at
 * all. The tests run frames by hand at a fixed 0.1 seconds each and also cover cancellation, lost
 * sources and outcomes from other threads.
 */
#include "Engine/Core/Task.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Frame.h"
#include "LogCapture.h"
#include <gtest/gtest.h>
#include <thread>

using namespace Engine;

namespace {

struct TaskTest : testing::Test {
    TaskTest() { Time::SetFixedFrameTime(0.1f); }
    ~TaskTest() override { Frame::Reset(); }
    static void Run(int frames) {
        while (frames-- > 0)
            Frame::Run();
    }
};

Task<int> Twice(Task<int> task) {
    co_return 2 * co_await task;
}

// Takes the list by value so that it lives in the coroutine for as long as it waits. Tasks are
// awaited one after another.
Task<int> AddUp(std::vector<Task<int>> tasks) {
    int sum = 0;
    for (const auto& task : tasks)
        sum += co_await task;
    co_return sum;
}

}

TEST_F(TaskTest, GoesStraightOnThroughFinishedWaits) {
    // Twice 2 is 4, and 100,000 times 4 is 400,000. No frame runs, so it must all be finished when
    // the call returns.
    const Task<int> task = AddUp(std::vector<Task<int>>(100'000, Twice(Finished(2))));
    ASSERT_TRUE(task.IsDone());
    EXPECT_EQ(task.Result(), 400'000);
}

TEST_F(TaskTest, AChainEndsInOneFrameButNotInsideTheCallThatEndsIt) {
    const TaskSource<int> source;
    Task<int> last = source.Task();
    // Twenty links that each double the result turn 1 into 2 to the 20th, or 1,048,576.
    for (int i = 0; i < 20; ++i)
        last = Twice(last);
    int heard = 0;
    last.Then([&heard](const Task<int>& task) { heard = task.Result(); });
    source.Succeed(1);
    source.Succeed(2); // only the first outcome counts
    EXPECT_FALSE(last.IsDone());
    Run(1);
    EXPECT_EQ(heard, 1 << 20);
}

TEST_F(TaskTest, LongChainsDontOverflowTheStack) {
    const TaskSource<int> source;
    Task<int> last = source.Task();
    // Each link adds up a list of one, so the 3 passes through unchanged. Resuming every link
    // inside the one before it would use up the stack.
    for (int i = 0; i < 100'000; ++i)
        last = AddUp({last});
    source.Succeed(3);
    Run(1);
    EXPECT_EQ(last.Result(), 3);
}

TEST_F(TaskTest, FailuresReachWhoeverWaitsOrTheLog) {
    const LogCapture log;
    const auto failing = [](Task<> wait) -> Task<int> {
        co_await wait;
        throw std::runtime_error("no connection");
    };
    const auto catching = [](Task<int> task) -> Task<std::string> {
        try {
            co_await task;
        } catch (const std::runtime_error& failure) {
            co_return failure.what();
        }
        co_return "";
    };
    const Task<std::string> caught = catching(failing(NextFrameTask()));
    Run(1);
    EXPECT_EQ(caught.Result(), "no connection");
    EXPECT_TRUE(log.lines.empty());

    failing(NextFrameTask()).Forget();
    // Its wait is already finished, so it fails and is logged within this call. The one above
    // fails in the next frame, which makes the second line.
    failing(Finished()).Forget();
    EXPECT_EQ(log.lines.size(), 1u);
    Run(1);
    EXPECT_EQ(log.lines.size(), 2u);
    EXPECT_TRUE(log.Contains("no connection"));
}

TEST_F(TaskTest, WaitsByTheClock) {
    const Task<> next = NextFrameTask();
    const Task<> delay = Delay(1);
    CancellationSource source;
    const Task<> cancelled = Delay(1, source.Token());
    Run(1);
    EXPECT_TRUE(next.IsDone());
    // Nine frames make 0.9 seconds, so the delay of one second is still waiting; the tenth frame
    // ends it.
    Run(8);
    EXPECT_FALSE(delay.IsDone());
    // Cancelling ends the delay at once, without a frame. Its result then throws instead of giving
    // a value.
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());
    Run(1);
    EXPECT_TRUE(delay.IsDone());
    EXPECT_THROW(cancelled.Result(), Cancelled);
}

TEST_F(TaskTest, CancellationLinksAndTimesOut) {
    CancellationSource program;
    int calls = 0;
    {
        // Linked to the program but gone before the program is cancelled, so its callback must
        // never run.
        CancellationSource shortLived({program.Token()});
        shortLived.Token().OnCancelled([&calls] { ++calls; });
    }
    // An empty token in the list is allowed and changes nothing.
    CancellationSource request({program.Token(), CancellationToken()});
    const CancellationToken token = request.Token();
    token.OnCancelled([&calls] { calls += 10; });
    token.Forget(token.OnCancelled([&calls] { calls += 1000; }));
    program.CancelAfter(0.3f);
    Run(2);
    EXPECT_FALSE(token.IsCancelled());
    Run(1);
    EXPECT_TRUE(token.IsCancelled());
    EXPECT_THROW(token.ThrowIfCancelled(), Cancelled);
    // The token is already cancelled, so this callback runs at once.
    token.OnCancelled([&calls] { calls += 100; });
    program.Cancel();
    // 10 from the callback that was waiting and 100 from the late one. The 1 and the 1000 never
    // count, and cancelling again repeats nothing.
    EXPECT_EQ(calls, 110);
}

TEST_F(TaskTest, WaitsForAll) {
    const LogCapture log;
    const TaskSource<> first;
    const TaskSource<> second;
    const Task<> all = WhenAll(std::vector{first.Task(), Finished(), second.Task()});
    second.Fail(std::make_exception_ptr(std::runtime_error("second")));
    Run(1);
    // One part has failed, but another is still open, so the whole goes on waiting. In the end it
    // is done without having failed itself.
    EXPECT_FALSE(all.IsDone());
    first.Cancel();
    Run(1);
    EXPECT_TRUE(all.IsDone());
    EXPECT_FALSE(all.HasFailed());
}

TEST_F(TaskTest, NobodyWaitsForeverForALostSource) {
    // The source is a parameter and is gone when the lambda returns, so nobody can end the task
    // any more. It is cancelled instead.
    const auto waiting = [](TaskSource<int> source) { return Twice(source.Task()); }({});
    Run(1);
    EXPECT_TRUE(waiting.IsCancelled());
}

TEST_F(TaskTest, EndsOnTheMainThreadWhoeverEndsIt) {
    const TaskSource<std::string> source;
    std::thread([source] { source.Succeed("from afar"); }).join();
    // The thread has ended by now, yet the outcome shows only once a frame runs here.
    EXPECT_FALSE(source.IsDone());
    Run(1);
    EXPECT_EQ(source.Task().Result(), "from afar");
}

TEST_F(TaskTest, AFreshStartDestroysWhatWaits) {
    const TaskSource<int> source;
    const auto alive = std::make_shared<int>();
    const auto holding = [](Task<int> task, std::shared_ptr<int> held) -> Task<int> {
        co_return co_await task + *held;
    };
    const Task<int> inner = holding(source.Task(), alive);
    const Task<int> outer = holding(inner, alive);
    Frame::Reset();
    // Each of the two waiting coroutines held a copy. A count of one shows that both were
    // destroyed, and the late outcome below must not wake them.
    EXPECT_EQ(alive.use_count(), 1);
    source.Succeed(1);
    Run(1);
    EXPECT_FALSE(outer.IsDone());
}
