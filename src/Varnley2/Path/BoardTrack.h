#pragma once
#include "Rules/Data/Board/Board.h"
#include "TVK/Path/TVKTiledPath.h"
#include <string>
#include <vector>

namespace VRN2 {

/// A tiled path laid over the board: its roads get as many tiles as the board's sections, and each shape
/// knows which tile it is. Points are tied to board tiles, which tells what section a curve runs along.
class BoardTrack : public TVK::Path::TVKTiledPath {
public:
    struct PathBoardMapping {
        TVK::Path::PointId pointId;
        Coord boardTile;

        static void Describe(Engine::TypeBuilder<PathBoardMapping>& type);
    };

    /// A curve of the road map, and the board section that it is the road of.
    struct CurveSegmentPair {
        int curve;
        int segment;
    };

    /// A built shape as a part of the board.
    struct Part {
        const TVK::Path::TileMesh* mesh; ///< until the next build
        std::string name;                ///< "tile_" and the tile's number from 1
        std::string colourId;            ///< "tile_payday"; "tile_unknown" where something doesn't fit
        const Tile* tile;                ///< none for a junction between sections that share no tile
        int uniqueIndex;                 ///< the tile's position on the board, or -1
        std::vector<Location> locations; ///< that it stands for
    };

    static constexpr const char* BOARDMAP_KEY = "boardMapping";

    static void Describe(Engine::TypeBuilder<BoardTrack>& type);

    const Board* board = nullptr;
    std::vector<PathBoardMapping> m_BoardMap;
    std::vector<CurveSegmentPair> segmentMatch; ///< made by each build

    void AddMapping(const PathBoardMapping& mapping) { m_BoardMap.push_back(mapping); }
    const PathBoardMapping* GetMapping(const Coord& boardTile) const;
    const PathBoardMapping* GetMapping(const TVK::Path::PointId& id) const;
    void ClearMapping() { m_BoardMap.clear(); }
    void ClearMapping(const TVK::Path::PointId& id); ///< the first one only
    bool BoardTileIsMapped(const Coord& boardTile) const { return GetMapping(boardTile) != nullptr; }

    static std::string GetColourIdForTile(const Tile& tile);

    /// The section that a road runs along, or -1.
    int SectionOfRoad(int road) const;
    /// Everything that the last build made: the junctions, then the tiles of each section's road.
    std::vector<Part> Parts() const;

    void OnGatherPointData(const TVK::Path::PointId& id, TVK::Path::PointData& data) const override;
    void OnAddPoint(const TVK::Path::PointId& id) override;
    void OnAddCurve(int curve) override;
    void OnRemovePoint(const TVK::Path::PointId& id) override;
    void OnRemoveCurve(int curve) override;
    void OnPreBuildMesh() override;

private:
    Part MakePart(const TVK::Path::TileMesh& mesh, int section, int tile) const;
};

}
