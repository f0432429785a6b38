#pragma once
#include "TVK/ResourceSystem/AssetBundleLoader.h"
#include <cstdint>
#include <filesystem>

namespace TVK {

/// Downloads bundles, once for each version: this device keeps them. They can only be loaded asynchronously.
/// What comes out of them is of classes that the program knows, as with any other bundle.
class WebAssetBundleLoader : public AssetBundleLoader {
public:
    static constexpr std::size_t MaxBundleSize = 256u << 20; ///< bytes

    explicit WebAssetBundleLoader(
        std::string assetBundleSuffix = ".bundle", std::uint32_t assetBundleVersion = 1);
    /// Without a base address, the bundles lie in the program's content.
    WebAssetBundleLoader(std::string assetBundleBaseUrl, std::string assetBundleSuffix,
        std::uint32_t assetBundleVersion, std::size_t maxBundleSize = MaxBundleSize);

    void Init(const std::string& platform) override;
    std::shared_ptr<Engine::Bundle> Load(const std::string& assetBundleName) override { return nullptr; }
    /// Fails where the download does.
    Engine::Task<std::shared_ptr<Engine::Bundle>> LoadAsync(std::string assetBundleName) override;
    bool IsAssetBundleAvailable(const std::string& assetBundleName) const override { return true; }

private:
    std::string m_AssetBundleBaseUrl;
    std::string m_AssetBundleSuffix;
    std::uint32_t m_AssetBundleVersion;
    std::size_t m_MaxBundleSize;
    LoadsInTurn m_Loads;
};

}
