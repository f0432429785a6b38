/*
 * Collects balance figures from finished games and prints them. Watch samples the leader during
 * play, Add turns the history of a game into tallies through GetPick, and Print compares the wins
 * behind each entry with what chance would give. Totals last over all games, but the leader
 * samples and the watched action count belong to one game and are reset by Add, which therefore
 * runs once after each game.
 */
#include "Statistics.h"
#include "Engine/Core/Text.h"
#include "Picks.h"
#include "Rules/Data/Action/TurnActions.h"
#include <algorithm>
#include <cstdio>
#include <functional>
#include <numeric>
#include <set>
#include <utility>

using namespace VRN2;
using Engine::Format;

void Statistics::Watch(RunningGame& running) {
    Game& game = running.GetGame();
    const std::size_t numActions = game.GetGameHistory().Actions().size();
    // Stores the new count and compares the old one in a single step; frames without a new action
    // leave no sample, so waiting doesn't give a leader more weight.
    if (std::exchange(m_NumWatched, numActions) == numActions) return;
    const std::vector<int> positions = game.CalculatePlayerPositions(running.GetContext().GetDataStore());
    m_Leaders.push_back(static_cast<int>(std::ranges::find(positions, 0) - positions.begin()));
}

void Statistics::Add(RunningGame& running) {
    const Game& game = running.GetGame();
    // The set holds a pick once for each player, so repeated picks raise the count but not the
    // players or wins.
    std::set<std::pair<std::string, Pick>> picked; // by player
    const auto count = [&](const std::string& player, Pick pick) {
        // The tally is raised before the pick is moved into the set, as its strings may be empty
        // afterwards.
        ++m_Groups[pick.group][pick.entry].count;
        picked.emplace(player, std::move(pick));
    };
    // Treats the place in the order of play as a pick, numbered from 1, so the table shows whether
    // going first helps. Each player gets exactly one.
    for (int seat = 0; seat < game.NumPlayers(); ++seat) {
        count(game.GetGamePlayerFromIdx(game.PlayOrder()[static_cast<std::size_t>(seat)])->PlayerId(),
            {"Order of play", std::to_string(seat + 1)});
    }
    for (const GameAction* action : game.GetGameHistory().GetActionsSince(std::string_view())) {
        if (auto pick = GetPick(*action, running.GetContext())) count(action->PlayerId(), std::move(*pick));
    }

    const std::string winner = ActionEndGame::GetWinnerId(game);
    for (const auto& [player, pick] : picked) {
        Tally& tally = m_Groups[pick.group][pick.entry];
        ++tally.players;
        tally.wins += player == winner;
        // The share depends on the size of the game: a player adds 0.5 in a game of two but 0.25
        // in a game of four, so games of different sizes can be summed.
        tally.fairWins += 1.0 / game.NumPlayers();
    }
    // Rounded down: 7 samples give index 5, so only the last two are compared. A change between
    // samples 4 and 5 lies outside.
    const auto lastQuarter = m_Leaders.begin() + static_cast<std::ptrdiff_t>(m_Leaders.size() * 3 / 4);
    m_NumLateTurnovers +=
        std::adjacent_find(lastQuarter, m_Leaders.end(), std::not_equal_to<>()) != m_Leaders.end();

    ++m_NumGames;
    m_Rounds.push_back(game.Rounds());
    m_Actions.push_back(static_cast<int>(game.GetGameHistory().Actions().size()));
    for (const GamePlayer& player : game.Players()) {
        m_Scores.push_back(player.SimStats().FinalScore);
        m_Money.push_back(player.SimStats().Money);
        m_Loans.push_back(player.SimStats().NumLoansCollected);
    }
    m_Leaders.clear();
    // If the old count stayed, a new game that happened to reach the same number of actions would
    // miss a sample.
    m_NumWatched = 0;
}

void Statistics::Print(std::ostream& out) const {
    // No games would mean dividing by zero below and indexing into empty lists.
    if (m_NumGames == 0) return;
    // Takes its list by value, because it sorts it while Print is const.
    const auto line = [&](const char* name, std::vector<int> values) {
        std::sort(values.begin(), values.end());
        const auto at = [&](double part) {
            // The index is cut to a whole number: of 20 values, 0.5 gives 9.5 and so the tenth
            // smallest.
            return values[static_cast<std::size_t>(part * static_cast<double>(values.size() - 1))];
        };
        const double mean =
            std::accumulate(values.begin(), values.end(), 0.0) / static_cast<double>(values.size());
        char text[120];
        std::snprintf(text, sizeof(text), "%-24s%8.1f%8d%8d%8d%8d%8d\n", name, mean, at(0), at(0.1), at(0.5),
            at(0.9), at(1));
        out << text;
    };
    out << m_NumGames << " games                mean   least     10%     50%     90%    most\n";
    line("Rounds", m_Rounds);
    line("Actions", m_Actions);
    line("Final score", m_Scores);
    line("Money at retirement", m_Money);
    line("Loans taken", m_Loans);
    out << Format("The lead changes in the last quarter of {0:0.0}% of the games\n",
        100.0 * m_NumLateTurnovers / m_NumGames);

    for (const auto& [group, tallies] : m_Groups) {
        std::vector<std::pair<std::string, Tally>> entries(tallies.begin(), tallies.end());
        // Most frequent first; the order among equal counts is not fixed.
        std::ranges::sort(entries, std::greater<>(), [](const auto& entry) { return entry.second.count; });
        char text[120];
        std::snprintf(text, sizeof(text), "\n%-24s%10s%14s\n", group.c_str(), "per game", "wins vs. fair");
        out << text;
        for (const auto& [name, tally] : entries) {
            // An entry picked 30 times in 20 games shows 1.50 per game. The fair wins are above
            // zero here, as Add gives each counted entry at least one player.
            std::snprintf(text, sizeof(text), "  %-22s%10.2f%14.2f\n", name.c_str(),
                1.0 * tally.count / m_NumGames, tally.wins / tally.fairWins);
            out << text;
        }
    }
}
