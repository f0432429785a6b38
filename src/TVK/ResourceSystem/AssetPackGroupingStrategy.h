#pragma once
#include "Engine/Core/Types.h"
#include <string>

namespace TVK {

/// Says which of the store's asset packs holds a bundle. The settings choose one by its class name.
class AssetPackGroupingStrategy {
public:
    virtual ~AssetPackGroupingStrategy() = default;
    virtual std::string GetAssetPackGroupForAsset(const std::string& assetName) const = 0;

    static void Describe(Engine::TypeBuilder<AssetPackGroupingStrategy>& type) {
        type.Module("TVK.ResourceSystem");
    }
};

class OneAssetPackPerAssetBundleAssetPackGroupingStrategy final : public AssetPackGroupingStrategy {
public:
    static void Describe(Engine::TypeBuilder<OneAssetPackPerAssetBundleAssetPackGroupingStrategy>& type) {
        type.Base<AssetPackGroupingStrategy>().Module("TVK.ResourceSystem");
    }

    std::string GetAssetPackGroupForAsset(const std::string& assetName) const override { return assetName; }
};

/// The bundle "world_cl_textures" lies in the pack "world".
class UnderscoresSplitGroupingAssetPackGroupingStrategy final : public AssetPackGroupingStrategy {
public:
    static void Describe(Engine::TypeBuilder<UnderscoresSplitGroupingAssetPackGroupingStrategy>& type) {
        type.Base<AssetPackGroupingStrategy>().Module("TVK.ResourceSystem");
    }

    std::string GetAssetPackGroupForAsset(const std::string& assetName) const override {
        return assetName.substr(0, assetName.find('_'));
    }
};

}
