/*
 * Divides shaped paragraphs into lines by adding up the widths of letters, then measures the lines
 * or shortens them to fit a room. Break comes first, since Fits, Cut, Extent and Distance work on
 * the lines it leaves; it starts afresh each time, so several limits can be tried in turn. Text,
 * style and shaped text are held by reference and must outlive the breaker.
 */
#include "Engine/Text/LineBreaker.h"
#include "Engine/Text/FontFaces.h"
#include "Engine/Text/TextRules.h"
#include <algorithm>
#include <cmath>

namespace Engine {

LineBreaker::LineBreaker(const RichText& text, const TextStyle& style, ShapedText& shaped)
    : m_Text(text), m_Style(style), m_Shaped(shaped) {
    if (const FontFace* main = FontFaces::Main(style.weight)) {
        m_Ascent = main->Ascent();
        m_Descent = main->Descent();
    }
}

void LineBreaker::Break(float limit) {
    m_Lines.clear();
    std::size_t run = 0;
    for (std::size_t i = 0; i < m_Shaped.paragraphs.size(); ++i) {
        const TextParagraph& paragraph = m_Shaped.paragraphs[i];
        // Looking for break places is put off until a paragraph is too wide. It covers the whole
        // text at once, and the flag lives in the shaped text, so later tries don't repeat it.
        if (!m_Shaped.hasBreaks && std::isfinite(limit) && WidthOf(paragraph.start, paragraph.end) > limit) {
            TextRules::MarkBreaks(m_Text.letters, m_Shaped.marks);
            m_Shaped.hasBreaks = true;
        }
        int start = paragraph.start;
        // Runs at least once, so that an empty paragraph gets a line as well.
        do {
            Line& line = m_Lines.emplace_back(TakeLine(start, static_cast<int>(i), limit + Tolerance));
            FindHeight(line, run);
            start = line.end;
        } while (start < paragraph.end);
        // The last line also takes in what separates the paragraphs, so that the lines cover the
        // indexes without a gap.
        if (i + 1 < m_Shaped.paragraphs.size()) m_Lines.back().end = m_Shaped.paragraphs[i + 1].start;
    }
}

/// As many letters as fit, up to where a line may end; or within a word that is too long for a line.
LineBreaker::Line LineBreaker::TakeLine(int start, int paragraph, float limit) const {
    const int end = m_Shaped.paragraphs[paragraph].end;
    Line line{.start = start, .end = end, .visibleEnd = start, .paragraph = paragraph};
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
        // Spaces count once a letter follows, but never push a line over the limit themselves.
        // With letters 1 wide and a limit of 10, "aaaa bbbb cc" breaks before "cc": the line has
        // width 9, visibleEnd 9 and end 10.
        if (mark & TextRules::Space) continue;
        if (width > limit && i > start) {
            // atBreak.end still equals the paragraph's end if no break was passed; then the word
            // itself is split. Asking for i > start keeps at least one letter in the line, so
            // Break always moves on.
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

void LineBreaker::FindHeight(Line& line, std::size_t& run) const {
    const auto& runs = m_Shaped.runs;
    float height = 0;
    for (; run < runs.size() && runs[run].start < line.end; ++run) {
        height = std::max(height, runs[run].size);
        // The run is not stepped over, because the next line begins with it and needs its size
        // too.
        if (runs[run].end > line.end) break; // goes on in the next line
    }
    if (height > 0) line.height = height;
}

bool LineBreaker::Fits(Vector2 room) const {
    const Vector2 extent = Extent();
    return extent.x <= room.x + Tolerance && extent.y <= room.y + Tolerance &&
        std::none_of(m_Lines.begin(), m_Lines.end(), [](const Line& line) { return line.splitsWord; });
}

void LineBreaker::Cut(Vector2 room, float free) {
    std::size_t kept = 0;
    for (float height = 0; kept < m_Lines.size(); ++kept) {
        height += Distance(kept);
        // The first line stays even if it is too high for the room.
        if (kept > 0 && height > room.y + Tolerance) break;
    }
    const bool losesLines = kept < m_Lines.size();
    m_Lines.resize(kept);
    for (Line& line : m_Lines) {
        const bool isLast = &line == &m_Lines.back();
        // The last line left is shortened even if it fits, to keep the free room: with a room of
        // 10 and 2 free, a line of nine letters 1 wide is cut to 8.
        if (line.width > room.x + Tolerance || (losesLines && isLast))
            CutLine(line, room.x + Tolerance - free);
    }
}

void LineBreaker::CutLine(Line& line, float limit) {
    line.isCut = true;
    const auto dropLetter = [&] {
        do
            line.width -= m_Shaped.widths[--line.visibleEnd];
        while (line.visibleEnd > line.start && !(m_Shaped.marks[line.visibleEnd] & TextRules::LetterStart));
    };
    while (line.visibleEnd > line.start && line.width > limit) {
        dropLetter();
        // Spaces now at the end go too, so that visibleEnd stays behind a visible letter.
        while (line.visibleEnd > line.start && m_Shaped.marks[line.visibleEnd - 1] & TextRules::Space)
            dropLetter();
    }
}

Vector2 LineBreaker::Extent() const {
    Vector2 extent(0, 0);
    for (std::size_t i = 0; i < m_Lines.size(); ++i) {
        extent.x = std::max(extent.x, m_Lines[i].width);
        extent.y += Distance(i);
    }
    return extent;
}

float LineBreaker::Distance(std::size_t line) const {
    return (m_Ascent + m_Descent) * m_Lines[line].height * (line ? m_Style.lineSpacing : 1);
}

float LineBreaker::WidthOf(int start, int end) const {
    float width = 0;
    for (int i = start; i < end; ++i)
        width += m_Shaped.widths[i];
    return width;
}

}
