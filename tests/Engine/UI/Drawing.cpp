/*
 * Draws a canvas into a hidden window and compares single pixels of the captured picture with the
 * colors they should have. A test places objects through the helpers, calls Look to run a frame,
 * draw and capture, and then asks Expect. Expect sees only the last capture, so each change needs
 * another Look before it can be checked. Some tests need no pixels: they count how often the
 * canvas fills its list or ask a label's layout for letters and links.
 */
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Camera.h"
#include "Engine/UI/Label.h"
#include "Engine/UI/ScrollView.h"
#include "Screen.h"

using namespace Engine;

namespace {

constexpr Pixel Red(255, 0, 0), Green(0, 255, 0), Blue(0, 0, 255), Black(0, 0, 0), White(255, 255, 255);

class UIDrawing : public OnCanvas {
protected:
    // One window serves all tests of the suite. Its 1000 by 500 pixels match the units of the
    // canvas, which lets the tests use the same numbers for both.
    static void SetUpTestSuite() {
        OnCanvas::SetUpTestSuite();
        ASSERT_TRUE(Display::Open({.size = {1000, 500}, .hidden = true}));
    }
    static void TearDownTestSuite() { Display::Close(); }

    void Look() {
        // Runs first, so that changes made since the last frame are taken in before drawing.
        Run();
        Drawing::DrawFrame();
        m_Picture = Display::Capture();
    }
    const Image& Taken() const { return m_Picture; }
    void Expect(int x, int y, Pixel wanted) {
        // Places count from the bottom as in the UI, but image rows count from the top: y 110 in a
        // height of 500 is row 389. Each channel may be off by 2 for rounding.
        const Pixel seen = m_Picture.At(x, m_Picture.Height() - 1 - y);
        EXPECT_NEAR(seen.r, wanted.r, 2) << x << ", " << y;
        EXPECT_NEAR(seen.g, wanted.g, 2) << x << ", " << y;
        EXPECT_NEAR(seen.b, wanted.b, 2) << x << ", " << y;
    }
    // Without a sprite a picture is a plain rectangle of its color.
    Picture& AddPlain(Object& parent, const Rect& place, Pixel color) {
        Picture& picture = Add(parent, place);
        picture.SetColor(color);
        return picture;
    }

    /// Blue corners, green edges and a red middle, each of 4 pixels.
    static std::shared_ptr<Sprite> Frame() {
        Image image(12, 12);
        for (int y = 0; y < 12; ++y) {
            for (int x = 0; x < 12; ++x) {
                // Counts the directions in which the pixel lies in the middle third: (5, 5) gives
                // 2 and red, (5, 1) gives 1 and green, (1, 1) gives 0 and blue.
                const int middles = (x / 4 == 1) + (y / 4 == 1);
                image.At(x, y) = middles == 2 ? Red : middles == 1 ? Green : Blue;
            }
        }
        // Nearest filtering keeps the color borders sharp when the sprite is enlarged, so pixels
        // near them don't mix. The last argument sets borders of 4 for slicing.
        return Sprite::Create(Texture::Create(image, {.filter = TextureFilter::Nearest}), {0, 0, 12, 12},
            {0.5f, 0.5f}, {4, 4, 4, 4});
    }

private:
    Image m_Picture;
};

}

TEST_F(UIDrawing, PicturesFillTheirRectanglesInFourWays) {
    Picture& picture = Add(*root, {100, 100, 120, 60});
    picture.SetSprite(Frame());
    Look(); // stretched: parts of 40 x 20
    Expect(110, 110, Blue);
    Expect(160, 110, Green);
    Expect(160, 130, Red);
    Expect(99, 110, Black);
    // Sliced corners keep their 4 units while edges and middle stretch, so the point 10 units in,
    // blue before, is now red.
    picture.SetKind(Picture::Kind::Sliced);
    Look();
    Expect(102, 102, Blue);
    Expect(110, 102, Green);
    Expect(110, 110, Red);
    Expect(218, 158, Blue);
    // The whole sprite repeats every 12 units. The point (113, 118) lies 13 and 18 units in, which
    // is 1 and 6 within a tile: an edge, hence green.
    picture.SetKind(Picture::Kind::Tiled);
    Look();
    Expect(106, 106, Red);
    Expect(118, 118, Red);
    Expect(113, 118, Green);
    picture.SetSprite(nullptr);
    picture.SetKind(Picture::Kind::Filled);
    // A quarter of 120 units is 30, so the filling ends at x 130, between the two points.
    picture.SetFilling(0.25f);
    Look();
    Expect(125, 130, White);
    Expect(135, 130, Black);
    // The quarter starts above the center (160, 130) and covers the upper right. With false it
    // turns the other way and covers the upper left.
    picture.SetFillMethod(Picture::FillMethod::Radial360, 2); // clockwise from the top
    Look();
    Expect(200, 150, White);
    Expect(200, 110, Black);
    Expect(120, 150, Black);
    picture.SetFillMethod(Picture::FillMethod::Radial360, 2, false);
    Look();
    Expect(120, 150, White);
    Expect(200, 150, Black);
}

