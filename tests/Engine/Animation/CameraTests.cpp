/*
 * Checks which virtual camera a rig chooses and how it carries the real camera there, and how many
 * particles a system makes before it ends. The rig shares its object with the camera; in each
 * frame it takes over the place and the field of view of the chosen virtual camera. Activating the
 * object of a virtual camera is what makes it a candidate. Every test steps with a fixed frame
 * time and resets frames and time at its end, because others share them.
 */
#include "Engine/Animation/CameraRig.h"
#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Core/Time.h"
#include "Engine/Render/Camera.h"
#include "Engine/Scene/Frame.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

class CameraRigTest : public testing::Test {
protected:
    CameraRigTest() {
        Time::SetFixedFrameTime(0.1f);
        Object* eye = Object::Create("Eye");
        camera = eye->Add<Camera>();
        rig = eye->Add<CameraRig>();
        // Ten frames of 0.1 seconds, which the counts of frames below rely on.
        rig->blendTime = 1;
    }
    ~CameraRigTest() override {
        Frame::Reset();
        Time::SetFixedFrameTime(0);
    }
    // The object is inactive before the component is added, so that a test can set rank, layer and
    // target first. SetActive(true) then offers a finished camera to the rig.
    static VirtualCamera* Make(const char* name, const Vector3& position) {
        Object* object = Object::Create(name);
        object->SetActive(false);
        object->SetPosition(position);
        return object->Add<VirtualCamera>();
    }
    static void Run(int frames) {
        for (int i = 0; i < frames; ++i)
            Frame::Run();
    }

    Camera* camera;
    CameraRig* rig;
};

}

TEST_F(CameraRigTest, SaysBlendingFromTheSwitchUntilItArrives) {
    VirtualCamera* start = Make("vcam_start", {0, 0, 0});
    VirtualCamera* map = Make("vcam_map", {10, 0, 0});
    map->fieldOfView = 80;
    start->GetObject().SetActive(true);
    EXPECT_FALSE(rig->IsBlending()); // the first one is a cut
    Run(1);
    EXPECT_EQ(camera->fieldOfView, 50);

    // Both have the same rank, so the one activated last wins. IsBlending must say so at once,
    // before a frame has run.
    map->GetObject().SetActive(true);
    EXPECT_TRUE(rig->IsBlending());
    Run(5);
    EXPECT_NEAR(rig->GetObject().Position().x, 5, 0.1f);
    EXPECT_TRUE(rig->IsBlending());
    // Eleven frames in all are longer than the blend, so the rig must stand exactly on its goal
    // and not merely near it.
    Run(6);
    EXPECT_FALSE(rig->IsBlending());
    EXPECT_EQ(rig->GetObject().Position().x, 10);
    EXPECT_EQ(camera->fieldOfView, 80);

    // While the rig is off it misses that the map goes. Switched on again, it cuts to the
    // remaining camera instead of blending from where it stood.
    rig->SetEnabled(false);
    map->GetObject().SetActive(false);
    rig->SetEnabled(true);
    EXPECT_FALSE(rig->IsBlending());
    Run(1);
    EXPECT_EQ(rig->GetObject().Position().x, 0);
}

TEST_F(CameraRigTest, RankAndLayersDecideAndATargetIsFollowed) {
    Object* car = Object::Create("Car");
    car->SetPosition({5, 0, 5});
    VirtualCamera* behind = Make("vcam_vehicle", {0, 0, 0});
    behind->body = VirtualCamera::Body::Behind;
    behind->follow = car;
    behind->lookAt = car;
    behind->offset = {0, 3, -4};
    // Higher than the rank of the other one, which therefore loses although it is activated later.
    behind->rank = 2;
    VirtualCamera* other = Make("vcam_other", {99, 0, 0});
    VirtualCamera* hidden = Make("vcam_hidden", {50, 0, 0});
    // The highest rank of the three, yet never chosen: its layer 12 is the one bit that the mask
    // of the camera leaves out.
    hidden->rank = 9;
    hidden->GetObject().SetLayer(12);
    camera->layers = ~(1u << 12);
    for (VirtualCamera* all : {behind, other, hidden})
        all->GetObject().SetActive(true);
    Run(1);
    EXPECT_EQ(rig->Current(), behind);
    // The car at (5, 0, 5) plus the offset (0, 3, -4). From there the car lies in the direction
    // (0, -3, 4).
    EXPECT_EQ(rig->GetObject().Position(), Vector3(5, 3, 1));
    EXPECT_NEAR(glm::dot(rig->GetObject().Forward(), Normalized({0, -3, 4})), 1, 1e-4f);
    // Behind turns the offset with the car: the 4 behind it now lie along x, so 5 - 4 = 1.
    car->SetEuler({0, 90, 0});
    Run(1);
    EXPECT_NEAR(rig->GetObject().Position().x, 1, 1e-3f);
}

