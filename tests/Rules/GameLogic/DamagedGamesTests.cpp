/*
 * Games are played part way, turned into JSON and damaged; what is loaded from that must be
 * refused or reach its end. SaveAfter makes the text, a Shuffler swaps values in it, and
 * IsRefusedOrEnds loads it and plays on through PlayUntil. Other tests give a running game odd
 * actions and put its save through the same check. Clock, log and save system are shared by the
 * whole program, so the fixture sets them up and puts them back.
 */
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Games.h"
#include "LogCapture.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/MapActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "TVK/Debugging/M.h"
#include "TemporaryData.h"
#include <gtest/gtest.h>
#include <regex>

using namespace VRN2;

namespace {

/// Whatever stands in a saved game: it is refused, or it comes to its end.
class DamagedGame : public testing::Test {
protected:
    DamagedGame() {
        GetTestWorld(); // makes the actions known
        TVK::M::Init();
        TVK::M::SetOnlyProblems(true);
        TVK::SaveSystem::Init(std::make_unique<MemorySaves>());
        Engine::Time::SetFixedFrameTime(3); // longer than computer players think
    }
    ~DamagedGame() override {
        Engine::Time::SetFixedFrameTime(m_FrameTime);
        TVK::SaveSystem::Init(nullptr);
        TVK::M::SetOnlyProblems(false);
    }

    /// False where it doesn't end before.
    static bool PlayUntil(RunningGame& running, std::size_t numActions) {
        // A single decision can add several actions, so numActions is a point to stop after and
        // not an exact length. The limit on frames ends a game that stands still or goes round in
        // circles.
        const Game& game = running.GetGame();
        for (int frame = 0; frame < 3000 && !game.HasGameFinished(); ++frame) {
            if (game.GetGameHistory().Actions().size() >= numActions) return false;
            Engine::Time::Advance();
            running.Update();
        }
        return game.HasGameFinished();
    }

    static std::string SaveAfter(std::size_t numActions, int numPlayers = 2) {
        RunningGame running(CreateGame(MakeSetup(numPlayers)), GetTestWorld());
        running.Start();
        PlayUntil(running, numActions);
        return SavedGames::GameToJSON(running.GetGame());
    }

    static bool IsRefusedOrEnds(const std::string& saved) {
        std::optional<Game> game = SavedGames::JSONToGame(saved, GetTestWorld());
        // Refusal counts as success. An exception isn't caught here and so fails the test.
        if (!game) return true;
        RunningGame restored(std::move(*game), GetTestWorld());
        restored.Start();
        return PlayUntil(restored, 3000);
    }

    TemporaryData data;
    LogCapture log;

private:
    // Initialised before the constructor's body sets the frame time to 3, so it holds the earlier
    // value for the destructor to put back.
    float m_FrameTime = Engine::Time::FixedFrameTime();
};

/// Gives members of a text values that the same member has elsewhere in a saved game.
class Shuffler {
public:
    explicit Shuffler(const std::string& saved) {
        for (const Place& place : FindPlaces(saved))
            m_Values[place.name].push_back(place.value);
    }

    // A member gets a value that the constructor saw under the same name. A name it never saw
    // makes the map's at throw, so the text has to be of the same kind as the saved game.
    std::string Change(std::string text, int count) const {
        const std::vector<Place> places = FindPlaces(text);
        std::map<std::size_t, const Place*, std::greater<>> changed; // from the end, so that the others stay
        for (int i = 0; i < count; ++i) {
            // The same place can be drawn twice and then counts once, and the new value can equal
            // the old, so count is an upper limit.
            const Place& place = Draw(places);
            changed[place.start] = &place;
        }
        for (const auto& [start, place] : changed)
            text.replace(start, place->value.size(), Draw(m_Values.at(place->name)));
        return text;
    }

private:
    struct Place {
        std::size_t start;
        std::string name, value;
    };

    static std::vector<Place> FindPlaces(const std::string& text) {
        // Finds a name, a colon and a value that is a flat array, a string, or a bare word or
        // number. In "aid": 5 the name is aid and the value 5. Objects don't match as a whole, but
        // the members inside them do. Quotes and brackets belong to the value, so a swap keeps the
        // JSON readable.
        static const std::regex member("\"([$\\w]+)\": ?(\\[[^\\[\\]{}]*\\]|\"[^\"]*\"|[\\w.-]+)");
        std::vector<Place> places;
        for (std::sregex_iterator found(text.begin(), text.end(), member), end; found != end; ++found)
            places.push_back({static_cast<std::size_t>(found->position(2)), found->str(1), found->str(2)});
        return places;
    }

    template <class T>
    static const T& Draw(const std::vector<T>& from) {
        return from[static_cast<std::size_t>(Engine::Random::Range(0, static_cast<int>(from.size())))];
    }

    std::map<std::string, std::vector<std::string>> m_Values;
};

/// A room in which this device only listens.
struct Listener : IPhotonController {
    std::string UserId() const override { return "elsewhere"; }
    // As this is neither a local game nor the master, computer players are left to other devices,
    // as the table in EngineTests.cpp lays down.
    bool IsLocalGame() const override { return false; }
    bool IsMasterClient() const override { return false; }
    std::vector<std::shared_ptr<GameAction>> FlushCachedActions() override {
        return std::exchange(received, {});
    }

