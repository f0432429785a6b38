#pragma once
#include "TVK/ResourceSystem/ResourceLoadHandler.h"
#include "TVK/Utils/TVKPlugin.h"

/// The one door to all assets. It passes every call on to the installed handler, which says more. Without
/// one, every call but the first two throws.
namespace TVK::ResourceSystem {

using TVKPlugin = Detail::LogsToChannels;

/// Replaces the handler before.
void Init(std::shared_ptr<ResourceLoadHandler> resourceLoadHandler);
bool IsInitialized();

ResourceLoadHandler& Handler();

template <class T>
std::shared_ptr<T> Load(
    const std::string& path, const std::string& collection, const std::string& contextTag) {
    return Handler().Load<T>(path, collection, contextTag);
}
template <class T>
Engine::Task<std::shared_ptr<T>> LoadAsync(std::string path, std::string collection, std::string contextTag) {
    return Handler().LoadAsync<T>(std::move(path), std::move(collection), std::move(contextTag));
}
template <class T>
std::vector<std::shared_ptr<T>> LoadAllAtPath(
    const std::string& path, const std::string& collection, const std::string& contextTag) {
    return Handler().LoadAllAtPath<T>(path, collection, contextTag);
}

void LoadCollection(const std::string& collection, const std::string& contextTag);
Engine::Task<> LoadCollectionAsync(std::string collection, std::string contextTag);
/// Here the tag comes first.
Engine::Task<> LoadCollectionsAsync(std::string contextTag, std::vector<std::string> collections);

bool IsCollectionLoaded(const std::string& collection);
std::vector<std::string> GetLoadedCollections();
std::string GetLoadedCollectionContextTag(const std::string& loadedCollection);
bool CollectionIsAvailable(const std::string& collection);

void UnloadCollection(const std::string& collection, bool unloadAllLoadedObjects);
void UnloadAllWithTag(const std::string& contextTag);

namespace StringUtils {

/// Without the ending of its last part. Where that part's whole text stands elsewhere in the path, it loses
/// it there, too.
std::string GetPathWithoutExtension(const std::string& path);

}

}
