/*
 * Derives the folder, file name and bundle name of a record's art from the record itself. The
 * public getters ask virtual methods for a list of portions and join it with a separator. Those
 * methods differ only in the world they pass on: none for a plain record, m_World for a themeable
 * one. The shared helpers then build each list in a fixed order: the game-wide portions, what a
 * subclass appends, the variations, and for files and bundles the record's name.
 */
#include "Rules/Data/Import/VRNAsset.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Import/Columns.h"
#include "Rules/Data/Import/World.h"

namespace VRN2 {

using Portions = VRNAsset::Portions;

void VRNAsset::Describe(Engine::TypeBuilder<VRNAsset>& type) {
    type.Namespace("VRN2.Data.Import")
        .Base<Asset>()
        .WrittenField("AssetBundle", &VRNAsset::AssetBundle, Columns::Simple());
}

void VRNThemeableAsset::Describe(Engine::TypeBuilder<VRNThemeableAsset>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNAsset>();
    type.WrittenField("WorldCode", &VRNThemeableAsset::WorldCode, Columns::Simple());
    type.WrittenField("AppleArcadeId", &VRNThemeableAsset::AppleArcadeId, Columns::Simple());
    type.WrittenField("Excluded", &VRNThemeableAsset::Excluded, Columns::Simple());
}

namespace {

// Takes the first list by value, so that it can be extended and returned without touching the
// caller's list.
Portions Joined(Portions first, const Portions& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

/// The first portion, the world's, the asset's type and the variations; what there isn't is left out.
Portions ArtPortions(
    const char* first, const std::string& worldPortion, const TVK::Asset* asset, const Portions& variations) {
    Portions portions;
    if (first) portions.emplace_back(first);
    // An empty portion would still get its separator when joined and leave a doubled "_" or "/" in
    // the name.
    if (!worldPortion.empty()) portions.push_back(worldPortion);
    if (asset) portions.push_back(asset->AssetType);
    return Joined(std::move(portions), variations);
}

}

// Folders carry the world's AssetName, while file and bundle names carry its WorldCode, so
// changing either field moves only part of the art's address.
Portions GetGameAssetDirPortions(
    EAssetKind kind, const World* world, const TVK::Asset* asset, const Portions& variations) {
    return ArtPortions(kind == EAssetKind::Picture ? "UI" : "3D", world ? world->AssetName : std::string(),
        asset, variations);
}

Portions GetGameAssetFilenamePortions(
    const World* world, const TVK::Asset* asset, const Portions& variations) {
    return ArtPortions(nullptr, world ? world->WorldCode : std::string(), asset, variations);
}

Portions GetGameAssetAssetBundleNamePortions(
    EAssetKind kind, const World* world, const TVK::Asset* asset, const Portions& variations) {
    return ArtPortions(kind == EAssetKind::Picture ? "ui" : "prefab",
        world ? world->WorldCode : std::string(), asset, variations);
}

// For a record of type "House" named "Villa" in world "CL", the variation "Red" gives
// "CL_House_Red_Villa". Without a world it is "House_Red_Villa".
std::string VRNAsset::GetAssetFileName(const Portions& variations) const {
    return Engine::Text::Join(GetAssetFilenamePortions(variations), "_");
}

std::string VRNAsset::GetAssetDirectory(EAssetKind kind, const Portions& variations) const {
    return Engine::Text::Join(GetAssetPathPortions(kind, variations), "/");
}

// Lowered after joining, so codes, types and names of mixed case all end up alike: the model of
// the example above is in "prefab_cl_house_red_villa". The AssetBundle field is not consulted
// here.
std::string VRNAsset::GetAssetBundleName(EAssetKind kind, const Portions& variations) const {
    return Engine::Text::ToLower(Engine::Text::Join(GetAssetBundleNamePortions(kind, variations), "_"));
}

// The variations occur twice in the result, as folders and again within the file name.
std::string VRNAsset::GetFullAssetPath(EAssetKind kind, const Portions& variations) const {
    return GetAssetDirectory(kind, variations) + "/" + GetAssetFileName(variations);
}

Portions VRNAsset::PathPortions(EAssetKind kind, const World* world, const Portions& variations) const {
    // The variations are not handed to the game-wide helper but joined afterwards, so that the
    // portions of AppendAssetPortions stand between the asset type and the variations.
    return Joined(AppendAssetPortions(GetGameAssetDirPortions(kind, world, this)), variations);
}

Portions VRNAsset::FilenamePortions(const World* world, const Portions& variations) const {
    return Joined(
        Joined(AppendAssetPortions(GetGameAssetFilenamePortions(world, this)), variations), {AssetName});
}

Portions VRNAsset::BundleNamePortions(EAssetKind kind, const World* world, const Portions& variations) const {
    return Joined(
        Joined(AppendAssetPortions(GetGameAssetAssetBundleNamePortions(kind, world, this)), variations),
        {AssetName});
}

Portions VRNAsset::GetAssetPathPortions(EAssetKind kind, const Portions& variations) const {
    return PathPortions(kind, nullptr, variations);
}
Portions VRNAsset::GetAssetFilenamePortions(const Portions& variations) const {
    return FilenamePortions(nullptr, variations);
}
Portions VRNAsset::GetAssetBundleNamePortions(EAssetKind kind, const Portions& variations) const {
    return BundleNamePortions(kind, nullptr, variations);
}

Portions VRNThemeableAsset::GetAssetPathPortions(EAssetKind kind, const Portions& variations) const {
    // The world comes from SetWorld, not from the WorldCode text. Until it is set, the portions
    // are those of a record without a world.
    return PathPortions(kind, m_World, variations);
}
Portions VRNThemeableAsset::GetAssetFilenamePortions(const Portions& variations) const {
    return FilenamePortions(m_World, variations);
}
Portions VRNThemeableAsset::GetAssetBundleNamePortions(EAssetKind kind, const Portions& variations) const {
    return BundleNamePortions(kind, m_World, variations);
}

}
