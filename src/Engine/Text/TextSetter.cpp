#include "Engine/Text/TextSetter.h"
#include "Engine/Text/FontFaces.h"
#include "Engine/Text/TextRules.h"
#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Lets a text stand in a box that is exactly as large as it asked for, in letter sizes.
constexpr float Tolerance = 0.002f;

float PartBefore(TextAlignX align) {
    return align == TextAlignX::Left ? 0 : align == TextAlignX::Center ? 0.5f : 1;
}
float PartAbove(TextAlignY align) {
    return align == TextAlignY::Top ? 0 : align == TextAlignY::Middle ? 0.5f : 1;
}

}

TextSetter::TextSetter(const RichText& text, const TextStyle& style, ShapedText& shaped)
    : m_Text(text), m_Style(style), m_Shaped(shaped) {
    if (const FontFace* main = FontFaces::Main(style.weight)) {
        m_Ascent = main->Ascent();
        m_Descent = main->Descent();
    }
}

Vector2 TextSetter::Measure(float width) {
    const float size = std::max(m_Style.size, 0.01f);
    BreakLines(width / size);
    return Extent() * size;
}

PlacedText TextSetter::Set(const TextBox& box) {
    PlacedText placed;
    placed.size = FindSize(box);
    const float size = placed.size;
    BreakLines(box.wraps ? box.size.x / size : TextBox::Unlimited);
    const Vector2 whole = Extent() * size;
    placed.isOverflowing = whole.x > box.size.x + Tolerance * size || whole.y > box.size.y + Tolerance * size;
    if (placed.isOverflowing && box.overflow != TextOverflow::Visible) CutLines(box, size);

    placed.extent = Extent() * size;
    const Vector2 room(std::isfinite(box.size.x) ? box.size.x : placed.extent.x,
        std::isfinite(box.size.y) ? box.size.y : placed.extent.y);
    m_Room = box.size.x;
    placed.letters.reserve(m_Text.letters.size() + 1);
    placed.glyphs.reserve(m_Shaped.glyphs.size());
    float top = room.y - (room.y - placed.extent.y) * PartAbove(box.alignY);
    for (const Line& line : m_Lines) {
        TextLine& made = placed.lines.emplace_back();
        made.start = line.start;
        made.end = line.end;
        made.width = line.width * size;
        made.left = (room.x - made.width) * PartBefore(box.alignX);
        made.ascent = m_Ascent * line.height * size;
        made.descent = m_Descent * line.height * size;
        const float height =
            (made.ascent + made.descent) * (placed.lines.size() == 1 ? 1 : m_Style.lineSpacing);
        made.baseline = top - height + made.descent;
        top -= height;
        PlaceLine(line, placed);
    }
    return placed;
}

float TextSetter::FindSize(const TextBox& box) {
    const float greatest = std::max(m_Style.size, 0.01f);
    if (box.leastSize <= 0 || box.leastSize >= greatest || Fits(box, greatest)) return greatest;
    float low = box.leastSize, high = greatest;
    for (int i = 0; i < 8; ++i) {
        const float middle = (low + high) / 2;
        (Fits(box, middle) ? low : high) = middle;
    }
    return low;
}

bool TextSetter::Fits(const TextBox& box, float size) {
    BreakLines(box.wraps ? box.size.x / size : TextBox::Unlimited);
    const Vector2 extent = Extent();
    return extent.x <= box.size.x / size + Tolerance && extent.y <= box.size.y / size + Tolerance &&
        std::none_of(m_Lines.begin(), m_Lines.end(), [](const Line& line) { return line.splitsWord; });
}

Vector2 TextSetter::Extent() const {
    Vector2 extent(0, 0);
    for (const Line& line : m_Lines) {
        extent.x = std::max(extent.x, line.width);
        extent.y +=
            (m_Ascent + m_Descent) * line.height * (&line == m_Lines.data() ? 1 : m_Style.lineSpacing);
    }
    return extent;
}

float TextSetter::WidthOf(int start, int end) const {
    float width = 0;
    for (int i = start; i < end; ++i)
        width += m_Shaped.widths[i];
    return width;
}

void TextSetter::BreakLines(float limit) {
    m_Lines.clear();
    std::size_t run = 0;
    for (std::size_t i = 0; i < m_Shaped.paragraphs.size(); ++i) {
        const TextParagraph& paragraph = m_Shaped.paragraphs[i];
        if (!m_Shaped.hasBreaks && std::isfinite(limit) && WidthOf(paragraph.start, paragraph.end) > limit) {
            TextRules::MarkBreaks(m_Text.letters, m_Shaped.marks);
            m_Shaped.hasBreaks = true;
        }
        int start = paragraph.start;
        do {
            Line line = TakeLine(start, static_cast<int>(i), limit + Tolerance);
            FindHeight(line, run);
            start = line.end;
            m_Lines.push_back(line);
        } while (start < paragraph.end);
        const bool isLast = i + 1 == m_Shaped.paragraphs.size();
        m_Lines.back().end = isLast ? paragraph.end : m_Shaped.paragraphs[i + 1].start;
    }
}

