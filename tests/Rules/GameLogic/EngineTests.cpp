/*
 * A RunningGame is driven by hand, through Decide, a Room or calls to Update, and a Snapshot from
 * before is compared with one from after. Room, Presentation and App are handed to the game as
 * pointers and note what it sends, presents or reports, so they are declared before it and outlive
 * it. Several tests finish with PlayToEnd, since an equal state alone doesn't show that play can
 * go on. The fixture fixes the random seed and limits the log to problems, because tests read its
 * lines.
 */
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "Games.h"
#include "LogCapture.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/GameLogic/ActionRules.h"
#include "TVK/Analytics/AnalyticsEvent.h"
#include "TVK/Debugging/M.h"
#include "TemporaryData.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Engines : public testing::Test {
protected:
    Engines() {
        TVK::M::Init();
        TVK::M::SetOnlyProblems(true);
        Engine::Random::Seed(1);
    }
    ~Engines() override { TVK::M::SetOnlyProblems(false); }

    // Builds the action from the arguments and applies it at once, together with the actions that
    // follow from it; no Update is needed before looking at the game.
    template <class T, class... Arguments>
    EActionErrorCode Decide(RunningGame& running, Arguments&&... arguments) {
        auto action = std::make_shared<T>(std::forward<Arguments>(arguments)...);
        return running.GetContext().GetGameLogic().GameActionReceived(running.GetContext(), action, true);
    }

    TemporaryData data;
    LogCapture log;
};

// A room played by the test: it notes what the engine sends and hands over, once, what the test
// has put into received. The test chooses who this device is through userId and isMaster.
struct Room : IPhotonController {
    bool IsLocalGame() const override { return false; }
    std::string UserId() const override { return userId; }
    bool IsMasterClient() const override { return isMaster; }
    bool IsPlayerBot(const std::string& playerId) const override { return playerId == "bot"; }
    void SendAction(const std::string& json) override { sent.push_back(json); }
    std::vector<std::shared_ptr<GameAction>> FlushCachedActions() override {
        return std::exchange(received, {});
    }

    // A failed assertion leaves this function but not the test that called it.
    void Receive(const std::string& json) {
        std::shared_ptr<GameAction> action;
        ASSERT_TRUE(Engine::FromJson(json, action));
        received.push_back(action);
    }

    std::string userId = "player_0";
    bool isMaster = true;
    std::vector<std::string> sent;
    std::vector<std::shared_ptr<GameAction>> received;
};

}

TEST_F(Engines, TakeAFailedActionBackAndGoOn) {
    RunningGame running(CreateGame(MakeSimulation(3)), GetTestWorld());
    running.Start();
    const std::string before = Snapshot(running.GetGame());
    const std::string player = running.GetGame().GetCurrentPlayer()->PlayerId();
    // One fails at once, the other one in its follow-on, when the player has moved and been paid.
    EXPECT_EQ(Decide<ActionSpinRedBlack>(running, player, 3), EActionErrorCode::Failed);
    EXPECT_THAT(log.lines,
        testing::Contains(HasSubstr("Action 'SRB' for player '" + player + "' failed and is taken back")));
    EXPECT_EQ(Snapshot(running.GetGame()), before);

    struct FailsLate : ActionEndTurn {
        using ActionEndTurn::ActionEndTurn;
        // Ends the turn completely before it throws, so the next player's turn may already have
        // begun. Taking it back therefore has real changes to undo, unlike a check that fails
        // before anything has happened.
        void Do(GameContext& gc, bool triggerConsequences) override {
            ActionEndTurn::Do(gc, triggerConsequences);
            throw std::runtime_error("too late");
        }
    };
    EXPECT_EQ(Decide<FailsLate>(running, player), EActionErrorCode::Failed);
    EXPECT_EQ(Snapshot(running.GetGame()), before);
    PlayToEnd(running);
}

