/*
 * Carries a game from the draw for the first player through its turns to the final scores. The
 * opening action fixes the order, pays everyone and starts the first turn; ending a turn starts
 * the next player's or, once all have retired, ends the game. Changes to players and game are made
 * each time an action is done, while follow-up actions are added only when consequences are
 * triggered. Repeating recorded actions thus restores the state without creating the follow-ups
 * twice.
 */
#include "Rules/Data/Action/TurnActions.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Scores.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/GameLogic.h"
#include "Rules/GameLogic/PlayerLogic.h"
#include "TVK/Debugging/M.h"

namespace VRN2 {

using Engine::Format;

void ActionDetermineOrderOfPlay::Describe(Engine::TypeBuilder<ActionDetermineOrderOfPlay>& type) {
    DescribeAction(type).With(StartsGame());
    type.WrittenField("m_OrderOfPlay", &ActionDetermineOrderOfPlay::m_OrderOfPlay, EachPlayerOnce());
}

std::string ActionDetermineOrderOfPlay::ToString() const {
    return "Determine order of play";
}

void ActionDetermineOrderOfPlay::Do(GameContext& gc, bool triggerConsequences) {
    Game& game = gc.GetGameData();
    if (triggerConsequences) {
        // Drawn only the first time; a repeated action uses the order stored in its field. Only
        // the beginner is random and the rest follow in turn: with four players and a first of 2,
        // the order is 2, 3, 0, 1.
        const int count = game.NumPlayers();
        const int first = Engine::Random::Range(0, count);
        for (int i = 0; i < count; ++i)
            m_OrderOfPlay.push_back((first + i) % count);
    }
    // The order and index must be set before GetCurrentPlayer is asked for the beginner below.
    game.SetPlayOrder(m_OrderOfPlay);
    game.SetCurrentPlayerOrderIndex(0);
    if (triggerConsequences) {
        const int capital = GetReward(gc, "FORK", "Start").money;
        for (const GamePlayer& player : game.Players()) {
            Then<ActionCollectBank>(
                player.PlayerId(), capital, ActionCollectBank::EReason::StartingCapital, true);
        }
        Then<ActionStartTurn>(game.GetCurrentPlayer()->PlayerId());
    }
    GameAction::Do(gc, triggerConsequences);
}

std::string ActionStartTurn::ToString() const {
    return Format("Started turn for player {0}", pid);
}

void ActionStartTurn::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    // Only a road leads away from the start, so nothing else that happened to the player matters here.
    const bool isAtStart = player.CurrentBoardLocation().section == ESection::Start;
    if (isAtStart) player.ReportTileLanding(Tile::EType::START);
    // Retired players' turns are not counted, except for a turn that begins at the start.
    if (isAtStart || !player.IsRetired()) player.ACTION_IncTurnsPlayed();

