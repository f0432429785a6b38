#pragma once
#include "Rules/GameLogic/GameContext.h"
#include <optional>
#include <string>

/// What a player came to through an action: "Jobs", "Duck Detective".
struct Pick {
    std::string group, entry;
    auto operator<=>(const Pick&) const = default;
};

/// None for actions that are of no interest here.
std::optional<Pick> GetPick(const VRN2::GameAction& action, const VRN2::GameContext& gc);
