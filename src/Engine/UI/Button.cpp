/*
 * Turns left clicks and submits into the events of buttons and the on and off of toggles. A toggle
 * is listed in its group while it is enabled; Set() asks the group whether it may go off, has the
 * others switched off first and leaves state, mark and events to Change().
 */
#include "Engine/Core/Types.h"
#include "Engine/UI/Controls.h"

namespace Engine {

void Button::Describe(TypeBuilder<Button>& type) {
    type.Base<Selectable>().Field("onClick", &Button::m_OnClick).Operation("Click", &Button::Click);
}

void Button::Click() {
    if (!IsActiveAndEnabled() || !IsInteractable()) return;
    m_OnClick.Raise();
    clicked.Raise();
}

void Button::Clicked(PointerEvent& event) {
    if (event.button == PointerButton::Left) Click();
}
void Button::Submitted(UIEvent& event) {
    // Used up even where the button can't be clicked right now.
    event.used = true;
    Click();
}

void ToggleGroup::Describe(TypeBuilder<ToggleGroup>& type) {
    type.Base<UIComponent>().Field("allowsNone", &ToggleGroup::m_AllowsNone);
}

Toggle* ToggleGroup::On() const {
    for (const Ref<Toggle>& member : m_Members) {
        if (member && member->IsOn()) return member.Get();
    }
    return nullptr;
}

void ToggleGroup::SwitchOthersOff(Toggle& on, bool raise) {
    // A copy, because handlers raised by Change can enable or disable toggles and so alter the
    // list.
    const std::vector<Ref<Toggle>> members = m_Members;
    for (const Ref<Toggle>& member : members) {
        if (member && member.Get() != &on && member->m_On) member->Change(false, raise);
    }
}

void Toggle::Describe(TypeBuilder<Toggle>& type) {
    type.Base<Selectable>()
        .Field("on", &Toggle::m_On)
        .Field("mark", &Toggle::m_Mark)
        .Field("group", &Toggle::m_Group)
        .Field("onChange", &Toggle::m_OnChange)
        .Operation("Set", &Toggle::Set);
}

void Toggle::SetGroup(ToggleGroup* group) {
    // Leaving first keeps a toggle from being listed twice when Enabled() passes the group it
    // already has.
    if (ToggleGroup* old = m_Group.Get()) std::erase(old->m_Members, this);
    m_Group = group;
    // A disabled toggle only remembers the group and joins it in Enabled().
    if (!group || !IsActiveAndEnabled()) return;
    group->m_Members.emplace_back(this);
    // The one that joins switched on wins over those that were on.
    if (m_On) group->SwitchOthersOff(*this, true);
}

void Toggle::Enabled() {
    Selectable::Enabled();
    SetGroup(m_Group.Get());
    ShowMark();
}
void Toggle::Disabled() {
    if (ToggleGroup* group = m_Group.Get()) std::erase(group->m_Members, this);
    Selectable::Disabled();
}

void Toggle::Set(bool on, bool raise) {
    ToggleGroup* group = IsActiveAndEnabled() ? m_Group.Get() : nullptr;
    if (on == m_On || (!on && group && !group->AllowsNone())) return; // one of the group stays on
    if (on && group) group->SwitchOthersOff(*this, raise);
    Change(on, raise);
}

void Toggle::Change(bool on, bool raise) {
    // Set before the events, so that handlers read the new state.
    m_On = on;
    ShowMark();
    if (!raise) return;
    m_OnChange.Raise(on);
    changed.Raise(on);
}

void Toggle::ShowMark() {
    if (Object* mark = m_Mark.Get()) mark->SetActive(m_On);
}

void Toggle::Clicked(PointerEvent& event) {
    if (event.button == PointerButton::Left && IsInteractable()) Set(!m_On);
}
void Toggle::Submitted(UIEvent& event) {
    event.used = true;
    if (IsInteractable()) Set(!m_On);
}

}
