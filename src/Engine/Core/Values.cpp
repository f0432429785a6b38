/*
 * Turns values into JSON and back, one description for each kind of value, together with the steps
 * that lists, keys, pointers and arguments are built from. Objects are passed on to their
 * TypeInfo, whose fields lead back to value types, so nested data is handled by recursion. Several
 * readers follow one pattern: they note the place, read, and return to that place before they
 * refuse what doesn't fit. Where content is read, some problems are only reported and reading goes
 * on; elsewhere the same problems make the reader fail.
 */
#include "Engine/Core/Values.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Math.h"
#include "Engine/Core/Types.h"
#include <algorithm>
#include <charconv>
#include <limits>
#include <stdexcept>

namespace Engine::Detail {

namespace {

/// About something that was read already: people hear of it and the rest counts; others are refused.
void Complain(JsonReader& json, const std::string& problem) {
    json.IsContent() ? json.Report(problem) : json.Fail(problem);
}

// Copies by plain assignment and leaves the reference map aside, because these values hold no
// references.
template <class T>
class Plain : public ValueType {
public:
    using ValueType::ValueType;
    void Copy(const void* from, void* to, const ReferenceMap*) const override {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
};

class BoolType final : public Plain<bool> {
public:
    BoolType() : Plain(Kind::Bool) {}
    std::string Name() const override { return "true or false"; }
    void Write(JsonWriter& json, const void* value) const override {
        json.Bool(*static_cast<const bool*>(value));
    }
    void Read(JsonReader& json, void* value) const override { json.ReadBool(*static_cast<bool*>(value)); }
};

class TextType final : public Plain<std::string> {
public:
    TextType() : Plain(Kind::Text) {}
    std::string Name() const override { return "text"; }
    bool IsNone(const void* value) const override { return static_cast<const std::string*>(value)->empty(); }
    void Write(JsonWriter& json, const void* value) const override {
        json.Text(*static_cast<const std::string*>(value));
    }
    void Read(JsonReader& json, void* value) const override {
        auto& text = *static_cast<std::string*>(value);
        if (json.ReadNull()) return text.clear();
        // Read into a text of its own first, so a failed read leaves the old value in place.
        std::string read;
        if (json.ReadText(read)) text = std::move(read);
    }
};

class RawJsonType final : public Plain<RawJson> {
public:
    RawJsonType() : Plain(Kind::Special) {}
    std::string Name() const override { return "anything"; }
    bool IsNone(const void* value) const override { return static_cast<const RawJson*>(value)->text.empty(); }
    void Write(JsonWriter& json, const void* value) const override {
        const auto& raw = *static_cast<const RawJson*>(value);
        // An empty text is no JSON value, so null stands in and the document stays well formed.
        if (raw.text.empty()) return json.Null();
        json.Raw(raw.text);
    }
    void Read(JsonReader& json, void* value) const override {
        const std::string_view raw = json.SkipRaw();
        // The length is charged before anything is copied; if that is turned down, the old text
        // stays.
        if (json.Charge(raw.size())) static_cast<RawJson*>(value)->text = raw;
    }
};

template <class T>
class IntegerType final : public Plain<T> {
public:
    IntegerType() : Plain<T>(ValueType::Kind::Integer) {}
    std::string Name() const override { return "whole number"; }
    void Write(JsonWriter& json, const void* value) const override {
        if constexpr (std::is_signed_v<T>) {
            json.Integer(*static_cast<const T*>(value));
        } else {
            json.Unsigned(*static_cast<const T*>(value));
        }
    }
    void Read(JsonReader& json, void* value) const override {
        if (json.ReadNull()) {
            *static_cast<T*>(value) = 0;
        } else if constexpr (std::is_same_v<T, std::uint64_t>) {
            // Values above the largest signed 64-bit number don't fit the way that the other
            // integers take, so this type is read by itself.
            json.ReadUnsigned(*static_cast<T*>(value));
        } else {
            std::int64_t read;
            // The limits of T go along because the cast alone would cut a number down: 300 would
            // become 44 in an unsigned byte.
            if (json.ReadInteger(read, std::numeric_limits<T>::min(), std::numeric_limits<T>::max())) {
                *static_cast<T*>(value) = static_cast<T>(read);
            }
        }
    }
};

template <class T>
class DecimalType final : public Plain<T> {
public:
    DecimalType() : Plain<T>(ValueType::Kind::Decimal) {}
    std::string Name() const override { return "number"; }
    void Write(JsonWriter& json, const void* value) const override {
        json.Decimal(*static_cast<const T*>(value));
    }
    void Read(JsonReader& json, void* value) const override {
        double read = 0;
        if (json.ReadNull()) {
            *static_cast<T*>(value) = 0;
            return;
        }
        const JsonReader::Place place = json.Here();
        if (!json.ReadDecimal(read)) return;
        // The largest float is about 3.40282347e38, and its short form 3.4028235e38 lies a
        // hundred-millionth part above that. The margin lets it in, and the clamp below brings it
        // back to the largest float, as a cast from beyond the range would not be defined.
        constexpr double most = std::numeric_limits<T>::max();
        if (std::abs(read) >
            most * (1 + 2e-8)) { // the largest float is written with fewer digits, and so a hair larger
            json.GoTo(place);
            return json.Refuse("the number is out of range");
        }
        *static_cast<T*>(value) = static_cast<T>(std::clamp(read, -most, most));
    }
};

}

const ValueType& BoolValue() {
    return Only<BoolType>();
}
const ValueType& TextValue() {
    return Only<TextType>();
}
const ValueType& RawJsonValue() {
    return Only<RawJsonType>();
}

// Chosen by width and sign, so C++ types that differ only in name, such as long and long long
// where both have 8 bytes, share one description. Any size but 1, 2 and 4 is taken as 8 bytes.
const ValueType& IntegerValue(std::size_t size, bool isSigned) {
    switch (size) {
    case 1:
        return isSigned ? Only<IntegerType<std::int8_t>>() : Only<IntegerType<std::uint8_t>>();
    case 2:
        return isSigned ? Only<IntegerType<std::int16_t>>() : Only<IntegerType<std::uint16_t>>();
    case 4:
        return isSigned ? Only<IntegerType<std::int32_t>>() : Only<IntegerType<std::uint32_t>>();
    default:
        return isSigned ? Only<IntegerType<std::int64_t>>() : Only<IntegerType<std::uint64_t>>();
    }
}

const ValueType& DecimalValue(std::size_t size) {
    return size == 4 ? Only<DecimalType<float>>() : Only<DecimalType<double>>();
}

void WriteEnum(const EnumInfo& info, JsonWriter& json, std::int64_t value) {
    if (json.Profile().enumerationNames) {
        json.Text(info.NameOf(value));
    } else {
        json.Integer(value);
    }
}

bool ReadEnum(
    const EnumInfo& info, JsonReader& json, std::int64_t& value, std::int64_t lowest, std::int64_t highest) {
    // Whatever is no text is read as the number itself, within the limits given.
    if (json.Peek() != JsonReader::Token::Text) return json.ReadInteger(value, lowest, highest);
    const JsonReader::Place place = json.Here();
    std::string name;
    if (!json.ReadText(name)) return false;
    if (const auto found = info.ValueOf(name, true)) {
        value = *found;
        return true;
    }
    // A value that had no name when it was written stands there as its number.
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), value);
    // The number has to fill the whole text: with "12a" the reading stops at the a, and the text
    // is not accepted.
    if (error == std::errc() && end == name.data() + name.size() && value >= lowest && value <= highest)
        return true;
    // Back in front of the text, so that the problem is told at its place. Content then has to
    // skip the value, since the reader stands before it again.
    json.GoTo(place);
    if (json.IsContent()) {
        json.ReportUnknown(info.Name(), name, info.Names());
        json.Skip();
    } else {
        json.Fail("there is no " + info.Name() + " \"" + name + "\"");
    }
    return false;
}

