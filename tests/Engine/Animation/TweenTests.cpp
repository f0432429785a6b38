/*
 * Checks the easing curves and the tweens that carry numbers, places, turns and colours over time.
 * Tweens advance in Frame::Run, so a test starts them, runs a counted number of frames of 0.1
 * seconds and looks at the result. Several tests cancel, finish or destroy something from within a
 * callback, while the tweens are being worked through. The fixture resets frames and time, which
 * all tests share.
 */
#include "Engine/Animation/Tween.h"
#include "Engine/Core/Enum.h"
#include "Engine/Core/Time.h"
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Scene/Frame.h"
#include "Engine/UI/Picture.h"
#include "Engine/UI/UIGroup.h"
#include "Engine/UI/UIRect.h"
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
        for (int i = 0; i < frames; ++i)
            Frame::Run();
    }
};

}

TEST(EaseTest, EveryCurveBeginsAndEndsExactly) {
    // Goes through the entries of the enumeration, so an ease added there is tested without a
    // change here.
    for (const EnumInfo::Entry& entry : EnumOf<Ease>().Entries()) {
        const auto ease = static_cast<Ease>(entry.value);
        EXPECT_EQ(Eased(ease, 0), 0) << entry.name;
        // Punch swings out and comes back, so it ends where it began.
        EXPECT_EQ(Eased(ease, 1), ease == Ease::Punch ? 0 : 1) << entry.name;
        // No jump at either end nor in the middle.
        float last = 0;
        for (int i = 1; i <= 1000; ++i) {
            const float now = Eased(ease, static_cast<float>(i) / 1000);
            // A step is a thousandth of the way, so even a curve thirty times as steep as a
            // straight line passes, but a real jump doesn't.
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
    // After three frames the delay of 0.35 still runs, and the card is moved to 4. The tween must
    // start from there: at 0.5 seconds it has used 0.15 of its 0.5 seconds, so it is past 4 but
    // not yet at 7.
    const Tween tween =
        Tween::MoveLocal(*card, {10, 0, 0}, 0.5f).SetDelay(0.35f).SetOnComplete([&] { done = true; });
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
    // Two rounds there and back end at 0 after 0.4 seconds. The value begins at -1, so 0 can only
    // come from the tween.
    Tween swing = Tween::Value(0, 1, 0.2f, [&](float now) { value = now; }).SetLoops(2).SetPingPong();
    Run(5);
    EXPECT_EQ(value, 0);
    EXPECT_FALSE(swing.IsRunning());

    int completed = 0;
    Tween endless = Tween::Value(0, 1, 0.2f, [&](float now) { value = now; }).SetLoops(-1).SetOnComplete([&] {
        ++completed;
    });
    Run(50);
    EXPECT_TRUE(endless.IsRunning());
    // Sets the end value without calling the completion. The second Finish meets a tween that is
    // over, so it must not complete it either.
    endless.Finish(false);
    EXPECT_EQ(value, 1);
    endless.Finish();
    EXPECT_EQ(completed, 0);
}

TEST_F(TweenTest, WhatItsLastUpdateCancelsDoesNotComplete) {
    int completed = 0;
    // Declared first because the callback refers to the variable, which holds the running tween by
    // the time a frame calls it.
    Tween tween;
    tween = Tween::Value(0, 1, 0.1f, [&](float) { tween.Cancel(); }).SetOnComplete([&] { ++completed; });
    Run(2);
    EXPECT_EQ(completed, 0);
    // Finishing from within the last update completes the tween, and the regular end must not do
    // so a second time.
    tween = Tween::Value(0, 1, 0.1f, [&](float) { tween.Finish(); }).SetOnComplete([&] { ++completed; });
    Run(2);
    EXPECT_EQ(completed, 1);
}

TEST_F(TweenTest, MovesRectanglesFromTheirAnchorsAndFadesWhatHasAColour) {
    Object* screen = Object::Create("Screen");
    UIRect::Of(*screen).SetSize({1000, 600});
    Object* panel = Object::Create("Panel", screen);
    UIRect& rect = UIRect::Of(*panel);
    rect.SetAnchors({{0.5f, 0}, {0.5f, 0}});
    rect.SetPosition({30, 60});
    // Moves only axis 1, from 60 to -20, so it is at 20 after half the time while x stays 30.
    Tween::MoveAnchoredAxis(rect, 1, -20, 0.2f);
    panel->SetActive(false); // goes on all the same
    Run(1);
    EXPECT_EQ(rect.Position(), Vector2(30, 20));
    Run(2);
    EXPECT_EQ(rect.Position(), Vector2(30, -20));

    auto* picture = panel->Add<Picture>();
    auto* group = panel->Add<UIGroup>();
    auto* column = Object::Create("Column")->Add<MeshRenderer>();
    // The group fades as a whole and leaves the alpha of the picture on the same object alone. The
    // renderer has no alpha of its own: its material's colour is changed.
    Tween::Fade(*group, 0, 0.2f);
    Tween::Fade(*column, 0.5f, 0.2f);
    Run(3);
    EXPECT_EQ(group->Alpha(), 0);
    EXPECT_EQ(picture->Alpha(), 1);
    EXPECT_EQ(column->OwnMaterial()->GetColor("_Color").a, 0.5f);
}

TEST_F(TweenTest, DiesWithItsObjectAndMayChangeOthersWhileItRuns) {
    Object* card = Object::Create("Card");
    Object* other = Object::Create("Other");
    Tween::Scale(*other, {3, 3, 3}, 10);
    Tween::RotateBy(*card, {0, 0, 1}, -360, 0.4f).SetLoops(-1);
    // Runs once, in the first frame, and changes the running tweens in the middle of their update:
    // two go and a hundred come. Any stored place in their list may be invalid afterwards. Exactly
    // 100 left means that the endless turn died with the card and the slow scaling was cancelled.
    Tween::Value(0, 1, 0.1f, [&](float) {
        card->Destroy();
        Tween::CancelAllOf(*other);
        for (int i = 0; i < 100; ++i)
            Tween::Value(0, 1, 1, [](float) {});
    });
    Run(3);
    EXPECT_EQ(Tween::RunningCount(), 100);

    // Steps cancel their tweens when they die, and a callback may be the last to hold them.
    std::shared_ptr<void> step(nullptr, [](void*) { Tween::CancelAll(); });
    // The deleter runs when the last owner goes, even though the pointer is null. The completion
    // is that owner, so CancelAll is called while this very tween is being let go.
    Tween::Value(0, 1, 0.1f, [](float) {}).SetOnComplete([step = std::move(step)] {});
    Run(1);
    EXPECT_EQ(Tween::RunningCount(), 0);
}

TEST_F(TweenTest, TurnsTheShorterWay) {
    Object* dial = Object::Create("Dial");
    dial->SetLocalEuler({0, 0, 350});
    // From 350 to 20 it is 30 degrees forwards, so half the way is 365, which is 5. The longer way
    // back would be at 185.
    Tween::RotateTo(*dial, 2, 20, 1);
    Run(5);
    EXPECT_NEAR(dial->LocalEuler().z, 5, 0.1f);
    Run(6);
    EXPECT_NEAR(dial->LocalEuler().z, 20, 0.01f);
}
