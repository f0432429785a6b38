/*
 * Runs contests in which several players spin, and the payouts that follow. A start action names
 * the players; each result finds that start in the history, gathers the spins made since and
 * either calls up the next player or ranks them all. A tie for first place leads to a new start
 * with only the tied players, carrying along the places already decided. A single winner leads
 * either to a payment between two opponents or to a chain of collect actions that ends the turn.
 * Progress is worked out from the history, so the actions must be recorded in order.
 */
#include "Rules/Data/Action/SpinOffActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Scores.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Debugging/M.h"
#include <algorithm>
#include <stdexcept>

namespace VRN2 {

using Engine::Format;

void ActionPickOpponent::Describe(Engine::TypeBuilder<ActionPickOpponent>& type) {
    DescribeAction(type).WrittenField("m_OpponentId", &ActionPickOpponent::m_OpponentId, VRN2::PlayerId());
}

std::string ActionPickOpponent::ToString() const {
    return Format("Player {0} chose opponent: {1}", pid, m_OpponentId);
}

void ActionPickOpponent::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        // The challenger is listed first and therefore spins first.
        Then<ActionMultiplePlayersSpinStart>(pid, std::vector<std::string>{pid, m_OpponentId});
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionMultiplePlayersSpinStart::FinalResult::Describe(Engine::TypeBuilder<FinalResult>& type) {
    type.Name("VRN2.Data.Action.ActionMultiplePlayersSpinStartBase+FinalResult");
    // Positions count from 0, so four players need 0 to 3.
    type.WrittenField("position", &FinalResult::position, Between(0, 3));
    type.WrittenField("playerId", &FinalResult::playerId, VRN2::PlayerId());
}

void ActionMultiplePlayersSpinStart::Describe(Engine::TypeBuilder<ActionMultiplePlayersSpinStart>& type) {
    DescribeAction(type);
    type.WrittenField(
        "m_PlayersToSpin", &ActionMultiplePlayersSpinStart::m_PlayersToSpin, Length(1, 4), VRN2::PlayerId());
    type.WrittenField("m_FinalResults", &ActionMultiplePlayersSpinStart::m_FinalResults, Length(0, 4));
}

// Those who spin in this round come first, then those who already have a place. If A and B spin
// again while C is placed, the result is A, B, C.
std::vector<std::string> ActionMultiplePlayersSpinStart::GetAllPlayersIds() const {
    std::vector<std::string> ids = m_PlayersToSpin;
    for (const FinalResult& result : m_FinalResults)
        ids.push_back(result.playerId);
    return ids;
}

void ActionMultiplePlayersSpinStart::SetResults(GameContext& gc, Results results) {
    // Repeating a finished round works out the same results again. Leaving early then avoids
    // reporting a change that didn't happen.
    if (results == m_FinalResults) return;
    m_FinalResults = std::move(results);
    gc.GetGameData().GetGameHistory().ActionChanged(*this);
}

std::string ActionMultiplePlayersSpinStart::ToString() const {
    return "Starting multiple players spin";
}

void ActionMultiplePlayersSpinStart::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        // Only the first player is called up here; each result calls up the next. The list must
        // not be empty, because front() needs an element.
        Then<ActionSetPlayerState>(m_PlayersToSpin.front(), EState::MultiplePlayersSpinState);
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionMultiplePlayersSpinResult::Describe(Engine::TypeBuilder<ActionMultiplePlayersSpinResult>& type) {
    DescribeAction<ActionSpin>(type).WrittenField("sid", &ActionMultiplePlayersSpinResult::m_StartActionId,
        KnownAction(ActionMultiplePlayersSpinStart::TYPE_ID));
}

std::string ActionMultiplePlayersSpinResult::ToString() const {
    return Format("AllPlayerSpinResult - player {0} spin: {1}", pid, m_SpinResult);
}

void ActionMultiplePlayersSpinResult::Do(GameContext& gc, bool triggerConsequences) {
    const std::vector<GameAction*> actions = gc.GetGameData().GetGameHistory().GetActionsSince(
        m_StartActionId, {ActionPlayersCollectStart::TYPE_ID, ActionMultiplePlayersSpinStart::TYPE_ID});
    // The first entry has to be the start action itself. It supplies the players and receives the
    // results, so the spin can't be handled without it.
    auto* start = actions.empty() ? nullptr : dynamic_cast<ActionMultiplePlayersSpinStart*>(actions.front());
    if (!start) {
        const char* const error = "Couldn't find ActionMultiplePlayersSpinStart in history!";
        TVK::M::LogError("ActionMultiplePlayerSpinResult", error);
        throw std::logic_error(error);
    }
    const auto isHigher = [](const auto* a, const auto* b) { return a->SpinResult() > b->SpinResult(); };
    Spins spins;
    for (const GameAction* action : actions) {
        const auto* spin = dynamic_cast<const ActionMultiplePlayersSpinResult*>(action);
        // Inserting behind equal results keeps the list sorted from high to low and leaves ties in
        // the order they were spun. Spins of 4, 7 and 4 become 7, the first 4, the second 4.
        if (spin) spins.insert(std::upper_bound(spins.begin(), spins.end(), spin, isHigher), spin);
    }

    GetPlayer(gc).SetIdle();
    const std::vector<std::string>& players = start->PlayersToSpin();
    // This spin must already be in the history to be counted. After the first of three spins the
    // size is 1, which is also the index of the next player.
    if (spins.size() < players.size()) {
        m_NextPlayerId = players[spins.size()];
        if (triggerConsequences) Then<ActionSetPlayerState>(m_NextPlayerId, EState::MultiplePlayersSpinState);
    } else {
        Rank(spins, *start);
        // Stored on the start action even without consequences, so that a repeated game has the
        // results there as well.
        start->SetResults(gc, m_FinalResults);
        if (m_NumWinners == 1) {
            Reward(gc, *start, triggerConsequences);
        } else if (triggerConsequences) {
            std::vector<std::string> again;
            // The spins are sorted, so the tied winners are exactly the first m_NumWinners
            // entries.
            for (int i = 0; i < m_NumWinners; ++i)
                again.push_back(spins[static_cast<std::size_t>(i)]->PlayerId());
            // The original player's id is passed on through every new round, because the collect
            // chain later ends the turn for that id.
            Then<ActionMultiplePlayersSpinStart>(start->PlayerId(), std::move(again), m_FinalResults);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

// Gives each spin a position equal to the number of higher spins. Results of 9, 4, 4, 1 get 0, 1,
// 1, 3. With 7, 7, 4, 2 there are two winners, so only positions 2 and 3 are recorded; when the
// tied two spin 9 and 5 in the next round, they take 0 and 1 ahead of them.
void ActionMultiplePlayersSpinResult::Rank(const Spins& spins, const ActionMultiplePlayersSpinStart& start) {
    const auto countAbove = [&](int result) {
        return static_cast<int>(std::count_if(
            spins.begin(), spins.end(), [&](const auto* spin) { return spin->SpinResult() > result; }));
    };
    const int top = spins.front()->SpinResult();
    m_NumWinners = static_cast<int>(std::count_if(
        spins.begin(), spins.end(), [&](const auto* spin) { return spin->SpinResult() == top; }));
    m_FinalResults.clear();
    for (const auto* spin : spins) {
        const int position = countAbove(spin->SpinResult());
        // Tied winners are left out until a further round separates them.
        if (position > 0 || m_NumWinners == 1) m_FinalResults.push_back({position, spin->PlayerId()});
    }
    // Whoever was placed by an earlier round comes after those who spun again. A repeated game finds the
    // results of this very round there too.
    const std::vector<std::string>& players = start.PlayersToSpin();
    for (const auto& earlier : start.GetResults()) {
        if (std::find(players.begin(), players.end(), earlier.playerId) == players.end()) {
            m_FinalResults.push_back(earlier);
        }
    }
}

void ActionMultiplePlayersSpinResult::Reward(
    GameContext& gc, const ActionMultiplePlayersSpinStart& start, bool triggerConsequences) {
    const GameHistory& history = gc.GetGameData().GetGameHistory();
    // A chosen opponent makes this a battle, where money passes between two players. Otherwise the
    // bank rewards everybody by position.
    if (history.FindLast<ActionPickOpponent>(ActionStartTurn::TYPE_ID)) {
        if (!triggerConsequences) return;
        if (m_FinalResults.size() < 2) return EndTurnBecause("the battle had no opponent");
        // The results are best first, so entry 1 pays entry 0. The end of the turn is handed to
        // the payment as its follow-up instead of being added beside it.
        Then<ActionPayPlayer>(m_FinalResults[1].playerId, m_FinalResults[0].playerId,
            GetReward(gc, "ActionCard", "PickOpponent").money, 0, ActionPayPlayer::EReason::OpponentBattle,
            Later<ActionEndTurn>(pid), false);
        return;
    }
    std::vector<std::string> players;
    // Cleared first because Do can run again on the same action and would otherwise append a
    // second set.
    m_Rewards.clear();
    for (const auto& result : m_FinalResults) {
        players.push_back(result.playerId);
        // Positions count from 0 but the reward is looked up from 1, so the winner asks for 1.
        // Players who share a position get the same amount.
        m_Rewards.push_back(GetReward(gc, "ActionCard", "AllPlayersSpin", result.position + 1).money);
    }
    if (triggerConsequences) {
        Then<ActionPlayersCollectStart>(
            start.PlayerId(), players, m_Rewards, ActionCollectBank::EReason::AllPlayersSpin);
    }
}

ActionPlayersCollectStart::ActionPlayersCollectStart(std::string playerId,
    const std::vector<std::string>& playersToCollect, const std::vector<std::int32_t>& pointsToCollect,
    ActionCollectBank::EReason reason)
    : GameAction(TYPE_ID, std::move(playerId)), m_Reason(reason) {
    for (std::size_t i = 0; i < playersToCollect.size(); ++i) {
        // Dropping a player from both lists at once keeps their indexes matched: amounts 100, 0,
        // 50 leave the first and third player. at() throws if there are fewer amounts than
        // players.
        if (pointsToCollect.at(i) <= 0) continue;
        m_PlayersToCollect.push_back(playersToCollect[i]);
        m_PointsToCollect.push_back(pointsToCollect[i]);
    }
}

void ActionPlayersCollectStart::Describe(Engine::TypeBuilder<ActionPlayersCollectStart>& type) {
    DescribeAction(type);
    type.WrittenField(
        "m_PlayersToCollect", &ActionPlayersCollectStart::m_PlayersToCollect, Length(0, 4), VRN2::PlayerId());
    type.WrittenField(
        "m_PointsToCollect", &ActionPlayersCollectStart::m_PointsToCollect, Length(0, 4), Amount());
    type.WrittenField("m_Reason", &ActionPlayersCollectStart::m_Reason);
}

void ActionPlayersCollectStart::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        // Possible when every amount was 0 or less. No collect action would then exist to end the
        // turn.
        if (m_PlayersToCollect.empty()) {
            EndTurnBecause("nobody has anything to collect");
        } else {
            Then<ActionPlayersCollect>(m_PlayersToCollect.front(), m_PointsToCollect.front(), m_Reason);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPlayersCollect::Describe(Engine::TypeBuilder<ActionPlayersCollect>& type) {
    DescribeAction(type).WrittenField("m_Points", &ActionPlayersCollect::m_Points, Amount());
    type.WrittenField("m_Reason", &ActionPlayersCollect::m_Reason);
}

void ActionPlayersCollect::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        // The player is made idle before collecting, and the next link is added last, so the
        // players are served one at a time.
        Then<ActionSetPlayerState>(pid, EState::IdleState);
        Then<ActionCollectBank>(pid, m_Points, m_Reason, true);

        const auto chain =
            gc.GetGameData().GetGameHistory().GetActionsSince(ActionPlayersCollectStart::TYPE_ID);
        const auto* start =
            chain.empty() ? nullptr : dynamic_cast<const ActionPlayersCollectStart*>(chain.front());
        // This one is counted too, so the count is the next one's position.
        const auto next = static_cast<std::size_t>(std::count_if(
            chain.begin(), chain.end(), [](const GameAction* action) { return action->Type() == TYPE_ID; }));
        if (!start) {
            // Without the start action neither the next player nor the owner of the turn is known.
            EndTurnBecause("no list says who collects next");
        } else if (next < start->PlayersToCollect().size()) {
            // With three players, the second collect action counts 2 and picks index 2, the third
            // player. The third counts 3, which is past the end, so the turn ends.
            Then<ActionPlayersCollect>(
                start->PlayersToCollect()[next], start->PointsToCollect()[next], m_Reason);
        } else {
            // The turn belongs to the player who started the chain, not to the last one who
            // collected.
            Then<ActionEndTurn>(start->PlayerId());
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

}
