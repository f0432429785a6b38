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
        rig->blendTime = 1;
    }
    ~CameraRigTest() override {
        Frame::Reset();
        Time::SetFixedFrameTime(0);
    }
    static VirtualCamera* Make(const char* name, const Vector3& position) {
        Object* object = Object::Create(name);
        object->SetActive(false);
        object->SetPosition(position);
        return object->Add<VirtualCamera>();
    }
    static void Run(int frames) {
        for (int i = 0; i < frames; ++i) Frame::Run();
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

    map->GetObject().SetActive(true);
    EXPECT_TRUE(rig->IsBlending());
    Run(5);
    EXPECT_NEAR(rig->GetObject().Position().x, 5, 0.1f);
    EXPECT_TRUE(rig->IsBlending());
    Run(6);
    EXPECT_FALSE(rig->IsBlending());
    EXPECT_EQ(rig->GetObject().Position().x, 10);
    EXPECT_EQ(camera->fieldOfView, 80);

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
    behind->rank = 2;
    VirtualCamera* other = Make("vcam_other", {99, 0, 0});
    VirtualCamera* hidden = Make("vcam_hidden", {50, 0, 0});
    hidden->rank = 9;
    hidden->GetObject().SetLayer(12);
    camera->layers = ~(1u << 12);
    for (VirtualCamera* all : {behind, other, hidden}) all->GetObject().SetActive(true);
    Run(1);
    EXPECT_EQ(rig->Current(), behind);
    EXPECT_EQ(rig->GetObject().Position(), Vector3(5, 3, 1));
    EXPECT_NEAR(glm::dot(rig->GetObject().Forward(), Normalized({0, -3, 4})), 1, 1e-4f);
    car->SetEuler({0, 90, 0});
    Run(1);
    EXPECT_NEAR(rig->GetObject().Position().x, 1, 1e-3f);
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
    do {
        Frame::Run();
        EXPECT_LE(confetti->Count(), 60u);
        if (frames == 3) EXPECT_GT(confetti->Count(), 25u);
    } while (!confetti->IsStopped() && ++frames < 100);
    EXPECT_GE(frames, 9);
    EXPECT_LE(frames, 16);
    Frame::Reset();
    Time::SetFixedFrameTime(0);
}
