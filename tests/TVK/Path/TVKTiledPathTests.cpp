/*
 * Builds road and junction meshes and checks them by measuring: lengths along the curves, gaps
 * between neighbours, and sample points that must lie on a triangle. Curves are added through a
 * TVKPathEdit, then CreateMesh or CreateJunctionMesh makes the tiles that Mesh gives out.
 * Junctions take up the first stretch of the roads that meet there, and the road tiles start
 * behind it.
 */
#include "TVK/Path/TVKPathEdit.h"
#include "TVK/Path/TVKTiledPath.h"
#include <cmath>
#include <gmock/gmock.h>

using namespace TVK::Path;
using testing::ElementsAre;

namespace {

// The new editor has to load the path first, since it keeps data for the curves that are already
// there. -1 then starts a further curve.
int AddCurve(TVKPath& path, const std::vector<Vector3>& points) {
    TVKPathEdit edit;
    edit.LoadFromPath(path);
    int curve = -1;
    for (const Vector3& point : points)
        curve = edit.AddPoint(path, curve, point).curve;
    return curve;
}

// Tells whether a point lies on the mesh as seen from above; height plays no part in it.
bool Covers(const Engine::MeshData& mesh, const Vector3& point) {
    const auto side = [&](const Vector3& a, const Vector3& b) {
        // Twice the signed area of a, b and the point in the x-z plane. Divided by the length of
        // the edge it is the distance from that edge, positive on the outside, so a point may lie
        // 0.01 outside and still count.
        const float area = (b.x - a.x) * (point.z - a.z) - (b.z - a.z) * (point.x - a.x);
        return area <= 0.01f * glm::distance(a, b);
    };
    for (std::size_t i = 0; i < mesh.triangles.size(); i += 3) {
        const Vector3 &a = mesh.positions[mesh.triangles[i]], &b = mesh.positions[mesh.triangles[i + 1]],
                      &c = mesh.positions[mesh.triangles[i + 2]];
        if (side(a, b) && side(b, c) && side(c, a)) return true; // only for those that face up
    }
    return false;
}

/// Three roads that meet at the origin, turned by an angle.
void BuildJunction(TVKTiledPath& path, float degrees, const std::vector<Vector3>& ends) {
    const auto turned = [&](const Vector3& point) {
        // Turns about the upright axis and then moves everything by {70, 2, -30}, so that a result
        // which only holds at the origin or along an axis is noticed.
        const float c = std::cos(degrees * Engine::ToRadians), s = std::sin(degrees * Engine::ToRadians);
        return Vector3(c * point.x - s * point.z + 70, 2, s * point.x + c * point.z - 30);
    };
    // The first road ends at the junction and the other two begin there. The joints tie those two
    // starts to point 1 of the first curve.
    AddCurve(path, {turned(ends[0]), turned({0, 0, 0})});
    AddCurve(path, {turned({0, 0, 0}), turned(ends[1])});
    AddCurve(path, {turned({0, 0, 0}), turned(ends[2])});
    path.joints = {{1, 0, 0, 1, 0}, {2, 0, 0, 1, 0}};
    path.CreateJunctionMesh(true);
}

}

TEST(TVKTiledPath, DividesRoadsIntoTiles) {
    // Locked tiles stay 21 long: four of them cover 84 of 100 and leave a rest, while on 80 three
    // take 63 and the last gets 17. A road of 107.5 is close enough for five tiles to stretch to
    // 21.5 and count as fitted. Unlocked, 100 is simply divided by four. Asking for 0 tiles still
    // makes one.
    const struct {
        float length;
        int tiles;
        bool lock;
        std::size_t made;
        float tileLength, lastLength;
        bool fitted;
    } cases[] = {
        {50, 0, false, 1, 50, 50, true},
        {107.5f, 5, true, 5, 21.5f, 21.5f, true},
        {100, 4, true, 4, 21, 21, false},
        {80, 4, true, 4, 21, 17, false}, // the last one is cut short
        {100, 4, false, 4, 25, 25, true},
    };
    for (const auto& [length, tiles, lock, made, tileLength, lastLength, fitted] : cases) {
        TVKTiledPath path;
        path.m_Tolerance = 0.0001f;
        path.m_LockTileLength = lock;
        AddCurve(path, {{0, 0, 0}, {length, 0, 0}});
        path.roads = {{"road", tiles}};
        path.CreateMesh();
        const auto& road = path.Mesh().roads.at(0).tiles;
        ASSERT_EQ(road.size(), made) << length;
        EXPECT_EQ(path.RoadFit(0).fitted, fitted) << length;
        EXPECT_NEAR(road[0].outPoints[0].x, tileLength, 0.05f);
        // The road runs along x, so the difference of the two ends is the length of the tile.
        EXPECT_NEAR(road.back().outPoints[0].x - road.back().inPoints[0].x, lastLength, 0.05f);
        EXPECT_NEAR(road[0].center.x, tileLength / 2, 0.05f);
        EXPECT_NEAR(road[0].mesh.positions[0].x, 0.5f, 0.05f) << "a gap before the tile";
        EXPECT_NEAR(road[0].mesh.positions.back().x, tileLength - 0.5f, 0.05f) << "and after it";
        // Half the width of the road, on either side of its middle.
        EXPECT_NEAR(std::abs(road[0].mesh.positions[0].z), 5, 0.0001f);
    }
}

