/*
 * Keeps named numbers and texts in a sorted map, which is read from a JSON file at the first
 * access. Setting and deleting change only the map and mark it; Flush writes the whole map back,
 * and nothing here calls it by itself. All functions share the one store without a lock, so they
 * belong on one thread.
 */
#include "Engine/Device/Preferences.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Folders.h"
#include <cmath>
#include <limits>
#include <map>
#include <variant>

namespace Engine::Preferences {

namespace {

using Value = std::variant<int, float, std::string>;
using Values = std::map<std::string, Value, std::less<>>;

struct Store {
    Values values;
    bool isRead = false;
    bool isChanged = false;
};
Store s_Store;

std::filesystem::path Path() {
    return Folders::Data() / "preferences.json";
}

bool ReadValue(JsonReader& json, Value& value) {
    if (json.Peek() == JsonReader::Token::Text) return json.ReadText(value.emplace<std::string>());

    const auto place = json.Here();
    // JSON has a single kind of number, so its spelling picks the type: 3 becomes an int, 3.0 and
    // 3e2 become floats. The reader then goes back to read the same number properly.
    const bool isDecimal = json.SkipRaw().find_first_of(".eE") != std::string_view::npos;
    json.GoTo(place);
    if (isDecimal) {
        double decimal = 0;
        if (!json.ReadDecimal(decimal)) return false;
        value = static_cast<float>(decimal);
        return true;
    }
    std::int64_t integer = 0;
    if (!json.ReadInteger(integer, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()))
        return false;
    value = static_cast<int>(integer);
    return true;
}

bool ReadAll(JsonReader& json, Values& values) {
    std::string_view name;
    if (!json.EnterObject()) return false;
    while (json.NextMember(name)) {
        const std::string key(name);
        // The entry is made before its value is read, so a failure leaves a partly filled map,
        // which All clears. If a name appears twice, the later value stays.
        if (!ReadValue(json, values[key])) return false;
    }
    // Anything left after the closing brace also counts as damage.
    return !json.HasFailed() && json.AtEnd();
}

Values& All() {
    if (s_Store.isRead) return s_Store.values;
    // Set before the attempt, so that a missing or damaged file is tried once and not at every
    // access.
    s_Store.isRead = true;
    if (const auto text = ReadFile(Path())) {
        JsonReader json(*text);
        if (!ReadAll(json, s_Store.values)) {
            s_Store.values.clear();
            const std::string aside = KeepAside(Path()).string();
            LogError("The preferences are damaged and begin anew; the old file is kept as " + aside + " (" +
                json.Failure() + ")");
        }
    }
    return s_Store.values;
}

template <class T>
T Get(std::string_view key, T otherwise) {
    const Values& all = All();
    const auto found = all.find(key);
    // A value of another type counts as absent and isn't converted: after SetInt with 3, GetFloat
    // on that key answers its fallback.
    const T* const value = found == all.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}

/// One text that isn't sound would make the whole file unreadable.
std::string Sound(std::string_view text) {
    return Text::FromUtf16(Text::ToUtf16(text));
}

void Set(std::string_view key, Value value) {
    // An existing entry is left alone by try_emplace, so the next line can still compare old with
    // new. Setting 5 over 5 marks nothing; 5 over 4, or 5.0 over the int 5, does.
    const auto [place, isNew] = All().try_emplace(Sound(key), value);
    s_Store.isChanged |= isNew || place->second != value;
    place->second = std::move(value);
}

}

int GetInt(std::string_view key, int otherwise) {
    return Get(key, otherwise);
}
float GetFloat(std::string_view key, float otherwise) {
    return Get(key, otherwise);
}
std::string GetText(std::string_view key, std::string_view otherwise) {
    return Get(key, std::string(otherwise));
}

void SetInt(std::string_view key, int value) {
    Set(key, value);
}
void SetFloat(std::string_view key, float value) {
    Set(key, std::isfinite(value) ? value : 0.0f);
} // the file has no word for others
void SetText(std::string_view key, std::string_view value) {
    Set(key, Sound(value));
}

bool Has(std::string_view key) {
    return All().contains(key);
}

void Delete(std::string_view key) {
    if (const auto found = All().find(key); found != All().end()) {
        All().erase(found);
        s_Store.isChanged = true;
    }
}

void DeleteAll() {
    // Looks before clearing, as afterwards the map is always empty. Deleting from an empty store
    // asks for no write.
    s_Store.isChanged |= !All().empty();
    All().clear();
}

bool Flush() {
    if (!s_Store.isChanged) return true;
    JsonWriter json({.indented = true});
    json.BeginObject();
    for (const auto& [key, value] : All()) {
        json.Name(key);
        if (const int* integer = std::get_if<int>(&value)) {
            json.Integer(*integer);
        } else if (const float* decimal = std::get_if<float>(&value)) {
            json.Decimal(*decimal);
        } else {
            json.Text(std::get<std::string>(value));
        }
    }
    json.EndObject();
    const bool isWritten = WriteFile(Path(), json.Take());
    // After a failed write the mark stays, so the next Flush tries again.
    s_Store.isChanged = !isWritten;
    return isWritten;
}

void Reload() {
    // Changes that weren't flushed are lost; the next access reads the file anew.
    s_Store = {};
}

}
