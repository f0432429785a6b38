#pragma once
#include "Engine/Core/MainThread.h"
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

/// What a cancelled task fails with.
class Cancelled : public std::runtime_error {
public:
    Cancelled() : std::runtime_error("The task was cancelled") {}
};

/// Tells running work that nobody wants its result any more. Copies share one state.
class CancellationToken {
public:
    CancellationToken() = default; ///< never cancelled
    bool IsCancelled() const;
    void ThrowIfCancelled() const;

    /// Calls back once when it is cancelled, at once if it was already. Returns a number for Forget.
    int OnCancelled(std::function<void()> call) const;
    void Forget(int number) const;

private:
    friend class CancellationSource;
    struct State;
    std::shared_ptr<State> m_State;
};

class CancellationSource {
public:
    CancellationSource();
    /// Also cancelled when one of the others is.
    explicit CancellationSource(const std::vector<CancellationToken>& linked);

    CancellationToken Token() const;
    void Cancel();
    /// Cancels after this many seconds of real time.
    void CancelAfter(float seconds);

private:
    std::shared_ptr<CancellationToken::State> m_State;
};

namespace Detail {

/// The outcome that a task, its awaiters and its source share.
class TaskStateBase {
public:
    ~TaskStateBase();
    bool IsDone() const { return m_Done; }
    bool IsCancelled() const { return m_Cancelled; }
    std::exception_ptr Failure() const { return m_Failure; }
    void Fail(std::exception_ptr failure);

    /// Called when it is done, or now where it is: from the main thread's queue, never from within the one
    /// that finished it.
    void WhenDone(std::function<void()> call);
    void TakeFailure() { m_FailureTaken = true; }

protected:
    void Finish();

private:
    bool m_Done = false;
    bool m_Cancelled = false;
    bool m_FailureTaken = false;
    std::exception_ptr m_Failure;
    std::vector<std::function<void()>> m_Calls;
};

template <class T>
class TaskState : public TaskStateBase {
public:
    template <class U>
    void Succeed(U&& value) {
        if (IsDone()) return;
        m_Value.emplace(std::forward<U>(value));
        Finish();
    }
    const T& Value() const { return *m_Value; }

private:
    std::optional<T> m_Value;
};

template <>
class TaskState<void> : public TaskStateBase {
public:
    void Succeed() {
        if (!IsDone()) Finish();
    }
};

template <class T>
struct TaskPromise;
template <class T>
struct TaskAwaiter;

/// A coroutine that waits for a task. It may be destroyed while it waits: then nobody goes on with it.
class Waiting {
public:
    Waiting() = default;
    Waiting(const Waiting&) = delete;
    ~Waiting() {
        if (m_Coroutine) *m_Coroutine = nullptr;
    }
    void Begin(TaskStateBase& state, std::coroutine_handle<> coroutine);

private:
    std::shared_ptr<std::coroutine_handle<>> m_Coroutine;
};

/// A task's coroutine that has not ended.
class RunningTask {
public:
    /// Destroys all that wait for something, with their locals: for a fresh start.
    static void DestroyAll();

protected:
    RunningTask();
    RunningTask(const RunningTask&) = delete;
    ~RunningTask();
    std::coroutine_handle<> m_Coroutine;

private:
    RunningTask* m_Previous = nullptr;
    RunningTask* m_Next = nullptr;
};

}

/// Work that ends later with a value, a failure or cancelled. As the result of a coroutine it is eager: it
/// runs up to its first unfinished wait inside the call, and goes straight on through finished ones. Main
/// thread only. Copies share one outcome. A failure that nobody takes is logged.
///
/// Coroutines take their arguments by value, and a coroutine lambda captures nothing: what it captured would
/// be gone when it goes on.
template <class T = void>
class [[nodiscard]] Task {
public:
    using promise_type = Detail::TaskPromise<T>;
    using State = Detail::TaskState<T>;

    explicit Task(std::shared_ptr<State> state) : m_State(std::move(state)) {}

    bool IsDone() const { return m_State->IsDone(); }
    bool IsCancelled() const { return m_State->IsCancelled(); }
    bool HasFailed() const { return m_State->Failure() != nullptr; }

