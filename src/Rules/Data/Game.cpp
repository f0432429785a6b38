/*
 * Answers who plays, who comes next, who holds what and who leads in one game, and carries out the
 * changes that actions make to it. The turn is found in two steps: m_CurrentPlayOrderIndex is a
 * place in m_PlayOrder, and what stands at that place is an index into m_Players. Nobody is -1 as
 * an index and null as a pointer; GetGamePlayerFromIdx turns the one into the other, so lookups by
 * id, turn or token can be chained without a check in between. The pointers lead into m_Players
 * and hold only until that vector is replaced or resized.
 */
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/Import/Job.h"
#include "TVK/Debugging/M.h"
#include <algorithm>
#include <utility>

namespace VRN2 {

using TVK::M;

void Game::SaveGameMetaData::Describe(Engine::TypeBuilder<SaveGameMetaData>& type) {
    type.Name("VRN2.Data.Game+SaveGameMetaData");
    type.WrittenField("Finished", &SaveGameMetaData::Finished);
    type.WrittenField("TimePlayed", &SaveGameMetaData::TimePlayed);
    type.WrittenField("WorldCodeOverride", &SaveGameMetaData::WorldCodeOverride);
    type.WrittenField("FeedbackActionId", &SaveGameMetaData::FeedbackActionId);
    type.WrittenField("GameVersion", &SaveGameMetaData::GameVersion);
    type.WrittenField("QuickLoad", &SaveGameMetaData::QuickLoad);
    type.WrittenField("SkipFeedback", &SaveGameMetaData::SkipFeedback);
}

void Game::SimulationStats::Describe(Engine::TypeBuilder<SimulationStats>& type) {
    type.Name("VRN2.Data.Game+SimulationStats");
    type.WrittenField("PlayersStats", &SimulationStats::PlayersStats);
    type.WrittenField(
        "NumTurnsBetweenFirstPlayerAndOpponents", &SimulationStats::NumTurnsBetweenFirstPlayerAndOpponents);
}

// The token holders, the round, the place in the play order, the lucky numbers and the shuffled
// prices are not described here; StartOver resets them. A new field that actions fill has to be
// reset there too, or a repeated game would begin with old values.
void Game::Describe(Engine::TypeBuilder<Game>& type) {
    type.Namespace("VRN2.Data");
    type.WrittenField("m_GameType", &Game::m_GameType);
    type.WrittenField("m_GameFlavour", &Game::m_GameFlavour);
    type.WrittenField("m_Players", &Game::m_Players);
    type.WrittenField("m_BoardId", &Game::m_BoardId);
    type.WrittenField("m_PlayOrder", &Game::m_PlayOrder);
    type.WrittenField("m_GameHistory", &Game::m_GameHistory);
    type.WrittenField("m_WorldCode", &Game::m_WorldCode);
    type.WrittenField("m_SaveGameMetaData", &Game::m_SaveGameMetaData);
    type.WrittenField("m_SimulationStats", &Game::m_SimulationStats);
}

GamePlayer* Game::GetGamePlayerFromId(std::string_view id) {
    return GetGamePlayerFromIdx(GetGamePlayerIndexForId(id));
}
const GamePlayer* Game::GetGamePlayerFromId(std::string_view id) const {
    return GetGamePlayerFromIdx(GetGamePlayerIndexForId(id));
}

int Game::GetGamePlayerIndexForId(std::string_view id) const {
    for (int i = 0; i < NumPlayers(); ++i) {
        if (GetGamePlayerFromIdx(i)->PlayerId() == id) return i;
    }
    return -1;
}

GamePlayer* Game::GetGamePlayerFromIdx(int index) {
    // The range is checked before the cast, because -1 as std::size_t would become a huge index.
    return index >= 0 && index < NumPlayers() ? &m_Players[static_cast<std::size_t>(index)] : nullptr;
}
const GamePlayer* Game::GetGamePlayerFromIdx(int index) const {
    // The cast does no harm, as the other overload only reads; the result becomes const again on
    // return.
    return const_cast<Game*>(this)->GetGamePlayerFromIdx(index);
}

// The result follows the order of the ids, not of the seats. Empty ids are logged and left out,
// unknown ones are left out silently, so it can be shorter than the list passed in and must not be
// matched to it by position.
std::vector<GamePlayer*> Game::GetPlayersForIds(const std::vector<std::string>& ids) {
    std::vector<GamePlayer*> result;
    for (const std::string& id : ids) {
        if (id.empty()) {
            M::LogError("Data.Game", "Found null player id when getting game player!");
            continue;
        }
        for (GamePlayer& player : m_Players) {
            if (player.PlayerId() == id) result.push_back(&player);
        }
    }
    return result;
}

std::vector<std::string> Game::GetAllGamePlayerIds() const {
    std::vector<std::string> result;
    const int count = static_cast<int>(m_PlayOrder.size());
    for (int i = 0; i < count; ++i) {
        // Before play starts the index is -1, and max makes the list begin at place 0. With the
        // play order {2, 0, 1} and the current place 1 the places run 1, 2, 0, which gives players
        // 0, 1 and 2. An empty play order never gets here, so the remainder is not taken by zero.
        const int next =
            m_PlayOrder[static_cast<std::size_t>((std::max(m_CurrentPlayOrderIndex, 0) + i) % count)];
        if (const GamePlayer* player = GetGamePlayerFromIdx(next)) result.push_back(player->PlayerId());
    }
    return result;
}

GamePlayer* Game::GetCurrentPlayer() {
    return GetGamePlayerFromIdx(GetCurrentPlayerIndex());
}
const GamePlayer* Game::GetCurrentPlayer() const {
    return GetGamePlayerFromIdx(GetCurrentPlayerIndex());
}

int Game::GetCurrentPlayerIndex() const {
    // A negative index is handed on as it is, and GetCurrentPlayer then answers null. A place
    // beyond the end of m_PlayOrder makes at() throw.
    return m_CurrentPlayOrderIndex < 0 ? m_CurrentPlayOrderIndex
                                       : m_PlayOrder.at(static_cast<std::size_t>(m_CurrentPlayOrderIndex));
}

int Game::GetNextPlayerIndex() const {
    if (m_CurrentPlayOrderIndex < 0) return m_CurrentPlayOrderIndex + 1;
    // The remainder leads from the last place back to the first: with the play order {2, 0, 1} and
    // the current place 2, (2 + 1) % 3 is 0, and so player 2 is next.
    return m_PlayOrder.at(static_cast<std::size_t>(m_CurrentPlayOrderIndex + 1) % m_PlayOrder.size());
}

GamePlayer* Game::GetFirstHuman() {
    const auto human = std::find_if(m_Players.begin(), m_Players.end(),
        [](const GamePlayer& player) { return player.IsOfType(GamePlayer::EType::HUMAN); });
    return human != m_Players.end() ? &*human : nullptr;
}
const GamePlayer* Game::GetFirstHuman() const {
    return const_cast<Game*>(this)->GetFirstHuman();
}

int Game::GetNumPlayersOfType(GamePlayer::EType type) const {
    return static_cast<int>(std::count_if(
        m_Players.begin(), m_Players.end(), [&](const GamePlayer& player) { return player.IsOfType(type); }));
}

int Game::GetNumPlayersFinished() const {
    return static_cast<int>(std::count_if(
        m_Players.begin(), m_Players.end(), [](const GamePlayer& player) { return player.IsRetired(); }));
}

bool Game::AllPlayersRetired() const {
    return GetNumPlayersFinished() == NumPlayers();
}
bool Game::HasGameFinished() const {
    // Read from the history rather than from a flag, so taking the action out of the history again
    // also takes back this answer. Neither SaveGameMetaData::Finished nor the number of retired
    // players counts here.
    return m_GameHistory.FindAction("EG") != nullptr;
}

const GamePlayer* Game::GetPlayerWithLuckyNumber(int luckyNumber) const {
    const auto holder = std::find_if(m_Players.begin(), m_Players.end(),
        [&](const GamePlayer& player) { return player.LuckyNumber() == luckyNumber; });
    return holder != m_Players.end() ? &*holder : nullptr;
}

bool Game::IsHouseOwned(std::string_view houseId) const {
    return std::any_of(m_Players.begin(), m_Players.end(), [&](const GamePlayer& player) {
        return std::find(player.HouseIds().begin(), player.HouseIds().end(), houseId) !=
            player.HouseIds().end();
    });
}

GamePlayer* Game::FindOpponentWithMostMoney(std::string_view playerId) {
    GamePlayer* richest = nullptr;
    for (GamePlayer& player : m_Players) {
        // Only more money replaces the richest so far, so among equals the one in the earlier seat
        // is returned. The result is null where nobody but the given player is in the game.
        if (player.PlayerId() != playerId && (!richest || player.Money() > richest->Money()))
            richest = &player;
    }
    return richest;
}

GamePlayer* Game::GetPlayerWithHighestFinalScore(const GameContext& gc) {
    GamePlayer* best = nullptr;
    int bestScore = 0;
    for (GamePlayer& player : m_Players) {
        const int score = player.CalculateFinalScore(gc);
        // The first player is taken whatever the score, so a score below the starting value of 0
        // can still be the best. Equal scores leave the earlier seat in front.
        if (best && score <= bestScore) continue;
        best = &player;
        bestScore = score;
    }
    return best;
}

int Game::GetPlayerIndexHoldingToken(EAttribute attribute) const {
    return m_TokenHolders.at(static_cast<std::size_t>(attribute));
}
const GamePlayer* Game::GetPlayerHoldingToken(EAttribute attribute) const {
    return GetGamePlayerFromIdx(GetPlayerIndexHoldingToken(attribute));
}

std::vector<EAttribute> Game::GetTokensForPlayer(std::string_view playerId) const {
    std::vector<EAttribute> result;
    const int index = GetGamePlayerIndexForId(playerId);
    // The test of index belongs in the condition: an unknown player has index -1, which is also
    // what a token without a holder stores, and would otherwise be credited with all free tokens.
    for (int i = 0; i < NUM_ATTRIBUTES && index >= 0; ++i) {
        const auto attribute = static_cast<EAttribute>(i);
        if (GetPlayerIndexHoldingToken(attribute) == index) result.push_back(attribute);
    }
    return result;
}

std::vector<int> Game::CalculatePlayerPositions(const VRNDataStore& dataStore) {
    std::vector<int> scores;
    // All scores are worked out before any is compared, since each position depends on the whole
    // list.
    for (GamePlayer& player : m_Players)
        scores.push_back(player.CalculateFinalScore(*this, dataStore));
    std::vector<int> positions;
    // A position is the number of strictly higher scores. Scores of 50, 80 and 80 give 2, 0 and 0;
    // after a tie the next position is skipped, so nobody has 1 here.
    for (const int own : scores) {
        positions.push_back(static_cast<int>(
            std::count_if(scores.begin(), scores.end(), [&](int score) { return score > own; })));
    }
    return positions;
}

// Game type, flavour, board, play order and save metadata stay as they are. Players are
// overwritten in place, so their seats, and with them the indexes in m_PlayOrder, still fit.
GameHistory Game::StartOver() {
    for (GamePlayer& player : m_Players)
        player = GamePlayer::WithIdentityOf(player);
    m_SimulationStats = {};
    m_TokenHolders.fill(-1);
    m_Rounds = 1;
    m_CurrentPlayOrderIndex = -1;
    m_LuckyNumbers.clear();
    m_ShuffledSalePrices.clear();
    // The old history is moved out and an empty one put in its place, so the caller becomes the
    // holder of the actions and can register them again one by one.
    return std::exchange(m_GameHistory, {});
}

void Game::ACTION_AdvanceCurrPlayer() {
    // In a play order of four, place 3 goes to 4 and then back to 0, which counts as a new round.
    // The step from -1 lands on 0 too, so the first call after StartOver raises m_Rounds from 1 to
    // 2.
    if (++m_CurrentPlayOrderIndex >= static_cast<int>(m_PlayOrder.size())) m_CurrentPlayOrderIndex = 0;
    if (m_CurrentPlayOrderIndex == 0) ++m_Rounds;
}

// Returns after a single move, so a caller who wants all tokens settled repeats the call until it
// answers false. If a token is free and players 0 and 1 have 2 and 3 points, the first call gives
// it to player 0 and a later one to player 1.
bool Game::ACTION_ResolveAttributeToken() {
    for (int player = 0; player < NumPlayers(); ++player) {
        for (std::size_t attribute = 0; attribute < m_TokenHolders.size(); ++attribute) {
            const int points = GetGamePlayerFromIdx(player)->Attributes()[attribute];
            const GamePlayer* holder = GetGamePlayerFromIdx(m_TokenHolders[attribute]);
            // A free token needs at least one point. A held one needs strictly more than its
            // holder has, so a tie leaves it where it is; otherwise two equal players would pass
            // it back and forth without end.
            if (points < 1 || (holder && holder->Attributes()[attribute] >= points)) continue;
            m_TokenHolders[attribute] = player;
            return true;
        }
    }
    return false;
}

void Game::ReportGameFinished() {
    m_SimulationStats.PlayersStats.clear();
    m_SimulationStats.NumTurnsBetweenFirstPlayerAndOpponents.clear();
    // Without players there is no smallest element to dereference, and the size minus one further
    // down would wrap around.
    if (m_Players.empty()) return;
    for (const GamePlayer& player : m_Players)
        m_SimulationStats.PlayersStats.push_back(player.SharedSimStats());

    const auto turns = [](const auto& stats) { return stats->NumTurnsToRetire; };
    const int fewest = turns(*std::ranges::min_element(m_SimulationStats.PlayersStats, {}, turns));
    std::vector<std::int32_t>& differences = m_SimulationStats.NumTurnsBetweenFirstPlayerAndOpponents;
    for (const auto& stats : m_SimulationStats.PlayersStats) {
        // Everyone who retired in the fewest turns is left out, not just one player; the others
        // are listed in seat order.
        if (turns(stats) != fewest) differences.push_back(turns(stats) - fewest);
    }
    // Fills up with zeros for those who tied for the fewest. Turns of 20, 23, 20 and 25 give {3,
    // 5}, then {3, 5, 0}. Nothing is ever cut off, as at least one player has the fewest.
    differences.resize(m_Players.size() - 1);
}

int Game::GetLuckyNumber(const Job& job) const {
    const auto found = m_LuckyNumbers.find(job.UniqueId);
    return found != m_LuckyNumbers.end() ? found->second : 0;
}

void Game::ACTION_SetLuckyNumber(const Job& job, int luckyNumber) {
    m_LuckyNumbers[job.UniqueId] = luckyNumber;
}

const std::vector<std::int32_t>& Game::GetShuffledSalePrices(const House& house) const {
    // The function returns a reference, so the empty list must outlive the call; a local one would
    // be gone by the time the caller reads it.
    static const std::vector<std::int32_t> none;
    const auto found = m_ShuffledSalePrices.find(house.UniqueId);
    return found != m_ShuffledSalePrices.end() ? found->second : none;
}

void Game::ACTION_SetShuffledSalePrices(const House& house, std::vector<std::int32_t> prices) {
    m_ShuffledSalePrices[house.UniqueId] = std::move(prices);
}

}
