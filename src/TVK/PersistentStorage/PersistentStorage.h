#pragma once
#include "Engine/Core/Json.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Signal.h"
#include <algorithm>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace TVK {

/// Settings, flags and small records by key, in the place that the installed handler chooses: one handler a
/// run, installed at the start. Changes are kept for good by `Save`.
///
/// Beside the plain values there is a side store: one JSON object under the key "json_save", of which a copy
/// goes elsewhere at each save.
class PersistentStorage {
public:
    using JsonSave = Engine::OrderedMap<std::string, Engine::RawJson>;

    virtual ~PersistentStorage() = default;

    /// Throws where a handler is installed already.
    static void Init(std::unique_ptr<PersistentStorage> handler);
    static PersistentStorage* Handler();
    /// Lets the handler go: for tests.
    static void Reset();

    static float GetFloat(std::string_view key, float defaultValue = 0);
    static void SetFloat(std::string_view key, float value);
    static std::int32_t GetInt(std::string_view key, std::int32_t defaultValue = 0);
    static void SetInt(std::string_view key, std::int32_t value);
    static std::string GetString(std::string_view key, std::string_view defaultValue = {});
    static void SetString(std::string_view key, std::string_view value);
    static bool HasKey(std::string_view key);
    static void DeleteKey(std::string_view key);
    static void DeleteAll();
    static void Save();

    /// The texts stand joined by "|"; one that holds a "|" comes back as two.
    static void SetStringArray(std::string_view key, const std::vector<std::string>& value);
    static std::vector<std::string> GetStringArray(std::string_view key);
    template <class E>
    static void SetEnumArray(std::string_view key, const std::vector<E>& values) {
        std::vector<std::string> names;
        for (const E value : values)
            names.push_back(Engine::EnumName(value));
        SetStringArray(key, names);
    }
    template <class E>
    static std::vector<E> GetEnumArray(std::string_view key) {
        std::vector<E> values;
        for (const std::string& name : GetStringArray(key))
            values.push_back(static_cast<E>(EnumValue(Engine::EnumOf<E>(), name)));
        return values;
    }

    /// Hears of every save, with the side store as it is.
    static Engine::Signal<const JsonSave&>& ExternalSaveEvent();
    static JsonSave GetJsonSave();
    static void ClearJsonSave() { SaveJson("{}"); }
    static void SaveJson(std::string_view json);

    /// A value of the side store; the default where there is none or it can't be read as a T.
    template <class T>
    static T GetFromJson(std::string_view key, const T& defaultValue) {
        T value{};
        return ReadFromJson(key, Engine::ValueTypeOf<T>(), &value, &defaultValue) ? value : defaultValue;
    }

    /// Changes a value of the side store, and saves. With `listElem` the value is added to the list that
    /// stands there, with `unique` only if it is not in it yet.
    template <class T>
    static JsonSave StoreInJson(
        std::string_view key, const T& value, bool listElem = false, bool unique = true, bool write = true) {
        JsonSave save = GetJsonSave();
        if (listElem) {
            std::vector<T> list;
            std::string failure;
            if (!Engine::FromJson(ListText(save, key), list, &failure))
                throw std::runtime_error("PersistentStorage: " + std::string(key) + ": " + failure);
            if (!unique || std::find(list.begin(), list.end(), value) == list.end()) list.push_back(value);
            StoreJson(save, key, Engine::ToJson(list, Engine::SettingsJson), write);
        } else {
            StoreJson(save, key, Engine::ToJson(value, Engine::SettingsJson), write);
        }
        return save;
    }
    static JsonSave StoreInJson(std::string_view key, const char* value, bool listElem = false,
        bool unique = true, bool write = true) {
        return StoreInJson(key, std::string(value), listElem, unique, write);
    }

protected:
    // What a handler provides.
    virtual void Open() = 0; ///< once it is installed
    virtual float ReadFloat(std::string_view key, float defaultValue) const = 0;
    virtual void WriteFloat(std::string_view key, float value) = 0;
    virtual std::int32_t ReadInt(std::string_view key, std::int32_t defaultValue) const = 0;
    virtual void WriteInt(std::string_view key, std::int32_t value) = 0;
    virtual std::string ReadString(std::string_view key, std::string_view defaultValue) const = 0;
    virtual void WriteString(std::string_view key, std::string_view value) = 0;
    virtual bool Contains(std::string_view key) const = 0;
    virtual void RemoveAll() = 0;
    virtual void Remove(std::string_view key) = 0;
    virtual void Flush() = 0; ///< keeps what changed

private:
    static PersistentStorage& Current();
    static std::int64_t EnumValue(const Engine::EnumInfo& type, const std::string& name);
    static bool ReadFromJson(
        std::string_view key, const Engine::ValueType& type, void* value, const void* defaultValue);
    static std::string ListText(const JsonSave& save, std::string_view key);
    static void StoreJson(JsonSave& save, std::string_view key, std::string json, bool write);
};

}
