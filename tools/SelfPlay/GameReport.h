#pragma once
#include "Rules/GameLogic/RunningGame.h"
#include <ostream>

/// Tells a game while it is played: every turn, and what came of it.
class GameReport {
public:
    GameReport(VRN2::RunningGame& running, std::ostream& out) : m_Running(running), m_Out(out) {}

    /// What happened since the last call.
    void Update();
    void Finish();

private:
    void Tell(const VRN2::GameAction& action, int depth);
    void TellTurn(const VRN2::GameAction& action);

    VRN2::RunningGame& m_Running;
    std::ostream& m_Out;
    std::size_t m_NumTold = 0;
};