    if (triggerConsequences) {
        const EState spin = player.IsRetired() ? EState::SpinRetirementState : EState::SpinToMoveState;
        // The real first step is kept aside because a player in debt must deal with a loan first.
        // With less than 0 money only the loan state is added and the step stays in
        // m_DelayedConsequences; with 0 or more, copies of it follow at once.
        m_DelayedConsequences =
            isAtStart ? Later<ActionDetermineForkChoices>(pid) : Later<ActionSetPlayerState>(pid, spin);
        if (player.Money() < 0) {
            Then<ActionSetPlayerState>(pid, EState::CollectLoanState);
        } else {
            AddCopiesOf(m_DelayedConsequences);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionSetPlayerState::Describe(Engine::TypeBuilder<ActionSetPlayerState>& type) {
    DescribeAction(type).WrittenField("m_State", &ActionSetPlayerState::m_State);
}

// States not listed here get no map button, so a new state has to be added if the player may look
// at the map during it.
bool ActionSetPlayerState::ShouldShowMapButton(EState state) {
    switch (state) {
    case EState::SpinToMoveState:
    case EState::PickForkChoiceState:
    case EState::PickJobState:
    case EState::PickActionCardState:
    case EState::PickOpponentState:
    case EState::PickFamilyMemberState:
    case EState::PickMiniGameState:
    case EState::PickRetirementOptionState:
    case EState::PickNumberOfLoansToRepayState:
    case EState::MapState:
        return true;
    default:
        return false;
    }
}

std::string ActionSetPlayerState::ToString() const {
    return Format("Set Player state to '{0}'", Engine::EnumName(m_State));
}

void ActionSetPlayerState::Do(GameContext& gc, bool triggerConsequences) {
    // Applied with or without consequences, since the state is the whole effect of this action.
    GetPlayer(gc).ACTION_SetLogicState(m_State);
    GameAction::Do(gc, triggerConsequences);
}

std::string ActionEndTurn::ToString() const {
    return Format("End turn for player {0}", pid);
}

void ActionEndTurn::Do(GameContext& gc, bool triggerConsequences) {
    Game& game = gc.GetGameData();
    GetPlayer(gc).SetIdle();
    // Checked before advancing, so the current player stays the same when the game ends.
    if (game.AllPlayersRetired()) {
        if (triggerConsequences) Then<ActionEndGame>(pid);
    } else {
        // Advancing also happens in a repeated game. It must come before the next turn is added,
        // which asks for the new current player.
        game.ACTION_AdvanceCurrPlayer();
        if (triggerConsequences) Then<ActionStartTurn>(game.GetCurrentPlayer()->PlayerId());
    }
    GameAction::Do(gc, triggerConsequences);
}

std::string ActionEndGame::GetWinnerId(const Game& game) {
    int best = 0;
    std::string winner;
    for (const GamePlayer& player : game.Players()) {
        const int score = player.SimStats().FinalScore;
        // Skipping equal scores lets the earlier player keep the win: 300, 500, 500 gives the
        // second player.
        if (score <= best) continue;
        best = score;
        winner = player.PlayerId();
    }
    return winner;
}

std::string ActionEndGame::ToString() const {
    return Format("Player {0} ended the game", pid);
}

void ActionEndGame::Do(GameContext& gc, bool triggerConsequences) {
    TVK::M::Log("ActionEndGame", "Ending game");
    Game& game = gc.GetGameData();
    // Each player is told of the end before the game itself is marked as finished.
    for (GamePlayer& player : game.Players())
        player.ReportGameEnded(gc);
    game.ReportGameFinished();
    // In a multiplayer game only this player's finish is reported to the network here; otherwise
    // the game logic ends the game directly.
    if (gc.IsMPGame()) {
        gc.GetPhoton().PlayerFinished(pid);
    } else {
        gc.GetGameLogic().EndGame(gc);
    }
    GameAction::Do(gc, triggerConsequences);
}

// The handler passed in is not used. Each player's progress goes to the handler of that player's
// own logic, and a player without logic is skipped.
void ActionEndGame::RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress&) {
    const auto advance = [&](GamePlayer& player, EAccomplishmentType type, int progress) {
        PlayerLogic* logic = gc.GetGameLogic().GetPlayerLogicForId(gc, player.PlayerId());
        if (!logic) return;
        IncrementAccomplishmentProgress(
            gc, logic->RegisterAccomplishmentProgressHandler(), player, type, progress);
    };
    Game& game = gc.GetGameData();
    for (GamePlayer& player : game.Players()) {
        advance(player, EAccomplishmentType::CollectScore, player.SimStats().FinalScore);
    }
    GamePlayer* winner = game.GetGamePlayerFromId(GetWinnerId(game));
    // Called for every finished game; the flag is true only if there is a winner and it is a local
    // player.
    gc.GetApp().IncrementGamesPassed(winner && gc.IsLocalPlayer(*winner));
    if (winner) advance(*winner, EAccomplishmentType::WinGames, 1);
}

}
