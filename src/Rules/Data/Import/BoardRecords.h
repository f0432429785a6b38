#pragma once
#include "Engine/Core/Math.h"
#include "Rules/Data/Board/Board.h"
#include "Rules/Data/Import/VRNAsset.h"

namespace VRN2 {

/// The one board of the content.
class BoardAsset : public TVK::ImportableDataAsset {
public:
    std::string source;
    Board board;

    static void Describe(Engine::TypeBuilder<BoardAsset>& type);
};

/// Name and colour of a type of tile.
class TileData : public VRNAsset, public ILocalisableAsset {
public:
    Tile::EType Type = Tile::EType::START;
    Engine::Color Color;
    std::string LocalisationKey;

    static void Describe(Engine::TypeBuilder<TileData>& type);
    bool LocalisationKeysExist() const override;
};

/// A place where everybody stops.
class Stop : public TVK::Metadata {
public:
    enum class EStopType : std::int32_t { Graduation, Wedding };

    EStopType StopType = EStopType::Graduation;

    static void Describe(Engine::TypeBuilder<Stop>& type);
    using Metadata::Init;
    void Init(const std::string& uniqueId, EStopType stopType);
};

/// A place where the road parts.
class Fork : public TVK::Metadata {
public:
    enum class EForkType : std::int32_t { Start, Marriage, Family, OnlineCourse, Risky, Retirement };

    std::vector<std::string> ForkChoiceIds;
    EForkType ForkType = EForkType::Start;

    static void Describe(Engine::TypeBuilder<Fork>& type);
    using Metadata::Init;
    void Init(const std::string& uniqueId, EForkType forkType, std::vector<std::string> choiceIds);
};

/// One of the roads that leave a fork.
class ForkChoice : public VRNAsset, public ILocalisableAsset {
public:
    std::string Title;
    ESection Section = ESection::Career;
    std::string Description;
    std::string LocalisationKey;
    std::string DescriptionLocalisationKey; ///< may be empty

    static void Describe(Engine::TypeBuilder<ForkChoice>& type);
    bool LocalisationKeysExist() const override;
};

}
