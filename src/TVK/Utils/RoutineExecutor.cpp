/*
 * Runs work on one shared component, so that it goes on without its caller. Each helper wraps its
 * arguments in a routine and passes it through StartRoutine, which returns an empty handle once
 * the component is gone; neither actions nor callbacks run then.
 */
#include "TVK/Utils/RoutineExecutor.h"
#include "Engine/Render/RenderTexture.h"

namespace TVK {

using Engine::Routine;
using Engine::RoutineHandle;

namespace {

Routine ActLater(
    std::function<void()> action, float waitBefore, std::function<void()> callback, float waitAfter) {
    co_await Engine::Seconds(waitBefore);
    if (action) action();
    co_await Engine::Seconds(waitAfter);
    if (callback) callback();
}

// Holding the texture by shared pointer keeps it alive while the reading goes on, even if the
// caller lets go. A reading that is already done is handed over without a wait.
Routine ReadBack(std::shared_ptr<Engine::RenderTexture> renderTexture,
    std::function<void(const Engine::Image&)> callback) {
    const Engine::Task<Engine::Image> reading = renderTexture->ReadLater();
    while (!reading.IsDone())
        co_await Engine::EndOfFrame();
    callback(reading.Result());
}

}

void RoutineExecutor::Describe(Engine::TypeBuilder<RoutineExecutor>& type) {
    type.Namespace("TVK.Utils").Base<Engine::Component>();
}

RoutineHandle RoutineExecutor::StartRoutine(Routine routine) {
    RoutineExecutor* const runner = Instance();
    // The qualified name picks the inherited member, which the static function of the same name
    // hides; unqualified, it would call itself.
    return runner ? runner->Component::StartRoutine(std::move(routine)) : RoutineHandle();
}

void RoutineExecutor::GlobalStopAllRoutines() {
    if (RoutineExecutor* const runner = Instance()) runner->StopRoutines();
}

RoutineHandle RoutineExecutor::DelayedExecute(
    std::function<void()> action, float waitBefore, std::function<void()> callback, float waitAfter) {
    return StartRoutine(ActLater(std::move(action), waitBefore, std::move(callback), waitAfter));
}

RoutineHandle RoutineExecutor::StartGetAsyncGPUReadbackDataRoutine(
    std::shared_ptr<Engine::RenderTexture> renderTexture,
    std::function<void(const Engine::Image& pixels)> callback) {
    return StartRoutine(ReadBack(std::move(renderTexture), std::move(callback)));
}

}
