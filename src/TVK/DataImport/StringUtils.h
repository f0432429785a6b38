#pragma once
#include <string>
#include <string_view>

/// Turns the texts of cells into names for code.
namespace TVK::StringUtils {

enum class EStringStyle { CamelCase, SnakeCase, Retain };
enum class EStringCase { UpperCase, LowerCase, Retain };

/// "Classic World" in camel case is "ClassicWorld", in snake case "classic_world".
std::string ApplyStringSettings(std::string_view text, EStringStyle style, EStringCase letterCase);
std::string UnderscoresToCamelCase(std::string_view text);
std::string CamelCaseToUnderscores(std::string_view text, bool toLower = true);

}
