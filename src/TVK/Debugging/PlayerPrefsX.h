#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Lists of texts in the device's preferences.
namespace TVK::PlayerPrefsX {

/// False, with an error in the log and nothing changed, where a text is none or longer than 255 letters.
bool SetStringArray(std::string_view key, const std::vector<std::optional<std::string>>& array);
bool SetStringArray(std::string_view key, const std::vector<std::string>& array);

/// Empty, with an error in the log, where something else stands there.
std::vector<std::string> GetStringArray(std::string_view key);

}
