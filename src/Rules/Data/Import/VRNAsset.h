#pragma once
#include "TVK/DataStore/Metadata.h"
#include <string>
#include <vector>

namespace VRN2 {

class World;

/// What is asked for under a record's name: a picture (sprite or texture) or a model (an object template).
enum class EAssetKind { Picture, Model };

/// A record whose texts stand in the language package.
class ILocalisableAsset {
public:
    virtual ~ILocalisableAsset() = default;
    /// Whether every text key of the record has a translation.
    virtual bool LocalisationKeysExist() const = 0;
};

/// A record with art. Folder, file and bundle of the art follow from the record.
class VRNAsset : public TVK::Asset {
public:
    using Portions = std::vector<std::string>;

    std::string AssetBundle; ///< holds the art; empty where its name follows from the record

    static void Describe(Engine::TypeBuilder<VRNAsset>& type);

    std::string GetAssetFileName(const Portions& variations = {}) const;
    std::string GetAssetDirectory(EAssetKind kind, const Portions& variations = {}) const;
    std::string GetAssetBundleName(EAssetKind kind, const Portions& variations = {}) const; ///< in lower case
    std::string GetFullAssetPath(EAssetKind kind, const Portions& variations = {}) const;

protected:
    virtual Portions GetAssetPathPortions(EAssetKind kind, const Portions& variations) const;
    virtual Portions GetAssetFilenamePortions(const Portions& variations) const;
    virtual Portions GetAssetBundleNamePortions(EAssetKind kind, const Portions& variations) const;
    virtual Portions AppendAssetPortions(Portions basePortions) const { return basePortions; }

    Portions PathPortions(EAssetKind kind, const World* world, const Portions& variations) const;
    Portions FilenamePortions(const World* world, const Portions& variations) const;
    Portions BundleNamePortions(EAssetKind kind, const World* world, const Portions& variations) const;
};

/// A record that belongs to one world.
class VRNThemeableAsset : public VRNAsset {
public:
    std::string WorldCode; ///< empty for a record that all worlds share
    std::string AppleArcadeId;
    bool Excluded = false; ///< left out of decks

    static void Describe(Engine::TypeBuilder<VRNThemeableAsset>& type);

    const World* GetWorld() const { return m_World; } ///< none where no world has the code
    void SetWorld(const World* world) { m_World = world; }

protected:
    Portions GetAssetPathPortions(EAssetKind kind, const Portions& variations) const override;
    Portions GetAssetFilenamePortions(const Portions& variations) const override;
    Portions GetAssetBundleNamePortions(EAssetKind kind, const Portions& variations) const override;

private:
    const World* m_World = nullptr;
};

// The portions from which the names of game assets are put together. World and asset may be missing.
VRNAsset::Portions GetGameAssetDirPortions(
    EAssetKind kind, const World* world, const TVK::Asset* asset, const VRNAsset::Portions& variations = {});
VRNAsset::Portions GetGameAssetFilenamePortions(
    const World* world, const TVK::Asset* asset, const VRNAsset::Portions& variations = {});
VRNAsset::Portions GetGameAssetAssetBundleNamePortions(
    EAssetKind kind, const World* world, const TVK::Asset* asset, const VRNAsset::Portions& variations = {});

/// What a list of expected art says of one file.
struct SAssetCheckEntry {
    enum class EAssetPresence { Required, Omit, ActivelyIgnore };

    std::string Path;
    EAssetPresence AssetPresence = EAssetPresence::Required;
};

}