TEST_F(Engines, EndATurnThatCantGoOn) {
    // Nobody announced this spin; nothing belongs to the second state; no houses were drawn in the third.
    for (const EState state : {EState::SpinToWinState, EState::MoveState, EState::PickHouseState}) {
        SCOPED_TRACE(Engine::EnumName(state));
        RunningGame running(CreateGame(MakeSimulation(2)), GetTestWorld());
        running.Start();
        const std::string player = running.GetGame().GetCurrentPlayer()->PlayerId();
        // Forces the state on the player. Within five updates the engine has to notice, log the
        // player's id and end the turn by itself.
        Decide<ActionSetPlayerState>(running, player, state);
        for (int frame = 0; frame < 5; ++frame)
            running.Update();
        EXPECT_NE(running.GetGame().GetGameHistory().FindAction("ET"), nullptr);
        EXPECT_THAT(log.lines, testing::Contains(HasSubstr(player)));
        PlayToEnd(running);
    }
}

TEST_F(Engines, RefuseToApplyAnActionAgain) {
    RunningGame running(CreateGame(MakeSimulation(2)), GetTestWorld());
    running.Start();
    const auto first = running.GetGame().GetGameHistory().Actions().front();
    const std::string before = Snapshot(running.GetGame());
    GameContext& gc = running.GetContext();
    // With true, repeating an action is an error of the caller and throws; with false it is passed
    // over and answered with None. Neither may leave a trace in the game.
    EXPECT_THROW(gc.GetGameLogic().GameActionReceived(gc, first, true), std::logic_error);
    EXPECT_EQ(gc.GetGameLogic().GameActionReceived(gc, first, false), EActionErrorCode::None);
    EXPECT_EQ(Snapshot(running.GetGame()), before);
}

TEST_F(Engines, HaveARuleForWhoseTurnItIs) {
    RunningGame running(CreateGame(MakeSimulation(2)), GetTestWorld());
    running.Start();
    const Game& game = running.GetGame();
    const GameRule rule{std::make_shared<MustBePlayersTurnRule>(), {}};
    for (const GamePlayer& player : game.Players()) {
        EXPECT_EQ(rule.Check(ActionEndTurn(player.PlayerId()), game),
            &player == game.GetCurrentPlayer() ? EActionErrorCode::None
                                               : EActionErrorCode::MustBePlayersTurnRule);
    }
}

TEST_F(Engines, ExchangeActionsWithTheRoomAndDropBadOnes) {
    Room room;
    GameSetupParams setup = MakeSetup(2);
    setup.GameType = "MULTIPLAYER";
    setup.GameFlavour = "ONLINE";
    setup.PROTOTYPE_IsSimulation = true;
    RunningGame running(CreateGame(setup), GetTestWorld(), {.photon = &room});
    running.Start();
    ASSERT_EQ(room.sent.size(), 1u);
    EXPECT_THAT(
        room.sent.front(), HasSubstr("\"$type\": \"VRN2.Data.Action.ActionDetermineOrderOfPlay, Varnley2\""));

    // Makes both players remote, so that this device decides nothing on its own. Otherwise an
    // Update could add a move, and the snapshots would differ for reasons that have nothing to do
    // with the messages.
    running.GetEngine().SetPlayerLogic(running.GetContext(), "player_0", EPlayerType::REMOTE);
    running.GetEngine().SetPlayerLogic(running.GetContext(), "player_1", EPlayerType::REMOTE);
    const std::string before = Snapshot(running.GetGame());
    // The object is left open; each message adds the player, an id where it has one, and the
    // closing brace.
    const std::string begin =
        "{\"$type\":\"VRN2.Data.Action.ActionEndTurn, Varnley2\",\"tid\":\"ET\",\"pid\":";
    // Four entries come in and three are logged: the message that came back to its sender is
    // dropped without a word. The stranger's action carries the id 5, and dropping it must not use
    // that id up, because a good action comes with it below.
    room.Receive(begin + "\"stranger\",\"aid\":5}");
    room.Receive(begin + "\"player_0\"}"); // without an id
    room.received.push_back(nullptr);
    room.Receive(room.sent.front()); // came back to its sender
    running.Update();
    EXPECT_EQ(Snapshot(running.GetGame()), before);
    EXPECT_THAT(
        log.lines, ElementsAre(HasSubstr("stranger"), HasSubstr("no id"), HasSubstr("no game action")));

    room.Receive(begin + "\"player_0\",\"aid\":5}");
    // While packets are switched off, Update leaves the action where it is; it is applied once
    // they are on again.
    running.GetEngine().SetSendAndReceivePackets(false);
    running.Update();
    EXPECT_EQ(Snapshot(running.GetGame()), before) << "it waits";
    running.GetEngine().SetSendAndReceivePackets(true);
    running.Update();
    EXPECT_NE(running.GetGame().GetGameHistory().FindAction(5), nullptr);
    EXPECT_EQ(room.sent.size(), 1u) << "what came from the room is not sent back";
}

