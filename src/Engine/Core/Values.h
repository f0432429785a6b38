/*
 * Turns C++ types into objects that can write, read, copy and inspect a value given only as a void
 * pointer. ValueTypeOf picks a description class for a type at compile time, and Only keeps one
 * instance of it for the rest of the program. Descriptions of lists, maps and optionals call
 * ValueTypeOf again for what they hold, so nested types are handled by recursion. The templates
 * cast the pointer back to the real type and pass the rest to the plain functions declared in
 * Detail. The caller must pass a pointer to exactly the type that the description was chosen for,
 * as nothing checks it.
 */
#pragma once
#include "Engine/Core/Enum.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/ValueType.h"
#include <algorithm>
#include <array>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

template <class T>
const TypeInfo& TypeOf();

/// A piece of JSON that is kept as text: read without looking into it, written as it stands.
struct RawJson {
    std::string text;
};

namespace Detail {

// The parts that don't depend on the type; they keep the templates below small.
const ValueType& BoolValue();
const ValueType& TextValue();
const ValueType& RawJsonValue();
const ValueType& IntegerValue(std::size_t size, bool isSigned);
const ValueType& DecimalValue(std::size_t size);

// Numbers of every enum pass through here as 64-bit signed integers, so one function serves all
// underlying types.
void WriteEnum(const EnumInfo& info, JsonWriter& json, std::int64_t value);
bool ReadEnum(
    const EnumInfo& info, JsonReader& json, std::int64_t& value, std::int64_t lowest, std::int64_t highest);

// The void pointer carries no type, so `type` must describe the very object it points to.
void WriteObject(const TypeInfo& type, JsonWriter& json, const void* object, bool withType);
void ReadObject(const TypeInfo& type, JsonReader& json, void* object);
void CopyObject(const TypeInfo& type, const void* from, void* to, const ReferenceMap* references);
bool ObjectHasReferences(const TypeInfo& type);
const std::string& ObjectName(const TypeInfo& type);

/// Writes an object by the class that it really has; `object` points to its beginning.
void WritePointer(JsonWriter& json, const std::type_info& type, const void* object);
/// Makes an object of the class that the text names, or of the expected one; none for null and for what
/// doesn't fit. The pointer is one to the expected class.
bool ReadPointer(const TypeInfo& expected, JsonReader& json, std::shared_ptr<void>& owner, void*& object);

// `fits` is a plain function pointer, so only a lambda without captures can be passed. It decides
// whether a found object has the wanted class.
Tracked* ReadReference(JsonReader& json, bool (*fits)(Tracked&), std::string_view wanted);

// `wrapped` is set here and must be handed unchanged to the LeaveList that ends the same list.
bool EnterList(JsonReader& json, bool& wrapped);
void LeaveList(JsonReader& json, bool wrapped);
void BeginList(JsonWriter& json, const ValueType& element);
void EndList(JsonWriter& json);
// Called before an element is made or stored; on false the readers stop at once and leave the old
// value alone.
bool Charge(JsonReader& json, std::size_t bytes);
bool NextElement(JsonReader& json);
bool EnterObject(JsonReader& json);
bool NextMember(JsonReader& json, std::string& name);
bool ReadNull(JsonReader& json);
void BeginObject(JsonWriter& json);
void EndObject(JsonWriter& json);
void WriteName(JsonWriter& json, std::string_view name);
void WriteNull(JsonWriter& json);
void Skip(JsonReader& json);
bool HasFailed(const JsonReader& json);

std::string KeyText(JsonWriter& json, const ValueType& type, const void* key);
bool KeyFromText(JsonReader& json, const ValueType& type, const std::string& text, void* key);

/// Reads a value that stands by itself; false where it doesn't fit.
bool ReadValue(const ValueType& type, std::string_view json, void* value);
void ReadArgument(
    const ValueType& type, const std::vector<std::string>& texts, std::size_t index, void* value);
std::string ResultText(const ValueType& type, const void* value);

template <class E>
class EnumValue final : public ValueType {
public:
    EnumValue() : ValueType(Kind::Enum) {}
    std::string Name() const override { return EnumOf<E>().Name(); }
    const EnumInfo* Enumeration() const override { return &EnumOf<E>(); }
    void Write(JsonWriter& json, const void* value) const override {
        WriteEnum(EnumOf<E>(), json, static_cast<std::int64_t>(*static_cast<const E*>(value)));
    }
    // The limits come from the underlying type, so the cast back to E can't cut the number. An
    // enum over an unsigned 8-bit type gets 0 to 255. For an unsigned 64-bit type the upper limit
    // is lowered to the largest signed 64-bit number, because the number travels as one.
    void Read(JsonReader& json, void* value) const override {
        using Number = std::underlying_type_t<E>;
        // Has no value until ReadEnum succeeds, so it is used only inside the branch; otherwise
        // the enum keeps its old value.
        std::int64_t number;
        if (ReadEnum(EnumOf<E>(), json, number, static_cast<std::int64_t>(std::numeric_limits<Number>::min()),
                static_cast<std::int64_t>(std::min<std::uint64_t>(
                    std::numeric_limits<Number>::max(), std::numeric_limits<std::int64_t>::max())))) {
            *static_cast<E*>(value) = static_cast<E>(number);
        }
    }
    void Copy(const void* from, void* to, const ReferenceMap*) const override {
        *static_cast<E*>(to) = *static_cast<const E*>(from);
    }
};

/// An object that stands in its owner: a described class by value.
template <class T>
class ObjectValue final : public ValueType {
public:
    ObjectValue() : ValueType(Kind::Object) {}
    std::string Name() const override { return ObjectName(TypeOf<T>()); }
    const TypeInfo* Class() const override { return &TypeOf<T>(); }
    void Write(JsonWriter& json, const void* value) const override {
        WriteObject(TypeOf<T>(), json, value, true);
    }
    // Reads straight into the existing object, unlike optionals and lists, which read into a fresh
    // value first.
    void Read(JsonReader& json, void* value) const override { ReadObject(TypeOf<T>(), json, value); }
    bool HasReferences() const override { return ObjectHasReferences(TypeOf<T>()); }
    // A copyable class is assigned as a whole, which also takes along fields that aren't
    // described. CopyObject then runs a second time over it only if there is a map and the class
    // holds references, to redirect them. For a class that can't be assigned, CopyObject does all
    // the work.
    void Copy(const void* from, void* to, const ReferenceMap* references) const override {
        if constexpr (std::is_copy_assignable_v<T>) *static_cast<T*>(to) = *static_cast<const T*>(from);
        if (!std::is_copy_assignable_v<T> || (references && HasReferences()))
            CopyObject(TypeOf<T>(), from, to, references);
    }
};

/// A shared record: null, or an object of the class or one derived from it.
template <class T>
class PointerValue final : public ValueType {
public:
    PointerValue() : ValueType(Kind::Pointer) {}
    std::string Name() const override { return ObjectName(TypeOf<T>()); }
    const TypeInfo* Class() const override { return &TypeOf<T>(); }
    bool IsNone(const void* value) const override { return !*static_cast<const std::shared_ptr<T>*>(value); }
    void Write(JsonWriter& json, const void* value) const override {
        const auto& pointer = *static_cast<const std::shared_ptr<T>*>(value);
        if (!pointer) return WriteNull(json);
        // The static type may be only a base of the real object. typeid on the dereferenced object
        // gives the real class, and dynamic_cast to void gives the start of the complete object,
        // which can differ from the address of its T part. Without virtual functions neither is
        // possible, so T itself is taken as the class.
        if constexpr (std::is_polymorphic_v<T>) {
            const T& object = *pointer;
            WritePointer(json, typeid(object), dynamic_cast<const void*>(&object));
        } else {
            WriteObject(TypeOf<T>(), json, pointer.get(), true);
        }
    }
    void Read(JsonReader& json, void* value) const override {
        std::shared_ptr<void> owner;
        void* object = nullptr;
        if (!ReadPointer(TypeOf<T>(), json, owner, object)) return;
        *static_cast<std::shared_ptr<T>*>(value) =
            std::shared_ptr<T>(std::move(owner), static_cast<T*>(object));
    }
    // Only the pointer is copied: both sides share one record afterwards, and changes to it show
    // in both.
    void Copy(const void* from, void* to, const ReferenceMap*) const override {
        *static_cast<std::shared_ptr<T>*>(to) = *static_cast<const std::shared_ptr<T>*>(from);
    }
};

/// A reference to an object or component; only templates and scenes hold them.
template <class T>
class ReferenceValue final : public ValueType {
public:
    ReferenceValue() : ValueType(Kind::Reference) {}
    std::string Name() const override { return DottedName(CompilerName<T>()); }
    bool IsNone(const void* value) const override { return !*static_cast<const Ref<T>*>(value); }
    bool HasReferences() const override { return true; }
    // The target is never written; a reference always comes out as null.
    void Write(JsonWriter& json, const void*) const override { WriteNull(json); }
    void Read(JsonReader& json, void* value) const override {
        auto& reference = *static_cast<Ref<T>*>(value);
        if (ReadNull(json)) {
            reference = nullptr;
            return;
        }
        Tracked* target = ReadReference(
            json, [](Tracked& tracked) { return dynamic_cast<T*>(&tracked) != nullptr; }, CompilerName<T>());
        // A target that isn't found leaves the reference as it was; only an explicit null clears
        // it.
        if (target) reference = dynamic_cast<T*>(target);
    }
    // Copies the reference first, then redirects it if the map gives another object for the
    // target. If A refers to B and the map turns B into B2, the copy refers to B2. A target that
    // maps to itself is kept, so references to things outside the copied group stay valid. A
    // mapped object that isn't a T makes the reference null.
    void Copy(const void* from, void* to, const ReferenceMap* references) const override {
        const auto& source = *static_cast<const Ref<T>*>(from);
        auto& target = *static_cast<Ref<T>*>(to);
        target = source;
        if (!references || !source) return;
        Tracked* original;
        // T may be a class that doesn't derive from Tracked. Its object must then be found by a
        // cast across the real class at run time.
        if constexpr (std::is_base_of_v<Tracked, T>) {
            original = source.Get();
        } else {
            original = dynamic_cast<Tracked*>(source.Get());
        }
        Tracked* mapped = references->Map(original);
        if (mapped != original) target = dynamic_cast<T*>(mapped);
    }
};

// Presents itself with the kind, name and class of the value inside, so callers see an ordinary T
// that may also be none.
template <class T>
class OptionalValue final : public ValueType {
public:
    // Asks for the inner description while this one is being built, so the inner one is made
    // first.
    OptionalValue() : ValueType(ValueTypeOf<T>().GetKind()) {}
    std::string Name() const override { return ValueTypeOf<T>().Name(); }
    const TypeInfo* Class() const override { return ValueTypeOf<T>().Class(); }
    const EnumInfo* Enumeration() const override { return ValueTypeOf<T>().Enumeration(); }
    bool IsNone(const void* value) const override {
        return !static_cast<const std::optional<T>*>(value)->has_value();
    }
    void Write(JsonWriter& json, const void* value) const override {
        const auto& optional = *static_cast<const std::optional<T>*>(value);
        if (!optional) return WriteNull(json);
        ValueTypeOf<T>().Write(json, &*optional);
    }
    void Read(JsonReader& json, void* value) const override {
        auto& optional = *static_cast<std::optional<T>*>(value);
        // Null is taken here before T sees it. An optional holding an empty shared pointer is
        // written as null too, and therefore comes back as an empty optional.
        if (ReadNull(json)) {
            optional.reset();
            return;
        }
        // Starts from a default T, so members absent from the text get their defaults and not the
        // old values. The optional changes only if reading hasn't failed.
        T read{};
        ValueTypeOf<T>().Read(json, &read);
        if (!HasFailed(json)) optional = std::move(read);
    }
    void Copy(const void* from, void* to, const ReferenceMap*) const override {
        *static_cast<std::optional<T>*>(to) = *static_cast<const std::optional<T>*>(from);
    }
};

template <class List>
class ListValue final : public ValueType {
public:
    using Item = typename List::value_type;

