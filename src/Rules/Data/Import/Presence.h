#pragma once
#include "Rules/Data/Import/VRNAsset.h"
#include "TVK/Achievements/Achievements.h"
#include "TVK/DataStore/MetadataCollection.h"

namespace VRN2 {

// These follow the rows of the tables below.
enum class EStatus : std::int32_t {
    InMainMenu,
    InFriendLobby,
    InGame,
    GettingMarried,
    InLobby,
    Graduating,
    BuyingHouse,
    SellingHouse,
    IncreasingFamily,
    InRetirement,
    Count
};
enum class EStatusParameter : std::int32_t { WORLD, ROOM_CODE, ROUND, Count };
enum class EAchievement : std::int32_t {
    ACH_SPIN_TO_WIN,
    ACH_CHALLENGER,
    ACH_COLLECTOR,
    ACH_MILES_AND_MILES,
    ACH_SCRATCH_THAT_LIST,
    ACH_ANIMAL_RESCUER,
    ACH_LOVERS_PARADISE,
    ACH_PRESTIGE,
    ACH_WHEEL_OF_FATE,
    ACH_MILLIONAIRE_SAVINGS,
    Count
};
enum class EAchievementStat : std::int32_t {
    STAT_COMPETITIONS_WON,
    STAT_PUZZLE_PIEZES_COLLECTED,
    STAT_NUM_SPINS,
    STAT_BUCKET_LIST_ATTRIBUTE_POINTS_WON,
    STAT_PETS_ADOPTED,
    STAT_TIMES_MARRIED,
    STAT_TIMES_GRADUATED,
    STAT_NUM_FATE_SPINS,
    STAT_PENSION_COLLECTED,
    Count
};

/// What friends read about a player on the platform.
class Status : public TVK::Metadata, public ILocalisableAsset {
public:
    std::string Type; ///< the name of an EStatus
    std::string SimpleStatus;
    std::string SteamKey;
    std::string SteamContentLocKey;

    static void Describe(Engine::TypeBuilder<Status>& type);
    bool LocalisationKeysExist() const override;
};

/// A part of those texts that changes.
class StatusParameter : public TVK::Metadata {
public:
    std::string Key; ///< the name of an EStatusParameter
    std::string DefaultValue;

    static void Describe(Engine::TypeBuilder<StatusParameter>& type);
};

class StatusCollection : public TVK::MetadataCollection {
public:
    static void Describe(Engine::TypeBuilder<StatusCollection>& type);

    /// Writes the texts of every language as one rich-presence localisation file.
    void Export(const std::string& destination) const;
    std::string ExportText() const;
};

/// An achievement of the platform.
class Achievement : public TVK::Metadata {
public:
    std::string Id; ///< the name of an EAchievement
    std::string DisplayName;
    std::string Description;
    std::string Stat; ///< id of the statistic that drives it; may be empty
    std::int32_t MaxValue = 0;
    std::int32_t MilestoneStep = 0;
    std::int32_t PlaystationId = 0;
    std::int32_t XboxId = 0;

    static void Describe(Engine::TypeBuilder<Achievement>& type);
    TVK::Achievement ToAchievement() const;
};

class AchievementStat : public TVK::Metadata {
public:
    std::string Id; ///< the name of an EAchievementStat
    std::string DisplayName;

    static void Describe(Engine::TypeBuilder<AchievementStat>& type);
    TVK::AchievementStat ToAchievementStat() const;
};

}
