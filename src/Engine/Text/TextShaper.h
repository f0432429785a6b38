#pragma once
#include "Engine/Text/FontFace.h"
#include "Engine/Text/FontFaces.h"
#include "Engine/Text/RichText.h"
#include "Engine/Text/TextStyle.h"

namespace Engine {

class Sprite;
class TextSprites;

/// Letters that follow each other in one font, direction and look; or one picture.
struct TextRun {
    int start = 0, end = 0;
    const FontFace* face = nullptr;       ///< none for a picture
    std::shared_ptr<const Sprite> sprite; ///< the picture
    std::string_view script;
    std::uint8_t level = 0; ///< odd ones run from right to left
    int part = -1;          ///< of the rich text
    float size = 1;         ///< in the style's sizes
    int firstGlyph = 0, glyphCount = 0;

    bool IsRightToLeft() const { return level & 1; }
};

struct TextParagraph {
    int start = 0, end = 0; ///< without the new line
    bool isRightToLeft = false;
};

/// A text with its glyphs, before it is broken into lines. Holds for every size of its style: lengths count
/// in the style's sizes.
struct ShapedText {
    std::vector<TextRun> runs; ///< in the order of the letters
    std::vector<ShapedGlyph> glyphs;
    std::vector<float> widths;       ///< of the letter that begins at each unit
    std::vector<std::uint8_t> marks; ///< TextRules::Mark
    std::vector<TextParagraph> paragraphs;
    bool hasBreaks = false; ///< the marks tell where lines may begin

    static constexpr float SpriteHeight = 1.1f;
    static constexpr float SpriteBottom = -0.2f;
};

/// Chooses fonts and finds the glyphs.
class TextShaper {
public:
    TextShaper(const RichText& text, const TextStyle& style, const TextSprites* sprites);

    ShapedText Shape();

    /// The glyphs for a part of a run, as if nothing stood around it.
    static std::vector<ShapedGlyph> ShapeAlone(
        const RichText& text, const TextStyle& style, const TextRun& run, int start, int end);

private:
    void FindParagraphs();
    void FindRuns();
    void AddLetter(int start, int end, int part);
    void FindWidths(const TextRun& run);

    const RichText& m_Text;
    const TextStyle& m_Style;
    const TextSprites* m_Sprites;
    ShapedText m_Result;
    FontFaces::Forms m_Forms{};
    std::vector<std::uint8_t> m_Levels; ///< empty where all runs from left to right
};

}
