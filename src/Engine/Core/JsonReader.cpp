/*
 * Walks once through a JSON text and hands out its values as the caller asks for them. Peek tells
 * the kind of the next value from its first letter, the Read methods check that kind and let
 * ScanNumber or ScanText move the position, and Enter and Next keep the depth and the commas.
 * After EnterObject or EnterList the caller asks for the next member or element until the answer
 * is false, and must read or skip the value each time. Fail stops everything; Refuse does so too
 * unless the reader is for content, where it notes the problem and skips the value.
 */
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Utf8.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>

namespace Engine {

namespace {

bool IsDigit(char letter) {
    return letter >= '0' && letter <= '9';
}

// Code must be at most 0x10FFFF and no half of a surrogate pair; Unescape sees to both. 0x20AC
// becomes the bytes E2 82 AC.
void AppendUtf8(std::string& text, unsigned code) {
    if (code < 0x80) {
        text += static_cast<char>(code);
    } else if (code < 0x800) {
        text += static_cast<char>(0xC0 | (code >> 6));
        text += static_cast<char>(0x80 | (code & 63));
    } else if (code < 0x10000) {
        text += static_cast<char>(0xE0 | (code >> 12));
        text += static_cast<char>(0x80 | ((code >> 6) & 63));
        text += static_cast<char>(0x80 | (code & 63));
    } else {
        text += static_cast<char>(0xF0 | (code >> 18));
        text += static_cast<char>(0x80 | ((code >> 12) & 63));
        text += static_cast<char>(0x80 | ((code >> 6) & 63));
        text += static_cast<char>(0x80 | (code & 63));
    }
}

bool ReadHex(std::string_view text, std::size_t position, unsigned& code) {
    if (position + 4 > text.size()) return false;
    const char* begin = text.data() + position;
    // All four letters must be digits: from_chars stops at the first that is none, so "12g4" ends
    // early and is refused.
    return std::from_chars(begin, begin + 4, code, 16).ptr == begin + 4;
}

}

// Only a view of the text is kept, so the text must outlive the reader and the names and raw
// values it hands out. A text over the limit fails here, before any of it is read.
JsonReader::JsonReader(std::string_view text, const JsonLimits& limits) : m_Text(text), m_Limits(limits) {
    if (text.size() > limits.maxText)
        Fail("the text is longer than " + std::to_string(limits.maxText) + " bytes");
    if (text.starts_with("\xEF\xBB\xBF")) m_Position = 3;
}

JsonReader JsonReader::ForContent(std::string_view text) {
    JsonReader reader(text);
    reader.m_Content = true;
    return reader;
}

void JsonReader::SkipSpace() {
    while (m_Position < m_Text.size()) {
        const char letter = m_Text[m_Position];
        if (letter == ' ' || letter == '\n' || letter == '\r' || letter == '\t') {
            ++m_Position;
        } else if (letter == '/' && m_Content) {
            const std::string_view begin = m_Text.substr(m_Position, 2);
            const bool line = begin == "//";
            if (!line && begin != "/*") return;
            const std::size_t end = m_Text.find(line ? "\n" : "*/", m_Position + 2);
            m_Position = end == std::string_view::npos ? m_Text.size() : end + (line ? 1 : 2);
        } else {
            return;
        }
    }
}

// Passes white space but not the value, so it can be called repeatedly. End stands for a failure
// as well as for the end of the text, and only the first letter is checked: "txt" counts as True
// until ReadWord refuses it.
JsonReader::Token JsonReader::Peek() {
    if (m_Failed) return Token::End;
    SkipSpace();
    if (m_Position >= m_Text.size()) return Token::End;
    switch (m_Text[m_Position]) {
    case '{':
        return Token::Object;
    case '[':
        return Token::List;
    case '"':
        return Token::Text;
    case 't':
        return Token::True;
    case 'f':
        return Token::False;
    case 'n':
        return Token::Null;
    case '-':
        return Token::Number;
    default:
        break;
    }
    if (IsDigit(m_Text[m_Position])) return Token::Number;
    Fail("a value was expected");
    return Token::End;
}

bool JsonReader::Expect(char letter) {
    if (m_Failed) return false;
    SkipSpace();
    if (m_Position < m_Text.size() && m_Text[m_Position] == letter) {
        ++m_Position;
        return true;
    }
    Fail(std::string("'") + letter + "' was expected");
    return false;
}

bool JsonReader::Enter(Token wanted, const char* problem) {
    const Token token = Peek();
    if (m_Failed) return false;
    if (token != wanted) {
        // In a reader for content the wrong value is skipped here, so a false answer means that
        // the caller can go on with what follows it.
        Refuse(problem);
        return false;
    }
    if (++m_Depth > m_Limits.maxDepth) {
        Fail("nested deeper than " + std::to_string(m_Limits.maxDepth));
        return false;
    }
    ++m_Position;
    m_First = true;
    return true;
}

bool JsonReader::Next(char closing) {
    if (m_Failed) return false;
    SkipSpace();
    // The closing bracket is looked for before the comma. In "[1,]" the comma is therefore taken
    // as the promise of another element, and reading that one fails at the bracket.
    if (m_Position < m_Text.size() && m_Text[m_Position] == closing) {
        ++m_Position;
        --m_Depth;
        // The container that was just closed is itself an element of the outer one, so a comma is
        // due there next.
        m_First = false;
        return false;
    }
    if (!m_First && !Expect(',')) return false;
    m_First = false;
    return true;
}

bool JsonReader::EnterObject() {
    return Enter(Token::Object, "an object was expected");
}
bool JsonReader::EnterList() {
    return Enter(Token::List, "a list was expected");
}
bool JsonReader::NextElement() {
    return Next(']');
}

bool JsonReader::NextMember(std::string_view& name) {
    if (!Next('}')) return false;
    SkipSpace();
    std::string_view raw;
    bool plain = true;
    if (!ScanText(raw, plain)) return false;
    // A plain name is a view of the text, but one with escapes lives in m_Name. Skip comes through
    // here too and may overwrite it, so a name that is needed longer must be copied.
    if (!plain && !Unescape(raw, m_Name)) return false;
    name = plain ? raw : std::string_view(m_Name);
    return Expect(':');
}

bool JsonReader::ReadWord(std::string_view word) {
    if (m_Text.substr(m_Position, word.size()) != word) {
        Fail("a value was expected");
        return false;
    }
    m_Position += word.size();
    return true;
}

// Another kind of value is neither refused nor passed, so a caller can try this first and then
// read the value as something else.
bool JsonReader::ReadNull() {
    return Peek() == Token::Null && ReadWord("null");
}

bool JsonReader::ReadBool(bool& value) {
    const Token token = Peek();
    if (token != Token::True && token != Token::False) {
        Refuse("true or false was expected");
        return false;
    }
    if (!ReadWord(token == Token::True ? "true" : "false")) return false;
    value = token == Token::True;
    return true;
}

// Follows the JSON grammar, which from_chars alone would not: "012", "1." and "1e" are refused,
// "-0" is fine. The position moves only on success, so a failure is noted where the number begins.
bool JsonReader::ScanNumber(std::string_view& number, bool& whole) {
    const std::size_t start = m_Position;
    std::size_t position = start;
    const auto digits = [&] {
        const std::size_t first = position;
        while (position < m_Text.size() && IsDigit(m_Text[position]))
            ++position;
        return position > first;
    };
    const auto at = [&](char letter) { return position < m_Text.size() && m_Text[position] == letter; };

    whole = true;
    if (at('-')) ++position;
    const bool zero = at('0');
    const std::size_t first = position;
    bool right = digits() && !(zero && position - first > 1);
    if (right && at('.')) {
        whole = false;
        ++position;
        right = digits();
    }
    if (right && (at('e') || at('E'))) {
        whole = false;
        ++position;
        if (at('+') || at('-')) ++position;
        right = digits();
    }
    if (!right) {
        Fail("this is no number");
        return false;
    }
    number = m_Text.substr(start, position - start);
    m_Position = position;
    return true;
}

bool JsonReader::ReadInteger(std::int64_t& value, std::int64_t lowest, std::int64_t highest) {
    if (Peek() != Token::Number) {
        Refuse("a whole number was expected");
        return false;
    }
    const Place place = Here();
    std::string_view number;
    bool whole = true;
    if (!ScanNumber(number, whole)) return false;
    std::int64_t read = 0;
    bool fits;
    if (whole) {
        fits = std::from_chars(number.data(), number.data() + number.size(), read).ec == std::errc();
    } else {
        double decimal = 0;
        // "1e3" and "2.0" count as whole numbers, "2.5" does not. The bound lies just under 2^53,
        // up to which a double holds each whole number exactly.
        fits = std::from_chars(number.data(), number.data() + number.size(), decimal).ec == std::errc() &&
            std::abs(decimal) < 9e15 && decimal == std::floor(decimal);
        if (fits) read = static_cast<std::int64_t>(decimal);
    }
    if (!fits || read < lowest || read > highest) {
        // Back to the start of the number, so that the problem names its place and Refuse skips
        // this number; from behind it, the skipping would run into whatever comes next.
        GoTo(place);
        Refuse("a whole number from " + std::to_string(lowest) + " to " + std::to_string(highest) +
            " was expected");
        return false;
    }
    value = read;
    return true;
}

bool JsonReader::ReadUnsigned(std::uint64_t& value) {
    if (Peek() != Token::Number) {
        Refuse("a whole number was expected");
        return false;
    }
    const Place place = Here();
    std::string_view number;
    bool whole = true;
    if (!ScanNumber(number, whole)) return false;
    // Stricter than ReadInteger: "1e3" and "2.0" are refused for their form, and a minus is
    // refused by from_chars, even in "-0".
    if (!whole || std::from_chars(number.data(), number.data() + number.size(), value).ec != std::errc()) {
        GoTo(place);
        Refuse("a whole number from 0 on was expected");
        return false;
    }
    return true;
}

bool JsonReader::ReadDecimal(double& value) {
    if (Peek() != Token::Number) {
        Refuse("a number was expected");
        return false;
    }
    const Place place = Here();
    std::string_view number;
    bool whole = true;
    if (!ScanNumber(number, whole)) return false;
    double read = 0;
    if (std::from_chars(number.data(), number.data() + number.size(), read).ec != std::errc()) {
        GoTo(place);
        Refuse("the number is out of range");
        return false;
    }
    value = read;
    return true;
}

// Gives the text between the quotes with its escapes untouched. `plain` is only ever set to false,
// so the caller must start it as true.
bool JsonReader::ScanText(std::string_view& raw, bool& plain) {
    if (m_Position >= m_Text.size() || m_Text[m_Position] != '"') {
        Fail("a text was expected");
        return false;
    }
    const std::size_t start = ++m_Position;
    while (m_Position < m_Text.size()) {
        const auto letter = static_cast<unsigned char>(m_Text[m_Position]);
        if (letter == '"') {
            raw = m_Text.substr(start, m_Position - start);
            ++m_Position;
            return true;
        }
        if (letter == '\\') {
            plain = false;
            // Steps over the escaped letter too, so that \" does not end the text. Whether the
            // escape exists is left to Unescape.
            m_Position += 2;
        } else if (letter < 0x20) {
            Fail("a text holds a control character");
            return false;
        } else if (letter < 0x80) {
            ++m_Position;
        } else {
            const std::size_t length = Utf8::SequenceLength(m_Text.substr(m_Position, 4));
            if (length == 0) {
                Fail("a text is no UTF-8");
                return false;
            }
            m_Position += length;
        }
    }
    // A backslash as the very last letter has moved the position one beyond the end, where a later
    // substr would throw.
    m_Position = m_Text.size();
    Fail("a text does not end");
    return false;
}

bool JsonReader::Unescape(std::string_view raw, std::string& value) {
    value.clear();
    for (std::size_t i = 0; i < raw.size(); ++i) {
        if (raw[i] != '\\') {
            value += raw[i];
            continue;
        }
        switch (raw[++i]) { // a text never ends in a single backslash: its quote would not have ended it
        case '"':
            value += '"';
            break;
        case '\\':
            value += '\\';
            break;
        case '/':
            value += '/';
            break;
        case 'b':
            value += '\b';
            break;
        case 'f':
            value += '\f';
            break;
        case 'n':
            value += '\n';
            break;
        case 'r':
            value += '\r';
            break;
        case 't':
            value += '\t';
            break;
        case 'u': {
            unsigned code = 0;
            if (!ReadHex(raw, i + 1, code)) {
                Fail("a text holds a broken escape");
                return false;
            }
            i += 4;
            unsigned second = 0;
            const bool high = code >= 0xD800 && code < 0xDC00;
            if (high && raw.substr(i + 1, 2) == "\\u" && ReadHex(raw, i + 3, second) && second >= 0xDC00 &&
                second < 0xE000) {
                code = 0x10000 + ((code - 0xD800) << 10) + (second - 0xDC00);
                i += 6;
            } else if (code >= 0xD800 && code < 0xE000) {
                code = 0xFFFD; // half a pair has no letter
            }
            AppendUtf8(value, code);
            break;
        }
        default:
            Fail("a text holds a broken escape");
            return false;
        }
    }
    return true;
}

bool JsonReader::ReadText(std::string& value) {
    if (Peek() != Token::Text) {
        Refuse("a text was expected");
        return false;
    }
    std::string_view raw;
    bool plain = true;
    if (!ScanText(raw, plain) || !Charge(raw.size())) return false;
    if (!plain) return Unescape(raw, value);
    value = raw;
    return true;
}

void JsonReader::Skip() {
    // Brackets are counted instead of followed by calls; what stands between them is checked lightly.
    const int depth = m_Depth;
    std::string_view ignored;
    bool flag = true;
    bool truth = false;
    // The brackets still to be closed, innermost last. In {"a":[1,2]} it is "}]" at the 1. Each
    // turn of the outer loop passes one value or opens a container; the inner loop then closes the
    // containers that end there, empty ones included, until one has more to offer.
    std::string closing;
    do {
        switch (Peek()) {
        case Token::Object:
        case Token::List:
            closing += m_Text[m_Position] == '{' ? '}' : ']';
            if (closing.back() == '}' ? !EnterObject() : !EnterList()) return;
            break;
        case Token::Text:
            if (!ScanText(ignored, flag)) return;
            break;
        case Token::Number:
            if (!ScanNumber(ignored, flag)) return;
            break;
        case Token::True:
        case Token::False:
            ReadBool(truth);
            break;
        case Token::Null:
            ReadNull();
            break;
        case Token::End:
            if (!m_Failed) Fail("the text ends too early");
            return;
        }
        while (!closing.empty() && !m_Failed) {
            if (closing.back() == '}' ? NextMember(ignored) : NextElement()) break;
            closing.pop_back();
        }
    } while (!closing.empty() && !m_Failed);
    if (!m_Failed) m_Depth = depth;
}

// White space is passed first, so that the answer begins with the value itself. It is empty after
// a failure.
std::string_view JsonReader::SkipRaw() {
    SkipSpace();
    const std::size_t start = m_Position;
    Skip();
    return m_Failed ? std::string_view() : m_Text.substr(start, m_Position - start);
}

// A failure cannot be undone by going back. Problems noted and memory charged since then also
// stay, so a text read twice is charged twice.
void JsonReader::GoTo(const Place& place) {
    if (m_Failed) return;
    m_Position = place.position;
    m_Depth = place.depth;
    m_First = place.first;
}

bool JsonReader::AtEnd() {
    SkipSpace();
    return m_Position >= m_Text.size();
}

std::string JsonReader::PlaceOf(std::size_t position) const {
    const std::string_view before = m_Text.substr(0, position);
    const auto line = 1 + std::count(before.begin(), before.end(), '\n');
    const std::size_t start = before.rfind('\n');
    // Columns count bytes from 1: in "ab\ncd" the d is at position 4 and the line break at 2,
    // which gives "2:2: ".
    const std::size_t column = start == std::string_view::npos ? position + 1 : position - start;
    return std::to_string(line) + ":" + std::to_string(column) + ": ";
}

void JsonReader::Fail(const std::string& reason) {
    // Only the first failure is kept; those that follow from it would hide the cause.
    if (m_Failed) return;
    m_Failed = true;
    m_Problems.push_back(PlaceOf(std::min(m_Position, m_Text.size())) + reason);
}

void JsonReader::Report(const std::string& problem) {
    if (m_Failed) return;
    SkipSpace();
    m_Problems.push_back(PlaceOf(std::min(m_Position, m_Text.size())) + problem);
}

// The position must be at the start of the value, as that is what gets noted and skipped.
void JsonReader::Refuse(const std::string& reason) {
    if (!m_Content) return Fail(reason);
    Report(reason);
    Skip();
}

// The value of the unknown member is not skipped here; that stays with the caller.
void JsonReader::ReportUnknown(
    std::string_view what, std::string_view name, const std::vector<std::string>& known) {
    std::string problem = "there is no " + std::string(what) + " \"" + std::string(name) + "\"";
    const std::string nearest = Text::Nearest(name, known);
    if (!nearest.empty()) problem += "; did you mean \"" + nearest + "\"?";
    Report(problem);
}

bool JsonReader::Charge(std::size_t bytes) {
    m_Memory += bytes;
    if (m_Memory <= m_Limits.maxMemory) return !m_Failed;
    Fail("more than " + std::to_string(m_Limits.maxMemory) + " bytes would be built from it");
    return false;
}

}
