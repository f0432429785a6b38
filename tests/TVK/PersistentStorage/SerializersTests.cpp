/*
 * Checks that serializers, alone or wrapped in one another, give back the save data they wrote and
 * throw on bytes they can't read. The desktop stack turns the data into binary form, compresses
 * that and puts an encrypted envelope around it; reading undoes the layers in the opposite order.
 * The binary format has tests of its own with a hand-written stream, cut streams and altered
 * bytes.
 */
#include "TVK/PersistentStorage/BinarySerializer.h"
#include "TVK/PersistentStorage/Serializers.h"
#include <gtest/gtest.h>

using namespace TVK;
using SaveData = CustomPersistentStorage::SaveData;

namespace {

// The smallest int is written as a subtraction because 2147483648 doesn't fit an int. The long
// string needs more than one length byte in the binary format, where each carries seven bits: 300
// is 2 * 128 + 44.
const SaveData Sample{{{"one", 1}, {"least", -2147483647 - 1}}, {{"half", 0.5f}},
    {{"name", "Zoë"}, {"empty", ""}, {"long", std::string(300, 'x')}}};

SerializerOf<SaveData> Envelope(std::string_view key, SerializerOf<SaveData> inner) {
    return std::make_unique<EncryptSerializer<SaveData>>("VRN2", key, std::move(inner));
}

// Compression has to sit inside the encryption, since encrypted bytes hardly get smaller.
SerializerOf<SaveData> DesktopStack(std::string_view key) {
    return Envelope(key, std::make_unique<GzipSerializer<SaveData>>(std::make_unique<BinarySerializer>()));
}

}

TEST(Serializers, GiveBackWhatTheyWrote) {
    std::vector<SerializerOf<SaveData>> all;
    all.push_back(std::make_unique<JsonSerializer<SaveData>>());
    all.push_back(std::make_unique<BsonSerializer<SaveData>>());
    all.push_back(std::make_unique<BinarySerializer>());
    all.push_back(std::make_unique<AesSerializer<SaveData>>(
        std::string(16, 'k'), std::string(16, 'i'), std::make_unique<BinarySerializer>()));
    all.push_back(DesktopStack("user"));
    for (const auto& serializer : all) {
        for (const SaveData& data : {SaveData(), Sample})
            EXPECT_EQ(serializer->Deserialize(serializer->Serialize(data)), data);
        for (const std::string_view bytes : {"", "x", "neither of them"})
            EXPECT_ANY_THROW(serializer->Deserialize(bytes));
    }
}

TEST(Serializers, TheEnvelopeNoticesDamageAndOtherKeys) {
    const auto serializer = DesktopStack("user");
    const std::string bytes = serializer->Serialize(Sample);
    const std::string again = serializer->Serialize(Sample);
    EXPECT_TRUE(bytes.starts_with("VRN2"));
    // Equal data must give different bytes on each of the two calls, though of the same size.
    EXPECT_NE(bytes, again);
    EXPECT_EQ(bytes.size(), again.size());
    EXPECT_ANY_THROW(serializer->Deserialize(bytes.substr(0, bytes.size() - 1)));
    EXPECT_ANY_THROW(serializer->Deserialize(bytes.substr(0, 10)));
    EXPECT_ANY_THROW(DesktopStack("another")->Deserialize(bytes));
    try {
        // Only the fourth character changes, and the whole message is compared, so the signature
        // needs a check with a message of its own.
        serializer->Deserialize("VRN3" + bytes.substr(4));
        FAIL();
    } catch (const std::runtime_error& failure) {
        EXPECT_STREQ(failure.what(), "TVK.Storage.Serializers.EncryptSerializer: Signature mismatch!");
    }
}

