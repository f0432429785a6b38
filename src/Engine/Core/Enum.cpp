/*
 * Reads the names of an enumeration out of the text the compiler prints for its values, and looks
 * them up in both directions. The constructor fills m_Entries in rising order of the numbers, and
 * the lookups search it from the front.
 */
#include "Engine/Core/Enum.h"
#include "Engine/Core/Text.h"

namespace Engine {

std::string Detail::DottedName(std::string_view compilerName) {
    std::string name;
    for (std::size_t i = 0; i < compilerName.size(); ++i) {
        if (compilerName.substr(i, 2) == "::") {
            name += '.';
            // Skips the second colon.
            ++i;
        } else {
            name += compilerName[i];
        }
    }
    return name;
}

// The compiler prints the values of a pack as "Values = <VRN2::EState::SpinToMoveState, (VRN2::EState)33,
// …>".
EnumInfo::EnumInfo(std::string_view name, std::string_view compilerValues, int first)
    : m_Name(Detail::DottedName(name)) {
    // The 10 is the length of the searched text, so this is where the first value begins.
    std::size_t position = compilerValues.rfind("Values = <") + 10;
    const std::size_t end = compilerValues.rfind('>');
    for (std::int64_t value = first; position < end; ++value) {
        // No comma follows the last value, so it ends at the closing bracket, and the step after
        // it ends the loop.
        const std::size_t stop = std::min(compilerValues.find(", ", position), end);
        const std::string_view entry = Detail::SimpleName(compilerValues.substr(position, stop - position));
        // Values without a name are printed as a cast, such as "(VRN2::EState)33", and left out;
        // the number still counts on.
        if (entry.find(')') == std::string_view::npos) m_Entries.push_back({std::string(entry), value});
        position = stop + 2;
    }
}

std::vector<std::string> EnumInfo::Names() const {
    std::vector<std::string> names;
    for (const Entry& entry : m_Entries)
        names.push_back(entry.name);
    return names;
}

std::string EnumInfo::NameOf(std::int64_t value) const {
    for (const Entry& entry : m_Entries) {
        if (entry.value == value) return entry.name;
    }
    return std::to_string(value);
}

std::optional<std::int64_t> EnumInfo::ValueOf(std::string_view name, bool ignoreCase) const {
    for (const Entry& entry : m_Entries) {
        if (entry.name == name || (ignoreCase && Text::EqualsIgnoringCase(entry.name, name)))
            return entry.value;
    }
    return std::nullopt;
}

}
