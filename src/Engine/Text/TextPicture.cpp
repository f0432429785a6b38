/*
 * Turns placed letters into textured quads once, then draws them as often as asked. Update lays
 * down outlines first, then underlines, then glyphs and sprites. Add gathers neighbouring quads
 * with one texture into batches, so the order of adding is the order of drawing. Quads hold no
 * colours, just the unit and the kind from which DrawQuads works them out, so recolouring needs no
 * rebuild. Places are in pixels of the size last given to Update, which must therefore run before
 * Draw.
 */
#include "Engine/Text/TextPicture.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Sprite.h"
#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Small letters stand on parts of pixels, so that their distances look even.
float StepsPerPixel(float size) {
    // Quarters of a pixel below 20 pixels, halves below 40, whole pixels from there on. More steps
    // mean more different pictures of the same letter.
    return size < 20 ? 4 : size < 40 ? 2 : 1;
}

/// Larger letters are drawn from pictures of this size.
constexpr float GreatestSize = 300;

// Both are parts of the letter size: at size 50 the line's middle lies 6 units under the baseline
// and it is 3 units thick.
constexpr float UnderlinePlace = -0.12f;
constexpr float UnderlineHeight = 0.06f;

/// Sizes that differ by a hair share their pictures.
float CrispSize(float size) {
    // Half pixels for small sizes, whole ones above: 13.3 becomes 13.5, and 27.4 becomes 27.
    if (size < 20) return std::max(1.0f, std::round(size * 2) / 2);
    return std::min(std::round(size), GreatestSize);
}

/// While letters grow and shrink they use few sizes, which the graphics card blends.
float SmoothSize(float size) {
    // From 32 on the step is an eighth of the power of two below: size 90 gives 64 / 8 = 8 and is
    // rounded to 88.
    const float step = size < 32 ? 2 : std::exp2(std::floor(std::log2(size))) / 8;
    return std::clamp(std::round(size / step) * step, 4.0f, GreatestSize);
}

// The factor must lie between 0 and 1, as both callers see to, or the result would not fit into a
// byte.
std::uint8_t Times(std::uint8_t value, float factor) {
    return static_cast<std::uint8_t>(std::lround(static_cast<float>(value) * factor));
}

}

// The comparison covers neither text nor style, so a change of those needs Clear first, which sets
// a scale that no longer matches. A retired atlas page also forces a rebuild, since quads hold
// places on that page.
void TextPicture::Update(
    const PlacedText& text, const RichText& source, const TextStyle& style, float pixelsPerUnit, bool crisp) {
    if (m_PixelsPerUnit == pixelsPerUnit && m_IsCrisp == crisp && !HasRetiredPages()) return;
    m_PixelsPerUnit = pixelsPerUnit;
    m_IsCrisp = crisp;
    m_Quads.clear();
    m_Batches.clear();
    // The style's width is a part of the letter size: 0.05 at size 20 and 2 pixels per unit makes
    // 2 pixels.
    const float outline = style.outlineWidth * text.size * pixelsPerUnit;
    if (outline > 0) { // all of them first: none may cover its neighbour
        AddLines(text, source, outline);
        for (const PlacedGlyph& glyph : text.glyphs) {
            if (glyph.face && !glyph.face->IsColored()) AddGlyph(glyph, outline);
        }
    }
    // Underlines come before the letters, so that letters lie on top of them.
    AddLines(text, source, 0);
    for (const PlacedGlyph& glyph : text.glyphs) {
        if (glyph.face)
            AddGlyph(glyph, 0);
        else
            AddSprite(glyph);
    }
}

// Batches of sprites and underlines have no page and don't count.
bool TextPicture::HasRetiredPages() const {
    return std::any_of(m_Batches.begin(), m_Batches.end(),
        [](const Batch& batch) { return batch.page && batch.page->isRetired; });
}

