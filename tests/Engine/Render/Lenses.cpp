/*
 * Checks that a lens converts between world, viewport and screen points without contradicting
 * itself or its own matrices. The same points go through a full view, a partial viewport and a
 * flat lens.
 */
#include "Engine/Render/Lens.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

void ExpectNear(const Vector3& a, const Vector3& b, float tolerance = 0.01f) {
    EXPECT_NEAR(a.x, b.x, tolerance);
    EXPECT_NEAR(a.y, b.y, tolerance);
    EXPECT_NEAR(a.z, b.z, tolerance);
}

// Each lens adds one change to the one before, so a failure points to the viewport or to the flat
// projection.
std::vector<Lens> Lenses() {
    Lens plain;
    plain.position = {1, 5, -10};
    plain.rotation = FromEuler({20, -30, 5});
    Lens part = plain;
    part.viewport = {0.5f, 0.25f, 0.5f, 0.5f};
    Lens flat = part;
    flat.flat = true;
    return {plain, part, flat};
}

}

TEST(Lenses, ScreenAndWorldLeadToEachOther) {
    for (const Lens& lens : Lenses()) {
        for (const Vector3& world : {Vector3(0, 0, 0), Vector3(-3, 2, 8), Vector3(6, -4, 30)}) {
            const Vector3 screen = lens.WorldToScreen(world);
            ExpectNear(lens.ScreenToWorld(screen), world);
            const Ray ray = lens.ScreenToRay({screen.x, screen.y});
            // Projecting onto the direction gives the distance along the ray, provided that the
            // direction has length 1.
            const float distance = glm::dot(world - ray.origin, ray.direction);
            ExpectNear(ray.origin + ray.direction * distance, world);
        }
    }
}

TEST(Lenses, PointsFallWhereTheyAreDrawn) {
    for (const Lens& lens : Lenses()) {
        const Vector3 world(2, 1, 12);
        const Vector4 drawn = lens.Projection() * lens.View() * Vector4(world, 1);
        const Vector3 point = lens.WorldToViewport(world);
        // Dividing by w gives -1 to 1 across the view; halving and adding 0.5 turns that into the
        // 0 to 1 of a viewport.
        EXPECT_NEAR(drawn.x / drawn.w * 0.5f + 0.5f, point.x, 0.0005f);
        EXPECT_NEAR(drawn.y / drawn.w * 0.5f + 0.5f, point.y, 0.0005f);
    }
}

TEST(Lenses, TheMiddleIsStraightAhead) {
    Lens lens;
    lens.targetSize = {800, 600};
    ExpectNear(lens.WorldToScreen({0, 0, 10}), {400, 300, 10});
    EXPECT_GT(lens.WorldToScreen({1, 0, 10}).x, 400);
    EXPECT_GT(lens.WorldToScreen({0, 1, 10}).y, 300);
    // Points behind the lens are told by a negative z.
    EXPECT_LT(lens.WorldToScreen({0, 0, -10}).z, 0);
}
