/*
 * Turns text into lists of vertices and primitives in one pass. Parse cuts the text into lines;
 * Parser sorts each by its keyword and appends to a single Object, which Take moves out at the
 * end. Objects, groups and materials named by a statement stay active until the next statement of
 * their kind, and a primitive read meanwhile is entered in all of them by its index. So the order
 * of lines matters, also for negative references, which count back from what has been read so far.
 */
#include "TVK/Utils/WaveFrontOBJ.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>
#include <span>

namespace TVK::WaveFrontOBJ {

namespace {

using Tokens = std::span<const std::string_view>;

// The pieces are views into the text and hold only as long as it does. With keepEmpty, "7//3" cut
// at "/" gives "7", "" and "3"; without it the empty piece is dropped.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators, bool keepEmpty) {
    std::vector<std::string_view> result;
    while (true) {
        const std::size_t end = text.find_first_of(separators);
        const std::string_view token = text.substr(0, end);
        if (keepEmpty || !token.empty()) result.push_back(token);
        if (end == std::string_view::npos) return result;
        text.remove_prefix(end + 1);
    }
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    // from_chars accepts no leading plus.
    if (text.starts_with('+')) text.remove_prefix(1);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Text left over makes the number malformed: "1.5x" gives none rather than 1.5.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

/// The numbers of a statement; none where one of them is malformed.
std::vector<float> ParseNumbers(Tokens tokens) {
    std::vector<float> result;
    for (const std::string_view token : tokens) {
        const auto number = ParseNumber<float>(token);
        // from_chars also reads "inf" and "nan". One bad number empties the whole list, and the
        // callers' checks of the count then drop the statement.
        if (!number || !std::isfinite(*number)) return {};
        result.push_back(*number);
    }
    return result;
}

class Parser {
public:
    explicit Parser(const ImporterSettings& settings) : m_Settings(settings) {}

    void ReadLine(std::string_view line) {
        auto tokens = Split(line, " \t\r", false);
        const auto comment =
            std::ranges::find_if(tokens, [](std::string_view token) { return token.starts_with('#'); });
        // A comment starts only at the beginning of a token, so a name such as "a#b" stays whole.
        tokens.erase(comment, tokens.end());
        if (tokens.empty()) return;

        const std::string_view keyword = tokens.front();
        const Tokens values = Tokens(tokens).subspan(1);
        if (keyword == "v") AddPosition(values);
        if (keyword == "vn") AddNormal(values);
        if (keyword == "vt") AddTexcoord(values);
        if (keyword == "p") AddPrimitive(Primitive::Type::POINT, 1, values);
        if (keyword == "l") AddPrimitive(Primitive::Type::LINE, 2, values);
        if (keyword == "f") AddPrimitive(Primitive::Type::FACE, 3, values);
        if (keyword == "usemtl") UseMaterials(values);
        if (keyword == "g") UseGroups(values);
        if (keyword == "o") m_ActiveObjects = FindOrAdd(m_Object.objects, values);
    }

    // For use once, after the last line, as the parser gives its object away.
    Object Take() { return std::move(m_Object); }

private:
    void AddPosition(Tokens values) {
        const auto numbers = ParseNumbers(values);
        if (numbers.size() != 3 && numbers.size() != 4) return; // the fourth is a weight, which nothing uses
        const auto sign = [](bool invert) { return invert ? -1.0f : 1.0f; };
        m_Object.position.push_back({numbers[0] * sign(m_Settings.invertX),
            numbers[1] * sign(m_Settings.invertY), numbers[2] * sign(m_Settings.invertZ)});
    }

    void AddNormal(Tokens values) {
        const auto numbers = ParseNumbers(values);
        if (numbers.size() == 3) m_Object.normal.push_back({numbers[0], numbers[1], numbers[2]});
    }

    void AddTexcoord(Tokens values) {
        const auto numbers = ParseNumbers(values);
        if (numbers.size() == 2) m_Object.texcoord.push_back({numbers[0], numbers[1]});
    }

