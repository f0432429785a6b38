/*
 * Reads tags out of a UTF-8 text and leaves UTF-16 letters, with parts that say which look holds
 * from which index. Reader goes from one "<" to the next: letters between tags are added under the
 * present look, and a known tag changes stacks or counters, from which UpdateLook makes the new
 * look. A part is begun only when letters follow a change, so tags around nothing leave no trace.
 * A tag that can't be read stays in the text as letters.
 */
#include "Engine/Text/RichText.h"
#include "Engine/Core/Text.h"
#include <charconv>
#include <optional>

namespace Engine {

namespace {

constexpr struct {
    std::string_view name;
    Pixel color;
} ColorNames[] = {
    {"black", {0, 0, 0}},
    {"blue", {30, 100, 230}},
    {"green", {30, 160, 60}},
    {"grey", {128, 128, 128}},
    {"gray", {128, 128, 128}},
    {"lightblue", {130, 200, 245}},
    {"orange", {250, 140, 20}},
    {"purple", {140, 70, 200}},
    {"red", {225, 45, 45}},
    {"white", {255, 255, 255}},
    {"yellow", {250, 205, 30}},
};

// Takes a name in any case, or "#" with 3, 6 or 8 hex digits; anything else gives none, and the
// tag then shows as text.
std::optional<Pixel> ToColor(std::string_view text) {
    if (!text.starts_with('#')) {
        for (const auto& [name, color] : ColorNames) {
            if (Text::EqualsIgnoringCase(name, text)) return color;
        }
        return std::nullopt;
    }
    text.remove_prefix(1);
    std::uint32_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    // Reading must reach the end, or "#12x" would pass for a shorter number.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    const auto byte = [value](int shift) { return static_cast<std::uint8_t>(value >> shift); };
    // Doubles a single digit, as 17 is 0x11: "#f80" gives 255, 136 and 0.
    const auto digit = [value](int shift) { return static_cast<std::uint8_t>((value >> shift & 15) * 17); };
    switch (text.size()) {
    case 3:
        return Pixel(digit(8), digit(4), digit(0));
    case 6:
        return Pixel(byte(16), byte(8), byte(0));
    case 8:
        return Pixel(byte(24), byte(16), byte(8), byte(0));
    default:
        return std::nullopt;
    }
}

std::string_view WithoutQuotes(std::string_view text) {
    const bool isQuoted =
        text.size() >= 2 && (text.front() == '"' || text.front() == '\'') && text.back() == text.front();
    return isQuoted ? text.substr(1, text.size() - 2) : text;
}

/// Reads a text with tags from front to back. Each kind of tag has its own stack, so that they need not be
/// closed in order.
class Reader {
public:
    explicit Reader(std::string_view text) : m_Text(text) {}

    RichText Read() {
        std::size_t from = 0;
        // Here `from` is the first letter not yet added and `at` is where the search goes on.
        // After a failed tag only the "<" is skipped, so a real tag behind it is still found: in
        // "1<2 <b>x" the first try reads "2 <b" and fails, the second reads "b".
        for (std::size_t at = m_Text.find('<'); at != m_Text.npos; at = m_Text.find('<', at)) {
            const std::size_t end = m_Text.find('>', at);
            if (end == m_Text.npos) break;
            Add(m_Text.substr(from, at - from));
            from = at;
            if (ReadTag(m_Text.substr(at + 1, end - at - 1)))
                from = at = end + 1;
            else
                ++at;
        }
        Add(m_Text.substr(from));
        // Links that were never closed reach to the end of the text.
        for (const int link : m_Links)
            m_Result.links[link].end = Index();
        // Moves the result out, so a Reader serves for one Read.
        return std::move(m_Result);
    }

private:
    int Index() const { return static_cast<int>(m_Result.letters.size()); }

    void Add(std::string_view letters) {
        if (letters.empty()) return;
        NoteLook();
        m_Result.letters += Text::ToUtf16(letters);
    }

    /// Begins a part where the look has changed.
    void NoteLook() {
        auto& parts = m_Result.parts;
        RichText::Part part = m_Look;
        // Takes over the last part's start, so that the comparison below is about the look alone.
        part.start = parts.empty() ? 0 : parts.back().start;
        if (parts.empty() ? part == RichText::Part() : part == parts.back()) return;
        // Letters without tags came first, and the first part has to start at 0: "ab<b>c" gives a
        // plain part at 0 and a bold one at 2.
        if (parts.empty() && Index() > 0) parts.emplace_back();
        part.start = Index();
        parts.push_back(part);
    }

