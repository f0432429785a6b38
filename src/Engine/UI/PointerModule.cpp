/*
 * Turns the place and button of a pointer into events for the objects under it. A PointerEvent per
 * id stays in m_Pointers and carries the state from call to call: PlacePointer refreshes delta and
 * hit, and Press, Drag, Release and Scroll work from them, so a pointer has to be placed first.
 * Press settles who is pressed and who may be dragged, Drag can take the click away again, and
 * Release ends in a click or a drop and clears both.
 */
#include "Engine/UI/PointerModule.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Types.h"
#include <algorithm>

namespace Engine {

namespace {

constexpr double DoubleClickTime = 0.3;

// Climbs from `a` until `b` lies below it. Without `b` it climbs past the root and gives null, so
// everything hovered is left.
Object* CommonParent(Object* a, const Object* b) {
    while (a && !(b && b->IsChildOf(a)))
        a = a->Parent();
    return a;
}

}

void PointerModule::Describe(TypeBuilder<PointerModule>& type) {
    type.Base<InputModule>();
}

PointerEvent& PointerModule::Pointer(int id) {
    const auto [entry, isNew] = m_Pointers.try_emplace(id);
    PointerEvent& pointer = entry->second;
    if (isNew) pointer.id = id;
    pointer.system = &System();
    pointer.used = false;
    return pointer;
}

void PointerModule::PlacePointer(PointerEvent& pointer, const Vector2& position) {
    // Has to come before the old position is overwritten.
    pointer.delta = position - pointer.position;
    pointer.position = position;
    const std::vector<RaycastHit> hits = EventSystem::Raycast(position);
    pointer.hit = hits.empty() ? RaycastHit() : hits.front();
}

bool PointerModule::IsPointerOver(std::optional<int> id) const {
    return std::ranges::any_of(
        m_Pointers, [id](const auto& entry) { return (!id || entry.first == *id) && entry.second.entered; });
}

void PointerModule::Hover(PointerEvent& pointer, Object* target) {
    Object* entered = pointer.entered.Get();
    // An entered object that was destroyed reads as null here. Its parents may still be in
    // `hovered`, so null on null goes on until that list is empty.
    if (entered == target && (target || pointer.hovered.empty())) return;
    const Object* common = CommonParent(entered, target);
    // Out of what the pointer leaves, from the inside to the outside.
    const std::vector<Ref<Object>> hovered = pointer.hovered;
    for (const Ref<Object>& object : hovered) {
        if (!object || (common && common->IsChildOf(object.Get()))) continue;
        Send(object.Get(), &IPointerLeft::PointerLeft, pointer);
    }
    // With C in B in A entered and D in A as the target, C and B go and D is put in front below,
    // so the list stays ordered from the inside to the outside.
    std::erase_if(pointer.hovered, [common](const Ref<Object>& object) {
        return !object || !common || !common->IsChildOf(object.Get());
    });
    pointer.entered = target;
    std::vector<Ref<Object>> into;
    for (Object* object = target; object && object != common; object = object->Parent())
        into.emplace_back(object);
    pointer.hovered.insert(pointer.hovered.begin(), into.begin(), into.end());
    for (const Ref<Object>& object : into)
        Send(object.Get(), &IPointerEntered::PointerEntered, pointer);
}

void PointerModule::Press(PointerEvent& pointer) {
    Object* const target = pointer.hit.object.Get();
    pointer.mayClick = true;
    pointer.delta = {0, 0};
    pointer.isDragging = false;
    pointer.usesDragThreshold = true;
    pointer.pressPosition = pointer.position;
    pointer.pressHit = pointer.hit;
    // A press beside the selected control ends its selection; the pressed one selects itself.
    if (Events::FindTaker<ISelected>(target) != System().Selected()) System().Select(nullptr, pointer);

    Object* pressed = SendUp(target, &IPointerPressed::PointerPressed, pointer);
    // An object that takes clicks but no presses still has to be remembered, or Release would find
    // nothing to click.
    if (!pressed) pressed = Events::FindTaker<IClicked>(target);
    const double now = Time::RealNow();
    // Measured from press to press: presses on one object at 10.0, 10.2 and 10.45 s count 1, 2 and
    // 3, as clickTime moves along each time.
    const bool isAgain =
        pressed && pointer.lastPressed == pressed && now - pointer.clickTime < DoubleClickTime;
    pointer.clickCount = isAgain ? pointer.clickCount + 1 : 1;
    pointer.clickTime = now;
    pointer.pressed = pressed;
    pointer.rawPressed = target;
    pointer.dragged = Events::FindTaker<IDragged>(target);
    // Sent last, so that a taker can still change what was set above, such as mayClick or
    // usesDragThreshold.
    Send(pointer.dragged.Get(), &IDragged::DragPrepared, pointer);
}

void PointerModule::Release(PointerEvent& pointer) {
    Object* const target = pointer.hit.object.Get();
    Send(pointer.pressed.Get(), &IPointerReleased::PointerReleased, pointer);
    // The click needs the same taker under the pointer as at the press; letting go elsewhere
    // clicks nothing.
    if (pointer.mayClick && pointer.pressed && Events::FindTaker<IClicked>(target) == pointer.pressed.Get()) {
        Send(pointer.pressed.Get(), &IClicked::Clicked, pointer);
    } else if (pointer.isDragging && pointer.dragged) {
        SendUp(target, &IDropped::Dropped, pointer);
    }
    pointer.mayClick = false;
    pointer.lastPressed = pointer.pressed;
    pointer.pressed = pointer.rawPressed = nullptr;
    // Comes after the drop, which still finds `dragged` and isDragging set.
    if (pointer.isDragging) Send(pointer.dragged.Get(), &IDragged::DragEnded, pointer);
    pointer.isDragging = false;
    pointer.dragged = nullptr;
}

void PointerModule::Drag(PointerEvent& pointer) {
    if (!pointer.dragged || pointer.delta == Vector2(0, 0)) return;
    if (!pointer.isDragging) {
        // The whole way since the press counts, not the last step, so a slow drag begins as well.
        const float way = glm::length(pointer.position - pointer.pressPosition);
        if (pointer.usesDragThreshold && way < System().DragThreshold()) return;
        pointer.isDragging = true;
        // The taker may put another object into `dragged`, which is why it is read anew below.
        Send(pointer.dragged.Get(), &IDragged::DragBegan, pointer);
    }
    // What was pressed on the way to the dragged one is no longer: a list that moves clicks nothing.
    if (pointer.pressed != pointer.dragged.Get()) {
        Send(pointer.pressed.Get(), &IPointerReleased::PointerReleased, pointer);
        pointer.mayClick = false;
        pointer.pressed = pointer.rawPressed = nullptr;
    }
    Send(pointer.dragged.Get(), &IDragged::Dragged, pointer);
}

void PointerModule::Scroll(PointerEvent& pointer) {
    if (pointer.scroll != Vector2(0, 0)) SendUp(pointer.hit.object.Get(), &IScrolled::Scrolled, pointer);
}

void PointerModule::ClearSelection() {
    // Needs the entries of m_Pointers, so they are cleared afterwards; otherwise hovered objects
    // would never hear that the pointer left.
    for (auto& [id, pointer] : m_Pointers)
        Hover(pointer, nullptr);
    m_Pointers.clear();
    System().Select(nullptr);
}

void PointerModule::Deactivated() {
    ClearSelection();
}

}