void WriteObject(const TypeInfo& type, JsonWriter& json, const void* object, bool withType) {
    json.BeginObject();
    // The class comes before the members, where ReadTypeName finds it without searching the
    // object.
    if (withType && json.Profile().typeNames != JsonProfile::TypeNames::None) {
        json.Name("$type");
        json.Text(type.TypeText());
    }
    type.WriteMembers(json, object);
    json.EndObject();
}

void ReadObject(const TypeInfo& type, JsonReader& json, void* object) {
    // Null leaves the object with the values it had.
    if (json.ReadNull() || !json.EnterObject()) return;
    type.ReadMembers(json, object);
}

// Copies the described fields, inherited ones included; members without a description keep what
// the target had. Both objects must be of this very class, as the offsets count from its start.
void CopyObject(const TypeInfo& type, const void* from, void* to, const ReferenceMap* references) {
    for (const FieldInfo& field : type.Fields())
        field.Type().Copy(field.In(from), field.In(to), references);
}

bool ObjectHasReferences(const TypeInfo& type) {
    for (const FieldInfo& field : type.Fields()) {
        if (field.Type().HasReferences()) return true;
    }
    return false;
}

const std::string& ObjectName(const TypeInfo& type) {
    return type.FullName();
}

// The object is looked up by the type handed in, so that type and the address have to belong to
// the same class: the offsets of its fields are added to the address. An undescribed class throws
// before anything of the object is written.
void WritePointer(JsonWriter& json, const std::type_info& type, const void* object) {
    const TypeInfo* info = Types::Find(type);
    if (!info) throw std::logic_error(std::string("A class was never described: ") + type.name());
    WriteObject(*info, json, object, true);
}

