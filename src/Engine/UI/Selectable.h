#pragma once
#include "Engine/Render/Sprite.h"
#include "Engine/UI/Graphic.h"
#include "Engine/UI/UIEvents.h"

namespace Engine {

enum class Navigation : std::uint8_t { None, Automatic, Horizontal, Vertical, Explicit };

/// What a control looks like in each state: a tint of its picture, another sprite, or another size. What a
/// file leaves out changes nothing.
struct SelectableLook {
    static void Describe(TypeBuilder<SelectableLook>& type);

    Color normal{1, 1, 1, 1};
    Color highlighted{1, 1, 1, 1};
    Color pressed{0.82f, 0.82f, 0.82f, 1};
    Color selected{1, 1, 1, 1};
    Color disabled{0.8f, 0.8f, 0.8f, 0.5f};
    std::shared_ptr<Sprite> highlightedSprite, pressedSprite, selectedSprite, disabledSprite;
    float pressedScale = 1;
    float time = 0.1f; ///< that a change takes
};

/// The base of all controls: can be pointed at, pressed, selected, and disabled.
class Selectable : public UIComponent,
                   public IPointerEntered,
                   public IPointerLeft,
                   public IPointerPressed,
                   public IPointerReleased,
                   public ISelected,
                   public IDeselected,
                   public IMoved {
public:
    static void Describe(TypeBuilder<Selectable>& type);

    enum class State { Normal, Highlighted, Pressed, Selected, Disabled };

    /// Its own switch, and those of the groups around it.
    virtual bool IsInteractable() const;
    void SetInteractable(bool interactable);
    bool IsInteractableItself() const { return m_Interactable; }

    Graphic* Target() const { return m_Target.Get(); } ///< what shows the states
    void SetTarget(Graphic* target);
    SelectableLook& Look() { return m_Look; }

    Navigation GetNavigation() const { return m_Navigation; }
    void SetNavigation(Navigation navigation) { m_Navigation = navigation; }
    /// For explicit navigation: left, up, right, down.
    void SetNeighbour(MoveDirection direction, Selectable* neighbour);
    /// Where a move leads from here; none where nothing lies that way.
    Selectable* FindNeighbour(MoveDirection direction);
    /// The nearest usable one in a direction of the world.
    Selectable* Find(const Vector3& direction) const;

    /// Selects it in the current event system.
    void Select();

    /// All enabled ones.
    static const std::vector<Selectable*>& All();

    State GetState() const;

    void PointerEntered(PointerEvent& event) override;
    void PointerLeft(PointerEvent& event) override;
    void PointerPressed(PointerEvent& event) override;
    void PointerReleased(PointerEvent& event) override;
    void Selected(UIEvent& event) override;
    void Deselected(UIEvent& event) override;
    void Moved(MoveEvent& event) override;

    void InteractableChanged() override { RefreshState(); }
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void LateUpdate(float dt) override;

protected:
    /// Shows a state; derived controls may do it their own way.
    virtual void ShowState(State state, bool atOnce);
    /// To be called when GetState may have changed.
    void RefreshState(bool atOnce = false);

private:
    void Approach(float part);
    Ref<Selectable>& Neighbour(MoveDirection direction);

    bool m_Interactable = true;
    Navigation m_Navigation = Navigation::Automatic;
    Ref<Selectable> m_Left, m_Up, m_Right, m_Down; ///< for explicit navigation
    Ref<Graphic> m_Target;
    SelectableLook m_Look;

    bool m_IsHovered = false;
    bool m_IsPressed = false;
    State m_Shown = State::Normal;
    Color m_Tint, m_WantedTint;
    float m_Scale = 1, m_WantedScale = 1;
    float m_Progress = 0; ///< of the change, from 0 to 1
};

}
