#pragma once
#include "Engine/Text/LineBreaker.h"
#include "Engine/Text/TextLine.h"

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

/// Finds the place of every letter of a text in its box.
class TextSetter {
public:
    TextSetter(const RichText& text, const TextStyle& style, ShapedText& shaped);

    /// The room for the text where lines may be that long at most.
    Vector2 Measure(float width);
    /// To be called once.
    PlacedText Set(const TextBox& box);

private:
    using Line = LineBreaker::Line;
    /// What a line has of a run.
    struct Piece {
        int run, start, end;
    };

    float FindSize(const TextBox& box);
    void ShapeEllipsis();
    void PlaceLines(const TextBox& box);
    void PlaceLine(const Line& line);
    std::vector<Piece> PiecesOf(const Line& line) const; ///< from left to right
    float PlaceLetters(int start, int end, float edge, bool isRightToLeft, int part);
    void AddLetter(int start, int end, float left, float width, bool isRightToLeft, int part = -1);
    void PlaceGlyphs(const Piece& piece, float left);
    std::span<const ShapedGlyph> GlyphsOf(const Piece& piece, std::vector<ShapedGlyph>& others) const;
    float PlaceEllipsis(const Line& line, float left);

    const RichText& m_Text;
    const TextStyle& m_Style;
    ShapedText& m_Shaped;
    LineBreaker m_Breaker;
    PlacedText m_Placed;
    float m_Width = 0; ///< of the box
    float m_End = 0;   ///< where the last line's last letter ends
    ShapedText m_Ellipsis;
    float m_EllipsisWidth = 0;
};

}