TEST(TVKTiledPath, TilesFollowEachOtherWithoutGaps) {
    TVKTiledPath path;
    AddCurve(path, {{0, 0, 0}, {40, 3, 10}, {70, 0, 60}, {20, 0, 90}});
    path.roads = {{"road", 7}};
    path.CreateMesh();
    const auto& tiles = path.Mesh().roads[0].tiles;
    ASSERT_EQ(tiles.size(), 7u);
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        // The middle line of a tile comes in two halves, which have to meet inside it; the next
        // check does the same for the seam with the tile before.
        EXPECT_LT(glm::distance(tiles[i].inCurve[0].back(), tiles[i].outCurve[0].front()), 0.001f);
        if (i > 0)
            EXPECT_LT(glm::distance(tiles[i - 1].outCurve[0].back(), tiles[i].inCurve[0].front()), 0.001f);
        EXPECT_TRUE(Covers(tiles[i].mesh, tiles[i].center));
    }
}

TEST(TVKTiledPath, JunctionsArePavedWithoutHoles) {
    const std::vector<Vector3> fork[] = {
        {{-100, 0, 0}, {-50, 0, 90}, {-60, 0, -90}}, // back to both sides
        {{-100, 0, 0}, {90, 0, 40}, {90, 0, -40}},   // two ways on
        {{-100, 0, 0}, {100, 0, 0}, {0, 0, 100}},    // straight on, with a turn to the left
        {{-100, 0, 0}, {100, 0, 0}, {20, 0, -100}},  // and to the right
        {{-100, 0, 0}, {100, 0, -20}, {0, 0, 100}},  // with a slight bend
    };
    for (const auto& ends : fork) {
        // Steps of 7 degrees give 52 directions for each fork, few of them along an axis, where
        // equal coordinates could hide or cause trouble.
        for (int degrees = 0; degrees < 360; degrees += 7) {
            TVKTiledPath path;
            path.m_Tolerance = 0.001f;
            BuildJunction(path, static_cast<float>(degrees), ends);
            ASSERT_EQ(path.Mesh().junctions.size(), 1u);
            const TileMesh& junction = path.Mesh().junctions[0];
            ASSERT_EQ(junction.inPoints.size() + junction.outPoints.size(), 3u) << degrees;
            for (int road = 0; road < 3; ++road) {
                const auto& curve = path.GetRoadMap()->curves[road];
                // Points away from the junction for each road. The first one ends there, so its
                // direction is taken from back to front.
                const Vector3 way =
                    glm::normalize(road == 0 ? curve.front() - curve.back() : curve.back() - curve.front());
                const Vector3 aside{-way.z, 0, way.x};
                const Vector3 start = path.GetRoadMap()->junctions[0].position;
                // Stays just inside the junction, which is 21 long on each road and 5 wide to
                // either side.
                for (const float along : {0.0f, 5.0f, 10.0f, 15.0f, 19.0f}) {
                    for (const float across : {-4.5f, 0.0f, 4.5f}) {
                        // At the very centre the sides of a road may fall outside the paving of a
                        // fork, so only the middle is asked for.
                        if (along == 0 && across != 0) continue;
                        EXPECT_TRUE(Covers(junction.mesh, start + way * along + aside * across))
                            << ends[1].x << " " << ends[1].z << ": " << degrees << " degrees, road " << road
                            << ", " << along << " along, " << across << " aside";
                    }
                }
                // The tile next to the junction is the last one of the incoming road, but the
                // first one of the others.
                const Vector3 firstTile = road == 0 ? path.Mesh().roads[0].tiles.back().outPoints[0]
                                                    : path.Mesh().roads[road].tiles[0].inPoints[0];
                EXPECT_NEAR(glm::distance(firstTile, start), 21, 0.2f)
                    << "the road begins where the junction ends";
            }
        }
    }
}

TEST(TVKTiledPath, JunctionSettingsMoveWithTheirPointsAndShareTheLength) {
    TVKTiledPath path;
    path.m_Tolerance = 0.001f;
    // Must come before BuildJunction, which already makes the mesh from these settings.
    path.AddJunctionSettings({{0, 1}, 30, 0.5f});
    BuildJunction(path, 0, {{-100, 0, 0}, {90, 0, 40}, {90, 0, -40}});
    const auto& map = *path.GetRoadMap();
    // The length of 30 times the share of 0.5 gives 15 to the road that belongs to the point. The
    // others get 45, so that both sides together still make 60.
    EXPECT_NEAR(path.RoadOffset({0, map.LastPoint(0)}), 15, 0.01f);
    EXPECT_NEAR(path.RoadOffset({1, 0}), 45, 0.01f);
    EXPECT_NEAR(path.RoadOffset({2, 0}), 45, 0.01f);

    // The settings hang on a point and have to follow its id: a new point before it makes {0, 1}
    // into {0, 2}, removing the first takes it back, and a curve put in front makes it {1, 1}.
    // Removing the point itself drops them.
    path.InsertPoint(0, 0, 0.5f);
    EXPECT_NE(path.GetJunctionSettings({0, 2}), nullptr);
    path.RemovePoint({0, 0});
    EXPECT_NE(path.GetJunctionSettings({0, 1}), nullptr);
    path.OnAddCurve(0);
    EXPECT_NE(path.GetJunctionSettings({1, 1}), nullptr);
    path.RemoveCurve(0);
    EXPECT_NE(path.GetJunctionSettings({0, 1}), nullptr);
    path.RemovePoint({0, 1});
    EXPECT_EQ(path.m_JunctionSettings.size(), 0u);

    path.CreateJunctionMesh(false);
    EXPECT_EQ(path.RoadOffset({1, 0}), 0) << "without junctions the roads run to the ends of their curves";
}
