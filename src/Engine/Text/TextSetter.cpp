/*
 * Turns shaped text into lines, letters and glyphs with places in a box. Set finds a size that
 * fits, lets the breaker divide the text, cuts what is too much and then places line by line from
 * the top down. Shaped widths count in letter sizes, so the box is divided by the size before
 * breaking and results are multiplied by it afterwards. PlaceLine turns the runs of a line into
 * the order in which they are seen, and hands each piece to PlaceLetters for carets and to
 * PlaceGlyphs for pictures.
 */
#include "Engine/Text/TextSetter.h"
#include "Engine/Text/TextRules.h"
#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// The part of the free room that lies before a line or above a text.
float PartBefore(TextAlignX align) {
    // Multiplied by the free room: with 40 units left, a centred line starts at 20 and one on the
    // right at 40.
    return align == TextAlignX::Left ? 0 : align == TextAlignX::Center ? 0.5f : 1;
}
float PartAbove(TextAlignY align) {
    return align == TextAlignY::Top ? 0 : align == TextAlignY::Middle ? 0.5f : 1;
}

}

TextSetter::TextSetter(const RichText& text, const TextStyle& style, ShapedText& shaped)
    : m_Text(text), m_Style(style), m_Shaped(shaped), m_Breaker(text, style, shaped) {}

Vector2 TextSetter::Measure(float width) {
    // The lower bound keeps the division below from meeting zero.
    const float size = std::max(m_Style.size, 0.01f);
    m_Breaker.Break(width / size);
    return m_Breaker.Extent() * size;
}

// The result is moved out at the end, so a setter is good for one call.
PlacedText TextSetter::Set(const TextBox& box) {
    const float size = FindSize(box);
    const Vector2 room = box.size / size;
    m_Placed.size = size;
    // Needed even after FindSize, whose last try may have been another size, or none where
    // shrinking is off.
    m_Breaker.Break(box.wraps ? room.x : TextBox::Unlimited);
    // Less a hair, so that rounding alone doesn't count as overflow.
    const Vector2 whole = m_Breaker.Extent() - LineBreaker::Tolerance;
    m_Placed.isOverflowing = whole.x > room.x || whole.y > room.y;
    if (m_Placed.isOverflowing && box.overflow != TextOverflow::Visible) {
        // Before the cut, which has to leave room for the dots.
        if (box.overflow == TextOverflow::Ellipsis) ShapeEllipsis();
        m_Breaker.Cut(room, m_EllipsisWidth);
    }
    PlaceLines(box);
    return std::move(m_Placed);
}

// Shrinks by halving the range between the least size and the style's. Each try breaks the lines
// anew, since a smaller size lets more letters into a line.
float TextSetter::FindSize(const TextBox& box) {
    const auto fits = [&](float size) {
        m_Breaker.Break(box.wraps ? box.size.x / size : TextBox::Unlimited);
        return m_Breaker.Fits(box.size / size);
    };
    const float greatest = std::max(m_Style.size, 0.01f);
    if (box.leastSize <= 0 || box.leastSize >= greatest || fits(greatest)) return greatest;
    float low = box.leastSize, high = greatest;
    // Eight halvings leave a 256th of the range: between 10 and 50 that is about 0.16. The low end
    // is a size that fitted or the least one, which is also the answer when nothing fits.
    for (int i = 0; i < 8; ++i) {
        const float middle = (low + high) / 2;
        (fits(middle) ? low : high) = middle;
    }
    return low;
}

// Shaped with the bare style, so tags around the cut don't change the dots. The text is a single
// letter, hence the first width is the whole width, counted in letter sizes.
void TextSetter::ShapeEllipsis() {
    const RichText dots = RichText::Plain("…");
    m_Ellipsis = TextShaper(dots, m_Style, nullptr).Shape();
    m_EllipsisWidth = m_Ellipsis.widths[0];
}

