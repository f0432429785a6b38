#pragma once
#include "TVK/ResourceSystem/AssetType.h"
#include <memory>
#include <string>
#include <vector>

namespace TVK {

/// Where the resource system gets its assets from. Made by std::make_shared: what still loads keeps its
/// handler.
///
/// Assets are grouped into collections. Each is filed under a context tag, which names the part of the
/// program that needs it, so that all of a part can be let go at once. An empty text stands for no tag.
class ResourceLoadHandler : public std::enable_shared_from_this<ResourceLoadHandler> {
public:
    virtual ~ResourceLoadHandler() = default;

    /// The asset at the path, or none. The type may also be that of a component: then it is the one on the
    /// object template at the path, which is there to be copied.
    template <class T>
    std::shared_ptr<T> Load(
        const std::string& path, const std::string& collection, const std::string& contextTag) {
        return std::static_pointer_cast<T>(LoadAsset(AssetType::Of<T>(), path, collection, contextTag));
    }
    template <class T>
    Engine::Task<std::shared_ptr<T>> LoadAsync(
        std::string path, std::string collection, std::string contextTag) {
        return As<T>(LoadAssetAsync(
            AssetType::Of<T>(), std::move(path), std::move(collection), std::move(contextTag)));
    }
    template <class T>
    std::vector<std::shared_ptr<T>> LoadAllAtPath(
        const std::string& path, const std::string& collection, const std::string& contextTag) {
        std::vector<std::shared_ptr<T>> assets;
        for (const auto& asset : LoadAssetsAtPath(AssetType::Of<T>(), path, collection, contextTag))
            assets.push_back(std::static_pointer_cast<T>(asset));
        return assets;
    }

    virtual void LoadCollection(const std::string& collection, const std::string& contextTag) = 0;
    virtual Engine::Task<> LoadCollectionAsync(std::string collection, std::string contextTag) = 0;
    /// All at once; done when the last one is, and failed where one has failed.
    Engine::Task<> LoadCollectionsAsync(std::string contextTag, std::vector<std::string> collections);

    virtual bool IsCollectionLoaded(const std::string& collection) const = 0;
    virtual std::vector<std::string> GetLoadedCollections() const = 0;
    virtual std::string GetLoadedCollectionContextTag(const std::string& loadedCollection) const = 0;
    /// Whether it could be loaded on this device at all.
    virtual bool CollectionIsAvailable(const std::string& collection) const = 0;

    virtual void UnloadAllWithTag(const std::string& contextTag) = 0;
    virtual void UnloadCollection(const std::string& collection, bool unloadAllLoadedObjects) = 0;

protected:
    using Asset = AssetType::Asset;

    virtual Asset LoadAsset(const AssetType& type, const std::string& path, const std::string& collection,
        const std::string& contextTag) = 0;
    virtual Engine::Task<Asset> LoadAssetAsync(
        const AssetType& type, std::string path, std::string collection, std::string contextTag) = 0;
    virtual std::vector<Asset> LoadAssetsAtPath(const AssetType& type, const std::string& path,
        const std::string& collection, const std::string& contextTag) = 0;

private:
    template <class T>
    static Engine::Task<std::shared_ptr<T>> As(Engine::Task<Asset> loading) {
        co_return std::static_pointer_cast<T>(co_await loading);
    }
};

}
