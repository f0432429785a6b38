/*
 * Adds up results over many games and prints them as tables. While a game runs, Watch notes who
 * leads; once it has finished, Add reads its history and final numbers into the totals, and Print
 * turns the totals into averages and shares. The picks, leaders and action count of the current
 * game are kept apart from the totals, and Add empties them at its end, so games must be handled
 * one after the other, with one Add for each.
 */
#include "Statistics.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/VRNDataStore.h"
#include <algorithm>
#include <numeric>

using namespace VRN2;
using Engine::EnumName;
using Engine::Format;

// Takes a sample only if the number of actions differs from the last call, so idle frames add
// nothing. The index of the first 0 in the positions is stored as the leader; if two players share
// position 0, the lower index counts.
void Statistics::Watch(RunningGame& running) {
    Game& game = running.GetGame();
    const std::size_t numActions = game.GetGameHistory().Actions().size();
    if (std::exchange(m_NumWatched, numActions) == numActions) return;
    const std::vector<int> positions = game.CalculatePlayerPositions(running.GetContext().GetDataStore());
    m_Leaders.push_back(static_cast<int>(std::ranges::find(positions, 0) - positions.begin()));
}

// Counts the pick at once, but only remembers who made it: whether that player won is not known
// until Add reaches the winner.
void Statistics::Pick(const std::string& group, const std::string& entry, const std::string& player) {
    ++m_Groups[group][entry].count;
    m_Picked.push_back({group, entry, player});
}

// Needs a finished game, because the winner and the SimStats are read here.
void Statistics::Add(RunningGame& running) {
    const Game& game = running.GetGame();
    for (const GameAction* action : game.GetGameHistory().GetActionsSince(std::string_view("none"))) {
        const std::string& player = action->PlayerId();
        if (const auto* move = dynamic_cast<const ActionMove*>(action)) {
            Pick("Tiles landed on", EnumName(move->TileLanded()), player);
        } else if (const auto* road = dynamic_cast<const ActionPickForkChoice*>(action)) {
            Pick("Roads", EnumName(road->Fork()->Section), player);
        } else if (const auto* job = dynamic_cast<const ActionPickJob*>(action)) {
            Pick("Jobs", job->PickedJob()->JobName, player);
        } else if (const auto* card = dynamic_cast<const ActionPickActionCard*>(action)) {
            Pick("Action cards", EnumName(card->Card()->ActionCardType), player);
        } else if (const auto* house = dynamic_cast<const ActionPickHouse*>(action)) {
            // A house action without a choice is counted too, as "none".
            Pick("Houses bought", house->HouseChoice() ? house->HouseChoice()->GetHouseName(running.GetContext()) : "none", player);
        } else if (const auto* retirement = dynamic_cast<const ActionPickRetirementOption*>(action)) {
            Pick("Retirement", EnumName(retirement->Choice()), player);
        } else if (const auto* family = dynamic_cast<const ActionPickFamilyMember*>(action)) {
            Pick("Family", EnumName(family->Choice()), player);
        }
    }

    const std::string winner = ActionEndGame::GetWinnerId(game);
    // Sorting brings equal picks together, which std::unique needs, as it drops only neighbours. A
    // player who lands on the same tile three times adds 3 to its count but 1 to its players, and
    // at most one win.
    std::sort(m_Picked.begin(), m_Picked.end());
    m_Picked.erase(std::unique(m_Picked.begin(), m_Picked.end()), m_Picked.end());
    for (const auto& [group, entry, player] : m_Picked) {
        Tally& tally = m_Groups[group][entry];
        ++tally.players;
        tally.wins += player == winner;
        // Each player's fair share of a win. If two of four players took an entry, it gains 0.5;
        // if one of them won, wins gains 1, and for this game alone the ratio would be 2.
        tally.fairWins += 1.0 / game.NumPlayers();
    }
    // With 10 samples this starts at index 7, so samples 7 to 9 are compared. Without samples the
    // range is empty and counts as no change.
    const auto lastQuarter = m_Leaders.begin() + static_cast<std::ptrdiff_t>(m_Leaders.size() * 3 / 4);
    // Adds 1 at most for a game, however often the lead changed in that stretch.
    m_NumLateTurnovers += std::adjacent_find(lastQuarter, m_Leaders.end(), std::not_equal_to<>()) != m_Leaders.end();

    ++m_NumGames;
    m_Rounds.push_back(game.Rounds());
    m_Actions.push_back(static_cast<int>(game.GetGameHistory().Actions().size()));
    for (std::size_t i = 0; i < game.Players().size(); ++i) {
        const GamePlayer& player = game.Players()[i];
        m_Scores.push_back(player.SimStats().FinalScore);
        m_Money.push_back(player.SimStats().Money);
        m_Loans.push_back(player.SimStats().NumLoansCollected);
        // The seat is the index in Players().
        m_WinsBySeat[i] += player.PlayerId() == winner;
    }
    // Without this reset, the picks of this game would be credited again in the next one, and its
    // leaders would mix with the new ones.
    m_Picked.clear();
    m_Leaders.clear();
    m_NumWatched = 0;
}

void Statistics::Print(std::ostream& out) const {
    // The averages and percentages divide by the number of games, and the lists are empty before
    // the first Add.
    if (m_NumGames == 0) return;
    const auto line = [&](const char* name, std::vector<int> values) {
        std::sort(values.begin(), values.end());
        // Picks a value from the sorted list without interpolation, rounding the index down: of 10
        // values, 0.5 gives index 4 and 0.9 gives index 8.
        const auto at = [&](double part) { return values[static_cast<std::size_t>(part * static_cast<double>(values.size() - 1))]; };
        const double mean = std::accumulate(values.begin(), values.end(), 0.0) / static_cast<double>(values.size());
        char text[120];
        std::snprintf(text, sizeof(text), "%-24s%8.1f%8d%8d%8d%8d%8d\n", name, mean, at(0), at(0.1), at(0.5), at(0.9), at(1));
        out << text;
    };
    out << m_NumGames << " games                mean   least     10%     50%     90%    most\n";
    line("Rounds", m_Rounds);
    line("Actions", m_Actions);
    line("Final score", m_Scores);
    line("Money at retirement", m_Money);
    line("Loans taken", m_Loans);
    out << "Wins by seat:";
    for (const int wins : m_WinsBySeat) out << Format(" {0:0.0}%", 100.0 * wins / m_NumGames);
    out << Format("\nThe lead changes in the last quarter of {0:0.0}% of the games\n", 100.0 * m_NumLateTurnovers / m_NumGames);

    for (const auto& [group, tallies] : m_Groups) {
        // Copied into a vector because the map can't be sorted by count. Entries with equal counts
        // may come in either order.
        std::vector<std::pair<std::string, Tally>> entries(tallies.begin(), tallies.end());
        std::ranges::sort(entries, std::greater<>(), [](const auto& entry) { return entry.second.count; });
        char text[120];
        std::snprintf(text, sizeof(text), "\n%-24s%10s%14s\n", group.c_str(), "per game", "wins vs. fair");
        out << text;
        for (const auto& [name, tally] : entries) {
            // A ratio of 1 means that the entry made no difference; 6 wins against a fair 4 print
            // as 1.50.
            std::snprintf(text, sizeof(text), "  %-22s%10.2f%14.2f\n", name.c_str(), 1.0 * tally.count / m_NumGames, tally.wins / tally.fairWins);
            out << text;
        }
    }
}
