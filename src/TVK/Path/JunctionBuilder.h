#pragma once
#include "TVK/Path/PathMesh.h"
#include "TVK/Path/RoadMap.h"
#include <array>
#include <compare>
#include <vector>

namespace TVK::Path {

class TVKTiledPath;

/// The length kept clear at an end of a road.
struct RoadEnd {
    PointId point;
    float offset = 0;
};

/// Makes the shape of one junction: a polygon between the points where the edges of neighbouring roads meet,
/// and a strip on each leg up to the first tile. Everything is worked out seen from above.
class JunctionBuilder {
public:
    JunctionBuilder(const TVKTiledPath& path, const RoadMap& roadMap, const RoadMap::Junction& junction);

    TileMesh Build();
    /// What the roads must leave free, known after Build.
    const std::vector<RoadEnd>& RoadOffsets() const { return m_RoadOffsets; }

private:
    /// A place on a leg's middle line.
    struct Place {
        int segment = 0;
        float t = 0;

        auto operator<=>(const Place&) const = default;
    };

    /// A road that begins or ends here.
    struct Leg {
        PointId point;
        bool ends = false;      ///< the road ends here
        float angle = 0;        ///< clockwise from the first leg
        float clearLength = 0;  ///< to keep free of tiles, from the junction's middle
        Curves::Curve3D way;    ///< the part of the road near the junction,
        Curves::Curve2D center; ///< and the same seen from above
        int intersections = 0;
        int furthest = -1; ///< the meeting of edges that lies furthest out on this leg
        int left = -1;     ///< the polygon's corners, seen from the junction, where the leg's strip joins it
        int right = -1;
    };

    /// Where the right edge of one leg meets the left edge of the next.
    struct OutlineIntersection {
        std::array<int, 2> paths;
        std::array<Place, 2> places; ///< next to it on each leg
        Engine::Vector2 point;
    };

    void FindLegs();
    Engine::Vector2 DirectionOf(const PointId& id) const;
    float ClearLength(const Leg& leg) const;

    void FindIntersections();
    void AddIntersection(int a, int b, const std::vector<Engine::Vector2>& points);
    Place PlaceOn(int leg, const Engine::Vector2& point) const;
    const Place& PlaceFor(int leg, int intersection) const;
    bool IsFurther(int leg, const Place& place, const Place& other) const;

    void BuildPolygon(TileMesh& tile);
    static Place InnerEnd(const Leg& leg);
    Engine::Vector2 EdgePoint(const Leg& leg, const Place& place, bool onTheLeft) const;
    Engine::Vector2 Corner(int leg, int intersection) const;
    void BuildLeg(TileMesh& tile, const Leg& leg);

    const TVKTiledPath& m_Path;
    const RoadMap& m_RoadMap;
    const RoadMap::Junction& m_Junction;
    std::vector<Leg> m_Legs;
    std::vector<OutlineIntersection> m_Intersections;
    std::vector<RoadEnd> m_RoadOffsets;
    Engine::Vector3 m_Center{0};
};

}
