#pragma once
#include "Engine/Text/TextLine.h"
#include "Engine/Text/TextShaper.h"

namespace Engine {

/// A letter's place in the box. Every index of the text up to the one behind it has one, unless it was cut
/// off.
struct PlacedLetter {
    int start = 0, end = 0;
    int line = 0;
    int part = -1; ///< of the rich text
    float left = 0, width = 0;
    bool isRightToLeft = false;

    /// Where the caret stands before it.
    float Edge() const { return isRightToLeft ? left + width : left; }
};

struct PlacedGlyph {
    const FontFace* face = nullptr; ///< none for a picture
    const Sprite* sprite = nullptr;
    std::uint32_t id = 0;
    int letter = 0;
    bool isItalic = false;
    float size = 0;
    float x = 0, y = 0; ///< of the pen
};

/// A text that stands in its box.
struct PlacedText {
    std::vector<TextLine> lines;
    std::vector<PlacedLetter> letters; ///< in the order of the text
    std::vector<PlacedGlyph> glyphs;
    Vector2 extent{0, 0};
    float size = 0; ///< of the letters
    bool isOverflowing = false;
};

/// Breaks a shaped text into lines and sets these into a box.
class TextSetter {
public:
    TextSetter(const RichText& text, const TextStyle& style, ShapedText& shaped);

    /// The room for the text where lines may be that long at most.
    Vector2 Measure(float width);
    PlacedText Set(const TextBox& box);

private:
    /// Lengths of lines count in letter sizes.
    struct Line {
        int start, end, visibleEnd;
        int paragraph;
        float width;  ///< up to visibleEnd
        float height; ///< of the largest letters
        bool splitsWord;
        bool isCut = false;
    };
    struct Piece {
        int run, start, end;
    };

    void BreakLines(float limit);
    Line TakeLine(int start, int paragraph, float limit) const;
    void FindHeight(Line& line, std::size_t& run) const;
    Vector2 Extent() const;
    bool Fits(const TextBox& box, float size);
    float FindSize(const TextBox& box);
    void CutLines(const TextBox& box, float size);
    void CutLine(Line& line, float limit);

    void PlaceLine(const Line& line, PlacedText& placed);
    std::vector<Piece> PiecesOf(const Line& line) const;
    void PlaceLetters(const Piece& piece, float left, PlacedText& placed) const;
    void PlaceGlyphs(const Piece& piece, float left, PlacedText& placed) const;
    float PlaceEllipsis(const Line& line, float left, PlacedText& placed) const;
    float WidthOf(int start, int end) const;

    const RichText& m_Text;
    const TextStyle& m_Style;
    ShapedText& m_Shaped;
    std::vector<Line> m_Lines;
    float m_Room = 0; ///< the box's width
    float m_Ascent = 1, m_Descent = 0.25f;
    ShapedText m_Ellipsis;
    float m_EllipsisWidth = 0;
};

}
