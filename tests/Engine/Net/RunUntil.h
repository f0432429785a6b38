#pragma once
#include "Engine/Core/MainThread.h"
#include "Engine/Core/Task.h"
#include "Engine/Core/Time.h"
#include <thread>

/// Does the main thread's part of a frame until the condition holds. What is waited for ends by itself; if it
/// doesn't, the test runner's time limit reports it.
template <class Condition>
void RunUntil(Condition condition) {
    while (!condition()) {
        Engine::Time::Advance();
        Engine::MainThread::RunPosted();
        std::this_thread::yield();
    }
}

template <class T>
T ResultOf(Engine::Task<T> task) {
    RunUntil([&task] { return task.IsDone(); });
    return task.Result();
}
