#pragma once
#include "Engine/Device/Device.h"
#include "TVK/ResourceSystem/AssetBundleResourceLoadHandler.h"
#include "TVK/ResourceSystem/AssetPackGroupingStrategy.h"

namespace TVK {

/// How a developer's machine would load assets.
enum class EResourceLoadMethod { AssetBundles, AssetDatabaseWithAssetBundleVerification, AssetDatabase };

/// The folder that holds a platform's bundles.
struct SRuntimeBundlePlatform {
    Engine::DevicePlatform Platform = Engine::DevicePlatform::Linux;
    std::string AssetBundleCollectionName;

    static void Describe(Engine::TypeBuilder<SRuntimeBundlePlatform>& type);
};

/// Where the program's assets lie on which device.
class ResourceSystemSettings {
public:
    static void Describe(Engine::TypeBuilder<ResourceSystemSettings>& type);

    const std::string& ResourcesDirectory() const { return m_ResourcesDirectory; }
    bool ShowMissingBundleTagErrorIndicators() const { return m_ShowMissingBundleTagErrorIndicators; }

    /// Throws for a platform that is not listed; with `canBeNull` it only warns and answers an empty text.
    std::string GetAssetBundleCollectionName(Engine::DevicePlatform runtimePlatform, bool canBeNull) const;

    /// The handler for this device. Without a loader, the bundles lie in the program's content.
    std::shared_ptr<ResourceLoadHandler> GetDefaultAssetBundleResourceLoadHandler(
        std::unique_ptr<AssetBundleLoader> assetBundleLoaderOverride, bool overwriteContextTags) const;

    /// None where the settings name none that exists.
    std::shared_ptr<const AssetPackGroupingStrategy> GetAssetPackGroupingStrategy(bool forceUpdate);

private:
    std::string m_ResourcesDirectory = "Resource/";
    EResourceLoadMethod m_EditorResourceLoadMethod =
        EResourceLoadMethod::AssetDatabaseWithAssetBundleVerification;
    bool m_ShowMissingBundleTagErrorIndicators = true;
    std::vector<SRuntimeBundlePlatform> m_RuntimeBundlePlatforms{
        {Engine::DevicePlatform::Windows, "pc"},
        {Engine::DevicePlatform::Android, "android"},
        {Engine::DevicePlatform::IOS, "ios"},
        {Engine::DevicePlatform::Switch, "switch"},
        {Engine::DevicePlatform::PS4, "ps4"},
        {Engine::DevicePlatform::PS5, "ps5"},
        {Engine::DevicePlatform::XboxSeries, "xsx"},
        {Engine::DevicePlatform::XboxOne, "xbo"},
        {Engine::DevicePlatform::WebGL, "webgl"},
        {Engine::DevicePlatform::Linux, "linux"},
    };
    std::vector<std::string> m_ProjectScriptAssemblyNames{"TVK.ResourceSystem"};
    std::string m_AssetPackGroupingStrategyType;
    std::shared_ptr<const AssetPackGroupingStrategy> m_AssetPackGroupingStrategy; ///< once made
};

}
