/*
 * Draws small lists of rects into a 100 by 50 picture and compares single pixels of what comes
 * back. A test fills the fixture's list, Drawn clears the target, draws and reads it, and SeenAt
 * picks a pixel counted from the lower left, as the rects are. The list keeps its rects from one
 * drawing to the next, so a test that loops over sizes empties it first. The last test goes on to
 * a delayed read and to the display itself.
 */
#include "Engine/Core/MainThread.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Material.h"
#include "Screen.h"

using namespace Engine;

namespace {

class Overlays : public OnScreen {
protected:
    std::shared_ptr<RenderTexture> target = RenderTexture::Create(100, 50);
    DrawList2D list;

    Image Drawn() {
        // The ground is opaque black, so a half transparent colour comes out halved and alpha
        // still reads 255.
        target->Clear({0, 0, 0, 1});
        list.DrawTo(*target);
        return target->Read();
    }
};

/// Red below, green above; the left half is half transparent.
Image Flag(int size) {
    Image image(size, size);
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            const std::uint8_t opacity = x < size / 2 ? 128 : 255;
            // Row 0 of an Image is its top, hence green for the small y.
            image.At(x, y) = y < size / 2 ? Pixel(0, 255, 0, opacity) : Pixel(255, 0, 0, opacity);
        }
    }
    return image;
}

}

TEST_F(Overlays, PicturesStandUprightAndMixByOpacity) {
    for (const int size : {16, 700}) { // in the atlas, and alone
        list.Clear();
        list.AddRect({10, 10, 40, 40}, {}, Texture::Create(Flag(size)));
        const Image seen = Drawn();
        ExpectColor(SeenAt(seen, 45, 15), {255, 0, 0});
        ExpectColor(SeenAt(seen, 45, 45), {0, 255, 0});
        // Opacity 128 over black leaves 255 * 128 / 255 = 128 of the red.
        ExpectColor(SeenAt(seen, 15, 15), {128, 0, 0});
        ExpectColor(SeenAt(seen, 9, 15), {0, 0, 0});
        ExpectColor(SeenAt(seen, 51, 15), {0, 0, 0});
    }
}

TEST_F(Overlays, NeighboursInTheAtlasDoNotShowThrough) {
    std::vector<std::shared_ptr<Texture>> pictures;
    for (const Pixel color : {Pixel(255, 0, 0), Pixel(0, 255, 0), Pixel(0, 0, 255)})
        pictures.push_back(Texture::Create(Image(64, 64, color)));
    // Rects without size cover no pixel, but they make the list use the red and blue pictures
    // beside the green one.
    for (const auto& picture : pictures)
        list.AddRect({0, 0, 0, 0}, {}, picture);
    list.AddRect({10, 10, 9, 9}, {}, pictures[1]); // an eighth of its size
    list.AddRect({30, 10, 20, 20}, {}, pictures[1]);
    const Image seen = Drawn();
    // The diagonal from 10 to 18 includes two corners, where a neighbour's red or blue would mix
    // in first.
    for (int i = 0; i < 9; ++i)
        ExpectColor(SeenAt(seen, 10 + i, 10 + i), {0, 255, 0});
    for (int i = 0; i < 20; ++i)
        ExpectColor(SeenAt(seen, 30, 10 + i), {0, 255, 0});
}

TEST_F(Overlays, ClipsCutStraightAndRound) {
    list.PushClip({10, 10, 30, 30});
    list.AddRect({0, 0, 100, 50}, {255, 0, 0});
    list.PopClip();
    list.PushClip({60, 10, 30, 30}, 15);
    list.AddRect({0, 0, 100, 50}, {0, 255, 0});
    const Image seen = Drawn();
    ExpectColor(SeenAt(seen, 10, 10), {255, 0, 0});
    ExpectColor(SeenAt(seen, 39, 39), {255, 0, 0});
    ExpectColor(SeenAt(seen, 40, 20), {0, 0, 0});
    // The round clip is a circle of radius 15 about (75, 25). This pixel is about 17.7 from the
    // middle and stays black, though it lies inside the square; (75, 11) is about 13.5 away and is
    // green.
    ExpectColor(SeenAt(seen, 62, 12), {0, 0, 0});
    ExpectColor(SeenAt(seen, 75, 11), {0, 255, 0});
    ExpectColor(SeenAt(seen, 75, 25), {0, 255, 0});
}

