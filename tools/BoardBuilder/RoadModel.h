#pragma once
#include "Engine/Core/OrderedMap.h"
#include "ModelFile.h"
#include "Varnley2/Path/BoardTrack.h"

/// The colours of tiles, by the ids that tracks give them, such as "tile_payday".
using TileColors = Engine::OrderedMap<std::string, Engine::Pixel>;

/// What players see of a built track: coloured tiles on a pale road with kerbs, one part for each section and
/// one for the junctions.
std::vector<ModelPart> MakeRoadModel(const VRN2::BoardTrack& track, const TileColors& colors);
