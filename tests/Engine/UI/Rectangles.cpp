/*
 * Checks where rectangles end up on the screen: from anchors, pivots and margins, after moves and
 * under new parents, and on canvases that are scaled or stand before a camera. ExpectAt compares
 * world corners with a rectangle given by its lower left corner and size. Without a camera one
 * world unit is one pixel, so the wanted numbers can be read as pixels. Position, in contrast,
 * counts from the anchor, and several tests check both.
 */
#include "Engine/Render/Camera.h"
#include "Screen.h"

using namespace Engine;

class Rectangles : public OnCanvas {};

namespace {

void ExpectAt(const UIRect& rect, const Rect& wanted) {
    // Corner 0 is the lower left and corner 2 the upper right; two opposite corners settle a
    // rectangle that is not turned.
    const auto corners = rect.WorldCorners();
    EXPECT_NEAR(corners[0].x, wanted.x, 0.01f);
    EXPECT_NEAR(corners[0].y, wanted.y, 0.01f);
    EXPECT_NEAR(corners[2].x, wanted.Right(), 0.01f);
    EXPECT_NEAR(corners[2].y, wanted.Top(), 0.01f);
}

}

TEST_F(Rectangles, FollowTheirAnchors) {
    // Margins run left, bottom, right, top and count only along a stretched axis: FillLeft ignores
    // both 9s and keeps a width of 100. A size along a stretched axis is added to the parent's, so
    // -100 gives 900 of 1000. With TopRight the corner lies at 995, 494, and 30 x 40 less is 965,
    // 454.
    const struct {
        const char* file;
        Rect wanted;
    } cases[] = {
        {R"({})", {450, 200, 100, 100}},
        {R"({"anchors": "BottomLeft", "pivot": [0, 0], "size": [30, 40]})", {0, 0, 30, 40}},
        {R"({"anchors": "TopRight", "pivot": [1, 1], "size": [30, 40], "position": [-5, -6]})",
            {965, 454, 30, 40}},
        {R"({"anchors": "Fill"})", {0, 0, 1000, 500}},
        {R"({"anchors": "Fill", "margins": [10, 20, 30, 40]})", {10, 20, 960, 440}},
        {R"({"anchors": "FillTop", "pivot": [0.5, 1], "size": [-100, 60]})", {50, 440, 900, 60}},
        {R"({"anchors": "FillLeft", "pivot": [0, 0.5], "margins": [9, 20, 9, 40]})", {0, 20, 100, 440}},
        {R"({"anchors": [0.1, 0.2, 0.5, 0.4]})", {100, 100, 400, 100}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.file);
        const auto made = Template::Read("Rect", std::string(R"({"UIRect": )") + each.file + "}");
        // The message is built only when the check fails, so front() is not reached with an empty
        // list.
        ASSERT_TRUE(made->Problems().empty()) << made->Problems().front();
        Object* object = made->Copy(root);
        ExpectAt(*object->Get<UIRect>(), each.wanted);
        // A copy of the living object must land in the same place as the one made from the
        // template.
        ExpectAt(*Copy(*object, root)->Get<UIRect>(), each.wanted);
    }
}

TEST_F(Rectangles, CornersComeInAFixedOrder) {
    const auto corners = AddRect(*root, {10, 20, 100, 50}).WorldCorners();
    EXPECT_EQ(corners[0], Vector3(10, 20, 0));
    EXPECT_EQ(corners[1], Vector3(10, 70, 0));
    EXPECT_EQ(corners[2], Vector3(110, 70, 0));
    EXPECT_EQ(corners[3], Vector3(110, 20, 0));
}

TEST_F(Rectangles, MovingTheObjectMovesTheRectangle) {
    UIRect& outer = AddRect(*root, {100, 100, 200, 100});
    UIRect& inner = AddRect(outer.GetObject(), {0, 0, 10, 10});
    // The inner rectangle now hangs on the outer one's upper right corner, at 100 + 200 and 100 +
    // 100.
    inner.SetAnchors({{1, 1}, {1, 1}});
    ExpectAt(inner, {300, 200, 10, 10});

    outer.GetObject().SetPosition({50, 60, 0});
    ExpectAt(*Copy(outer.GetObject(), root)->Get<UIRect>(), {50, 60, 200, 100});
    EXPECT_EQ(outer.Position(), Vector2(50, 60));
    ExpectAt(inner, {250, 160, 10, 10});
    // A local position counts from the parent's pivot, here its lower left corner, but Position
    // counts from the anchor, which is 200, 100 further on. That distance is kept when the outer
    // one grows to 300, so the inner one moves to 50 + 300 - 200 = 150.
    inner.GetObject().SetLocalPosition({0, 0, 0});
    EXPECT_EQ(inner.Position(), Vector2(-200, -100)); // from its anchor
    outer.SetSize({300, 100});
    ExpectAt(inner, {150, 60, 10, 10});
}

