#pragma once
#include "Engine/Scene/Object.h"
#include <concepts>
#include <vector>

namespace Engine {

class EventSystem;
class Raycaster;

/// What a raycaster found under a point of the screen.
struct RaycastHit {
    Ref<Object> object;
    Raycaster* raycaster = nullptr;
    Vector2 screen{0, 0};
    int rank = -1;      ///< of its canvas: higher ones cover lower ones; the world has none
    float distance = 0; ///< from the camera; 0 over the screen
    int place = 0;      ///< in the canvas: later ones cover earlier ones
};

struct UIEvent {
    EventSystem* system = nullptr;
    bool used = false; ///< somebody dealt with it; nothing else needs to
};

enum class PointerButton { Left, Right, Middle, Other };

/// A mouse button or a finger, from its first appearance on: the same object in all events about it.
struct PointerEvent : UIEvent {
    int id = 0; ///< of the finger; -1, -2, -3 are the mouse's left, right and middle button
    PointerButton button = PointerButton::Left;
    Vector2 position{0, 0};
    Vector2 delta{0, 0};
    Vector2 scroll{0, 0}; ///< in notches of the wheel
    Vector2 pressPosition{0, 0};

    RaycastHit hit;                   ///< what lies under it
    RaycastHit pressHit;              ///< what lay there when it went down
    Ref<Object> entered;              ///< the innermost object under it
    std::vector<Ref<Object>> hovered; ///< that one and all above it
    Ref<Object> pressed;              ///< who took the press
    Ref<Object> rawPressed;
    Ref<Object> lastPressed;
    Ref<Object> dragged;
    bool isDragging = false;
    bool mayClick = false;
    bool usesDragThreshold = true;
    int clickCount = 0;
    double clickTime = -1;
};

enum class MoveDirection { Left, Up, Right, Down, None };

struct MoveEvent : UIEvent {
    MoveDirection direction = MoveDirection::None;
    Vector2 vector{0, 0};
};

// What a component implements to get events about its object.

struct IPointerEntered {
    virtual ~IPointerEntered() = default;
    virtual void PointerEntered(PointerEvent& event) = 0;
};
struct IPointerLeft {
    virtual ~IPointerLeft() = default;
    virtual void PointerLeft(PointerEvent& event) = 0;
};
struct IPointerPressed {
    virtual ~IPointerPressed() = default;
    virtual void PointerPressed(PointerEvent& event) = 0;
};
struct IPointerReleased {
    virtual ~IPointerReleased() = default;
    virtual void PointerReleased(PointerEvent& event) = 0;
};
struct IClicked {
    virtual ~IClicked() = default;
    virtual void Clicked(PointerEvent& event) = 0;
};
/// Of the four, only Dragged has to be there.
struct IDragged {
    virtual ~IDragged() = default;
    virtual void DragPrepared(PointerEvent&) {} ///< pressed; may still become a click
    virtual void DragBegan(PointerEvent&) {}
    virtual void Dragged(PointerEvent& event) = 0;
    virtual void DragEnded(PointerEvent&) {}
};
/// Something that was dragged was let go over it.
struct IDropped {
    virtual ~IDropped() = default;
    virtual void Dropped(PointerEvent& event) = 0;
};
struct IScrolled {
    virtual ~IScrolled() = default;
    virtual void Scrolled(PointerEvent& event) = 0;
};
/// The event is a PointerEvent where a pointer selected it.
struct ISelected {
    virtual ~ISelected() = default;
    virtual void Selected(UIEvent& event) = 0;
};
struct IDeselected {
    virtual ~IDeselected() = default;
    virtual void Deselected(UIEvent& event) = 0;
};
/// In each frame while it is selected. Using the event keeps moves, submit and cancel away.
struct IUpdatedWhileSelected {
    virtual ~IUpdatedWhileSelected() = default;
    virtual void UpdatedWhileSelected(UIEvent& event) = 0;
};
struct IMoved {
    virtual ~IMoved() = default;
    virtual void Moved(MoveEvent& event) = 0;
};
struct ISubmitted {
    virtual ~ISubmitted() = default;
    virtual void Submitted(UIEvent& event) = 0;
};
struct ICancelled {
    virtual ~ICancelled() = default;
    virtual void Cancelled(UIEvent& event) = 0;
};

/// Brings events to objects: `Events::SendUp (object, &IClicked::Clicked, event)`.
namespace Events {

/// The enabled components of an active object that take such events.
template <class Taker>
std::vector<Taker*> TakersOn(const Object* object) {
    std::vector<Taker*> takers;
    if (!object || object->IsDestroyed() || !object->IsActiveInHierarchy()) return takers;
    for (const auto& component : object->Components()) {
        if (component->IsDestroyed() || !component->IsActiveAndEnabled()) continue;
        if (auto* taker = dynamic_cast<Taker*>(component.get())) takers.push_back(taker);
    }
    return takers;
}

/// To the object alone. False where nobody takes it.
template <class Taker, class Event, class Given>
    requires std::derived_from<Given, Event>
bool Send(Object* object, void (Taker::*operation)(Event&), Given& event) {
    const std::vector<Taker*> takers = TakersOn<Taker>(object);
    for (Taker* taker : takers) {
        if (!dynamic_cast<Component&>(*taker).IsDestroyed()) (taker->*operation)(event);
    }
    return !takers.empty();
}

/// The object or the nearest parent that takes such events; none where there is none.
template <class Taker>
Object* FindTaker(Object* object) {
    while (object && TakersOn<Taker>(object).empty())
        object = object->Parent();
    return object;
}

/// To that one. Answers who took it.
template <class Taker, class Event, class Given>
    requires std::derived_from<Given, Event>
Object* SendUp(Object* object, void (Taker::*operation)(Event&), Given& event) {
    Object* const taker = FindTaker<Taker>(object);
    if (taker) Send(taker, operation, event);
    return taker;
}

}

}
