#pragma once
#include <string>
#include <string_view>

namespace Engine::Detail {

template <class T>
constexpr std::string_view CompilerText() {
    return __PRETTY_FUNCTION__;
}

/// "VRN2::Data::Board::Location" for the class Location of that namespace.
template <class T>
constexpr std::string_view CompilerName() {
    constexpr std::string_view text = CompilerText<T>();
    constexpr std::size_t start = text.find("T = ") + 4;
    return text.substr(start, text.rfind(']') - start);
}

/// "Location" for "VRN2::Data::Board::Location".
constexpr std::string_view SimpleName(std::string_view compilerName) {
    return compilerName.substr(compilerName.rfind(':') + 1);
}

/// The name with dots, as type names are stored.
std::string DottedName(std::string_view compilerName);

}
