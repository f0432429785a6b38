#pragma once
#include "Engine/Render/Display.h"
#include "Engine/Render/RenderTexture.h"
#include <gtest/gtest.h>

/// Opens the display, hidden, for tests that look at what was drawn.
class OnScreen : public testing::Test {
protected:
    static void SetUpTestSuite() {
        ASSERT_TRUE(Engine::Display::Open({.size = {320, 180}, .hidden = true}));
        ASSERT_EQ(Engine::Display::Size(), Engine::Vector2Int(320, 180));
    }
};

/// The pixel at x and y from the lower left corner.
inline Engine::Pixel SeenAt(const Engine::Image& picture, int x, int y) {
    return picture.At(x, picture.Height() - 1 - y);
}

inline void ExpectColor(Engine::Pixel seen, Engine::Pixel wanted, int tolerance = 2) {
    EXPECT_NEAR(seen.r, wanted.r, tolerance);
    EXPECT_NEAR(seen.g, wanted.g, tolerance);
    EXPECT_NEAR(seen.b, wanted.b, tolerance);
    EXPECT_NEAR(seen.a, wanted.a, tolerance);
}
