/*
 * Measures the UTF-8 sequence at the start of a text by its first byte and the bytes that follow,
 * and refuses overlong forms, surrogates and codes from 0x110000 on.
 */
#pragma once
#include <string_view>

namespace Engine::Utf8 {

/// The length of the UTF-8 sequence that begins here; 0 where it is none.
inline std::size_t SequenceLength(std::string_view text) {
    // Past the end this gives 0, which continues nothing, so a sequence that is cut off counts as
    // none.
    const auto byte = [&](std::size_t i) {
        return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u;
    };
    const auto follows = [&](std::size_t i) { return (byte(i) & 0xC0) == 0x80; };
    const unsigned first = byte(0);
    if (first < 0x80) return 1;
    if (first >= 0xC2 && first < 0xE0) return follows(1) ? 2 : 0;
    if (first < 0xF0 && first >= 0xE0) {
        if (!follows(1) || !follows(2)) return 0;
        // The last six bits can stay out, since the limits fall on multiples of 64: E0 9F gives
        // 0x7C0 and is refused as overlong.
        const unsigned code = ((first & 15) << 12) | ((byte(1) & 63) << 6);
        return code >= 0x800 && (code < 0xD800 || code > 0xDFFF) ? 3 : 0;
    }
    if (first >= 0xF0 && first < 0xF5) {
        if (!follows(1) || !follows(2) || !follows(3)) return 0;
        const unsigned code = ((first & 7) << 18) | ((byte(1) & 63) << 12);
        return code >= 0x10000 && code < 0x110000 ? 4 : 0;
    }
    return 0;
}

}
