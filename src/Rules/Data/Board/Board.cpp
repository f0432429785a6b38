/*
 * Resolves places on the track to tiles and answers how sections join. A section stores positions
 * in the board's shared tile list, so a lookup takes two steps: from section and tile to a
 * position, then from there to the tile. The overloads that take numbers or a Location check their
 * ranges, while those that take a Section rely on the caller.
 */
#include "Rules/Data/Board/Board.h"
#include <algorithm>

namespace VRN2 {

void Tile::Describe(Engine::TypeBuilder<Tile>& type) {
    type.Namespace("VRN2.Data.Import").WrittenField("id", &Tile::id).WrittenField("type", &Tile::type);
}

Tile::EType Tile::GetTileType() const {
    return Engine::EnumFromName<EType>(type, true).value_or(EType::NOT_ATTRIBUTED);
}

void Section::Describe(Engine::TypeBuilder<Section>& type) {
    type.Namespace("VRN2.Data.Import")
        .WrittenField("id", &Section::id)
        .WrittenField("tiles", &Section::tiles);
    type.WrittenField("connected", &Section::connected);
}

void Board::Describe(Engine::TypeBuilder<Board>& type) {
    type.Namespace("VRN2.Data.Import").WrittenField("id", &Board::id).WrittenField("tiles", &Board::tiles);
    type.WrittenField("sections", &Board::sections);
}

int Board::GetUniqueTileIndex(const Location& location) const {
    return GetUniqueTileIndex(location.sectionIndex(), location.tile);
}

int Board::GetUniqueTileIndex(int section, int tile) const {
    const Section* found = GetSection(section);
    // A missing section and a tile outside it both give -1, so the unchecked overload is reached
    // only with a valid position.
    if (!found || tile < 0 || tile >= static_cast<int>(found->tiles.size())) return -1;
    return GetUniqueTileIndex(*found, tile);
}

int Board::GetUniqueTileIndex(const Section& section, int tile) const {
    return section.tiles[static_cast<std::size_t>(tile)];
}

const Tile* Board::GetTile(const Location& location) const {
    const int index = GetUniqueTileIndex(location);
    // The position comes from the section's data, so it is checked against the tile list as well;
    // -1 from the lookup ends here too.
    return index >= 0 && index < static_cast<int>(tiles.size()) ? &tiles[static_cast<std::size_t>(index)]
                                                                : nullptr;
}

const Tile* Board::GetTile(const Section& section, int tile) const {
    // Both positions must be valid, since neither the section's list nor the board's is checked.
    return &tiles[static_cast<std::size_t>(GetUniqueTileIndex(section, tile))];
}

const Section* Board::GetSection(int section) const {
    return section >= 0 && section < static_cast<int>(sections.size())
        ? &sections[static_cast<std::size_t>(section)]
        : nullptr;
}

std::vector<int> Board::GetTileSections(const Coord& tileId) const {
    std::vector<int> result;
    for (std::size_t i = 0; i < sections.size(); ++i) {
        const auto& indexes = sections[i].tiles;
        // Compares ids rather than positions, so tiles at different positions that share an id
        // count as the same. any_of lists a section once, however many such tiles it has.
        const bool holds = std::any_of(indexes.begin(), indexes.end(),
            [&](int tile) { return tiles[static_cast<std::size_t>(tile)].id == tileId; });
        if (holds) result.push_back(static_cast<int>(i));
    }
    return result;
}

int Board::GetJunctionsForSection(int section) const {
    const Section* found = GetSection(section);
    // One for a section that leads here and one for any that follow, however many: three
    // successors and no predecessor give 1.
    return (SectionStartsWithJoint(section) ? 1 : 0) + (found && !found->connected.empty() ? 1 : 0);
}

bool Board::SectionStartsWithJoint(int section) const {
    for (std::size_t i = 0; i < sections.size(); ++i) {
        const auto& next = sections[i].connected;
        // Only links from other sections count; one that lists itself as its successor does not
        // start with a joint by that.
        if (static_cast<int>(i) != section && std::find(next.begin(), next.end(), section) != next.end())
            return true;
    }
    return false;
}

std::vector<Tile> Board::GetSectionIdentifiers() const {
    std::vector<Tile> result;
    // Position 1 is read unchecked, so each section needs at least two tiles. The result keeps the
    // order of the sections.
    for (const Section& section : sections)
        result.push_back(*GetTile(section, 1));
    return result;
}

}
