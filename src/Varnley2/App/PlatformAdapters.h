#pragma once
#include "TVK/Platform/Adapters.h"

// Where the game keeps settings and saved games on each kind of platform.

namespace VRN2 {

/// In the device's preferences; saved games are files.
class VRN2MobilePlatform : public TVK::MobilePlatform {
protected:
    void Init() override;
    std::unique_ptr<TVK::PersistentStorage> CreatePersistentStorageHandler() override;
};

/// In a readable file; saved games lie in the device's preferences.
class VRN2EditorPlatform : public TVK::EditorPlatform {
protected:
    void Init() override;
    std::unique_ptr<TVK::PersistentStorage> CreatePersistentStorageHandler() override;
};

/// In a signed and encrypted file, below the maker's folder; saved games are files beside it.
class VRN2StandalonePlatform : public TVK::StandalonePlatform {
protected:
    void Init() override;
    std::unique_ptr<TVK::PersistentStorage> CreatePersistentStorageHandler() override;
};

/// The same in a folder for each user of the store.
class VRN2SteamPlatform : public TVK::SteamPlatform {
protected:
    void Init() override;
    std::unique_ptr<TVK::PersistentStorage> CreatePersistentStorageHandler() override;
};

}
