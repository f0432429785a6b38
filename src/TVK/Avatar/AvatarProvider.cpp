/*
 * Keeps the registered providers and the pictures that all providers share. A search by avatar id
 * leaves the matching registered provider selected, and Copy makes a separate one from it.
 * GetImage looks in a process-wide cache by id and calls the subclass's loader only when no
 * picture is there; the clearing methods and AvatarUpdated decide how long pictures stay.
 */
#include "TVK/Avatar/AvatarProvider.h"
#include "Engine/Core/Random.h"
#include "Engine/Render/Sprite.h"
#include <algorithm>
#include <map>
#include <stdexcept>

namespace TVK {

namespace {

/// By avatar id. An empty picture is one that changed: it stays so.
template <class T>
using Cache = std::map<std::string, std::shared_ptr<T>>;

struct State {
    std::vector<std::shared_ptr<AvatarProvider>> availableProviders;
    Cache<Engine::Sprite> cachedSprites;
    Cache<Engine::Texture> cachedTextures;
};

State& The() {
    static auto* const state = new State; // never freed: pictures can't go after the display
    return *state;
}

template <class T, class Load>
std::shared_ptr<T> Cached(Cache<T>& cache, const std::string& id, const Load& load) {
    // An emptied entry fails this test, and emplace below leaves an existing key alone, so such an
    // id is loaded on each request until its entry is erased. A load that gives null isn't stored
    // either.
    if (const auto found = cache.find(id); found != cache.end() && found->second) return found->second;
    std::shared_ptr<T> image = load();
    if (image) cache.emplace(id, image);
    return image;
}

template <class T>
void Empty(Cache<T>& cache, const std::string& id) {
    // An id without an entry gets none here, so its next load is cached as usual.
    if (const auto found = cache.find(id); found != cache.end()) found->second = nullptr;
}

}

void AvatarProvider::SetAvailableProviders(std::vector<std::shared_ptr<AvatarProvider>> providers) {
    The().availableProviders = std::move(providers);
}

const std::vector<std::shared_ptr<AvatarProvider>>& AvatarProvider::GetAvailableProviders() {
    return The().availableProviders;
}

std::shared_ptr<AvatarProvider> AvatarProvider::FindAvatarProviderForAvatar(const std::string& avatarId) {
    for (const auto& provider : GetAvailableProviders()) {
        if (!provider->HasOption(avatarId)) continue;
        provider->Select(avatarId);
        return provider;
    }
    return nullptr;
}

std::shared_ptr<AvatarProvider> AvatarProvider::Copy() const {
    // The runtime class is looked up, so a subclass is copied as itself. Only the two base fields
    // are carried over; the callback and a subclass's own fields keep what construction gave them.
    const Engine::TypeInfo* const type = Engine::Types::Find(typeid(*this));
    const std::shared_ptr<void> made = type ? type->MakeShared() : nullptr;
    if (!made) throw std::logic_error("There is no description of the avatar provider's class");
    auto* const copy =
        static_cast<AvatarProvider*>(type->CastTo(Engine::TypeOf<AvatarProvider>(), made.get()));
    copy->m_Id = m_Id;
    copy->m_ExtraData = m_ExtraData;
    // The result shares ownership with `made` but points to the base part, which may lie at
    // another address.
    return {made, copy};
}

void AvatarProvider::SelectRandom() {
    const std::vector<std::string> options = GetOptions();
    if (options.empty()) return;
    Select(options[static_cast<std::size_t>(Engine::Random::Range(0, static_cast<int>(options.size())))]);
}

bool AvatarProvider::HasOption(const std::string& id) const {
    const std::vector<std::string> options = GetOptions();
    return std::find(options.begin(), options.end(), id) != options.end();
}

template <>
std::shared_ptr<Engine::Sprite> AvatarProvider::GetImage(
    const std::string& id, const std::string& contextTag) {
    const std::string& wanted = id.empty() ? m_Id : id;
    // The tag isn't part of the key: a picture cached under one tag is returned for others too.
    return Cached(The().cachedSprites, wanted, [&] { return LoadSprite(wanted, contextTag); });
}

template <>
std::shared_ptr<Engine::Texture> AvatarProvider::GetImage(
    const std::string& id, const std::string& contextTag) {
    const std::string& wanted = id.empty() ? m_Id : id;
    return Cached(The().cachedTextures, wanted, [&] { return LoadTexture(wanted, contextTag); });
}

void AvatarProvider::ClearUnselected() {
    auto& sprites = The().cachedSprites;
    const auto current = sprites.find(m_Id);
    // This second owner keeps the current sprite alive through the clear.
    const std::shared_ptr<Engine::Sprite> kept = current != sprites.end() ? current->second : nullptr;
    sprites.clear();
    if (kept && !m_Id.empty()) sprites.emplace(m_Id, kept);
}

void AvatarProvider::Destroy() {
    The().cachedSprites.clear();
    The().cachedTextures.clear();
}

void AvatarProvider::AvatarUpdated(const std::string& id) {
    // Both caches are emptied before the callback, so a listener that asks for the picture at once
    // gets a new load.
    Empty(The().cachedSprites, id);
    Empty(The().cachedTextures, id);
    if (OnAvatarUpdatedCallback) OnAvatarUpdatedCallback();
}

void AvatarProvider::RemoveFromCache(const std::string& id) {
    The().cachedSprites.erase(id);
    The().cachedTextures.erase(id);
}

}
