#pragma once
#include "Engine/Core/OrderedMap.h"
#include "Rules/GameLogic/RunningGame.h"
#include <ostream>
#include <string>
#include <vector>

/// What many games came to: for those who balance the content.
class Statistics {
public:
    /// After each frame of a game, to see who leads.
    void Watch(VRN2::RunningGame& running);
    void Add(VRN2::RunningGame& running);
    void Print(std::ostream& out) const;

private:
    /// How often something was picked, and how the games went for whoever did.
    struct Tally {
        int count = 0;
        int players = 0;
        int wins = 0;
        double fairWins = 0; ///< what they would come to if it made no difference
    };
    using Tallies = Engine::OrderedMap<std::string, Tally>;

    int m_NumGames = 0;
    int m_NumLateTurnovers = 0;
    std::vector<int> m_Rounds, m_Actions, m_Scores, m_Money, m_Loans;
    Engine::OrderedMap<std::string, Tallies> m_Groups;
    std::vector<int> m_Leaders; ///< after each action of the current game
    std::size_t m_NumWatched = 0;
};
