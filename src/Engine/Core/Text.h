#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Texts are UTF-8 inside. Lengths, indexes and cuts that the program states count UTF-16 units.
namespace Text {

std::size_t Length(std::string_view text);

/// The part that begins at the given unit and has at most the given length; never half a pair.
std::string Part(std::string_view text, std::size_t start, std::size_t length = std::string::npos);

std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

/// Case by the letters' own rules, whatever the language of the device.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

std::string Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

/// Of the given names the one nearest to the text, for "did you mean"; empty where none comes close.
std::string Nearest(std::string_view text, const std::vector<std::string>& names);

}

/// One argument of Format: numbers, booleans ("True", "False") and texts.
class FormatArgument {
public:
    FormatArgument(bool value) : m_Kind(Kind::Text), m_Text(value ? "True" : "False") {}
    FormatArgument(char letter) : m_Kind(Kind::Text), m_Text(1, letter) {}
    FormatArgument(std::integral auto value)
        : m_Kind(Kind::Integer), m_Integer(static_cast<std::uint64_t>(value)), m_Negative(value < 0) {}
    FormatArgument(std::floating_point auto value)
        : m_Kind(Kind::Decimal), m_Decimal(value), m_Single(sizeof(value) == 4) {}
    FormatArgument(std::string_view value) : m_Kind(Kind::Text), m_Text(value) {}
    FormatArgument(const std::string& value) : m_Kind(Kind::Text), m_Text(value) {}
    FormatArgument(const char* value) : m_Kind(Kind::Text), m_Text(value ? value : "") {}

    std::string ToText(std::string_view pattern = {}) const;

private:
    enum class Kind { Integer, Decimal, Text };
    Kind m_Kind;
    std::uint64_t m_Integer = 0; ///< as it stands in memory
    bool m_Negative = false;
    double m_Decimal = 0;
    bool m_Single = false;
    std::string m_Text;
};

/// Fills "{0}", "{1:00}", "{2:0.0}", "{3:N0}"; "{{" and "}}" stand for single braces. A place without an
/// argument stays as it is.
std::string Format(std::string_view format, const std::vector<FormatArgument>& arguments);

template <class... Arguments>
std::string Format(std::string_view format, const Arguments&... arguments)
    requires(sizeof...(Arguments) > 0 && (std::constructible_from<FormatArgument, const Arguments&> && ...))
{
    return Format(format, std::vector<FormatArgument>{FormatArgument(arguments)...});
}

}
