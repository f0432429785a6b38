#pragma once
#include "Engine/Core/Routine.h"
#include "Engine/Core/Signal.h"
#include "TVK/Platform/PlatformTypes.h"
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine {
class Object;
}

namespace TVK {

class Achievements;
class PersistentStorage;

/// The device, store or console that the program runs on: who the player is, who the friends are, what is
/// allowed, where settings are kept. There is one at a time, made before everything that asks it. What a
/// platform doesn't offer has a neutral answer here: nobody is blocked, nothing is forbidden, nothing
/// happens.
class Platform {
public:
    enum class EFilterTextContext { Unknown, GameContent, Chat, Name };

    /// A user of any platform; the fields of the others are empty.
    struct UserPlatformIdentifier {
        std::uint64_t xboxSeriesId = 0;
        std::uint64_t nintendoSwitchId = 0;
        std::uint64_t sonyPs4Id = 0;
        std::string username;
        std::uint64_t sonyPs5Id = 0;
    };

    using Call = std::function<void()>;
    using Answer = std::function<void(bool)>;
    using Friends = std::vector<std::optional<PlatformFriend>>;
    using Identifiers = std::vector<UserPlatformIdentifier>;

    /// Makes the platform the current one, then starts it. Objects that it needs stand below the parent.
    template <class T>
    static void Init(Engine::Object* parent) {
        Start(std::make_unique<T>(), parent);
    }
    /// None before Init.
    static Platform* Get();
    /// The current platform as a T, or none.
    template <class T>
    static T* Get() {
        return dynamic_cast<T*>(Get());
    }
    /// Lets the platform go: for tests.
    static void Reset();

    virtual ~Platform() = default;

    // The player.
    virtual std::string GetUserId() const = 0;
    virtual std::string GetDisplayName() const = 0;
    virtual bool HasPassedPlatformAgeCheck() const { return true; }
    virtual bool IsAgeRestricted() const { return false; }
    virtual std::vector<std::shared_ptr<Achievements>> GetAchievementHandlers() { return {}; }

    // Others.
    virtual std::optional<PlatformFriend> GetFriend(const std::string& id) = 0;
    virtual std::vector<std::string> GetFriendIds() const = 0;
    /// All friends, in the order of their ids; an empty place for one of whom nothing is known.
    virtual void GetPlatformFriends(std::function<void(Friends)> onSuccess, Call onError);
    /// The user's picture; none while there is none, which OnNewAvatarAvailable may change.
    virtual std::shared_ptr<Engine::Sprite> GetAvatar(const std::string& userId) = 0;
    virtual std::string GetAvatarUrl(const std::string& userId) const { return {}; }
    virtual void MetPlayer(const std::string& playerPlatform, const std::string& playerAccountId) {}
    virtual void DisplayPlatformUserProfile(const UserPlatformIdentifier& identifier, Answer onResult);

    // Blocked ones.
    virtual void CheckUsersForBlock(
        const Identifiers& usersToCheck, std::function<void(Identifiers)> blockedUsers);
    virtual void CheckSingleUserForBlock(const UserPlatformIdentifier& userToCheck, Answer userIsBlocked);
    virtual void GetPlatformBlocklist(std::function<void(Identifiers)> onSuccess, Call onError);
    virtual void NativeBlockedUserCheck(
        const std::vector<std::string>& userIds, Answer atLeastOneUserIsBlocked);

    // Invitations.
    virtual void InviteFriend(const std::string& id, const std::string& extra) = 0;
    virtual void InviteFriendImmediately(const std::string& id, const std::string& extra) {
        InviteFriend(id, extra);
    }
    /// What the program was started or invited with since the last call; empty for nothing.
    virtual std::string PopGameParameters() = 0;
    virtual void ShowNativeTextInvite(const std::string& textInviteMessage) {}

    // Playing online.
    virtual bool IsInternetAvailable() const;
    virtual bool CrossplayEnabled() const { return true; }
    virtual Engine::Routine TryEnableCrossPlay(Answer onResult);
    /// Called about once a second while several people play online.
    virtual void NotifyRealtimeMultiplayerUsage() {}
    virtual void JoinNativeFriendLobby(const std::string& platformSessionId, int playerCount, int maxPlayers,
        std::function<void(const std::string&)> onSuccess, Call onError) {}
    virtual void CreateNativeFriendLobby(const std::string& roomCode, int maxPlayers,
        std::function<void(const std::string&)> onSuccess, Call onError) {}
    virtual void CreateNativeFriendLobby(const std::string& roomCode, int maxPlayers,
        std::function<void(const std::string&)> onSuccess, Call onError,
        const std::vector<LocalisedText>& localisedTexts) {}
    virtual void ExitNativeFriendLobby() {}
    virtual void LockNativeFriendLobby(int playerCount, int maxPlayers) {}
    virtual void UnlockNativeFriendLobby(int playerCount, int maxPlayers) {}
    virtual bool HasPendingNativeLobbyEvents() const { return false; }

    // The rest.
    virtual void ProfanityFilterAsync(const std::string& input, EFilterTextContext context,
        const std::string& sourcePlayerId, std::function<void(const std::string&)> resultCallback);
    virtual Engine::Routine AllowedToReceiveNotifications(Answer allowed);
    virtual void DisplayNativeUserDialog(const std::string& message) {}
    virtual void Tick(float dt) {}

    Engine::Signal<const std::string&> OnDisplayNameUpdated;
    Engine::Signal<const std::string&> OnNewAvatarAvailable; ///< with the avatar's name

protected:
    // Starting, in this order: the command line is read in the first, storage installed in the second.
    virtual void InitializeSystems(Engine::Object* parent) = 0;
    virtual void Init() = 0;
    virtual std::unique_ptr<PersistentStorage> CreatePersistentStorageHandler() = 0;

    virtual void UserSignedOut() {}
    virtual void UserSignedIn() {}

private:
    static void Start(std::unique_ptr<Platform> platform, Engine::Object* parent);
};

}
