/*
 * Applies a mask's rounded outline and the settings of groups to the user interface below them.
 * The static queries walk from an object up through its parents and combine the enabled groups
 * they meet, so nothing is cached in the objects below. Setters that change the look ask the
 * canvas to redraw, and those that touch usability call TellControls.
 */
#include "Engine/UI/UIGroup.h"
#include "Engine/Core/Types.h"
#include "Engine/UI/Canvas.h"
#include <algorithm>

namespace Engine {

void Mask::Describe(TypeBuilder<Mask>& type) {
    type.Base<UIComponent>().Field("radius", &Mask::m_Radius);
}

void Mask::SetRadius(float radius) {
    if (m_Radius == radius) return;
    m_Radius = radius;
    Canvas::RedrawAt(*this);
}

void Mask::Resized() {
    Canvas::RedrawAt(*this);
}

bool Mask::Shows(const Vector2& point) const {
    const Rect rect = GetRect().LocalRect();
    // Limits the radius to half the shorter side, which keeps the clamp bounds below in order: a
    // radius of 30 on 100 by 40 becomes 20.
    const float radius = std::min({m_Radius, rect.width / 2, rect.height / 2});
    const Vector2 inner(std::clamp(point.x, rect.x + radius, rect.Right() - radius),
        std::clamp(point.y, rect.y + radius, rect.Top() - radius));
    // Inner is the nearest point of the rectangle shrunk by the radius, so only corners are
    // rounded; the 0.01 absorbs rounding at the edge.
    return glm::length(point - inner) <= radius + 0.01f;
}

void UIGroup::Describe(TypeBuilder<UIGroup>& type) {
    type.Base<UIComponent>()
        .Field("alpha", &UIGroup::m_Alpha)
        .Field("interactable", &UIGroup::m_Interactable)
        .Field("catchesHits", &UIGroup::m_CatchesHits)
        .Field("ignoresParents", &UIGroup::m_IgnoresParents);
}

void UIGroup::SetAlpha(float alpha) {
    if (m_Alpha == alpha) return;
    m_Alpha = alpha;
    Canvas::RedrawAt(*this);
}
void UIGroup::SetIgnoresParents(bool ignores) {
    m_IgnoresParents = ignores;
    Canvas::RedrawAt(*this);
    TellControls();
}
void UIGroup::SetInteractable(bool interactable) {
    if (m_Interactable == interactable) return;
    m_Interactable = interactable;
    TellControls();
}

void UIGroup::Enabled() {
    UIComponent::Enabled();
    if (!m_Interactable) TellControls();
}
void UIGroup::Disabled() {
    UIComponent::Disabled();
    if (!m_Interactable) TellControls();
}

void UIGroup::TellControls() const {
    for (UIComponent* part : GetObject().GetAllInChildren<UIComponent>())
        part->InteractableChanged();
}

namespace {

/// From the inside to the outside, until the function answers false.
template <class Function>
void ForEachGroup(const Object& inner, Function function) {
    for (const Object* object = &inner; object; object = object->Parent()) {
        const UIGroup* group = object->Get<UIGroup>();
        if (!group || !group->IsEnabled()) continue;
        // The group itself counts before its IgnoresParents ends the walk.
        if (!function(*group) || group->IgnoresParents()) return;
    }
}

}

float UIGroup::AlphaAt(const Object& object) {
    float alpha = 1;
    ForEachGroup(object, [&alpha](const UIGroup& group) {
        alpha *= group.Alpha();
        return true;
    });
    return alpha;
}

bool UIGroup::IsInteractable(const Object& object) {
    bool interactable = true;
    ForEachGroup(object, [&interactable](const UIGroup& group) {
        // Plain assignment is enough, since the walk stops at the first false.
        interactable = group.IsInteractable();
        return interactable;
    });
    return interactable;
}

bool UIGroup::CatchesHitsAt(const Object& object) {
    bool catches = true;
    ForEachGroup(object, [&catches](const UIGroup& group) {
        catches = group.CatchesHits();
        return catches;
    });
    return catches;
}

}
