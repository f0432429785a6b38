/*
 * Answers reads and writes from three maps in memory, one for each kind of value. Setting or
 * removing a key changes just the record, which is stored when a subclass flushes it, so a save
 * has to follow. RemoveAll is the exception and saves at once.
 */
#include "TVK/PersistentStorage/CustomPersistentStorage.h"

namespace TVK {

namespace {

// The default has a type of its own because strings pass a string_view, which becomes a
// std::string when the key is missing.
template <class T, class Default>
T Get(const Engine::OrderedMap<std::string, T>& data, std::string_view key, Default defaultValue) {
    const auto found = data.find(key);
    return found != data.end() ? found->second : T(defaultValue);
}

}

void CustomPersistentStorage::SaveData::Describe(Engine::TypeBuilder<SaveData>& type) {
    // Matches SaveDataClass, the name that the binary stream carries.
    type.Name("TVK.Storage.CustomPersistentStorage+SaveData").Module("TVK.PersistentStorage");
    type.WrittenField("Ints", &SaveData::Ints)
        .WrittenField("Floats", &SaveData::Floats)
        .WrittenField("Strings", &SaveData::Strings);
}

float CustomPersistentStorage::ReadFloat(std::string_view key, float defaultValue) const {
    return Get(m_SaveData.Floats, key, defaultValue);
}
void CustomPersistentStorage::WriteFloat(std::string_view key, float value) {
    m_SaveData.Floats[std::string(key)] = value;
}
std::int32_t CustomPersistentStorage::ReadInt(std::string_view key, std::int32_t defaultValue) const {
    return Get(m_SaveData.Ints, key, defaultValue);
}
void CustomPersistentStorage::WriteInt(std::string_view key, std::int32_t value) {
    m_SaveData.Ints[std::string(key)] = value;
}
std::string CustomPersistentStorage::ReadString(std::string_view key, std::string_view defaultValue) const {
    return Get(m_SaveData.Strings, key, defaultValue);
}
void CustomPersistentStorage::WriteString(std::string_view key, std::string_view value) {
    m_SaveData.Strings[std::string(key)] = value;
}

bool CustomPersistentStorage::Contains(std::string_view key) const {
    return m_SaveData.Ints.contains(key) || m_SaveData.Floats.contains(key) ||
        m_SaveData.Strings.contains(key);
}

void CustomPersistentStorage::RemoveAll() {
    m_SaveData = {};
    // Goes through the base class, so listeners to the external save event hear of it too.
    Save();
}

void CustomPersistentStorage::Remove(std::string_view key) {
    m_SaveData.Ints.erase(key);
    m_SaveData.Floats.erase(key);
    m_SaveData.Strings.erase(key);
}

}
