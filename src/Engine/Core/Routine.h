#pragma once
#include "Engine/Core/Task.h"
#include <coroutine>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Engine {

/// Something that goes on for a while and can be looked at: loading a scene, a bundle, a download.
class Operation {
public:
    virtual ~Operation() = default;
    virtual bool IsDone() const = 0;
    virtual float Progress() const { return IsDone() ? 1.0f : 0.0f; }
};

/// What a routine can wait for, besides other routines, tasks and operations.
struct Wait {
    enum class Kind { NextFrame, Seconds, RealSeconds, FixedStep, EndOfFrame, Until };
    Kind kind = Kind::NextFrame;
    float seconds = 0;
    std::function<bool()> condition;
};

inline Wait NextFrame() {
    return {};
}
inline Wait Seconds(float seconds) {
    return {Wait::Kind::Seconds, seconds, {}};
} ///< scaled; at least one frame
inline Wait RealSeconds(float seconds) {
    return {Wait::Kind::RealSeconds, seconds, {}};
}
inline Wait NextFixedStep() {
    return {Wait::Kind::FixedStep, 0, {}};
}
inline Wait EndOfFrame() {
    return {Wait::Kind::EndOfFrame, 0, {}};
}
/// Asks once each frame, the first time in the next one.
inline Wait Until(std::function<bool()> condition) {
    return {Wait::Kind::Until, 0, std::move(condition)};
}

/// A coroutine that runs over many frames: `co_await Seconds(1)`, `co_await Until(...)`, `co_await
/// OtherRoutine()`. As a value it has not begun; whoever starts it runs its first stretch inside the start
/// call. Its arguments are taken by value, and a lambda captures nothing.
class [[nodiscard]] Routine {
public:
    struct promise_type;

    Routine() = default;
    Routine(Routine&& other) noexcept : m_Coroutine(std::exchange(other.m_Coroutine, {})) {}
    Routine& operator=(Routine&& other) noexcept;
    ~Routine();

    explicit operator bool() const { return static_cast<bool>(m_Coroutine); }

private:
    friend class RoutineHandle;
    friend class RoutineRunner;
    explicit Routine(std::coroutine_handle<promise_type> coroutine) : m_Coroutine(coroutine) {}
    std::coroutine_handle<promise_type> m_Coroutine;
};

/// Names a started routine. Empty and ended ones answer false and ignore Stop.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool IsRunning() const;
    /// Ends it where it waits: its locals are cleaned up. A routine that stops itself ends when it next
    /// waits.
    void Stop() const;

private:
    friend class Routine;
    friend class RoutineRunner;
    struct State;
    explicit RoutineHandle(std::shared_ptr<State> state) : m_State(std::move(state)) {}
    std::shared_ptr<State> m_State;
};

/// Runs routines. Each component has one; the shared one outlives scenes.
class RoutineRunner {
public:
    RoutineRunner();
    ~RoutineRunner();
    RoutineRunner(const RoutineRunner&) = delete;

    RoutineHandle Start(Routine routine);
    void StopAll();

    static RoutineRunner& Shared();

    /// Goes on with what is due at this point of the frame. Called by the frame only.
    static void Resume(Wait::Kind point);

private:
    std::vector<std::shared_ptr<RoutineHandle::State>> m_Routines;
};

/// What a routine can wait for: a Wait, another routine (its failure comes along), one that was started
/// already, a task (for its result), an operation.
struct Routine::promise_type {
    struct Pause;
    struct Inner;
    template <class T>
    struct Result;

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    Pause await_transform(Wait wait);
    Pause await_transform(RoutineHandle other);
    Pause await_transform(std::shared_ptr<Operation> operation); ///< goes straight on where there is none
    Inner await_transform(Routine routine);
    template <class T>
    Result<T> await_transform(Task<T> task);

    void WaitFor(Wait wait);

    RoutineHandle::State* running = nullptr;
    std::coroutine_handle<promise_type> outer; ///< that waits for this one
    std::exception_ptr failure;
};

struct Routine::promise_type::Pause {
    promise_type& promise;
    Wait wait;
    bool isOver = false;

    bool await_ready() const { return isOver; }
    void await_suspend(std::coroutine_handle<>) { promise.WaitFor(std::move(wait)); }
    void await_resume() const {}
};

struct Routine::promise_type::Inner {
    Routine routine;

    bool await_ready() const { return !routine; }
    void await_suspend(std::coroutine_handle<promise_type> outer);
    void await_resume() const;
};

template <class T>
struct Routine::promise_type::Result {
    promise_type& promise;
    Task<T> task;

    bool await_ready() const { return task.IsDone(); }
    void await_suspend(std::coroutine_handle<>) {
        promise.WaitFor(Until([task = task] { return task.IsDone(); }));
    }
    T await_resume() const { return task.Result(); }
};

template <class T>
Routine::promise_type::Result<T> Routine::promise_type::await_transform(Task<T> task) {
    return {*this, std::move(task)};
}

}
