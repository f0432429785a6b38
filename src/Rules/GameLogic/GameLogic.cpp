/*
 * Takes a game from action to action. Update lets the states of the players act, then takes in
 * what came from the room; both ways lead to GameActionReceived, the second without sending
 * anything on. A failed action is undone by rebuilding the game from its history. Failed actions
 * of this device and failed turn states share one counter, and when it reaches the limit the turn
 * is ended by force. The list of player logics has to be set before anybody can act.
 */
#include "Rules/GameLogic/GameLogic.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/FieldRules.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/ReplayGameLogic.h"
#include "Rules/GameLogic/SavedGames.h"
#include "TVK/Analytics/AnalyticsEvent.h"
#include "TVK/Debugging/M.h"
#include <algorithm>
#include <stdexcept>

namespace VRN2 {

using Engine::EnumName;
using TVK::M;

namespace {

constexpr const char* C = "GameLogic";

/// After so many failures in a row a turn is given up.
constexpr int MAX_FAILURES = 3;

// Goes through the whole tree, an action before its consequences. All of it counts in the one
// sink, so what follows from an action counts for the player who took that action.
void RegisterAccomplishmentProgress(
    GameContext& gc, GameAction& action, IRegisterAccomplishmentProgress& sink) {
    action.RegisterAccomplishmentProgress(gc, sink);
    for (const auto& consequence : action.Consequences())
        RegisterAccomplishmentProgress(gc, *consequence, sink);
}

void CreateFeedback(IFeedbackController& feedback, const std::shared_ptr<GameAction>& action) {
    // False means that the presentation isn't skipped.
    feedback.AppendAction(action, false);
    for (const auto& consequence : action->Consequences())
        CreateFeedback(feedback, consequence);
}

// An empty text means that the action can be processed. The order matters: null is ruled out
// before anything is read, and an id is demanded because GameActionReceived recognises repeated
// actions by it.
std::string FindFaultInReceived(const GameContext& gc, const GameAction* action) {
    if (!action) return "it is no game action";
    if (action->ActionId() == GameAction::DEFAULT_ACTION_ID) return "it has no id";
    return FindFault(*action, gc.GetGameData(), gc.GetDataStore());
}

/// Lets something go wrong without taking along what comes after it.
template <class Step>
bool Try(const char* place, Step step) {
    // Catches everything, also what isn't derived from std::exception, and reports it as false.
    try {
        step();
        return true;
    } catch (...) {
        Engine::LogFailure(place);
        return false;
    }
}

}

std::shared_ptr<PlayerLogic> GameLogic::MakePlayerLogic(EPlayerType type, bool keepsProgress) {
    if (type == EPlayerType::REMOTE) return std::make_shared<RemotePlayerLogic>();
    // Whatever is neither remote nor human is played by the computer, so the result is never null.
    if (type != EPlayerType::HUMAN) return std::make_shared<AIPlayerLogic>();
    // With a null sink, PlayerLogic puts in one that registers nothing.
    return std::make_shared<HumanPlayerLogic>(
        keepsProgress ? std::make_unique<RegisterAccomplishmentProgressInPlayerPrefs>() : nullptr);
}

void GameLogic::StartGame(GameContext& gc) {
    // Online, only the master client creates the opening action. The others get it through
    // ReceiveActions, so that all devices share one opening.
    if (gc.IsMPGame() && !gc.GetPhoton().IsMasterClient()) {
        M::Log(C, "Waiting for master to start game");
    } else {
        auto action = std::make_shared<ActionDetermineOrderOfPlay>();
        if (gc.IsMPGame()) action->SetPlayerId(gc.GetPhoton().UserId());
        GameActionReceived(gc, std::move(action), true);
    }
    if (ITurnView* view = gc.GetGameView()) view->ActivateInputContainer();
}

EActionErrorCode GameLogic::GameActionReceived(
    GameContext& gc, std::shared_ptr<GameAction> action, bool replicate) {
    const Game& game = gc.GetGameData();
    IFeedbackController* const feedback = gc.GetFeedback();
    M::LogF(C, " GameActionReceived {0} replicate: {1}", action->Type(), replicate);
    // A refusal returns before the action is registered, so there is nothing to take back.
    const EActionErrorCode code = action->CanDo(gc);
    M::LogF(C, " GameActionReceived {0} replicate: {1} errs: {2} feedb: {3}", action->Type(), replicate,
        EnumName(code), feedback ? feedback->ToString() : std::string());
    if (code != EActionErrorCode::None) {
        M::LogErrorF(C, "Action '{0}' for player '{1}' can not be executed: {2}", action->Type(),
            action->PlayerId(), EnumName(code));
        return code;
    }
    // An action decided here must not have an id yet; one that has is a mistake of the caller and
    // throws. A received action always has one: if #7 arrives again and still passes CanDo, it is
    // found in the history and returns None without being applied twice.
    const bool hasId = action->ActionId() != GameAction::DEFAULT_ACTION_ID;
    if (replicate && hasId)
        throw std::logic_error(Engine::Format("Action #{0} was already executed", action->ActionId()));
    if (hasId && game.GetGameHistory().FindAction(action->ActionId())) {
        M::LogF(C, "Action #{0} is known already", action->ActionId());
        return EActionErrorCode::None;
    }

    // After a failure the game has already been rebuilt, and none of the steps below may run for
    // an action that is no longer part of it.
    if (!Apply(gc, action, replicate)) return EActionErrorCode::Failed;
    // Counting and saving are wrapped in Try because the action is already part of the game by
    // now. An error in either must not keep it from being presented and sent, or the devices would
    // drift apart.
    if (!action->PlayerId().empty()) Try("Counting a game action", [&] { Count(gc, *action); });
    if (!game.PROTOTYPE_IsSimulation) {
        Try("Saving the game", [&] {
            SavedGames::SaveGame(
                gc.GetGameData(), SavedGames::AutoSaveFilename(game.GameType(), game.GameFlavour()));
        });
    }
    if (feedback) CreateFeedback(*feedback, action);
    // Sent only after Do, when the action holds its results and consequences, which the other
    // devices repeat instead of working them out themselves.
    if (replicate && gc.IsMPGame()) Send(gc, action);
    return EActionErrorCode::None;
}

bool GameLogic::Apply(GameContext& gc, const std::shared_ptr<GameAction>& action, bool replicate) {
    Game& game = gc.GetGameData();
    // Do runs with the action already in the history, so a failure has to remove it again.
    game.RegisterAction(action);
    try {
        action->Do(gc, replicate);
        // Any success clears the count, also that of a received action, so only failures in a row
        // add up.
        m_Failures = 0;
        return true;
    } catch (const std::exception& failure) {
        M::LogErrorF(C, "Action '{0}' for player '{1}' failed and is taken back: {2}", action->Type(),
            action->PlayerId(), failure.what());
    }
    // Adds 1 for an action decided here and 0 for a received one, which says nothing about the
    // turn on this device.
    m_Failures += replicate;
    // Do may have changed half of the game before it threw, so the game is built anew from its
    // history. The action has to leave the history first, or it would be repeated too: if #5
    // fails, #1 to #4 are applied again.
    game.UnregisterAction(*action);
    LoadDataGameLogic().StartGame(gc);
    return false;
}

void GameLogic::Count(GameContext& gc, GameAction& action) {
    const Game& game = gc.GetGameData();
    const World* world = gc.GetDataStore().GetWorldByCode(game.WorldCode());
    PlayerLogic* logic = GetPlayerLogicForId(gc, action.PlayerId());
    // Progress needs a world that is known and available. The logic is null when the id belongs to
    // no player of this game.
    if (world && world->Available && logic)
        RegisterAccomplishmentProgress(gc, action, logic->RegisterAccomplishmentProgressHandler());

    const GamePlayer* player = game.GetGamePlayerFromId(action.PlayerId());
    // Goes by the type in the player's record, not by the logic that plays the turns.
    if (!player || !player->IsOfType(GamePlayer::EType::HUMAN)) return;
    if (const auto event = action.CreateAnalyticsEvent(gc)) gc.GetApp().LogEvent(*event);
}

void GameLogic::Send(GameContext& gc, const std::shared_ptr<GameAction>& action) {
    // While packets are switched off, the action isn't queued for later; it stays in the local
    // history only.
    if (m_SendAndReceivePackets) {
        gc.GetPhoton().SendAction(Engine::ToJson(action, Engine::ActionJson));
    } else {
        M::Log(C, "Ignore sending packet, waiting for rejoin to complete");
    }
}

EActionErrorCode GameLogic::ExecuteConsequence(
    GameContext& gc, GameAction& consequence, bool triggerConsequences) {
    // A consequence isn't registered, saved or sent by itself here. An exception from Do is left
    // to the caller.
    const EActionErrorCode code = consequence.CanDo(gc);
    if (code == EActionErrorCode::None) consequence.Do(gc, triggerConsequences);
    return code;
}

void GameLogic::Update(GameContext& gc) {
    // The end of the game stops the turn states only; actions from the room are still taken in.
    if (!gc.GetGameData().HasGameFinished()) UpdatePlayers(gc);
    if (m_SendAndReceivePackets) ReceiveActions(gc);
}

// Works in three passes over all players: fetch the changes, enter, update. A change that is
// marked while a state is entered or updated is therefore seen in the next frame.
void GameLogic::UpdatePlayers(GameContext& gc) {
    const PlayerLogics logics = m_PlayerLogic; // a state may have its player's logic replaced
    std::vector<bool> changed;
    for (const auto& logic : logics)
        changed.push_back(logic->CheckStateChange(gc));
    // Worked out before any state acts. A player whose state finishes in this frame still counts
    // as busy, so the change that it leads to has one more frame to show up before the turn is
    // taken for blocked.
    const bool isAnybodyBusy = std::find(changed.begin(), changed.end(), true) != changed.end() ||
        std::any_of(
            logics.begin(), logics.end(), [](const auto& logic) { return logic->GetState() != nullptr; });

    // Marking the player makes CheckStateChange choose the same state again in the next frame,
    // which gives it another try. Entering and updating count separately: a state that fails in
    // both is at 2 after one frame and at 4 after the next, which is past MAX_FAILURES.
    const auto enterAgain = [&](std::size_t player) {
        ++m_Failures;
        if (GamePlayer* record = gc.GetGameData().GetGamePlayerFromIdx(static_cast<int>(player)))
            record->ACTION_MarkLogicStateChanged();
    };
    for (std::size_t i = 0; i < logics.size(); ++i) {
        if (!Try("Entering a turn state", [&] { logics[i]->EnterNewState(gc, changed[i]); })) enterAgain(i);
    }
    for (std::size_t i = 0; i < logics.size(); ++i) {
        if (!Try("Updating a turn state", [&] { logics[i]->UpdateCurrState(gc); })) enterAgain(i);
    }
    const bool isNobodysTurn = !isAnybodyBusy && !gc.IsMPGame(); // online, others may be about to act
    if (isNobodysTurn || m_Failures >= MAX_FAILURES) EndBlockedTurn(gc);
}

/// Nothing that goes wrong in a turn may stop the game for good.
void GameLogic::EndBlockedTurn(GameContext& gc) {
    const Game& game = gc.GetGameData();
    const GamePlayer* player = game.GetCurrentPlayer();
    const PlayerLogic* logic = GetPlayerLogicForIndex(game.GetCurrentPlayerIndex());
    const bool isPlayedHere =
        logic && (logic->LogicType() == EPlayerType::HUMAN || logic->LogicType() == EPlayerType::AI);
    // With an empty history no turn has begun yet, for example while waiting for the master
    // client.
    if (!player || !isPlayedHere || game.GetGameHistory().Actions().empty()) return;
    M::LogErrorF(C, "The turn of player {0} can't go on and ends", player->PlayerId());
    // Reset before the call: if ending the turn fails as well, the count restarts at 1 instead of
    // growing from the old value.
    m_Failures = 0;
    GameActionReceived(gc, std::make_shared<ActionEndTurn>(player->PlayerId()), true);
}

void GameLogic::ReceiveActions(GameContext& gc) {
    for (auto& action : gc.GetPhoton().FlushCachedActions()) {
        // Checked one by one, against the game as the actions before have left it. A faulty one is
        // dropped and the rest still go through.
        const std::string fault = FindFaultInReceived(gc, action.get());
        if (fault.empty()) {
            // Goes through the context, because another engine may stand there while a game is
            // repeated.
            gc.GetGameLogic().GameActionReceived(gc, std::move(action), false);
        } else {
            M::LogErrorF(C, "An action from another device is dropped: {0}", fault);
        }
    }
}

void GameLogic::EndGame(GameContext& gc) {
    Game& game = gc.GetGameData();
    GamePlayer* player = game.GetFirstHuman();
    // A game without people reports its first player; one without any player reports nothing.
    if (!player) player = game.GetGamePlayerFromIdx(0);
    if (!game.PROTOTYPE_IsSimulation && player) {
        TVK::AnalyticsEvent completed("GameCompleted");
        completed.AddParameter("GameMode", game.GameFlavour());
        completed.AddParameter("NumPlayers", game.NumPlayers());
        completed.AddParameter("Score", player->CalculateFinalScore(gc));
        completed.AddParameter("EducationLevel", EnumName(player->EducationLevel()));
        completed.AddParameter("Money", player->Money());
        completed.AddParameter("Happiness", player->Attributes()[0]);
        completed.AddParameter("Knowledge", player->Attributes()[1]);
        completed.AddParameter("Wealth", player->Attributes()[2]);
        completed.AddParameter("Loans", player->Stats().NumLoansCollected);
        completed.AddParameter("World", game.WorldCode());
        gc.GetApp().LogEvent(completed);
        if (game.GameType() == EnumName(Game::EType::LOCAL)) {
            TVK::AnalyticsEvent local("GameCompletedLocalPlay");
            local.AddParameter("NumPlayers", game.NumPlayers());
            local.AddParameter("NumHumans", game.GetNumPlayersOfType(GamePlayer::EType::HUMAN));
            local.AddParameter("NumCPU", game.GetNumPlayersOfType(GamePlayer::EType::AI));
            // Compares with the one player chosen above. If the second of two people wins, this is
            // false.
            local.AddParameter("Won", player == game.GetPlayerWithHighestFinalScore(gc));
            gc.GetApp().LogEvent(local);
        }
    }
    M::LogF(C, "END GAME. Is Mp Game: {0}", gc.IsMPGame());
    game.EndGame();
}

// Both checks come before the assignment, so a bad list leaves the old one in place. Init isn't
// called here: a logic that hasn't had it keeps the index -1 and has no states.
void GameLogic::SetPlayerLogic(GameContext& gc, PlayerLogics playerLogic) {
    if (static_cast<int>(playerLogic.size()) != gc.GetGameData().NumPlayers()) {
        throw std::invalid_argument(
            "Number of Players in PlayerLogic array must match number of Players in Game.");
    }
    const auto absent = std::find(playerLogic.begin(), playerLogic.end(), nullptr);
    if (absent != playerLogic.end()) {
        throw std::invalid_argument(
            Engine::Format("playerLogic on position {0} can not be null", absent - playerLogic.begin()));
    }
    m_PlayerLogic = std::move(playerLogic);
}

void GameLogic::SetPlayerLogic(GameContext& gc, int playerIndex, std::shared_ptr<PlayerLogic> playerLogic) {
    // Throws std::out_of_range for a wrong index, also for a negative one, which becomes huge in
    // the cast.
    std::shared_ptr<PlayerLogic>& logic = m_PlayerLogic.at(static_cast<std::size_t>(playerIndex));
    logic->ExitState(gc); // else the view would go on calling it
    logic = std::move(playerLogic);
    // Init leaves the logic without a state. The mark makes the next CheckStateChange choose one
    // from the player's record, so the turn goes on where it was.
    logic->Init(playerIndex);
    gc.GetGameData().GetGamePlayerFromIdx(playerIndex)->ACTION_MarkLogicStateChanged();
}

void GameLogic::SetPlayerLogic(GameContext& gc, std::string_view playerId, EPlayerType newPlayerType) {
    const int index = gc.GetGameData().GetGamePlayerIndexForId(playerId);
    M::LogF(C, "Set PlayerLogic for {0} to {1} index: {2}", playerId, EnumName(newPlayerType), index);
    if (index < 0) return;
    std::shared_ptr<PlayerLogic> logic = m_PlayerLogic.at(static_cast<std::size_t>(index));
    // For types that come after REMOTE in the enum no logic is made: the present one is exited,
    // initialised again and put back.
    if (newPlayerType <= EPlayerType::REMOTE) {
        const auto isHuman = [](const auto& other) { return other->LogicType() == EPlayerType::HUMAN; };
        // Only the players before this one are looked at. With a person at index 0, a new person
        // at index 2 gets no sink.
        logic = MakePlayerLogic(
            newPlayerType, std::none_of(m_PlayerLogic.begin(), m_PlayerLogic.begin() + index, isHuman));
    }
    M::LogF(C, "Initializing player logic: {0} {1}", EnumName(logic->LogicType()),
        gc.GetGameData().GetGamePlayerFromIdx(index)->LogicState());
    SetPlayerLogic(gc, index, std::move(logic));
    IFeedbackController* feedback = gc.GetFeedback();
    if (feedback && newPlayerType == EPlayerType::HUMAN && index == gc.GetGameData().GetCurrentPlayerIndex())
        feedback->AppendPassiveWaitHide();
}

PlayerLogic* GameLogic::GetPlayerLogicForId(GameContext& gc, std::string_view playerId) {
    return GetPlayerLogicForIndex(gc.GetGameData().GetGamePlayerIndexForId(playerId));
}

PlayerLogic* GameLogic::GetPlayerLogicForIndex(int playerIndex) const {
    // An index of -1, as for an unknown id, turns into a huge number, so one comparison covers
    // both ends.
    const auto index = static_cast<std::size_t>(playerIndex);
    return index < m_PlayerLogic.size() ? m_PlayerLogic[index].get() : nullptr;
}

std::vector<int> GameLogic::GetActiveHumanPlayers() const {
    std::vector<int> indexes;
    for (int i = 0; const auto& logic : m_PlayerLogic) {
        // Active means that a turn state is running right now: of two people, with only the second
        // in a state, the result is {1}.
        if (logic->GetState() && logic->LogicType() == EPlayerType::HUMAN) indexes.push_back(i);
        ++i;
    }
    return indexes;
}

bool GameLogic::IsPlayerHumanLogicType(int index) const {
    const PlayerLogic* logic = GetPlayerLogicForIndex(index);
    return logic && logic->LogicType() == EPlayerType::HUMAN;
}

bool GameLogic::IsPlayerHumanVisualType(int index) const {
    const PlayerLogic* logic = GetPlayerLogicForIndex(index);
    // Differs from IsPlayerHumanLogicType for a computer logic whose WasHuman is set: true here,
    // false there.
    return logic && logic->FeedbackType() == EPlayerType::HUMAN;
}

}
