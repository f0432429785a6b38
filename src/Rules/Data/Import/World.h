#pragma once
#include "Engine/Core/Math.h"
#include "Rules/Data/Import/VRNAsset.h"

namespace VRN2 {

// Both follow the rows of the World table.
enum class EWorldCode : std::int32_t { CL, MK, HH, FL, AG, SS, MB, SH, SC, GC, SW, Count };
enum class EWorldName : std::int32_t {
    ClassicWorld,
    FairytaleKingdom,
    HauntedHills,
    FrozenLands,
    AgeOfGiants,
    SandyShores,
    MoonBase,
    SweetHaven,
    SunkenCity,
    GoldenCity,
    SuperheroWorld,
    Count
};

inline constexpr int NUM_WORLDS = static_cast<int>(EWorldCode::Count);

/// A world to play in: its looks, jobs and houses differ, the board is the same.
class World : public VRNAsset, public ILocalisableAsset {
public:
    std::string Name;
    bool Available = false; ///< offered for play
    bool CheckAssets = false;
    std::string WorldCode; ///< two letters
    Engine::Color Colour;
    bool Prototyping = false; ///< still being built: borrows what it lacks from the first world
    std::string LocalisationKey;
    std::int32_t WorldSelectOrder = 0;

    static void Describe(Engine::TypeBuilder<World>& type);
    bool LocalisationKeysExist() const override;
};

}
