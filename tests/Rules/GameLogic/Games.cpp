/*
 * Shared groundwork for the tests that play games: two worlds of data, ready-made setups, a text
 * form of a game's state and a driver that plays to the end. PlayToEnd moves the clock and the
 * game frame by frame, and after a frame that added actions it runs FindBrokenRule and then the
 * caller's callback. Snapshot serves comparisons, as equal strings mean that two games agree in
 * what it writes down. The worlds are static and shared by the tests of one process.
 */
#include "Games.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Time.h"
#include "Engine/Device/Folders.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/RegisterTypes.h"
#include "Rules/TestWorld.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"
#include <gtest/gtest.h>
#include <set>

namespace VRN2 {

const VRNDataStore& GetTestWorld() {
    static const std::unique_ptr<VRNDataStore> world = [] {
        RegisterRulesTypes();
        return TestWorld::Make();
    }();
    return *world;
}

// The result is kept for the whole process, null included, so a folder that appears after the
// first call goes unnoticed. Callers have to test for null.
const VRNDataStore* GetPackedContent() {
    static const std::unique_ptr<VRNDataStore> content = [] {
        RegisterRulesTypes();
        std::unique_ptr<VRNDataStore> store;
        if (!std::filesystem::exists(Engine::Folders::Content() / "linux" / "datastore")) return store;
        TVK::ResourceSystem::Init(
            TVK::ResourceSystemSettings().GetDefaultAssetBundleResourceLoadHandler(nullptr, true));
        store = std::make_unique<VRNDataStore>();
        store->Load();
        return store;
    }();
    return content.get();
}

// Seats below numHumans are people and the rest computers: MakeSetup(3, 1) makes player_0 a person
// and player_1 and player_2 computers. Tests look players up by these ids.
GameSetupParams MakeSetup(int numPlayers, int numHumans) {
    GameSetupParams setup;
    setup.GameType = "LOCAL";
    setup.GameFlavour = "LOCAL_FRIENDS";
    setup.WorldCode = "CL";
    for (int i = 0; i < numPlayers; ++i) {
        GameSetupParams::PlayerParams& player = setup.Players[static_cast<std::size_t>(i)];
        player.Type = i < numHumans ? EPlayerType::HUMAN : EPlayerType::AI;
        player.PlayerId = "player_" + std::to_string(i);
        player.PlayerName = "Player " + std::to_string(i);
    }
    return setup;
}

GameSetupParams MakeSimulation(int numPlayers) {
    GameSetupParams setup = MakeSetup(numPlayers);
    setup.PROTOTYPE_IsSimulation = true;
    return setup;
}

std::string Snapshot(const Game& game) {
    std::string text;
    const auto add = [&](const auto& value) { text += Engine::ToJson(value, Engine::SavedGameJson) + "\n"; };
    add(game.GetGameHistory());
    add(game.PlayOrder());
    add(game.Rounds());
    add(game.CurrentPlayerOrderIndex());
    for (int i = 0; i < NUM_ATTRIBUTES; ++i)
        add(game.GetPlayerIndexHoldingToken(static_cast<EAttribute>(i)));
    for (const GamePlayer& player : game.Players()) {
        // Scores are also counted to weigh choices, on the deciding device alone.
        const std::string record = Engine::ToJson(player, Engine::SavedGameJson);
        // Cuts the value out as text, up to the next comma: {"a":1,"m_Finished":3,"b":2} becomes
        // {"a":1,,"b":2}, which is good enough for comparing. The key has to be present and
        // followed by a comma, or else substr throws.
        const std::size_t finished = record.find("\"m_Finished\":");
        text += record.substr(0, finished) + record.substr(record.find(',', finished)) + "\n";
        // A copy, so that clearing one field leaves the player itself untouched.
        GamePlayer::SimulationStats stats = player.SimStats();
        stats.AccomplishmentProgressed = {};
        add(stats);
        add(player.LogicState());
        add(player.SpinResults());
        add(player.Stats());
    }
    for (const Job* job : GetTestWorld().GetMetadataCollectionArray<Job>(EMetadataType::Job))
        add(game.GetLuckyNumber(*job));
    for (const House* house : GetTestWorld().GetMetadataCollectionArray<House>(EMetadataType::House))
        add(game.GetShuffledSalePrices(*house));
    return text;
}

std::string FindBrokenRule(const Game& game, const VRNDataStore& content) {
    const Board& board = *content.GetBoard();
    // Shared by the whole loop over the players, so a house is reported whether two players hold
    // it or one holds it twice.
    std::set<std::string> houses;
    int numActing = 0;
    for (const GamePlayer& player : game.Players()) {
        const std::string who = player.PlayerId() + ": ";
        if (player.NumLoans() < 0) return who + "repaid more loans than it had";
        if (player.NumLoans() > player.Stats().NumLoansCollected)
            return who + "owes loans that it never took";
        for (const int points : player.Attributes()) {
            if (points < 0) return who + "lost points";
        }
        const Location& at = player.CurrentBoardLocation();
        if (at.section != ESection::Start && !board.GetTile(at))
            return who + "stands beside the track, at " + at.ToString();
        if (player.IsRetired() && (player.HasJob() || !player.HouseIds().empty()))
            return who + "kept its job or a house in retirement";
        for (const std::string& house : player.HouseIds()) {
            if (!houses.insert(house).second) return who + "owns a house of somebody else";
        }
        if (player.LogicState() != "IdleState") ++numActing;
    }
    // A finished game is judged by retirement alone. Until then exactly one player may be outside
    // IdleState: none would mean a standstill, two would mean overlapping turns.
    if (game.HasGameFinished()) return game.AllPlayersRetired() ? std::string() : "the game ended too early";
    if (numActing != 1) return std::to_string(numActing) + " players have something to do";
    return {};
}

void PlayToEnd(RunningGame& running, const std::function<void()>& afterAction) {
    const Game& game = running.GetGame();
    if (game.GetGameHistory().Actions().empty()) running.Start();
    std::size_t numActions = 0;
    for (int idle = 0; !game.HasGameFinished(); ++idle) {
        // The step of 3 applies to this one Advance; the caller's own frame time is put back
        // straight after.
        const float frameTime = Engine::Time::FixedFrameTime();
        Engine::Time::SetFixedFrameTime(3);
        Engine::Time::Advance();
        Engine::Time::SetFixedFrameTime(frameTime);
        running.Update();
        const std::size_t count = game.GetGameHistory().Actions().size();
        // After an action idle restarts at 0 and the loop makes it 1, so two quiet frames in a row
        // pass and the third fails.
        if (count == numActions) {
            ASSERT_LT(idle, 3) << "nothing happens any more";
            continue;
        }
        idle = 0;
        numActions = count;
        ASSERT_LT(numActions, 5000u) << "the game does not end";
        ASSERT_EQ(FindBrokenRule(game, running.GetContext().GetDataStore()), "")
            << "after " << game.GetGameHistory().Actions().back()->Type();
        // Runs once for a frame that added actions, however many they were. The loop looks for the
        // end afterwards, so the callback sees the finished game too.
        afterAction();
        // A fatal assertion inside the callback leaves just the callback, so the failure has to be
        // looked for here.
        if (testing::Test::HasFatalFailure()) return;
    }
}

}
