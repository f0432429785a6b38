#pragma once
#include "Engine/UI/Controls.h"
#include "Engine/UI/Label.h"
#include "Engine/UI/Picture.h"

namespace Engine {

struct DropDownOption {
    static void Describe(TypeBuilder<DropDownOption>& type);
    std::string text;
    std::shared_ptr<Sprite> picture;
};

/// Lets the player choose one of several options from a list that opens below it. `list` is an inactive
/// object with a toggle somewhere in it, which is copied for each option.
class DropDown : public Selectable, public IClicked, public ISubmitted, public ICancelled {
public:
    static void Describe(TypeBuilder<DropDown>& type);

    Signal<int> changed;

    int Value() const { return m_Value; }
    void Set(int value) { Set(value, true); }
    void SetSilently(int value) { Set(value, false); }
    const std::vector<DropDownOption>& Options() const { return m_Options; }
    void SetOptions(std::vector<DropDownOption> options);

    bool IsOpen() const { return static_cast<bool>(m_OpenList); }
    void Open();
    void Close();

    void Clicked(PointerEvent& event) override;
    void Submitted(UIEvent& event) override;
    void Cancelled(UIEvent& event) override;
    void Enabled() override;
    void Disabled() override;

private:
    void Set(int value, bool raise);
    void ShowValue();
    void Choose(int value);

    std::vector<DropDownOption> m_Options;
    int m_Value = 0;
    Ref<Label> m_Caption;
    Ref<Picture> m_CaptionPicture;
    Ref<Object> m_List;
    Calls<int> m_OnChange;

    Ref<Object> m_OpenList;
    Ref<Object> m_Blocker; ///< a tap beside the list closes it
};

}
