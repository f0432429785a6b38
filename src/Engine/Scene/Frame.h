#pragma once
#include "Engine/Core/Signal.h"
#include <functional>
#include <string>

namespace Engine {

/// The stages of a frame, in their order. Object hooks, routines and the queue are built in; every other
/// facility (window events, tweens, layout, drawing …) hangs itself in at its stage.
enum class FrameStage {
    Clock,      ///< clocks; window events; input sampled; events of the input mapping
    Queue,      ///< finished tasks, network callbacks, posted calls
    Start,      ///< start hooks that are due
    FixedStep,  ///< as many steps of 0.02 s as are due: hooks, routines, 2D worlds
    Update,     ///< update hooks, in the declared order of types
    Routines,   ///< routines
    Tweens,     ///< tweens
    Animation,  ///< animators, timelines, particles
    LateUpdate, ///< late updates
    Camera,     ///< the camera rig
    Layout,     ///< layout of the user interface
    Draw,       ///< drawing, where there is a display
    End         ///< end-of-frame routines, then destruction
};

namespace Frame {

/// Runs the function at its stage of every frame, after those added before. In FixedStep, once a step.
void Add(FrameStage stage, std::string name, std::function<void(float dt)> run);
void Remove(const std::string& name);

/// One whole frame.
void Run();

/// Frames until somebody quits. Then the Quitting hooks run.
void RunUntilQuit();
void Quit();
bool IsQuitting();

/// How many frames a second RunUntilQuit makes at most, unless the frame time is fixed.
void SetRate(int framesPerSecond);
int Rate();

/// What the window reports.
void SetFocused(bool focused);
void SetPaused(bool paused);

/// Destroys every scene, object, routine, task and posted call, and lets time run at its normal speed: a
/// fresh start for the next test. Calls that were added to the stages stay.
void Reset();
/// Raised by Reset, for facilities that keep something running of their own.
Signal<>& WhenReset();
/// How often Reset has run: what was noted under another number belongs to the past.
int ResetCount();

}

}
