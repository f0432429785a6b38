/*
 * Opens a font for two libraries at once: HarfBuzz turns text into placed glyphs, FreeType turns
 * one glyph into a picture. Open builds both handles on the same mapped file. Shape yields glyph
 * ids with lengths in letter sizes; Draw takes such an id with a look and returns pixels. All
 * fonts share one library, one stroker and one shaping buffer, so calls must not overlap.
 */
#include "Engine/Text/FontFace.h"
#include "Engine/Core/Log.h"
#include <cmath>
#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace Engine {

namespace {

// Sideways shift per unit of height: a point 10 pixels above the baseline moves 2 to the right.
constexpr float Slant = 0.2f;

FT_Library Library() {
    static const FT_Library library = [] { // as long as the program: fonts are never closed before it ends
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) LogError("Fonts can't be drawn");
        return made;
    }();
    return library;
}

FT_Stroker Stroker() {
    static const FT_Stroker stroker = [] {
        FT_Stroker made = nullptr;
        FT_Stroker_New(Library(), &made);
        return made;
    }();
    return stroker;
}

hb_buffer_t* Buffer() {
    static hb_buffer_t* const buffer = hb_buffer_create();
    return buffer;
}

// FreeType's 16.16 numbers: 0.2 becomes 13107.
FT_Fixed ToFixed(float value) {
    return static_cast<FT_Fixed>(std::lround(value * 65536));
}
// FreeType's 26.6 numbers: 12.5 pixels become 800.
FT_Pos ToSixtyFourths(float value) {
    return static_cast<FT_Pos>(std::lround(value * 64));
}

