#pragma once
#include "TVK/Path/JunctionBuilder.h"
#include "TVK/Path/PathMesh.h"
#include "TVK/Path/TVKPath.h"
#include <string>
#include <vector>

namespace TVK::Path {

/// A path as a road of tiles: every curve of its road map is cut into equal tiles, and every junction gets a
/// shape of its own that keeps the roads clear of it. Lengths are those of the path.
class TVKTiledPath : public TVKPath {
public:
    struct Road {
        std::string id;
        int tiles = 0; ///< fewer than 2 make one

        static void Describe(Engine::TypeBuilder<Road>& type);
    };

    struct JunctionSettings {
        PointId pointId;
        float size = 0;   ///< the length kept clear around the junction
        float weight = 0; ///< how much more of it lies on roads that begin there, and less on those that end

        static void Describe(Engine::TypeBuilder<JunctionSettings>& type);
    };

    static constexpr const char* JUNCTION_SETTINGS_KEY = "junctionSettings";
    static constexpr float DEFAULT_TOLERANCE = 0.01f;

    float m_Tolerance = DEFAULT_TOLERANCE;        ///< of places on curves: as part of a segment, not a length
    float m_ToleranceLength = DEFAULT_TOLERANCE;  ///< of lengths
    float m_ToleranceFlatten = DEFAULT_TOLERANCE; ///< of shapes
    float m_TileSpacing = 0.5f;                   ///< left empty at each end of a tile
    float m_PathWidth = 5;                        ///< from the middle of the road to each edge
    bool m_LockTileLength = false; ///< cut tiles of exactly m_TileLength where equal ones miss it
    float m_TileLength = 21;
    float m_TileLengthTolerance = 0.025f; ///< as part of the tile's length
    float m_TileJunctionLength = 21;      ///< the length kept clear around a junction without settings

    std::vector<Road> roads; ///< one for each curve of the road map
    std::vector<JunctionSettings> m_JunctionSettings;

    static void Describe(Engine::TypeBuilder<TVKTiledPath>& type);

    const JunctionSettings* GetJunctionSettings(const PointId& id) const;
    void AddJunctionSettings(const JunctionSettings& settings) { m_JunctionSettings.push_back(settings); }

    /// Builds road map, junctions if wanted, and tiles.
    void CreateJunctionMesh(bool junctions);
    /// Builds road map and tiles only, and keeps clear what the last build with junctions did.
    void CreateMesh();

    // The last build.
    const PathMesh& Mesh() const { return m_Mesh; }
    struct Fit {
        float tileLength;
        bool fitted; ///< the tiles have the length that an even division gives
    };
    const Fit& RoadFit(int road) const { return m_RoadFits.at(road); }
    /// The length kept clear at an end of a road, by its point in the road map.
    float RoadOffset(const PointId& end) const;

    void OnGatherPointData(const PointId& id, PointData& data) const override;
    void OnAddPoint(const PointId& id) override;
    void OnAddCurve(int curve) override;
    void OnRemovePoint(const PointId& id) override;
    void OnRemoveCurve(int curve) override;
    virtual void OnPreBuildMesh() {}
    virtual void OnPostBuildMesh() {}

private:
    const RoadMap& BuildRoads();
    void CreateRoads();
    void CreateTiledMesh(int road, Curves::Curve3D curve);
    TileMesh CreateTile(const Curves::Curve3D& piece, float tileLength) const;

    PathMesh m_Mesh;
    std::vector<RoadEnd> m_RoadOffsets;
    std::vector<Fit> m_RoadFits;
};

}
