/*
 * Looks up translations and decides which characters and names can be displayed. The name check
 * runs on the output of the character filter.
 */
#include "Rules/Data/Localisation.h"
#include "Engine/Core/Text.h"
#include "Engine/Locale/Language.h"
#include "Engine/Locale/WordFilter.h"
#include "TVK/Debugging/M.h"
#include <cstdio>
#include <unicode/uchar.h>

namespace VRN2 {

std::optional<std::string> GetLocalization(const std::string& term, std::string_view language) {
    // An empty optional means that the key has no translation. The empty key below returns a
    // filled one, so HasLocalization is true for it.
    if (!term.empty()) return Engine::Language::Find(term, {}, language);
    TVK::M::LogError("Utils", "Term " + term + " was empty or null");
    return term;
}

bool FilterCharacters(std::string_view input, std::string& output) {
    const std::u16string units = Engine::Text::ToUtf16(input);
    std::u16string kept;
    for (const char16_t unit : units) {
        // Surrogates are refused one by one, so any character above U+FFFF loses both its halves:
        // U+1F600 arrives as D83D and DE00.
        constexpr std::uint32_t refused = U_GC_MN_MASK | U_GC_CS_MASK | U_GC_SK_MASK | U_GC_SO_MASK;
        if (U_GET_GC_MASK(unit) & refused) {
            // Four hex digits and the terminator; a 16-bit unit needs no more.
            char code[5];
            std::snprintf(code, sizeof code, "%04X", static_cast<unsigned>(unit));
            TVK::M::LogWarningF("CustomizationMenu", "Filtered invalid char: U+{0}", code);
        } else {
            kept += unit;
        }
    }
    output = Engine::Text::FromUtf16(kept);
    return kept.size() < units.size();
}

bool IsValidDisplayName(std::string_view name) {
    constexpr std::size_t longest = 15;
    std::string filtered;
    // The cut comes before the filter, so refused characters use up part of the length.
    FilterCharacters(Engine::Text::Part(name, 0, longest), filtered);
    return !filtered.empty() && !Engine::WordFilter::HasBadWord(filtered);
}

}
