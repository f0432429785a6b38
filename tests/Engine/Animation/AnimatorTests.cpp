/*
 * Runs animators and timelines frame by frame with a fixed frame time and checks the states, calls
 * and positions that follow. The fixture writes two clips into a temporary content folder,
 * templates refer to them by name, and copying a template gives the object to test. Time and
 * frames are shared by the whole program, so the fixture puts them back after each test.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Timeline.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Time.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Frame.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

// Gives the clips something to reach by name: a track can set Bell.Tone, and an event or a call
// can name Ring, which counts how often it happened.
class Bell : public Component {
public:
    static void Describe(TypeBuilder<Bell>& type) {
        type.Base<Component>().Field("Tone", &Bell::tone).Operation("Ring", &Bell::Ring);
    }
    void Ring() { ++rings; }
    float tone = 0;
    int rings = 0;
};

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        Types::Register<Animator, Timeline, Bell>();
        Folders::SetContent(m_Content.Path());
        // Makes frames a measure of time: Run(4) is 0.4 seconds, one round of test_swing.
        Time::SetFixedFrameTime(0.1f);
        WriteFile(m_Content.Path() / "animations/test_swing.json", R"({
            "loop": true, "length": 0.4,
            "tracks": [{"property": "position", "keys": [[0, 0, 0, 0], [0.4, 4, 0, 0]]},
                       {"path": "Arm", "property": "Bell.Tone", "keys": [[0, 1], [0.4, 5]]}],
            "events": [{"time": 0.2, "call": "Ring"}]
        })");
        // Has neither a length nor a loop, so it ends with its last key at 1 second.
        WriteFile(m_Content.Path() / "animations/test_hop.json",
            R"({"tracks": [{"property": "position", "keys": [[0, 0, 0], [1, 0, 10]]}]})");
    }
    // Objects and the fixed frame time would otherwise reach the next test. The content folder is
    // a member and so still exists while this runs.
    ~AnimatorTest() override {
        Frame::Reset();
        Time::SetFixedFrameTime(0);
    }
    static void Run(int frames) {
        for (int i = 0; i < frames; ++i)
            Frame::Run();
    }

    Folders::Temporary m_Content;
};

}

TEST_F(AnimatorTest, StatesFollowTheirParametersAndEndByThemselves) {
    // The first layer goes from Swing to Hop only if both conditions hold, and leaves Hop and Rest
    // at their ends. Rest has no clip and lasts for its own length. In the second layer the
    // transition names no state to come from, so it can leave Normal.
    const auto toy = Template::Read(
        "Toy", R"({"Bell": {}, "children": [{"name": "Arm", "Bell": {}}], "Animator": {"layers": [{
        "states": [{"name": "Swing", "clip": "test_swing"}, {"name": "Hop", "clip": "test_hop"},
                   {"name": "Rest", "length": 0.3}],
        "transitions": [{"from": "Swing", "to": "Hop", "when": ["Go", "Mood = 2"], "duration": 0.5},
                        {"from": "Hop", "to": "Rest", "when": ["end"]},
                        {"from": "Rest", "to": "Swing", "when": ["end"]}]
    }, {"states": [{"name": "Normal"}, {"name": "Big"}],
           "transitions": [{"to": "Big", "when": ["Extend"]}]}]}})");
    ASSERT_EQ(toy->Problems(), std::vector<std::string>());
    Object* object = toy->Copy();
    Animator* animator = object->Get<Animator>();
    Run(4);
    EXPECT_EQ(animator->CurrentState(), "Swing");
    EXPECT_EQ(object->Get<Bell>()->rings, 1);
    // The field begins at 0 and the track has keys at 1 and 5, so any value near 1 or above shows
    // that the track reached the child.
    EXPECT_GT(object->Find("Arm")->Get<Bell>()->tone, 0.9f);

    // A trigger isn't used up by a frame in which the other condition fails: it is set once here
    // and still counts when Mood becomes 2.
    animator->SetTrigger("Go");
    Run(1);
    EXPECT_EQ(animator->CurrentState(), "Swing"); // the other condition doesn't hold yet
    animator->SetInteger("Mood", 2);
    animator->SetBool("Extend", true);
    Run(1);
    EXPECT_EQ(animator->CurrentState(), "Hop");
    EXPECT_EQ(animator->CurrentState(1), "Big");
    EXPECT_TRUE(animator->IsInTransition());
    // The blend of 0.5 seconds is long over by now, and Hop is about to end at 1 second. Two more
    // frames pass that end without using up the 0.3 seconds of Rest.
    Run(9);
    EXPECT_FALSE(animator->IsInTransition());
    Run(2);
    EXPECT_EQ(animator->CurrentState(), "Rest");
    // Rest moves nothing, so the object stays where the last key of Hop put it.
    EXPECT_NEAR(object->LocalPosition().y, 10, 0.01f);
    Run(4);
    EXPECT_EQ(animator->CurrentState(), "Swing");
    animator->Play("Nowhere");
    EXPECT_EQ(animator->CurrentState(), "Swing");
}

TEST_F(AnimatorTest, EventsAreCalledOnceARoundHoweverLongAFrameIs) {
    WriteFile(m_Content.Path() / "animations/test_begin.json",
        R"({"length": 0.4, "loop": true, "events": [{"time": 0, "call": "Ring"}]})");
    const auto toy = Template::Read("Toy",
        R"({"Bell": {}, "Animator": {"layers": [{"states": [{"name": "Begin", "clip": "test_begin"}]}]}})");
    Object* object = toy->Copy();
    // Without time passing the clip stands on its event at 0, which must still be called just
    // once.
    Time::SetScale(0);
    Run(3);
    EXPECT_EQ(object->Get<Bell>()->rings, 1); // not in each frame of a pause
    Time::SetScale(1);
    // Now a frame is as long as a whole round, so three frames add three calls to the one before.
    Time::SetFixedFrameTime(0.4f);
    Run(3);
    EXPECT_EQ(object->Get<Bell>()->rings, 4);
}

TEST_F(AnimatorTest, ATimelineShowsCallsAndStopsOnce) {
    // The clip of 1 second runs at double speed from 0.5, so the timeline has nothing left to do
    // after 1 second. The 24 frames below go far beyond that.
    const auto stage = Template::Read(
        "Stage", R"({"Bell": {}, "children": [{"name": "Actor"}, {"name": "Extra"}], "Timeline": {
        "clips": [{"start": 0.5, "target": "Actor", "clip": "test_hop", "speed": 2}],
        "shown": [{"start": 0.3, "end": 0.6, "target": "Extra"}],
        "calls": [{"time": 0, "call": "Ring"}, {"time": 0.7, "call": "Ring"}]}})");
    ASSERT_EQ(stage->Problems(), std::vector<std::string>());
    Object* object = stage->Copy();
    Timeline* timeline = object->Get<Timeline>();
    int stops = 0;
    timeline->stopped.Add([&](Timeline&) { ++stops; });
    timeline->Play();
    // Play shows the moment 0 at once, before any frame: the first call is made and Extra, due at
    // 0.3, is hidden.
    EXPECT_EQ(object->Get<Bell>()->rings, 1);
    EXPECT_FALSE(object->Find("Extra")->IsActive());
    Run(4);
    EXPECT_TRUE(object->Find("Extra")->IsActive());
    Run(20);
    EXPECT_EQ(stops, 1);
    EXPECT_FALSE(timeline->IsPlaying());
    EXPECT_EQ(object->Get<Bell>()->rings, 2);
    EXPECT_EQ(object->Find("Actor")->LocalPosition().y, 10);
    // Stopping by hand reports as well, but the end reached before was reported just once: one and
    // one make 2.
    timeline->Play();
    timeline->Stop();
    EXPECT_EQ(stops, 2);
}

TEST(CurveTest, PassesItsKeysAndNeverShootsOverAPeak) {
    // Taking the average slope at the middle key, (10 - 0) / 2 = 5, would pull the curve below
    // zero between the first two keys.
    const Curve sudden({{0, {0, 0, 0}}, {1, {0.1f, 0, 0}}, {2, {10, 0, 0}}});
    for (float time = 0; time < 2; time += 0.01f)
        EXPECT_GE(sudden.ValueAt(time), 0) << time;
    // Outside its keys the curve keeps the first or last value. The peak of 5 at 1 must not be
    // exceeded; the small margins are for rounding.
    const Curve curve({{0, {0, 0, 0}}, {1, {5, 0, 0}}, {3, {1, 0, 0}}, {4, {1, 0, 0}}});
    EXPECT_EQ(curve.ValueAt(-1), 0);
    EXPECT_EQ(curve.ValueAt(1), 5);
    EXPECT_EQ(curve.ValueAt(9), 1);
    for (float time = 0; time < 4; time += 0.01f) {
        EXPECT_LE(curve.ValueAt(time), 5.0001f);
        EXPECT_GE(curve.ValueAt(time), -0.0001f);
    }
}
