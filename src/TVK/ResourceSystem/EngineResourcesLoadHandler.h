#pragma once
#include "Engine/Core/OrderedMap.h"
#include "TVK/ResourceSystem/ResourceLoadHandler.h"
#include <filesystem>
#include <map>

namespace TVK {

/// The base of handlers that need no bundles: it only notes which collections were asked for, and for whom.
class CollectionMockResourceLoadHandler : public ResourceLoadHandler {
public:
    void LoadCollection(const std::string& collection, const std::string& contextTag) override;
    Engine::Task<> LoadCollectionAsync(std::string collection, std::string contextTag) override;
    bool IsCollectionLoaded(const std::string& collection) const override;
    std::vector<std::string> GetLoadedCollections() const override;
    std::string GetLoadedCollectionContextTag(const std::string& loadedCollection) const override;
    void UnloadAllWithTag(const std::string& contextTag) override;
    void UnloadCollection(const std::string& collection, bool unloadAllLoadedObjects) override;

protected:
    void MarkCollectionLoaded(
        const std::string& collection, const std::string& contextTag, bool overwriteContextTag);

private:
    Engine::OrderedMap<std::string, std::string> m_LoadedCollections; ///< with their tags
};

/// Loads from the content folder as it stands, by path.
class EngineResourcesLoadHandler : public CollectionMockResourceLoadHandler {
public:
    bool CollectionIsAvailable(const std::string& collection) const override { return true; }

protected:
    Asset LoadAsset(const AssetType& type, const std::string& path, const std::string& collection,
        const std::string& contextTag) override;
    Engine::Task<Asset> LoadAssetAsync(
        const AssetType& type, std::string path, std::string collection, std::string contextTag) override;
    std::vector<Asset> LoadAssetsAtPath(const AssetType& type, const std::string& path,
        const std::string& collection, const std::string& contextTag) override;

private:
    using Key = std::pair<std::type_index, std::string>;

    Asset LoadFile(const AssetType& type, const std::filesystem::path& file);
    Asset LoadFileAs(std::type_index type, const std::filesystem::path& file);
    Engine::Task<Asset> LoadFileAsLater(std::type_index type, std::filesystem::path file);
    Asset Keep(const Key& key, const Engine::AssetLoaders::Loader& loader, Asset decoded);

    std::map<Key, std::weak_ptr<void>> m_Loaded; ///< loading again gives the same object while it is in use
};

}
