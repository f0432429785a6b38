/*
 * Calls the hooks of components in their order and decides when destroyed memory may go. Refresh
 * wakes or stops a subtree; a component enabled for the first time waits in toStart until
 * RunStarts, then joins the lists that Run walks for the frame hooks it overrides. Destroying
 * marks, takes out of those lists and notes an entry, and FreeDestroyed later runs the last hooks
 * and frees. The flags m_Created, m_Running and m_Started change before the hook they guard, so a
 * hook that leads back in here causes no second call.
 */
#include "Engine/Scene/Life.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Object.h"
#include "Engine/Scene/Scene.h"
#include <algorithm>
#include <map>
#include <typeinfo>
#include <utility>

namespace Engine {

namespace {

/// The components of one update order that the frame calls, in the order in which they were enabled. Those
/// that left are none until enough have gone to be worth closing up.
struct Called {
    std::vector<Component*> components;
    std::size_t gone = 0;
};

/// What was destroyed in this frame: an object with all below it, or a single component.
struct Destroyed {
    Object* object;
    Component* component;
};

// Indices into HookBits, State::called and Component::m_Places, so the order here must match that
// of HookBits.
enum { FixedSteps, Updates, LateUpdates };
constexpr std::uint8_t HookBits[] = {TypeInfo::FixedStepHook, TypeInfo::UpdateHook, TypeInfo::LateUpdateHook};

std::string PlaceOf(const Component& component, std::string_view hook) {
    const TypeInfo* type = Types::Find(typeid(component));
    return std::string(type ? type->Name() : typeid(component).name()) + "." + std::string(hook) + " of " +
        component.GetObject().Path();
}

template <class... Arguments>
void Call(Component& component, std::string_view name, void (Component::*hook)(Arguments...),
    Arguments... arguments) {
    // A failing hook is logged and goes no further, so the rest of the pass still gets its calls;
    // the component's flags stay as if it had succeeded.
    try {
        (component.*hook)(arguments...);
    } catch (...) {
        LogFailure(PlaceOf(component, name));
    }
}

}

struct Life::State {
    // A map, since Join may add an update order while Run walks it, and inserting leaves iterators
    // and references valid.
    std::map<int, Called> called[std::size(HookBits)]; ///< by update order
    std::vector<Ref<Component>> toStart;
    std::vector<Ref<Component>> starting;
    std::vector<Destroyed> destroyed;
    std::vector<Component*> stack; ///< of the passes that run
    int passes = 0;
    bool isInFrame = false;
};

// Never freed: templates are destroyed while the program's statics die.
Life::State& Life::The() {
    static auto* const state = new State;
    return *state;
}

/// Components whose hooks are being called. No memory is freed meanwhile, so that a component may destroy
/// itself, or anybody, in any hook. Passes lie on a stack, since hooks wake and destroy others.
class Life::Pass {
public:
    // Remembers where its own entries begin. Passes must end in the reverse order of their
    // opening, as the stack is cut back to that point.
    Pass() : m_State(The()), m_First(m_State.stack.size()) { ++m_State.passes; }
    ~Pass() {
        m_State.stack.resize(m_First);
        --m_State.passes;
    }
    Pass(const Pass&) = delete;

    void Add(const Object& object) {
        for (const auto& component : object.m_Components)
            m_State.stack.push_back(component.get());
    }
    void AddAll(const Object& object) {
        Add(object);
        for (const Object* child : object.m_Children)
            AddAll(*child);
    }
    /// Makes the object active in the hierarchy or not, with all below that follows.
    void Switch(Object& object, bool active) {
        object.m_ActiveInHierarchy = active;
        Add(object);
        for (Object* child : object.m_Children) {
            // A child whose own flag is off is inactive either way, so it is left out with all
            // below it.
            if (child->m_Active) Switch(*child, active);
        }
    }

