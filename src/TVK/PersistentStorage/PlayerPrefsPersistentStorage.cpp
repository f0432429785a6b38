/*
 * Passes each storage operation straight to the matching call of the device's preferences, with
 * key, value and default unchanged. The class holds no state of its own, so opening has nothing to
 * load. Everything else that uses the same preferences shares its keys.
 */
#include "TVK/PersistentStorage/PlayerPrefsPersistentStorage.h"
#include "Engine/Device/Preferences.h"

namespace TVK {

namespace Preferences = Engine::Preferences;

float PlayerPrefsPersistentStorage::ReadFloat(std::string_view key, float defaultValue) const {
    return Preferences::GetFloat(key, defaultValue);
}
void PlayerPrefsPersistentStorage::WriteFloat(std::string_view key, float value) {
    Preferences::SetFloat(key, value);
}
std::int32_t PlayerPrefsPersistentStorage::ReadInt(std::string_view key, std::int32_t defaultValue) const {
    return Preferences::GetInt(key, defaultValue);
}
void PlayerPrefsPersistentStorage::WriteInt(std::string_view key, std::int32_t value) {
    Preferences::SetInt(key, value);
}
std::string PlayerPrefsPersistentStorage::ReadString(
    std::string_view key, std::string_view defaultValue) const {
    return Preferences::GetText(key, defaultValue);
}
void PlayerPrefsPersistentStorage::WriteString(std::string_view key, std::string_view value) {
    Preferences::SetText(key, value);
}
bool PlayerPrefsPersistentStorage::Contains(std::string_view key) const {
    return Preferences::Has(key);
}
// Reaches beyond the settings: the games of PlayerPrefsSaveSystem and the slots of
// PlayerPrefsSlottedPersistentStorage lie in the same preferences and go too.
void PlayerPrefsPersistentStorage::RemoveAll() {
    Preferences::DeleteAll();
}
void PlayerPrefsPersistentStorage::Remove(std::string_view key) {
    Preferences::Delete(key);
}
void PlayerPrefsPersistentStorage::Flush() {
    Preferences::Flush();
}

}
