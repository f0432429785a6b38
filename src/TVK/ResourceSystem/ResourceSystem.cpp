/*
 * Holds the one installed handler for the whole program and passes calls on to it. Init with a
 * handler must come first, since the forwarding functions go through Handler(), which throws
 * std::logic_error while the pointer is null. The path helper at the end needs no handler.
 */
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "Engine/Core/Text.h"
#include <stdexcept>

namespace TVK::ResourceSystem {

namespace {

std::shared_ptr<ResourceLoadHandler>& Installed() {
    static auto* const handler = new std::shared_ptr<ResourceLoadHandler>; // can't go after the display
    return *handler;
}

}

// A null pointer is accepted and makes IsInitialized false again.
void Init(std::shared_ptr<ResourceLoadHandler> resourceLoadHandler) {
    Installed() = std::move(resourceLoadHandler);
}

bool IsInitialized() {
    return Installed() != nullptr;
}

// The reference does not keep the handler alive: a later Init may destroy the object behind it.
ResourceLoadHandler& Handler() {
    if (!Installed()) throw std::logic_error("ResourceSystem: no handler is installed yet");
    return *Installed();
}

void LoadCollection(const std::string& collection, const std::string& contextTag) {
    Handler().LoadCollection(collection, contextTag);
}
Engine::Task<> LoadCollectionAsync(std::string collection, std::string contextTag) {
    return Handler().LoadCollectionAsync(std::move(collection), std::move(contextTag));
}
Engine::Task<> LoadCollectionsAsync(std::string contextTag, std::vector<std::string> collections) {
    return Handler().LoadCollectionsAsync(std::move(contextTag), std::move(collections));
}

bool IsCollectionLoaded(const std::string& collection) {
    return Handler().IsCollectionLoaded(collection);
}
std::vector<std::string> GetLoadedCollections() {
    return Handler().GetLoadedCollections();
}
std::string GetLoadedCollectionContextTag(const std::string& loadedCollection) {
    return Handler().GetLoadedCollectionContextTag(loadedCollection);
}
bool CollectionIsAvailable(const std::string& collection) {
    return Handler().CollectionIsAvailable(collection);
}

void UnloadCollection(const std::string& collection, bool unloadAllLoadedObjects) {
    Handler().UnloadCollection(collection, unloadAllLoadedObjects);
}
void UnloadAllWithTag(const std::string& contextTag) {
    Handler().UnloadAllWithTag(contextTag);
}

std::string StringUtils::GetPathWithoutExtension(const std::string& path) {
    // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole path is taken as
    // the file name.
    const std::string file = path.substr(path.rfind('/') + 1);
    const std::size_t ending = file.rfind('.');
    // For "ui/icon.png" the file is "icon.png" with its last dot at 4, which gives "ui/icon". Only
    // the last ending goes: "a.tar.gz" becomes "a.tar".
    return ending == std::string::npos ? path : Engine::Text::Replace(path, file, file.substr(0, ending));
}

}
