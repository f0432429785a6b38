/*
 * Checks how textures are packed into atlas pages. A long run of random pictures coming and going
 * must keep all held places apart and within a page, and must fill freed room again. Wide and
 * repeating textures must get no place.
 */
#include "Engine/Render/Atlas.h"
#include <gtest/gtest.h>
#include <random>

using namespace Engine;

namespace {

struct Taken {
    std::shared_ptr<Texture> texture;
    Atlas::Place place;

    // Edges are half open: a picture at x 0 with width 10 and another at x 10 touch but don't
    // overlap.
    bool Overlaps(const Taken& other) const {
        return place.page == other.place.page && place.x < other.place.x + other.texture->Width() &&
            other.place.x < place.x + texture->Width() && place.y < other.place.y + other.texture->Height() &&
            other.place.y < place.y + texture->Height();
    }
};

}

TEST(Atlases, PicturesComeAndGoWithoutOverlapping) {
    // The fixed seed gives the same sequence on each run, so a failure can be repeated.
    std::mt19937 random(3);
    std::vector<Taken> taken;
    int pages = 0;
    for (int round = 0; round < 3000; ++round) {
        if (taken.size() > 250) {
            // Swapping a random entry to the end lets it be dropped without moving the others; its
            // texture reference goes with it.
            std::swap(taken[random() % taken.size()], taken.back());
            taken.pop_back();
        }
        const int width = 1 + static_cast<int>(random() % 120), height = 1 + static_cast<int>(random() % 120);
        Taken next{Texture::Create(Image(width, height)), {}};
        const Atlas::Place* place = Atlas::Find(*next.texture);
        ASSERT_NE(place, nullptr);
        next.place = *place;
        ASSERT_GE(place->x, 0);
        ASSERT_LE(place->x + width, Texture::AtlasPage);
        ASSERT_LE(place->y + height, Texture::AtlasPage);
        for (const Taken& other : taken)
            ASSERT_FALSE(next.Overlaps(other));
        taken.push_back(std::move(next));
        // Dropping starts at round 251, so by now the number held is steady, and later rounds may
        // need two more pages at the most.
        if (round == 300) pages = Atlas::PageCount();
    }
    EXPECT_LE(Atlas::PageCount(), pages + 2); // room is used again
}

TEST(Atlases, LargeAndRepeatingTexturesStayAlone) {
    EXPECT_EQ(Atlas::Find(*Texture::Create(Image(700, 10))), nullptr);
    EXPECT_EQ(Atlas::Find(*Texture::Create(Image(10, 10), {.wrap = TextureWrap::Repeat})), nullptr);
    const auto page = Texture::Create(Texture::AtlasPage, Texture::AtlasPage);
    ASSERT_NE(Atlas::Find(*page), nullptr);
    EXPECT_EQ(Atlas::Find(*page)->x, 0);
}
