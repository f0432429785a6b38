#pragma once
#include "Engine/Core/OrderedMap.h"
#include "TVK/ResourceSystem/AssetBundleLoader.h"
#include "TVK/ResourceSystem/ResourceLoadHandler.h"

namespace TVK {

/// Collections are asset bundles. Loading an asset opens its bundle; bundles that this one needs are for the
/// caller to load.
class AssetBundleResourceLoadHandler : public ResourceLoadHandler {
public:
    /// `parseManifest` reads the platform's own bundle, which lists all others. `overwriteContextTags` lets
    /// the latest load's tag own a collection; else the first one's does.
    AssetBundleResourceLoadHandler(std::string platform, std::unique_ptr<AssetBundleLoader> assetBundleLoader,
        bool parseManifest, bool overwriteContextTags);

    void LoadCollection(const std::string& collection, const std::string& contextTag) override;
    Engine::Task<> LoadCollectionAsync(std::string collection, std::string contextTag) override;
    bool IsCollectionLoaded(const std::string& collection) const override;
    std::vector<std::string> GetLoadedCollections() const override;
    std::string GetLoadedCollectionContextTag(const std::string& loadedCollection) const override;
    bool CollectionIsAvailable(const std::string& collection) const override;
    void UnloadAllWithTag(const std::string& contextTag) override;
    void UnloadCollection(const std::string& collection, bool unloadAllLoadedObjects) override;

    const std::string& Manifest() const { return m_Manifest; }

protected:
    Asset LoadAsset(const AssetType& type, const std::string& path, const std::string& collection,
        const std::string& contextTag) override;
    Engine::Task<Asset> LoadAssetAsync(
        const AssetType& type, std::string path, std::string collection, std::string contextTag) override;
    /// Every asset of the type in the whole bundle, whatever the path.
    std::vector<Asset> LoadAssetsAtPath(const AssetType& type, const std::string& path,
        const std::string& collection, const std::string& contextTag) override;

private:
    struct AssetBundleData {
        std::shared_ptr<Engine::Bundle> Bundle;
        std::string ContextTag;
        std::vector<std::string> searchNames; ///< of its assets, as searches compare them
    };

    AssetBundleData* Find(const std::string& collection);
    void Record(
        const std::string& collection, const std::string& contextTag, std::shared_ptr<Engine::Bundle> bundle);
    /// The full name of the first asset that ends like the search, or an empty text with a warning.
    static std::string FindAssetInBundle(
        AssetBundleData& data, const std::string& collection, const std::string& search);
    void ReadManifest();

    Engine::OrderedMap<std::string, AssetBundleData> m_LoadedBundles;
    std::string m_Platform;
    std::string m_Manifest;
    std::unique_ptr<AssetBundleLoader> m_AssetBundleLoader;
    bool m_OverwriteContextTags;
};

}