// Merges with the last batch alone: joining an earlier one with the same texture would change what
// covers what. A batch's end is the index behind its last quad, and its start is the end of the
// one before.
void TextPicture::Add(const Quad& quad, const std::shared_ptr<Texture>& texture,
    const std::shared_ptr<GlyphAtlas::Page>& page) {
    m_Quads.push_back(quad);
    if (m_Batches.empty() || m_Batches.back().texture != texture) m_Batches.push_back({texture, page, 0});
    m_Batches.back().end = static_cast<int>(m_Quads.size());
}

void TextPicture::AddGlyph(const PlacedGlyph& glyph, float outline) {
    const float size = glyph.size * m_PixelsPerUnit;
    // Too small to see.
    if (size < 0.5f) return;
    GlyphLook look;
    look.size = m_IsCrisp ? CrispSize(size) : SmoothSize(size);
    look.italic = glyph.isItalic;
    look.crisp = m_IsCrisp;
    float x = glyph.x * m_PixelsPerUnit, y = glyph.y * m_PixelsPerUnit, scale = 1;
    // The whole pixel goes into the place and the rest into the picture: with quarter steps x =
    // 10.3 becomes 10.25, drawn at 10 from a picture shifted by 0.25. Heights take whole pixels,
    // which keeps a line's letters level. The scale stays 1, so texels meet pixels.
    if (m_IsCrisp && size <= GreatestSize) {
        const float steps = glyph.face->IsColored() ? 1 : StepsPerPixel(size);
        x = std::round(x * steps) / steps;
        look.shift = x - std::floor(x);
        x = std::floor(x);
        y = std::round(y);
    } else {
        // Stretches the picture to the wanted size: 450 pixels are drawn from a picture of 300 at
        // scale 1.5.
        scale = size / look.size;
    }
    // Counted in the picture's own pixels, as the quad is scaled afterwards. Eighths keep the
    // number of different pictures low.
    look.outline = std::round(outline / scale * 8) / 8;
    const GlyphAtlas::Glyph& found = GlyphAtlas::Find(*glyph.face, glyph.id, look);
    if (!found.page) return;
    const Rect place{x + found.place.x * scale, y + found.place.y * scale, found.place.width * scale,
        found.place.height * scale};
    // Pictures with colours of their own come first in this choice, as they must not be tinted.
    const Kind kind = found.isColored ? Kind::Colored : outline > 0 ? Kind::Outline : Kind::Letter;
    Add({place, found.uv, glyph.letter, kind}, found.page->texture, found.page);
}

// The height follows the letter size and the width keeps the sprite's proportions: 64 by 32 at a
// height of 20 becomes 40 wide. A rectangle without height gets no width instead of a division by
// zero.
void TextPicture::AddSprite(const PlacedGlyph& glyph) {
    const float height = ShapedText::SpriteHeight * glyph.size * m_PixelsPerUnit;
    const Rect& rect = glyph.sprite->rect;
    Rect place{glyph.x * m_PixelsPerUnit, (glyph.y + ShapedText::SpriteBottom * glyph.size) * m_PixelsPerUnit,
        rect.height > 0 ? rect.width / rect.height * height : 0, height};
    if (m_IsCrisp)
        place = {std::round(place.x), std::round(place.y), std::round(place.width), std::round(place.height)};
    Add({place, glyph.sprite->Uv(), glyph.letter, Kind::Colored}, glyph.sprite->texture);
}

