/*
 * Checks the curve helpers against geometry instead of stored results: an offset curve is measured
 * against its source, a bounding box against dense samples, and crossings against places known
 * beforehand. Curves are lists of control points in which neighbouring cubic segments share an
 * end, so the tests address a segment by the index of its first control point.
 */
#include "Curves.h"
#include "TVK/Path/Curves/ClosestPoint.h"
#include "TVK/Path/Curves/Offset.h"
#include <gtest/gtest.h>

using namespace TVK::Path::Curves;

TEST(Offset, StraightSegmentMovesAlongItsNormal) {
    const Curve2D parallel = Bezier::OffsetCurve({{0, 0}, {1, 0}, {2, 0}, {3, 0}}, 2);
    EXPECT_EQ(parallel, (Curve2D{{0, 2}, {1, 2}, {2, 2}, {3, 2}}));
}

TEST(Offset, KeepsItsDistanceFromEveryPoint) {
    // The symmetric S turns back in both coordinates at the same place.
    const Curve2D sCurve{{0, 0}, {20, 0}, {10, 30}, {30, 30}};
    const Curve2D arc = Bezier::Project(QuarterCircle(30));
    for (const Curve2D& p : {sCurve, arc}) {
        for (const float offset : {5.0f, -5.0f}) {
            const Curve2D parallel = Bezier::OffsetCurve(p, offset, 0.01f);
            // Segments start at every third control point: a parallel of two segments has seven
            // points, and i takes the values 0 and 3.
            for (int i = 0; i < 3 * Bezier::SegmentCount(parallel); i += 3) {
                for (const float t : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f}) {
                    const auto nearest =
                        Bezier::FindClosestPoint2D(p, Bezier::Evaluate(parallel, i, t), 0.0f);
                    // The distance found is squared, hence the root. It also has no sign, so
                    // offsets of 5 and -5 are both compared with 5.
                    EXPECT_NEAR(std::sqrt(nearest.distance), 5, 0.15f) << offset << " at " << i << " + " << t;
                }
            }
        }
    }
}

TEST(Offset, OfSpaceAgreesWithThePlane) {
    const Curve3D p = QuarterCircle(30);
    const Curve3D parallel = Bezier::OffsetCurve(p, 5);
    // The offset goes towards the centre here, which leaves 30 - 5 = 25.
    EXPECT_NEAR(glm::length(parallel.front()), 25, 0.001f) << "to the left of the way, seen from above";
    EXPECT_NEAR(glm::length(parallel.back()), 25, 0.001f);
}

TEST(Offset, BoundingBoxIsTight) {
    // The control points reach y = 4, but the curve only gets to 3/8 · 4 + 3/8 · 4 = 3 at t = 0.5.
    // A box around the control points would be too high.
    const Engine::Rect arc = Bezier::GetBoundingBox({{0, 0}, {0, 4}, {3, 4}, {3, 0}}, 0);
    EXPECT_EQ(arc, (Engine::Rect{0, 0, 3, 3})) << "a symmetric arc is as high as its top";

    for (unsigned seed = 0; seed < 50; ++seed) {
        const Curve2D p = Bezier::Project(Winding(1, seed));
        const Engine::Rect box = Bezier::GetBoundingBox(p, 0);
        Vector2 low = p[0], high = p[0];
        for (int k = 0; k <= 1000; ++k) {
            const Vector2 point = Bezier::Evaluate(p, 0, k / 1000.0f);
            low = glm::min(low, point);
            high = glm::max(high, point);
        }
        EXPECT_NEAR(box.x, low.x, 0.001f);
        EXPECT_NEAR(box.y, low.y, 0.001f);
        EXPECT_NEAR(box.Right(), high.x, 0.001f);
        EXPECT_NEAR(box.Top(), high.y, 0.001f);
    }
}

TEST(Offset, FindsCrossings) {
    const auto line = [](Vector2 from, Vector2 to) {
        // Inner control points at the thirds make the cubic a straight line run through at
        // constant speed.
        return Curve2D{from, from + (to - from) / 3.0f, to - (to - from) / 3.0f, to};
    };
    const struct {
        const char* what;
        Curve2D a, b;
        bool meet;
        Vector2 place;
    } cases[] = {
        {"diagonals", line({0, 0}, {4, 4}), line({0, 4}, {4, 0}), true, {2, 2}},
        {"upright lines", line({0, 1}, {4, 1}), line({3, 0}, {3, 5}), true, {3, 1}},
        {"end to end", line({0, 0}, {4, 0}), line({8, 0}, {4, 0}), true, {4, 0}},
        {"side by side", line({0, 0}, {4, 0}), line({0, 1}, {4, 1}), false, {}},
        {"far from the origin", line({90000, 0}, {90004, 4}), line({90000, 4}, {90004, 0}), true, {90002, 2}},
    };
    for (const auto& [what, a, b, meet, place] : cases) {
        const auto found = Bezier::CurveCurveIntersection(a, b);
        EXPECT_EQ(!found.empty(), meet) << what;
        // Floats near 90000 are about 0.008 apart, so the case far from the origin gets a wider
        // tolerance.
        for (const Vector2& point : found)
            EXPECT_LT(glm::distance(point, place), place.x > 1000 ? 0.2f : 0.001f) << what;
    }
    // A single point forms no segment, so there is nothing to cross.
    EXPECT_TRUE(Bezier::CurveCurveIntersection({{0, 0}}, line({0, 0}, {1, 1})).empty());
}