    /// The value of a finished task; throws its failure.
    T Result() const {
        m_State->TakeFailure();
        if (m_State->Failure()) std::rethrow_exception(m_State->Failure());
        if constexpr (!std::is_void_v<T>) return m_State->Value();
    }

    /// Calls back with this task when it is done; at once where it is.
    void Then(std::function<void(const Task&)> call) const {
        if (IsDone()) return call(*this);
        m_State->WhenDone([call = std::move(call), task = *this] { call(task); });
    }

    /// Lets it run on by itself; a failure is logged.
    void Forget() const {}

    Detail::TaskAwaiter<T> operator co_await() const { return {*this, {}}; }

private:
    friend struct Detail::TaskAwaiter<T>;
    std::shared_ptr<State> m_State;
};

/// Ends a task by hand, from any thread. Copies end the same task; only the first outcome counts. When the
/// last copy goes and none has ended it, the task is cancelled, so that nobody waits for ever.
template <class T = void>
class TaskSource {
public:
    Engine::Task<T> Task() const { return Engine::Task<T>(m_End->state); }

    template <class... Value>
    void Succeed(Value&&... value) const {
        if (MainThread::IsCurrent()) return m_End->state->Succeed(std::forward<Value>(value)...);
        MainThread::Post([state = m_End->state, ... value = std::decay_t<Value>(std::forward<Value>(value))] {
            state->Succeed(value...);
        });
    }
    void Fail(std::exception_ptr failure) const { m_End->Fail(std::move(failure)); }
    void Cancel() const { m_End->Fail(std::make_exception_ptr(Cancelled())); }
    bool IsDone() const { return m_End->state->IsDone(); }

private:
    struct End {
        std::shared_ptr<Detail::TaskState<T>> state = std::make_shared<Detail::TaskState<T>>();

        ~End() {
            if (state.use_count() > 1) Fail(std::make_exception_ptr(Cancelled()));
        }
        void Fail(std::exception_ptr failure) {
            if (MainThread::IsCurrent()) return state->Fail(std::move(failure));
            MainThread::Post([state = state, failure = std::move(failure)] { state->Fail(failure); });
        }
    };

    std::shared_ptr<End> m_End = std::make_shared<End>();
};

/// A task that is done already.
template <class T>
Task<std::decay_t<T>> Finished(T&& value) {
    TaskSource<std::decay_t<T>> source;
    source.Succeed(std::forward<T>(value));
    return source.Task();
}
Task<> Finished();

/// Done after this many seconds of real time; cancelled with the token.
Task<> Delay(float seconds, CancellationToken token = {});

/// Done in the next frame.
Task<> NextFrameTask();

/// Done when all are, whatever came of them.
template <class T>
Task<> WhenAll(std::vector<Task<T>> tasks) {
    for (const auto& task : tasks) {
        if (!task.IsDone()) {
            TaskSource<> done;
            task.Then([done](const auto&) { done.Succeed(); });
            co_await done.Task();
        }
    }
}

namespace Detail {

template <class T>
struct TaskAwaiter {
    Task<T> task;
    Waiting waiting;

    bool await_ready() const { return task.IsDone(); }
    void await_suspend(std::coroutine_handle<> coroutine) { waiting.Begin(*task.m_State, coroutine); }
    T await_resume() const { return task.Result(); }
};

template <class T>
struct TaskPromiseBase : RunningTask {
    std::shared_ptr<TaskState<T>> state = std::make_shared<TaskState<T>>();

    Task<T> get_return_object() {
        m_Coroutine =
            std::coroutine_handle<TaskPromise<T>>::from_promise(static_cast<TaskPromise<T>&>(*this));
        return Task<T>(state);
    }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void unhandled_exception() { state->Fail(std::current_exception()); }
};

template <class T>
struct TaskPromise : TaskPromiseBase<T> {
    void return_value(T value) { this->state->Succeed(std::move(value)); }
};

template <>
struct TaskPromise<void> : TaskPromiseBase<void> {
    void return_void() { state->Succeed(); }
};

}

}
