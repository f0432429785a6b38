/*
 * Turns local rectangles and colours into quads of a draw list, and asks for a redraw when a look
 * changes. Graphic reaches its canvas through m_DrawnBy, Outline through Canvas::RedrawAt. An
 * outline has no picture of its own: it runs the graphic's Draw again with a copied painter whose
 * silhouette and matrix are changed.
 */
#include "Engine/UI/Graphic.h"
#include "Engine/Core/Types.h"
#include "Engine/UI/Canvas.h"

namespace Engine {

Pixel UIPainter::Tint(const Color& color) const {
    const Color& shown = silhouette ? *silhouette : color;
    // An outline fades with its graphic: silhouette alpha 0.5, painter alpha 0.8 and graphic alpha
    // 0.5 give 0.2.
    return shown.WithAlpha(shown.a * alpha * (silhouette ? color.a : 1));
}

void UIPainter::AddRect(
    const Rect& local, Pixel color, const std::shared_ptr<Texture>& texture, const Rect& uv) const {
    list.AddQuad({Map({local.x, local.y}), Map({local.x, local.Top()}), Map({local.Right(), local.Top()}),
                     Map({local.Right(), local.y})},
        color, texture, uv);
}

void Graphic::Describe(TypeBuilder<Graphic>& type) {
    type.Base<UIComponent>().Field("color", &Graphic::m_Color).Field("catchesHits", &Graphic::m_CatchesHits);
}

void Graphic::SetColor(const Color& color) {
    if (m_Color == color) return;
    m_Color = color;
    Redraw();
}

void Graphic::SetStateTint(const Color& tint) {
    if (m_StateTint == tint) return;
    m_StateTint = tint;
    Redraw();
}

Color Graphic::ShownColor() const {
    return {m_Color.r * m_StateTint.r, m_Color.g * m_StateTint.g, m_Color.b * m_StateTint.b,
        m_Color.a * m_StateTint.a};
}

void Graphic::Redraw() {
    if (Canvas* canvas = m_DrawnBy.Get()) canvas->Redraw();
}

void Outline::Describe(TypeBuilder<Outline>& type) {
    type.Base<UIComponent>()
        .Field("color", &Outline::m_Color)
        .Field("distance", &Outline::m_Distance)
        .Field("isShadow", &Outline::m_IsShadow);
}

void Outline::SetColor(const Color& color) {
    m_Color = color;
    Canvas::RedrawAt(*this);
}
void Outline::SetDistance(const Vector2& distance) {
    m_Distance = distance;
    Canvas::RedrawAt(*this);
}

void Outline::Draw(Graphic& graphic, const UIPainter& painter) const {
    constexpr Vector2 around[] = {{1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}};
    for (const Vector2& side : around) {
        UIPainter moved = painter;
        moved.silhouette = &m_Color;
        // Column 3 holds the translation, so the distance counts in local units and turns and
        // scales with the graphic.
        moved.toList[3] = painter.toList * Vector4(m_Distance * side, 0, 1);
        graphic.Draw(moved);
        // This relies on {1, 1} standing first in the list: the one copy moves by exactly
        // m_Distance.
        if (m_IsShadow) return;
    }
}

}
