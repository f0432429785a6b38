#pragma once
#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

/// What the rules of scripts and languages say about a text: where letters begin, where a line may end, and
/// which way it runs.
namespace TextRules {

/// What is known of each unit of a text.
enum Mark : std::uint8_t {
    LetterStart = 1, ///< of a letter with all its accents, or of a picture made of several signs
    Space = 2,       ///< takes no room at the end of a line
    NewLine = 4,
    MayBreak = 8,  ///< a line may begin here
    HasGlyph = 16, ///< has a picture of its own rather than a part of one; known after shaping
};

/// The first three.
std::vector<std::uint8_t> MarkLetters(std::u16string_view text);
void MarkBreaks(std::u16string_view text, std::vector<std::uint8_t>& marks);

/// The word or the gap between words at an index.
std::pair<int, int> WordAt(std::u16string_view text, int index);

/// Whether anything in it runs from right to left.
bool HasRightToLeft(std::u16string_view text);
/// Levels of nested directions for a paragraph; odd ones run to the left. Answers the paragraph's own.
std::uint8_t FindLevels(std::u16string_view paragraph, std::uint8_t* levels);

/// The four-letter name of the script of the letter at an index; "" for what all scripts share.
std::string_view ScriptAt(std::u16string_view text, int index);

}

}