    ListValue() : ValueType(Kind::List) {}
    std::string Name() const override { return "list of " + ValueTypeOf<Item>().Name(); }
    // Looked up on request and not in the constructor, so a class with a list of itself can be
    // described without endless recursion.
    const ValueType* Element() const override { return &ValueTypeOf<Item>(); }
    std::size_t Count(const void* list) const override { return static_cast<const List*>(list)->size(); }
    // The index isn't checked and must be below Count.
    const void* At(const void* list, std::size_t index) const override {
        if constexpr (std::is_same_v<Item, bool>) {
            return nullptr; // a list of flags may hold them as bits
        } else {
            return &(*static_cast<const List*>(list))[index];
        }
    }
    bool HasReferences() const override { return ValueTypeOf<Item>().HasReferences(); }
    void Write(JsonWriter& json, const void* value) const override {
        const ValueType& element = ValueTypeOf<Item>();
        BeginList(json, element);
        // For a list that packs flags as bits, `item` binds to a temporary bool that lives for one
        // pass, so its address is valid during Write.
        for (const Item& item : *static_cast<const List*>(value))
            element.Write(json, &item);
        EndList(json);
    }
    // Everything is gathered in `read`, and the old list is replaced only at the end, so failed
    // input leaves it untouched. Null gives an empty list, or default elements where the size is
    // fixed.
    void Read(JsonReader& json, void* value) const override {
        auto& list = *static_cast<List*>(value);
        if (ReadNull(json)) {
            list = {};
            return;
        }
        bool wrapped = false;
        if (!Detail::EnterList(json, wrapped)) return;
        const ValueType& element = ValueTypeOf<Item>();
        List read{};
        std::size_t count = 0;
        while (Detail::NextElement(json)) {
            // Lists that can grow take each element; those of fixed size fill their slots by
            // `count`. With an array of three, the text [1,2] leaves the third element at its
            // default, and [1,2,3,4] drops the 4.
            if constexpr (requires { read.push_back(Item{}); }) {
                if (!Charge(json, sizeof(Item))) return;
                Item item{};
                element.Read(json, &item);
                read.push_back(std::move(item));
            } else if (count < read.size()) {
                element.Read(json, &read[count]);
            } else {
                // The surplus element must still be consumed, or the reader would not get to the
                // next one.
                Skip(json);
            }
            ++count;
        }
        LeaveList(json, wrapped);
        if (!HasFailed(json)) list = std::move(read);
    }
    void Copy(const void* from, void* to, const ReferenceMap* references) const override {
        const auto& source = *static_cast<const List*>(from);
        auto& target = *static_cast<List*>(to);
        // Also gives the target the size of the source, which the indexing below relies on. The
        // second pass is needed only to redirect references.
        target = source;
        if constexpr (!std::is_same_v<Item, bool>) {
            if (!references || !HasReferences()) return;
            for (std::size_t i = 0; i < source.size(); ++i)
                ValueTypeOf<Item>().Copy(&source[i], &target[i], references);
        }
    }
};

template <class Map>
class MapValue final : public ValueType {
public:
    using Key = typename Map::key_type;
    using Item = typename Map::mapped_type;

