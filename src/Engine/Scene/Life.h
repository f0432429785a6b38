#pragma once
#include "Engine/Scene/Component.h"
#include <string_view>

namespace Engine {

/// Leads objects and components through their lives: wakes them, calls their hooks, puts them to sleep and
/// frees what was destroyed. Used within this folder only.
class Life {
public:
    /// Makes the object's state in the hierarchy follow its own flag and its parent's, with all below it.
    static void Refresh(Object& object);

    static void Begin(Component& component); ///< it was just added to its object
    static void SetEnabled(Component& component, bool enabled);

    static void Destroy(Object& object);
    static void Destroy(Component& component);
    static void DestroyImmediately(Object& object);
    /// From here to the end of the frame no memory is freed.
    static void BeginFrame();
    /// Last hooks and memory of all that was destroyed until now, and of what those hooks destroy.
    static void FreeDestroyed();

    static void RunStarts();
    static void RunFixedSteps(float dt);
    static void RunUpdates(float dt);
    static void RunLateUpdates(float dt);

    static void TellFocus(bool focused);
    static void TellPause(bool paused);
    static void TellQuitting();

private:
    class Pass;
    struct State;
    static State& The();

    template <int Index, void (Component::*Hook)(float)>
    static void Run(std::string_view name, float dt);
    template <class... Arguments>
    static void TellAll(std::string_view name, void (Component::*hook)(Arguments...), Arguments... arguments);

    static void Create(Component& component);
    static void Enable(Component& component);
    static void Disable(Component& component);
    static void End(Component& component);
    static void AwaitStart(Component& component);
    static void Join(Component& component);
    static void Leave(Component& component);

    static void MarkAll(Object& object);
    static void EndAll(Object& object);
    static void Free(Object& object);
};

}
