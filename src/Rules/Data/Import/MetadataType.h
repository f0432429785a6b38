#pragma once
#include <cstdint>

namespace VRN2 {

/// The content tables. The rows of a table are of the class that has the table's name.
enum class EMetadataType : std::int32_t {
    Unknown = -1,
    ActionCard,
    Stop,
    Fork,
    House,
    Job,
    ForkChoice,
    BucketListCard,
    World,
    Colour,
    Accomplishment,
    Vehicle,
    Outfit,
    Avatar,
    Peg,
    TileData,
    Audio = 16,
    PlayerName = 18,
    Status = 20,
    StatusParameter,
    Achievement,
    AchievementStat
};

}