/// As many letters as fit, up to where a line may end; or within a word that is too long for a line.
TextSetter::Line TextSetter::TakeLine(int start, int paragraph, float limit) const {
    const int end = m_Shaped.paragraphs[paragraph].end;
    Line line{start, end, start, paragraph, 0, 1, false};
    Line atBreak = line; // how the line would be if it ended at the last place where it may
    float width = 0;
    for (int i = start; i < end; ++i) {
        const std::uint8_t mark = m_Shaped.marks[i];
        if (!(mark & TextRules::LetterStart)) {
            if (line.visibleEnd == i) line.visibleEnd = i + 1; // the rest of a letter
            continue;
        }
        if (mark & TextRules::MayBreak && i > start) {
            atBreak = line;
            atBreak.end = i;
        }
        width += m_Shaped.widths[i];
        if (mark & TextRules::Space) continue;
        if (width > limit && i > start) {
            if (atBreak.end < end) return atBreak;
            line.end = i;
            line.splitsWord = true;
            return line;
        }
        line.visibleEnd = i + 1;
        line.width = width;
    }
    return line;
}

void TextSetter::FindHeight(Line& line, std::size_t& run) const {
    const auto& runs = m_Shaped.runs;
    float height = 0;
    for (; run < runs.size() && runs[run].start < line.end; ++run) {
        height = std::max(height, runs[run].size);
        if (runs[run].end > line.end) break; // goes on in the next line
    }
    if (height > 0) line.height = height;
}

void TextSetter::CutLines(const TextBox& box, float size) {
    if (box.overflow == TextOverflow::Ellipsis) {
        const RichText dots = RichText::Plain("…");
        m_Ellipsis = TextShaper(dots, m_Style, nullptr).Shape();
        m_EllipsisWidth = m_Ellipsis.widths[0];
    }
    std::size_t kept = 0;
    for (float height = 0; kept < m_Lines.size(); ++kept) {
        height += (m_Ascent + m_Descent) * m_Lines[kept].height * (kept ? m_Style.lineSpacing : 1);
        if (kept > 0 && height * size > box.size.y + Tolerance * size) break;
    }
    const bool losesLines = kept < m_Lines.size();
    m_Lines.resize(kept);
    const float limit = box.size.x / size + Tolerance;
    for (Line& line : m_Lines) {
        if (line.width > limit || (losesLines && &line == &m_Lines.back())) CutLine(line, limit);
    }
}

/// Takes letters away until the rest fits together with the dots.
void TextSetter::CutLine(Line& line, float limit) {
    line.isCut = true;
    const auto dropLetter = [&] {
        do
            line.width -= m_Shaped.widths[--line.visibleEnd];
        while (line.visibleEnd > line.start && !(m_Shaped.marks[line.visibleEnd] & TextRules::LetterStart));
    };
    while (line.visibleEnd > line.start && line.width + m_EllipsisWidth > limit) {
        dropLetter();
        while (line.visibleEnd > line.start && m_Shaped.marks[line.visibleEnd - 1] & TextRules::Space)
            dropLetter();
    }
    line.width += m_EllipsisWidth;
}

std::vector<TextSetter::Piece> TextSetter::PiecesOf(const Line& line) const {
    const auto& runs = m_Shaped.runs;
    std::vector<Piece> pieces;
    int highest = 0;
    auto run = std::upper_bound(
        runs.begin(), runs.end(), line.start, [](int at, const TextRun& one) { return at < one.end; });
    for (; run != runs.end() && run->start < line.visibleEnd; ++run) {
        pieces.push_back({static_cast<int>(run - runs.begin()), std::max(run->start, line.start),
            std::min(run->end, line.visibleEnd)});
        highest = std::max<int>(highest, run->level);
    }
    // What runs to the left within what runs to the right is turned around, and so on for each level.
    for (int level = highest; level > 0; --level) {
        const auto isInside = [&](const Piece& piece) { return runs[piece.run].level >= level; };
        for (auto first = pieces.begin(); first != pieces.end();) {
            first = std::find_if(first, pieces.end(), isInside);
            const auto last = std::find_if_not(first, pieces.end(), isInside);
            std::reverse(first, last);
            first = last;
        }
    }
    return pieces;
}

