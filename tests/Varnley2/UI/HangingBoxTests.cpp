/*
 * Hangs a box on two ropes in a menu and follows it through rest, fall, taps and the end of its
 * menu. The box that is seen is a picture; a copy of it in a physics world does the moving, at the
 * scale of PhysicsRoot. Tests move or tap the one and read the place of the other, so they cover
 * the link between both.
 */
#include "Engine/Assets/Template.h"
#include "Engine/Core/Time.h"
#include "Engine/Input/Input.h"
#include "Engine/Physics2D/Body2D.h"
#include "Engine/Physics2D/Collider2D.h"
#include "Engine/Render/Display.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Scene.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/UI.h"
#include "Varnley2/App/Program.h"
#include "Varnley2/UI/Hanging/HangingBox.h"
#include <gtest/gtest.h>

using namespace Engine;
using namespace VRN2;

namespace {

/// A menu with one box of 1000 x 600 units, on two ropes of 800 units that are tied 300 beside its middle.
constexpr const char* Menu = R"({
    "UIRect": {"anchors": "Fill"}, "MenuPhysicsRoot": {},
    "children": [{
        "name": "Holder", "UIRect": {"position": [200, 0]},
        "HangingBox": {"windForce": 0, "ropes": [{"transform": "Left"}, {"boxAnchor": [1, 1], "transform": "Right"}, {"name": "no picture"}]},
        "children": [
            {"name": "Left", "UIRect": {"position": [-300, 700], "size": [30, 800]}},
            {"name": "Right", "UIRect": {"position": [300, 700], "size": [30, 800]}},
            {"name": "Box", "UIRect": {"size": [1000, 600]}}
        ]
    }]
})";

// Reads the menu, puts a copy of it on a new canvas and runs a moment before each test. The
// objects belong to the scene, so the fixture keeps plain pointers to them and owns the template
// alone.
class HangingBoxTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        RegisterTypes();
        Input::Start();
        UI::Start();
    }

    HangingBoxTest() : original(Template::Read("Menu", Menu)) {
        // One frame is one step of the physics, so runs are the same on every machine.
        Time::SetFixedFrameTime(Time::FixedStep);
        Display::SetSize({1920, 1080});
        canvas = Object::Create("Canvas");
        canvas->Add<Canvas>();
        canvas->Add<ScreenScaler>();
        // The message is made only when the check fails, so front() is not called on an empty
        // list.
        EXPECT_TRUE(original->Problems().empty()) << original->Problems().front();
        menu = original->Copy(canvas);
        box = menu->GetInChildren<HangingBox>();
        Run(0.1f);
    }
    ~HangingBoxTest() override {
        // Clears the scene while the template still lives, since members go after this body. Held
        // buttons and the fixed frame time would otherwise reach the next test.
        Frame::Reset();
        Input::ReleaseAll();
        Time::SetFixedFrameTime(0);
    }

    static void Run(float seconds) {
        for (int i = 0; i < std::lround(seconds / Time::FixedStep); ++i)
            Frame::Run();
    }
    // The place of the picture within its holder, in units of the menu.
    Vector2 Place() const { return box->Box()->GetObject().LocalPosition(); }

    std::unique_ptr<Template> original;
    Object* canvas;
    Object* menu;
    HangingBox* box;
};

}

TEST_F(HangingBoxTest, HangsWhereItsPicturesStand) {
    const HangingBox::Rope& rope = box->Ropes()[0];
    // The picture of the rope is 800 high around y = 700, so its upper end is at 1100. The box is
    // 600 high and has its upper edge at 300, which leaves 1100 - 300 = 800 for the rope.
    EXPECT_EQ(rope.position, Vector2(-300, 1100));
    EXPECT_NEAR(rope.length, 800, 0.01f);
    EXPECT_EQ(box->GetLocalRopeAnchorPosition(rope), Vector2(-300, 300));
    Run(1);
    EXPECT_NEAR(Place().x, 0, 2);
    EXPECT_NEAR(Place().y, 0, 2);
    // The box swings within its holder, and the holder itself must not move.
    EXPECT_EQ(box->GetObject().LocalPosition(), Vector3(200, 0, 0));
}

TEST_F(HangingBoxTest, FallsIntoItsRopesAndComesToRest) {
    Object& copy = *box->PhysicsBox();
    // A static body does not fall, so the box stays where it is put until the picture has followed
    // it. Made dynamic again, it drops from the height of the upper rope ends, 50 beside its
    // middle.
    copy.Get<Body2D>()->SetKind(Body2D::Kind::Static);
    copy.SetLocalPosition(Vector3(50, 1100, 0) * PhysicsRoot::DefaultScale);
    Run(0.5f);
    EXPECT_NEAR(Place().y, 1100, 0.1f);

    copy.Get<Body2D>()->SetKind(Body2D::Kind::Dynamic);
    Run(5);
    EXPECT_NEAR(Place().x, 0, 5);
    EXPECT_NEAR(Place().y, 0, 5);
    // The pictures of the ropes lead to the box.
    const UIRect& rope = *box->Ropes()[1].transform;
    // Corner 0 is the lower left and corner 1 the upper left, so this compares the lower end of
    // the rope with the upper edge of the box.
    EXPECT_NEAR(rope.WorldCorners()[0].y, box->Box()->WorldCorners()[1].y, 3);
    EXPECT_NEAR(rope.Size().y, 800, 5);
}

TEST_F(HangingBoxTest, ATapPushesItAwayOnlyWhileTheMenuTakesTaps) {
    const Vector2 leftEdge = (box->Box()->WorldCorners()[0] + box->Box()->WorldCorners()[1]) / 2.0f;
    const auto tap = [&] {
        // Ten to the right of the left edge is just inside the box, so a push away from the finger
        // goes to the right.
        const Vector2 finger = leftEdge + Vector2(10, 0);
        Input::Send({.kind = InputEvent::Kind::MouseDown, .position = finger});
        Run(0.02f);
        Input::Send({.kind = InputEvent::Kind::MouseUp, .position = finger});
        // The box swings back after the push, so its farthest place within half a second tells
        // more than its last.
        float farthest = 0;
        for (int i = 0; i < 25; ++i) {
            Run(0.02f);
            farthest = std::max(farthest, Place().x);
        }
        return farthest;
    };
    // The tap without effect comes first: leftEdge was measured once, and the box has to be there
    // still for the second tap.
    box->SetClickInteractable(false);
    EXPECT_LT(tap(), 2);
    box->SetClickInteractable(true);
    EXPECT_GT(tap(), 10);
}

TEST_F(HangingBoxTest, EachMenuHasAWorldOfItsOwnThatGoesWithIt) {
    EXPECT_TRUE(Scene::Find("Physics_Menu(Clone)"));
    // The second copy has the same name as the first, so its world gets a 0 at the end.
    Object* second = original->Copy(canvas);
    Run(0.02f);
    EXPECT_TRUE(Scene::Find("Physics_Menu(Clone)0"));
    second->Destroy();
    Run(0.1f);
    EXPECT_FALSE(Scene::Find("Physics_Menu(Clone)0"));
    EXPECT_TRUE(Scene::Find("Physics_Menu(Clone)"));
}
