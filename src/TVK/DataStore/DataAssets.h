#pragma once
#include "Engine/Assets/AssetLoaders.h"
#include "TVK/DataStore/Metadata.h"
#include <concepts>

// How tables and other content data stand in bundles: assets that end in ".asset", found by their class or a
// base.

template <std::derived_from<TVK::ImportableDataAsset> T>
struct Engine::AssetRoot<T> {
    using Type = TVK::ImportableDataAsset;
};

namespace TVK::DataAssets {

inline constexpr std::string_view Ending = ".asset";

/// Makes bundles hand them out, and the tables' own classes known.
void Register();

std::string ToBytes(const std::shared_ptr<ImportableDataAsset>& asset);
/// None, with an error in the log, where the bytes are no such asset.
std::shared_ptr<ImportableDataAsset> FromBytes(const std::string& name, std::string_view bytes);

}
