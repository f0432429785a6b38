#pragma once
#include "Rules/Data/Import/MetadataType.h"
#include "Rules/Data/PlayerTypes.h"
#include "TVK/DataStore/Metadata.h"
#include <array>

namespace VRN2 {

/// Something that a player collects over many games, world by world. Its levels unlock things to dress up in.
class Accomplishment : public TVK::Metadata {
public:
    using EAccomplishmentType = VRN2::EAccomplishmentType;
    static constexpr int NUM_LEVELS = 6;

    EAccomplishmentType AccomplishmentType = EAccomplishmentType::None;
    std::array<std::int32_t, NUM_LEVELS> Levels{}; ///< the progress that each level takes, rising
    std::array<std::int32_t, NUM_LEVELS> DebugLevels{};
    EMetadataType UnlockableMetaDataType = EMetadataType::Unknown;
    std::string LocalisationKey;
    std::string Label;

    static void Describe(Engine::TypeBuilder<Accomplishment>& type);

    /// How many levels this progress has reached.
    int GetLevelForValue(int value) const;
    /// The progress that completes the level at this position, counted from 0.
    int GetLevel(int level) const;
    bool IsComplete(int value) const { return GetLevelForValue(value) == NUM_LEVELS; }
    int GetSubmissionLevel(int level) const { return GetLevel(level); }
    int GetSubmissionLevelForValue(int value) const { return GetLevelForValue(value); }
};

}