GlyphPicture ToPicture(FT_BitmapGlyph glyph) {
    const FT_Bitmap& bitmap = glyph->bitmap;
    GlyphPicture picture;
    picture.left = glyph->left;
    // Heights count upwards from the baseline: a top of 10 with 12 rows gives a bottom of -2.
    picture.bottom = glyph->top - static_cast<int>(bitmap.rows);
    picture.image = Image(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
    for (int y = 0; y < picture.image.Height(); ++y) {
        // Rows lie a pitch apart, which may be more than the width because of padding.
        const unsigned char* row = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
        for (int x = 0; x < picture.image.Width(); ++x)
            picture.image.At(x, y) = {255, 255, 255, row[x]};
    }
    return picture;
}

/// Takes away what the letter itself will cover, so that nothing shines through while a text fades. The edge
/// stays whole: letter and outline meet there.
void Hollow(GlyphPicture& outline, const GlyphPicture& letter) {
    const int left = letter.left - outline.left;
    // Rows from the outline's top down to the letter's. An outline with bottom -3 and height 16
    // ends at 13, a letter with bottom -2 and height 12 at 10, so this is 3.
    const int top = outline.bottom + outline.image.Height() - letter.bottom - letter.image.Height();
    if (left < 0 || top < 0 || left + letter.image.Width() > outline.image.Width() ||
        top + letter.image.Height() > outline.image.Height())
        return; // a damaged shape
    // Covered means that the pixel and its eight neighbours are fully opaque. The loops below
    // leave out the border pixels, so that the neighbours always lie inside the picture.
    const auto isCovered = [&](int x, int y) {
        for (int row = y - 1; row <= y + 1; ++row) {
            for (int column = x - 1; column <= x + 1; ++column) {
                if (letter.image.At(column, row).a < 255) return false;
            }
        }
        return true;
    };
    for (int y = 1; y + 1 < letter.image.Height(); ++y) {
        for (int x = 1; x + 1 < letter.image.Width(); ++x) {
            if (isCovered(x, y)) outline.image.At(left + x, top + y).a = 0;
        }
    }
}

/// Colours in the font's pictures are multiplied by their opacity.
Image ToImage(const FT_Bitmap& bitmap) {
    Image image(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
    for (int y = 0; y < image.Height(); ++y) {
        const unsigned char* from = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
        for (int x = 0; x < image.Width(); ++x, from += 4) {
            const int alpha = from[3];
            // Nothing to divide by, and no colour to recover.
            if (!alpha) continue;
            // Undoes the multiplication with rounding: 64 at an opacity of 128 becomes (16320 +
            // 64) / 128 = 128. The limit catches colours brighter than their opacity allows.
            const auto part = [alpha](int value) {
                return static_cast<std::uint8_t>(std::min(255, (value * 255 + alpha / 2) / alpha));
            };
            // FreeType delivers blue, green, red, opacity; the picture wants red first.
            image.At(x, y) = {part(from[2]), part(from[1]), part(from[0]), from[3]};
        }
    }
    return image;
}

}

struct FontFace::Handles {
    hb_blob_t* file = nullptr;
    hb_font_t* shapes = nullptr;
    FT_Face drawings = nullptr;
    float unitsPerSize = 1000;

    ~Handles() {
        // The FreeType face reads straight from the blob's memory, so it must be closed before the
        // blob is released.
        if (drawings) FT_Done_Face(drawings);
        hb_font_destroy(shapes);
        hb_blob_destroy(file);
    }
};

FontFace::FontFace() : m_Handles(std::make_unique<Handles>()) {}
FontFace::~FontFace() = default;

std::unique_ptr<FontFace> FontFace::Open(const std::string& file, int index, FontSoftness softness) {
    std::unique_ptr<FontFace> face(new FontFace);
    Handles& handles = *face->m_Handles;
    handles.file = hb_blob_create_from_file_or_fail(file.c_str()); // maps the file: only what is used is read
    unsigned length = 0;
    const char* data = handles.file ? hb_blob_get_data(handles.file, &length) : nullptr;
    // FreeType returns 0 for success. On failure the handles' destructor releases what was opened
    // so far.
    if (!data ||
        FT_New_Memory_Face(
            Library(), reinterpret_cast<const FT_Byte*>(data), length, index, &handles.drawings)) {
        LogError("No font can be read from " + file);
        return nullptr;
    }
    hb_face_t* shapes = hb_face_create(handles.file, static_cast<unsigned>(index));
    handles.shapes = hb_font_create(shapes);
    // The HarfBuzz font keeps its own reference; this gives back only the local one.
    hb_face_destroy(shapes);

    static int s_Numbers = 0;
    face->m_Number = ++s_Numbers;
    face->m_Softness = softness;
    // Fonts with fixed pictures only. A coloured font that also has outlines takes the ordinary
    // way through Draw.
    face->m_IsColored = FT_HAS_COLOR(handles.drawings) && !FT_IS_SCALABLE(handles.drawings);
    handles.unitsPerSize = static_cast<float>(hb_face_get_upem(hb_font_get_face(handles.shapes)));
    hb_font_extents_t extents;
    if (hb_font_get_h_extents(handles.shapes, &extents)) {
        face->m_Ascent = static_cast<float>(extents.ascender) / handles.unitsPerSize;
        // Descenders are negative in the font, so -200 of 1000 units becomes 0.2.
        face->m_Descent = -static_cast<float>(extents.descender) / handles.unitsPerSize;
    }
    return face;
}

bool FontFace::Has(char32_t letter) const {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(m_Handles->shapes, letter, &glyph);
}

void FontFace::Shape(std::u16string_view paragraph, int start, int end, std::string_view script,
    bool rightToLeft, std::vector<ShapedGlyph>& glyphs) const {
    // Letters that melt into one picture could be neither coloured nor passed by the caret one by one.
    static constexpr hb_feature_t Separate[] = {
        {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
        {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}};
    // Other scripts keep their ligatures, which proper writing may need there.
    const bool separate = script == "Latn" || script == "Grek" || script == "Cyrl";

    hb_buffer_t* buffer = Buffer();
    hb_buffer_clear_contents(buffer);
    // The whole paragraph goes in as context but only start to end is shaped. Clusters therefore
    // count from the paragraph's beginning, and so does ShapedGlyph::letter.
    hb_buffer_add_utf16(buffer, reinterpret_cast<const std::uint16_t*>(paragraph.data()),
        static_cast<int>(paragraph.size()), static_cast<unsigned>(start), end - start);
    hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, hb_script_from_string(script.data(), static_cast<int>(script.size())));
    hb_buffer_set_language(buffer, hb_language_get_default());
    hb_shape(m_Handles->shapes, buffer, Separate, separate ? 2 : 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    // No scale is set on the HarfBuzz font, so it answers in the font's own units: 600 of 1000 is
    // 0.6.
    const auto length = [this](hb_position_t units) {
        return static_cast<float>(units) / m_Handles->unitsPerSize;
    };
    for (unsigned i = 0; i < count; ++i) {
        glyphs.push_back({infos[i].codepoint, static_cast<int>(infos[i].cluster),
            length(positions[i].x_advance), length(positions[i].x_offset), length(positions[i].y_offset),
            !(hb_glyph_info_get_glyph_flags(&infos[i]) & HB_GLYPH_FLAG_UNSAFE_TO_BREAK)});
    }
}

GlyphPicture FontFace::Draw(std::uint32_t glyph, const GlyphLook& look) const {
    if (m_IsColored) return DrawBitmap(glyph, look);
    const FT_Face face = m_Handles->drawings;
    FT_Set_Char_Size(face, 0, ToSixtyFourths(look.size), 72, 72);
    const FT_Int32 flags = FT_LOAD_NO_BITMAP | (look.crisp ? FT_LOAD_TARGET_LIGHT : FT_LOAD_NO_HINTING);
    if (FT_Load_Glyph(face, glyph, flags) || face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return {};

    FT_Outline& outline = face->glyph->outline;
    if (look.italic) {
        const FT_Matrix slant{ToFixed(1), ToFixed(Slant), 0, ToFixed(1)};
        FT_Outline_Transform(&outline, &slant);
    }
    // Doubled because the strength counts for both sides together: 0.032 at size 50 takes 1.6
    // pixels from each, 3.2 in all, which is 205 sixty-fourths.
    const FT_Pos thinner = ToSixtyFourths(2 * m_Softness.thinner * look.size);
    if (thinner > 0) FT_Outline_Embolden(&outline, -thinner); // keeps the lower left edges in place
    // Half the lost width brings the thinned letter back to its middle. The shift has to be
    // applied here, before the outline turns into pixels.
    FT_Outline_Translate(&outline, ToSixtyFourths(look.shift) + thinner / 2, thinner / 2);

    FT_Glyph drawing;
    if (FT_Get_Glyph(face->glyph, &drawing)) return {};
    // Border and outline widen the letter in one stroke. A space has no points and is left alone.
    if (const float wider = m_Softness.border * look.size + look.outline; wider > 0 && outline.n_points > 0) {
        FT_Stroker_Set(
            Stroker(), ToSixtyFourths(wider), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Takes the outer border, which when filled is the letter and its widening together. The
        // last argument frees the former glyph, so there is still just one to release.
        FT_Glyph_StrokeBorder(&drawing, Stroker(), false, true);
    }
    GlyphPicture picture;
    // Replaces the glyph by its bitmap on success and leaves it as it was on failure; either way
    // the one release below is right.
    if (!FT_Glyph_To_Bitmap(&drawing, FT_RENDER_MODE_NORMAL, nullptr, true))
        picture = ToPicture(reinterpret_cast<FT_BitmapGlyph>(drawing));
    FT_Done_Glyph(drawing);
    if (look.outline > 0 && !picture.image.IsEmpty()) {
        // Draws the same letter without outline to know what it covers. With an outline of 0 the
        // inner call doesn't come here again.
        GlyphLook letter = look;
        letter.outline = 0;
        Hollow(picture, Draw(glyph, letter));
    }
    return picture;
}

/// Coloured letters exist in one size only.
GlyphPicture FontFace::DrawBitmap(std::uint32_t glyph, const GlyphLook& look) const {
    const FT_Face face = m_Handles->drawings;
    // An outline gets an empty picture, as does a glyph that isn't stored as a coloured bitmap.
    if (look.outline > 0 || !face->num_fixed_sizes || FT_Select_Size(face, 0) ||
        FT_Load_Glyph(face, glyph, FT_LOAD_COLOR) || face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
        return {};
    // The size is in sixty-fourths: 8192 means 128 pixels, so a wanted 64 gives a scale of 0.5.
    const float scale = look.size / (static_cast<float>(face->available_sizes[0].y_ppem) / 64);
    const FT_GlyphSlot slot = face->glyph;
    GlyphPicture picture;
    picture.isColored = true;
    picture.image = ToImage(slot->bitmap);
    const int bottom = slot->bitmap_top - static_cast<int>(slot->bitmap.rows);
    // Enlarging is left to whoever shows the picture, through its scale; only shrinking is done
    // here, and then the scale stays 1.
    if (scale >= 1) {
        picture.left = slot->bitmap_left;
        picture.bottom = bottom;
        picture.scale = scale;
        return picture;
    }
    const auto scaled = [scale](int length) {
        return static_cast<int>(std::lround(static_cast<float>(length) * scale));
    };
    picture.image = picture.image.Resized(
        std::max(1, scaled(picture.image.Width())), std::max(1, scaled(picture.image.Height())));
    picture.left = scaled(slot->bitmap_left);
    picture.bottom = scaled(bottom);
    return picture;
}

}
