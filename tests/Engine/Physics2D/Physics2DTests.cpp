/*
 * Runs the 2D physics through simulated frames and compares where bodies end up: at rest on a
 * floor, on rope joints, meeting a trigger and in a world stepped by hand. A ray against a 3D box
 * is checked too, without running a frame. The fixture pins the frame time, so a count of frames
 * stands for a known simulated time, and resets the frame state and the clock when a test ends.
 */
#include "Engine/Core/Time.h"
#include "Engine/Physics2D/BoxCollider.h"
#include "Engine/Physics2D/Collider2D.h"
#include "Engine/Physics2D/Joint2D.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Scene.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

class Physics2DTest : public testing::Test {
protected:
    Physics2DTest() { Time::SetFixedFrameTime(0.02f); }
    ~Physics2DTest() override {
        Frame::Reset();
        Time::SetFixedFrameTime(0);
    }
    static Body2D* MakeBox(const char* name, const Vector3& position, const Vector2& size) {
        Object* object = Object::Create(name);
        object->SetPosition(position);
        object->Add<BoxCollider2D>()->SetSize(size); // before its body, as files may have it
        return object->Add<Body2D>();
    }
    static void Run(float seconds) {
        // Fifty frames make a second because the constructor sets 0.02 s a frame; change one and
        // the other must follow. The product is cut to a whole number, so Run(0.1f) gives 5
        // frames.
        for (int i = 0; i < static_cast<int>(seconds * 50); ++i)
            Frame::Run();
    }
};

}

TEST_F(Physics2DTest, ThingsFallRestAndAreMovedByTheProgram) {
    Object* floor = Object::Create("Floor");
    floor->Add<BoxCollider2D>()->SetSize({10, 1});
    Body2D* box = MakeBox("Box", {0, 2, 7}, {0.2f, 0.2f});
    Run(2);
    // The floor is 1 high around y 0, so its top is at 0.5; the box rests half its own height
    // above that: 0.5 + 0.1 = 0.6.
    EXPECT_NEAR(box->GetObject().Position().y, 0.6f, 0.01f);
    EXPECT_EQ(box->GetObject().Position().z, 7);
    EXPECT_TRUE(box->IsResting());

    // A resting body has to wake when the program moves it: 0.1 s later it must be falling, but
    // not far below 3.
    box->GetObject().SetPosition({1, 3, 7});
    Run(0.1f);
    EXPECT_FALSE(box->IsResting());
    EXPECT_GT(box->GetObject().Position().y, 2.5f);

    box->SetKind(Body2D::Kind::Static);
    const float height = box->GetObject().Position().y;
    Run(0.5f);
    EXPECT_EQ(box->GetObject().Position().y, height);
}

TEST_F(Physics2DTest, APanelOnTwoRopesSwingsAndComesToRest) {
    Body2D* panel = MakeBox("Panel", {0, 0, 0}, {0.3f, 0.15f});
    panel->SetDamping(2.5f, 2.5f);
    for (const float side : {-0.1f, 0.1f}) {
        auto* rope = panel->GetObject().Add<DistanceJoint2D>();
        rope->anchor = {side, 0.07f};
        rope->connectedAnchor = {side, 0.5f};
        rope->distance = 0.4f;
        rope->maxOnly = true;
        rope->Rebuild();
    }
    Run(0.5f);
    panel->AddImpulse({0.8f, 0});
    float widest = 0;
    // The swing may peak at any moment, so x is looked at after each frame for a second; one look
    // at the end could find the panel near the middle.
    for (int i = 0; i < 50; ++i) {
        Run(0.02f);
        widest = std::max(widest, std::abs(panel->GetObject().Position().x));
    }
    EXPECT_GT(widest, 0.05f);
    Run(4);
    EXPECT_NEAR(panel->GetObject().Position().x, 0, 0.01f);
    // With no connected body the upper anchors are points in the world: 0.5 less 0.4 of rope less
    // 0.07 to the panel's anchor leaves its centre at 0.03.
    EXPECT_NEAR(panel->GetObject().Position().y, 0.03f, 0.01f);
    EXPECT_LT(std::abs(panel->Velocity().x), 0.01f);
}

