/*
 * Works on UTF-8 texts letter by letter, while lengths and cuts count UTF-16 units. Most functions
 * walk a text with Next, which decodes one letter and moves the index on, and build their result
 * with Append. Broken input turns into the replacement letter on the way. Split, Join and Distance
 * work on plain bytes instead, without decoding.
 */
#include "Engine/Core/Text.h"
#include <algorithm>
#include <numeric>
#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace Engine::Text {

namespace {

constexpr char32_t Replacement = 0xFFFD; // stands for what is no proper text

/// Takes the next letter off a text.
char32_t Next(std::string_view text, std::size_t& index) {
    // The index must lie inside the text. It moves on by at least one byte, even over broken
    // input, so the loops that call this come to an end.
    const auto first = static_cast<unsigned char>(text[index]);
    if (first < 0x80) {
        ++index;
        return first;
    }
    auto position = static_cast<std::int64_t>(index);
    UChar32 letter;
    U8_NEXT(text.data(), position, static_cast<std::int64_t>(text.size()), letter);
    index = static_cast<std::size_t>(position);
    return letter < 0 ? Replacement : static_cast<char32_t>(letter);
}

void Append(std::string& text, char32_t letter) {
    char buffer[U8_MAX_LENGTH];
    int length = 0;
    // Writes without checking, so the letter has to be a valid code point. Callers put Replacement
    // in place of broken input beforehand.
    U8_APPEND_UNSAFE(buffer, length, letter);
    text.append(buffer, static_cast<std::size_t>(length));
}

std::size_t Units(char32_t letter) {
    return U16_LENGTH(letter);
}

char32_t Upper(char32_t letter) {
    if (letter < 0x80) return letter >= 'a' && letter <= 'z' ? letter - 32 : letter;
    // Gives one letter for one letter: "ß", whose capital form is two letters, stays as it is.
    return static_cast<char32_t>(u_toupper(static_cast<UChar32>(letter)));
}

char32_t Lower(char32_t letter) {
    if (letter < 0x80) return letter >= 'A' && letter <= 'Z' ? letter + 32 : letter;
    return static_cast<char32_t>(u_tolower(static_cast<UChar32>(letter)));
}

std::string Convert(std::string_view text, char32_t (*convert)(char32_t)) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size();)
        Append(result, convert(Next(text, i)));
    return result;
}

/// How many letters have to be added, taken away or replaced to make one text of the other.
std::size_t Distance(std::string_view a, std::string_view b) {
    // One row of the table is enough: before round i, row[j] is the distance between the first i
    // bytes of a and the first j bytes of b. The value about to be overwritten is kept in diagonal
    // for the next column. "cat" and "cut" give 1. A letter outside ASCII can count more than
    // once, as its bytes are compared singly.
    std::vector<std::size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (std::size_t i = 0; i < a.size(); ++i) {
        std::size_t diagonal = row[0];
        row[0] = i + 1;
        for (std::size_t j = 0; j < b.size(); ++j) {
            const std::size_t replaced = diagonal + (a[i] == b[j] ? 0 : 1);
            diagonal = row[j + 1];
            row[j + 1] = std::min({replaced, row[j] + 1, row[j + 1] + 1});
        }
    }
    return row.back();
}

}

std::size_t Length(std::string_view text) {
    std::size_t length = 0;
    for (std::size_t i = 0; i < text.size();)
        length += Units(Next(text, i));
    return length;
}

std::string Part(std::string_view text, std::size_t start, std::size_t length) {
    std::size_t i = 0;
    std::size_t unit = 0;
    // A start in the middle of a pair skips the whole letter, and the extra unit counts against
    // the length. With "a😀b", start 2 and length 2, unit reaches 3, end is 4 and the result is
    // "b".
    while (i < text.size() && unit < start)
        unit += Units(Next(text, i));
    const std::size_t first = i;
    // Keeps the sum from wrapping round: npos with a start of 3 would otherwise give an end of 2.
    const std::size_t end = length > std::string::npos - start ? std::string::npos : start + length;
    std::size_t last = i;
    while (i < text.size()) {
        unit += Units(Next(text, i));
        if (unit > end) break;
        last = i;
    }
    return std::string(text.substr(first, last - first));
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string result;
    // Enough for the whole result, since no letter has more UTF-16 units than UTF-8 bytes.
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const char32_t letter = Next(text, i);
        if (Units(letter) == 2) {
            result += static_cast<char16_t>(U16_LEAD(letter));
            result += static_cast<char16_t>(U16_TRAIL(letter));
        } else {
            result += static_cast<char16_t>(letter);
        }
    }
    return result;
}

std::string FromUtf16(std::u16string_view text) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        char32_t letter;
        U16_NEXT(text.data(), i, text.size(), letter);
        // A surrogate that is left here has no partner, and UTF-8 can't hold it alone.
        Append(result, U_IS_SURROGATE(letter) ? Replacement : letter);
    }
    return result;
}

std::string ToUpper(std::string_view text) {
    return Convert(text, Upper);
}
std::string ToLower(std::string_view text) {
    return Convert(text, Lower);
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    std::size_t i = 0;
    std::size_t j = 0;
    while (i < a.size() && j < b.size()) {
        if (Upper(Next(a, i)) != Upper(Next(b, j))) return false;
    }
    // Both must be used up; otherwise one text is only the beginning of the other.
    return i == a.size() && j == b.size();
}

std::string Trim(std::string_view text) {
    // Both start at the end, so a text of nothing but white space gives an empty part.
    std::size_t first = text.size();
    std::size_t last = text.size();
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t start = i;
        if (u_isUWhiteSpace(static_cast<UChar32>(Next(text, i)))) continue;
        first = std::min(first, start);
        last = i;
    }
    return std::string(text.substr(first, last - first));
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    if (!separator.empty()) {
        for (std::size_t end; (end = text.find(separator)) != std::string_view::npos;
            text.remove_prefix(end + separator.size())) {
            parts.emplace_back(text.substr(0, end));
        }
    }
    // What follows the last separator is added even when empty, so "a," gives "a" and "", and an
    // empty text gives one empty part. An empty separator leaves the text whole.
    parts.emplace_back(text);
    return parts;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string result;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (i > 0) result += separator;
        result += parts[i];
    }
    return result;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    return Join(Split(text, what), with);
}

std::string Nearest(std::string_view text, const std::vector<std::string>& names) {
    const std::string wanted = ToLower(text);
    // Only smaller distances are accepted: six bytes give 4, so at most three changes. Each hit
    // lowers the limit, and among equals the first name wins.
    std::size_t least = wanted.size() / 3 + 2; // further away it would be a guess
    const std::string* nearest = nullptr;
    for (const std::string& name : names) {
        const std::size_t distance = Distance(wanted, ToLower(name));
        // The second test drops names that have nothing in common with the text, which matters for
        // short ones: "a" and "b" differ by 1, below the limit of 2, yet share nothing.
        if (distance >= least || distance >= std::max(wanted.size(), name.size())) continue;
        least = distance;
        nearest = &name;
    }
    return nearest ? *nearest : std::string();
}

}