    std::vector<std::shared_ptr<GameAction>> received;
};

}

TEST_F(DamagedGame, EndsWithAnyMixOfItsOwnValues) {
    for (int seed = 0; seed < 100; ++seed) {
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        // Gives 2 to 249 actions; with 2 to 4 players and ten variants for each seed, a thousand
        // saves are tried. The seed also fixes the changes, so the two numbers in the message
        // bring a failure back.
        const auto numActions = static_cast<std::size_t>(Engine::Random::Range(2, 250));
        const std::string saved = SaveAfter(numActions, 2 + seed % 3);
        const Shuffler shuffler(saved);
        for (int i = 0; i < 10; ++i) {
            ASSERT_TRUE(IsRefusedOrEnds(shuffler.Change(saved, 1 + i % 3)))
                << "seed " << seed << ", change " << i;
        }
    }
}

/// Another device sends actions that never happened so; what this one made of them can still be played.
TEST_F(DamagedGame, EndsWhateverAnotherDeviceSent) {
    for (int seed = 0; seed < 60; ++seed) {
        SCOPED_TRACE(seed);
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        RunningGame decides(CreateGame(MakeSetup(2 + seed % 3)), GetTestWorld());
        decides.Start();
        PlayUntil(decides, 150);
        const Shuffler shuffler(SavedGames::GameToJSON(decides.GetGame()));

        Listener room;
        Game game = CreateGame(MakeSetup(2 + seed % 3));
        game.SetGameType("MULTIPLAYER");
        RunningGame follows(std::move(game), GetTestWorld(), {.photon = &room});
        follows.Start();
        for (const auto& action : decides.GetGame().GetGameHistory().Actions()) {
            std::string text = Engine::ToJson(action, Engine::ActionJson);
            // About one action in ten is altered. Text that can no longer be read is left out, and
            // the actions after it still arrive.
            if (Engine::Random::Range(0, 10) == 0) text = shuffler.Change(std::move(text), 1);
            std::shared_ptr<GameAction> received;
            if (Engine::FromJson(text, received)) room.received.push_back(std::move(received));
            follows.Update();
        }
        // In a LOCAL game this device decides for its human and computer players, so the restored
        // game can go on without a room.
        follows.GetGame().SetGameType("LOCAL");
        ASSERT_TRUE(IsRefusedOrEnds(SavedGames::GameToJSON(follows.GetGame())));
    }
}

TEST_F(DamagedGame, EndsWhereSomebodyGotAJobBeforeSettingOut) {
    RunningGame running(CreateGame(MakeSetup(2)), GetTestWorld());
    running.Start();
    GameContext& gc = running.GetContext();
    // The job goes to the player whose turn comes next, not to the one who is playing.
    const std::string player =
        running.GetGame().GetGamePlayerFromIdx(running.GetGame().GetNextPlayerIndex())->PlayerId();
    constexpr auto reason = ActionDetermineJobChoices::EReason::BoardSpace;
    running.GetEngine().GameActionReceived(
        gc, std::make_shared<ActionDetermineJobChoices>(player, reason), true);
    running.GetEngine().GameActionReceived(
        gc, std::make_shared<ActionPickJob>(player, "job_0_test", 0), true);
    EXPECT_TRUE(IsRefusedOrEnds(SavedGames::GameToJSON(running.GetGame())));
}

TEST_F(DamagedGame, EndsWithHousesThatHaveNoEnvelopes) {
    Engine::Random::Seed(1);
    const std::string saved = SaveAfter(150, 4);
    // Matches a list that holds at least one price. Without a match the replacement would change
    // nothing and the test would prove nothing, hence the assertion before it.
    const std::regex envelopes("\"m_ShuffledPrices\":\\[[^\\]]+\\]");
    ASSERT_TRUE(std::regex_search(saved, envelopes));
    EXPECT_TRUE(IsRefusedOrEnds(std::regex_replace(saved, envelopes, "\"m_ShuffledPrices\":[]")));
}

TEST_F(DamagedGame, FindsTheWayBackFromAMapInAMap) {
    RunningGame running(CreateGame(MakeSetup(2)), GetTestWorld());
    running.Start();
    const std::string player = running.GetGame().GetCurrentPlayer()->PlayerId();
    for (int i = 0; i < 2; ++i) {
        running.GetEngine().GameActionReceived(
            running.GetContext(), std::make_shared<ActionViewMap>(player), true);
    }
    EXPECT_TRUE(IsRefusedOrEnds(SavedGames::GameToJSON(running.GetGame())));
}

TEST_F(DamagedGame, IsRefusedWithoutItsBeginning) {
    Game game = CreateGame(MakeSetup(2));
    // Start was never called, so this end of a turn stands without the actions that open a game.
    // Here a refusal is required.
    game.RegisterAction(std::make_shared<ActionEndTurn>("player_0"));
    EXPECT_FALSE(SavedGames::JSONToGame(SavedGames::GameToJSON(game), GetTestWorld()));
}