namespace {

/// Reads the class's name where the object says it. The reader stands behind the opening brace before, and at
/// a member that is still to be read afterwards.
bool ReadTypeName(const TypeInfo& expected, JsonReader& json, std::string& name) {
    const JsonReader::Place members = json.Here();
    std::string_view member;
    if (!json.NextMember(member)) {
        // There is no member, either because the object is empty or because reading failed. An
        // empty one is fine and leaves the name empty; going back lets ReadMembers come upon the
        // end itself.
        json.GoTo(members);
        return !json.HasFailed();
    }
    // In the usual order the name is used up here, and ReadMembers goes on with the member behind
    // it.
    if (member == "$type") return json.ReadText(name);
    // Somebody wrote the name further back. Only a class with others below it needs to look for it.
    if (expected.HasDerived()) {
        // The name of the first member has been taken already, so its value must be passed before
        // the next name can be asked for.
        do {
            if (member == "$type") {
                json.ReadText(name);
                break;
            }
            json.Skip();
        } while (json.NextMember(member));
    }
    // The members that were passed over still have to be read. ReadMembers then meets "$type"
    // again and skips it, as it does with names that begin with a dollar sign and belong to no
    // field.
    json.GoTo(members);
    return !json.HasFailed();
}

}

// Makes the object that the data names and fills it. Afterwards `owner` holds the whole object and
// `object` points to its part of the expected class, which may lie at another address. Null
// answers true and touches neither, so a caller that wants none there hands them in empty.
bool ReadPointer(const TypeInfo& expected, JsonReader& json, std::shared_ptr<void>& owner, void*& object) {
    if (json.ReadNull()) return true;
    const JsonReader::Place start = json.Here();
    if (!json.EnterObject()) return false;
    std::string name;
    if (!ReadTypeName(expected, json, name)) {
        // The reader may stand in the middle of the object, so it returns to the start and passes
        // the object as a whole.
        json.GoTo(start);
        json.Skip();
        return false;
    }

    // An object without a name is taken as the expected class. A name has to belong to a
    // registered class that is or derives from the expected one and can be made; a simple name
    // shared by several classes finds none.
    const TypeInfo* type = name.empty() ? &expected : Types::Find(name);
    if (!type || !type->Is(expected) || type->IsAbstract()) {
        json.GoTo(start);
        json.Refuse(name.empty() ? "the object does not say its class"
                                 : "\"" + name + "\" is no class that can stand here");
        return false;
    }
    // Charged before the object is made, because two characters of text, "{}", are enough to ask
    // for a large one.
    if (!json.Charge(type->Size())) return false;
    owner = type->MakeShared();
    object = type->CastTo(expected, owner.get());
    // The fields count from the start of the very class that was made, so this takes the owner's
    // pointer and not the one cast to the expected class.
    type->ReadMembers(json, owner.get());
    return !json.HasFailed();
}

Tracked* ReadReference(JsonReader& json, bool (*fits)(Tracked&), std::string_view wanted) {
    const JsonReader::Place place = json.Here();
    std::string text;
    if (!json.ReadText(text)) return nullptr;
    Tracked* target = json.references ? json.references->Resolve(json, text, fits, wanted) : nullptr;
    // With a resolver its answer stands, also when it is null. Only a reader without one refuses
    // the reference here.
    if (target || json.references) return target;
    json.GoTo(place);
    json.Refuse("only templates and scenes hold references");
    return nullptr;
}