TEST_F(UIDrawing, APictureKeepsItsShape) {
    Picture& picture = Add(*root, {100, 100, 200, 60});
    picture.SetSprite(Frame());
    // A square sprite in 200 by 60 is drawn as 60 by 60 and ends at x 160.
    picture.SetKeepsAspect(true);
    Look();
    Expect(110, 110, Blue); // at the pivot's side
    Expect(130, 130, Red);
    Expect(170, 130, Black);
}

TEST_F(UIDrawing, GroupsAndMasksHoldForAllBelow) {
    UIRect& outer = AddRect(*root, {100, 100, 100, 100});
    AddPlain(outer.GetObject(), {0, 0, 300, 100}, White);
    auto* group = outer.GetObject().Add<UIGroup>();
    auto* mask = outer.GetObject().Add<Mask>();
    // White at half strength over black gives about 128. The child reaches to x 400, but the mask
    // ends it at 200.
    group->SetAlpha(0.5f);
    Look();
    Expect(150, 150, {128, 128, 128});
    Expect(250, 150, Black);
    // A radius of 50 makes a circle of the 100 by 100 mask. (103, 103) is about 66 from its center
    // and cut off; (150, 103) is 47 from it and stays.
    mask->SetRadius(50);
    Look();
    Expect(103, 103, Black);
    Expect(150, 103, {128, 128, 128});
    mask->SetEnabled(false);
    group->SetEnabled(false);
    Look();
    Expect(250, 150, White);
}

TEST_F(UIDrawing, CanvasesLieInTheirOrder) {
    AddPlain(*root, {0, 0, 100, 100}, Red);
    // Created between the red and the blue picture, so without an order of its own it is drawn
    // over the one and under the other.
    Object* nested = Object::Create("Nested", root);
    nested->Add<Canvas>()->GetRect().Fill();
    AddPlain(*nested, {0, 0, 100, 100}, Green);
    AddPlain(*root, {50, 0, 100, 100}, Blue);
    Look();
    Expect(20, 20, Green);
    Expect(70, 20, Blue);
    nested->Get<Canvas>()->SetOrder(1);
    Look();
    Expect(70, 20, Green);
    nested->Get<Canvas>()->SetEnabled(false);
    Look();
    Expect(20, 20, Red);
}

TEST_F(UIDrawing, ACamerasCanvasStandsInItsWorld) {
    auto* camera = Object::Create("Camera")->Add<Camera>();
    camera->clearing = Clearing::Plain;
    camera->background = {0, 0, 0, 1};
    camera->smoothEdges = false;
    camera->GetObject().SetPosition({3, 4, 5});
    camera->GetObject().SetEuler({0, 60, 0});
    AddPlain(*root, {100, 100, 50, 50}, Red);
    // The camera stands and looks at odd values on purpose: wherever it is, the canvas must fill
    // its view so that units still match pixels.
    canvas->SetCamera(camera, 5);
    Look();
    Expect(110, 110, Red);
    Expect(145, 145, Red);
    Expect(95, 110, Black);
    Expect(155, 110, Black);
    // Moving the camera moves the canvas as a whole, and that alone must not fill its list again.
    const std::size_t fills = canvas->FillCount();
    camera->GetObject().SetPosition({30, 4, 5}); // the canvas goes along
    Look();
    Expect(110, 110, Red);
    EXPECT_EQ(canvas->FillCount(), fills);
}

TEST_F(UIDrawing, WhatIsShownSmallerKeepsItsPlace) {
    UIRect& outer = AddRect(*root, {100, 100, 100, 100});
    AddPlain(outer.GetObject(), {0, 0, 100, 50}, Red);
    // Shrinks the drawing around the center: the rectangle from 100 to 200 is shown from 125 to
    // 175, and its red lower half ends at 150. Contains still goes by the full size.
    outer.SetShownScale(0.5f);
    Look();
    Expect(110, 110, Black);
    Expect(130, 130, Red);
    Expect(130, 155, Black);
    EXPECT_TRUE(outer.Contains({110, 110}));
}

