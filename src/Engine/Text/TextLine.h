#pragma once

namespace Engine {

/// One line as it stands in the box.
struct TextLine {
    int start = 0;      ///< its first letter
    int end = 0;        ///< behind its last one, with spaces and the line's end
    float left = 0;     ///< of its first visible letter from the left
    float width = 0;    ///< without spaces at its end
    float baseline = 0; ///< what letters stand on
    float ascent = 0;   ///< from there to the line's top
    float descent = 0;  ///< from there to its bottom

    float Top() const { return baseline + ascent; }
    float Bottom() const { return baseline - descent; }
};

}
