#pragma once
#include "Rules/Data/Import/VRNAsset.h"
#include "Rules/Data/Import/World.h"
#include <array>

namespace VRN2 {

class GameContext;
class Game;
class VRNDataStore;

/// A house, with a name and a look in each world. The order of its sale envelopes stands in the game.
class House : public TVK::Metadata, public ILocalisableAsset {
public:
    std::string GenericName;
    std::array<std::string, NUM_WORLDS> HouseNames;
    std::array<std::string, NUM_WORLDS> AssetNames;
    std::int32_t Price = 0;
    std::array<std::int32_t, 6> SalePrices{}; ///< the last is the top price

    static void Describe(Engine::TypeBuilder<House>& type);

    const std::string& GetHouseName(const GameContext& gc) const;
    const std::string& GetHouseName(const Game& game, const VRNDataStore& dataStore) const;
    const std::string& GetAssetName(const GameContext& gc) const;
    const std::string& GetAssetName(const Game& game, const VRNDataStore& dataStore) const;
    bool LocalisationKeysExist() const override;
};

}
