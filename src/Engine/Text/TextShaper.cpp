#include "Engine/Text/TextShaper.h"
#include "Engine/Core/Log.h"
#include "Engine/Render/Sprite.h"
#include "Engine/Text/FontFaces.h"
#include "Engine/Text/TextRules.h"
#include "Engine/Text/TextSprites.h"
#include <algorithm>

namespace Engine {

namespace {

constexpr float TabWidth = 1;

FontWeight WeightOf(const RichText& text, const TextStyle& style, int part) {
    return part >= 0 && text.parts[part].isBold ? FontWeight::Bold : style.weight;
}

/// Letters of these scripts hang together.
bool IsJoined(std::string_view script) {
    return script == "Arab" || script == "Syrc" || script == "Mong" || script == "Nkoo";
}

/// Fonts show a box for signs that nobody should see.
void HideControls(const RichText& text, std::span<ShapedGlyph> glyphs) {
    for (ShapedGlyph& glyph : glyphs) {
        const char16_t letter = text.letters[glyph.letter];
        if (letter >= ' ' && letter != 0x7F) continue;
        glyph.id = ShapedGlyph::Hidden;
        glyph.advance = letter == '\t' ? TabWidth : 0;
    }
}

void AddSpacing(const TextRun& run, float spacing, std::span<ShapedGlyph> glyphs) {
    if (spacing == 0 || IsJoined(run.script)) return;
    for (std::size_t i = 0; i < glyphs.size(); ++i) {
        if (i + 1 == glyphs.size() || glyphs[i + 1].letter != glyphs[i].letter) glyphs[i].advance += spacing;
    }
}

std::shared_ptr<const Sprite> FindSprite(const std::string& name, const TextSprites* sprites) {
    auto sprite = sprites ? sprites->Find(name) : nullptr;
    if (!sprite) sprite = TextSprites::Common().Find(name);
    if (!sprite) LogWarning("A text names the picture \"" + name + "\", which doesn't exist");
    return sprite;
}

}

TextShaper::TextShaper(const RichText& text, const TextStyle& style, const TextSprites* sprites)
    : m_Text(text), m_Style(style), m_Sprites(sprites) {}

ShapedText TextShaper::Shape() {
    m_Result.marks = TextRules::MarkLetters(m_Text.letters);
    m_Result.widths.resize(m_Text.letters.size());
    FindParagraphs();
    FindRuns();
    for (TextRun& run : m_Result.runs) {
        if (run.face) {
            run.firstGlyph = static_cast<int>(m_Result.glyphs.size());
            run.face->Shape(
                m_Text.letters, run.start, run.end, run.script, run.IsRightToLeft(), m_Result.glyphs);
            run.glyphCount = static_cast<int>(m_Result.glyphs.size()) - run.firstGlyph;
            const auto glyphs = std::span(m_Result.glyphs).subspan(run.firstGlyph);
            HideControls(m_Text, glyphs);
            AddSpacing(run, m_Style.letterSpacing, glyphs);
        }
        FindWidths(run);
    }
    return std::move(m_Result);
}

std::vector<ShapedGlyph> TextShaper::ShapeAlone(
    const RichText& text, const TextStyle& style, const TextRun& run, int start, int end) {
    std::vector<ShapedGlyph> glyphs;
    const std::u16string_view part = std::u16string_view(text.letters).substr(start, end - start);
    run.face->Shape(part, 0, end - start, run.script, run.IsRightToLeft(), glyphs);
    for (ShapedGlyph& glyph : glyphs)
        glyph.letter += start;
    HideControls(text, glyphs);
    AddSpacing(run, style.letterSpacing, glyphs);
    return glyphs;
}

void TextShaper::FindParagraphs() {
    const std::u16string_view letters = m_Text.letters;
    const int length = static_cast<int>(letters.size());
    if (TextRules::HasRightToLeft(letters)) m_Levels.resize(letters.size());
    int start = 0;
    const auto add = [&](int end) {
        const bool isRightToLeft = !m_Levels.empty() &&
            TextRules::FindLevels(letters.substr(start, end - start), m_Levels.data() + start) & 1;
        m_Result.paragraphs.push_back({start, end, isRightToLeft});
    };
    for (int i = 0; i < length; ++i) {
        if (!(m_Result.marks[i] & TextRules::NewLine)) continue;
        add(i);
        do
            ++i;
        while (i < length && !m_Result.marks[i]); // two signs can make one new line
        start = i--;
    }
    add(length);
}

void TextShaper::FindRuns() {
    const std::u16string_view letters = m_Text.letters;
    const FontFaces::Forms forms = FontFaces::FormsOf(letters);
    int part = m_Text.parts.empty() ? -1 : 0;
    for (const TextParagraph& paragraph : m_Result.paragraphs) {
        TextRun* run = nullptr;
        for (int start = paragraph.start, end; start < paragraph.end; start = end) {
            end = start + 1;
            while (end < paragraph.end && !m_Result.marks[end])
                ++end;
            while (part >= 0 && part + 1 < static_cast<int>(m_Text.parts.size()) &&
                m_Text.parts[part + 1].start <= start)
                ++part;

            const std::uint8_t level = m_Levels.empty() ? 0 : m_Levels[start];
            const int sprite = part < 0 ? -1 : m_Text.parts[part].sprite;
            const bool goesOn = run && run->part == part && run->level == level && sprite < 0;
            const std::string_view script = TextRules::ScriptAt(letters, start);
            const bool fitsScript =
                goesOn && (script.empty() || run->script.empty() || script == run->script);
            const FontFace* face = nullptr;
            if (sprite < 0) {
                const bool staysInFont = fitsScript && (m_Result.marks[start] & TextRules::Space) &&
                    !run->face->IsColored() && run->face->Has(letters[start]);
                face = staysInFont ? run->face
                                   : FontFaces::Find(letters.substr(start, end - start),
                                         WeightOf(m_Text, m_Style, part), forms);
                if (!face) continue;
            }
            if (fitsScript && run->face == face) {
                run->end = end;
                if (run->script.empty()) run->script = script;
                continue;
            }
            run = &m_Result.runs.emplace_back();
            run->start = start;
            run->end = end;
            run->face = face;
            run->script = script;
            run->level = level;
            run->part = part;
            if (part >= 0)
                run->size = m_Text.parts[part].sizeTimes +
                    m_Text.parts[part].sizePlus / std::max(m_Style.size, 0.01f);
            run->size = std::max(run->size, 0.0f);
            if (sprite >= 0) {
                run->sprite = FindSprite(m_Text.sprites[sprite], m_Sprites);
                run = nullptr;
            }
        }
    }
}

/// Several letters can share a glyph, and each gets its part of the width.
void TextShaper::FindWidths(const TextRun& run) {
    auto& widths = m_Result.widths;
    auto& marks = m_Result.marks;
    if (!run.face) {
        const float height = run.sprite ? run.sprite->rect.height : 0;
        widths[run.start] =
            height > 0 ? run.sprite->rect.width / height * ShapedText::SpriteHeight * run.size : 0;
        return;
    }
    for (const ShapedGlyph& glyph : std::span(m_Result.glyphs).subspan(run.firstGlyph, run.glyphCount)) {
        widths[glyph.letter] += glyph.advance * run.size;
        marks[glyph.letter] |= TextRules::HasGlyph;
    }
    for (int start = run.start, end; start < run.end; start = end) {
        int letters = 1;
        for (end = start + 1; end < run.end && !(marks[end] & TextRules::HasGlyph); ++end)
            letters += marks[end] & TextRules::LetterStart;
        if (letters == 1) continue;
        const float width = widths[start] / static_cast<float>(letters);
        for (int i = start; i < end; ++i)
            widths[i] = marks[i] & TextRules::LetterStart ? width : 0;
    }
}

}