TEST_F(UIDrawing, ScrolledTextsStayWhereTheyAreInTheirRows) {
    auto& view = Add<ScrollView>(*root, {100, 100, 300, 100});
    UIRect& content = AddRect(view.GetObject(), {0, 0, 300, 400});
    view.SetContent(&content);
    AddPlain(content.GetObject(), {10, 10.4f, 200, 60}, Blue);
    AddRect(content.GetObject(), {20, 20.7f, 200, 40}).GetObject().Add<Label>()->SetText("Ada");
    // Returns a copy of the picture, because the next Look replaces the captured one.
    const auto lookAt = [&](float place) {
        content.SetPosition({0, place});
        content.GetObject().GetInParents<ScrollView>()->SetEnabled(false); // it would spring back
        Look();
        return Taken();
    };
    const Image resting = lookAt(-20);
    // Tells whether b shows the same as a, moved up by whole pixels. Smaller rows are higher,
    // hence y - up. The compared area stays inside the view.
    const auto isSame = [](const Image& a, const Image& b, int up) {
        for (int y = 320; y < 390; ++y) {
            for (int x = 105; x < 330; ++x) {
                if (a.At(x, y) != b.At(x, y - up)) return false;
            }
        }
        return true;
    };
    // Moves of 0.3, 0.6 and 2.9 units come out as 0, 1 and 3 pixels, for the label and the plain
    // picture behind it alike, although both lie at fractions of their own.
    EXPECT_TRUE(isSame(resting, lookAt(-19.7f), 0));
    EXPECT_TRUE(isSame(resting, lookAt(-19.4f), 1));
    EXPECT_TRUE(isSame(resting, lookAt(-17.1f), 3));
}

TEST_F(UIDrawing, OnlyChangesFillTheListAnew) {
    Picture& picture = AddPlain(*root, {0, 0, 50, 50}, Red);
    Object& object = picture.GetObject();
    // Tells whether anything since the last call made the canvas fill its list; Fill leaves the
    // count alone when the list is still valid.
    const auto changes = [&] {
        Run();
        const std::size_t before = canvas->FillCount();
        canvas->Fill();
        return canvas->FillCount() != before;
    };
    EXPECT_TRUE(changes());
    EXPECT_FALSE(changes());
    Object::Create("Something in the world")->SetParent(Object::Create("Elsewhere"));
    EXPECT_FALSE(changes());
    // The causes run in this order and build on each other: "shown" needs "hidden" before it, and
    // after "replaced" neither object nor picture may be used, so "faded" works on the root.
    const std::pair<const char*, std::function<void()>> causes[] = {
        {"moved", [&] { object.SetLocalPosition({5, 5, 0}); }},
        {"turned", [&] { object.SetLocalEuler({0, 0, 20}); }},
        {"resized", [&] { picture.GetRect().SetWidth(70); }},
        {"tinted", [&] { picture.SetColor(Green); }},
        {"hidden", [&] { object.SetActive(false); }},
        {"shown", [&] { object.SetActive(true); }},
        {"replaced",
            [&] {
                object.Destroy();
                Add(*root, {0, 0, 50, 50});
            }},
        {"faded", [&] { root->Add<UIGroup>()->SetAlpha(0.5f); }},
    };
    for (const auto& [name, cause] : causes) {
        cause();
        EXPECT_TRUE(changes()) << name;
        EXPECT_FALSE(changes()) << name;
    }
}

TEST_F(UIDrawing, TextsThatPeopleWroteShowTheirTags) {
    auto* label = AddRect(*root, {0, 0, 900, 100}).GetObject().Add<Label>();
    label->SetText("See <link=\"help\">here</link>");
    EXPECT_EQ(label->Layout().Letters(), u"See here");
    // Letter 6 of "See here" is the r inside the link, and half the caret's height up is the
    // middle of the line. The other point lies on the S, outside the link.
    const TextCaret caret = label->Layout().CaretAt(6);
    const Vector2 screen = caret.bottom + Vector2(0, caret.height / 2);
    EXPECT_EQ(label->LinkAt(screen), "help");
    EXPECT_EQ(label->LinkAt({5, 50}), "");
    label->SetPlainText("<color=red>Bob");
    EXPECT_EQ(label->Layout().Letters(), u"<color=red>Bob");
    EXPECT_EQ(label->LinkAt(screen), "");
}
