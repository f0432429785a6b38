/*
 * Shows the chosen option in a caption and, while open, a list built from a template. Open copies
 * the inactive list object, then copies the toggle inside it for each option; a change of such a
 * copy goes through Choose, which closes the list and sets the value. Close destroys the open list
 * and the invisible blocker behind it, and also runs when the options are replaced or the
 * component is disabled. The value is an index into the options, and a raised change reaches the
 * template's calls before the signal.
 */
#include "Engine/UI/DropDown.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Types.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/ScrollView.h"
#include <algorithm>

namespace Engine {

namespace {

constexpr int ListOrder = 30000; ///< over every other canvas

/// Something invisible that covers the screen behind the open list.
class ListBlocker final : public Graphic, public IClicked {
public:
    // Shows nothing; it is a Graphic so that the raycaster of its canvas can find it.
    void Draw(const UIPainter&) override {}
    void Clicked(PointerEvent&) override {
        if (owner) owner->Close();
    }
    Ref<DropDown> owner;
};

}

void DropDownOption::Describe(TypeBuilder<DropDownOption>& type) {
    type.WrittenField("text", &DropDownOption::text).WrittenField("picture", &DropDownOption::picture);
}

void DropDown::Describe(TypeBuilder<DropDown>& type) {
    type.Base<Selectable>()
        .Field("options", &DropDown::m_Options)
        .Field("value", &DropDown::m_Value)
        .Field("caption", &DropDown::m_Caption)
        .Field("captionPicture", &DropDown::m_CaptionPicture)
        .Field("list", &DropDown::m_List)
        .Field("onChange", &DropDown::m_OnChange)
        .Operation("Set", &DropDown::Set);
}

void DropDown::Enabled() {
    Selectable::Enabled();
    if (Object* list = m_List.Get()) list->SetActive(false);
    ShowValue();
}
void DropDown::Disabled() {
    Close();
    Selectable::Disabled();
}

void DropDown::SetOptions(std::vector<DropDownOption> options) {
    Close();
    m_Options = std::move(options);
    // Keeps the index valid without raising a change: with 3 options left, 5 becomes 2, and
    // without options it becomes 0. The cast comes before the subtraction, as an unsigned size of
    // 0 would wrap around.
    m_Value = std::clamp(m_Value, 0, std::max(static_cast<int>(m_Options.size()) - 1, 0));
    ShowValue();
}

void DropDown::Set(int value, bool raise) {
    value = std::clamp(value, 0, std::max(static_cast<int>(m_Options.size()) - 1, 0));
    // Choosing the current option again therefore closes the list but tells nobody.
    if (value == m_Value) return;
    m_Value = value;
    ShowValue();
    if (!raise) return;
    m_OnChange.Raise(value);
    changed.Raise(value);
}

void DropDown::ShowValue() {
    const auto index = static_cast<std::size_t>(m_Value);
    const DropDownOption option = index < m_Options.size() ? m_Options[index] : DropDownOption();
    if (m_Caption) m_Caption->SetText(option.text);
    if (m_CaptionPicture) {
        m_CaptionPicture->SetSprite(option.picture);
        m_CaptionPicture->SetEnabled(option.picture != nullptr);
    }
}

void DropDown::Open() {
    Object* const original = m_List.Get();
    if (IsOpen() || !original || !IsInteractable() || m_Options.empty()) return;
    Object* const list = Copy(*original, original->Parent());
    m_OpenList = list;
    list->SetName("Open list");

    Toggle* const item = list->GetInChildren<Toggle>(true);
    if (!item) return Close();
    Object* const parent = item->GetObject().Parent();
    std::vector<Toggle*> items;
    for (std::size_t i = 0; i < m_Options.size(); ++i) {
        Object* const copy = Copy(item->GetObject(), parent);
        copy->SetName(m_Options[i].text);
        Toggle& toggle = *copy->Get<Toggle>();
        // Marked silently and before the handler is added, so that building the list doesn't count
        // as a choice.
        toggle.SetSilently(static_cast<int>(i) == m_Value);
        if (Label* label = copy->GetInChildren<Label>(true)) label->SetText(m_Options[i].text);
        toggle.changed.Add(Handler<bool>(this, [this, i](bool) { Choose(static_cast<int>(i)); }));
        items.push_back(&toggle);
    }
    item->GetObject().Destroy();

    // List and blocker cover everything, each on a canvas of its own.
    Canvas& root = GetRect().GetCanvas()->Root();
    Object* const blocker = Object::Create("List blocker", &root.GetObject());
    m_Blocker = blocker;
    UIRect::Of(*blocker).Fill();
    const auto cover = [](Object& object, int order) {
        Canvas* canvas = object.Get<Canvas>();
        if (!canvas) canvas = object.Add<Canvas>();
        canvas->SetOrder(order);
        // A canvas without a raycaster of its own lets taps go past it.
        if (!object.Get<UIRaycaster>()) object.Add<UIRaycaster>();
    };
    // At 29999 the blocker lies just below the list's 30000, so items get their clicks and it
    // catches those beside them.
    cover(*blocker, ListOrder - 1);
    blocker->Add<ListBlocker>()->owner = this;
    list->SetActive(true);
    cover(*list, ListOrder);

    Toggle& chosen = *items[static_cast<std::size_t>(m_Value)];
    // The items are new, so they need their places before the view can scroll to the chosen one.
    Layout::Rebuild(UIRect::Of(*list));
    if (ScrollView* view = list->GetInChildren<ScrollView>()) view->Show(chosen.GetRect(), true);
    chosen.Select();
}

void DropDown::Close() {
    if (!m_OpenList && !m_Blocker) return;
    if (Object* list = m_OpenList.Get()) list->Destroy();
    if (Object* blocker = m_Blocker.Get()) blocker->Destroy();
    // Takes the selection back from the list's item, unless this component can't hold it because
    // it is inactive or disabled.
    if (IsActiveAndEnabled()) Select();
}

void DropDown::Choose(int value) {
    // Closing comes first, so listeners to the change run after the list was told to go.
    Close();
    Set(value, true);
}

void DropDown::Clicked(PointerEvent& event) {
    if (event.button == PointerButton::Left) Open();
}
void DropDown::Submitted(UIEvent& event) {
    event.used = true;
    Open();
}
void DropDown::Cancelled(UIEvent& event) {
    if (!IsOpen()) return;
    event.used = true;
    Close();
}

}