TEST_F(CameraRigTest, StaysWhereItIsWhenItLosesItsTargetOrAllCameras) {
    Object* car = Object::Create("Car");
    VirtualCamera* map = Make("vcam_mapzoom", {0, 30, 0});
    map->body = VirtualCamera::Body::Offset;
    map->follow = map->lookAt = car;
    map->offset = {0, 70, -40};
    map->GetObject().SetActive(true);
    Run(1);
    const Quaternion turned = rig->GetObject().Rotation();
    // Without a target the virtual camera keeps the place the following gave it, and doesn't
    // return to (0, 30, 0), where it was made.
    map->follow = map->lookAt = nullptr;
    Run(1);
    EXPECT_EQ(rig->GetObject().Position(), Vector3(0, 70, -40));
    // A quaternion and its negative are the same rotation, hence the absolute value.
    EXPECT_NEAR(std::abs(glm::dot(rig->GetObject().Rotation(), turned)), 1, 1e-5f);
    map->GetObject().SetPosition({5, 70, -40}); // the program leads it now
    Run(1);
    EXPECT_EQ(rig->GetObject().Position().x, 5);

    // With damping the rig lags behind. A frame without time must neither move it nor let it jump
    // to 9, and the first frame with time brings it only part of the way.
    map->damping = 1;
    map->GetObject().SetPosition({9, 70, -40});
    Time::SetScale(0);
    Run(2);
    EXPECT_EQ(rig->GetObject().Position().x, 5); // a pause is no jump
    Time::SetScale(1);
    Run(1);
    EXPECT_GT(rig->GetObject().Position().x, 5);
    EXPECT_LT(rig->GetObject().Position().x, 9);

    Make("vcam_other", {0, 0, 0})->GetObject().SetActive(true);
    Run(1);
    EXPECT_TRUE(rig->IsBlending());
    // With both cameras gone there is no goal left to arrive at, so the blend has to end right
    // here.
    Object::FindActive("vcam_other")->Destroy();
    Object::FindActive("vcam_mapzoom")->Destroy();
    EXPECT_FALSE(rig->IsBlending()); // nobody would ever end that
}

// A rate of 20 over 0.6 seconds makes 12 particles, though the third frame reaches to 0.75 and the
// run goes on to 2 seconds: only the part of a frame within the duration counts. They live for 9
// seconds, so none is missing from the count.
TEST(ParticleTest, AreAsManyAndAsFarApartInLongFrames) {
    Time::SetFixedFrameTime(0.25f);
    auto* smoke = Object::Create("Smoke")->Add<ParticleSystem>();
    smoke->rate = 20;
    smoke->duration = 0.6f;
    smoke->lifetime = {9, 9};
    for (int i = 0; i < 8; ++i)
        Frame::Run();
    EXPECT_EQ(smoke->Count(), 12u);
    // It plays again whenever it is shown, and never waits for an end that can't come.
    smoke->GetObject().SetActive(false);
    // Has no effect on a hidden object. Showing it starts afresh, and one frame gives 20 * 0.25 =
    // 5 without the 12 from before.
    smoke->Play();
    EXPECT_TRUE(smoke->IsStopped());
    smoke->GetObject().SetActive(true);
    Frame::Run();
    EXPECT_EQ(smoke->Count(), 5u);
    Frame::Reset();
    Time::SetFixedFrameTime(0);
}

TEST(ParticleTest, ComesToItsEndByItself) {
    Time::SetFixedFrameTime(0.1f);
    auto* confetti = Object::Create("Confetti")->Add<ParticleSystem>();
    confetti->burst = 20;
    confetti->rate = 50;
    confetti->most = 60;
    confetti->duration = 0.5f;
    confetti->lifetime = {0.5f, 1};
    int frames = 0;
    // After the fourth frame there are about 20 + 50 * 0.4 = 40 particles, none old enough to die.
    // The limit of 100 keeps a system that never stops from hanging the test.
    do {
        Frame::Run();
        EXPECT_LE(confetti->Count(), 60u);
        if (frames == 3) EXPECT_GT(confetti->Count(), 25u);
    } while (!confetti->IsStopped() && ++frames < 100);
    // The last particles appear at about 0.5 seconds and live for 0.5 to 1, so the end comes
    // between about 1 and 1.5 seconds. The counter is one less than the frames run, because the
    // last one isn't added.
    EXPECT_GE(frames, 9);
    EXPECT_LE(frames, 16);
    Frame::Reset();
    Time::SetFixedFrameTime(0);
}
