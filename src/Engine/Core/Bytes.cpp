/*
 * Turns bytes into Base64, SHA-256 digests, AES blocks and gzip, and back where that is possible,
 * with OpenSSL and zlib. Each function first makes room for the longest result, or for Gunzip
 * grows it part by part, then cuts it to the length the library reports. Broken Base64 gives none,
 * while failures of AES and gzip throw.
 */
#include "Engine/Core/Bytes.h"
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>
#include <zlib.h>

namespace Engine {

namespace {

const unsigned char* Data(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}
unsigned char* Data(std::string& bytes) {
    return reinterpret_cast<unsigned char*>(bytes.data());
}

const EVP_CIPHER* AesOf(std::string_view key, std::string_view iv) {
    if (iv.size() != 16) throw std::invalid_argument("AES: the initialisation vector must have 16 bytes");
    switch (key.size()) {
    case 16:
        return EVP_aes_128_cbc();
    case 24:
        return EVP_aes_192_cbc();
    case 32:
        return EVP_aes_256_cbc();
    default:
        throw std::invalid_argument("AES: the key must have 16, 24 or 32 bytes");
    }
}

std::string Aes(std::string_view bytes, std::string_view key, std::string_view iv, bool encrypt) {
    // Freed on each way out, also when AesOf throws over the size of the key.
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(
        EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes: 5 bytes become 16, and 16 become 32.
    std::string result(bytes.size() + 16, '\0');
    int length = 0;
    int last = 0;
    // The final step writes or checks the padding, behind what the update wrote. When decrypting,
    // it is this check that a wrong key usually fails.
    if (!EVP_CipherInit_ex(context.get(), AesOf(key, iv), nullptr, Data(key), Data(iv), encrypt) ||
        !EVP_CipherUpdate(
            context.get(), Data(result), &length, Data(bytes), static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(context.get(), Data(result) + length, &last)) {
        throw std::runtime_error("AES: the data are damaged or were made with another key");
    }
    result.resize(static_cast<std::size_t>(length + last));
    return result;
}

constexpr int GzipWindow = 15 + 16; // the largest window, with gzip's header and checksum

}

std::string ToBase64(std::string_view bytes) {
    // The one byte more is for the zero that EVP_EncodeBlock puts at the end. 4 bytes need (4 + 2)
    // / 3 * 4 = 8 letters, so 9 bytes, later cut to 8.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    const int length = EVP_EncodeBlock(Data(text), Data(bytes), static_cast<int>(bytes.size()));
    text.resize(static_cast<std::size_t>(length));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    // Where no other character is found, npos + 1 wraps to 0, so an empty text passes as no bytes,
    // while "====" has too much padding.
    const std::size_t end = text.find_last_not_of('=') + 1;
    // EVP_DecodeBlock skips blanks at either end by itself, so other characters must be refused
    // before it.
    if (text.size() % 4 != 0 || text.size() - end > 2 ||
        text.substr(0, end).find_first_not_of(letters) != std::string_view::npos)
        return std::nullopt;
    std::string bytes(text.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(Data(bytes), Data(text), static_cast<int>(text.size())) < 0) return std::nullopt;
    // EVP_DecodeBlock counts padding as zero bytes. "TWE=" decodes to 3 bytes, and one is dropped
    // to leave "Ma".
    bytes.resize(bytes.size() - (text.size() - end));
    return bytes;
}

std::string Sha256(std::string_view bytes) {
    std::string digest(32, '\0');
    EVP_Digest(bytes.data(), bytes.size(), Data(digest), nullptr, EVP_sha256(), nullptr);
    return digest;
}

std::string AesEncrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Aes(bytes, key, iv, true);
}
std::string AesDecrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Aes(bytes, key, iv, false);
}

std::string Gzip(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("gzip: can't start");
    // With room for the worst case, a single call of deflate can finish.
    std::string result(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = const_cast<Bytef*>(Data(bytes));
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = Data(result);
    stream.avail_out = static_cast<uInt>(result.size());
    const int outcome = deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    if (outcome != Z_STREAM_END) throw std::runtime_error("gzip: the data can't be packed");
    return result;
}

std::string Gunzip(std::string_view bytes, std::size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, GzipWindow) != Z_OK) throw std::runtime_error("gzip: can't start");
    stream.next_in = const_cast<Bytef*>(Data(bytes));
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string result;
    std::string part(64 << 10, '\0');
    int outcome = Z_OK;
    // A result of just the limit goes round once more, as zlib may not have reported the end yet.
    // Input that is cut off ends the loop too, since inflate stops answering Z_OK once it can't
    // get any further.
    while (outcome == Z_OK && result.size() <= limit) {
        stream.next_out = Data(part);
        stream.avail_out = static_cast<uInt>(part.size());
        outcome = inflate(&stream, Z_NO_FLUSH);
        result.append(part, 0, part.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (outcome != Z_STREAM_END || result.size() > limit)
        throw std::runtime_error("gzip: the data are damaged, cut off or too large");
    return result;
}

}
