#pragma once
#include "Engine/Animation/Tinted.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/UI/UIComponent.h"

namespace Engine {

/// Where and how a graphic is drawn: leads from a rectangle's own units to a draw list.
struct UIPainter {
    DrawList2D& list;
    Matrix4 toList{1};
    float pixelsPerUnit = 1;
    float restingScale = 1; ///< the canvas's own pixels to a unit
    float alpha = 1;
    bool isUpright = true;             ///< neither turned nor mirrored
    const Color* silhouette = nullptr; ///< replaces the graphic's own colour, for its outline

    Pixel Tint(const Color& color) const;
    Vector3 Map(const Vector2& local) const { return toList * Vector4(local, 0, 1); }
    void AddRect(const Rect& local, Pixel color, const std::shared_ptr<Texture>& texture = {},
        const Rect& uv = {0, 0, 1, 1}) const;
};

/// Something that shows in a rectangle: pictures and texts. It catches taps unless it is told not to, however
/// transparent it is.
class Graphic : public UIComponent, public ITinted {
public:
    static void Describe(TypeBuilder<Graphic>& type);

    Color GetColor() const override { return m_Color; }
    void SetColor(const Color& color) override;
    float Alpha() const { return m_Color.a; }
    void SetAlpha(float alpha) { SetColor(m_Color.WithAlpha(alpha)); }

    bool CatchesHits() const { return m_CatchesHits; }
    void SetCatchesHits(bool catches) { m_CatchesHits = catches; }
    /// Whether a point inside the rectangle, in its own units, counts as a hit.
    virtual bool IsHit(const Vector2&) const { return true; }

    /// Multiplied with its colour, for the states of controls.
    void SetStateTint(const Color& tint);

    virtual void Draw(const UIPainter& painter) = 0;

    void Resized() override { Redraw(); }

protected:
    void Redraw();
    /// Its colour with the control's tint.
    Color ShownColor() const;

private:
    friend class Canvas;

    Color m_Color;
    Color m_StateTint;
    bool m_CatchesHits = true;
    Ref<Canvas> m_DrawnBy;
};

/// Draws the object's graphics again behind themselves, in one colour and moved to all sides. Texts have an
/// outline of their own, which looks better.
class Outline : public UIComponent {
public:
    static void Describe(TypeBuilder<Outline>& type);

    const Color& GetColor() const { return m_Color; }
    void SetColor(const Color& color);
    const Vector2& Distance() const { return m_Distance; }
    void SetDistance(const Vector2& distance);
    void Draw(Graphic& graphic, const UIPainter& painter) const;

private:
    Color m_Color{0, 0, 0, 0.5f};
    Vector2 m_Distance{2, -2};
    bool m_IsShadow = false; ///< only one copy, moved by the distance
};

}
