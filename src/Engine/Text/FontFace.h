#pragma once
#include "Engine/Render/Image.h"
#include <memory>
#include <string_view>
#include <vector>

namespace Engine {

/// A font's picture of one or several letters, with where the next one stands. Lengths count in letter sizes.
struct ShapedGlyph {
    static constexpr std::uint32_t Hidden = ~0u; ///< the id of what has a width only

    std::uint32_t id = 0;
    int letter = 0; ///< index of the first letter that it belongs to
    float advance = 0;
    float x = 0, y = 0;
    bool standsAlone = true; ///< looks the same where a line begins or ends before it
};

/// How a glyph is to be drawn into a picture.
struct GlyphLook {
    float size = 0;    ///< in pixels
    float shift = 0;   ///< to the right, less than a pixel
    float outline = 0; ///< makes the letter wider on all sides; in pixels
    bool italic = false;
    bool crisp = true; ///< edges follow whole pixels
};

struct GlyphPicture {
    Image image;              ///< white with opacity, or coloured; empty for a space
    int left = 0, bottom = 0; ///< of the picture, from the pen
    float scale = 1;          ///< to bring the picture to the wanted size
    bool isColored = false;
};

/// Makes letters of other fonts look like those of the main one: first their strokes lose so much on each
/// side, then they get a round border. In letter sizes.
struct FontSoftness {
    float thinner = 0;
    float border = 0;
    auto operator<=>(const FontSoftness&) const = default;
};

/// One font: knows its letters, joins them and draws them. Its file is read as far as it is needed.
class FontFace {
public:
    /// None, with a line in the log, for what is no font.
    static std::unique_ptr<FontFace> Open(const std::string& file, int index, FontSoftness softness);
    ~FontFace();
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;

    int Number() const { return m_Number; } ///< tells fonts apart
    float Ascent() const { return m_Ascent; }
    float Descent() const { return m_Descent; }
    bool IsColored() const { return m_IsColored; }

    bool Has(char32_t letter) const;

    /// Adds the glyphs for a part of a paragraph, from left to right. The letters around the part decide on
    /// the forms of those at its ends. `script` is the four-letter name, such as "Latn".
    void Shape(std::u16string_view paragraph, int start, int end, std::string_view script, bool rightToLeft,
        std::vector<ShapedGlyph>& glyphs) const;

    GlyphPicture Draw(std::uint32_t glyph, const GlyphLook& look) const;

private:
    struct Handles;
    FontFace();
    GlyphPicture DrawBitmap(std::uint32_t glyph, const GlyphLook& look) const;

    std::unique_ptr<Handles> m_Handles;
    int m_Number = 0;
    float m_Ascent = 0;
    float m_Descent = 0;
    FontSoftness m_Softness;
    bool m_IsColored = false;
};

}
