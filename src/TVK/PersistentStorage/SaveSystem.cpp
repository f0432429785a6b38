/*
 * Stores saved games through one installed handler: the static calls forward to it, and it writes
 * to files, to the device's preferences or to PersistentStorage. The file handler builds a path
 * from the name on writing and takes a ready path for everything else. The other two derive a key
 * from whichever they get and hold the bytes as Base64 text. A handler has to be installed before
 * a game is saved, loaded, deleted or looked up.
 */
#include "TVK/PersistentStorage/SaveSystem.h"
#include "Engine/Core/Bytes.h"
#include "Engine/Core/Time.h"
#include "Engine/Device/Preferences.h"
#include "TVK/FileSystem/FileSystem.h"
#include "TVK/PersistentStorage/PersistentStorage.h"
#include <stdexcept>

namespace TVK {

namespace {

// Built at the first call, so a use during static initialisation doesn't depend on the order of
// the source files.
std::unique_ptr<SaveSystem>& Installed() {
    static std::unique_ptr<SaveSystem> handler;
    return handler;
}

// Cuts the folders and what follows the last dot: "/data/SaveGames/slot1.vrn" gives "slot1".
// Without a separator, npos + 1 wraps to 0 and the text is taken from its start; without a dot
// nothing is cut at the end.
std::string GetKeyFromFilePath(std::string_view filePath) {
    const std::string_view file = filePath.substr(filePath.find_last_of("/\\") + 1);
    return std::string(file.substr(0, file.rfind('.')));
}

// Damaged text throws, which keeps it apart from a missing game: for that the Read methods return
// nullopt before they get here.
std::string Decoded(const std::string& text) {
    std::optional<std::string> bytes = Engine::FromBase64(text);
    if (!bytes) throw std::runtime_error("The saved game is no Base64");
    return std::move(*bytes);
}

}

void SaveSystem::Init(std::unique_ptr<SaveSystem> handler) {
    // The handler before is destroyed here, before the new one opens. A null handler is accepted
    // and leaves none installed, after which Current throws.
    Installed() = std::move(handler);
    if (Installed()) Installed()->Open();
}

SaveSystem& SaveSystem::Current() {
    if (!Installed()) throw std::logic_error("SaveSystem: no handler is installed yet");
    return *Installed();
}

void SaveSystem::SaveGame(std::string_view serialized, const std::string& filenameWithoutExtension) {
    const Engine::DateTime now = Engine::Time::UtcNow();
    const bool isNamed = !filenameWithoutExtension.empty();
    // The offset is added to the UTC time so that the name shows local time: 12:00 UTC with an
    // offset of two hours ends in "14-00-00".
    Current().Write(serialized,
        isNamed ? filenameWithoutExtension
                : Engine::FormatDate(now + Engine::Time::LocalOffset(now), "yyyy-MM-dd.HH-mm-ss"));
}

std::optional<std::string> SaveSystem::LoadGame(const std::string& filePath) {
    return Current().Read(filePath);
}
void SaveSystem::DeleteGame(const std::string& filePath) {
    Current().Remove(filePath);
}
bool SaveSystem::HasValidAutoSave(const std::string& filePath) {
    return Current().Contains(filePath);
}

void FileSaveSystem::Write(std::string_view serialized, const std::string& name) {
    // Games are saved after every action: not one of them may wait for the disk.
    const std::string path = FileSystem::Application::PersistentDataPath() + "/SaveGames/" + name + ".vrn";
    FileSystem::File::WriteAllBytes(path, serialized, Engine::WriteSafety::Quick);
}
std::optional<std::string> FileSaveSystem::Read(const std::string& filePath) const {
    return FileSystem::File::ReadAllBytes(filePath);
}
void FileSaveSystem::Remove(const std::string& filePath) {
    if (FileSystem::File::Exists(filePath)) FileSystem::File::Delete(filePath);
}
bool FileSaveSystem::Contains(const std::string& filePath) const {
    return FileSystem::File::Exists(filePath);
}

void PlayerPrefsSaveSystem::Write(std::string_view serialized, const std::string& name) {
    // A preference holds text while a serialized game may hold any bytes, hence the Base64.
    Engine::Preferences::SetText(GetKeyFromFilePath(name), Engine::ToBase64(serialized));
    Engine::Preferences::Flush();
}
std::optional<std::string> PlayerPrefsSaveSystem::Read(const std::string& filePath) const {
    if (!Contains(filePath)) return std::nullopt;
    return Decoded(Engine::Preferences::GetText(GetKeyFromFilePath(filePath)));
}
void PlayerPrefsSaveSystem::Remove(const std::string& filePath) {
    Engine::Preferences::Delete(GetKeyFromFilePath(filePath));
}
bool PlayerPrefsSaveSystem::Contains(const std::string& filePath) const {
    return Engine::Preferences::Has(GetKeyFromFilePath(filePath));
}

void PersistentStorageSaveSystem::Write(std::string_view serialized, const std::string& name) {
    // The key lies among those of the settings, so a game must not bear the name of a setting.
    PersistentStorage::SetString(GetKeyFromFilePath(name), Engine::ToBase64(serialized));
    PersistentStorage::Save();
}
std::optional<std::string> PersistentStorageSaveSystem::Read(const std::string& filePath) const {
    if (!Contains(filePath)) return std::nullopt;
    return Decoded(PersistentStorage::GetString(GetKeyFromFilePath(filePath)));
}
void PersistentStorageSaveSystem::Remove(const std::string& filePath) {
    PersistentStorage::DeleteKey(GetKeyFromFilePath(filePath));
}
bool PersistentStorageSaveSystem::Contains(const std::string& filePath) const {
    return PersistentStorage::HasKey(GetKeyFromFilePath(filePath));
}

}
