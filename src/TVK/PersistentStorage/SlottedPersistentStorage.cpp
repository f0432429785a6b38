/*
 * Holds the record of one slot in m_SaveData and carries it to and from a text in the device's
 * preferences. SetSlot chooses the key and loads the record; Flush writes the whole record back
 * under that key. SetSlot has to come before the first Flush, since nothing else here sets the
 * key, and it discards changes that were not flushed.
 */
#include "TVK/PersistentStorage/SlottedPersistentStorage.h"
#include "Engine/Core/Bytes.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Preferences.h"

namespace TVK {

namespace {

template <class Map>
std::vector<std::string> KeysOf(const Map& map) {
    std::vector<std::string> keys;
    for (const auto& entry : map)
        keys.push_back(entry.first);
    return keys;
}

// Finds a free key, so that no earlier backup is overwritten: "abc_slot_2backup", then
// "abc_slot_2backup2", then "abc_slot_2backup3".
std::string BackupOf(const std::string& key) {
    std::string backup = key + "backup";
    for (int number = 2; Engine::Preferences::Has(backup); ++number)
        backup = key + "backup" + std::to_string(number);
    return backup;
}

}

// Only names the slot; m_SaveData stays as it is, and loading is left to the override.
void SlottedPersistentStorage::SetSlot(int slot, std::string_view playerId) {
    m_SaveSlot = Engine::Text::Part(playerId, 0, MAX_LEN) + "_slot_" + std::to_string(slot);
}

void SlottedPersistentStorage::DeleteSlot() {
    m_SaveData = {};
    Flush();
}

std::vector<std::string> SlottedPersistentStorage::GetIntKeys() const {
    return KeysOf(m_SaveData.Ints);
}
std::vector<std::string> SlottedPersistentStorage::GetFloatKeys() const {
    return KeysOf(m_SaveData.Floats);
}
std::vector<std::string> SlottedPersistentStorage::GetStringKeys() const {
    return KeysOf(m_SaveData.Strings);
}

void PlayerPrefsSlottedPersistentStorage::SetSlot(int slot, std::string_view playerId) {
    SlottedPersistentStorage::SetSlot(slot, playerId);
    m_SaveData = {}; // nothing of the slot before may end up in this one
    const std::string text = Engine::Preferences::GetText(m_SaveSlot);
    // A slot without text is a new one and starts with the empty record.
    if (text.empty()) return;
    try {
        const auto bytes = Engine::FromBase64(text);
        if (!bytes) throw std::runtime_error("it is no Base64");
        m_SaveData = m_Serializer->Deserialize(*bytes);
    } catch (const std::exception& failure) {
        const std::string backup = BackupOf(m_SaveSlot);
        Engine::LogError("The save slot " + m_SaveSlot + " can't be read and is kept under " + backup + ": " +
            failure.what());
        // The next Flush overwrites the slot's own key, so the unreadable text has to be copied
        // first. m_SaveData is still empty here, as it is assigned only once Deserialize succeeds.
        Engine::Preferences::SetText(backup, text);
    }
}

void PlayerPrefsSlottedPersistentStorage::Flush() {
    Engine::Preferences::SetText(m_SaveSlot, Engine::ToBase64(m_Serializer->Serialize(m_SaveData)));
    Engine::Preferences::Flush();
}

}
