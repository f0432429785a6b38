/*
 * Turns the bytes of a stream back into the storage's three maps, in two steps. A temporary Reader
 * first walks the records up to the end record and files classes, objects and texts under their
 * ids. After that it starts at the root object and follows ids through the dictionaries to their
 * pairs. The steps can't be merged, because a reference may name an object that comes later in the
 * stream. Checks that fail along the way end in Refuse, whose exception leaves the caller without
 * a result.
 */
#include "TVK/PersistentStorage/BinaryFormat.h"
#include "TVK/PersistentStorage/BinarySerializer.h"
#include <algorithm>
#include <bit>
#include <map>
#include <stdexcept>

namespace TVK {

using namespace BinaryFormat;
using SaveData = CustomPersistentStorage::SaveData;

namespace {

// FilePersistentStorage::Open catches this as a std::exception and moves the file aside. Being
// noreturn, it can end branches such as the default of ReadItem without a value.
[[noreturn]] void Refuse(const std::string& reason) {
    throw std::runtime_error("BinarySerializer: " + reason);
}

/// A value in a stream: a number, or the id of a text or an object; 0 for none.
struct Item {
    enum class Kind { Number, Id } kind = Kind::Id;
    std::int32_t value = 0;
};

struct Member {
    std::string name;
    MemberType type;
};

struct Class {
    std::string name;
    std::vector<Member> members;
};

/// An object's members, or an array's elements.
struct Object {
    // Stays null for an array, which is how FindMember tells one from an object. Otherwise it
    // points into m_Classes.
    const Class* type = nullptr;
    // ReadObject fills this in the order of the type's members, so that FindMember can use one
    // index for both lists.
    std::vector<Item> items;
};

/// Takes a stream apart into texts and lists of values; what they mean is looked at afterwards.
class Reader {
public:
    explicit Reader(std::string_view data) : m_Data(data) {}

    SaveData Read() {
        if (ReadRecord() != Record::Header) Refuse("this is no such stream");
        const int root = ReadInt();
        // The header's id and the two version numbers are passed over unchecked.
        for (int i = 0; i < 3; ++i)
            ReadInt();
        for (Record record = ReadRecord(); record != Record::End; record = ReadRecord()) {
            if (record == Record::Library) {
                ReadInt();
                ReadText();
            } else {
                // What matters here is that objects and texts get filed under their ids, so the
                // returned item is dropped.
                ReadItem(record, 0);
            }
        }

        // Looked up after the loop, since BinaryWriter puts the root object first and has it refer
        // to dictionaries 3, 4 and 5, which come later.
        const Object& data = At(root);
        if (!data.type || data.type->name != SaveDataClass) Refuse("the stream holds another record");
        SaveData result;
        ReadPairs(MemberOf(data, "Ints"), result.Ints, [](const Item& item) { return Number(item); });
        // Floats were read as 32-bit patterns, and the map they go to decides how they are seen:
        // 0x3F800000 becomes 1.0 here but would be 1065353216 among the Ints.
        ReadPairs(MemberOf(data, "Floats"), result.Floats,
            [](const Item& item) { return std::bit_cast<float>(Number(item)); });
        ReadPairs(
            MemberOf(data, "Strings"), result.Strings, [this](const Item& item) { return TextAt(item); });
        return result;
    }

private:
    // Limits the use of the stack, since ReadItem calls itself through ReadObject and ReadArray.
    // The streams of BinaryWriter reach 2: the array of pairs at 0, a pair at 1 and its texts at
    // 2.
    static constexpr int MostDepth = 8;

