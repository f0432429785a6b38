#pragma once
#include "Engine/Locale/TermLabel.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/UI/Graphic.h"

namespace Engine {

/// Shows a text in its rectangle. Texts of the program may hold tags; what other people wrote is set by
/// SetPlainText.
class Label : public Graphic, public ITermTarget {
public:
    static void Describe(TypeBuilder<Label>& type);

    const std::string& GetText() const { return m_Text; }
    void SetText(const std::string& text);      ///< with tags, see RichText
    void SetPlainText(const std::string& text); ///< tags show as letters
    void ShowTerm(const std::string& translation) override { SetText(translation); }

    TextStyle GetStyle() const;
    void SetStyle(const TextStyle& style); ///< with its colour
    void SetSize(float size);
    void SetAlign(TextAlignX x, TextAlignY y);
    void SetWraps(bool wraps);
    void SetOverflow(TextOverflow overflow);
    /// Above 0 the letters shrink down to this size until everything fits.
    void SetLeastSize(float size);

    /// The room that the text, or another one in its place, would like to have.
    Vector2 PreferredSize(float width = TextBox::Unlimited) const;

    /// Where letters stand, links, colours of letters. Its units are those of the rectangle, from its lower
    /// left corner.
    TextLayout& Layout();
    /// The id of the link under a point of the screen; empty where there is none.
    std::string LinkAt(const Vector2& screen);
    int LinkIndexAt(const Vector2& screen);
    void SetLetterColor(int start, int end, const Color& color);

    void Draw(const UIPainter& painter) override;
    LayoutSize SizeOn(int axis) const override;

private:
    void TextChanged();
    void Prepare() const;

    std::string m_Text;
    bool m_IsPlain = false;
    TextStyle m_Style;
    TextAlignX m_AlignX = TextAlignX::Left;
    TextAlignY m_AlignY = TextAlignY::Middle;
    bool m_Wraps = true;
    TextOverflow m_Overflow = TextOverflow::Visible;
    float m_LeastSize = 0;
    mutable TextLayout m_Layout;
};

}
