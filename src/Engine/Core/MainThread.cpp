/*
 * Runs calls on the main thread from three queues: posted ones, which other threads may add under
 * the mutex, timers, and next calls. RunPosted empties the next queue, runs the batch posted so
 * far and then fires the due timers, emptying the next queue again after each call. Run catches
 * what a call throws, so those behind it still have their turn.
 */
#include "Engine/Core/MainThread.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include <algorithm>
#include <mutex>
#include <unistd.h>
#include <utility>
#include <vector>

namespace Engine::MainThread {

namespace {

using Call = std::function<void()>;

struct Timer {
    double due;
    std::uint64_t frame; // a later one than this
    Call call;
};

struct Queue {
    std::mutex mutex;
    std::vector<Call> posted; // guarded by the mutex; all else is the main thread's own
    std::vector<Call> running;
    std::vector<Timer> timers; // the earliest first
    std::vector<Call> next;
    std::size_t nextIndex = 0;
};

// Never freed: worker threads may still post while the program ends.
Queue& TheQueue() {
    static auto* const queue = new Queue;
    return *queue;
}

void Run(const Call& call) {
    try {
        call();
    } catch (...) {
        LogFailure("A call on the main thread failed");
    }
}

}

bool IsCurrent() {
    // On Linux the first thread's id equals the process id. The answer is kept per thread, so each
    // asks the system once.
    static thread_local const bool isMain = getpid() == gettid();
    return isMain;
}

void Post(Call call) {
    Queue& queue = TheQueue();
    const std::lock_guard lock(queue.mutex);
    queue.posted.push_back(std::move(call));
}

void PostAfter(float seconds, Call call) {
    auto& timers = TheQueue().timers;
    const double due = Time::RealNow() + seconds;
    // Going in before the first later timer keeps the list sorted and equal times in order of
    // posting: with 1, 2, 5 a new 2 lands before the 5.
    const auto later =
        std::find_if(timers.begin(), timers.end(), [due](const Timer& timer) { return timer.due > due; });
    timers.insert(later, {due, Time::Frame(), std::move(call)});
}

void PostNext(Call call) {
    TheQueue().next.push_back(std::move(call));
}

void RunNext() {
    Queue& queue = TheQueue();
    while (queue.nextIndex < queue.next.size()) {
        // Moved out before it runs, since the call may post another and make the vector move its
        // elements.
        const Call call = std::move(queue.next[queue.nextIndex++]);
        Run(call);
    }
    queue.next.clear();
    queue.nextIndex = 0;
}

namespace {

void RunDueTimers(Queue& queue) {
    const auto isDue = [](const Timer& timer) {
        // Without the frame test, a timer of zero seconds that posts itself again would keep
        // RunDueTimers in its loop for ever.
        return timer.frame < Time::Frame() && timer.due <= Time::RealNow() + Time::Rounding;
    };
    auto& timers = queue.timers;
    while (true) {
        // Searched from the start each time, because the last call may have added timers or
        // cleared them all.
        const auto next = std::find_if(timers.begin(), timers.end(), isDue);
        if (next == timers.end()) return;
        const Call call = std::move(next->call);
        timers.erase(next);
        Run(call);
        RunNext();
    }
}
}

void RunPosted() {
    Queue& queue = TheQueue();
    RunNext();
    {
        const std::lock_guard lock(queue.mutex);
        // The batch runs without the lock, so its calls may post; what they post waits for the
        // next RunPosted.
        queue.running.swap(queue.posted);
    }
    for (const Call& call : queue.running) {
        Run(call);
        RunNext();
    }
    queue.running.clear();
    RunDueTimers(queue);
}

void Clear() {
    Queue& queue = TheQueue();
    std::vector<Call> posted; // what the calls hold goes after the lock: it may post again
    {
        const std::lock_guard lock(queue.mutex);
        posted.swap(queue.posted);
    }
    // Emptied before the old calls are destroyed at the end of the function, so a destructor that
    // posts finds lists in order.
    const std::vector<Timer> timers = std::exchange(queue.timers, {});
    const std::vector<Call> next = std::exchange(queue.next, {});
    queue.nextIndex = 0;
}

}
