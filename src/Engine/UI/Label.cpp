/*
 * Feeds a text, its style and its box to one TextLayout, then measures it, looks up links in it or
 * draws it. The setters store values and ask for a redraw, some also for a new layout; the values
 * reach m_Layout later, in Prepare and Layout. Code that needs current places must therefore go
 * through Layout() after a change.
 */
#include "Engine/UI/Label.h"
#include "Engine/Core/Types.h"
#include "Engine/UI/Canvas.h"
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

namespace Engine {

void Label::Describe(TypeBuilder<Label>& type) {
    type.Base<Graphic>()
        .Field("text", &Label::m_Text)
        .Field("isPlain", &Label::m_IsPlain)
        .Field("style", &Label::m_Style)
        .Field("alignX", &Label::m_AlignX)
        .Field("alignY", &Label::m_AlignY)
        .Field("wraps", &Label::m_Wraps)
        .Field("overflow", &Label::m_Overflow)
        .Field("leastSize", &Label::m_LeastSize)
        .Operation("SetText", &Label::SetText);
}

void Label::SetText(const std::string& text) {
    // The same string still counts as a change if it was plain before, since its tags now take
    // effect.
    if (text == m_Text && !m_IsPlain) return;
    m_Text = text;
    m_IsPlain = false;
    TextChanged();
}
void Label::SetPlainText(const std::string& text) {
    if (text == m_Text && m_IsPlain) return;
    m_Text = text;
    m_IsPlain = true;
    TextChanged();
}

void Label::TextChanged() {
    Redraw();
    NeedsLayout();
}

// The colour belongs to Graphic, where SetColor may have changed it since SetStyle, so it is put
// in afresh.
TextStyle Label::GetStyle() const {
    TextStyle style = m_Style;
    style.color = GetColor();
    return style;
}
void Label::SetStyle(const TextStyle& style) {
    m_Style = style;
    SetColor(style.color);
    TextChanged();
}
void Label::SetSize(float size) {
    if (m_Style.size == size) return;
    m_Style.size = size;
    TextChanged();
}
void Label::SetAlign(TextAlignX x, TextAlignY y) {
    m_AlignX = x;
    m_AlignY = y;
    Redraw();
}
void Label::SetWraps(bool wraps) {
    m_Wraps = wraps;
    TextChanged();
}
void Label::SetOverflow(TextOverflow overflow) {
    m_Overflow = overflow;
    Redraw();
}
void Label::SetLeastSize(float size) {
    m_LeastSize = size;
    Redraw();
}

/// Opacity comes in when it is drawn, so that a fading text stays as it is.
void Label::Prepare() const {
    if (m_IsPlain) {
        m_Layout.SetPlain(m_Text);
    } else {
        m_Layout.SetRich(m_Text);
    }
    TextStyle style = m_Style;
    style.color = ShownColor().WithAlpha(1);
    m_Layout.SetStyle(style);
}

TextLayout& Label::Layout() {
    Prepare();
    m_Layout.SetBox({GetRect().Size(), m_AlignX, m_AlignY, m_Wraps, m_Overflow, m_LeastSize});
    return m_Layout;
}

Vector2 Label::PreferredSize(float width) const {
    Prepare();
    return m_Layout.PreferredSize(width);
}

LayoutSize Label::SizeOn(int axis) const {
    // Rounds up, since a box cut from 40.2 to 40 would be too narrow for its text.
    if (axis == 0) return {0, std::ceil(PreferredSize().x), -1};
    // The height of a wrapping text depends on its present width, so the width must be settled
    // first.
    return {0, std::ceil(PreferredSize(m_Wraps ? GetRect().Size().x : TextBox::Unlimited).y), -1};
}

int Label::LinkIndexAt(const Vector2& screen) {
    const std::optional<Vector2> local = GetRect().ScreenToLocal(screen);
    const Rect rect = GetRect().LocalRect();
    return local ? Layout().LinkAt(*local - Vector2(rect.x, rect.y)) : -1;
}
std::string Label::LinkAt(const Vector2& screen) {
    const int link = LinkIndexAt(screen);
    // LinkIndexAt has just brought m_Layout up to date, so the index fits its links.
    return link < 0 ? std::string() : m_Layout.Links()[static_cast<std::size_t>(link)].id;
}

void Label::SetLetterColor(int start, int end, const Color& color) {
    Layout().SetColor(start, end, color);
    Redraw();
}

void Label::Draw(const UIPainter& painter) {
    if (m_Text.empty()) return;
    TextLayout& layout = Layout();
    const Color shown = ShownColor();
    const Rect rect = GetRect().LocalRect();
    // Alpha goes apart from the colours, which stay opaque in the style. An outline takes in its
    // own alpha and the text's.
    const float alpha = painter.alpha * shown.a * (painter.silhouette ? painter.silhouette->a : 1);
    if (painter.silhouette) {
        TextStyle style = layout.Style();
        style.color = painter.silhouette->WithAlpha(1);
        // Lasts for this drawing: the next Layout() puts the label's own colour back.
        layout.SetStyle(style);
    }
    // What rests in the canvas's own scale is drawn on whole pixels. What grows or turns keeps the letters
    // that it has.
    const float resting = painter.restingScale;
    const bool isResting = std::abs(painter.pixelsPerUnit - resting) < 1e-3f * resting;
    if (painter.isUpright && isResting) {
        layout.Draw(painter.list, Vector2(painter.Map({rect.x, rect.y})), painter.pixelsPerUnit, alpha);
        return;
    }
    // Scale moves in steps of two, so that a growing text isn't drawn at a new sharpness for each
    // small change. From resting 1, a scale of 4 goes over 2 to 4.
    float sharpness = resting;
    while (painter.pixelsPerUnit > sharpness * 1.5f)
        sharpness *= 2;
    // Goes down likewise, but halves no further once the letters are at 8 or less. A doubling
    // above leaves the scale over 0.75 of sharpness, so this doesn't undo it.
    while (painter.pixelsPerUnit < sharpness * 0.6f && sharpness * m_Style.size > 8)
        sharpness /= 2;
    layout.Draw(painter.list, glm::translate(painter.toList, {rect.x, rect.y, 0}), sharpness, alpha);
}

}
