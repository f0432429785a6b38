#pragma once
#include "Engine/Text/TextShaper.h"

namespace Engine {

/// Divides a shaped text into lines. All lengths count in the style's sizes, so that the same text can be
/// tried in several of them.
class LineBreaker {
public:
    struct Line {
        int start = 0, end = 0;
        int visibleEnd = 0; ///< without spaces at the end
        int paragraph = 0;
        float width = 0;  ///< up to visibleEnd
        float height = 1; ///< of its largest letters
        bool splitsWord = false;
        bool isCut = false; ///< letters that belong to it were taken away
    };

    LineBreaker(const RichText& text, const TextStyle& style, ShapedText& shaped);

    /// No line gets longer than the limit, unless a single letter is.
    void Break(float limit);
    /// Whether all of it stands in the room without a word in two lines.
    bool Fits(Vector2 room) const;
    /// Takes away what is too much for the room. Lines that lose something keep so much free at their end.
    void Cut(Vector2 room, float free);

    const std::vector<Line>& Lines() const { return m_Lines; }
    Vector2 Extent() const;
    /// From one line's bottom to the next one's.
    float Distance(std::size_t line) const;
    float WidthOf(int start, int end) const;

    float Ascent() const { return m_Ascent; }
    float Descent() const { return m_Descent; }

    /// Lets a text stand in a box that is exactly as large as it asked for.
    static constexpr float Tolerance = 0.002f;

private:
    Line TakeLine(int start, int paragraph, float limit) const;
    void FindHeight(Line& line, std::size_t& run) const;
    void CutLine(Line& line, float limit);

    const RichText& m_Text;
    const TextStyle& m_Style;
    ShapedText& m_Shaped;
    std::vector<Line> m_Lines;
    float m_Ascent = 1, m_Descent = 0.25f;
};

}