void TextSetter::PlaceLines(const TextBox& box) {
    const auto widthOf = [&](const Line& line) {
        return (line.width + (line.isCut ? m_EllipsisWidth : 0)) * m_Placed.size;
    };
    for (const Line& line : m_Breaker.Lines())
        m_Placed.extent.x = std::max(m_Placed.extent.x, widthOf(line));
    m_Placed.extent.y = m_Breaker.Extent().y * m_Placed.size;
    // Stays infinite for a box without limit, so that spaces at a line's end aren't clamped there.
    m_Width = box.size.x;
    // An unlimited side becomes as large as the text, which gives alignment a finite room to work
    // with.
    const Vector2 room(std::isfinite(box.size.x) ? box.size.x : m_Placed.extent.x,
        std::isfinite(box.size.y) ? box.size.y : m_Placed.extent.y);
    m_Placed.letters.reserve(m_Text.letters.size() + 1);
    m_Placed.glyphs.reserve(m_Shaped.glyphs.size());

    // Heights grow upwards: a text of 60 in the middle of a room of 100 starts at 100 - 40 * 0.5 =
    // 80.
    float top = room.y - (room.y - m_Placed.extent.y) * PartAbove(box.alignY);
    for (std::size_t i = 0; i < m_Breaker.Lines().size(); ++i) {
        const Line& line = m_Breaker.Lines()[i];
        // Has to be added before PlaceLine, which reads the last line and numbers letters by the
        // count of lines.
        TextLine& placed = m_Placed.lines.emplace_back();
        placed.start = line.start;
        placed.end = line.end;
        placed.width = widthOf(line);
        // Negative where the line is wider than the room: a centred one of 120 in 100 starts at
        // -10 and stands out on both sides.
        placed.left = (room.x - placed.width) * PartBefore(box.alignX);
        placed.ascent = m_Breaker.Ascent() * line.height * m_Placed.size;
        placed.descent = m_Breaker.Descent() * line.height * m_Placed.size;
        // Now at the line's bottom, which is why the baseline lies a descent above it.
        top -= m_Breaker.Distance(i) * m_Placed.size;
        placed.baseline = top + placed.descent;
        PlaceLine(line);
    }
    const int length = static_cast<int>(m_Text.letters.size());
    const Line& last = m_Breaker.Lines().back();
    // A last letter without width, where the caret stands behind the text. After a cut it covers
    // all that was left out. m_End still belongs to the last line placed.
    AddLetter(last.isCut ? last.visibleEnd : length, length, m_End, 0,
        m_Shaped.paragraphs[last.paragraph].isRightToLeft);
}

// Cuts the runs to the visible part of the line and answers them from left to right as seen. Runs
// are sorted by their ends, so the first one that reaches into the line is found by halving.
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

void TextSetter::PlaceLine(const Line& line) {
    const TextLine& place = m_Placed.lines.back();
    const bool isRightToLeft = m_Shaped.paragraphs[line.paragraph].isRightToLeft;
    const std::size_t first = m_Placed.letters.size();
    float left = place.left;
    // In a paragraph that runs to the left the text ends on the left, so the dots come first and
    // push the rest to the right.
    if (line.isCut && isRightToLeft) left += PlaceEllipsis(line, left);
    for (const Piece& piece : PiecesOf(line)) {
        const float width = m_Breaker.WidthOf(piece.start, piece.end) * m_Placed.size;
        const TextRun& run = m_Shaped.runs[piece.run];
        // Letters of a piece that runs to the left start at its right edge, while its glyphs are
        // already stored from left to right.
        PlaceLetters(
            piece.start, piece.end, run.IsRightToLeft() ? left + width : left, run.IsRightToLeft(), run.part);
        PlaceGlyphs(piece, left);
        left += width;
    }
    if (line.isCut && !isRightToLeft) PlaceEllipsis(line, left);
    // Pieces came in the order seen. Sorting this line's share brings all letters into the order
    // of the text, as lines follow each other.
    std::sort(m_Placed.letters.begin() + static_cast<std::ptrdiff_t>(first), m_Placed.letters.end(),
        [](const PlacedLetter& a, const PlacedLetter& b) { return a.start < b.start; });

    // Spaces at the end stand behind the line, as far as there is room: the caret can reach them.
    m_End = isRightToLeft ? place.left : place.left + place.width;
    // The dots end a cut line, so what lies behind the cut gets no letters here.
    if (line.isCut) return;
    const std::size_t spaces = m_Placed.letters.size();
    // With a width of 100 and a line ending at 95, a space of 10 is cut down to 95 to 100 and
    // later ones get no width. A line that already stands beyond the box keeps its own end as the
    // limit.
    const float least = std::min(0.0f, m_End), most = std::max(m_Width, m_End);
    m_End = std::clamp(PlaceLetters(line.visibleEnd, line.end, m_End, isRightToLeft, -1), least, most);
    for (PlacedLetter& space : std::span(m_Placed.letters).subspan(spaces)) {
        const float right = std::clamp(space.left + space.width, least, most);
        space.left = std::clamp(space.left, least, most);
        space.width = right - space.left;
    }
}

