/*
 * Plays games from start to end and compares them by their Snapshot: with a second run of the same
 * seed, with a copy restored from a save, and with another device that receives the actions.
 * Restore is the common way back from saved text; it repeats the history and hands over a game
 * that can go on. The fixture keeps saves in memory and fails a test in which an error was logged.
 */
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "Games.h"
#include "LogCapture.h"
#include "TVK/Debugging/M.h"
#include "TemporaryData.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::IsEmpty;

namespace {

class WholeGames : public testing::Test {
protected:
    WholeGames() {
        // Added before the rest is set up, so errors from there count too. It holds a pointer to
        // the fixture and therefore has to be removed in the destructor.
        m_Listener = Engine::AddLogListener([this](Engine::LogLevel level, std::string_view text) {
            if (level == Engine::LogLevel::Error) m_Errors.emplace_back(text);
        });
        TVK::M::Init();
        TVK::M::SetOnlyProblems(true);
        TVK::SaveSystem::Init(std::make_unique<MemorySaves>());
    }
    ~WholeGames() override {
        Engine::RemoveLogListener(m_Listener);
        // Checked here rather than in the tests, because by now the games of the test are
        // destroyed and what they logged on the way out is included.
        EXPECT_THAT(m_Errors, IsEmpty());
        TVK::M::SetOnlyProblems(false);
        TVK::SaveSystem::Init(nullptr);
    }

    TemporaryData data;
    LogCapture log;

private:
    int m_Listener;
    std::vector<std::string> m_Errors;
};

void PlaySimulations(const VRNDataStore& content, int count) {
    for (int seed = 0; seed < count; ++seed) {
        SCOPED_TRACE(seed);
        // Seeded anew for each game, so a seed that fails can be played by itself without those
        // before it.
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        RunningGame running(CreateGame(MakeSimulation(2 + seed % 3)), content);
        PlayToEnd(running);
        if (testing::Test::HasFatalFailure()) return;
    }
}

/// Reads a saved game back and repeats it.
std::unique_ptr<RunningGame> Restore(const std::string& saved) {
    std::string failure;
    std::optional<Game> game = SavedGames::JSONToGame(saved, GetTestWorld(), &failure);
    EXPECT_EQ(failure, "");
    if (!game) return nullptr;
    auto running = std::make_unique<RunningGame>(std::move(*game), GetTestWorld());
    // Start and a single Update have to get through the whole history, however long it is; a game
    // that still replays afterwards fails here.
    running->Start();
    running->Update();
    EXPECT_FALSE(running->IsReplaying());
    return running;
}

}

TEST_F(WholeGames, HundredsOfThemEndWithoutAnError) {
    PlaySimulations(GetTestWorld(), 300);
}

TEST_F(WholeGames, TheContentAsItIsCanBePlayed) {
    if (!GetPackedContent()) GTEST_SKIP() << "the content is not packed yet";
    PlaySimulations(*GetPackedContent(), 300);
}

TEST_F(WholeGames, ASeedRepeatsAGameWhole) {
    // Both runs happen in one process, so a difference would also show if the first game left
    // something behind that changes the second.
    const auto play = [] {
        Engine::Random::Seed(7);
        RunningGame running(CreateGame(MakeSimulation(4)), GetTestWorld());
        PlayToEnd(running);
        return Snapshot(running.GetGame());
    };
    EXPECT_EQ(play(), play());
}