TEST_F(Rectangles, ReachTheirParentsEdgesByOffsets) {
    UIRect& outer = AddRect(*root, {100, 100, 200, 100});
    UIRect& inner = AddRect(outer.GetObject(), {0, 0, 10, 10});
    inner.Fill();
    inner.SetOffsetMin({5, 6});
    inner.SetOffsetMax({-7, -8});
    // Each offset starts from its own anchor corner, so the size is 200 - 5 - 7 by 100 - 6 - 8.
    // SizeDelta is the upper offset minus the lower one.
    ExpectAt(inner, {105, 106, 188, 86});
    EXPECT_EQ(inner.OffsetMin(), Vector2(5, 6));
    EXPECT_EQ(inner.OffsetMax(), Vector2(-7, -8));
    EXPECT_EQ(inner.SizeDelta(), Vector2(-12, -14));
}

TEST_F(Rectangles, TakeTheirPlaceUnderAnotherParent) {
    UIRect& first = AddRect(*root, {0, 0, 200, 100});
    UIRect& second = AddRect(*root, {300, 200, 400, 200});
    UIRect& child = AddRect(first.GetObject(), {10, 10, 0, 0});
    child.Fill();
    // With false the anchors and offsets are kept rather than the place in the world, so the child
    // fills its new parent. Without it, as for the fixed one below, the place in the world stays
    // and the position is worked out anew: 10 - 300 and 10 - 200.
    child.GetObject().SetParent(&second.GetObject(), false);
    ExpectAt(child, {300, 200, 400, 200});

    UIRect& fixed = AddRect(first.GetObject(), {10, 10, 20, 20});
    fixed.GetObject().SetParent(&second.GetObject());
    ExpectAt(fixed, {10, 10, 20, 20}); // in the world
    EXPECT_EQ(fixed.Position(), Vector2(-290, -190));
}

TEST_F(Rectangles, FindPointsOfTheScreen) {
    UIRect& rect = AddRect(*root, {100, 100, 200, 100});
    // Scaling starts from the pivot at the lower left, so the rectangle covers 100 to 500 across
    // and 100 to 300 upwards. A point 40, 60 away from that corner is at 20, 30 in local units.
    rect.GetObject().SetLocalScale({2, 2, 1});
    EXPECT_EQ(rect.ScreenToLocal({140, 160}), Vector2(20, 30));
    EXPECT_TRUE(rect.Contains({499, 299}));
    EXPECT_FALSE(rect.Contains({501, 299}));
    rect.GetObject().SetLocalEuler({0, 90, 0}); // seen from the side
    EXPECT_EQ(rect.ScreenToLocal({140, 160}), std::nullopt);
}

TEST_F(Rectangles, ACanvasFillsTheScreenInItsOwnUnits) {
    auto* scaler = root->Add<ScreenScaler>();
    // The scaler starts out from 3840 x 2160. Match 0 goes by the width and 1 by the height;
    // halfway, the two ratios meet in their geometric mean. For 960 x 2160 they are 0.25 and 1,
    // which gives 0.5 and so 1920 x 4320, where a plain mean would give 0.625.
    const struct {
        Vector2Int screen;
        float match;
        Vector2 size;
    } cases[] = {
        {{1920, 1080}, 0, {3840, 2160}},
        {{1000, 1000}, 0, {3840, 3840}},
        {{1000, 1000}, 1, {2160, 2160}},
        {{960, 2160}, 0.5f, {1920, 4320}},
    };
    for (const auto& each : cases) {
        Display::SetSize(each.screen);
        scaler->SetMatch(each.match);
        Run();
        EXPECT_NEAR(canvas->GetRect().Size().x, each.size.x, 0.1f);
        EXPECT_NEAR(canvas->GetRect().Size().y, each.size.y, 0.1f);
        // However many units the canvas counts, its corners stay on those of the screen in pixels.
        ExpectAt(canvas->GetRect(), {0, 0, float(each.screen.x), float(each.screen.y)});
        EXPECT_EQ(root->Position(), Vector3(float(each.screen.x) / 2, float(each.screen.y) / 2, 0));
    }
}

TEST_F(Rectangles, ACanvasStandsInFrontOfItsCamera) {
    auto* camera = Object::Create("Camera")->Add<Camera>();
    camera->GetObject().SetPosition({5, 6, 7});
    camera->GetObject().SetEuler({20, 130, 0});
    canvas->SetCamera(camera, 4);
    Run();
    UIRect& rect = AddRect(*root, {100, 50, 200, 100});
    const auto corners = rect.WorldCorners();
    const Vector3 low = camera->WorldToScreen(corners[0]), high = camera->WorldToScreen(corners[2]);
    EXPECT_NEAR(low.x, 100, 0.1f);
    EXPECT_NEAR(low.y, 50, 0.1f);
    // z is the distance from the camera, the 4 given to SetCamera. The pixels must come out right
    // although the camera is moved and turned.
    EXPECT_NEAR(low.z, 4, 0.001f);
    EXPECT_NEAR(high.x, 300, 0.1f);
    EXPECT_NEAR(high.y, 150, 0.1f);
    const std::optional<Vector2> local = rect.ScreenToLocal({110, 70});
    ASSERT_TRUE(local);
    EXPECT_NEAR(local->x, 10, 0.1f);
    EXPECT_NEAR(local->y, 20, 0.1f);
}
