/*
 * Checks the geometry helpers: comparing with a tolerance, the distance from a point to a segment,
 * and cutting polygons into triangles. Triangles are lists of corner indices, three each, and are
 * verified by their summed area and direction.
 */
#include "TVK/Path/Geom.h"
#include <gmock/gmock.h>

using namespace TVK::Path;
using Engine::Vector3;
using testing::ElementsAre;

TEST(Geom, CloseEnoughIncludesItsBoundAndComparesEachAxis) {
    EXPECT_TRUE(Geom::CloseEnough(1, 1.5f, 0.5f));
    EXPECT_FALSE(Geom::CloseEnough(1, 1.6f, 0.5f));
    // Each axis differs by 0.5, which passes, although the points are about 0.87 apart.
    EXPECT_TRUE(Geom::CloseEnough(Vector3(0), Vector3(0.5f), 0.5f));
    EXPECT_FALSE(Geom::CloseEnough(Vector3(0), Vector3(0, 0, 0.6f), 0.5f));
}

TEST(Geom, DistanceFromSegment) {
    const Vector3 s0{0}, s1{2, 0, 0};
    // At 2.4 the true distance to the end would be about 1.077, but the line's distance of 1 still
    // counts. At 2.5 it is the root of 0.25 + 1, about 1.118.
    const struct {
        Vector3 point;
        float distance;
    } cases[] = {
        {{-3, 4, 0}, 5},        // before the start
        {{1, 0, -2}, 2},        // beside
        {{2.4f, 1, 0}, 1},      // just past the end: still the line's distance
        {{2.5f, 1, 0}, 1.118f}, // clearly past the end
    };
    for (const auto& [point, distance] : cases) {
        EXPECT_NEAR(Geom::DistancePointSegment(point, s0, s1), distance, 0.001f) << point.x;
    }
    EXPECT_EQ(Geom::DistancePointSegment({3, 4, 0}, s0, s0), 5) << "a segment without length is a point";
}

TEST(Geom, TriangulatesPolygons) {
    std::vector<std::uint32_t> triangles;
    Geom::Triangulate({{0, 0}, {1, 0}}, triangles);
    EXPECT_TRUE(triangles.empty());
    // The last argument is added to each index, for corners that start at 10 in a larger list.
    Geom::Triangulate({{0, 0}, {1, 0}, {1, 1}, {0, 1}}, triangles, 10);
    EXPECT_THAT(triangles, ElementsAre(10, 11, 12, 10, 12, 13)) << "a fan";

    // A star, in both directions: its triangles add up to its area and keep its direction.
    std::vector<Engine::Vector2> star;
    // Radii of 3 and 1 take turns, which makes inward corners that a simple fan could not handle.
    for (int i = 0; i < 10; ++i) {
        const float angle = static_cast<float>(i) * Engine::Pi / 5, radius = i % 2 == 0 ? 3.0f : 1.0f;
        star.emplace_back(radius * std::cos(angle), radius * std::sin(angle));
    }
    for (const float direction : {1.0f, -1.0f}) {
        triangles.clear();
        Geom::Triangulate(star, triangles);
        // Ten corners give 10 - 2 = 8 triangles with 24 indices.
        ASSERT_EQ(triangles.size(), 24u);
        float sum = 0;
        for (std::size_t i = 0; i < triangles.size(); i += 3) {
            const auto &a = star[triangles[i]], &b = star[triangles[i + 1]], &c = star[triangles[i + 2]];
            // The area is signed, positive for counter-clockwise corners, so a flipped triangle
            // shows.
            const float area = ((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2;
            EXPECT_GE(area * direction, 0);
            sum += area;
        }
        // Seen from the centre the star is ten triangles with sides 3 and 1 and an angle of 36
        // degrees, each 1.5 * sin(36°).
        EXPECT_NEAR(sum * direction, 15 * std::sin(Engine::Pi / 5), 0.001f);
        // The second round runs the same star clockwise, matching the direction of -1.
        std::reverse(star.begin(), star.end());
    }
}
