#pragma once
#include "TVK/Utils/Singleton.h"
#include <functional>
#include <memory>

namespace Engine {
class Image;
class RenderTexture;
}

namespace TVK {

/// Runs routines for code that has no component of its own, or whose component may be gone before the work is
/// done. After the program's end has destroyed it, nothing is started any more.
class RoutineExecutor final : public Singleton<RoutineExecutor> {
public:
    static void Describe(Engine::TypeBuilder<RoutineExecutor>& type);

    static Engine::RoutineHandle StartRoutine(Engine::Routine routine);
    static void StopRoutine(const Engine::RoutineHandle& routine) { routine.Stop(); }
    static void GlobalStopAllRoutines();

    /// Waits, acts, waits again and calls back, in scaled seconds; each wait lasts at least one frame. Both
    /// calls may be empty.
    static Engine::RoutineHandle DelayedExecute(
        std::function<void()> action, float waitBefore, std::function<void()> callback, float waitAfter = 0);

    /// Hands over what a camera has drawn, as soon as the graphics card gives it out.
    static Engine::RoutineHandle StartGetAsyncGPUReadbackDataRoutine(
        std::shared_ptr<Engine::RenderTexture> renderTexture,
        std::function<void(const Engine::Image& pixels)> callback);
};

}
