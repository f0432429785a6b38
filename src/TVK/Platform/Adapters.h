#pragma once
#include "TVK/Platform/Platform.h"

// One adapter for each kind of platform. A program derives its own from them, which chooses where settings
// are kept. Their services are empty until there is a real one behind them.

namespace TVK {

/// What they have in common: nobody is known, nobody can be invited, and starting installs the storage.
class PlainPlatform : public Platform {
public:
    std::string GetUserId() const override { return {}; }
    std::string GetDisplayName() const override { return {}; }
    std::optional<PlatformFriend> GetFriend(const std::string& id) override { return {}; }
    std::vector<std::string> GetFriendIds() const override { return {}; }
    std::shared_ptr<Engine::Sprite> GetAvatar(const std::string& userId) override { return nullptr; }
    void InviteFriend(const std::string& id, const std::string& extra) override {}
    std::string PopGameParameters() override { return {}; }

protected:
    void InitializeSystems(Engine::Object* parent) override {}
    void Init() override;
};

/// Phones and tablets.
class MobilePlatform : public PlainPlatform {};

/// A developer's machine, with friends to try things with.
class EditorPlatform : public PlainPlatform {
public:
    std::optional<PlatformFriend> GetFriend(const std::string& id) override;
    std::vector<std::string> GetFriendIds() const override;
    std::string PopGameParameters() override;
    void DEBUG_SetGameParameters(std::string gameParameters) { m_GameParameters = std::move(gameParameters); }

protected:
    void Init() override;

private:
    std::vector<PlatformFriend> m_TestFriends;
    std::string m_GameParameters;
};

/// A desktop. Its start options: "-persistentPathOverride" with a folder for all stored data, and
/// "-resetPlayerPrefs", which empties the storage.
class StandalonePlatform : public PlainPlatform {
protected:
    void InitializeSystems(Engine::Object* parent) override;
    void Init() override;
    bool HasPersistentPathOverride() const { return m_HasPersistentPathOverride; }

private:
    bool m_ResetPlayerPrefs = false;
    bool m_HasPersistentPathOverride = false;
};

/// A desktop with the Steam store. Each of its users has a folder.
class SteamPlatform : public PlainPlatform {
public:
    std::string GetDisplayName() const override { return "<SteamNameHere>"; }

protected:
    void Init() override;

    bool m_ResetPlayerPrefs = false;
};

/// Whether the Steam client is there to talk to: this program carries no way to do so.
class SteamManager {
public:
    static bool Initialized() { return false; }
};

class SwitchPlatform : public PlainPlatform {
public:
    std::string GetDisplayName() const override { return "<SwitchNameHere>"; }
    std::string GetAvatarUrl(const std::string& userId) const override { return m_ProfilePictureUrl; }
    virtual std::uint64_t GetNintendoApplicationId() const = 0;
    Engine::Routine CacheAvatarUrl() { co_return; }

protected:
    void InitializeSystems(Engine::Object* parent) override = 0;
    void Init() override {}

    std::string m_ProfilePictureUrl;
};

/// A web page. What follows the "?" of its address counts as game parameters.
class WebGLPlatform : public PlainPlatform {
public:
    std::string PopGameParameters() override;

protected:
    void Init() override;
    std::unique_ptr<PersistentStorage> CreatePersistentStorageHandler() override;

private:
    std::string m_LaunchArgs;
};

}
