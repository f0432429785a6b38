#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace VRN2 {

/// The translation of a text key in the current or the given language; none where the language package has
/// none. An empty key is reported and comes back as it is.
std::optional<std::string> GetLocalization(const std::string& term, std::string_view language = {});
inline bool HasLocalization(const std::string& term) {
    return GetLocalization(term).has_value();
}

/// Leaves out what names may not hold: marks and symbols, and with them all emoji. True where something was
/// left out.
bool FilterCharacters(std::string_view input, std::string& output);
/// Whether a name may be shown to other players. Only its first 15 characters count.
bool IsValidDisplayName(std::string_view name);

}
