#include "Engine/Animation/Tween.h"
#include "Engine/Core/Enum.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Frame.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

class TweenTest : public testing::Test {
protected:
    TweenTest() { Time::SetFixedFrameTime(0.1f); }
    ~TweenTest() override {
        Frame::Reset();
        Time::SetFixedFrameTime(0);
    }
    static void Run(int frames) {
        for (int i = 0; i < frames; ++i) Frame::Run();
    }
};

}

TEST(EaseTest, EveryCurveBeginsAndEndsExactly) {
    for (const EnumInfo::Entry& entry : EnumOf<Ease>().Entries()) {
        const auto ease = static_cast<Ease>(entry.value);
        EXPECT_EQ(Eased(ease, 0), 0) << entry.name;
        EXPECT_EQ(Eased(ease, 1), ease == Ease::Punch ? 0 : 1) << entry.name;
        // No jump at either end nor in the middle.
        float last = 0;
        for (int i = 1; i <= 1000; ++i) {
            const float now = Eased(ease, static_cast<float>(i) / 1000);
            EXPECT_LT(std::abs(now - last), 0.03f) << entry.name << " at " << i;
            last = now;
        }
    }
    EXPECT_GT(Eased(Ease::OutBack, 0.7f), 1);
    EXPECT_LT(Eased(Ease::InBack, 0.3f), 0);
    EXPECT_FLOAT_EQ(Eased(Ease::InOutQuad, 0.5f), 0.5f);
}

TEST_F(TweenTest, WaitsWithoutTouchingAndReadsItsStartThen) {
    Object* card = Object::Create("Card");
    bool done = false;
    const Tween tween = Tween::MoveLocal(*card, {10, 0, 0}, 0.5f).SetDelay(0.35f).SetOnComplete([&] { done = true; });
    Run(3);
    card->SetLocalPosition({4, 0, 0});
    Run(2);
    EXPECT_GT(card->LocalPosition().x, 4);
    EXPECT_LT(card->LocalPosition().x, 7);
    Run(4);
    EXPECT_EQ(card->LocalPosition().x, 10);
    EXPECT_TRUE(done);
    EXPECT_FALSE(tween.IsRunning());
}

TEST_F(TweenTest, LoopsBackAndForthAndJumpsToItsEnd) {
    float value = -1;
    Tween swing = Tween::Value(0, 1, 0.2f, [&](float now) { value = now; }).SetLoops(2).SetPingPong();
    Run(5);
    EXPECT_EQ(value, 0);
    EXPECT_FALSE(swing.IsRunning());

    int completed = 0;
    Tween endless = Tween::Value(0, 1, 0.2f, [&](float now) { value = now; }).SetLoops(-1).SetOnComplete([&] { ++completed; });
    Run(50);
    EXPECT_TRUE(endless.IsRunning());
    endless.Finish(false);
    EXPECT_EQ(value, 1);
    endless.Finish();
    EXPECT_EQ(completed, 0);
}

TEST_F(TweenTest, DiesWithItsObjectAndMayChangeOthersWhileItRuns) {
    Object* card = Object::Create("Card");
    Object* other = Object::Create("Other");
    Tween::Scale(*other, {3, 3, 3}, 10);
    Tween::RotateBy(*card, {0, 0, 1}, -360, 0.4f).SetLoops(-1);
    Tween::Value(0, 1, 0.1f, [&](float) {
        card->Destroy();
        Tween::CancelAllOf(*other);
        for (int i = 0; i < 100; ++i) Tween::Value(0, 1, 1, [](float) {});
    });
    Run(3);
    EXPECT_EQ(Tween::RunningCount(), 100);
}

TEST_F(TweenTest, TurnsTheShorterWay) {
    Object* dial = Object::Create("Dial");
    dial->SetLocalEuler({0, 0, 350});
    Tween::RotateTo(*dial, 2, 20, 1);
    Run(5);
    EXPECT_NEAR(dial->LocalEuler().z, 5, 0.1f);
    Run(6);
    EXPECT_NEAR(dial->LocalEuler().z, 20, 0.01f);
}