TEST(BinarySerializer, ReadsWhatOthersWrite) {
    // One entry of whole numbers, a shared comparer, an empty dictionary without pairs and one that is none
    // at all.
    const auto number = [](int value) { return std::string{static_cast<char>(value), '\0', '\0', '\0'}; };
    const auto text = [](std::string_view value) {
        return static_cast<char>(value.size()) + std::string(value);
    };
    const std::string dictionary =
        text("System.Collections.Generic.Dictionary`2[[System.String],[System.Int32]]");
    const std::string comparer =
        text("System.Collections.Generic.GenericEqualityComparer`1[[System.String]]");
    const std::string pair =
        text("System.Collections.Generic.KeyValuePair`2[[System.String],[System.Int32]]");
    // Objects carry numbers and are referred to before they appear. The save data is 1 and points
    // to the dictionaries 3, 4 and 5; dictionary 3 points to its comparer 6 and its pairs 7, and
    // dictionary 4 shares comparer 6. Object 5 names object 4 instead of repeating its
    // description. Literals with zero bytes are given a length, as they would otherwise end at the
    // first zero.
    const std::string stream = '\0' + number(1) + "\xFF\xFF\xFF\xFF" + number(1) + number(0) + //
        '\x0C' + number(2) + text("TVK.PersistentStorage") +                                   //
        '\x05' + number(1) + text("TVK.Storage.CustomPersistentStorage+SaveData") + number(3) + text("Ints") +
        text("Floats") + text("Strings") + "\x03\x03\x03" + dictionary + dictionary + dictionary +
        number(2) +                                                    //
        '\x09' + number(3) + '\x09' + number(4) + '\x09' + number(5) + //
        '\x04' + number(3) + dictionary + number(4) + text("Version") + text("Comparer") + text("HashSize") +
        text("KeyValuePairs") + std::string("\0\x03\0\x03", 4) + '\x08' + comparer + '\x08' + pair +
        number(1) + '\x09' + number(6) + number(3) + '\x09' + number(7) + //
        '\x04' + number(4) + dictionary + number(3) + text("Version") + text("Comparer") +
        text("HashSize") + //
        std::string("\0\x03\0", 3) + '\x08' + comparer + '\x08' + number(0) + '\x09' + number(6) +
        number(0) +                                                         //
        '\x01' + number(5) + number(4) + number(0) + '\x0A' + number(0) +   //
        '\x04' + number(6) + comparer + number(0) +                         //
        '\x07' + number(7) + '\0' + number(1) + number(1) + '\x03' + pair + //
        '\x04' + "\xF8\xFF\xFF\xFF" + pair + number(2) + text("key") + text("value") +
        std::string("\x01\0", 2) + '\x08' + '\x06' + number(9) + text("money") + number(42) + '\x0B';
    const SaveData expected{{{"money", 42}}, {}, {}};
    EXPECT_EQ(BinarySerializer().Deserialize(stream), expected);
    // Reading stops at the end of the stream's own content, so bytes after it don't matter.
    EXPECT_EQ(BinarySerializer().Deserialize(stream + "and more"), expected);
}

TEST(BinarySerializer, RefusesEverythingElse) {
    const BinarySerializer serializer;
    const std::string bytes = serializer.Serialize(Sample);
    for (std::size_t length = 0; length < bytes.size(); length += 3)
        EXPECT_ANY_THROW(serializer.Deserialize(bytes.substr(0, length)));
    for (std::size_t place = 0; place < bytes.size(); place += 7) {
        for (const int change : {1, 128, 255}) { // whatever is damaged, it is read or refused
            std::string damaged = bytes;
            damaged[place] = static_cast<char>(damaged[place] ^ change);
            // Some changes, such as another letter inside a string, still leave a readable stream,
            // so the result isn't checked. An exception that isn't a std::runtime_error would
            // leave the test and fail it.
            try {
                serializer.Deserialize(damaged);
            } catch (const std::runtime_error&) {
            }
        }
    }
    std::string other = bytes;
    // Both names have eight letters, so the length in front stays right and only the type's name
    // can be the reason for refusal.
    other.replace(other.find("SaveData"), 8, "FileInfo");
    EXPECT_ANY_THROW(serializer.Deserialize(other));
}
