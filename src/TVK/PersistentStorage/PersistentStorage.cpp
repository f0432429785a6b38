/*
 * Passes static calls for floats, ints and strings on to one installed handler, and builds string
 * arrays and a JSON side store on top of its strings. Init installs and opens the handler and has
 * to come before the accessors, which throw without one. The side store maps keys to JSON and is
 * kept as a single string, so it is saved along with the other values. A value read from it that
 * doesn't fit the wanted type is converted and tried again. Save flushes the handler first and
 * then hands the side store to listeners.
 */
#include "TVK/PersistentStorage/PersistentStorage.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <cxxabi.h>
#include <optional>
#include <stdexcept>

namespace TVK {

namespace {

// An ordinary string key, so SetString under this name replaces the whole side store.
constexpr std::string_view JsonSaveKey = "json_save";

// A static inside a function is made at its first use, so it doesn't depend on the order in which
// other files set up their globals.
std::unique_ptr<PersistentStorage>& Installed() {
    static std::unique_ptr<PersistentStorage> handler;
    return handler;
}

std::string NameOf(const PersistentStorage& handler) {
    // __cxa_demangle allocates with malloc, hence std::free, and gives null on failure, in which
    // case the raw name is used.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(handler).name(), nullptr, nullptr, nullptr), std::free);
    return name ? Engine::Detail::DottedName(name.get()) : typeid(handler).name();
}

std::optional<double> AsNumber(std::string_view text) {
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be a number: "12" passes, while "12px" and an empty text don't.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// A JSON value as text: what stands in a text, "True" or "False", or else the JSON itself.
std::string TextForm(std::string_view json) {
    std::string text;
    // A text that starts with a quote but can't be parsed falls through and is returned as it
    // stands.
    if (json.starts_with('"') && Engine::FromJson(json, text)) return text;
    if (json == "true") return "True";
    if (json == "false") return "False";
    return std::string(json);
}

/// The JSON that the value wants, for a text that stands for one: "5" for 5.0 and True where whole numbers
/// are wanted.
std::string Converted(const std::string& text, const Engine::ValueType& type) {
    using Kind = Engine::ValueType::Kind;
    const bool isTrue = Engine::Text::EqualsIgnoringCase(text, "true");
    const bool isFlag = isTrue || Engine::Text::EqualsIgnoringCase(text, "false");
    const std::optional<double> number = AsNumber(text);
    switch (type.GetKind()) {
    case Kind::Bool:
        // Any number but 0 counts as true, so "0.5" gives "true". Other texts go back unchanged,
        // and it is left to the next read to turn them down.
        return isFlag ? (isTrue ? "true" : "false") : number ? (*number != 0 ? "true" : "false") : text;
    case Kind::Integer:
        if (isFlag) return isTrue ? "1" : "0";
        // Just numbers written with a point or an exponent are rounded: "5.0" gives "5". Plain
        // digits stay as they are, since a double would lose the last digits of long ones, and the
        // limit keeps the result well within what llrint can return.
        return number && text.find_first_of(".eE") != std::string::npos && std::abs(*number) < 1e15
            ? std::to_string(std::llrint(*number))
            : text;
    case Kind::Decimal:
        return isFlag ? (isTrue ? "1" : "0") : text;
    case Kind::Enum:
        // A name has to be quoted to be JSON, while a number already is.
        return number ? text : Engine::ToJson(text, Engine::SettingsJson);
    default:
        return text;
    }
}

}

void PersistentStorage::Init(std::unique_ptr<PersistentStorage> handler) {
    // A second handler is refused and the first stays in place; Reset has to come between them.
    if (Installed()) {
        throw std::runtime_error(
            Engine::Format("Cannot initialise PersistentStorage to {0} - already set to {1}",
                NameOf(*handler), NameOf(*Installed())));
    }
    Installed() = std::move(handler);
    Installed()->Open();
}

// Null before Init and after Reset, where Current throws instead.
PersistentStorage* PersistentStorage::Handler() {
    return Installed().get();
}

// Doesn't flush, so call Save first if the latest values matter. The listeners go as well.
void PersistentStorage::Reset() {
    Installed().reset();
    ExternalSaveEvent().Clear();
}

PersistentStorage& PersistentStorage::Current() {
    if (!Installed()) throw std::logic_error("PersistentStorage: no handler is installed yet");
    return *Installed();
}

float PersistentStorage::GetFloat(std::string_view key, float defaultValue) {
    return Current().ReadFloat(key, defaultValue);
}
void PersistentStorage::SetFloat(std::string_view key, float value) {
    Current().WriteFloat(key, value);
}
std::int32_t PersistentStorage::GetInt(std::string_view key, std::int32_t defaultValue) {
    return Current().ReadInt(key, defaultValue);
}
void PersistentStorage::SetInt(std::string_view key, std::int32_t value) {
    Current().WriteInt(key, value);
}
std::string PersistentStorage::GetString(std::string_view key, std::string_view defaultValue) {
    return Current().ReadString(key, defaultValue);
}
void PersistentStorage::SetString(std::string_view key, std::string_view value) {
    Current().WriteString(key, value);
}
bool PersistentStorage::HasKey(std::string_view key) {
    return Current().Contains(key);
}
void PersistentStorage::DeleteKey(std::string_view key) {
    Current().Remove(key);
}
void PersistentStorage::DeleteAll() {
    // Whether this also saves is up to the handler: CustomPersistentStorage does so here, but not
    // in Remove.
    Current().RemoveAll();
}

void PersistentStorage::Save() {
    Current().Flush();
    // The side store is parsed just when somebody listens.
    if (ExternalSaveEvent().Count() > 0) ExternalSaveEvent().Raise(GetJsonSave());
}

void PersistentStorage::SetStringArray(std::string_view key, const std::vector<std::string>& value) {
    // The list is kept as one string: "a" and "b" become "a|b".
    SetString(key, Engine::Text::Join(value, "|"));
}

std::vector<std::string> PersistentStorage::GetStringArray(std::string_view key) {
    const std::string text = GetString(key);
    // An empty text gives an empty list without going through Split.
    return text.empty() ? std::vector<std::string>() : Engine::Text::Split(text, "|");
}

std::int64_t PersistentStorage::EnumValue(const Engine::EnumInfo& type, const std::string& name) {
    // Names come first; a text that is no name must be a whole number such as "3", which is
    // returned without a check that the enum has it.
    if (const auto value = type.ValueOf(name)) return *value;
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
    if (error != std::errc() || end != name.data() + name.size())
        throw std::invalid_argument("\"" + name + "\" is no " + type.Name());
    return number;
}

Engine::Signal<const PersistentStorage::JsonSave&>& PersistentStorage::ExternalSaveEvent() {
    static Engine::Signal<const JsonSave&> event;
    return event;
}

PersistentStorage::JsonSave PersistentStorage::GetJsonSave() {
    const std::string text = GetString(JsonSaveKey);
    JsonSave save;
    std::string failure;
    if (text.empty() || Engine::FromJson(text, save, &failure)) return save;
    const std::string aside = std::string(JsonSaveKey) + "_unreadable";
    Engine::LogError(
        "PersistentStorage: the side store can't be read and is kept under " + aside + ": " + failure);
    // The unreadable text is copied before the side store is cleared, or it would be lost. A copy
    // set aside earlier under this key is replaced.
    SetString(aside, text);
    ClearJsonSave();
    return save;
}

void PersistentStorage::SaveJson(std::string_view json) {
    SetString(JsonSaveKey, json);
}

// Returns false when the key is missing, null or can't be converted, and leaves it to the caller
// to use the default. The type must describe what value points to, as the pointer is cast without
// a check.
bool PersistentStorage::ReadFromJson(
    std::string_view key, const Engine::ValueType& type, void* value, const void* defaultValue) {
    const JsonSave save = GetJsonSave();
    const auto found = save.find(key);
    if (found == save.end() || found->second.text == "null") return false;
    const std::string text = TextForm(found->second.text);
    // Texts take whatever is stored, so a stored 5 reads as "5" and a stored true as "True".
    if (type.GetKind() == Engine::ValueType::Kind::Text) {
        *static_cast<std::string*>(value) = text;
        return true;
    }
    // A text with JSON in it is read like the JSON itself.
    if (Engine::Detail::ReadValue(type, found->second.text, value) ||
        Engine::Detail::ReadValue(type, Converted(text, type), value))
        return true;
    // The default serves for this message and isn't written to value.
    Engine::LogWarning(Engine::Format("Could not cast {0} to {1}. Returning default value: {2}", text,
        type.Name(), Engine::Detail::ResultText(type, defaultValue)));
    return false;
}

std::string PersistentStorage::ListText(const JsonSave& save, std::string_view key) {
    const auto found = save.find(key);
    // A missing key gives an empty JSON list, so the result can be parsed either way.
    return found != save.end() ? TextForm(found->second.text) : "[]";
}

// Changes one entry of the caller's copy and then stores that whole copy, so entries changed
// elsewhere since it was fetched are replaced. Without write, the change stays with the handler
// until the next Save.
void PersistentStorage::StoreJson(JsonSave& save, std::string_view key, std::string json, bool write) {
    save[std::string(key)] = {std::move(json)};
    SaveJson(Engine::ToJson(save, Engine::SettingsJson));
    if (write) Save();
}

}
