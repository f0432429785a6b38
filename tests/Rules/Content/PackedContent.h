#pragma once
#include "Engine/Core/Enum.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/VRNDataStore.h"
#include <span>

// What the rules take for granted in the content. Whoever adds a world finds out here what it lacks.

namespace VRN2 {

/// The game's own content as it was packed last, read once for all checks.
const VRNDataStore& PackedContent();

/// The tiles on which somebody in this section can stand: its last one belongs to the next section where
/// there is only one that follows.
std::span<const int> OwnTiles(const Board& board, ESection section);
Tile::EType TypeOf(const Board& board, int tile);

inline constexpr int NUM_SECTIONS = static_cast<int>(ESection::NUM);

}
