#include "PackedContent.h"
#include "Engine/Device/Folders.h"
#include "Rules/Data/RegisterTypes.h"

namespace VRN2 {

const VRNDataStore& PackedContent() {
    static const std::unique_ptr<VRNDataStore> content = [] {
        RegisterRulesTypes();
        const std::filesystem::path bundle = Engine::Folders::Content() / "linux" / "datastore";
        auto dataStore = std::make_unique<VRNDataStore>(VRNDataStore::FromBundle(bundle));
        dataStore->Load();
        return dataStore;
    }();
    return *content;
}

std::span<const int> OwnTiles(const Board& board, ESection section) {
    const Section& road = board.sections[static_cast<std::size_t>(section)];
    return std::span(road.tiles).first(road.tiles.size() - (road.connected.size() == 1));
}

Tile::EType TypeOf(const Board& board, int tile) {
    return board.tiles[static_cast<std::size_t>(tile)].GetTileType();
}

}
