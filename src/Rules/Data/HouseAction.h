#pragma once
#include <cstdint>

namespace VRN2 {

enum class EHouseAction : std::int32_t { Buy, Sell };

/// How an offered choice looks to the player.
enum class EChoiceState : std::int32_t { Available, Unavailable, Discarded, Selected };

struct HouseAction {
    EHouseAction Action = EHouseAction::Buy;
    EChoiceState State = EChoiceState::Available;

    bool operator==(const HouseAction&) const = default;
};

/// An envelope that hides one of a house's sale prices.
struct HouseEnvelope {
    std::int32_t Price = 0;
    EChoiceState State = EChoiceState::Available;

    bool operator==(const HouseEnvelope&) const = default;
};

}
