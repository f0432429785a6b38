#pragma once
#include "TVK/ResourceSystem/AssetPackGroupingStrategy.h"
#include "TVK/ResourceSystem/DefaultAssetBundleLoader.h"
#include <optional>

namespace TVK {

class ResourceSystemSettings;

/// The store's service that delivers packs of assets to the device.
class IAssetPackManager {
public:
    struct AssetLocation {
        std::string Path; ///< a file that holds more than this asset
        std::uint64_t Offset = 0;
    };

    virtual ~IAssetPackManager() = default;
    virtual std::optional<AssetLocation> GetAssetLocation(
        const std::string& assetPack, const std::string& assetPath) = 0;
};

/// Bundles inside the packs that the store delivers.
class GoogleAssetPackAssetBundleLoader : public DefaultAssetBundleLoader {
public:
    explicit GoogleAssetPackAssetBundleLoader(ResourceSystemSettings& resourceSystemSettings);
    explicit GoogleAssetPackAssetBundleLoader(
        std::shared_ptr<const AssetPackGroupingStrategy> assetPackGroupingStrategy);

    void Init(const std::string& platform) override;
    std::shared_ptr<Engine::Bundle> Load(const std::string& assetBundleName) override;
    Engine::Task<std::shared_ptr<Engine::Bundle>> LoadAsync(std::string assetBundleName) override;

protected:
    /// None on devices without such a store.
    virtual std::shared_ptr<IAssetPackManager> GetAssetPackManager() { return nullptr; }

private:
    std::string GetAssetPackNameForAsset(const std::string& assetName) const;
    std::optional<IAssetPackManager::AssetLocation> GetBundlePathAndOffset(
        const std::string& assetBundleName) const;

    std::shared_ptr<IAssetPackManager> m_AssetPackManager;
    std::shared_ptr<const AssetPackGroupingStrategy> m_AssetPackGroupingStrategy;
};

}