TEST_F(Engines, GiveEachPlayerTheLogicOfThisDevice) {
    using enum EPlayerType;
    // The room's user is abc. In a LOCAL game the stored type decides, and a remote player has no
    // logic. In a MULTIPLAYER game abc and abc_2 belong to this device, even where abc is stored
    // as REMOTE. Computer players, and remote ones that the room calls a bot, are AI on the master
    // alone, so that a single device decides for them; elsewhere they are REMOTE.
    const struct {
        const char* gameType;
        GamePlayer::EType playerType;
        const char* playerId;
        bool isMaster;
        EPlayerType logic;
    } cases[] = {
        {"LOCAL", GamePlayer::EType::HUMAN, "x", true, HUMAN},
        {"LOCAL", GamePlayer::EType::AI, "x", true, AI},
        {"LOCAL", GamePlayer::EType::REMOTE, "x", true, NONE},
        {"MULTIPLAYER", GamePlayer::EType::HUMAN, "abc", false, HUMAN},
        {"MULTIPLAYER", GamePlayer::EType::HUMAN, "abc_2", false, HUMAN},
        {"MULTIPLAYER", GamePlayer::EType::HUMAN, "x", true, REMOTE},
        {"MULTIPLAYER", GamePlayer::EType::AI, "x", true, AI},
        {"MULTIPLAYER", GamePlayer::EType::AI, "x", false, REMOTE},
        {"MULTIPLAYER", GamePlayer::EType::REMOTE, "abc", false, HUMAN},
        {"MULTIPLAYER", GamePlayer::EType::REMOTE, "bot", true, AI},
        {"MULTIPLAYER", GamePlayer::EType::REMOTE, "bot", false, REMOTE},
        {"MULTIPLAYER", GamePlayer::EType::REMOTE, "x", true, REMOTE},
        {"NONE", GamePlayer::EType::HUMAN, "x", true, NONE},
    };
    Room room;
    room.userId = "abc";
    for (const auto& [gameType, playerType, playerId, isMaster, logic] : cases) {
        Game game;
        game.SetGameType(gameType);
        game.Players().emplace_back(playerId, "", playerType, "", "", nullptr, "", "", "", "");
        room.isMaster = isMaster;
        EXPECT_EQ(DeducePlayerLogicType(game, 0, room), logic)
            << gameType << " " << Engine::EnumName(playerType) << " " << playerId;
    }
    // A blank user id can't be matched with any player, so an exception is expected rather than a
    // guess.
    room.userId = " ";
    Game online = CreateGame(MakeSetup(2));
    online.SetGameType("MULTIPLAYER");
    EXPECT_THROW(DeducePlayerLogicType(online, 0, room), std::runtime_error);
}

