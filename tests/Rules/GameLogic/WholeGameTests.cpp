#include "Engine/Core/Random.h"
#include "Games.h"
#include "LogCapture.h"
#include "TVK/Debugging/M.h"
#include <gmock/gmock.h>

using namespace VRN2;

namespace {

/// Plays to the end, and looks at the game after every action.
void PlayToEnd(RunningGame& running) {
    const Game& game = running.GetGame();
    running.Start();
    std::size_t numActions = 0;
    for (int idle = 0; !game.HasGameFinished(); ++idle) {
        running.Update();
        const std::size_t count = game.GetGameHistory().Actions().size();
        if (count == numActions) {
            ASSERT_LT(idle, 3) << "nothing happens any more";
            continue;
        }
        idle = 0;
        numActions = count;
        ASSERT_LT(numActions, 5000u) << "the game does not end";
        ASSERT_EQ(FindBrokenRule(game), "") << "after " << game.GetGameHistory().Actions().back()->Type();
    }
}

}

TEST(WholeGames, HundredsOfThemEndWithoutATrace) {
    const LogCapture log;
    TVK::M::SetOnlyProblems(true);
    for (int seed = 0; seed < 300; ++seed) {
        SCOPED_TRACE(seed);
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        RunningGame running(CreateGame(MakeSimulation(2 + seed % 3)), GetTestWorld());
        ASSERT_NO_FATAL_FAILURE(PlayToEnd(running));
        ASSERT_THAT(log.lines, testing::IsEmpty());
    }
    TVK::M::SetOnlyProblems(false);
}
