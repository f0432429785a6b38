/*
 * Checks the helpers for bytes: Base64, SHA-256, AES and gzip. Known pairs are compared in both
 * directions where there are two, and damaged input has to be refused, by an empty optional for
 * Base64 and by exceptions for the others. Hex makes digests and ciphers readable for the
 * comparison.
 */
#include "Engine/Core/Bytes.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

std::string Hex(std::string_view bytes) {
    std::string text;
    for (const char byte : bytes) {
        constexpr std::string_view digits = "0123456789abcdef";
        // A char may be signed, and shifting a negative one would give a negative index. The mask
        // below needs no cast, as it leaves 0 to 15 anyway.
        text += digits[static_cast<unsigned char>(byte) >> 4];
        text += digits[byte & 15];
    }
    return text;
}

}

TEST(Bytes, Base64) {
    // The last pair needs its length, since the zero byte would end the text, and it brings out
    // both "+" and "/".
    for (const auto& [bytes, text] : std::vector<std::pair<std::string, std::string>>{
             {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {{"\0\xFF\xFE", 3}, "AP/+"}}) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    for (const char* broken : {"Zg", "Zg=", "====", "Z===", "Zg==Zg==", "Zm 9", "Zm9v\n", "Zm9-"})
        EXPECT_EQ(FromBase64(broken), std::nullopt) << broken;
}

TEST(Bytes, KnownDigestsAndCiphers) {
    EXPECT_EQ(Hex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    const std::string key("\x2b\x7e\x15\x16\x28\xae\xd2\xa6\xab\xf7\x15\x88\x09\xcf\x4f\x3c", 16);
    const std::string iv("\0\x01\x02\x03\x04\x05\x06\x07\x08\x09\x0a\x0b\x0c\x0d\x0e\x0f", 16);
    const std::string plain("\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a", 16);
    const std::string encrypted = AesEncrypt(plain, key, iv);
    EXPECT_EQ(Hex(encrypted.substr(0, 16)), "7649abac8119b246cee98e9b12e9197d");
    // Padding adds a whole block when the text already fills its blocks: 16 bytes become 32. So
    // only the first block is compared above.
    EXPECT_EQ(encrypted.size(), 32u);
    EXPECT_EQ(AesDecrypt(encrypted, key, iv), plain);
    // 20 bytes are no whole number of blocks.
    EXPECT_THROW(AesDecrypt(encrypted.substr(0, 20), key, iv), std::runtime_error);
    EXPECT_THROW(AesEncrypt(plain, "short", iv), std::invalid_argument);
}

TEST(Bytes, Gzip) {
    const std::string bytes(300'000, 'x');
    const std::string packed = Gzip(bytes);
    EXPECT_LT(packed.size(), 1000u);
    EXPECT_EQ(Gunzip(packed), bytes);
    EXPECT_EQ(Gunzip(Gzip("")), "");
    // Even a single byte missing from the end has to be noticed.
    EXPECT_THROW(Gunzip(packed.substr(0, packed.size() - 1)), std::runtime_error);
    EXPECT_THROW(Gunzip(packed, 1000), std::runtime_error);
    EXPECT_THROW(Gunzip("no gzip"), std::runtime_error);
}
