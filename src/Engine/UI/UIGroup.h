#pragma once
#include "Engine/Animation/Tinted.h"
#include "Engine/UI/UIComponent.h"

namespace Engine {

/// Cuts everything on and below its object to the rectangle, which may have round corners; half the size
/// makes a circle. What is cut off takes no taps either.
class Mask : public UIComponent {
public:
    static void Describe(TypeBuilder<Mask>& type);

    float Radius() const { return m_Radius; }
    void SetRadius(float radius);
    /// Whether a point of the rectangle lies within the round corners.
    bool Shows(const Vector2& point) const;

    void Resized() override;

private:
    float m_Radius = 0;
};

/// Holds for everything on and below its object: how opaque it is, and whether it can be used.
class UIGroup : public UIComponent, public ITinted {
public:
    static void Describe(TypeBuilder<UIGroup>& type);

    float Alpha() const { return m_Alpha; }
    void SetAlpha(float alpha);
    /// Controls in it can be used. Off, they look disabled and still stop taps.
    bool IsInteractable() const { return m_Interactable; }
    void SetInteractable(bool interactable);
    /// Off, taps go through to what lies behind.
    bool CatchesHits() const { return m_CatchesHits; }
    void SetCatchesHits(bool catches) { m_CatchesHits = catches; }
    /// Groups around this one don't count for it.
    bool IgnoresParents() const { return m_IgnoresParents; }
    void SetIgnoresParents(bool ignores);

    Color GetColor() const override { return {1, 1, 1, m_Alpha}; }
    void SetColor(const Color& color) override { SetAlpha(color.a); }

    /// What all groups on and above an object say together.
    static float AlphaAt(const Object& object);
    static bool IsInteractable(const Object& object);
    static bool CatchesHitsAt(const Object& object);

    void Enabled() override;
    void Disabled() override;

private:
    void TellControls() const;

    float m_Alpha = 1;
    bool m_Interactable = true;
    bool m_CatchesHits = true;
    bool m_IgnoresParents = false;
};

}
