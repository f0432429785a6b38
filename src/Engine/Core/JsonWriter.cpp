/*
 * Builds JSON text piece by piece at the end of one string. Each value and each name passes
 * through Next, which puts the comma and the line break that are due, so callers only give the
 * content in order. Begin and End must come in pairs, and within an object each value needs a Name
 * before it.
 */
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Utf8.h"
#include <charconv>
#include <cmath>

namespace Engine {

void JsonWriter::NewLine() {
    if (!m_Profile.indented) return;
    m_Text += '\n';
    m_Text.append(static_cast<std::size_t>(m_Depth) * 2, ' ');
}

void JsonWriter::Next() {
    // The value belongs on the line of its name, and the comma was already put before the name.
    if (m_AfterName) {
        m_AfterName = false;
        return;
    }
    if (!m_First) m_Text += ',';
    m_First = false;
    // The outermost value gets no line break, so the text does not begin with an empty line.
    if (m_Depth > 0) NewLine();
}

void JsonWriter::Begin(char bracket) {
    Next();
    m_Text += bracket;
    ++m_Depth;
    m_First = true;
}

void JsonWriter::End(char bracket) {
    // The depth goes down first, so that the closing bracket lines up with the line of the opening
    // one. An empty container still has m_First set and stays together, as "{}".
    --m_Depth;
    if (!m_First) NewLine();
    m_Text += bracket;
    m_First = false;
}

void JsonWriter::Name(std::string_view name) {
    Next();
    Quoted(name);
    m_Text += m_Profile.indented ? ": " : ":";
    m_AfterName = true;
}

void JsonWriter::Quoted(std::string_view text) {
    m_Text += '"';
    // Everything before this index has been written. Letters that need no change are only passed
    // and then copied in one piece.
    std::size_t written = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto letter = static_cast<unsigned char>(text[i]);
        if (letter >= 0x80) {
            // No reader takes a text that is not UTF-8, so what is none must not get into a document.
            if (const std::size_t length = Utf8::SequenceLength(text.substr(i, 4))) {
                i += length - 1;
                continue;
            }
            m_Text.append(text, written, i - written);
            m_Text += "\xEF\xBF\xBD";
            written = i + 1;
            continue;
        }
        if (letter >= 0x20 && letter != '"' && letter != '\\') continue;
        m_Text.append(text, written, i - written);
        written = i + 1;
        m_Text += '\\';
        switch (letter) {
        case '"':
            m_Text += '"';
            break;
        case '\\':
            m_Text += '\\';
            break;
        case '\n':
            m_Text += 'n';
            break;
        case '\r':
            m_Text += 'r';
            break;
        case '\t':
            m_Text += 't';
            break;
        default:
            constexpr char digits[] = "0123456789abcdef";
            m_Text += "u00";
            m_Text += digits[letter >> 4];
            m_Text += digits[letter & 15];
        }
    }
    m_Text.append(text, written);
    m_Text += '"';
}

void JsonWriter::Bool(bool value) {
    Raw(value ? "true" : "false");
}
void JsonWriter::Null() {
    Raw("null");
}

void JsonWriter::Integer(std::int64_t value) {
    char digits[24];
    Raw({digits, static_cast<std::size_t>(std::to_chars(digits, std::end(digits), value).ptr - digits)});
}

void JsonWriter::Unsigned(std::uint64_t value) {
    char digits[24];
    Raw({digits, static_cast<std::size_t>(std::to_chars(digits, std::end(digits), value).ptr - digits)});
}

namespace {

/// The shortest text that reads back as the same number; always with a point or an exponent.
template <class Number>
std::string_view DecimalText(Number value, char (&digits)[40]) {
    // Two places are held back for the ".0" that 5 needs to become "5.0". The answer points into
    // the caller's array.
    char* end = std::to_chars(digits, std::end(digits) - 2, value).ptr;
    const std::string_view text(digits, static_cast<std::size_t>(end - digits));
    if (text.find_first_of(".e") != std::string_view::npos) return text;
    *end++ = '.';
    *end++ = '0';
    return {digits, static_cast<std::size_t>(end - digits)};
}

}

void JsonWriter::Decimal(double value) {
    char digits[40];
    if (!std::isfinite(value)) return Null(); // JSON has no other word for it
    Raw(DecimalText(value, digits));
}

// Not passed on to the double form, which would write 0.1f as 0.10000000149011612.
void JsonWriter::Decimal(float value) {
    char digits[40];
    if (!std::isfinite(value)) return Null();
    Raw(DecimalText(value, digits));
}

void JsonWriter::Text(std::string_view value) {
    Next();
    Quoted(value);
}

// The text goes in unchecked, so it must be one complete JSON value.
void JsonWriter::Raw(std::string_view json) {
    Next();
    m_Text += json;
}

}
