/*
 * Keeps a component listed among the parts of its object's rectangle while it is enabled, and
 * marks the layout dirty when it comes, goes or changes.
 */
#include "Engine/UI/UIComponent.h"
#include "Engine/Core/Types.h"
#include "Engine/UI/Layout.h"
#include <algorithm>

namespace Engine {

void UIComponent::Describe(TypeBuilder<UIComponent>& type) {
    type.Base<Component>();
}

UIRect& UIComponent::GetRect() const {
    if (!m_Rect) m_Rect = &UIRect::Of(GetObject());
    return *m_Rect;
}

void UIComponent::Enabled() {
    UIRect& rect = GetRect();
    rect.m_Parts.push_back(this);
    ++UIRect::s_TreeVersion;
    NeedsLayout();
}

void UIComponent::Disabled() {
    ++UIRect::s_TreeVersion;
    std::erase(GetRect().m_Parts, this);
    // Marked directly, because NeedsLayout does nothing for a component that isn't active and
    // enabled.
    Layout::MarkDirty(GetRect());
}

void UIComponent::NeedsLayout() {
    if (IsActiveAndEnabled()) Layout::MarkDirty(GetRect());
}

}
