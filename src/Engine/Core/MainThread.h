#pragma once
#include <functional>

namespace Engine {

/// The main thread's queue. Worker threads hand their results over through it and touch nothing else.
namespace MainThread {

bool IsCurrent();

/// Calls the function on the main thread, at the beginning of a later frame. From any thread.
void Post(std::function<void()> call);

/// Calls the function once this many seconds of real time have passed, in the next frame at the earliest.
/// From the main thread only, as all below.
void PostAfter(float seconds, std::function<void()> call);

/// Calls the function as soon as the call from the queue that runs now has returned: so a chain of tasks that
/// wait for each other ends in one frame, without one of them running inside another.
void PostNext(std::function<void()> call);

/// Calls what was posted until now; a failure is logged and the next call runs. Called by the frame.
void RunPosted();

/// Forgets every call that was posted.
void Clear();

}

}
