#pragma once
#include "Engine/Scene/Component.h"
#include "Rules/Data/Board/Board.h"
#include "TVK/Utils/WaveFrontOBJ.h"
#include <string>
#include <vector>

namespace VRN2 {

/// The track that the vehicles drive along: a path tile for every tile of the board, joined by curve pieces.
///
/// Each piece runs between a tile's middle and the border to its neighbour; the leaving piece of one tile and
/// the arriving piece of the next together make one poly-Bézier from middle to middle. A tile that several
/// sections share is one path tile.
class VehicleTrack {
public:
    struct Segment {
        int connectedTileId = -1;        ///< the tile at the other end
        int connectedTileSegmentId = -1; ///< the matching piece in that tile's opposite list
        int sectionIndex = -1;
        int sectionTileIndex = -1;
        std::vector<int> indices; ///< positions in `points`: anchor, handle, handle, anchor ...

        static void Describe(Engine::TypeBuilder<Segment>& type);
        int Length() const { return static_cast<int>(indices.size()); }
        int operator[](int index) const { return indices[index]; }
    };

    struct Tile {
        std::vector<Segment> enter; ///< one for each tile from which a vehicle can come
        std::vector<Segment> exit;  ///< one for each tile to which a vehicle can go

        static void Describe(Engine::TypeBuilder<Tile>& type);
        /// The position in `points` of the tile's middle.
        int Middle() const;
        /// Which piece comes from, or leads to, a location's tile; -1 for none.
        int FindEnterSegment(const VehicleTrack& path, const Location& location) const;
        int FindExitSegment(const VehicleTrack& path, const Location& location) const;
    };

    struct Section {
        std::string name;
        std::vector<int> tiles; ///< in the order of the board section's tiles

        static void Describe(Engine::TypeBuilder<Section>& type);
    };

    std::vector<Engine::Vector3> points;
    std::vector<Tile> tiles;
    std::vector<Section> sections; ///< by the position of the board's sections

    static void Describe(Engine::TypeBuilder<VehicleTrack>& type);

    /// Throws std::out_of_range for a location that the path doesn't have, such as the start.
    int GetTileIndexForLocation(const Location& location) const;
    const Tile& GetTileForLocation(const Location& location) const {
        return tiles[GetTileIndexForLocation(location)];
    }

    /// Logs which section runs along which, and reports those of different length.
    void MapToBoard(const Board& board) const;
};

/// The vehicles' track in a world's scene. Its object stands at the origin, unturned and unscaled: the points
/// are world positions.
class VehiclePath : public Engine::Component, public VehicleTrack {
public:
    static void Describe(Engine::TypeBuilder<VehiclePath>& type);

    // Where the track came from.
    std::string ResourceFilePath;
    TVK::WaveFrontOBJ::ImporterSettings ResourceImporterSettings;
    bool Smooth = false;
    int LogLevel = 0;
};

namespace VehiclePathUtils {

/// Which piece of a tile leads to, or comes from, another tile; -1 for none.
int FindExitSegment(const VehicleTrack& path, int tileIndex, int connectedTileIndex);
int FindEnterSegment(const VehicleTrack& path, int tileIndex, int connectedTileIndex);

/// Reports arriving pieces without a leaving one, and mends those that name the wrong one.
void CheckPathIntegrity(VehicleTrack& path);

}

}
