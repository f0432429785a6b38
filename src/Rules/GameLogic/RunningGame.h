#pragma once
#include "Rules/Data/Game.h"
#include "Rules/Data/GameSetupParams.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/GameLogic.h"
#include "Rules/GameLogic/ReplayGameLogic.h"
#include <memory>

namespace VRN2 {

/// The state of a new game, from the set-up that the menus filled in.
Game CreateGame(const GameSetupParams& setup);

/// Which logic plays a player on this device.
EPlayerType DeducePlayerLogicType(const Game& game, int playerIndex, const IPhotonController& photon);

/// Who surrounds a game; whoever is missing does nothing.
struct Surroundings {
    IPhotonController* photon = nullptr;
    IAppController* app = nullptr;
    ITurnView* view = nullptr;
    IFeedbackController* feedback = nullptr;
};

/// One game from its first action, or from where it was left, to its end: owns the state and the turn engine.
class RunningGame {
public:
    RunningGame(Game game, const VRNDataStore& dataStore, const Surroundings& surroundings = {});
    RunningGame(const RunningGame&) = delete;

    /// Starts a new game; one that has a history already is restored first.
    void Start();
    /// One frame: the game stands still while something is being presented.
    void Update();

    Game& GetGame() { return m_Game; }
    GameLogic& GetEngine() { return m_GameLogic; }
    GameContext& GetContext() { return m_Context; }
    bool IsReplaying() const { return &m_Context.GetGameLogic() != &m_GameLogic; }

private:
    Game m_Game;
    GameLogic m_GameLogic;
    GameContext m_Context;
    std::unique_ptr<ReplayGameLogic> m_Replay;
};

}
