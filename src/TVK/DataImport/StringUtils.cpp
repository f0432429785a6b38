/*
 * Turns cell texts into identifiers: spaces go first, then the style is applied, then the letter
 * case. The two converters work byte by byte on underscores and ASCII capitals.
 */
#include "TVK/DataImport/StringUtils.h"
#include "Engine/Core/Text.h"

namespace TVK::StringUtils {

namespace {

bool IsUpper(char letter) {
    return letter >= 'A' && letter <= 'Z';
}

/// The word with its first letter in upper case.
std::string Capital(std::string_view word) {
    const std::size_t first = Engine::Text::Part(word, 0, 1).size();
    return Engine::Text::ToUpper(word.substr(0, first)) + std::string(word.substr(first));
}

}

std::string ApplyStringSettings(std::string_view text, EStringStyle style, EStringCase letterCase) {
    // Words must be marked by capitals or underscores, since spaces are gone before they are
    // split: "classic world" in camel case gives "Classicworld".
    std::string result = Engine::Text::Replace(text, " ", "");
    if (style != EStringStyle::Retain) {
        result = style == EStringStyle::CamelCase ? UnderscoresToCamelCase(result)
                                                  : CamelCaseToUnderscores(result);
    }
    if (letterCase == EStringCase::Retain) return result;
    return letterCase == EStringCase::UpperCase ? Engine::Text::ToUpper(result)
                                                : Engine::Text::ToLower(result);
}

// In both, the first and the last letter never separate words.

std::string UnderscoresToCamelCase(std::string_view text) {
    std::string result;
    std::size_t word = 0;
    for (std::size_t i = 1; i + 1 < text.size(); ++i) {
        if (text[i] != '_') continue;
        result += Capital(text.substr(word, i - word));
        // This step and the loop's own skip the letter after the underscore, so a second
        // underscore is kept: "a__b" gives "A_b".
        word = ++i; // whatever follows an underscore begins a word
    }
    return result + Capital(text.substr(word));
}

std::string CamelCaseToUnderscores(std::string_view text, bool toLower) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Each inner capital gets an underscore, even within a run: "TopABC" gives "top_a_bc".
        if (i > 0 && i + 1 < text.size() && IsUpper(text[i])) result += '_';
        result += text[i];
    }
    return toLower ? Engine::Text::ToLower(result) : result;
}

}
