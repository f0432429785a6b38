/*
 * Answers questions about scripts with the ICU library, working on UTF-16 units. MarkLetters makes
 * one byte of marks for each unit, and MarkBreaks adds to those same bytes, so it comes second.
 * The other functions stand alone. Break iterators and the direction object are opened once and
 * shared, so calls must not overlap. Where ICU fails, each function falls back to a simple answer
 * instead of reporting an error.
 */
#include "Engine/Text/TextRules.h"
#include <algorithm>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/uscript.h>
#include <unicode/utf16.h>

namespace Engine::TextRules {

namespace {

/// The first unit from which letters may consist of several.
constexpr char16_t FirstAccent = 0x300;

/// Opening the rules takes far longer than using them, so they are kept.
UBreakIterator* Rules(UBreakIteratorType type, std::u16string_view text) {
    // One for each type, owned by this table: callers must not close them. ICU keeps a pointer to
    // the text rather than a copy, so the text has to outlive the walk, and another call for the
    // same type ends an earlier walk. A failed opening is tried again next time.
    static UBreakIterator* opened[UBRK_SENTENCE + 1] = {};
    UErrorCode error = U_ZERO_ERROR;
    if (!opened[type]) opened[type] = ubrk_open(type, "en", nullptr, 0, &error);
    if (opened[type]) ubrk_setText(opened[type], text.data(), static_cast<int>(text.size()), &error);
    return U_SUCCESS(error) ? opened[type] : nullptr;
}

bool IsNewLine(char16_t unit) {
    return unit == '\n' || unit == '\r' || unit == 0x2028 || unit == 0x2029;
}

// The no-break spaces 0xA0 and 0x202F don't count, so they keep their width at a line's end.
bool IsSpace(char16_t unit) {
    return unit == ' ' || unit == '\t' ||
        (unit > 0x7F && unit != 0xA0 && unit != 0x202F && u_isUWhiteSpace(unit));
}

}

// Below FirstAccent each unit is a letter, which saves the walk through the rules. A carriage
// return needs them, as it forms one letter with a line feed behind it: "a\r\nb" has starts at 0,
// 1 and 3.
std::vector<std::uint8_t> MarkLetters(std::u16string_view text) {
    std::vector<std::uint8_t> marks(text.size());
    const bool isPlain = std::all_of(
        text.begin(), text.end(), [](char16_t unit) { return unit < FirstAccent && unit != '\r'; });
    UBreakIterator* rules = isPlain ? nullptr : Rules(UBRK_CHARACTER, text);
    if (rules) {
        for (int at = ubrk_first(rules); at != UBRK_DONE && at < static_cast<int>(text.size());
            at = ubrk_next(rules))
            marks[at] = LetterStart;
    } else {
        std::fill(marks.begin(), marks.end(), LetterStart);
    }
    // Units inside a letter stay 0, so the line feed of a pair doesn't count as a second new line.
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (!marks[i]) continue;
        if (IsNewLine(text[i]))
            marks[i] |= NewLine | Space;
        else if (IsSpace(text[i]))
            marks[i] |= Space;
    }
    return marks;
}

// The marks must be as many as the units. Index 0 gets its mark too, the end of the text has none.
void MarkBreaks(std::u16string_view text, std::vector<std::uint8_t>& marks) {
    UBreakIterator* rules = Rules(UBRK_LINE, text);
    if (!rules) return;
    for (int at = ubrk_first(rules); at != UBRK_DONE && at < static_cast<int>(text.size());
        at = ubrk_next(rules))
        marks[at] |= MayBreak;
}

std::pair<int, int> WordAt(std::u16string_view text, int index) {
    const int length = static_cast<int>(text.size());
    index = std::clamp(index, 0, std::max(0, length - 1));
    UBreakIterator* rules = length ? Rules(UBRK_WORD, text) : nullptr;
    if (!rules) return {0, length};
    // The first border behind the index, then one step back to the border at or before it: in "ab
    // cd" index 3 gives 5 and then 3, index 2 the gap from 2 to 3. An index behind the last unit
    // was moved onto it above.
    const int end = ubrk_following(rules, index);
    const int start = ubrk_previous(rules);
    return {std::max(0, start), end == UBRK_DONE ? length : end};
}

// A quick look at single units, which may say yes too often but spares most texts the work of
// finding levels. The last four values are first halves of surrogate pairs, behind which lie
// scripts that run to the left.
bool HasRightToLeft(std::u16string_view text) {
    return std::any_of(text.begin(), text.end(), [](char16_t unit) {
        if (unit < 0x590) return false;
        return unit < 0x900 || unit == 0x200F || (unit >= 0x202A && unit <= 0x202E) ||
            (unit >= 0x2066 && unit <= 0x2069) || (unit >= 0xFB1D && unit <= 0xFEFC) || unit == 0xD802 ||
            unit == 0xD803 || unit == 0xD83A || unit == 0xD83B;
    });
}

// The levels need room for the whole paragraph; on failure or for an empty one they stay untouched
// and the answer is 0. The first letter with a clear direction decides the paragraph's own level,
// left to right if there is none.
std::uint8_t FindLevels(std::u16string_view paragraph, std::uint8_t* levels) {
    static UBiDi* const rules = ubidi_open();
    UErrorCode error = U_ZERO_ERROR;
    ubidi_setPara(
        rules, paragraph.data(), static_cast<int>(paragraph.size()), UBIDI_DEFAULT_LTR, nullptr, &error);
    const UBiDiLevel* found = paragraph.empty() ? nullptr : ubidi_getLevels(rules, &error);
    if (U_FAILURE(error) || !found) return 0;
    std::copy_n(found, paragraph.size(), levels);
    return ubidi_getParaLevel(rules);
}

std::string_view ScriptAt(std::u16string_view text, int index) {
    if (text[index] < 0x80) return u_isalpha(text[index]) ? "Latn" : "";
    UChar32 letter;
    // Joins a surrogate pair into one letter, so the index must stand on its first half.
    U16_NEXT(text.data(), index, static_cast<int>(text.size()), letter);
    UErrorCode error = U_ZERO_ERROR;
    const UScriptCode script = uscript_getScript(letter, &error);
    const bool isShared = U_FAILURE(error) || script == USCRIPT_COMMON || script == USCRIPT_INHERITED;
    return isShared ? "" : uscript_getShortName(script);
}

}