/// After every action there is a saved game; from each of them the game comes back as it was, and can be
/// played on.
TEST_F(WholeGames, ComeBackFromWhereverTheyWereCutOff) {
    for (int seed = 0; seed < 6; ++seed) {
        SCOPED_TRACE(seed);
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        RunningGame running(CreateGame(MakeSetup(2 + seed % 3)), GetTestWorld());
        const std::string path =
            SavedGames::AutoSaveAbsolutePath(Game::EType::LOCAL, Game::EFlavour::LOCAL_FRIENDS);
        int numActions = 0;
        PlayToEnd(running, [&] {
            // Restoring is slow work, so a seed takes one in three: seed 1 takes the calls 1, 4, 7
            // and so on, and three seeds in a row cover them all. The finished game is restored
            // whatever its number.
            if (++numActions % 3 != seed % 3 && !running.GetGame().HasGameFinished()) return;
            const std::string saved = *TVK::SaveSystem::LoadGame(path);
            const auto restored = Restore(saved);
            ASSERT_TRUE(restored);
            ASSERT_EQ(Snapshot(restored->GetGame()), Snapshot(running.GetGame()));
            // This comes on top of the choice above, so seed 1 plays on from the calls 10, 40 and
            // 70, and seed 0 from 30 and 60.
            if (numActions % 10 == 0) PlayToEnd(*restored);
            // The restored game saves under the same name, so the text read before is put back for
            // the game that is still being played.
            TVK::SaveSystem::SaveGame(saved, SavedGames::AutoSaveFilename("LOCAL", "LOCAL_FRIENDS"));
        });
        if (HasFatalFailure()) return;
        EXPECT_FALSE(
            SavedGames::HasValidAutoSave(Game::EType::LOCAL, Game::EFlavour::LOCAL_FRIENDS, GetTestWorld()))
            << "it has ended";
    }
}

TEST_F(WholeGames, TwoAtATimeDontDisturbEachOther) {
    Engine::Random::Seed(3);
    RunningGame first(CreateGame(MakeSimulation(4)), GetTestWorld()),
        second(CreateGame(MakeSimulation(3)), GetTestWorld());
    // The second game is started by hand, as it is just updated whenever the first one has moved.
    // It may still be under way at the end, and has to come back from its save all the same.
    second.Start();
    PlayToEnd(first, [&] { second.Update(); });
    for (const Game* game : {&first.GetGame(), &second.GetGame()}) {
        const auto restored = Restore(SavedGames::GameToJSON(*game));
        ASSERT_TRUE(restored);
        EXPECT_EQ(Snapshot(restored->GetGame()), Snapshot(*game));
    }
}

namespace {

/// A room of two devices; everything that one sends reaches the other.
struct Device : IPhotonController {
    explicit Device(std::string userId, bool isMaster) : userId(std::move(userId)), isMaster(isMaster) {}

    std::string UserId() const override { return userId; }
    bool IsLocalPlayer(const std::string& playerId) const override { return playerId == userId; }
    bool IsLocalGame() const override { return false; }
    bool IsMasterClient() const override { return isMaster; }
    // Sends the action through JSON and builds a new object, so the devices share nothing and
    // whatever is missing from the text is missing on the other side.
    void SendAction(const std::string& json) override {
        std::shared_ptr<GameAction> action;
        ASSERT_TRUE(Engine::FromJson(json, action));
        other->received.push_back(std::move(action));
    }
    std::vector<std::shared_ptr<GameAction>> FlushCachedActions() override {
        // Hands over the queue and leaves an empty one, so that an action is delivered once.
        return std::exchange(received, {});
    }

    std::string userId;
    bool isMaster;
    Device* other = nullptr;
    std::vector<std::shared_ptr<GameAction>> received;
};

}

TEST_F(WholeGames, AnotherDeviceFollowsByTheActionsAlone) {
    for (int seed = 0; seed < 20; ++seed) {
        SCOPED_TRACE(seed);
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        // The second device's id matches no player, and it isn't the master, so it has nothing to
        // decide and depends on what it receives.
        Device here("player_0", true), there("elsewhere", false);
        here.other = &there;
        there.other = &here;
        GameSetupParams setup = MakeSetup(2 + seed % 3);
        setup.GameType = "MULTIPLAYER";
        setup.GameFlavour = "ONLINE";
        RunningGame decides(CreateGame(setup), GetTestWorld(), {.photon = &here}),
            follows(CreateGame(setup), GetTestWorld(), {.photon = &there});
        // Starts before the deciding game, which PlayToEnd starts, so that it is ready for the
        // first action.
        follows.Start();
        PlayToEnd(decides, [&] {
            // One Update has to work off whatever has arrived, because the two games are compared
            // right after it.
            follows.Update();
            ASSERT_EQ(Snapshot(follows.GetGame()), Snapshot(decides.GetGame()));
        });
        if (HasFatalFailure()) return;
    }
}