/// Underlines what asks for it.
void TextPicture::AddLines(const PlacedText& text, const RichText& source, float outline) {
    // Part -1 stands for letters outside any part, such as spaces behind a line's end, and must
    // not be used as an index.
    const auto isUnderlined = [&](const PlacedLetter& letter) {
        return letter.part >= 0 && source.parts[letter.part].isUnderlined;
    };
    for (const PlacedLetter& letter : text.letters) {
        if (!isUnderlined(letter)) continue;
        // At least a pixel thick, so that it doesn't vanish in small texts. It follows the size of
        // the whole text rather than of the single glyph, so it stays even.
        const float height = std::max(1.0f, UnderlineHeight * text.size * m_PixelsPerUnit);
        const float bottom =
            (text.lines[letter.line].baseline + UnderlinePlace * text.size) * m_PixelsPerUnit - height / 2;
        float left = letter.left * m_PixelsPerUnit, right = (letter.left + letter.width) * m_PixelsPerUnit;
        Rect place{left, bottom, right - left, height};
        // Rounds both edges rather than the width, so that neighbours meet without gap or overlap:
        // 0 to 10.4 and 10.4 to 20.6 become 0 to 10 and 10 to 21.
        if (m_IsCrisp) {
            left = std::round(left);
            place = {left, std::round(bottom), std::round(right) - left, std::round(height)};
        }
        place = {place.x - outline, place.y - outline, place.width + 2 * outline, place.height + 2 * outline};
        // One quad for each letter, so that the line takes each letter's colour.
        Add({place, {0.5f, 0.5f, 0, 0}, letter.start, outline > 0 ? Kind::Outline : Kind::Letter}, nullptr);
    }
}

template <class Place>
void TextPicture::DrawQuads(
    DrawList2D& list, const LetterColors& colors, Pixel outline, float alpha, const Place& place) const {
    // Shared by all pictures drawn through the same overload, so two such calls must not run at
    // the same time.
    static std::vector<Vertex2D> vertices; // kept for their memory
    static std::vector<std::uint32_t> indices;
    int first = 0;
    for (const Batch& batch : m_Batches) {
        if (batch.page) GlyphAtlas::Use(*batch.page);
        vertices.clear();
        for (int i = first; i < batch.end; ++i) {
            const Quad& quad = m_Quads[i];
            // The colours need an entry for each unit that a quad names.
            const Pixel own = colors[quad.letter];
            Pixel color = own;
            // Letters take their colour as it is, coloured pictures just its opacity. Outlines
            // fade with their letter: an outline's 200 under a letter's 128 becomes 100.
            if (quad.kind == Kind::Colored) color = {255, 255, 255, own.a};
            if (quad.kind == Kind::Outline)
                color = {outline.r, outline.g, outline.b, Times(outline.a, static_cast<float>(own.a) / 255)};
            if (alpha < 1) color.a = Times(color.a, std::max(alpha, 0.0f));
            const Rect &at = quad.place, &uv = quad.uv;
            vertices.push_back({place(at.x, at.y), {uv.x, uv.y}, color});
            vertices.push_back({place(at.x, at.Top()), {uv.x, uv.Top()}, color});
            vertices.push_back({place(at.Right(), at.Top()), {uv.Right(), uv.Top()}, color});
            vertices.push_back({place(at.Right(), at.y), {uv.Right(), uv.y}, color});
        }
        // Each batch counts its vertices from 0, so all share one index list, which grows to the
        // largest batch met. After two quads it holds 12 indices, and the next quad starts at
        // corner 12 / 6 * 4 = 8.
        const std::size_t count = static_cast<std::size_t>(batch.end - first) * 6;
        for (auto corner = static_cast<std::uint32_t>(indices.size() / 6 * 4); indices.size() < count;
            corner += 4)
            indices.insert(indices.end(), {corner, corner + 1, corner + 2, corner, corner + 2, corner + 3});
        list.AddTriangles(vertices, std::span(indices).first(count), batch.texture);
        first = batch.end;
    }
}

void TextPicture::Draw(
    DrawList2D& list, const LetterColors& colors, Pixel outline, const Matrix4& toList, float alpha) const {
    DrawQuads(list, colors, outline, alpha,
        [&](float x, float y) { return Vector3(toList * Vector4(x, y, 0, 1)); });
}

// Crisp quads already stand on whole pixels; an offset with fractions would blur them.
void TextPicture::Draw(
    DrawList2D& list, const LetterColors& colors, Pixel outline, Vector2 offset, float alpha) const {
    DrawQuads(list, colors, outline, alpha,
        [&](float x, float y) { return Vector3(x + offset.x, y + offset.y, 0); });
}

}
