/*
 * Feeds made-up device events to the input layer and checks what a game would see, frame by frame.
 * Events given to Input::Send take effect in Frame::Run, so the tests send, run a frame and only
 * then ask. Scripted gestures and the mapping layer, which turns keys and pad axes into named
 * actions of players, are driven by the same frames. Input and mapping are started once and shared
 * by all the tests, so the fixture resets what a test may have changed.
 */
#include "Engine/Core/Time.h"
#include "Engine/Device/Folders.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/InputMapping.h"
#include "Engine/Input/InputScript.h"
#include "Engine/Scene/Frame.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

class InputTest : public testing::Test {
protected:
    // Two players are made here, and the tests below rely on both Players()[0] and Players()[1].
    static void SetUpTestSuite() {
        Folders::SetContent(SOURCE_FOLDER "/content");
        Input::Start();
        InputMapping::Start(2);
    }
    // With 0.05 s a frame, 20 frames are one second, so script times, double presses and repeats
    // don't depend on the speed of the machine.
    InputTest() { Time::SetFixedFrameTime(0.05f); }
    // Runs even where an ASSERT leaves a test early, so switched-off multi-touch or a held key
    // can't reach the next test.
    ~InputTest() override {
        Frame::Reset();
        Input::SetMultiTouch(true);
        Time::SetFixedFrameTime(0);
    }
};

using Kind = InputEvent::Kind;

}

TEST_F(InputTest, AQuickPressIsSeenInFull) {
    Input::Send({.kind = Kind::KeyDown, .key = Key::Escape});
    Input::Send({.kind = Kind::KeyUp, .key = Key::Escape});
    // Both events fall into this one frame: pressed and released are both reported, while IsDown
    // gives the state at its end.
    Frame::Run();
    EXPECT_TRUE(Input::WasPressed(Key::Escape));
    EXPECT_TRUE(Input::WasReleased(Key::Escape));
    EXPECT_FALSE(Input::IsDown(Key::Escape));
    Frame::Run();
    EXPECT_FALSE(Input::WasPressed(Key::Escape));

    // A tap between two frames begins in one and ends in the next.
    Input::Send({.kind = Kind::MouseDown, .position = {5, 6}});
    // A touch shows one phase per frame, so these three events need three frames: Began, then
    // Ended, then Began again at x = 7.
    Input::Send({.kind = Kind::MouseUp, .position = {5, 6}});
    Input::Send({.kind = Kind::MouseDown, .position = {7, 6}});
    Frame::Run();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Began);
    Frame::Run();
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Ended);
    Frame::Run();
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Began);
    EXPECT_EQ(Input::Touches()[0].position.x, 7);

    // The window lost the end of that one: what comes later arrives all the same.
    Input::Send({.kind = Kind::MouseDown, .position = {9, 6}});
    // Queued behind a second MouseDown that had no MouseUp before it; two frames must be enough to
    // get past that one.
    Input::Send({.kind = Kind::KeyDown, .key = Key::A});
    Frame::Run();
    Frame::Run();
    EXPECT_TRUE(Input::IsDown(Key::A));
}

TEST_F(InputTest, OnlyTheFirstFingerCountsWithoutMultiTouch) {
    Input::SetMultiTouch(false);
    Input::Send({.kind = Kind::TouchDown, .id = 1, .position = {1, 1}});
    Input::Send({.kind = Kind::TouchDown, .id = 2, .position = {9, 9}});
    Frame::Run();
    // Finger 1 goes from x = 1 to x = 4, hence the delta of (3, 0); finger 2 is still down and
    // must not show up.
    Input::Send({.kind = Kind::TouchMove, .id = 1, .position = {4, 1}});
    Frame::Run();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Moved);
    EXPECT_EQ(Input::Touches()[0].delta, Vector2(3, 0));
}

TEST_F(InputTest, AScriptMovesTheHands) {
    // The entries needn't be in order of time. The key comes at 0.1 s, the drag runs from 0.2 s to
    // 0.5 s, and the misspelt third entry is reported without stopping the other two.
    const auto problems = InputScript::Play(
        R"([{"at": 0.2, "drag": [0, 0, 120, 0], "over": 0.3},
                               {"at": 0.1, "key": "A", "type": "ä"}, {"tip": 1}])");
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_NE(problems[0].find("did you mean \"tap\"?"), std::string::npos);
    bool typed = false;
    float farthest = 0;
    for (int i = 0; i < 20; ++i) {
        Frame::Run();
        // Text and key have to arrive in the same frame to count.
        typed |= Input::TypedText() == "ä" && Input::WasPressed(Key::A);
        // Keeps the last position seen, because the touch is gone by the end; the drag must have
        // reached its full 120.
        if (!Input::Touches().empty()) farthest = Input::Touches()[0].position.x;
    }
    EXPECT_TRUE(typed);
    EXPECT_EQ(farthest, 120);
    EXPECT_TRUE(Input::Touches().empty());
    EXPECT_FALSE(InputScript::IsPlaying());
}