namespace {

/// Writes down what it should present, and never has to wait.
struct Presentation : IFeedbackController {
    bool HasPending() const override { return isPending; }
    void Update() override {}
    std::string ToString() const override { return "Presentation"; }
    void AppendAction(std::shared_ptr<GameAction> action, bool skip) override {
        steps.push_back((skip ? "skip " : "") + action->Type());
    }
    void AppendPassiveWaitHide() override { steps.push_back("PassiveWaitHide"); }
    void AppendLoadGameStart(const std::string& playerId) override {
        steps.push_back("LoadGameStart " + playerId);
    }
    // The start of the turn can be null, and then the step ends without a name.
    void AppendQuickLoadGameDone(const ActionStartTurn* lastStartTurn) override {
        steps.push_back("QuickLoadGameDone " + (lastStartTurn ? lastStartTurn->PlayerId() : std::string()));
    }
    void AppendNotifyLoadingComplete() override { steps.push_back("NotifyLoadingComplete"); }
    void AppendLoadGameDone() override { steps.push_back("LoadGameDone"); }

    std::vector<std::string> steps;
    bool isPending = false;
};

}

TEST_F(Engines, StandStillWhileSomethingIsPresented) {
    Presentation presentation;
    RunningGame running(CreateGame(MakeSimulation(2)), GetTestWorld(), {.feedback = &presentation});
    running.Start();
    EXPECT_THAT(presentation.steps, ElementsAre("NA", "CB", "CB", "ST", "DFC", "SPS"));
    const std::string before = Snapshot(running.GetGame());
    // The same call to Update must do nothing while a step is pending and move the game on once it
    // isn't.
    presentation.isPending = true;
    running.Update();
    EXPECT_EQ(Snapshot(running.GetGame()), before);
    presentation.isPending = false;
    running.Update();
    EXPECT_NE(Snapshot(running.GetGame()), before);
}

/// A game that was left after the first player's turn, in the second player's.
TEST_F(Engines, PresentARestoredGameFromTheTurnInWhichItWasLeft) {
    RunningGame running(CreateGame(MakeSimulation(2)), GetTestWorld());
    running.Start();
    const std::string first = running.GetGame().GetCurrentPlayer()->PlayerId();
    Decide<ActionEndTurn>(running, first);
    const std::string second = running.GetGame().GetCurrentPlayer()->PlayerId();
    Decide<ActionPickForkChoice>(running, second, "fork_College");
    // This is the id of the last action that followed from the fork choice, not of the choice
    // itself.
    const int lastId = running.GetGame().GetGameHistory().Actions().back()->ActionId();
    const std::string saved = Engine::ToJson(running.GetGame(), Engine::SavedGameJson);

    // Loads the same text with different metadata and replays it. The game must come out equal to
    // the original each time; the metadata decides just what is presented on the way.
    const auto restore = [&](const Game::SaveGameMetaData& metadata) {
        Game game;
        EXPECT_TRUE(Engine::FromJson(saved, game));
        game.SaveGameMetadata() = metadata;
        game.SetWorldCode("CL");
        game.PROTOTYPE_IsSimulation = true;
        Presentation presentation;
        RunningGame restored(std::move(game), GetTestWorld(), {.feedback = &presentation});
        restored.Start();
        for (int frame = 0; restored.IsReplaying() && frame < 10; ++frame)
            restored.Update();
        EXPECT_EQ(Snapshot(restored.GetGame()), Snapshot(running.GetGame()));
        // A quick load uses the id up and leaves 0; otherwise it stays as it was.
        EXPECT_EQ(restored.GetGame().SaveGameMetadata().FeedbackActionId,
            metadata.QuickLoad ? 0 : metadata.FeedbackActionId);
        return presentation.steps;
    };
    // By default the first turn, from NA to ET, isn't presented at all. The steps begin with the
    // last ST, and each action from there on is marked as skipped.
    EXPECT_THAT(restore({}),
        ElementsAre("LoadGameStart " + second, "QuickLoadGameDone " + second, "skip ST", "skip DFC",
            "skip SPS", "skip PFC", "skip PB", "skip SPS", "LoadGameDone", "NotifyLoadingComplete"));
    Game::SaveGameMetaData resumes;
    // The id belongs to the last SPS, yet presentation resumes at PFC: the choice is shown along
    // with what followed from it. Loading counts as complete just before, and the actions ahead of
    // it are skipped.
    resumes.FeedbackActionId = lastId;
    EXPECT_THAT(restore(resumes),
        ElementsAre("LoadGameStart " + second, "QuickLoadGameDone " + second, "skip ST", "skip DFC",
            "skip SPS", "NotifyLoadingComplete", "PFC", "PB", "SPS", "LoadGameDone"));
    Game::SaveGameMetaData shown;
    // With both off, the whole game is presented from its first action and nothing is skipped.
    shown.QuickLoad = shown.SkipFeedback = false;
    EXPECT_THAT(restore(shown),
        ElementsAre("NA", "CB", "CB", "ST", "DFC", "SPS", "ET", "ST", "DFC", "SPS", "PFC", "PB", "SPS",
            "LoadGameDone"));
}