// Enters a list in either form, [1, 2] or {"$type": ..., "$values": [1, 2]}. A bare list doesn't
// touch `wrapped`, so the caller starts it as false and hands it to LeaveList after the last
// element.
bool EnterList(JsonReader& json, bool& wrapped) {
    if (json.Peek() != JsonReader::Token::Object) return json.EnterList();
    // With type names a list is an object that holds its values.
    if (!json.EnterObject()) return false;
    std::string_view name;
    while (json.NextMember(name)) {
        // Set once the inner list is entered: from then on the object around it is still open and
        // has to be left, too.
        if (name == "$values") return wrapped = json.EnterList();
        json.Skip();
    }
    json.Fail("a list was expected");
    return false;
}

// The elements of a wrapped list end at the bracket. This reads on to the closing brace, since
// otherwise the next member would be looked for inside the wrapper. A bare list needs nothing
// more.
void LeaveList(JsonReader& json, bool wrapped) {
    std::string_view name;
    while (wrapped && json.NextMember(name))
        json.Skip();
}

void BeginList(JsonWriter& json, const ValueType& element) {
    if (json.Profile().typeNames == JsonProfile::TypeNames::ObjectsAndLists) {
        json.BeginObject();
        json.Name("$type");
        // A list of objects is named after their class, as in "VRN2.Data.Import.Job[]"; elements
        // without a class give the name of their type, so texts give "text[]".
        json.Text((element.Class() ? element.Class()->FullName() : element.Name()) + "[]");
        json.Name("$values");
    }
    json.BeginList();
}

void EndList(JsonWriter& json) {
    json.EndList();
    // Decided by the same profile as in BeginList, so the two must be called as a pair on the same
    // writer.
    if (json.Profile().typeNames == JsonProfile::TypeNames::ObjectsAndLists) json.EndObject();
}

// For this and the small functions below, a caller needs only the declarations of the reader and
// the writer, not their headers.
bool Charge(JsonReader& json, std::size_t bytes) {
    return json.Charge(bytes);
}
bool NextElement(JsonReader& json) {
    return json.NextElement();
}
bool EnterObject(JsonReader& json) {
    return json.EnterObject();
}

bool NextMember(JsonReader& json, std::string& name) {
    std::string_view view;
    if (!json.NextMember(view)) return false;
    // The copy keeps the name for the caller while the reader goes on to the value.
    name = view;
    return true;
}

bool ReadNull(JsonReader& json) {
    return json.ReadNull();
}
void BeginObject(JsonWriter& json) {
    json.BeginObject();
}
void EndObject(JsonWriter& json) {
    json.EndObject();
}
void WriteName(JsonWriter& json, std::string_view name) {
    json.Name(name);
}
void WriteNull(JsonWriter& json) {
    json.Null();
}
void Skip(JsonReader& json) {
    json.Skip();
}
bool HasFailed(const JsonReader& json) {
    return json.HasFailed();
}

// Member names in JSON are texts, so a key of another type is written by itself and loses its
// quotes: the number 5 gives 5, and an enumeration value written as "Red" gives Red. The profile
// is the writer's own, so keys take the same form as values.
std::string KeyText(JsonWriter& json, const ValueType& type, const void* key) {
    if (type.GetKind() == ValueType::Kind::Text) return *static_cast<const std::string*>(key);
    JsonWriter writer(json.Profile());
    type.Write(writer, key);
    std::string text = writer.Take();
    return text.starts_with('"') ? text.substr(1, text.size() - 2) : text;
}

bool KeyFromText(JsonReader& json, const ValueType& type, const std::string& text, void* key) {
    if (type.GetKind() == ValueType::Kind::Text) {
        *static_cast<std::string*>(key) = text;
        return true;
    }
    // The way back from KeyText: what begins with a digit or a minus is read as a number, and the
    // rest gets its quotes again, so 12 stays 12 and Red becomes "Red".
    const bool number = !text.empty() && (text[0] == '-' || (text[0] >= '0' && text[0] <= '9'));
    const std::string value = number ? text : '"' + text + '"';
    if (ReadValue(type, value, key)) return true;
    Complain(json, "\"" + text + "\" is no " + type.Name());
    return false;
}

bool ReadValue(const ValueType& type, std::string_view json, void* value) {
    JsonReader reader(json);
    type.Read(reader, value);
    // Text left over counts as a failure, so "12 34" is no whole number although 12 could be read.
    // The value counts only where the answer is true.
    return !reader.HasFailed() && reader.AtEnd();
}