TEST_F(InputTest, ActionsAnswerForWhoHoldsTheController) {
    MappedPlayer& player = *InputMapping::Players()[0];
    player.Add(InputMapping::Controllers()[0]);
    int submits = 0;
    InputMapping::AddCallback(0, "UISubmit", ActionEvent::JustPressed,
        [&](MappedPlayer&, const std::string&, ActionEvent) { ++submits; });
    // Each call takes one frame, so two presses with a release between them are 0.1 s apart, near
    // enough to count as double.
    const auto press = [](Key key, bool down) {
        Input::Send({.kind = down ? Kind::KeyDown : Kind::KeyUp, .key = key});
        Frame::Run();
    };
    press(Key::Return, true);
    EXPECT_TRUE(player.GetButtonDown("UISubmit"));
    // The second player wasn't given this controller and must notice nothing.
    EXPECT_FALSE(InputMapping::Players()[1]->GetButton("UISubmit"));
    press(Key::Return, false);
    EXPECT_TRUE(player.GetButtonUp("UISubmit"));
    press(Key::Return, true);
    EXPECT_TRUE(player.GetButtonDouble("UISubmit"));
    press(Key::Return, false);
    EXPECT_TRUE(player.Happens("UISubmit", ActionEvent::DoubleJustReleased));
    // A double press still counts as two plain ones for the callback.
    EXPECT_EQ(submits, 2);

    press(Key::Left, true);
    EXPECT_EQ(player.GetAxis("UIHorizontal"), -1);
    // The second argument asks for the negative side of the axis, where the left key pulls it.
    EXPECT_TRUE(player.GetButtonDown("UIHorizontal", true));
    int repeats = 0;
    for (int i = 0; i < 20; ++i) { // one second
        Frame::Run();
        // Adds 1 for each frame in which the held direction fires again; 4 to 6 in 20 frames is
        // about one in four.
        repeats += player.GetButtonRepeating("UIHorizontal", true);
    }
    EXPECT_GE(repeats, 4);
    EXPECT_LE(repeats, 6);

    press(Key::Left, false);
    // Unlike the raw key in the first test, an action spreads such a tap over two frames: down in
    // this one, up in the next.
    Input::Send({.kind = Kind::KeyDown, .key = Key::Return});
    press(Key::Return, false); // both between two frames
    EXPECT_TRUE(player.GetButtonDown("UISubmit"));
    Frame::Run();
    EXPECT_TRUE(player.GetButtonUp("UISubmit"));
    // Held on purpose, so that the check below shows a disabled map silencing even a key that is
    // down.
    press(Key::Left, true);

    // Screens switch whole categories.
    player.FindMap(*player.Controllers()[0], "UI", "Default")->enabled = false;
    Frame::Run();
    EXPECT_FALSE(player.GetButton("UIHorizontal", true));
    EXPECT_EQ(player.ElementsFor(*player.Controllers()[0], "UICancel"), std::vector<std::string>{"Escape"});
}

TEST_F(InputTest, GamepadsComeAndGo) {
    std::string log;
    InputMapping::Connected().Add([&](Controller& controller) { log += "+" + controller.name; });
    InputMapping::Disconnected().Add([&](Controller& controller) { log += "-" + controller.name; });
    Input::Send({.kind = Kind::PadJoined, .id = 7, .text = "Pad"});
    Frame::Run();
    // The other player, whose maps the test before left alone.
    MappedPlayer& player = *InputMapping::Players()[1];
    player.Add(InputMapping::Controllers().back());
    Input::Send(
        {.kind = Kind::PadAxis, .id = 7, .part = static_cast<int>(GamepadAxis::LeftX), .value = 0.8f});
    Frame::Run();
    EXPECT_FLOAT_EQ(player.GetAxis("UIHorizontal"), 0.8f);
    Input::Send(
        {.kind = Kind::PadAxis, .id = 7, .part = static_cast<int>(GamepadAxis::LeftX), .value = 0.04f});
    Frame::Run();
    EXPECT_FALSE(
        player.Happens("UIHorizontal", ActionEvent::AxisActive)); // sticks never rest quite in the middle
    ASSERT_TRUE(player.LastActive());
    EXPECT_EQ(player.LastActive()->name, "Pad");
    // The event carries only the id; the name in the log comes from the controller itself.
    Input::Send({.kind = Kind::PadLeft, .id = 7});
    Frame::Run();
    EXPECT_TRUE(player.Controllers().empty());
    EXPECT_EQ(log, "+Pad-Pad");
}
