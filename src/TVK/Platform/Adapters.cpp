/*
 * Starts the kinds of platform, chiefly by installing the storage that
 * CreatePersistentStorageHandler makes. Where start options count, InitializeSystems has to run
 * before Init, which acts on what it found. A changed data path is set before the storage is
 * installed, so a handler that looks it up on opening gets the final folder.
 */
#include "TVK/Platform/Adapters.h"
#include "Engine/Device/Device.h"
#include "Engine/Device/Options.h"
#include "TVK/FileSystem/FileSystem.h"
#include "TVK/PersistentStorage/PlayerPrefsPersistentStorage.h"
#include <algorithm>

namespace TVK {

void PlainPlatform::Init() {
    // PersistentStorage::Init throws where a handler is installed already, so a second start fails
    // here.
    PersistentStorage::Init(CreatePersistentStorageHandler());
}

void EditorPlatform::Init() {
    PlainPlatform::Init();
    for (int i = 0; i < 10; ++i) {
        // Ids count from 0 and names from 1: "editor_friend_0" is "Editor Friend 1". The flag is
        // true for the first four.
        m_TestFriends.push_back({Engine::Format("editor_friend_{0}", i),
            Engine::Format("Editor Friend {0}", i + 1), nullptr, i < 4, {}});
    }
}

std::optional<PlatformFriend> EditorPlatform::GetFriend(const std::string& id) {
    const auto found = std::find_if(m_TestFriends.begin(), m_TestFriends.end(),
        [&](const PlatformFriend& candidate) { return candidate.Id == id; });
    return found != m_TestFriends.end() ? std::optional(*found) : std::nullopt;
}

std::vector<std::string> EditorPlatform::GetFriendIds() const {
    std::vector<std::string> ids;
    for (const PlatformFriend& each : m_TestFriends)
        ids.push_back(each.Id);
    return ids;
}

std::string EditorPlatform::PopGameParameters() {
    // Hands the parameters out once; the next call gets an empty string unless new ones were set.
    return std::exchange(m_GameParameters, {});
}

void StandalonePlatform::InitializeSystems(Engine::Object*) {
    const std::vector<std::string>& arguments = Engine::Options::All();
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        // As the last argument the option has no folder and is ignored. Given twice, the later
        // folder wins.
        if (arguments[i] == "-persistentPathOverride" && i + 1 < arguments.size()) {
            FileSystem::Application::SetPersistentDataPath(arguments[i + 1]);
            m_HasPersistentPathOverride = true;
        }
        if (arguments[i] == "-resetPlayerPrefs") m_ResetPlayerPrefs = true;
    }
}

void StandalonePlatform::Init() {
    PlainPlatform::Init();
    // Must follow the installation above, as it empties the storage through the installed handler.
    if (m_ResetPlayerPrefs) PersistentStorage::DeleteAll();
}

void SteamPlatform::Init() {
    const std::string folder = FileSystem::Application::PersistentDataPath() + "/" + GetUserId();
    FileSystem::Application::SetPersistentDataPath(folder);
    if (!FileSystem::Directory::Exists(folder)) FileSystem::Directory::CreateDirectory(folder);
    PlainPlatform::Init();
    if (m_ResetPlayerPrefs) PersistentStorage::DeleteAll();
}

void WebGLPlatform::Init() {
    PlainPlatform::Init();
    const std::string address = Engine::Device::Links().LaunchAddress();
    // The fragment goes first, so a "?" behind the "#" doesn't count: "page?room=5#top" becomes
    // "page?room=5" and then "room=5". Without a "#", find gives npos and the whole address is
    // kept.
    const std::string page = address.substr(0, address.find('#'));
    const std::size_t query = page.find('?');
    if (query != std::string::npos) m_LaunchArgs = Engine::Text::Replace(page.substr(query), "?", "");
}

std::unique_ptr<PersistentStorage> WebGLPlatform::CreatePersistentStorageHandler() {
    return std::make_unique<PlayerPrefsPersistentStorage>();
}

std::string WebGLPlatform::PopGameParameters() {
    return std::exchange(m_LaunchArgs, {});
}

}