void TextSetter::PlaceLine(const Line& line, PlacedText& placed) {
    const bool isRightToLeft = m_Shaped.paragraphs[line.paragraph].isRightToLeft;
    const int index = static_cast<int>(placed.lines.size()) - 1;
    const float lineLeft = placed.lines.back().left, lineRight = lineLeft + placed.lines.back().width;
    const std::size_t first = placed.letters.size();

    float left = lineLeft;
    if (line.isCut && isRightToLeft) left += PlaceEllipsis(line, left, placed);
    for (const Piece& piece : PiecesOf(line)) {
        PlaceLetters(piece, left, placed);
        PlaceGlyphs(piece, left, placed);
        left += WidthOf(piece.start, piece.end) * placed.size;
    }
    if (line.isCut && !isRightToLeft) left += PlaceEllipsis(line, left, placed);
    std::sort(placed.letters.begin() + static_cast<std::ptrdiff_t>(first), placed.letters.end(),
        [](const PlacedLetter& a, const PlacedLetter& b) { return a.start < b.start; });

    // Spaces at the end of a line stand behind it, as far as there is room: the caret can reach them.
    float edge = isRightToLeft ? lineLeft : lineRight;
    const float least = std::min(0.0f, lineLeft), most = std::max(m_Room, lineRight);
    for (int i = line.visibleEnd; i < line.end && !line.isCut; ++i) {
        if (!(m_Shaped.marks[i] & TextRules::LetterStart)) continue;
        float width = m_Shaped.widths[i] * placed.size;
        width = std::min(width, isRightToLeft ? edge - least : most - edge);
        if (isRightToLeft) edge -= width;
        int end = i + 1;
        while (end < line.end && !(m_Shaped.marks[end] & TextRules::LetterStart))
            ++end;
        placed.letters.push_back({i, end, 0, -1, edge, width, isRightToLeft});
        if (!isRightToLeft) edge += width;
    }
    const int length = static_cast<int>(m_Text.letters.size());
    if (&line == &m_Lines.back())
        placed.letters.push_back(
            {line.isCut ? line.visibleEnd : length, length, 0, -1, edge, 0, isRightToLeft});
    for (std::size_t i = first; i < placed.letters.size(); ++i)
        placed.letters[i].line = index;
}

void TextSetter::PlaceLetters(const Piece& piece, float left, PlacedText& placed) const {
    const TextRun& run = m_Shaped.runs[piece.run];
    float edge = run.IsRightToLeft() ? left + WidthOf(piece.start, piece.end) * placed.size : left;
    for (int i = piece.start, end; i < piece.end; i = end) {
        end = i + 1;
        while (end < piece.end && !(m_Shaped.marks[end] & TextRules::LetterStart))
            ++end;
        const float width = m_Shaped.widths[i] * placed.size;
        if (run.IsRightToLeft()) edge -= width;
        placed.letters.push_back({i, end, 0, run.part, edge, width, run.IsRightToLeft()});
        if (!run.IsRightToLeft()) edge += width;
    }
}

void TextSetter::PlaceGlyphs(const Piece& piece, float left, PlacedText& placed) const {
    const TextRun& run = m_Shaped.runs[piece.run];
    const float size = placed.size * run.size, baseline = placed.lines.back().baseline;
    const bool isItalic = m_Style.italic || (run.part >= 0 && m_Text.parts[run.part].isItalic);
    if (!run.face) {
        if (run.sprite)
            placed.glyphs.push_back({nullptr, run.sprite.get(), 0, piece.start, false, size, left, baseline});
        return;
    }
    auto glyphs = std::span<const ShapedGlyph>(m_Shaped.glyphs).subspan(run.firstGlyph, run.glyphCount);
    std::vector<ShapedGlyph> others;
    if (piece.start > run.start || piece.end < run.end) {
        const bool isTurned = run.IsRightToLeft();
        const auto begin =
            [&](int letter) { // where the glyphs part that stand on either side of a letter's start
                return std::partition_point(glyphs.begin(), glyphs.end(), [&](const ShapedGlyph& glyph) {
                    return isTurned ? glyph.letter >= letter : glyph.letter < letter;
                });
            };
        const auto start = begin(piece.start), end = begin(piece.end);
        const auto isFree = [&](auto place, int letter) {
            if (letter == run.start || letter == run.end) return true;
            if (place == (isTurned ? glyphs.begin() : glyphs.end())) return false;
            const ShapedGlyph& glyph = isTurned ? *(place - 1) : *place;
            return glyph.letter == letter && glyph.standsAlone;
        };
        if (isFree(start, piece.start) && isFree(end, piece.end)) {
            glyphs = isTurned ? std::span(end, start) : std::span(start, end);
        } else {
            others = TextShaper::ShapeAlone(m_Text, m_Style, run, piece.start, piece.end);
            glyphs = others;
        }
    }
    float pen = left;
    for (const ShapedGlyph& glyph : glyphs) {
        if (glyph.id != ShapedGlyph::Hidden)
            placed.glyphs.push_back({run.face, nullptr, glyph.id, glyph.letter, isItalic, size,
                pen + glyph.x * size, baseline + glyph.y * size});
        pen += glyph.advance * size;
    }
}

float TextSetter::PlaceEllipsis(const Line& line, float left, PlacedText& placed) const {
    if (m_Ellipsis.runs.empty()) return 0;
    const int letter = std::max(line.start, line.visibleEnd - 1); // looks like the last letter
    const float baseline = placed.lines.back().baseline;
    for (const ShapedGlyph& glyph : m_Ellipsis.glyphs)
        placed.glyphs.push_back({m_Ellipsis.runs[0].face, nullptr, glyph.id, letter, m_Style.italic,
            placed.size, left, baseline});
    return m_EllipsisWidth * placed.size;
}

}