    template <class Function>
    void ForEach(Function function) const {
        // By index and up to an end taken now: a hook may open another pass, which pushes onto the
        // same stack and may move it, then takes its entries off again.
        const std::size_t end = m_State.stack.size();
        for (std::size_t i = m_First; i < end; ++i)
            function(*m_State.stack[i]);
    }

private:
    State& m_State;
    std::size_t m_First;
};

void Life::Refresh(Object& object) {
    const bool isAbove = object.m_Parent ? object.m_Parent->m_ActiveInHierarchy : object.m_Scene->m_IsAwake;
    const bool isActive = object.m_Active && isAbove && !object.IsDestroyed();
    if (isActive == object.m_ActiveInHierarchy) return;
    Pass pass;
    pass.Switch(object, isActive);
    if (isActive) {
        // Two rounds, so that the neighbours in the subtree are created before they are enabled.
        // Enable checks the flags again, so what a Created hook switches off is not enabled.
        pass.ForEach(Create);
        pass.ForEach(Enable);
    } else {
        pass.ForEach(Disable);
        pass.ForEach([](Component& component) { component.StopRoutines(); });
    }
}

void Life::Begin(Component& component) {
    // Added to an object that is already destroyed, it gets no hooks and is freed together with
    // it.
    if (component.m_Object->IsDestroyed()) return component.MarkDestroyed();
    const Pass pass;
    Create(component);
    Enable(component);
}

// On an inactive object only the flag changes, and Refresh heeds it later. Unlike Refresh, this
// does not stop the component's routines.
void Life::SetEnabled(Component& component, bool enabled) {
    component.m_Enabled = enabled;
    const Pass pass;
    enabled ? Enable(component) : Disable(component);
}

void Life::Create(Component& component) {
    if (component.m_Created || !component.m_Object->m_ActiveInHierarchy || component.IsDestroyed()) return;
    component.m_Created = true;
    Call(component, "Created", &Component::Created);
}

void Life::Enable(Component& component) {
    const bool isDue = component.m_Created && component.m_Enabled && component.m_Object->m_ActiveInHierarchy;
    if (component.m_Running || !isDue || component.IsDestroyed()) return;
    component.m_Running = true;
    // The first time it has to wait for its Started hook; later it goes straight back to the end
    // of its lists.
    if (component.m_Started) {
        Join(component);
    } else {
        AwaitStart(component);
    }
    Call(component, "Enabled", &Component::Enabled);
}

void Life::Disable(Component& component) {
    if (!component.m_Running) return;
    component.m_Running = false;
    Leave(component);
    Call(component, "Disabled", &Component::Disabled);
}

void Life::End(Component& component) {
    // Without Created there is no Destroyed, and clearing the flag makes a second End do nothing.
    if (!component.m_Created) return;
    component.m_Created = false;
    Call(component, "Destroyed", &Component::Destroyed);
}

void Life::AwaitStart(Component& component) {
    auto& waiting = The().toStart;
    // With 100 waiting and 30 of them gone, 70 stay and room for 156 is asked for. A component
    // disabled and enabled again before its start is listed twice; RunStarts skips it the second
    // time.
    if (waiting.size() == waiting.capacity()) { // before the list grows, those that went again leave it
        std::erase(waiting, nullptr);
        waiting.reserve(2 * waiting.size() + 16);
    }
    waiting.emplace_back(&component);
}

void Life::Join(Component& component) {
    for (std::size_t i = 0; i < std::size(HookBits); ++i) {
        if (!(component.m_Hooks & HookBits[i])) continue;
        auto& components = The().called[i][component.m_UpdateOrder].components;
        component.m_Places[i] = static_cast<std::uint32_t>(components.size());
        components.push_back(&component);
    }
}

void Life::Leave(Component& component) {
    for (std::size_t i = 0; i < std::size(HookBits); ++i) {
        // Taking the place out makes a second Leave harmless. The slot is emptied, not erased, so
        // that other places and a running walk keep their indices.
        const std::uint32_t place = std::exchange(component.m_Places[i], Component::NoPlace);
        if (place == Component::NoPlace) continue;
        Called& called = The().called[i][component.m_UpdateOrder];
        called.components[place] = nullptr;
        ++called.gone;
    }
}

// Leaves m_Running as it is, so that EndAll still calls the Disabled hooks.
void Life::MarkAll(Object& object) {
    object.MarkDestroyed();
    for (const auto& component : object.m_Components) {
        component->MarkDestroyed();
        Leave(*component);
    }
    for (Object* child : object.m_Children)
        MarkAll(*child);
}

void Life::Destroy(Object& object) {
    if (object.IsDestroyed()) return;
    std::erase(object.Siblings(), &object);
    ++Object::s_OrderVersion;
    MarkAll(object);
    The().destroyed.push_back({&object, nullptr});
    Pass pass;
    pass.AddAll(object);
    pass.ForEach([](Component& component) { component.StopRoutines(); });
}

void Life::Destroy(Component& component) {
    if (component.IsDestroyed()) return;
    component.MarkDestroyed();
    Leave(component);
    The().destroyed.push_back({nullptr, &component});
    const Pass pass;
    component.StopRoutines();
}

void Life::DestroyImmediately(Object& object) {
    if (object.IsDestroyed()) return;
    Destroy(object);
    // If the memory has to stay, FreeDestroyed comes here again later, finds the flags cleared and
    // calls no hook twice.
    EndAll(object);
    // Whoever is in the middle of it still needs the memory: then it goes at the end of the frame.
    if (The().passes > 0 || The().isInFrame) return;
    std::erase_if(The().destroyed, [&object](const Destroyed& entry) { return entry.object == &object; });
    const Pass pass;
    Free(object);
}

void Life::EndAll(Object& object) {
    MarkAll(object); // something may have been added since
    Pass pass;
    pass.AddAll(object);
    pass.ForEach(Disable);
    pass.ForEach(End);
}

void Life::BeginFrame() {
    The().isInFrame = true;
}

void Life::FreeDestroyed() {
    State& state = The();
    state.isInFrame = false;
    // Hooks and destructors may destroy more, which fills the list again and makes another round.
    while (!state.destroyed.empty()) {
        const Pass pass;
        for (std::size_t i = 0; i < state.destroyed.size(); ++i) {
            // Copied, as a hook that destroys something may make the list grow and move.
            const Destroyed entry = state.destroyed[i];
            if (entry.object) {
                EndAll(*entry.object);
            } else {
                Disable(*entry.component);
                End(*entry.component);
            }
        }
        const std::vector<Destroyed> ended = std::exchange(state.destroyed, {});
        // Components go before objects, since the m_Object of an entry may be freed below in the
        // same round.
        for (const Destroyed& entry : ended) {
            if (!entry.component) continue;
            auto& components = entry.component->m_Object->m_Components;
            const auto found = std::find_if(components.begin(), components.end(),
                [&](const auto& component) { return component.get() == entry.component; });
            const std::unique_ptr<Component> component =
                std::move(*found); // its destructor still finds the others in order
            components.erase(found);
        }
        for (const Destroyed& entry : ended) {
            if (entry.object) Free(*entry.object);
        }
    }
}

void Life::Free(Object& object) {
    // What was destroyed by itself, out of this object, is still waiting for the end of the frame.
    for (Destroyed& entry : The().destroyed) {
        // Otherwise Path would follow a freed parent when a last hook of that object fails and is
        // logged.
        if (entry.object && entry.object->m_Parent == &object) entry.object->m_Parent = nullptr;
    }
    std::erase_if(The().destroyed, [&object](const Destroyed& entry) {
        return entry.component && entry.component->m_Object == &object;
    });
    for (Object* child : object.m_Children)
        Free(*child);
    delete &object;
}

void Life::RunStarts() {
    State& state = The();
    const Pass pass;
    while (!state.toStart.empty()) { // a start hook may wake others
        // Swapped out, so that hooks can append to toStart while this list is walked.
        state.starting.swap(state.toStart);
        for (const Ref<Component>& waiting : state.starting) {
            Component* component = waiting.Get();
            if (!component || !component->m_Running || component->m_Started) continue;
            component->m_Started = true;
            // Joined before the hook, so that a Started hook that disables its component can take
            // it out again.
            Join(*component);
            Call(*component, "Started", &Component::Started);
        }
        state.starting.clear();
    }
}

template <int Index, void (Component::*Hook)(float)>
void Life::Run(std::string_view name, float dt) {
    const Pass pass;
    for (auto& [order, called] : The().called[Index]) {
        auto& components = called.components;
        // Closed up when more than a quarter is gone: at 26 of 100, not at 25. The places must
        // then be renumbered, or Leave would empty the wrong slot.
        if (called.gone * 4 > components.size()) {
            std::erase(components, nullptr);
            for (std::uint32_t i = 0; i < components.size(); ++i)
                components[i]->m_Places[Index] = i;
            called.gone = 0;
        }
        const std::size_t count = components.size(); // who comes now has its turn in the next frame
        for (std::size_t i = 0; i < count; ++i) {
            if (components[i]) Call(*components[i], name, Hook, dt);
        }
    }
}

void Life::RunFixedSteps(float dt) {
    Run<FixedSteps, &Component::FixedStep>("FixedStep", dt);
}
void Life::RunUpdates(float dt) {
    Run<Updates, &Component::Update>("Update", dt);
}
void Life::RunLateUpdates(float dt) {
    Run<LateUpdates, &Component::LateUpdate>("LateUpdate", dt);
}

void Life::TellFocus(bool focused) {
    TellAll("FocusChanged", &Component::FocusChanged, focused);
}
void Life::TellPause(bool paused) {
    TellAll("PauseChanged", &Component::PauseChanged, paused);
}
void Life::TellQuitting() {
    TellAll("Quitting", &Component::Quitting);
}

template <class... Arguments>
void Life::TellAll(std::string_view name, void (Component::*hook)(Arguments...), Arguments... arguments) {
    Pass pass;
    Scene::ForEach([&pass](const Scene& scene) {
        for (const Object* root : scene.m_Roots)
            pass.AddAll(*root);
    });
    // The list was complete before the first hook, but each component is checked only now, since
    // an earlier hook may have stopped or destroyed it.
    pass.ForEach([&](Component& component) {
        if (component.m_Running && !component.IsDestroyed()) Call(component, name, hook, arguments...);
    });
}

}
