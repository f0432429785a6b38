#include "Engine/Core/Time.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/InputScript.h"
#include "Engine/Scene/Frame.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

class InputTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Input::Start(); }
    InputTest() { Time::SetFixedFrameTime(0.05f); }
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
    Frame::Run();
    EXPECT_TRUE(Input::WasPressed(Key::Escape));
    EXPECT_TRUE(Input::WasReleased(Key::Escape));
    EXPECT_FALSE(Input::IsDown(Key::Escape));
    Frame::Run();
    EXPECT_FALSE(Input::WasPressed(Key::Escape));

    // A tap between two frames begins in one and ends in the next.
    Input::Send({.kind = Kind::MouseDown, .position = {5, 6}});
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
}

TEST_F(InputTest, OnlyTheFirstFingerCountsWithoutMultiTouch) {
    Input::SetMultiTouch(false);
    Input::Send({.kind = Kind::TouchDown, .id = 1, .position = {1, 1}});
    Input::Send({.kind = Kind::TouchDown, .id = 2, .position = {9, 9}});
    Frame::Run();
    Input::Send({.kind = Kind::TouchMove, .id = 1, .position = {4, 1}});
    Frame::Run();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Moved);
    EXPECT_EQ(Input::Touches()[0].delta, Vector2(3, 0));
}

TEST_F(InputTest, AScriptMovesTheHands) {
    const auto problems = InputScript::Play(R"([{"at": 0.2, "drag": [0, 0, 120, 0], "over": 0.3}, {"at": 0.1, "key": "A", "type": "ä"}, {"tip": 1}])");
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_NE(problems[0].find("did you mean \"tap\"?"), std::string::npos);
    bool typed = false;
    float farthest = 0;
    for (int i = 0; i < 20; ++i) {
        Frame::Run();
        typed |= Input::TypedText() == "ä" && Input::WasPressed(Key::A);
        if (!Input::Touches().empty()) farthest = Input::Touches()[0].position.x;
    }
    EXPECT_TRUE(typed);
    EXPECT_EQ(farthest, 120);
    EXPECT_TRUE(Input::Touches().empty());
    EXPECT_FALSE(InputScript::IsPlaying());
}
