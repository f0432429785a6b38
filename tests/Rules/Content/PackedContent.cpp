/*
 * Reads the packed content on the first call and hands the same store to later callers; two
 * helpers look up tiles on a board.
 */
#include "PackedContent.h"
#include "Rules/Data/RegisterTypes.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"

namespace VRN2 {

const VRNDataStore& PackedContent() {
    static const std::unique_ptr<VRNDataStore> content = [] {
        RegisterRulesTypes();
        TVK::ResourceSystem::Init(
            TVK::ResourceSystemSettings().GetDefaultAssetBundleResourceLoadHandler(nullptr, true));
        auto dataStore = std::make_unique<VRNDataStore>();
        dataStore->Load();
        return dataStore;
    }();
    return *content;
}

std::span<const int> OwnTiles(const Board& board, ESection section) {
    const Section& road = board.sections[static_cast<std::size_t>(section)];
    // The comparison counts as 1 or 0: of five tiles, four remain with one connected section, all
    // five with two.
    return std::span(road.tiles).first(road.tiles.size() - (road.connected.size() == 1));
}

Tile::EType TypeOf(const Board& board, int tile) {
    return board.tiles[static_cast<std::size_t>(tile)].GetTileType();
}

}
