/*
 * Runs the show on its own, without the program around it, until two games are over, and expects a
 * silent log. Types are registered before the first object is made.
 */
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Start.h"
#include "LogCapture.h"
#include "Rules/Data/RegisterTypes.h"
#include "TVK/Debugging/M.h"
#include "Varnley2/Show/Show.h"
#include "Varnley2/World/WorldTypes.h"
#include <gmock/gmock.h>

using namespace VRN2;

TEST(Show, DrivesWholeGamesOneAfterTheOther) {
    TVK::M::Init();
    TVK::M::SetOnlyProblems(true);
    Engine::RegisterTypes();
    RegisterRulesTypes();
    RegisterWorldTypes();
    Engine::Types::Register<Show, ShowCar>();
    LogCapture log;
    Engine::Random::Seed(3);
    Engine::Time::SetFixedFrameTime(0.1f);
    auto* show = Engine::Object::Create("Show")->Add<Show>();
    // The limit of 200000 frames, 20000 s of game time, ends a show that is stuck; the count below
    // then fails.
    for (int frame = 0; frame < 200000 && show->NumGamesShown() < 2; ++frame)
        Engine::Frame::Run();
    EXPECT_EQ(show->NumGamesShown(), 2);
    EXPECT_THAT(log.lines, testing::IsEmpty());
    Engine::Time::SetFixedFrameTime(0);
    Engine::Frame::Reset();
}
