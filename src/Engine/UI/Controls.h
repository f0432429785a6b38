#pragma once
#include "Engine/Assets/Calls.h"
#include "Engine/Core/Signal.h"
#include "Engine/UI/Selectable.h"

namespace Engine {

/// Does something when it is clicked or submitted: first the calls of its template, then those added in code.
class Button : public Selectable, public IClicked, public ISubmitted {
public:
    static void Describe(TypeBuilder<Button>& type);

    Signal<> clicked;
    /// The template's calls, to be cleared where code takes over.
    Calls<>& TemplateCalls() { return m_OnClick; }

    void Click();
    void Clicked(PointerEvent& event) override;
    void Submitted(UIEvent& event) override;

private:
    Calls<> m_OnClick;
};

class Toggle;

/// Toggles of which one is on at a time.
class ToggleGroup : public UIComponent {
public:
    static void Describe(TypeBuilder<ToggleGroup>& type);

    bool AllowsNone() const { return m_AllowsNone; }
    void SetAllowsNone(bool allows) { m_AllowsNone = allows; }
    Toggle* On() const; ///< the first one that is on
    const std::vector<Ref<Toggle>>& Members() const { return m_Members; }

private:
    friend class Toggle;
    void SwitchOthersOff(Toggle& on, bool raise);

    bool m_AllowsNone = false;
    std::vector<Ref<Toggle>> m_Members;
};

class Toggle : public Selectable, public IClicked, public ISubmitted {
public:
    static void Describe(TypeBuilder<Toggle>& type);

    Signal<bool> changed;

    bool IsOn() const { return m_On; }
    void Set(bool on) { Set(on, true); }
    void SetSilently(bool on) { Set(on, false); }
    void SetGroup(ToggleGroup* group);

    void Clicked(PointerEvent& event) override;
    void Submitted(UIEvent& event) override;
    void Enabled() override;
    void Disabled() override;

private:
    friend class ToggleGroup;
    void Set(bool on, bool raise);
    void Change(bool on, bool raise);
    void ShowMark();

    bool m_On = false;
    Ref<Object> m_Mark; ///< active while it is on
    Ref<ToggleGroup> m_Group;
    Calls<bool> m_OnChange;
};

enum class SlideDirection : std::uint8_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

/// A value between two ends that is set by dragging a handle.
class Slider : public Selectable, public IDragged {
public:
    static void Describe(TypeBuilder<Slider>& type);

    Signal<float> changed;

    float Value() const { return m_Value; }
    void Set(float value) { Set(value, true); }
    void SetSilently(float value) { Set(value, false); }
    void SetRange(float min, float max);
    float Min() const { return m_Min; }
    float Max() const { return m_Max; }
    void SetWholeNumbers(bool whole);
    float Part() const; ///< of the way, from 0 to 1

    void PointerPressed(PointerEvent& event) override;
    void DragPrepared(PointerEvent& event) override;
    void Dragged(PointerEvent& event) override;
    void Moved(MoveEvent& event) override;
    void Enabled() override;

private:
    void Set(float value, bool raise);
    void Follow(const PointerEvent& event);
    const UIRect* Track() const;
    void Place();

    float m_Min = 0, m_Max = 1, m_Value = 0;
    bool m_WholeNumbers = false;
    SlideDirection m_Direction = SlideDirection::LeftToRight;
    Ref<UIRect> m_Fill;   ///< grows with the value in its parent
    Ref<UIRect> m_Handle; ///< moves with the value in its parent
    float m_Grip = 0;     ///< where the handle was taken, from its middle
    Calls<float> m_OnChange;
};

/// Shows which part of something long is seen, and moves it.
class Scrollbar : public Selectable, public IDragged {
public:
    static void Describe(TypeBuilder<Scrollbar>& type);

    Signal<float> changed;

    float Value() const { return m_Value; } ///< from 0 to 1
    void Set(float value) { Set(value, true); }
    void SetSilently(float value) { Set(value, false); }
    float Length() const { return m_Length; } ///< of the handle, as a part of the bar
    void SetLength(float part);
    SlideDirection Direction() const { return m_Direction; }

    void PointerPressed(PointerEvent& event) override;
    void DragPrepared(PointerEvent& event) override;
    void Dragged(PointerEvent& event) override;
    void Moved(MoveEvent& event) override;
    void Enabled() override;

private:
    void Set(float value, bool raise);
    std::optional<float> PointAlong(const PointerEvent& event) const;
    void Place();

    float m_Value = 0, m_Length = 0.2f;
    SlideDirection m_Direction = SlideDirection::BottomToTop;
    Ref<UIRect> m_Handle;
    float m_Grip = 0;
    Calls<float> m_OnChange;
};

}