    void AddPrimitive(Primitive::Type type, std::size_t fewest, Tokens values) {
        if (values.size() < fewest) return;
        Primitive primitive{type, {}};
        // All vertices are read before anything is stored, so a malformed one leaves neither a
        // primitive nor an index behind.
        for (const std::string_view value : values) {
            const auto vertex = ParseVertex(value);
            if (!vertex) return;
            primitive.vertices.push_back(*vertex);
        }
        const int index = static_cast<int>(m_Object.primitives.size());
        m_Object.primitives.push_back(std::move(primitive));
        for (const int object : m_ActiveObjects)
            m_Object.objects[object].primitives.push_back(index);
        for (const int group : m_ActiveGroups)
            m_Object.groups[group].primitives.push_back(index);
        for (const int material : m_ActiveMaterials)
            m_Object.materials[material].primitives.push_back(index);
    }

    /// "position/uv/normal", where the last two may be missing or empty. Negative ones count back from the
    /// list's end.
    std::optional<VertexRef> ParseVertex(std::string_view text) const {
        const auto parts = Split(text, "/", true);
        if (parts.size() > 3) return std::nullopt;
        const std::size_t counts[] = {
            m_Object.position.size(), m_Object.texcoord.size(), m_Object.normal.size()};
        int indices[] = {-1, -1, -1};
        for (std::size_t i = 0; i < parts.size(); ++i) {
            const auto number = parts[i].empty() ? 0 : ParseNumber<int>(parts[i]);
            if (!number) return std::nullopt;
            // The text counts from 1, the lists from 0: 7 becomes 6, and -1 becomes 3 where four
            // entries have been read. A missing or empty part counts as 0 and so ends as -1.
            indices[i] = *number < 0 ? static_cast<int>(counts[i]) + *number : *number - 1;
        }
        // The text puts the uv before the normal, VertexRef after it: "7//3" gives position 6,
        // normal 2 and uv -1.
        return VertexRef{indices[0], indices[2], indices[1]};
    }

    void UseMaterials(Tokens names) {
        // This replaces the active materials before linking them to the objects and groups active
        // at this point. A statement without names leaves no material active.
        m_ActiveMaterials = FindOrAdd(m_Object.materials, names);
        for (const int material : m_ActiveMaterials) {
            for (const int object : m_ActiveObjects)
                m_Object.objects[object].materials.push_back(material);
            for (const int group : m_ActiveGroups)
                m_Object.groups[group].materials.push_back(material);
        }
    }

    void UseGroups(Tokens names) {
        m_ActiveGroups = FindOrAdd(m_Object.groups, names);
        for (const int group : m_ActiveGroups) {
            for (const int object : m_ActiveObjects)
                m_Object.objects[object].groups.push_back(group);
        }
    }

    template <class Part>
    static std::vector<int> FindOrAdd(std::vector<Part>& parts, Tokens names) {
        std::vector<int> result;
        for (const std::string_view name : names) {
            const auto found = std::ranges::find(parts, name, &Part::name);
            // For a new name this is the list's size before it grows, which is the place where
            // emplace_back then puts the part.
            result.push_back(static_cast<int>(found - parts.begin()));
            if (found == parts.end()) parts.emplace_back().name = name;
        }
        return result;
    }

    ImporterSettings m_Settings;
    Object m_Object;
    // Places in the lists of m_Object rather than pointers, which would dangle when a list grows.
    std::vector<int> m_ActiveObjects;
    std::vector<int> m_ActiveGroups;
    std::vector<int> m_ActiveMaterials;
};

}

void ImporterSettings::Describe(Engine::TypeBuilder<ImporterSettings>& type) {
    type.WrittenField("invertX", &ImporterSettings::invertX)
        .WrittenField("invertY", &ImporterSettings::invertY)
        .WrittenField("invertZ", &ImporterSettings::invertZ);
}

Object Parse(std::string_view fileContents, const ImporterSettings& settings) {
    Parser parser(settings);
    // Empty lines are dropped here. The "\r" of a "\r\n" ending stays on the line until ReadLine
    // treats it as a separator.
    for (const std::string_view line : Split(fileContents, "\n", false))
        parser.ReadLine(line);
    return parser.Take();
}

}
