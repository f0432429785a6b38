/*
 * Runs the routine executor through whole engine frames and checks its life as a singleton as well
 * as the order in which delayed actions and their callbacks come. The fixture starts each test
 * from a reset scene and fixes the frame time, so delays are counted in frames and do not depend
 * on the speed of the machine. Actions leave notes in one shared list, which the tests compare.
 */
#include "Engine/Core/Time.h"
#include "Engine/Scene/Scene.h"
#include "LogCapture.h"
#include "TVK/Utils/RoutineExecutor.h"
#include <gmock/gmock.h>

using namespace TVK;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class RoutineExecutorTest : public testing::Test {
protected:
    RoutineExecutorTest() {
        M::Init();
        Engine::Frame::Reset();
        // Ten frames make a second. The destructor sets this back to 0, as the setting is shared
        // by the whole program.
        Engine::Time::SetFixedFrameTime(0.1f);
    }
    ~RoutineExecutorTest() override {
        Engine::Frame::Reset();
        Engine::Time::SetFixedFrameTime(0);
    }

    std::vector<std::string> m_Done;
    // The returned function holds a pointer to the fixture, so it may only run while the test
    // lives.
    std::function<void()> Note(std::string what) {
        return [this, what = std::move(what)] { m_Done.push_back(what); };
    }
};

}

TEST_F(RoutineExecutorTest, ThereIsOneForAllScenesUntilItIsDestroyed) {
    const LogCapture log;
    RoutineExecutor* const runner = RoutineExecutor::Instance();
    ASSERT_TRUE(runner);
    EXPECT_EQ(runner->Name(), "(singleton) TVK.Utils.RoutineExecutor");
    Engine::Scene::Create("other")->MakeActive();
    EXPECT_EQ(RoutineExecutor::Instance(), runner);
    EXPECT_THAT(log.lines, IsEmpty());

    // From here on Instance answers null and does not make a new executor, both before and after
    // the frame in which the object goes. Each of the two calls logs one line, hence the two lines
    // below.
    runner->GetObject().Destroy();
    EXPECT_EQ(RoutineExecutor::Instance(), nullptr);
    Engine::Frame::Run();
    EXPECT_EQ(RoutineExecutor::Instance(), nullptr);
    EXPECT_EQ(log.lines.size(), 2u);
    EXPECT_TRUE(log.Contains("Instance 'TVK.Utils.RoutineExecutor' already destroyed"));
    RoutineExecutor::DelayedExecute(Note("never"), 0, {});
    Engine::Frame::Run();
    EXPECT_THAT(m_Done, IsEmpty());

    // Only a reset of the engine ends the destroyed state and lets Instance make an executor
    // again.
    Engine::Frame::Reset();
    EXPECT_NE(RoutineExecutor::Instance(), nullptr);
}

TEST_F(RoutineExecutorTest, OneOfTheSceneServesAndASecondIsReported) {
    const LogCapture log;
    auto* const first = Engine::Object::Create("first")->Add<RoutineExecutor>();
    Engine::Object::Create("second")->Add<RoutineExecutor>();
    EXPECT_EQ(RoutineExecutor::Instance(), first);
    EXPECT_TRUE(log.Contains("there should never be more than 1 singleton!"));
}

TEST_F(RoutineExecutorTest, ActsAndCallsBackLater) {
    const LogCapture log;
    RoutineExecutor::DelayedExecute(Note("at once"), 0, Note("then"));
    RoutineExecutor::DelayedExecute(Note("later"), 0.35f, Note("last"), 0.1f);
    RoutineExecutor::DelayedExecute({}, 0, {});
    RoutineExecutor::DelayedExecute([] { throw std::runtime_error("oh"); }, 0, Note("never"));
    const auto stopped = RoutineExecutor::DelayedExecute(Note("never"), 0, {});
    // Stopped before the first frame, the routine never gets to act, though its delay is 0.
    RoutineExecutor::StopRoutine(stopped);
    EXPECT_THAT(m_Done, IsEmpty());
    Engine::Frame::Run();
    EXPECT_THAT(m_Done, ElementsAre("at once"));
    // Ten more frames are a second, enough for the delay of 0.35 and the 0.1 before its callback.
    for (int i = 0; i < 10; ++i)
        Engine::Frame::Run();
    EXPECT_THAT(m_Done, ElementsAre("at once", "then", "later", "last"));
    EXPECT_TRUE(log.Contains("oh"));

    RoutineExecutor::DelayedExecute(Note("never"), 0, {});
    RoutineExecutor::GlobalStopAllRoutines();
    Engine::Frame::Run();
    EXPECT_EQ(m_Done.size(), 4u);
}