    bool ReadTag(std::string_view tag) {
        const std::size_t nameEnd = tag.find_first_of("= ");
        const std::string name = Text::ToLower(tag.substr(0, nameEnd));
        const std::string_view value = nameEnd == tag.npos ? std::string_view() : tag.substr(nameEnd + 1);
        if (name == "color") return Begin(m_Colors, ToColor(WithoutQuotes(value)));
        if (name == "size") return Begin(m_Sizes, ToSize(WithoutQuotes(value)));
        if (name == "link") return BeginLink(WithoutQuotes(value));
        if (name == "sprite") return AddSprite(value);
        // The tags below take no value, so "<b x>" is left as text.
        if (nameEnd != tag.npos) return false;
        if (name == "b") return Count(m_Bold, 1);
        if (name == "i") return Count(m_Italic, 1);
        if (name == "u") return Count(m_Underlined, 1);
        if (name == "/b") return Count(m_Bold, -1);
        if (name == "/i") return Count(m_Italic, -1);
        if (name == "/u") return Count(m_Underlined, -1);
        if (name == "/color") return End(m_Colors);
        if (name == "/size") return End(m_Sizes);
        if (name == "/link") return EndLink();
        if (name == "br" || name == "lt") {
            // The "<" goes straight to the letters and is not searched for tags again. Escape
            // relies on this.
            Add(name == "br" ? "\n" : "<");
            return true;
        }
        return false;
    }

    // The factor on the style's size and what is added to it: "150%" gives 1.5 and 0, "40" gives 0
    // and 40, "+4" gives 1 and 4.
    struct Size {
        float times, plus;
    };
    static std::optional<Size> ToSize(std::string_view text) {
        const bool isAdded = text.starts_with('+') || text.starts_with('-');
        // from_chars reads a minus but no plus.
        if (text.starts_with('+')) text.remove_prefix(1);
        float value = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        const std::string_view unit(end, static_cast<std::size_t>(text.data() + text.size() - end));
        // Written with "not less than", so that "nan" is refused as well as "inf" and huge
        // numbers.
        if (error != std::errc() || !(std::abs(value) < 10000)) return std::nullopt;
        if (unit == "%" && !isAdded) return Size{value / 100, 0};
        if (!unit.empty()) return std::nullopt;
        return Size{isAdded ? 1.0f : 0.0f, value};
    }

    template <class T>
    bool Begin(std::vector<T>& stack, const std::optional<T>& value) {
        if (!value) return false;
        stack.push_back(*value);
        UpdateLook();
        return true;
    }
    template <class T>
    bool End(std::vector<T>& stack) {
        // An end tag with nothing open changes nothing, but still counts as read and doesn't show.
        if (!stack.empty()) stack.pop_back();
        UpdateLook();
        return true;
    }
    bool Count(int& depth, int by) {
        // Stops at 0, so that a surplus end tag doesn't cancel a later begin tag.
        depth = std::max(0, depth + by);
        UpdateLook();
        return true;
    }

    bool BeginLink(std::string_view id) {
        // The stack holds indexes into the result's links, which stand in the order of their begin
        // tags; an inner link therefore comes after the one around it.
        m_Links.push_back(static_cast<int>(m_Result.links.size()));
        m_Result.links.push_back({std::string(id), Index(), Index()});
        UpdateLook();
        return true;
    }
    bool EndLink() {
        if (!m_Links.empty()) m_Result.links[m_Links.back()].end = Index();
        return End(m_Links);
    }

    bool AddSprite(std::string_view value) {
        if (value.starts_with("name=")) value.remove_prefix(5);
        value = WithoutQuotes(value);
        if (value.empty()) return false;
        m_Look.sprite = static_cast<int>(m_Result.sprites.size());
        m_Result.sprites.emplace_back(value);
        // Calls NoteLook itself, as the letter doesn't go through Add. Each sprite has its own
        // index, so even two equal ones in a row get a part each.
        NoteLook();
        m_Result.letters += RichText::SpriteLetter;
        // Back to none, so that the letters behind the picture begin a new part.
        m_Look.sprite = -1;
        return true;
    }

    // The innermost open tag alone decides on colour, size and link. Sizes don't multiply: "50%"
    // within "50%" is still 0.5 of the style's size.
    void UpdateLook() {
        m_Look.isBold = m_Bold > 0;
        m_Look.isItalic = m_Italic > 0;
        m_Look.isUnderlined = m_Underlined > 0;
        m_Look.hasColor = !m_Colors.empty();
        m_Look.color = m_Colors.empty() ? Pixel() : m_Colors.back();
        m_Look.sizeTimes = m_Sizes.empty() ? 1 : m_Sizes.back().times;
        m_Look.sizePlus = m_Sizes.empty() ? 0 : m_Sizes.back().plus;
        m_Look.link = m_Links.empty() ? -1 : m_Links.back();
    }

    std::string_view m_Text;
    RichText m_Result;
    RichText::Part m_Look;
    std::vector<Pixel> m_Colors;
    std::vector<Size> m_Sizes;
    std::vector<int> m_Links;
    int m_Bold = 0, m_Italic = 0, m_Underlined = 0;
};

}

RichText RichText::Parse(std::string_view text) {
    return text.find('<') == text.npos ? Plain(text) : Reader(text).Read();
}

RichText RichText::Plain(std::string_view text) {
    RichText result;
    result.letters = Text::ToUtf16(text);
    return result;
}

std::string RichText::Escape(std::string_view text) {
    // "a<b>" becomes "a<lt>b>", which Parse shows as "a<b>"; a lone ">" needs no change.
    return Text::Replace(text, "<", "<lt>");
}

}
