/*
 * Chooses for each platform where settings and saved games are stored. Init runs the base class's
 * start and then installs the save system, while CreatePersistentStorageHandler builds the store
 * for the settings and hands over its ownership. Standalone and Steam share one encrypted file
 * format; the editor writes plain JSON.
 */
#include "Varnley2/App/PlatformAdapters.h"
#include "TVK/FileSystem/FileSystem.h"
#include "TVK/PersistentStorage/BinarySerializer.h"
#include "TVK/PersistentStorage/FilePersistentStorage.h"
#include "TVK/PersistentStorage/PlayerPrefsPersistentStorage.h"
#include "TVK/PersistentStorage/SaveSystem.h"
#include "TVK/PersistentStorage/Serializers.h"

namespace VRN2 {

using namespace TVK;
using FileSystem::Application::PersistentDataPath;
using SaveData = CustomPersistentStorage::SaveData;

namespace {

/// The file's key comes from the user's id, which may be empty: nothing secret goes into it.
std::unique_ptr<PersistentStorage> EncryptedFile(const std::string& userId) {
    // The serializers wrap one another from the inside out: data is made binary, then packed, then
    // encrypted. Packing has to come before encryption, as encrypted bytes hardly shrink.
    auto packed = std::make_unique<GzipSerializer<SaveData>>(std::make_unique<BinarySerializer>());
    return std::make_unique<FilePersistentStorage>(PersistentDataPath() + "/SaveData.vrn",
        std::make_unique<EncryptSerializer<SaveData>>("VRN2", userId, std::move(packed)));
}

}

void VRN2MobilePlatform::Init() {
    MobilePlatform::Init();
    SaveSystem::Init(std::make_unique<FileSaveSystem>());
}
std::unique_ptr<PersistentStorage> VRN2MobilePlatform::CreatePersistentStorageHandler() {
    return std::make_unique<PlayerPrefsPersistentStorage>();
}

void VRN2EditorPlatform::Init() {
    EditorPlatform::Init();
    SaveSystem::Init(std::make_unique<PlayerPrefsSaveSystem>());
}
std::unique_ptr<PersistentStorage> VRN2EditorPlatform::CreatePersistentStorageHandler() {
    // The name differs from SaveData.vrn, so JSON and encrypted data keep to separate files even
    // in the same folder.
    return std::make_unique<FilePersistentStorage>(
        PersistentDataPath() + "/EditorSaveData.vrn2", std::make_unique<JsonSerializer<SaveData>>());
}

void VRN2StandalonePlatform::Init() {
    // A path of one's own keeps this run away from the player's real store, which a reset would empty.
    if (!HasPersistentPathOverride()) {
        FileSystem::Application::SetPersistentDataPath(
            FileSystem::Path::Combine(Engine::Folders::Data().string(), "Tovrick Game Studio", "Varnley2"));
    }
    // Has to follow the choice of folder: EncryptedFile reads the path once, when the store is
    // made, so a folder set later wouldn't move that file.
    StandalonePlatform::Init();
    SaveSystem::Init(std::make_unique<FileSaveSystem>());
}
std::unique_ptr<PersistentStorage> VRN2StandalonePlatform::CreatePersistentStorageHandler() {
    return EncryptedFile(GetUserId());
}

void VRN2SteamPlatform::Init() {
    SteamPlatform::Init();
    SaveSystem::Init(std::make_unique<FileSaveSystem>());
}
std::unique_ptr<PersistentStorage> VRN2SteamPlatform::CreatePersistentStorageHandler() {
    return EncryptedFile(GetUserId());
}

}
