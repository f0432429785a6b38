/*
 * Ties the fields of a house row to their table columns and picks the name or look that a house
 * has in the current game's world. The overloads that take a context only unpack it; the others
 * let WorldPosition turn the game's world code into an index. HouseNames and AssetNames are read
 * with that same index, so a slot must stand for the same world in both, in the order of the data
 * store's world indices.
 */
#include "Rules/Data/Import/House.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Columns.h"
#include "Rules/Data/Localisation.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Debugging/M.h"

namespace VRN2 {

void House::Describe(Engine::TypeBuilder<House>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>();
    type.WrittenField("GenericName", &House::GenericName, Columns::Name());
    type.WrittenField("HouseNames", &House::HouseNames, Columns::Ranged());
    type.WrittenField("AssetNames", &House::AssetNames, Columns::Ranged());
    type.WrittenField("Price", &House::Price, Columns::Simple());
    type.WrittenField("SalePrices", &House::SalePrices, Columns::Ranged());
}

namespace {

/// The game's world as a position in a house's names. Worlds still being built borrow the first one's.
std::size_t WorldPosition(const Game& game, const VRNDataStore& dataStore) {
    const int index = dataStore.GetWorldIndex(game.WorldCode());
    // The result subscripts a std::array without a bounds check, so only 0 to NUM_WORLDS - 1 may
    // pass. Anything else is logged and ends at slot 0.
    if (index < 0 || index >= NUM_WORLDS) {
        TVK::M::LogError("House", "Couldn't determine world index for world " + game.WorldCode());
        return 0;
    }
    return dataStore.GetWorldByCode(game.WorldCode())->Prototyping ? 0 : static_cast<std::size_t>(index);
}

}

const std::string& House::GetHouseName(const GameContext& gc) const {
    return GetHouseName(gc.GetGameData(), gc.GetDataStore());
}
const std::string& House::GetAssetName(const GameContext& gc) const {
    return GetAssetName(gc.GetGameData(), gc.GetDataStore());
}
const std::string& House::GetHouseName(const Game& game, const VRNDataStore& dataStore) const {
    return HouseNames[WorldPosition(game, dataStore)];
}
const std::string& House::GetAssetName(const Game& game, const VRNDataStore& dataStore) const {
    return AssetNames[WorldPosition(game, dataStore)];
}

bool House::LocalisationKeysExist() const {
    // The first missing key ends the search, so one call reports at most one gap.
    for (const std::string& name : AssetNames) {
        const std::string key = "Houses/Text/" + name;
        if (HasLocalization(key)) continue;
        TVK::M::LogError("Data.House", "Missing localisation key: " + key);
        return false;
    }
    return true;
}

}
