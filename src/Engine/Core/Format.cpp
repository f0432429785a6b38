/*
 * Turns numbers and texts into readable text and fills them into format strings with numbered
 * places. Format copies the plain parts, has ReadPlace take a place apart and asks ToText for the
 * argument's text. There a number first becomes a Decimal, a string of significant digits plus the
 * position of the point, and Write rounds that string and lays it out as a Layout says. Rounding
 * thus works on decimal digits, not on the binary value.
 */
#include "Engine/Core/Text.h"
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace Engine {

namespace {

/// A number as people write it: digits, and how many of them stand before the decimal point.
struct Decimal {
    // 1200 is "12" with whole 4, and 0.0012 is "12" with whole -2. Zero has no digits at all and
    // whole 0.
    std::string digits; ///< without zeros at either end
    int whole = 0;      ///< may be negative, or greater than the number of digits
    bool isNegative = false;

    /// Halves go away from zero.
    void Round(int decimals) {
        // The index of the first digit to go: 12.345 to one decimal gives 3, so the 4 decides and
        // "123" stays. Below 0 the number is less than half a unit of the last decimal and becomes
        // zero.
        const int kept = whole + decimals;
        if (kept >= static_cast<int>(digits.size())) return;
        const bool up = kept >= 0 && digits[static_cast<std::size_t>(kept)] >= '5';
        digits.resize(static_cast<std::size_t>(std::max(kept, 0)));
        if (up) {
            // A 9 that is raised becomes a 0, and zeros at the end are not kept, so the carry
            // drops it and moves on to the digit before.
            while (!digits.empty() && digits.back() == '9')
                digits.pop_back();
            if (!digits.empty()) {
                ++digits.back();
            } else {
                digits = "1"; // 9.96 becomes 10.0
                ++whole;
            }
        }
        Shorten();
    }

    void Shorten() {
        digits.erase(digits.find_last_not_of('0') + 1);
        if (digits.empty()) whole = 0;
    }

    char Digit(int index) const {
        return index >= 0 && index < static_cast<int>(digits.size()) ? digits[static_cast<std::size_t>(index)]
                                                                     : '0';
    }
};

/// The fewest digits that stand for this very number.
template <class Number>
Decimal ToDecimal(Number value) {
    std::array<char, 64> buffer;
    // Scientific form has one digit before the point, so the exponent alone places it: 12.5 comes
    // as "1.25e+01", which gives "125" and whole 2.
    const auto end = std::to_chars(
        buffer.data(), buffer.data() + buffer.size(), std::abs(value), std::chars_format::scientific)
                         .ptr;
    const std::string_view text(buffer.data(), static_cast<std::size_t>(end - buffer.data()));
    const std::size_t exponent = text.find('e');
    Decimal decimal;
    decimal.isNegative = value < 0;
    for (const char letter : text.substr(0, exponent)) {
        if (letter != '.') decimal.digits += letter;
    }
    int power = 0;
    // from_chars takes a minus but no plus, so a plus is stepped over.
    const std::size_t start = exponent + (text[exponent + 1] == '+' ? 2 : 1);
    std::from_chars(text.data() + start, text.data() + text.size(), power);
    decimal.whole = power + 1;
    decimal.Shorten();
    return decimal;
}

Decimal ToDecimal(std::uint64_t magnitude, bool isNegative) {
    Decimal decimal;
    decimal.digits = std::to_string(magnitude);
    decimal.whole = static_cast<int>(decimal.digits.size());
    decimal.isNegative = isNegative;
    decimal.Shorten();
    return decimal;
}

struct Layout {
    int whole = 1;    ///< digits before the point, at least
    int decimals = 0; ///< after it, at least
    int mostDecimals = 0;
    bool isGrouped = false; ///< thousands
};

std::string Write(Decimal number, const Layout& layout) {
    number.Round(layout.mostDecimals);
    std::string text;
    // -0.001 to two decimals has no digits left after rounding and becomes "0.00", without a sign.
    if (number.isNegative && !number.digits.empty()) text += '-';
    const int whole = std::max(number.whole, layout.whole);
    // `left` is how many whole digits are still to come, this one included. For 5 in the layout
    // "00", left 2 asks for index -1 and gets '0', left 1 gets the '5'. In 1234 the comma follows
    // the digit at left 4.
    for (int left = whole; left > 0; --left) {
        text += number.Digit(number.whole - left);
        if (layout.isGrouped && left > 1 && left % 3 == 1) text += ',';
    }
    const int decimals = std::max(layout.decimals, static_cast<int>(number.digits.size()) - number.whole);
    if (decimals > 0) text += '.';
    for (int i = 0; i < decimals; ++i)
        text += number.Digit(number.whole + i);
    return text;
}

/// "00", "0.0", "0.##", "#,##0": what stands there, and how often.
Layout ReadLayout(std::string_view pattern) {
    const std::string_view whole = pattern.substr(0, pattern.find('.'));
    const std::string_view decimals = pattern.substr(std::min(whole.size() + 1, pattern.size()));
    const auto count = [](std::string_view text, char letter) {
        return static_cast<int>(std::count(text.begin(), text.end(), letter));
    };
    return {count(whole, '0'), count(decimals, '0'), count(decimals, '0') + count(decimals, '#'),
        whole.find(',') != std::string_view::npos};
}

std::string Hexadecimal(std::uint64_t value, int digits, bool isUpper) {
    std::array<char, 16> buffer;
    const auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), value, 16).ptr;
    std::string text(buffer.data(), end);
    if (isUpper) text = Text::ToUpper(text);
    const auto missing = std::max(digits - static_cast<int>(text.size()), 0);
    return std::string(static_cast<std::size_t>(missing), '0') + text;
}

