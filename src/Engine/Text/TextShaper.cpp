/*
 * Turns a rich text into runs of one font each, with their glyphs and a width for every letter,
 * counted in letter sizes. Shape() works in a fixed order: the marks split the text into
 * paragraphs, the paragraphs into letters and the letters into runs, and only then is each run
 * shaped and its width shared out. Each step reads what the earlier ones left in m_Result, which
 * is moved out at the end, so a shaper serves for one call. ShapeAlone() repeats the glyph steps
 * for a piece of a finished run.
 */
#include "Engine/Text/TextShaper.h"
#include "Engine/Core/Log.h"
#include "Engine/Render/Sprite.h"
#include "Engine/Text/TextRules.h"
#include "Engine/Text/TextSprites.h"
#include <algorithm>

namespace Engine {

namespace {

constexpr float TabWidth = 1; ///< in letter sizes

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
        // Signs from the space up keep the font's glyph, except delete (0x7F).
        if (letter >= ' ' && letter != 0x7F) continue;
        glyph.id = ShapedGlyph::Hidden;
        glyph.advance = letter == '\t' ? TabWidth : 0;
    }
}

// A letter can have several glyphs in a row, and only the last one is widened: glyphs of letters
// 4, 4, 5 get the spacing at the second and third. Joined scripts get none, as a gap would tear
// their strokes apart.
void AddSpacing(const TextRun& run, float spacing, std::span<ShapedGlyph> glyphs) {
    if (spacing == 0 || IsJoined(run.script)) return;
    for (std::size_t i = 0; i < glyphs.size(); ++i) {
        if (i + 1 == glyphs.size() || glyphs[i + 1].letter != glyphs[i].letter) glyphs[i].advance += spacing;
    }
}

std::shared_ptr<const Sprite> FindSprite(const std::string& name, const TextSprites* sprites) {
    // The text's own pictures come before the common ones. If neither knows the name, the run
    // stays without a picture and gets the width 0.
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

// Cuts the range out, so that the font can't see the letters around it. The run must have a face.
std::vector<ShapedGlyph> TextShaper::ShapeAlone(
    const RichText& text, const TextStyle& style, const TextRun& run, int start, int end) {
    std::vector<ShapedGlyph> glyphs;
    const std::u16string_view part = std::u16string_view(text.letters).substr(start, end - start);
    run.face->Shape(part, 0, end - start, run.script, run.IsRightToLeft(), glyphs);
    // The font counted from the start of the cut: with start 10, letter 2 becomes 12. HideControls
    // looks into the whole text and needs the shifted index.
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
        // The lowest bit of the paragraph's level gives its direction, as with runs.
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
        // The loop's own step follows, so i goes back by one to visit the first letter of the next
        // paragraph too. That way two new lines in a row leave an empty paragraph between them.
        start = i--;
    }
    // Added even if nothing is left: an empty text has one empty paragraph, and so has the end of
    // a text that closes with a new line.
    add(length);
}

void TextShaper::FindRuns() {
    m_Forms = FontFaces::FormsOf(m_Text.letters);
    const auto& parts = m_Text.parts;
    int part = parts.empty() ? -1 : 0;
    for (const TextParagraph& paragraph : m_Result.paragraphs) {
        for (int start = paragraph.start, end; start < paragraph.end; start = end) {
            // Units without a mark belong to the letter before them.
            end = start + 1;
            while (end < paragraph.end && !m_Result.marks[end])
                ++end;
            // Parts are only walked forwards, so their starts must ascend. A part that begins
            // inside a letter counts from the next letter on.
            while (part + 1 < static_cast<int>(parts.size()) && parts[part + 1].start <= start)
                ++part;
            AddLetter(start, end, part);
        }
    }
}

/// Puts a letter into the last run where it fits there, else into a new one.
void TextShaper::AddLetter(int start, int end, int part) {
    const std::u16string_view letters = m_Text.letters;
    TextRun run;
    run.start = start;
    run.end = end;
    run.script = TextRules::ScriptAt(letters, start);
    run.level = m_Levels.empty() ? 0 : m_Levels[start];
    run.part = part;
    if (part >= 0) {
        const RichText::Part& look = m_Text.parts[part];
        // With a style of size 36, sizeTimes 1 and sizePlus 18 give 1.5. The lower bound keeps a
        // style of size 0 from dividing by zero.
        run.size = std::max(0.0f, look.sizeTimes + look.sizePlus / std::max(m_Style.size, 0.01f));
        if (look.sprite >= 0) {
            run.sprite = FindSprite(m_Text.sprites[look.sprite], m_Sprites);
            // A picture is a run of its own, and as it has no face, no later letter can join it.
            m_Result.runs.push_back(std::move(run));
            return;
        }
    }
    TextRun* last = m_Result.runs.empty() ? nullptr : &m_Result.runs.back();
    // A new line between two letters ends the run, because then the last end isn't this start. A
    // letter without a script fits beside any script.
    const bool goesOn = last && last->face && last->end == start && last->part == part &&
        last->level == run.level &&
        (run.script.empty() || last->script.empty() || run.script == last->script);
    // A space stays in the font of the letters before it, where a search of its own could find
    // another font and split the run.
    const bool isSpaceBetween = goesOn && m_Result.marks[start] & TextRules::Space &&
        !last->face->IsColored() && last->face->Has(letters[start]);
    run.face = isSpaceBetween
        ? last->face
        : FontFaces::Find(letters.substr(start, end - start), WeightOf(m_Text, m_Style, part), m_Forms);
    // A letter for which no font is found gets no run, and its width stays 0.
    if (goesOn && run.face == last->face) {
        last->end = end;
        if (last->script.empty()) last->script = run.script;
    } else if (run.face) {
        m_Result.runs.push_back(std::move(run));
    }
}

/// Several letters can share a glyph, and each gets its part of the width.
void TextShaper::FindWidths(const TextRun& run) {
    auto& widths = m_Result.widths;
    auto& marks = m_Result.marks;
    if (!run.face) {
        const float height = run.sprite ? run.sprite->rect.height : 0;
        // A picture of 64 by 32 at size 1 is 64 / 32 * 1.1 = 2.2 wide.
        widths[run.start] =
            height > 0 ? run.sprite->rect.width / height * ShapedText::SpriteHeight * run.size : 0;
        return;
    }
    for (const ShapedGlyph& glyph : std::span(m_Result.glyphs).subspan(run.firstGlyph, run.glyphCount)) {
        // Adds up, since a letter can have several glyphs.
        widths[glyph.letter] += glyph.advance * run.size;
        marks[glyph.letter] |= TextRules::HasGlyph;
    }
    for (int start = run.start, end; start < run.end; start = end) {
        int letters = 1;
        for (end = start + 1; end < run.end && !(marks[end] & TextRules::HasGlyph); ++end)
            letters += marks[end] & TextRules::LetterStart;
        if (letters == 1) continue;
        // Three letters that share a glyph 0.9 wide get 0.3 each, and units inside a letter get 0.
        const float width = widths[start] / static_cast<float>(letters);
        for (int i = start; i < end; ++i)
            widths[i] = marks[i] & TextRules::LetterStart ? width : 0;
    }
}

}
