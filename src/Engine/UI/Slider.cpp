/*
 * Turns pointer positions and directional moves into the values of two draggable controls, and
 * those values back into rectangles. PartAt and StepOf already take the direction into account, so
 * the methods count from the control's own start, whichever side that is. Input changes a value
 * through Set, which limits it, places the moving rectangles and then raises the events. A press
 * leaves in m_Grip how far the pointer is from the value's place, and the drags after it subtract
 * that.
 */
#include "Engine/Core/Types.h"
#include "Engine/UI/Controls.h"
#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

int AxisOf(SlideDirection direction) {
    return direction == SlideDirection::LeftToRight || direction == SlideDirection::RightToLeft ? 0 : 1;
}
bool IsReversed(SlideDirection direction) {
    return direction == SlideDirection::RightToLeft || direction == SlideDirection::TopToBottom;
}

/// Where a pointer stands along a track, from 0 to 1 in the control's direction, and beyond.
std::optional<float> PartAt(const UIRect* track, const PointerEvent& event, SlideDirection direction) {
    const std::optional<Vector2> local = track ? track->ScreenToLocal(event.position) : std::nullopt;
    const int axis = AxisOf(direction);
    // A track without extent would make the division below one by zero.
    if (!local || track->Size()[axis] <= 0) return {};
    const Rect rect = track->LocalRect();
    // A track 200 wide whose rect.x is -100 gives (50 + 100) / 200 = 0.75 for a local x of 50, and
    // 0.25 when reversed. Points outside the track give less than 0 or more than 1; Set limits the
    // value later.
    const float part = ((*local)[axis] - (axis == 0 ? rect.x : rect.y)) / track->Size()[axis];
    return IsReversed(direction) ? 1 - part : part;
}

/// Lets a rectangle reach over a part of its parent along the control's direction.
void Span(UIRect* rect, SlideDirection direction, float from, float to) {
    if (!rect) return;
    const int axis = AxisOf(direction);
    Anchors anchors = rect->GetAnchors();
    // Reversing also swaps the ends, so that min stays below max: 0 to 0.3 becomes 0.7 to 1.
    anchors.min[axis] = IsReversed(direction) ? 1 - to : from;
    anchors.max[axis] = IsReversed(direction) ? 1 - from : to;
    rect->SetAnchors(anchors);
}

/// By how much a move along the control's axis changes its value: 1, -1, or 0 for moves that lead away.
float StepOf(MoveDirection move, SlideDirection direction) {
    const bool isSideways = move == MoveDirection::Left || move == MoveDirection::Right;
    if (move == MoveDirection::None || isSideways != (AxisOf(direction) == 0)) return 0;
    const bool isUp = move == MoveDirection::Right || move == MoveDirection::Up;
    // Down on a TopToBottom control is not "up", but the control is reversed: the two differ, so
    // the value grows.
    return isUp != IsReversed(direction) ? 1.0f : -1.0f;
}

}

void Slider::Describe(TypeBuilder<Slider>& type) {
    type.Base<Selectable>()
        .Field("min", &Slider::m_Min)
        .Field("max", &Slider::m_Max)
        .Field("value", &Slider::m_Value)
        .Field("wholeNumbers", &Slider::m_WholeNumbers)
        .Field("direction", &Slider::m_Direction)
        .Field("fill", &Slider::m_Fill)
        .Field("handle", &Slider::m_Handle)
        .Field("onChange", &Slider::m_OnChange)
        .Operation("Set", &Slider::Set);
}

void Slider::Enabled() {
    Selectable::Enabled();
    // A described value may lie outside the range. It is corrected silently, and Place follows
    // because Set returns early where nothing had to change.
    Set(m_Value, false);
    Place();
}

float Slider::Part() const {
    // An empty or inverted range counts as part 0 instead of dividing by zero.
    return m_Max > m_Min ? (m_Value - m_Min) / (m_Max - m_Min) : 0;
}

void Slider::SetRange(float min, float max) {
    m_Min = min;
    m_Max = max;
    Set(m_Value, true);
    // The same value can stand elsewhere in the new range: 5 is at 0.5 of 0 to 10, but at 0.25 of
    // 0 to 20.
    Place();
}
void Slider::SetWholeNumbers(bool whole) {
    m_WholeNumbers = whole;
    Set(m_Value, true);
}

void Slider::Set(float value, bool raise) {
    // std::clamp needs a lower bound that is not above the upper one; with max below min, the
    // value becomes min.
    value = std::clamp(value, m_Min, std::max(m_Min, m_Max));
    if (m_WholeNumbers) value = std::round(value);
    // Compared after limiting and rounding, so a drag that stays at the same whole number raises
    // nothing.
    if (value == m_Value) return;
    m_Value = value;
    Place();
    if (!raise) return;
    m_OnChange.Raise(value);
    changed.Raise(value);
}

