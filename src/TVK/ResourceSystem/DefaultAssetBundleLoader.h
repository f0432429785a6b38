#pragma once
#include "TVK/ResourceSystem/AssetBundleLoader.h"
#include <filesystem>

namespace TVK {

/// Bundles as files of this device, in a folder for each platform.
class DefaultAssetBundleLoader : public AssetBundleLoader {
public:
    /// Without a path, the folders lie in the program's content.
    explicit DefaultAssetBundleLoader(std::filesystem::path assetBundlesBasePath = {});

    std::shared_ptr<Engine::Bundle> Load(const std::string& assetBundleName) override;
    Engine::Task<std::shared_ptr<Engine::Bundle>> LoadAsync(std::string assetBundleName) override;
    bool IsAssetBundleAvailable(const std::string& assetBundleName) const override { return true; }

protected:
    /// None, with an error in the log, where there is no sound bundle at that place.
    static std::shared_ptr<Engine::Bundle> Open(const std::filesystem::path& path, std::uint64_t offset = 0);
    static Engine::Task<std::shared_ptr<Engine::Bundle>> OpenAsync(
        std::filesystem::path path, std::uint64_t offset = 0);

private:
    std::filesystem::path m_AssetBundlesBasePath;
    LoadsInTurn m_Loads;
};

}