    MapValue() : ValueType(Kind::Map) {}
    std::string Name() const override { return "map of " + ValueTypeOf<Item>().Name(); }
    const ValueType* Element() const override { return &ValueTypeOf<Item>(); }
    void Write(JsonWriter& json, const void* value) const override {
        BeginObject(json);
        for (const auto& [key, item] : *static_cast<const Map*>(value)) {
            WriteName(json, KeyText(json, ValueTypeOf<Key>(), &key));
            ValueTypeOf<Item>().Write(json, &item);
        }
        EndObject(json);
    }
    void Read(JsonReader& json, void* value) const override {
        // Entries wait here so that the map is untouched until the whole text is read. After null
        // this stays empty and the map is emptied.
        std::vector<std::pair<Key, Item>> read;
        if (!ReadNull(json)) {
            if (!Detail::EnterObject(json)) return;
            std::string name;
            while (Detail::NextMember(json, name)) {
                Key key{};
                // The name "$type" is reserved and never becomes an entry. A name that can't be
                // turned into a key drops its entry, and the value is skipped so that reading can
                // go on.
                if (name == "$type" || !KeyFromText(json, ValueTypeOf<Key>(), name, &key)) {
                    Skip(json);
                    continue;
                }
                // Counts the text of the name as well: with four-byte int keys and items, the name
                // "12" costs 4 + 4 + 2 = 10.
                if (!Charge(json, sizeof(Key) + sizeof(Item) + name.size())) return;
                Item item{};
                ValueTypeOf<Item>().Read(json, &item);
                read.emplace_back(std::move(key), std::move(item));
            }
        }
        if (HasFailed(json)) return;
        auto& map = *static_cast<Map*>(value);
        // A map that can be built from a vector of pairs takes them in one step, and its
        // constructor decides about duplicate keys. Other maps are filled one by one, where the
        // last duplicate wins: {"a":1,"a":2} gives 2.
        if constexpr (std::is_constructible_v<Map, decltype(read)>) {
            map = Map(std::move(read));
        } else {
            map.clear();
            for (auto& [key, item] : read)
                map[std::move(key)] = std::move(item);
        }
    }
    void Copy(const void* from, void* to, const ReferenceMap*) const override {
        *static_cast<Map*>(to) = *static_cast<const Map*>(from);
    }
};

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
    using Target = T;
};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {
    using Target = T;
};
template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {
    using Target = T;
};
// Needs both a key and a mapped type, so a set doesn't count as a map.
template <class T>
concept IsMap = requires {
    typename T::key_type;
    typename T::mapped_type;
};
// The expressions only have to compile and are never run, so list[0] is no access to an empty
// list. Containers without an index, such as std::list and std::set, don't match.
template <class T>
concept IsList = requires(T list) {
    typename T::value_type;
    list.begin();
    list.size();
    list[0];
};

