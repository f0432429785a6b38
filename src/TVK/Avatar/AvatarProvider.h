#pragma once
#include "Engine/Core/Types.h"
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine {
class Sprite;
class Texture;
}

namespace TVK {

/// Where a player's picture comes from: a set of avatar ids, one of them the current one. A provider travels
/// with its player, in saved games and to other devices.
///
/// Beside those of players there are the registered ones, which show what there is to choose from. They are
/// shared: each search changes their current avatar, so a player never holds one of them.
class AvatarProvider {
public:
    AvatarProvider() = default;
    explicit AvatarProvider(std::string id) : m_Id(std::move(id)) {}
    virtual ~AvatarProvider() = default;

    static void Describe(Engine::TypeBuilder<AvatarProvider>& type) {
        type.Namespace("TVK.Avatar")
            .WrittenField("m_Id", &AvatarProvider::m_Id)
            .WrittenField("m_ExtraData", &AvatarProvider::m_ExtraData);
    }

    static void SetAvailableProviders(std::vector<std::shared_ptr<AvatarProvider>> providers);
    static const std::vector<std::shared_ptr<AvatarProvider>>& GetAvailableProviders();
    /// The first registered provider that offers the avatar, which becomes its current one; or none.
    static std::shared_ptr<AvatarProvider> FindAvatarProviderForAvatar(const std::string& avatarId);

    /// One of the same class with the same avatar, for a player to keep: what would arrive elsewhere.
    std::shared_ptr<AvatarProvider> Copy() const;

    const std::string& AvatarId() const { return m_Id; }
    void Select(std::string id) { m_Id = std::move(id); }
    void SelectRandom();
    bool HasOption(const std::string& id) const;

    /// The picture of an avatar, an Engine::Sprite or an Engine::Texture, or none; that of the current one
    /// for an empty id. Providers share their pictures, so each is loaded once.
    template <class T>
    std::shared_ptr<T> GetImage(const std::string& id, const std::string& contextTag);
    /// Forgets the sprites of all avatars but the current one.
    void ClearUnselected();

    /// Whether the player may choose from this provider in the menus.
    virtual bool IsLocallySelectable() const { return true; }
    virtual std::vector<std::string> GetOptions() const = 0;
    virtual void Init() {}
    virtual void Tick() {} ///< each frame, for the registered ones
    /// Forgets the pictures of all providers.
    virtual void Destroy();

    /// Called when the picture of one of this provider's avatars has changed.
    std::function<void()> OnAvatarUpdatedCallback;

protected:
    virtual std::shared_ptr<Engine::Sprite> LoadSprite(
        const std::string& id, const std::string& contextTag) = 0;
    virtual std::shared_ptr<Engine::Texture> LoadTexture(
        const std::string& id, const std::string& contextTag) = 0;

    /// For a provider whose picture of an avatar has changed. From now on it is asked for it each time,
    /// unless it takes the avatar out of the shared pictures.
    void AvatarUpdated(const std::string& id);
    static void RemoveFromCache(const std::string& id);

    std::string m_Id;
    std::string m_ExtraData; ///< for a provider's own use, such as the address of a picture
};

template <>
std::shared_ptr<Engine::Sprite> AvatarProvider::GetImage(
    const std::string& id, const std::string& contextTag);
template <>
std::shared_ptr<Engine::Texture> AvatarProvider::GetImage(
    const std::string& id, const std::string& contextTag);

}
