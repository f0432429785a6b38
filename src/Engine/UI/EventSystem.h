#pragma once
#include "Engine/UI/UIEvents.h"
#include <optional>

namespace Engine {

class InputModule;

/// Finds what lies under a point of the screen.
class Raycaster : public Component {
public:
    static void Describe(TypeBuilder<Raycaster>& type);

    /// Adds all that it finds.
    virtual void Raycast(const Vector2& screen, std::vector<RaycastHit>& hits) = 0;

    void Enabled() override;
    void Disabled() override;
    static const std::vector<Raycaster*>& All();
};

/// Finds the graphics of the canvas on its object. Without one, taps go past the canvas.
class UIRaycaster : public Raycaster {
public:
    static void Describe(TypeBuilder<UIRaycaster>& type);

    void Raycast(const Vector2& screen, std::vector<RaycastHit>& hits) override;
};

/// The hands of one player in the user interface: what is selected, and the modules that turn input into
/// events. Several stand side by side, each with a selection of its own.
class EventSystem : public Component {
public:
    static void Describe(TypeBuilder<EventSystem>& type);

    /// The one whose turn it is; else the first one that is enabled; none without any.
    static EventSystem* Current();
    /// All enabled ones.
    static const std::vector<EventSystem*>& All();

    /// Makes a system the current one as long as the turn lasts.
    class Turn {
    public:
        explicit Turn(EventSystem& system);
        ~Turn();
        Turn(const Turn&) = delete;

    private:
        Ref<EventSystem> m_Before;
    };

    Object* Selected() const { return m_Selected.Get(); }
    /// Tells the old and the new one. A call from within these tells nobody and changes nothing.
    void Select(Object* object);
    void Select(Object* object, UIEvent& event);

    Object* FirstSelected() const { return m_FirstSelected.Get(); }
    void SetFirstSelected(Object* object) { m_FirstSelected = object; }

    /// Lets the active module work; this is the current system meanwhile.
    void Tick();
    /// On: once in each frame by itself. Off: whoever owns it calls Tick.
    void SetTicksItself(bool ticks) { m_TicksItself = ticks; }
    bool TicksItself() const { return m_TicksItself; }

    /// The module that works: the first on its object that wants to. An object without any gets the standard
    /// one.
    InputModule* Module() const { return m_Module.Get(); }

    /// All hits of all raycasters, the topmost first.
    static std::vector<RaycastHit> Raycast(const Vector2& screen);
    /// Whether a pointer stands over anything that catches it; any pointer without an id.
    bool IsPointerOver(std::optional<int> id = {}) const;

    float DragThreshold() const { return m_DragThreshold; } ///< in pixels of the screen
    void SetDragThreshold(float pixels) { m_DragThreshold = pixels; }
    bool SendsMoves() const { return m_SendsMoves; } ///< moves, submit and cancel
    void SetSendsMoves(bool sends) { m_SendsMoves = sends; }

    void Enabled() override;
    void Disabled() override;
    void Update(float dt) override;

private:
    Ref<Object> m_Selected;
    Ref<Object> m_FirstSelected;
    Ref<InputModule> m_Module;
    bool m_IsSelecting = false;
    bool m_TicksItself = true;
    bool m_SendsMoves = true;
    float m_DragThreshold = 10;
};

/// Turns input into events of the event system on the same object.
class InputModule : public Component {
public:
    static void Describe(TypeBuilder<InputModule>& type);

    EventSystem& System() const;

    virtual bool WantsToWork() const { return IsActiveAndEnabled(); }
    virtual void Activated() {}
    virtual void Deactivated() {}
    virtual void Process() = 0;
    virtual bool IsPointerOver(std::optional<int>) const { return false; }
};

}
