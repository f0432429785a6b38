/*
 * Counts the draw calls and triangles that a 2D draw list gathers, without drawing them. Shapes
 * join one call as long as nothing they need differs; clips cut them beforehand, and whole lists
 * can be appended to others. The list also keeps its textures alive until it is cleared.
 */
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Material.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

std::shared_ptr<Texture> Picture(int size, TextureWrap wrap = TextureWrap::Clamp) {
    return Texture::Create(Image(size, size, Pixel()), {.wrap = wrap});
}

}

TEST(DrawLists, SmallPicturesAndPlainShapesShareACall) {
    DrawList2D list;
    std::vector<std::shared_ptr<Texture>> pictures;
    for (int i = 0; i < 300; ++i) {
        // Sizes run from 8 to 97, so the calls are shared between many different textures.
        pictures.push_back(Picture(8 + i % 90));
        list.AddRect({0, 0, 50, 50}, {}, pictures.back());
        list.AddRect({0, 0, 50, 50}, {255, 0, 0});
        list.SetBlend(i % 2 ? BlendMode::Additive : BlendMode::Normal);
    }
    EXPECT_EQ(list.CallCount(), 1u);
    // 300 rounds of two rectangles with two triangles each.
    EXPECT_EQ(list.TriangleCount(), 1200u);
}

TEST(DrawLists, OnlyWhatDiffersNeedsItsOwnCall) {
    const auto large = Picture(600), tiled = Picture(16, TextureWrap::Repeat);
    DrawList2D list;
    list.AddRect({0, 0, 9, 9}, {});
    list.AddRect({0, 0, 9, 9}, {}, large);
    list.AddRect({0, 0, 9, 9}, {}, large);
    list.AddRect({0, 0, 9, 9}, {}, tiled);
    // One call for the plain shape, one for both uses of the large picture and one for the tiled
    // picture.
    EXPECT_EQ(list.CallCount(), 3u);
    list.PushClip({0, 0, 9, 9}); // cut beforehand
    list.AddRect({0, 0, 20, 20}, {}, tiled);
    EXPECT_EQ(list.CallCount(), 3u);
    // The same clip with a 3 added can't be settled by cutting rectangles, so it takes a call of
    // its own.
    list.PushClip({0, 0, 9, 9}, 3);
    list.AddRect({0, 0, 20, 20}, {}, tiled);
    EXPECT_EQ(list.CallCount(), 4u);
}

TEST(DrawLists, WhatIsOutsideTheClipIsLeftOut) {
    DrawList2D list;
    list.PushClip({10, 10, 100, 100});
    // Clips narrow each other: x 10 to 110 and 50 to 150 leave 50 to 110, so a rectangle ending at
    // 49 vanishes.
    list.PushClip({50, 0, 100, 100});
    list.AddRect({0, 0, 49, 200}, {});
    EXPECT_TRUE(list.IsEmpty());
    list.AddRect({60, 60, 10, 10}, {});
    EXPECT_EQ(list.TriangleCount(), 2u);
    list.PopClip();
    list.AddRect({20, 20, 10, 10}, {});
    EXPECT_EQ(list.TriangleCount(), 4u);
    list.AddQuad(
        {{0, 60, 0}, {60, 120, 0}, {120, 60, 0}, {60, 0, 0}}, {}); // a diamond loses its four corners
    // Cutting four corners leaves eight, which take 8 - 2 = 6 triangles on top of the 4 before.
    EXPECT_EQ(list.TriangleCount(), 10u);
}

TEST(DrawLists, OthersAreTakenOverWithTheirClips) {
    const auto large = Picture(600);
    DrawList2D part;
    part.AddRect({0, 0, 10, 10}, {});
    part.PushClip({0, 0, 10, 10}, 5);
    part.AddRect({0, 0, 10, 10}, {}, large);
    DrawList2D list;
    list.Append(part, {100, 0, 0}, 0.5f);
    list.Append(part, {200, 0, 0});
    // Each copy brings two calls and four triangles.
    EXPECT_EQ(list.CallCount(), 4u);
    EXPECT_EQ(list.TriangleCount(), 8u);
    list.PushClip({0, 0, 50, 50});
    // Shifted by 200, the part lies wholly outside the clip and adds nothing.
    list.Append(part, {200, 0, 0});
    EXPECT_EQ(list.TriangleCount(), 8u);
}

TEST(DrawLists, HoldTheirPictures) {
    DrawList2D list;
    std::weak_ptr<Texture> watched;
    {
        const auto picture = Picture(16);
        watched = picture;
        list.AddRect({0, 0, 9, 9}, {}, picture);
    }
    // The block has ended, so the list holds the last reference.
    EXPECT_FALSE(watched.expired());
    list.Clear();
    EXPECT_TRUE(watched.expired());
}
