#pragma once
#include "Engine/UI/EventSystem.h"
#include <map>

namespace Engine {

/// What pointers do, whoever moves them: enter and leave, press and click, drag and drop, scroll. Every event
/// can be kept from its target by AllowsEvents.
class PointerModule : public InputModule {
public:
    static void Describe(TypeBuilder<PointerModule>& type);

    void Deactivated() override;
    bool IsPointerOver(std::optional<int> id) const override;

protected:
    virtual bool AllowsEvents(const Object&) const { return true; }

    /// The pointer of that id, made where there is none.
    PointerEvent& Pointer(int id);
    void ForgetPointer(int id) { m_Pointers.erase(id); }
    /// Moves it there and finds what lies under it.
    void PlacePointer(PointerEvent& pointer, const Vector2& position);

    void Press(PointerEvent& pointer);
    void Release(PointerEvent& pointer);
    void Hover(PointerEvent& pointer, Object* target);
    void Drag(PointerEvent& pointer);
    void Scroll(PointerEvent& pointer);
    void ClearSelection();

    template <class Taker, class Event, class Given>
    bool Send(Object* object, void (Taker::*operation)(Event&), Given& event) {
        return object && AllowsEvents(*object) && Events::Send(object, operation, event);
    }
    template <class Taker, class Event, class Given>
    Object* SendUp(Object* object, void (Taker::*operation)(Event&), Given& event) {
        Object* taker = Events::FindTaker<Taker>(object);
        while (taker && !AllowsEvents(*taker))
            taker = Events::FindTaker<Taker>(taker->Parent());
        if (taker) Events::Send(taker, operation, event);
        return taker;
    }

private:
    std::map<int, PointerEvent> m_Pointers;
};

/// Mouse, fingers, arrow keys, Return and Escape, and the first gamepad.
class StandardInput : public PointerModule {
public:
    static void Describe(TypeBuilder<StandardInput>& type);

    void Process() override;

private:
    void ProcessTouches();
    void ProcessMouse();
    void ProcessKeys();
    void Move(const Vector2& vector);

    bool m_UsesKeys = true;
    float m_RepeatDelay = 0.4f;
    float m_RepeatInterval = 0.1f;
    MoveDirection m_LastMove = MoveDirection::None;
    double m_NextMove = 0;
    bool m_PadSubmits = false, m_PadCancels = false;
};

}