TEST_F(Physics2DTest, JointsComeBackWithTheirBodiesAndAnchorsGoAlongWithTheirParents) {
    Object* menu = Object::Create("Menu");
    // The panel wakes before the body that it hangs on.
    Body2D* panel = MakeBox("Panel", {0, -1, 0}, {0.2f, 0.2f});
    Object* nail = Object::Create("Nail", menu);
    auto* body = nail->Add<Body2D>();
    body->SetKind(Body2D::Kind::Kinematic);
    panel->GetObject().SetParent(menu);
    panel->GetObject().SetAsFirstSibling();
    auto* rope = panel->GetObject().Add<DistanceJoint2D>();
    rope->connected = body;
    rope->autoDistance = rope->maxOnly = true;
    rope->Rebuild();
    Run(0.5f);
    EXPECT_NEAR(panel->GetObject().Position().y, -1, 0.01f);
    // Both bodies leave and come back, the panel first. If the joint weren't tied again once the
    // nail's body is there, the panel would fall below -1.
    menu->SetActive(false);
    menu->SetActive(true);
    Run(0.5f);
    EXPECT_NEAR(panel->GetObject().Position().y, -1, 0.01f);

    menu->SetPosition({0, 1, 0});
    Run(0.1f);
    // The nail must ride along with its parent; if its old place in the world were written back,
    // its local y would be -1.
    EXPECT_EQ(nail->LocalPosition().y, 0);
    nail->Destroy(); // and doesn't tie the panel to any other place
    Run(0.5f);
    EXPECT_LT(panel->GetObject().Position().y, -1);
}

TEST_F(Physics2DTest, ARayMeetsABoxFromOutside) {
    Object* area = Object::Create("Area");
    area->SetPosition({10, 0, 0});
    area->SetEuler({0, 90, 0});
    area->SetLocalScale({1, 1, 2});
    auto* box = area->Add<BoxCollider>();
    box->size = {2, 2, 4}; // reaches 4 to both sides in x
    const auto hit = box->Meet({{0, 0.5f, 0}, {1, 0, 0}});
    ASSERT_TRUE(hit);
    // The depth of 4 * 2 = 8 is turned into x, so the box spans 6 to 14 around x 10 and the ray
    // meets the near face at 6.
    EXPECT_NEAR(hit->distance, 6, 1e-4f);
    EXPECT_NEAR(hit->normal.x, -1, 1e-4f);
    EXPECT_FALSE(box->Meet({{0, 1.5f, 0}, {1, 0, 0}})); // past it
    EXPECT_FALSE(box->Meet({{0, 0, 0}, {-1, 0, 0}}));   // away from it
    EXPECT_FALSE(box->Meet({{12, 0, 0}, {-1, 0, 0}}));  // from inside
}

TEST_F(Physics2DTest, MeetingsAreToldAfterTheStepAndMayChangeTheWorld) {
    Object* gate = Object::Create("Gate");
    auto* trigger = gate->Add<BoxCollider2D>();
    trigger->SetTrigger(true);
    Body2D* box = MakeBox("Box", {0, 2, 0}, {0.2f, 0.2f});
    Body2D* ghost = MakeBox("Ghost", {0.3f, 2, 0}, {0.2f, 0.2f});
    // The ghost falls beside the box; setting this pair aside before the first frame keeps the
    // count at 1 and the ghost alive.
    World2D::Of(Scene::Active())->IgnoreCollision(*trigger, *ghost->Get<Collider2D>());
    int entered = 0;
    trigger->entered.Add([&](Collider2D&, Collider2D& other) {
        ++entered;
        other.GetObject().DestroyImmediately();
    });
    // The handler destroys the box, after which the raw pointer must not be used; the Ref turns
    // false instead.
    const Ref<Body2D> watched = box;
    Run(1);
    EXPECT_EQ(entered, 1);
    EXPECT_FALSE(watched);
    EXPECT_FALSE(ghost->IsDestroyed());
}

TEST_F(Physics2DTest, AWorldOfItsOwnStandsStillUntilItIsStepped) {
    Scene* scene = Scene::Create("Physics_Menu");
    const auto world = World2D::Of(*scene);
    world->stepsItself = false;
    Object* object = Object::Create("Wheel");
    scene->Take(*object);
    object->Add<CircleCollider2D>();
    object->Add<Body2D>();
    Run(0.2f);
    EXPECT_EQ(object->Position().y, 0);
    for (int i = 0; i < 10; ++i)
        world->Step(0.02f);
    EXPECT_LT(object->Position().y, -0.15f);
}
