#pragma once
#include "Engine/Core/Ref.h"
#include "Engine/Core/Routine.h"
#include <array>
#include <cstdint>
#include <memory>
#include <string>

namespace Engine {

class Object;
class Scene;
template <class T>
class TypeBuilder;

/// The base of everything that gives an object its behaviour. The frame calls the hooks that a class
/// overrides.
///
/// Order of a component's life: Created, Enabled, Started (once, before its first update), then FixedStep,
/// Update and LateUpdate in each frame, Disabled, Destroyed. All Created hooks of a copied template run
/// before any Started hook, so Created must stand neighbours that have not been created yet.
class Component : public Tracked {
public:
    static void Describe(TypeBuilder<Component>& type);

    using HookBase = Component;

    Component();
    ~Component() override;

    virtual void Created() {}
    virtual void Enabled() {}
    virtual void Started() {}
    virtual void FixedStep(float dt) {}
    virtual void Update(float dt) {}
    virtual void LateUpdate(float dt) {}
    virtual void Disabled() {}
    virtual void Destroyed() {}
    virtual void FocusChanged(bool focused) {}
    virtual void PauseChanged(bool paused) {}
    virtual void Quitting() {}

    Object& GetObject() const { return *m_Object; }
    const std::string& Name() const; ///< of its object

    /// Ends this component alone, by the rules of Object::Destroy.
    void Destroy();

    /// The component's own switch; it works only while its object is active in the hierarchy, too.
    bool IsEnabled() const { return m_Enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return m_Running; }

    /// Runs the routine's first stretch now and the rest on this component: it ends when the component is
    /// disabled with its object, or destroyed.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    /// A component of the same object, of a nearest parent, or below; see Object.
    template <class T>
    T* Get() const;
    template <class T>
    T* GetInParents() const;
    template <class T>
    T* GetInChildren(bool includeInactive = false) const;

private:
    friend class Object;
    friend class Life;

    static constexpr std::uint32_t NoPlace = ~0u;

    Object* m_Object = nullptr;
    std::unique_ptr<RoutineRunner> m_Routines;
    std::array<std::uint32_t, 3> m_Places{
        NoPlace, NoPlace, NoPlace}; ///< in the lists of those that the frame calls
    int m_UpdateOrder = 0;
    std::uint8_t m_Hooks = 0; ///< of the frame, that its class overrides
    bool m_Enabled = true;
    bool m_Running = false; ///< enabled, active, and its Enabled hook was called
    bool m_Created = false;
    bool m_Started = false;
};

}
