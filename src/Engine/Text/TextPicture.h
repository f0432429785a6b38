#pragma once
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/TextSetter.h"

namespace Engine {

class DrawList2D;

/// The colour of each unit of a text.
using LetterColors = std::vector<Pixel>;

/// The pictures of a text's letters in one size on the screen, ready for draw lists.
class TextPicture {
public:
    /// Makes it again where it isn't for this size and sharpness yet.
    void Update(const PlacedText& text, const RichText& source, const TextStyle& style, float pixelsPerUnit,
        bool crisp);
    /// To be called after the text or its style changed.
    void Clear() { m_PixelsPerUnit = 0; }

    /// The matrix leads from pixels of the text to the list's space.
    void Draw(DrawList2D& list, const LetterColors& colors, Pixel outline, const Matrix4& toList,
        float alpha) const;
    /// Moved only.
    void Draw(DrawList2D& list, const LetterColors& colors, Pixel outline, Vector2 offset, float alpha) const;

private:
    enum class Kind : std::uint8_t { Letter, Outline, Colored };
    struct Quad {
        Rect place; ///< in pixels from the box's corner
        Rect uv;
        int letter;
        Kind kind;
    };
    /// Quads that follow each other on one texture.
    struct Batch {
        std::shared_ptr<Texture> texture; ///< none for plain shapes
        std::shared_ptr<GlyphAtlas::Page> page;
        int end;
    };

    void Add(const Quad& quad, const std::shared_ptr<Texture>& texture,
        const std::shared_ptr<GlyphAtlas::Page>& page = {});
    void AddGlyph(const PlacedGlyph& glyph, float outline);
    void AddSprite(const PlacedGlyph& glyph);
    void AddLines(const PlacedText& text, const RichText& source, float outline);
    bool HasRetiredPages() const;
    template <class Place>
    void DrawQuads(
        DrawList2D& list, const LetterColors& colors, Pixel outline, float alpha, const Place& place) const;

    std::vector<Quad> m_Quads;
    std::vector<Batch> m_Batches;
    float m_PixelsPerUnit = 0; ///< 0 for none yet
    bool m_IsCrisp = false;
};

}
