/*
 * Finds bundles that lie at an offset inside larger files delivered by the store, and opens them
 * there. Both kinds of load share one lookup, which turns the bundle's name into a pack name
 * through the grouping strategy and then asks the pack manager for a path and an offset. Init must
 * run before the first load, since it fetches the manager; until then a lookup comes back empty
 * and the load yields a null bundle.
 */
#include "TVK/ResourceSystem/GoogleAssetPackAssetBundleLoader.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"

namespace TVK {

using Engine::Bundle;
using ResourceSystem::TVKPlugin;

namespace {

constexpr std::string_view Channel = "ResourceSystem.GoogleAssetPackAssetBundleLoader";

}

// Passing false reuses a strategy that the settings have already made.
GoogleAssetPackAssetBundleLoader::GoogleAssetPackAssetBundleLoader(
    ResourceSystemSettings& resourceSystemSettings)
    : GoogleAssetPackAssetBundleLoader(resourceSystemSettings.GetAssetPackGroupingStrategy(false)) {}

GoogleAssetPackAssetBundleLoader::GoogleAssetPackAssetBundleLoader(
    std::shared_ptr<const AssetPackGroupingStrategy> assetPackGroupingStrategy)
    : m_AssetPackGroupingStrategy(std::move(assetPackGroupingStrategy)) {}

void GoogleAssetPackAssetBundleLoader::Init(const std::string& platform) {
    DefaultAssetBundleLoader::Init(platform);
    TVKPlugin::Log(Channel, "Initializing JavaAssetPackManager...");
    // The getter is virtual, and a constructor would not reach a derived class's override, so the
    // manager is fetched here.
    m_AssetPackManager = GetAssetPackManager();
    if (!m_AssetPackManager) TVKPlugin::LogError(Channel, "Couldn't get Google Play AssetPackManager");
}

std::shared_ptr<Bundle> GoogleAssetPackAssetBundleLoader::Load(const std::string& assetBundleName) {
    const auto location = GetBundlePathAndOffset(assetBundleName);
    return location ? Open(location->Path, location->Offset) : nullptr;
}

Engine::Task<std::shared_ptr<Bundle>> GoogleAssetPackAssetBundleLoader::LoadAsync(
    std::string assetBundleName) {
    const auto location = GetBundlePathAndOffset(assetBundleName);
    // A bundle that isn't found gives a finished task holding null, so awaiting it ends as Load
    // does.
    return location ? OpenAsync(location->Path, location->Offset)
                    : Engine::Finished(std::shared_ptr<Bundle>());
}

std::string GoogleAssetPackAssetBundleLoader::GetAssetPackNameForAsset(const std::string& assetName) const {
    // Without a strategy the bundle's own name serves as the pack name, and the lookup goes on
    // after the error.
    if (m_AssetPackGroupingStrategy) return m_AssetPackGroupingStrategy->GetAssetPackGroupForAsset(assetName);
    TVKPlugin::LogError("ResourceSystem.GoogleAssetPackLoader", "Asset pack grouping strategy was null");
    return assetName;
}

std::optional<IAssetPackManager::AssetLocation> GoogleAssetPackAssetBundleLoader::GetBundlePathAndOffset(
    const std::string& assetBundleName) const {
    TVKPlugin::Log(
        "GoogleAssetPackBundleLoader", "Retrieving bundle " + assetBundleName + " via PlayAssetDelivery");
    const std::string pack = GetAssetPackNameForAsset(assetBundleName);
    // A bundle named "ui" is asked for as "assetpack/ui"; the pack's name travels separately.
    const std::string assetPath = "assetpack/" + assetBundleName;
    const auto location = m_AssetPackManager ? m_AssetPackManager->GetAssetLocation(pack, assetPath)
                                             : std::optional<IAssetPackManager::AssetLocation>();
    if (location) {
        TVKPlugin::Log(Channel, "Found bundle at path " + location->Path);
    } else {
        TVKPlugin::LogError(Channel, "JavaAssetPackManager.getPackLocation returned null for " + assetPath);
    }
    return location;
}

}