    std::string_view Take(std::size_t count) {
        // m_Position never exceeds the size, so this subtraction can't wrap below zero.
        if (count > m_Data.size() - m_Position) Refuse("the stream is cut off");
        m_Position += count;
        return m_Data.substr(m_Position - count, count);
    }
    std::uint8_t ReadByte() { return static_cast<std::uint8_t>(Take(1)[0]); }
    std::int32_t ReadInt() {
        // Least significant byte first: 2C 01 00 00 gives 300. The number is put together
        // unsigned, so that a high top byte isn't shifted into a sign bit.
        std::uint32_t number = 0;
        for (int i = 0; i < 4; ++i)
            number |= static_cast<std::uint32_t>(ReadByte()) << 8 * i;
        return static_cast<std::int32_t>(number);
    }
    /// A number of things that each take a byte at least.
    std::size_t ReadCount() {
        const std::int32_t count = ReadInt();
        // Checked before ReadClass resizes its list, so a stream of 100 bytes can't ask for
        // millions of members.
        if (count < 0 || static_cast<std::size_t>(count) > m_Data.size() - m_Position)
            Refuse("a length is wrong");
        return static_cast<std::size_t>(count);
    }
    std::string ReadText() {
        std::size_t length = 0;
        // Each byte holds seven bits of the length, lowest first, and its top bit is set while
        // more follow: AC 02 gives 44 + 2 * 128 = 300. A fifth byte with that bit still set is
        // refused.
        for (int shift = 0;; shift += 7) {
            const std::uint8_t byte = ReadByte();
            length |= static_cast<std::size_t>(byte & 127) << shift;
            if (byte < 128) break;
            if (shift == 28) Refuse("a length is wrong");
        }
        return std::string(Take(length));
    }
    Record ReadRecord() { return static_cast<Record>(ReadByte()); }

    Item ReadItem(Record record, int depth) {
        if (depth > MostDepth) Refuse("objects are nested too deeply");
        switch (record) {
        case Record::Null:
            return {};
        case Record::Reference:
            // The target may not have been read yet, so the id isn't checked until something looks
            // it up.
            return {Item::Kind::Id, ReadInt()};
        case Record::Text: {
            const std::int32_t id = ReadInt();
            m_Texts[id] = ReadText();
            return {Item::Kind::Id, id};
        }
        case Record::SystemClass:
        case Record::Class: {
            const std::int32_t id = ReadInt();
            // The class is filed under the id of this object, which is the id that later
            // ClassWithId records name.
            ReadClass(id, record == Record::Class);
            return ReadObject(id, id, depth);
        }
        case Record::ClassWithId: {
            // Read in a statement of its own: the object's id stands before the class id in the
            // stream, and C++ leaves the order in which arguments are evaluated open.
            const std::int32_t id = ReadInt();
            return ReadObject(id, ReadInt(), depth);
        }
        case Record::Array:
            return ReadArray(depth);
        default:
            Refuse("the stream holds a record of kind " + std::to_string(static_cast<int>(record)));
        }
    }

    void ReadClass(std::int32_t id, bool hasLibrary) {
        Class type{ReadText(), {}};
        if (type.name != SaveDataClass && !type.name.starts_with(Generic))
            Refuse("the stream holds a " + type.name);
        type.members.resize(ReadCount());
        // The stream gives all names first, then all types, then the details of those types that
        // have some, hence three loops.
        for (Member& member : type.members)
            member.name = ReadText();
        for (Member& member : type.members)
            member.type = static_cast<MemberType>(ReadByte());
        for (const Member& member : type.members)
            ReadTypeDetail(member.type);
        if (hasLibrary) ReadInt();
        m_Classes[id] = std::move(type);
    }

    void ReadTypeDetail(MemberType type) {
        switch (type) {
        case MemberType::Primitive: {
            const auto primitive = static_cast<Primitive>(ReadByte());
            // Both kinds take four bytes, which is why ReadObject can take any primitive with
            // ReadInt.
            if (primitive != Primitive::Int32 && primitive != Primitive::Single)
                Refuse("the stream holds numbers of another kind");
            break;
        }
        case MemberType::SystemClass:
            ReadText();
            break;
        case MemberType::Class:
            ReadText();
            ReadInt();
            break;
        case MemberType::Text:
        case MemberType::Object:
            break;
        default:
            Refuse("the stream holds members of another kind");
        }
    }