TEST_F(Overlays, AddedLightSharesTheCall) {
    list.AddRect({0, 0, 100, 50}, {100, 50, 0});
    list.SetBlend(BlendMode::Additive);
    list.AddRect({0, 0, 50, 50}, {100, 100, 100});
    EXPECT_EQ(list.CallCount(), 1u);
    const Image seen = Drawn();
    ExpectColor(SeenAt(seen, 20, 20), {200, 150, 100});
    ExpectColor(SeenAt(seen, 70, 20), {100, 50, 0});
}

TEST_F(Overlays, ChangedPartsShow) {
    for (const int size : {32, 800}) {
        const auto texture = Texture::Create(size, size);
        list.Clear();
        // Shows 32 by 32 texels, one to a pixel; for size 800 the part is 32 / 800 = 0.04 of the
        // texture.
        list.AddRect({0, 0, 32, 32}, {}, texture,
            {0, 0, 32.0f / static_cast<float>(size), 32.0f / static_cast<float>(size)});
        Drawn();
        // The texture has been drawn by now and the list isn't filled again, so the change has to
        // reach a texture already in use. It covers x 4 to 11 and y 20 to 27.
        texture->Update(4, 20, Image(8, 8, {0, 0, 255}));
        Drawn();
        texture->Update(20, 4, Image(8, 8, {255, 0, 0}));
        const Image seen = Drawn();
        ExpectColor(SeenAt(seen, 8, 24), {0, 0, 255});
        ExpectColor(SeenAt(seen, 24, 8), {255, 0, 0});
        ExpectColor(SeenAt(seen, 16, 16), {0, 0, 0});
    }
}

TEST_F(Overlays, EffectsReplaceThePlainLook) {
    DrawList2D::AddEffect("Grey",
        "float light = dot(texel.rgb, vec3(0.333)); return vec4(vec3(light) * _Strength, texel.a) * tint;",
        "uniform float _Strength;");
    const auto grey = Material::Create("grey", "Grey");
    grey->SetNumber("_Strength", 0.5f);
    list.AddRect({0, 0, 50, 50}, {}, Texture::Create(Image(8, 8, {240, 0, 0})));
    list.SetMaterial(grey);
    list.AddRect({50, 0, 50, 50}, {}, Texture::Create(Image(8, 8, {240, 0, 0})));
    const Image seen = Drawn();
    ExpectColor(SeenAt(seen, 20, 20), {240, 0, 0});
    // 240 * 0.333 * 0.5 is about 40, the same in all three channels.
    ExpectColor(SeenAt(seen, 70, 20), {40, 40, 40});
}

TEST_F(Overlays, RenderTexturesShowAndComeBackLater) {
    list.AddRect({0, 0, 100, 25}, {255, 0, 0, 128});
    target->Clear({0, 0, 0, 0});
    list.DrawTo(*target);
    ExpectColor(SeenAt(target->Read(), 5, 5), {255, 0, 0, 128});

    const Task<Image> later = target->ReadLater();
    // The limit of 1000 rounds turns a read that doesn't arrive into a failed assertion instead of
    // a hang.
    for (int i = 0; i < 1000 && !later.IsDone(); ++i) {
        Display::Finish();
        MainThread::RunPosted();
    }
    ASSERT_TRUE(later.IsDone());
    ExpectColor(SeenAt(later.Result(), 5, 5), {255, 0, 0, 128});

    DrawList2D screen;
    screen.AddRect({0, 0, 320, 180}, {0, 0, 0});
    screen.AddRect({0, 0, 200, 100}, {}, target);
    screen.DrawTo(*Display::Target());
    const Image seen = Display::Capture();
    // The target is shown at twice its size, so its red lower 25 rows fill 50. Its opacity counts
    // once here: 128, where applying it twice would give 64.
    ExpectColor(SeenAt(seen, 100, 20), {128, 0, 0});
    ExpectColor(SeenAt(seen, 100, 80), {0, 0, 0});
}