TEST_F(Engines, GoOnBeforeWhatIsDamaged) {
    RunningGame running(CreateGame(MakeSimulation(2)), GetTestWorld());
    running.Start();
    const std::string before = Snapshot(running.GetGame());
    while (running.GetGame().GetGameHistory().Actions().size() < 30)
        running.Update();
    std::string saved = SavedGames::GameToJSON(running.GetGame());
    // Finds the first fork choice and then fork_ from that spot on, so no earlier text is hit. The
    // new name has the same length and belongs to no fork. If there were no choice, find would
    // give npos and replace would throw.
    const std::size_t roadTaken = saved.find("\"m_ChoiceId\":\"fork_");
    saved.replace(saved.find("fork_", roadTaken), 5, "fog__");
    std::optional<Game> game = SavedGames::JSONToGame(saved, GetTestWorld());
    // Loading accepts the save; the damage comes to light in the replay.
    ASSERT_TRUE(game);
    game->PROTOTYPE_IsSimulation = true;
    Presentation presentation;
    RunningGame restored(std::move(*game), GetTestWorld(), {.feedback = &presentation});
    restored.Start();
    for (int frame = 0; restored.IsReplaying() && frame < 10; ++frame)
        restored.Update();
    EXPECT_THAT(presentation.steps, testing::Contains("skip ST"));
    EXPECT_TRUE(log.Contains("The game ends before the action 'PFC'"));
    // The damaged choice and all that came after it are dropped. It was the first choice of the
    // game, so what remains of the thirty actions or more is the state right after Start.
    EXPECT_EQ(Snapshot(restored.GetGame()), before);
    PlayToEnd(restored);
}

TEST_F(Engines, ReportAPersonsGame) {
    struct App : IAppController {
        void LogEvent(const TVK::AnalyticsEvent& event) override { events.push_back(event.Name()); }
        std::vector<std::string> events;
    } app;
    GameSetupParams setup = MakeSetup(2, 1);
    setup.PROTOTYPE_IsSimulation = true; // not saved
    RunningGame running(CreateGame(setup), GetTestWorld(), {.app = &app});
    // AI logic takes this player's decisions, so that PlayToEnd needs no input from a person.
    running.GetEngine().SetPlayerLogic(running.GetContext(), "player_0", EPlayerType::AI);
    PlayToEnd(running);
    EXPECT_THAT(app.events, testing::Contains("Crossroad"));
    running.GetGame().PROTOTYPE_IsSimulation = false;
    app.events.clear();
    // Ends the game by hand, now with the simulation flag off. The events from the play were
    // cleared, so both names have to come from this call, in this order.
    running.GetEngine().EndGame(running.GetContext());
    EXPECT_THAT(app.events, ElementsAre("GameCompleted", "GameCompletedLocalPlay"));
}
