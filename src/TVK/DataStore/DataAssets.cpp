/*
 * Connects content tables to the engine's type registry, asset loaders and JSON. Register has to
 * run before bundles can load ".asset" files through FromBytes.
 */
#include "TVK/DataStore/DataAssets.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Log.h"
#include "TVK/DataStore/MetadataCollection.h"

namespace TVK::DataAssets {

void Register() {
    Engine::Types::Register<MetadataCollection, MetadataCollectionGrouped, MetadataSingleton>();
    Engine::AssetLoaders::Add<ImportableDataAsset>({std::string(Ending)},
        [](const std::string& name, std::string bytes) { return FromBytes(name, bytes); });
}

std::string ToBytes(const std::shared_ptr<ImportableDataAsset>& asset) {
    return Engine::ToJson(asset, Engine::SavedGameJson);
}

std::shared_ptr<ImportableDataAsset> FromBytes(const std::string& name, std::string_view bytes) {
    std::shared_ptr<ImportableDataAsset> asset;
    std::string failure;
    // A failed read doesn't throw; the reason is logged with the asset's name and the caller goes
    // on with the returned pointer.
    if (!Engine::FromJson(bytes, asset, &failure))
        Engine::LogError("The content " + name + " can't be read: " + failure);
    return asset;
}

}