template <class T>
const ValueType& Only() {
    // Made on the first call, which the language guards against several threads at once. It is
    // never deleted, so destructors of static objects can still use it at exit.
    static const T* const type = new T; // lives as long as the program
    return *type;
}

}

// The order of the tests matters, as the first match wins. CustomValue overrides everything else.
// bool is also an integral type and std::string also satisfies IsList, so both come before those
// tests. Maps come before lists because a std::map with int keys has value_type, begin, size and
// an index too. What matches nothing is taken as a described class and needs TypeOf.
template <class T>
const ValueType& ValueTypeOf() {
    if constexpr (requires { typename CustomValue<T>::Type; }) {
        return Detail::Only<typename CustomValue<T>::Type>();
    } else if constexpr (std::is_same_v<T, bool>) {
        return Detail::BoolValue();
    } else if constexpr (std::is_integral_v<T>) {
        // Size and sign are all that matters, so distinct integer types of equal size and sign are
        // described alike; a signed 16-bit type asks for (2, true).
        return Detail::IntegerValue(sizeof(T), std::is_signed_v<T>);
    } else if constexpr (std::is_floating_point_v<T>) {
        return Detail::DecimalValue(sizeof(T));
    } else if constexpr (std::is_same_v<T, std::string>) {
        return Detail::TextValue();
    } else if constexpr (std::is_same_v<T, RawJson>) {
        return Detail::RawJsonValue();
    } else if constexpr (std::is_enum_v<T>) {
        return Detail::Only<Detail::EnumValue<T>>();
    } else if constexpr (Detail::IsRef<T>::value) {
        return Detail::Only<Detail::ReferenceValue<typename Detail::IsRef<T>::Target>>();
    } else if constexpr (Detail::IsShared<T>::value) {
        return Detail::Only<Detail::PointerValue<typename Detail::IsShared<T>::Target>>();
    } else if constexpr (Detail::IsOptional<T>::value) {
        return Detail::Only<Detail::OptionalValue<typename Detail::IsOptional<T>::Target>>();
    } else if constexpr (Detail::IsMap<T>) {
        return Detail::Only<Detail::MapValue<T>>();
    } else if constexpr (Detail::IsList<T>) {
        return Detail::Only<Detail::ListValue<T>>();
    } else {
        return Detail::Only<Detail::ObjectValue<T>>();
    }
}

}
