#pragma once
#include "Engine/Assets/Calls.h"
#include "Engine/Core/Signal.h"
#include "Engine/UI/Controls.h"

namespace Engine {

/// Shows a part of something larger that is moved by wheel, drag and flick. Beyond its ends it gives way like
/// a spring and comes back. Its movement ends by itself, with or without a display.
class ScrollView : public UIComponent, public IDragged, public IScrolled {
public:
    static void Describe(TypeBuilder<ScrollView>& type);

    enum class Ends : std::uint8_t { Elastic, Hard, None };

    Signal<Vector2> changed; ///< with Place ()

    UIRect* Content() const { return m_Content.Get(); }
    void SetContent(UIRect* content);
    UIRect& Viewport() const; ///< the rectangle in which the content is seen
    /// From 0 to 1 on both axes; 0, 1 is the upper left end.
    Vector2 Place() const;
    void SetPlace(const Vector2& place);
    void SetPlaceX(float place) { SetPlace({place, Place().y}); }
    void SetPlaceY(float place) { SetPlace({Place().x, place}); }
    /// Moves the content no more than needed to bring the rectangle into view.
    void Show(const UIRect& rect, bool atOnce = false);
    bool IsMoving() const;

    const Vector2& Velocity() const { return m_Velocity; } ///< units a second
    void Stop();
    void SetAxes(bool horizontal, bool vertical);

    void DragPrepared(PointerEvent& event) override;
    void DragBegan(PointerEvent& event) override;
    void Dragged(PointerEvent& event) override;
    void DragEnded(PointerEvent& event) override;
    void Scrolled(PointerEvent& event) override;

    void Enabled() override;
    void Disabled() override;
    void LateUpdate(float dt) override;

private:
    /// The edges of content and viewport, in the viewport's units.
    struct Room {
        Rect content;
        Rect view;
    };
    Room FindRoom() const;
    bool Moves(int axis) const { return axis == 0 ? m_Horizontal : m_Vertical; }
    /// By how much the content must move to stand within its ends again, after it moved by a shift.
    Vector2 WayBack(const Vector2& shift = {0, 0}) const;
    void MoveContent(const Vector2& shift);
    void Glide(float dt);
    void RefreshBars();
    void MoveByBarX(float value) { SetPlaceX(value); }
    void MoveByBarY(float value) { SetPlaceY(value); }

    Ref<UIRect> m_Content;
    Ref<UIRect> m_Viewport;
    Ref<Scrollbar> m_BarX, m_BarY;
    bool m_Horizontal = false, m_Vertical = true;
    bool m_HidesBars = true; ///< those that have nothing to move
    Ends m_Ends = Ends::Elastic;
    float m_SpringTime = 0.12f; ///< seconds that most of the way back takes
    float m_Slowdown = 0.1f;    ///< what is left of a flick's speed after a second
    float m_WheelStep = 180;    ///< units for a notch of the wheel
    Calls<Vector2> m_OnChange;

    bool m_IsDragging = false;
    Vector2 m_Grip{0, 0}; ///< the pointer's last place
    Vector2 m_Pull{0, 0}; ///< from the content to where it would stand if it had no ends
    Vector2 m_Velocity{0, 0};
    Vector2 m_DraggedSince{0, 0}; ///< the last frame
    Vector2 m_ToGo{0, 0};         ///< what wheel and Show still have to move
    Vector2 m_Seen[3]{};          ///< position and sizes when the bars were refreshed
    Vector2 m_LastPlace{-1, -1};
};

}
