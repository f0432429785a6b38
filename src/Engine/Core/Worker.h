#pragma once
#include "Engine/Core/Task.h"
#include <functional>

namespace Engine {

namespace Detail {
void PostToWorker(std::function<void()> work);
}

/// Runs the function on a worker thread: reading and packing files, decoding pictures. It touches nothing but
/// its own values; what it returns or throws comes back as the task's outcome.
template <class Function>
auto OnWorker(Function function) -> Task<std::invoke_result_t<Function>> {
    using Result = std::invoke_result_t<Function>;
    // The task's state is the main thread's own: the worker only carries a pointer to it there and back.
    auto* source = new TaskSource<Result>;
    auto task = source->Task();
    Detail::PostToWorker([source, function = std::move(function)]() mutable {
        std::function<void()> finish;
        try {
            if constexpr (std::is_void_v<Result>) {
                function();
                finish = [source] { source->Succeed(); };
            } else {
                auto result = std::make_shared<Result>(function());
                finish = [source, result] { source->Succeed(std::move(*result)); };
            }
        } catch (...) {
            finish = [source, failure = std::current_exception()] { source->Fail(failure); };
        }
        MainThread::Post([source, finish = std::move(finish)] {
            const std::unique_ptr<TaskSource<Result>> owner(source);
            finish();
        });
    });
    return task;
}

/// Waits until all workers are done; what they found comes with the next frame. For whoever runs frames
/// faster than the clock, and wants the same result each time.
void WaitForWorkers();

}
