/*
 * Describes the settings' fields to the type system and turns their values into a folder name for
 * a platform, a bundle handler and a grouping strategy. The handler is made anew on each call with
 * the folder name of the current device's platform. The strategy is instead looked up by name
 * among the registered types and then kept for later calls.
 */
#include "TVK/ResourceSystem/ResourceSystemSettings.h"
#include "Engine/Core/Enum.h"
#include "TVK/ResourceSystem/DefaultAssetBundleLoader.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include <stdexcept>

namespace TVK {

void SRuntimeBundlePlatform::Describe(Engine::TypeBuilder<SRuntimeBundlePlatform>& type) {
    type.Namespace("TVK.ResourceSystem");
    type.WrittenField("Platform", &SRuntimeBundlePlatform::Platform);
    type.WrittenField("AssetBundleCollectionName", &SRuntimeBundlePlatform::AssetBundleCollectionName);
}

// The field names are plain texts, so renaming a C++ member does not change the name that is
// written.
void ResourceSystemSettings::Describe(Engine::TypeBuilder<ResourceSystemSettings>& type) {
    using Settings = ResourceSystemSettings;
    type.Namespace("TVK.ResourceSystem");
    type.WrittenField("m_ResourcesDirectory", &Settings::m_ResourcesDirectory);
    type.WrittenField("m_EditorResourceLoadMethod", &Settings::m_EditorResourceLoadMethod);
    type.WrittenField(
        "m_ShowMissingBundleTagErrorIndicators", &Settings::m_ShowMissingBundleTagErrorIndicators);
    type.WrittenField("m_RuntimeBundlePlatforms", &Settings::m_RuntimeBundlePlatforms);
    type.WrittenField("m_ProjectScriptAssemblyNames", &Settings::m_ProjectScriptAssemblyNames);
    type.WrittenField("m_AssetPackGroupingStrategyType", &Settings::m_AssetPackGroupingStrategyType);
}

std::string ResourceSystemSettings::GetAssetBundleCollectionName(
    Engine::DevicePlatform runtimePlatform, bool canBeNull) const {
    // The first row for the platform decides. An empty name there counts as not found, even if a
    // later row has one.
    const auto row = std::find_if(m_RuntimeBundlePlatforms.begin(), m_RuntimeBundlePlatforms.end(),
        [runtimePlatform](const auto& row) { return row.Platform == runtimePlatform; });
    if (row != m_RuntimeBundlePlatforms.end() && !row->AssetBundleCollectionName.empty())
        return row->AssetBundleCollectionName;
    const std::string platform = Engine::EnumName(runtimePlatform);
    if (!canBeNull) throw std::runtime_error("Couldn't find bundle collection for platform " + platform);
    ResourceSystem::TVKPlugin::LogWarning(
        "ResourceSystemSettings", "Couldn't find AssetBundle collection name for " + platform);
    return {};
}

std::shared_ptr<ResourceLoadHandler> ResourceSystemSettings::GetDefaultAssetBundleResourceLoadHandler(
    std::unique_ptr<AssetBundleLoader> assetBundleLoaderOverride, bool overwriteContextTags) const {
    // Passing false makes a missing folder name throw here, before a handler is made.
    std::string platform = GetAssetBundleCollectionName(Engine::Device::Info().Platform(), false);
    if (!assetBundleLoaderOverride) assetBundleLoaderOverride = std::make_unique<DefaultAssetBundleLoader>();
    return std::make_shared<AssetBundleResourceLoadHandler>(
        std::move(platform), std::move(assetBundleLoaderOverride), true, overwriteContextTags);
}

std::shared_ptr<const AssetPackGroupingStrategy> ResourceSystemSettings::GetAssetPackGroupingStrategy(
    bool forceUpdate) {
    // Only a strategy that was really made is kept; while there is none, each call searches again.
    if (m_AssetPackGroupingStrategy && !forceUpdate) return m_AssetPackGroupingStrategy;
    // The built-in strategies are registered before the search so that the settings can name them,
    // too.
    Engine::Types::Register<OneAssetPackPerAssetBundleAssetPackGroupingStrategy,
        UnderscoresSplitGroupingAssetPackGroupingStrategy>();
    const Engine::TypeInfo& base = Engine::TypeOf<AssetPackGroupingStrategy>();
    // The order of the modules matters: if two of them hold a strategy of the same name, the one
    // listed first wins.
    for (const std::string& module : m_ProjectScriptAssemblyNames) {
        for (const Engine::TypeInfo* type : Engine::Types::DerivedFrom(base)) {
            // Only direct children of the base count; a type derived from another strategy is
            // passed over.
            if (type->Module() != module || type->Base() != &base) continue;
            if (type->Name() != m_AssetPackGroupingStrategyType) continue;
            const std::shared_ptr<void> made = type->MakeShared();
            // This pointer shares ownership with the made object but points to its base part,
            // whose address CastTo works out. A plain static cast from void would be wrong where
            // the two addresses differ.
            m_AssetPackGroupingStrategy = std::shared_ptr<const AssetPackGroupingStrategy>(
                made, static_cast<AssetPackGroupingStrategy*>(type->CastTo(base, made.get())));
            return m_AssetPackGroupingStrategy;
        }
    }
    return nullptr;
}

}