    Item ReadObject(std::int32_t id, std::int32_t classId, int depth) {
        const auto type = m_Classes.find(classId);
        // Unlike the target of a reference, a class must have been described earlier in the
        // stream, as its members tell how many values to read and of which kind.
        if (type == m_Classes.end()) Refuse("a class is missing");
        Object object{&type->second, {}};
        for (const Member& member : type->second.members) {
            // Primitives stand bare in the stream, while other members come as records of their
            // own.
            object.items.push_back(member.type == MemberType::Primitive ? Item{Item::Kind::Number, ReadInt()}
                                                                        : ReadItem(ReadRecord(), depth + 1));
        }
        m_Objects[id] = std::move(object);
        return {Item::Kind::Id, id};
    }

    Item ReadArray(int depth) {
        const std::int32_t id = ReadInt();
        // Kind 0 with rank 1 is a plain array of one dimension, with no lower bounds to read.
        if (ReadByte() != 0 || ReadInt() != 1) Refuse("the stream holds an array of another form");
        const std::size_t count = ReadCount();
        const auto type = static_cast<MemberType>(ReadByte());
        // Primitive elements would stand bare, while the loop below expects a record for each
        // element.
        if (type == MemberType::Primitive) Refuse("the stream holds an array of another form");
        ReadTypeDetail(type);
        Object array;
        for (std::size_t i = 0; i < count; ++i)
            array.items.push_back(ReadItem(ReadRecord(), depth + 1));
        m_Objects[id] = std::move(array);
        return {Item::Kind::Id, id};
    }

    static std::int32_t Number(const Item& item) {
        if (item.kind != Item::Kind::Number) Refuse("a number was expected");
        return item.value;
    }
    const std::string& TextAt(const Item& item) const {
        // Static, so that the returned reference outlives the call. An item with id 0 is a null
        // text and reads as an empty one.
        static const std::string none;
        if (item.kind == Item::Kind::Id && item.value == 0) return none;
        const auto found = m_Texts.find(item.value);
        if (item.kind != Item::Kind::Id || found == m_Texts.end()) Refuse("a text was expected");
        return found->second;
    }
    const Object& At(std::int32_t id) const {
        const auto found = m_Objects.find(id);
        if (found == m_Objects.end()) Refuse("an object is missing");
        return found->second;
    }
    static const Item* FindMember(const Object& object, std::string_view name) {
        if (!object.type) Refuse("an object was expected");
        const auto& members = object.type->members;
        const auto found = std::find_if(
            members.begin(), members.end(), [&](const Member& member) { return member.name == name; });
        return found != members.end() ? &object.items[static_cast<std::size_t>(found - members.begin())]
                                      : nullptr;
    }
    static const Item& MemberOf(const Object& object, std::string_view name) {
        const Item* member = FindMember(object, name);
        if (!member) Refuse("the member " + std::string(name) + " is missing");
        return *member;
    }

    /// An empty dictionary may come without its pairs.
    template <class Map, class Function>
    void ReadPairs(const Item& dictionary, Map& map, const Function& valueOf) const {
        const Item* pairs = FindMember(At(dictionary.value), "KeyValuePairs");
        // A missing or null list of pairs leaves the map as it is.
        if (!pairs || pairs->value == 0) return;
        for (const Item& item : At(pairs->value).items) {
            const Object& pair = At(item.value);
            // A key that comes twice keeps its later value.
            map[TextAt(MemberOf(pair, "key"))] = valueOf(MemberOf(pair, "value"));
        }
    }

    // This is a view, so the bytes must outlive the reader; the result holds copies.
    std::string_view m_Data;
    std::size_t m_Position = 0;
    // Objects point into this map, and std::map doesn't move its entries when others are added, as
    // a vector might.
    std::map<std::int32_t, Class> m_Classes;
    std::map<std::int32_t, Object> m_Objects;
    std::map<std::int32_t, std::string> m_Texts;
};

}

SaveData BinarySerializer::Deserialize(std::string_view data) const {
    return Reader(data).Read();
}

}