/// Side by side from an edge on. Answers where the last one ends.
float TextSetter::PlaceLetters(int start, int end, float edge, bool isRightToLeft, int part) {
    // Units up to the next LetterStart belong to the same letter, whose whole width is kept at its
    // first unit.
    for (int i = start, next; i < end; i = next) {
        next = i + 1;
        while (next < end && !(m_Shaped.marks[next] & TextRules::LetterStart))
            ++next;
        const float width = m_Shaped.widths[i] * m_Placed.size;
        AddLetter(i, next, isRightToLeft ? edge - width : edge, width, isRightToLeft, part);
        edge += isRightToLeft ? -width : width;
    }
    return edge;
}

void TextSetter::AddLetter(int start, int end, float left, float width, bool isRightToLeft, int part) {
    m_Placed.letters.push_back(
        {start, end, static_cast<int>(m_Placed.lines.size()) - 1, part, left, width, isRightToLeft});
}

void TextSetter::PlaceGlyphs(const Piece& piece, float left) {
    const TextRun& run = m_Shaped.runs[piece.run];
    // A run's size is a factor on the text's size.
    const float size = m_Placed.size * run.size, baseline = m_Placed.lines.back().baseline;
    const bool isItalic = m_Style.italic || (run.part >= 0 && m_Text.parts[run.part].isItalic);
    // A run without a face is a sprite or has nothing to draw; its letters still got their places.
    if (!run.face) {
        if (run.sprite)
            m_Placed.glyphs.push_back(
                {nullptr, run.sprite.get(), 0, piece.start, false, size, left, baseline});
        return;
    }
    float pen = left;
    std::vector<ShapedGlyph> others;
    for (const ShapedGlyph& glyph : GlyphsOf(piece, others)) {
        // Hidden glyphs draw nothing but still move the pen.
        if (glyph.id != ShapedGlyph::Hidden)
            m_Placed.glyphs.push_back({run.face, nullptr, glyph.id, glyph.letter, isItalic, size,
                pen + glyph.x * size, baseline + glyph.y * size});
        pen += glyph.advance * size;
    }
}

/// Those of a run that belong to the piece. Where a line ends between letters that hang together, they are
/// made anew, in `others`.
std::span<const ShapedGlyph> TextSetter::GlyphsOf(
    const Piece& piece, std::vector<ShapedGlyph>& others) const {
    const TextRun& run = m_Shaped.runs[piece.run];
    const auto glyphs = std::span<const ShapedGlyph>(m_Shaped.glyphs).subspan(run.firstGlyph, run.glyphCount);
    if (piece.start == run.start && piece.end == run.end) return glyphs;

    const bool isTurned = run.IsRightToLeft();
    // Glyphs are sorted by letter, upwards or, in turned runs, downwards. For glyphs of letters 3,
    // 2, 1, 0 and a piece from 1 to 3 the borders are 3 and 1, so the span runs from the end's
    // border to the start's and holds 2 and 1.
    const auto borderBefore = [&](int letter) {
        return std::partition_point(glyphs.begin(), glyphs.end(), [&](const ShapedGlyph& glyph) {
            return isTurned ? glyph.letter >= letter : glyph.letter < letter;
        });
    };
    // A cut is free where a glyph begins exactly at that letter and doesn't depend on its
    // neighbours. If one glyph covers letters 0 and 1, a cut at 1 finds no glyph of its own and
    // the piece is shaped again.
    const auto isFree = [&](auto border, int letter) {
        if (letter == run.start || letter == run.end) return true;
        if (border == (isTurned ? glyphs.begin() : glyphs.end())) return false;
        const ShapedGlyph& glyph = isTurned ? *(border - 1) : *border;
        return glyph.letter == letter && glyph.standsAlone;
    };
    const auto start = borderBefore(piece.start), end = borderBefore(piece.end);
    if (isFree(start, piece.start) && isFree(end, piece.end))
        return isTurned ? std::span(end, start) : std::span(start, end);
    // The answer then points into `others`, which the caller must keep as long as it reads the
    // glyphs.
    others = TextShaper::ShapeAlone(m_Text, m_Style, run, piece.start, piece.end);
    return others;
}

// Answers the width so that the caller can move on. After a plain cut there are no glyphs to
// place.
float TextSetter::PlaceEllipsis(const Line& line, float left) {
    const int letter = std::max(line.start, line.visibleEnd - 1); // has the colour of the last letter
    const float baseline = m_Placed.lines.back().baseline;
    for (const ShapedGlyph& glyph : m_Ellipsis.glyphs)
        m_Placed.glyphs.push_back({m_Ellipsis.runs[0].face, nullptr, glyph.id, letter, m_Style.italic,
            m_Placed.size, left, baseline});
    return m_EllipsisWidth * m_Placed.size;
}

}