/// Reads "{12:pattern}" at the beginning of the text; false where there is none.
bool ReadPlace(std::string_view text, std::size_t& index, std::string_view& pattern, std::size_t& length) {
    const std::size_t end = text.find('}');
    if (end == std::string_view::npos) return false;
    const auto [rest, error] = std::from_chars(text.data() + 1, text.data() + end, index);
    const std::string_view after(rest, static_cast<std::size_t>(text.data() + end - rest));
    // Length is set only on success; after a false answer Format still has its 1 and copies just
    // the brace.
    if (error != std::errc() || (!after.empty() && after.front() != ':')) return false;
    pattern = after.empty() ? after : after.substr(1);
    length = end + 1;
    return true;
}

}

std::string FormatArgument::ToText(std::string_view pattern) const {
    constexpr int longestPlain = 15; // digits before the point; longer decimals get an exponent
    if (m_Kind == Kind::Text) return m_Text;
    if (m_Kind == Kind::Decimal && !std::isfinite(m_Decimal))
        return std::isnan(m_Decimal) ? "NaN" : m_Decimal < 0 ? "-Infinity" : "Infinity";

    // Write puts the sign itself, so a negative integer is turned into its magnitude here. A
    // single goes through float again to get its own shortest digits: 0.1, not
    // 0.10000000149011612.
    const Decimal number = m_Kind == Kind::Integer
        ? ToDecimal(m_Negative ? 0 - m_Integer : m_Integer, m_Negative)
        : m_Single ? ToDecimal(static_cast<float>(m_Decimal))
                   : ToDecimal(m_Decimal);
    if (pattern.empty()) {
        // 0.0001 has whole -3 and stays plain, 0.00001 has whole -4 and becomes "1E-05". At the
        // other end 1e15 has whole 16 and becomes "1E+15".
        if (m_Kind == Kind::Integer || (number.whole <= longestPlain && number.whole > -4))
            return Write(number, {.mostDecimals = 0x1000});
        Decimal mantissa = number;
        mantissa.whole = 1;
        const int exponent = number.whole - 1;
        return Write(mantissa, {.mostDecimals = 0x1000}) + (exponent < 0 ? "E-" : "E+") +
            Write(ToDecimal(static_cast<std::uint64_t>(std::abs(exponent)), false), {.whole = 2});
    }

    int digits = -1;
    // Without a number after the letter, digits stays -1, and each case below picks its own
    // default.
    std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), digits);
    switch (pattern.front()) {
    case 'N':
    case 'F':
        digits = digits < 0 ? 2 : digits;
        return Write(
            number, {.decimals = digits, .mostDecimals = digits, .isGrouped = pattern.front() == 'N'});
    case 'D':
        return Write(number, {.whole = std::max(digits, 1)});
    case 'X':
    case 'x':
        return Hexadecimal(m_Integer, digits, pattern.front() == 'X');
    default:
        return Write(number, ReadLayout(pattern));
    }
}

std::string Format(std::string_view format, const std::vector<FormatArgument>& arguments) {
    std::string result;
    while (!format.empty()) {
        const std::size_t plain = std::min(format.find_first_of("{}"), format.size());
        result += format.substr(0, plain);
        format.remove_prefix(plain);
        if (format.empty()) break;

        std::size_t index = 0;
        std::size_t length = 1;
        std::string_view pattern;
        if (format.starts_with("{{") || format.starts_with("}}")) {
            result += format.front();
            length = 2;
        } else if (format.front() == '{' && ReadPlace(format, index, pattern, length) &&
            index < arguments.size()) {
            result += arguments[index].ToText(pattern);
        } else {
            // A lone brace is copied alone. A well-formed place without an argument is copied
            // whole, since ReadPlace has set its length. Argument texts go straight to the result,
            // so braces in them are not read again.
            result += format.substr(0, length);
        }
        format.remove_prefix(length);
    }
    return result;
}

}
