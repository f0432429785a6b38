#pragma once
#include "Rules/Data/Board/Coord.h"
#include "Rules/Data/Board/Location.h"
#include <string>
#include <vector>

namespace VRN2 {

/// One field of the track.
struct Tile {
    enum class EType {
        START,
        ACTION,
        JOB,
        STOP,
        PAYDAY,
        HOUSE,
        FAMILY,
        BONUS_MONEY,
        TAXES,
        FATE_SPIN,
        BIRTHDAY,
        FORK,
        END,
        NOT_ATTRIBUTED,
        NUM_TYPES = NOT_ATTRIBUTED
    };

    Coord id;
    std::string type; ///< the type's name, in any letter case

    static void Describe(Engine::TypeBuilder<Tile>& type);
    EType GetTileType() const; ///< NOT_ATTRIBUTED where the text names none
};

/// A stretch of track. Its position in the board's list is its ESection.
struct Section {
    std::string id;
    std::vector<int> tiles;     ///< positions in Board::tiles, in the order of the track
    std::vector<int> connected; ///< positions in Board::sections of those that follow

    static void Describe(Engine::TypeBuilder<Section>& type);
};

/// The track that all worlds share. Positions count from 0; whatever is out of range answers -1 or none.
class Board {
public:
    std::string id;
    std::vector<Tile> tiles;
    std::vector<Section> sections;

    static void Describe(Engine::TypeBuilder<Board>& type);

    /// The position in `tiles` of a section's tile.
    int GetUniqueTileIndex(const Location& location) const;
    int GetUniqueTileIndex(int section, int tile) const;
    int GetUniqueTileIndex(const Section& section, int tile) const; ///< unchecked
    const Tile* GetTile(const Location& location) const;
    const Tile* GetTile(const Section& section, int tile) const; ///< unchecked
    const Section* GetSection(int section) const;
    /// Every section that holds a tile of this id.
    std::vector<int> GetTileSections(const Coord& tileId) const;
    /// At how many of its two ends a section meets others.
    int GetJunctionsForSection(int section) const;
    bool SectionStartsWithJoint(int section) const;
    /// The tile by which each section is told apart: its second one.
    std::vector<Tile> GetSectionIdentifiers() const;
};

}