void ReadArgument(
    const ValueType& type, const std::vector<std::string>& texts, std::size_t index, void* value) {
    const std::string text = index < texts.size() ? texts[index] : std::string();
    // Taken as it was typed, without quotes and without any meaning for backslashes.
    if (type.GetKind() == ValueType::Kind::Text) {
        *static_cast<std::string*>(value) = text;
        return;
    }
    // People type the bare name of an enumeration value, and ReadEnum wants names as JSON texts. A
    // typed 3 becomes "3", which it also takes as a number.
    const bool quoted = type.GetKind() == ValueType::Kind::Enum;
    const std::string json = quoted ? '"' + text + '"' : text;
    if (!ReadValue(type, json, value)) {
        throw std::invalid_argument(
            "argument " + std::to_string(index + 1) + ": \"" + text + "\" is no " + type.Name());
    }
}

// A text is answered without quotes, and enumerations by name, since the result is shown rather
// than read back.
std::string ResultText(const ValueType& type, const void* value) {
    if (type.GetKind() == ValueType::Kind::Text) return *static_cast<const std::string*>(value);
    JsonWriter writer(JsonProfile{.enumerationNames = true});
    type.Write(writer, value);
    return writer.Take();
}

// The value is taken as m_Count floats that stand next to each other in memory, here as in Read
// and Copy.
void NumbersValue::Write(JsonWriter& json, const void* value) const {
    json.BeginList();
    for (int i = 0; i < m_Count; ++i)
        json.Decimal(static_cast<const float*>(value)[i]);
    json.EndList();
}

void NumbersValue::Read(JsonReader& json, void* value) const {
    auto* numbers = static_cast<float*>(value);
    if (m_IsColor && json.Peek() == JsonReader::Token::Text) {
        const JsonReader::Place place = json.Here();
        std::string text;
        if (!json.ReadText(text)) return;
        std::uint32_t code = 0;
        const char* end = text.data() + text.size();
        // The reading starts behind the # and has to reach the end, so "#FF88GG" is refused.
        const bool right = (text.size() == 7 || text.size() == 9) && text[0] == '#' &&
            std::from_chars(text.data() + 1, end, code, 16).ptr == end;
        if (!right) {
            json.GoTo(place);
            return json.Refuse("a colour such as \"#FF8800\" was expected");
        }
        // Six digits carry no opacity, so full opacity is added at the low end: 0xFF8800 becomes
        // 0xFF8800FF.
        if (text.size() == 7) code = (code << 8) | 0xFF;
        // Takes the bytes from the highest down: 0xFF8800FF gives 1, 136 / 255 or about 0.533, 0
        // and 1. It fills four floats whatever m_Count says, so a colour must have room for four.
        for (int i = 0; i < 4; ++i)
            numbers[i] = static_cast<float>((code >> (24 - 8 * i)) & 0xFF) / 255.0f;
        return;
    }
    if (!json.EnterList()) return;
    int count = 0;
    while (json.NextElement()) {
        // There is room for m_Count numbers only. Further ones are skipped but still counted, so
        // the check at the end notices them.
        if (count < m_Count) {
            DecimalValue(sizeof(float)).Read(json, &numbers[count]);
        } else {
            json.Skip();
        }
        ++count;
    }
    // A colour may come with three numbers, and its fourth then keeps the value it had. The list
    // has been read to its end by now, so content keeps the numbers that were there and only hears
    // of the wrong count.
    if (count != m_Count && !(m_IsColor && count == 3)) Complain(json, m_Name + " were expected");
}

void NumbersValue::Copy(const void* from, void* to, const ReferenceMap*) const {
    std::copy_n(static_cast<const float*>(from), m_Count, static_cast<float*>(to));
}

void DateValue::Write(JsonWriter& json, const void* value) const {
    json.Text(ToIso8601(*static_cast<const DateTime*>(value)));
}

void DateValue::Read(JsonReader& json, void* value) const {
    // Null leaves the moment as it was, unlike numbers, which become 0.
    if (json.ReadNull()) return;
    const JsonReader::Place place = json.Here();
    std::string text;
    if (!json.ReadText(text)) return;
    if (const auto moment = ParseIso8601(text)) {
        *static_cast<DateTime*>(value) = *moment;
        return;
    }
    // Goes back in front of the text, so that the refusal is about the value itself and not about
    // what follows it.
    json.GoTo(place);
    json.Refuse("a moment such as \"2024-05-17T12:30:00Z\" was expected");
}

void DateValue::Copy(const void* from, void* to, const ReferenceMap*) const {
    *static_cast<DateTime*>(to) = *static_cast<const DateTime*>(from);
}

}
