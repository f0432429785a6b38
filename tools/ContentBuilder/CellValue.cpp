/*
 * Turns the text of a table's cell into JSON, led by the kind of the type that is to hold it.
 * Lists go through CellToJson again for their elements, while enumerations are looked up by name
 * and summed up as flags. Text that doesn't fit ends in std::invalid_argument, with the nearest
 * known name where an enumeration has one.
 */
#include "CellValue.h"
#include "Engine/Core/Enum.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Text.h"
#include "Problems.h"
#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace Text = Engine::Text;

// Made to be put at the end of a message; empty where no name is near enough.
std::string DidYouMean(std::string_view name, const std::vector<std::string>& names) {
    const std::string nearest = Text::Nearest(name, names);
    return nearest.empty() ? std::string() : "; did you mean " + nearest + "?";
}

namespace {

std::vector<std::string> SplitList(std::string_view cell) {
    std::vector<std::string> parts(1);
    for (std::size_t i = 0; i < cell.size(); ++i) {
        if (cell[i] == ',') {
            parts.emplace_back();
        } else {
            // Skips the backslash so that the comma is added as text: "a, b\,c" gives "a" and
            // "b,c". Other backslashes stay, and an empty cell gives one empty part.
            if (cell.substr(i).starts_with("\\,")) ++i;
            parts.back() += cell[i];
        }
    }
    for (std::string& part : parts)
        part = Text::Trim(part);
    return parts;
}

template <class Number>
bool IsNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number has to fill the whole text, so "12x" fails; from_chars also refuses a blank or a
    // plus in front.
    return error == std::errc() && end == text.data() + text.size();
}

std::string EnumToJson(const Engine::EnumInfo& type, std::string_view cell) {
    std::int64_t sum = 0;
    for (const std::string& name : SplitList(cell)) {
        const auto value = type.ValueOf(name);
        if (!value)
            throw std::invalid_argument(
                "\"" + name + "\" is no " + type.Name() + DidYouMean(name, type.Names()));
        // Flags of 1 and 4 give 5, and a name that stands twice changes nothing.
        sum |= *value;
    }
    return std::to_string(sum);
}

std::string Quoted(std::string_view text) {
    return Engine::ToJson(std::string(text), Engine::SettingsJson);
}

}

std::string CellToJson(const Engine::ValueType& type, std::string_view cell) {
    using Kind = Engine::ValueType::Kind;
    const std::invalid_argument wrong("\"" + std::string(cell) + "\" is no " + type.Name());
    switch (type.GetKind()) {
    case Kind::Text:
        return Quoted(cell);
    case Kind::Enum:
        return EnumToJson(*type.Enumeration(), cell);
    case Kind::Bool:
        if (cell == "yes" || cell == "true") return "true";
        if (cell == "no" || cell == "false") return "false";
        throw std::invalid_argument(wrong.what() + std::string(": yes or no was expected"));
    case Kind::Integer:
        if (!IsNumber<std::int64_t>(cell)) throw wrong;
        return std::string(cell);
    case Kind::Decimal:
        if (!IsNumber<double>(cell)) throw wrong;
        // The cell's own digits are passed on, so nothing is rounded on the way.
        return std::string(cell);
    case Kind::List: {
        std::string list;
        for (const std::string& part : SplitList(cell))
            list += (list.empty() ? "" : ",") + CellToJson(*type.Element(), part);
        return "[" + list + "]";
    }
    case Kind::Special: // "#FF8800", "2024-05-01", or numbers side by side
        // "255,136,0" becomes [255,136,0], while "#FF8800" has no comma and becomes a string.
        return cell.find(',') == std::string_view::npos ? Quoted(cell) : "[" + std::string(cell) + "]";
    default:
        return std::string(cell); // objects are written as JSON
    }
}
