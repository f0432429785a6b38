/*
 * Opens bundles from files at base path, platform and bundle name, and turns a BundleError into a
 * log entry and a null result. Async loads of one name run one after another through m_Loads,
 * while Load opens its file at once without waiting for them. Init has to come first, or the
 * platform's folder is missing from the path.
 */
#include "TVK/ResourceSystem/DefaultAssetBundleLoader.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"

namespace TVK {

using Engine::Bundle;

DefaultAssetBundleLoader::DefaultAssetBundleLoader(std::filesystem::path assetBundlesBasePath)
    : m_AssetBundlesBasePath(
          assetBundlesBasePath.empty() ? Engine::Folders::Content() : std::move(assetBundlesBasePath)) {}

std::shared_ptr<Bundle> DefaultAssetBundleLoader::Load(const std::string& assetBundleName) {
    return Open(m_AssetBundlesBasePath / m_Platform / assetBundleName);
}

Engine::Task<std::shared_ptr<Bundle>> DefaultAssetBundleLoader::LoadAsync(std::string assetBundleName) {
    // The path is built now and captured by value, because the load may start only after earlier
    // ones of this name have ended.
    return m_Loads.Run(assetBundleName,
        [path = m_AssetBundlesBasePath / m_Platform / assetBundleName] { return OpenAsync(path); });
}

std::shared_ptr<Bundle> DefaultAssetBundleLoader::Open(
    const std::filesystem::path& path, std::uint64_t offset) {
    try {
        return Bundle::Open(path, offset);
    } catch (const Engine::BundleError& failure) {
        Engine::LogError(failure.what());
        return nullptr;
    }
}

Engine::Task<std::shared_ptr<Bundle>> DefaultAssetBundleLoader::OpenAsync(
    std::filesystem::path path, std::uint64_t offset) {
    try {
        co_return co_await Bundle::OpenAsync(path, offset);
    } catch (const Engine::BundleError& failure) {
        Engine::LogError(failure.what());
        co_return nullptr;
    }
}

}