void Slider::Place() {
    Span(m_Fill.Get(), m_Direction, 0, Part());
    // Both ends are the same part: the handle's anchors mark a point on this axis, while those of
    // the filling stretch from the start.
    Span(m_Handle.Get(), m_Direction, Part(), Part());
}

/// What the handle moves in, or the filling where there is no handle.
const UIRect* Slider::Track() const {
    const UIRect* moving = m_Handle ? m_Handle.Get() : m_Fill.Get();
    return moving ? moving->ParentRect() : nullptr;
}

void Slider::PointerPressed(PointerEvent& event) {
    Selectable::PointerPressed(event);
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    const std::optional<float> part = PartAt(Track(), event, m_Direction);
    const bool isOnHandle = m_Handle && m_Handle->Contains(event.position);
    // Pressing at 0.53 while the value stands at 0.5 keeps 0.03, so the handle doesn't jump under
    // the pointer. Beside the handle the grip is 0 and the value comes to the pointer at once.
    m_Grip = isOnHandle && part ? *part - Part() : 0;
    if (!isOnHandle) Follow(event);
}

void Slider::DragPrepared(PointerEvent& event) {
    event.usesDragThreshold = false;
}

void Slider::Dragged(PointerEvent& event) {
    if (event.button == PointerButton::Left && IsInteractable()) Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    // With a range of 10 to 30, part 0.53 and grip 0.03 give 10 + 0.5 * 20 = 20.
    if (const std::optional<float> part = PartAt(Track(), event, m_Direction))
        Set(m_Min + (*part - m_Grip) * (m_Max - m_Min), true);
}

void Slider::Moved(MoveEvent& event) {
    const float step = IsInteractable() ? StepOf(event.direction, m_Direction) : 0;
    // Moves across the axis, and those that come while it can't be used, are left to the base
    // class.
    if (step == 0) return Selectable::Moved(event);
    Set(m_Value + step * (m_WholeNumbers ? 1 : (m_Max - m_Min) / 10), true);
    event.used = true;
}

void Scrollbar::Describe(TypeBuilder<Scrollbar>& type) {
    type.Base<Selectable>()
        .Field("value", &Scrollbar::m_Value)
        .Field("length", &Scrollbar::m_Length)
        .Field("direction", &Scrollbar::m_Direction)
        .Field("handle", &Scrollbar::m_Handle)
        .Field("onChange", &Scrollbar::m_OnChange)
        .Operation("Set", &Scrollbar::Set);
}

void Scrollbar::Enabled() {
    Selectable::Enabled();
    Place();
}

void Scrollbar::Set(float value, bool raise) {
    value = std::clamp(value, 0.0f, 1.0f);
    if (value == m_Value) return;
    m_Value = value;
    Place();
    if (!raise) return;
    m_OnChange.Raise(value);
    changed.Raise(value);
}

void Scrollbar::SetLength(float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    if (part == m_Length) return;
    m_Length = part;
    Place();
}

void Scrollbar::Place() {
    // The handle's start can only travel over what its length leaves free: value 0.5 and length
    // 0.2 cover 0.4 to 0.6.
    const float start = m_Value * (1 - m_Length);
    Span(m_Handle.Get(), m_Direction, start, start + m_Length);
}

std::optional<float> Scrollbar::PointAlong(const PointerEvent& event) const {
    return m_Handle ? PartAt(m_Handle->ParentRect(), event, m_Direction) : std::nullopt;
}

void Scrollbar::PointerPressed(PointerEvent& event) {
    Selectable::PointerPressed(event);
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    const std::optional<float> at = PointAlong(event);
    if (!at) return;
    const float start = m_Value * (1 - m_Length);
    m_Grip = *at - start;
    // On the handle, the grip is the distance from its start and nothing moves yet.
    if (m_Grip >= 0 && m_Grip <= m_Length) return;
    m_Grip = m_Length / 2; // beside the handle: its middle comes here
    // For a handle from 0.4 to 0.6, a press at 0.9 sets the grip to 0.1 and the value to (0.9 -
    // 0.1) / 0.8 = 1.
    Dragged(event);
}

void Scrollbar::DragPrepared(PointerEvent& event) {
    event.usesDragThreshold = false;
}

void Scrollbar::Dragged(PointerEvent& event) {
    const std::optional<float> at = PointAlong(event);
    // A handle as long as its track has no way to go, and 1 - m_Length would be a zero divisor.
    if (event.button != PointerButton::Left || !IsInteractable() || !at || m_Length >= 1) return;
    Set((*at - m_Grip) / (1 - m_Length), true);
}

void Scrollbar::Moved(MoveEvent& event) {
    const float step = IsInteractable() ? StepOf(event.direction, m_Direction) : 0;
    if (step == 0) return Selectable::Moved(event);
    Set(m_Value + step * 0.1f, true);
    event.used = true;
}

}
