#pragma once
#include <optional>
#include <string>
#include <string_view>

// Forms in which bytes are stored and sent. Bytes are held in texts.

namespace Engine {

std::string ToBase64(std::string_view bytes);
/// None where the text is no whole Base64.
std::optional<std::string> FromBase64(std::string_view text);

std::string Sha256(std::string_view bytes); ///< 32 bytes

/// AES in CBC mode, padded to whole blocks. The key has 16, 24 or 32 bytes, the initialisation vector 16.
std::string AesEncrypt(std::string_view bytes, std::string_view key, std::string_view iv);
/// Throws std::runtime_error where the bytes were not made with this key, as far as their end shows it.
std::string AesDecrypt(std::string_view bytes, std::string_view key, std::string_view iv);

std::string Gzip(std::string_view bytes);
/// Throws std::runtime_error where the bytes are no whole gzip member, or unpack to more than the limit.
std::string Gunzip(std::string_view bytes, std::size_t limit = 256u << 20);

}
