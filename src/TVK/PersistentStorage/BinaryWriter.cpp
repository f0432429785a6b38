/*
 * Turns the storage's three maps into one stream that BinaryReader can take apart again. Write
 * puts the root object first, with references to three dictionaries, and PutDictionary then
 * appends each of them with its comparer and its array of pairs. The Put overloads append to one
 * string, so the order of calls is the order of the bytes. Ids link the parts: the first five are
 * fixed, and the rest come from one counter that the dictionaries share.
 */
#include "TVK/PersistentStorage/BinaryFormat.h"
#include "TVK/PersistentStorage/BinarySerializer.h"
#include <bit>

namespace TVK {

using namespace BinaryFormat;

namespace {

class Writer {
public:
    std::string Write(const CustomPersistentStorage::SaveData& data) {
        Put(Record::Header);
        for (const int number : {SaveDataId, -1, 1, 0})
            Put(number); // root, no header, version 1.0
        Put(Record::Library);
        Put(LibraryId);
        Put(SaveDataLibrary);

        Put(Record::Class);
        PutClass(SaveDataId, SaveDataClass, {"Ints", "Floats", "Strings"});
        // After the class come the types of its members, then their class names, then the library
        // id, and last the values.
        for (int i = 0; i < 3; ++i)
            Put(MemberType::SystemClass);
        for (const std::string_view value : {"Int32", "Single", "String"})
            Put(Dictionary(value));
        Put(LibraryId);
        for (const int id : {IntsId, FloatsId, StringsId})
            PutReference(id);

        PutDictionary(IntsId, "Int32", data.Ints);
        PutDictionary(FloatsId, "Single", data.Floats);
        PutDictionary(StringsId, "String", data.Strings);
        Put(Record::End);
        // Moves the bytes out, so a Writer serves for one stream; Serialize makes a new one for
        // each call.
        return std::move(m_Bytes);
    }

private:
    static constexpr int SaveDataId = 1, LibraryId = 2, IntsId = 3, FloatsId = 4, StringsId = 5,
                         FirstFreeId = 6;

    static std::string Type(std::string_view name) {
        return "[System." + std::string(name) + std::string(CoreLibrary) + "]";
    }
    static std::string Dictionary(std::string_view value) {
        return std::string(Generic) + "Dictionary`2[" + Type("String") + "," + Type(value) + "]";
    }
    static std::string Pair(std::string_view value) {
        return std::string(Generic) + "KeyValuePair`2[" + Type("String") + "," + Type(value) + "]";
    }
    static std::string Comparer() {
        return std::string(Generic) + "GenericEqualityComparer`1[" + Type("String") + "]";
    }

    void Put(std::int32_t number) {
        // Least significant byte first: 300 becomes 2C 01 00 00.
        for (int i = 0; i < 4; ++i)
            m_Bytes += static_cast<char>(number >> 8 * i);
    }
    void Put(float number) { Put(std::bit_cast<std::int32_t>(number)); }
    void Put(std::string_view text) {
        // The length counts bytes, not characters, and goes out seven bits at a time: 300 gives
        // AC, its low seven bits with 128 added, and then 02.
        std::size_t length = text.size();
        for (; length > 127; length >>= 7)
            m_Bytes += static_cast<char>(length | 128);
        m_Bytes += static_cast<char>(length);
        m_Bytes += text;
    }
    // Writes a single byte, where Put of an int writes four.
    template <class E>
        requires std::is_enum_v<E>
    void Put(E value) {
        m_Bytes += static_cast<char>(value);
    }
    void PutReference(int id) {
        Put(Record::Reference);
        Put(id);
    }
    void PutText(std::string_view text) {
        Put(Record::Text);
        // Each text gets an id of its own, even when the same text was written before.
        Put(m_NextId++);
        Put(text);
    }
    void PutClass(int id, std::string_view name, std::initializer_list<std::string_view> members) {
        Put(id);
        Put(name);
        Put(static_cast<std::int32_t>(members.size()));
        for (const std::string_view member : members)
            Put(member);
    }

    template <class Map>
    void PutDictionary(int id, std::string_view value, const Map& entries) {
        // Both ids are taken now because the references to the comparer and the pairs come before
        // the things themselves.
        const int comparer = m_NextId++;
        const int pairs = m_NextId++;
        Put(Record::SystemClass);
        PutClass(id, Dictionary(value), {"Version", "Comparer", "HashSize", "KeyValuePairs"});
        for (const MemberType type :
            {MemberType::Primitive, MemberType::SystemClass, MemberType::Primitive, MemberType::SystemClass})
            Put(type);
        // The details follow in the order of the members: number kind, class name, number kind,
        // class name.
        Put(Primitive::Int32);
        Put(Comparer());
        Put(Primitive::Int32);
        Put(Pair(value) + "[]");
        Put(static_cast<std::int32_t>(entries.size()));
        PutReference(comparer);
        Put(static_cast<std::int32_t>(entries.size()));
        PutReference(pairs);

        Put(Record::SystemClass);
        PutClass(comparer, Comparer(), {});
        Put(Record::Array);
        Put(pairs);
        m_Bytes += '\0'; // one dimension
        Put(1);
        Put(static_cast<std::int32_t>(entries.size()));
        Put(MemberType::SystemClass);
        Put(Pair(value));
        // Ids for pairs start above 0, so 0 means that none has been written. The first pair
        // carries the class description, and later ones name its id instead. With two Ints in the
        // first dictionary, the comparer is 6, the array 7, the first pair 8, its key 9 and the
        // second pair 10, which names 8. An empty map writes no pair at all.
        int described = 0;
        for (const auto& entry : entries) {
            const int pair = m_NextId++;
            if (described == 0) {
                described = pair;
                Put(Record::SystemClass);
                PutClass(pair, Pair(value), {"key", "value"});
                Put(MemberType::Text);
                PutMemberType(entry.second);
            } else {
                Put(Record::ClassWithId);
                Put(pair);
                Put(described);
            }
            PutText(entry.first);
            PutValue(entry.second);
        }
    }

    // The argument serves just to pick the overload. The key's text type has no detail, so the
    // value's type and its detail can be written together.
    void PutMemberType(const std::string&) { Put(MemberType::Text); }
    void PutMemberType(std::int32_t) {
        Put(MemberType::Primitive);
        Put(Primitive::Int32);
    }
    void PutMemberType(float) {
        Put(MemberType::Primitive);
        Put(Primitive::Single);
    }
    // A text becomes a record with an id, while numbers stand bare, as ReadObject expects.
    void PutValue(const std::string& text) { PutText(text); }
    void PutValue(std::int32_t number) { Put(number); }
    void PutValue(float number) { Put(number); }

    std::string m_Bytes;
    int m_NextId = FirstFreeId;
};

}

std::string BinarySerializer::Serialize(const CustomPersistentStorage::SaveData& data) const {
    return Writer().Write(data);
}

}
