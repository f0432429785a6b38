/*
 * Keeps a list of strings in a single preference text and reads it back. Both setters end in the
 * overload for optional entries, which checks the whole list before it writes, so a refused list
 * leaves the stored one untouched. The reader undoes the layout step by step: it splits at the
 * first bar, decodes the header, checks the type byte and then cuts the entries by their lengths.
 */
#include "TVK/Debugging/PlayerPrefsX.h"
#include "Engine/Core/Bytes.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Preferences.h"

// One text holds the whole list: in Base64 a byte that says what it is and the length of each entry in UTF-16
// units, then "|" and the entries, with nothing between them.

namespace TVK::PlayerPrefsX {

namespace {

// The value is stored as the header's first byte, String as 3, so a changed order would make
// stored lists unreadable.
enum class ArrayType : char { Float, Int32, Bool, String, Vector2, Vector3, Quaternion, Color };

std::vector<std::string> Corrupt(std::string_view key) {
    Engine::LogError("Corrupt preference file for " + std::string(key));
    return {};
}

}

bool SetStringArray(std::string_view key, const std::vector<std::optional<std::string>>& array) {
    std::string header(1, static_cast<char>(ArrayType::String));
    std::string entries;
    for (const auto& entry : array) {
        if (!entry) {
            Engine::LogError("Can't save null entries in the string array when setting " + std::string(key));
            return false;
        }
        const std::size_t length = Engine::Text::Length(*entry);
        // Each length has one byte in the header, so 255 is the most it can hold.
        if (length > 255) {
            Engine::LogError("Strings cannot be longer than 255 characters when setting " + std::string(key));
            return false;
        }
        header += static_cast<char>(length);
        entries += *entry;
    }
    Engine::Preferences::SetText(key, Engine::ToBase64(header) + "|" + entries);
    return true;
}

bool SetStringArray(std::string_view key, const std::vector<std::string>& array) {
    return SetStringArray(key, std::vector<std::optional<std::string>>(array.begin(), array.end()));
}

std::vector<std::string> GetStringArray(std::string_view key) {
    if (!Engine::Preferences::Has(key)) return {};
    const std::string value = Engine::Preferences::GetText(key);
    // Base64 has no "|", so the first one ends the header and entries may contain more of them.
    const std::size_t bar = value.find('|');
    // Four characters are the smallest padded Base64 group and hold at least one byte, which
    // front() needs below.
    if (bar == std::string::npos || bar < 4) return Corrupt(key);
    const auto header = Engine::FromBase64(std::string_view(value).substr(0, bar));
    if (!header) return Corrupt(key);
    if (header->front() != static_cast<char>(ArrayType::String)) {
        Engine::LogError(std::string(key) + " is not a string array");
        return {};
    }

    const std::u16string text = Engine::Text::ToUtf16(std::string_view(value).substr(bar + 1));
    std::vector<std::string> entries;
    std::size_t start = 0;
    for (const char letter : header->substr(1)) {
        // Where char is signed, a length above 127 would turn negative and then huge without this
        // cast.
        const std::size_t length = static_cast<unsigned char>(letter);
        // Lengths 2 and 1 cut "abc" into "ab" and "c"; lengths 2 and 2 ask for a fourth unit, and
        // the whole list is given up.
        if (start + length > text.size()) return Corrupt(key);
        entries.push_back(Engine::Text::FromUtf16(std::u16string_view(text).substr(start, length)));
        start += length;
    }
    return entries;
}

}
