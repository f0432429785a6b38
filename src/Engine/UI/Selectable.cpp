/*
 * Keeps the look and the selection of a control that can be hovered, pressed and selected. Pointer
 * and selection events set flags and call RefreshState; GetState derives one state from them,
 * ShowState turns it into a wanted tint, scale and sprite, and LateUpdate leads the shown values
 * there. Enabled controls stand in a roster that Find searches when a move asks for a neighbour.
 */
#include "Engine/UI/Selectable.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Roster.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Picture.h"
#include "Engine/UI/UIGroup.h"
#include <algorithm>
#include <cmath>

namespace Engine {

void SelectableLook::Describe(TypeBuilder<SelectableLook>& type) {
    type.WrittenField("normal", &SelectableLook::normal)
        .WrittenField("highlighted", &SelectableLook::highlighted)
        .WrittenField("pressed", &SelectableLook::pressed)
        .WrittenField("selected", &SelectableLook::selected)
        .WrittenField("disabled", &SelectableLook::disabled)
        .WrittenField("highlightedSprite", &SelectableLook::highlightedSprite)
        .WrittenField("pressedSprite", &SelectableLook::pressedSprite)
        .WrittenField("selectedSprite", &SelectableLook::selectedSprite)
        .WrittenField("disabledSprite", &SelectableLook::disabledSprite)
        .WrittenField("pressedScale", &SelectableLook::pressedScale)
        .WrittenField("time", &SelectableLook::time);
}

void Selectable::Describe(TypeBuilder<Selectable>& type) {
    type.Base<UIComponent>()
        .Field("interactable", &Selectable::m_Interactable)
        .Field("navigation", &Selectable::m_Navigation)
        .Field("left", &Selectable::m_Left)
        .Field("up", &Selectable::m_Up)
        .Field("right", &Selectable::m_Right)
        .Field("down", &Selectable::m_Down)
        .Field("target", &Selectable::m_Target)
        .Field("look", &Selectable::m_Look)
        .Operation("SetInteractable", &Selectable::SetInteractable);
}

const std::vector<Selectable*>& Selectable::All() {
    return Roster<Selectable>::All();
}

bool Selectable::IsInteractable() const {
    // Both the control's own switch and the groups around it have to agree.
    return m_Interactable && UIGroup::IsInteractable(GetObject());
}
void Selectable::SetInteractable(bool interactable) {
    m_Interactable = interactable;
    RefreshState();
}

void Selectable::SetTarget(Graphic* target) {
    m_Target = target;
    // At once, because the new graphic doesn't carry the current tint yet and an unchanged state
    // would otherwise be skipped.
    RefreshState(true);
}

void Selectable::Created() {
    if (!m_Target) m_Target = Get<Graphic>();
}

void Selectable::Enabled() {
    UIComponent::Enabled();
    Roster<Selectable>::Join(*this);
    RefreshState(true);
}

void Selectable::Disabled() {
    Roster<Selectable>::Leave(*this);
    // Cleared so that it doesn't come back still hovered or pressed; Enabled then shows the fresh
    // state without a transition.
    m_IsHovered = m_IsPressed = false;
    UIComponent::Disabled();
}

// The order decides: disabled beats pressed, pressed beats selected, and selected beats hovered. A
// selected control under the pointer therefore doesn't look highlighted.
Selectable::State Selectable::GetState() const {
    if (!IsInteractable()) return State::Disabled;
    if (m_IsPressed) return State::Pressed;
    const auto isSelectedIn = [this](
                                  const EventSystem* system) { return system->Selected() == &GetObject(); };
    if (std::ranges::any_of(EventSystem::All(), isSelectedIn)) return State::Selected;
    return m_IsHovered ? State::Highlighted : State::Normal;
}

void Selectable::RefreshState(bool atOnce) {
    const State state = GetState();
    if (state == m_Shown && !atOnce) return;
    m_Shown = state;
    ShowState(state, atOnce);
}

void Selectable::ShowState(State state, bool atOnce) {
    // Indexed by the state's number, so the rows have to stand in the order of State.
    const struct {
        const Color& tint;
        const std::shared_ptr<Sprite>& sprite;
    } looks[] = {{m_Look.normal, nullptr}, {m_Look.highlighted, m_Look.highlightedSprite},
        {m_Look.pressed, m_Look.pressedSprite}, {m_Look.selected, m_Look.selectedSprite},
        {m_Look.disabled, m_Look.disabledSprite}};
    const auto& look = looks[static_cast<std::size_t>(state)];
    m_WantedTint = look.tint;
    m_WantedScale = state == State::Pressed ? m_Look.pressedScale : 1;
    // A state without a sprite passes null, which makes the picture fall back to its own one.
    if (auto* picture = dynamic_cast<Picture*>(m_Target.Get())) picture->SetOverrideSprite(look.sprite);
    if (atOnce) Approach(1);
}

/// Brings tint and size nearer to what the state wants, by a part of the way.
void Selectable::Approach(float part) {
    // A full step gives `to` itself and not a sum that may be off by rounding, since LateUpdate
    // compares for exact equality.
    const auto mix = [part](float from, float to) { return part >= 1 ? to : from + (to - from) * part; };
    m_Tint = {mix(m_Tint.r, m_WantedTint.r), mix(m_Tint.g, m_WantedTint.g), mix(m_Tint.b, m_WantedTint.b),
        mix(m_Tint.a, m_WantedTint.a)};
    if (Graphic* target = m_Target.Get()) target->SetStateTint(m_Tint);
    m_Scale = mix(m_Scale, m_WantedScale);
    // The size changes on this control's own rectangle, the tint on the target, which may be
    // another object.
    GetRect().SetShownScale(m_Scale);
}

void Selectable::LateUpdate(float) {
    if (m_Tint == m_WantedTint && m_Scale == m_WantedScale) {
        m_Progress = 0;
        return;
    }
    // Each step takes its share of the time that is left, which makes the whole linear: with 0.1 s
    // and frames of 0.025 the parts are 1/4, 1/3, 1/2 and 1. A new state on the way keeps
    // m_Progress and gets there in the remaining time. A time of 0 arrives in the first frame
    // without a division.
    const float left = m_Look.time * (1 - m_Progress);
    const float dt = Time::UnscaledDelta();
    Approach(left <= dt + 1e-5f ? 1 : dt / left);
    m_Progress = left <= dt + 1e-5f ? 0 : m_Progress + dt / m_Look.time;
}

void Selectable::PointerEntered(PointerEvent&) {
    m_IsHovered = true;
    RefreshState();
}
void Selectable::PointerLeft(PointerEvent&) {
    m_IsHovered = false;
    RefreshState();
}
void Selectable::PointerPressed(PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    // Without navigation a control can be pressed but doesn't take the selection.
    if (IsInteractable() && m_Navigation != Navigation::None && event.system)
        event.system->Select(&GetObject(), event);
    // Also set while disabled, where GetState hides it; a control that is enabled under a held
    // button then shows as pressed.
    m_IsPressed = true;
    RefreshState();
}
void Selectable::PointerReleased(PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    m_IsPressed = false;
    RefreshState();
}
void Selectable::Selected(UIEvent&) {
    RefreshState();
}
void Selectable::Deselected(UIEvent&) {
    RefreshState();
}

void Selectable::Select() {
    if (EventSystem* system = EventSystem::Current()) system->Select(&GetObject());
}

void Selectable::Moved(MoveEvent& event) {
    Selectable* neighbour = FindNeighbour(event.direction);
    if (!neighbour || !event.system) return;
    event.system->Select(&neighbour->GetObject(), event);
    // Only a move that found a neighbour is used up.
    event.used = true;
}

Ref<Selectable>& Selectable::Neighbour(MoveDirection direction) {
    // In the order of MoveDirection. None has no place here, so callers must sort it out first.
    Ref<Selectable>* const neighbours[] = {&m_Left, &m_Up, &m_Right, &m_Down};
    return *neighbours[static_cast<std::size_t>(direction)];
}

void Selectable::SetNeighbour(MoveDirection direction, Selectable* neighbour) {
    if (direction != MoveDirection::None) Neighbour(direction) = neighbour;
}

Selectable* Selectable::FindNeighbour(MoveDirection direction) {
    if (direction == MoveDirection::None || m_Navigation == Navigation::None) return nullptr;
    if (m_Navigation == Navigation::Explicit) return Neighbour(direction).Get();
    const bool isSideways = direction == MoveDirection::Left || direction == MoveDirection::Right;
    // Vertical navigation ignores left and right, horizontal navigation up and down.
    if (m_Navigation == (isSideways ? Navigation::Vertical : Navigation::Horizontal)) return nullptr;
    // The control's own axes, so a rotated control looks for neighbours along its rotation.
    const Vector3 right = GetObject().Right(), up = GetObject().Up();
    const Vector3 ways[] = {-right, up, right, -up};
    return Find(ways[static_cast<std::size_t>(direction)]);
}

/// The one that is near and lies in the direction rather than beside it.
Selectable* Selectable::Find(const Vector3& direction) const {
    const Matrix4& world = GetObject().WorldMatrix();
    const Rect rect = GetRect().LocalRect();
    const Vector3 along = glm::normalize(direction);
    // From the border of this control on the way there.
    const Vector2 local(glm::dot(along, glm::normalize(Vector3(world[0]))),
        glm::dot(along, glm::normalize(Vector3(world[1]))));
    // Scales the direction until its longer side reaches the border: straight right starts at the
    // middle of the right edge, a diagonal at a corner.
    const float longest = std::max({std::abs(local.x), std::abs(local.y), 1e-6f});
    const Vector3 start(
        world * Vector4(rect.Center() + Vector2(rect.width, rect.height) * 0.5f * local / longest, 0, 1));
    Selectable* best = nullptr;
    float bestScore = 0;
    for (Selectable* other : All()) {
        if (other == this || other->IsDestroyed() || other->m_Navigation == Navigation::None ||
            !other->IsInteractable())
            continue;
        const Vector3 center(
            other->GetObject().WorldMatrix() * Vector4(other->GetRect().LocalRect().Center(), 0, 1));
        const Vector3 way = center - start;
        const float forward = glm::dot(along, way);
        // What lies behind the starting border or exactly beside it is no neighbour in this
        // direction.
        if (forward <= 0) continue;
        // The cosine of the angle divided by the distance. One 100 units straight ahead scores
        // 0.01; one 60 ahead and 60 aside is nearer, but scores 60 / 7200 = 0.0083 and loses.
        const float score = forward / std::max(glm::dot(way, way), 1e-6f);
        // On a tie the one that comes first in the roster stays.
        if (score <= bestScore) continue;
        bestScore = score;
        best = other;
    }
    return best;
}

}
