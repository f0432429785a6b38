/*
 * Looks up, replaces and checks headers, and escapes text for addresses. Find and Set compare
 * names through IsSame, which ignores the case of ASCII letters only. The functions share no state
 * beyond the list itself, but Http::Send and the server's Write rely on AreSound before headers go
 * out.
 */
#include "Engine/Net/Http.h"
#include <algorithm>

namespace Engine {

namespace {

char Lower(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
}

bool IsSame(std::string_view a, std::string_view b) {
    return std::equal(
        a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return Lower(x) == Lower(y); });
}

}

const std::string* HttpHeaders::Find(std::string_view name) const {
    const auto found =
        std::find_if(begin(), end(), [name](const auto& header) { return IsSame(header.first, name); });
    // Points into the list, so adding or removing headers may invalidate it.
    return found == end() ? nullptr : &found->second;
}

void HttpHeaders::Set(std::string_view name, std::string value) {
    const auto found =
        std::find_if(begin(), end(), [name](const auto& header) { return IsSame(header.first, name); });
    if (found == end()) {
        emplace_back(name, std::move(value));
    } else {
        // Keeps the place and spelling of the first match; later ones of that name stay as they
        // are.
        found->second = std::move(value);
    }
}

bool HttpHeaders::AreSound() const {
    const auto breaks = [](const std::string& text) {
        // The length is given because the text holds a zero byte, at which a plain literal would
        // end.
        return text.find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos;
    };
    return std::none_of(begin(), end(), [&](const auto& header) {
        return header.first.empty() || header.first.find_first_of(": ") != std::string::npos ||
            breaks(header.first) || breaks(header.second);
    });
}

std::string Http::Escape(std::string_view text) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string escaped;
    for (const char letter : text) {
        const auto byte = static_cast<unsigned char>(letter);
        const bool isPlain = (byte >= '0' && byte <= '9') || (Lower(letter) >= 'a' && Lower(letter) <= 'z') ||
            std::string_view("-._~").find(letter) != std::string_view::npos;
        if (isPlain) {
            escaped += letter;
        } else {
            // Each byte goes alone: "é" in UTF-8 is C3 A9 and becomes "%C3%A9".
            escaped += {'%', digits[byte >> 4], digits[byte & 15]};
        }
    }
    return escaped;
}

std::string Http::Unescape(std::string_view text) {
    const auto digit = [](char letter) {
        if (letter >= '0' && letter <= '9') return letter - '0';
        const char lower = Lower(letter);
        return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
    };
    std::string plain;
    for (std::size_t i = 0; i < text.size(); i++) {
        // A "%" without two hex digits behind it stays as it is. What is decoded isn't looked at
        // again, so "%2B" gives "+" and not a space.
        if (text[i] == '%' && i + 2 < text.size() && digit(text[i + 1]) >= 0 && digit(text[i + 2]) >= 0) {
            plain += static_cast<char>(digit(text[i + 1]) * 16 + digit(text[i + 2]));
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

}
