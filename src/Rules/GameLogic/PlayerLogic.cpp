/*
 * Picks the turn state that matches the LogicState in a player's record and takes it through
 * Enter, Update and Exit. Init has to come first, as it sets the player's index and builds the
 * states that m_State points into.
 */
#include "Rules/GameLogic/PlayerLogic.h"
#include "Engine/Core/Enum.h"
#include "Rules/Data/Game.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Debugging/M.h"
#include <utility>

namespace VRN2 {

using TVK::M;

PlayerLogic::PlayerLogic(EPlayerType logicType, Progress progress)
    : m_LogicType(logicType),
      m_Progress(progress ? std::move(progress) : std::make_unique<DontRegisterAccomplishmentProgress>()) {}

void PlayerLogic::Init(int playerIndex) {
    m_PlayerIndex = playerIndex;
    m_State = nullptr;
    m_States = MakeStates(playerIndex);
}

bool PlayerLogic::CheckStateChange(GameContext& gc) {
    GamePlayer* player = gc.GetGameData().GetGamePlayerFromIdx(m_PlayerIndex);
    if (!player || !player->CheckAndClearLogicStateChanged()) return false;
    ExitState(gc);
    const auto type = Engine::EnumFromName<EState>(player->LogicState());
    if (!type)
        M::LogErrorF("Game", "{0} is in an unknown state: {1}", player->PlayerId(), player->LogicState());
    // The enum value is the position in m_States. An unknown name falls back to IdleState, and a
    // logic with an empty list, such as the remote one, stays without a state.
    const auto slot = static_cast<std::size_t>(type.value_or(EState::IdleState));
    if (slot < m_States.size()) m_State = m_States[slot].get();
    return true;
}

void PlayerLogic::EnterNewState(GameContext& gc, bool enter) {
    if (!enter || !m_State) return;
    const GamePlayer& player = *gc.GetGameData().GetGamePlayerFromIdx(m_PlayerIndex);
    M::LogF("Game", "{0} entered state: {1}", player.PlayerId(), player.LogicState());
    m_State->Enter(gc);
}

bool PlayerLogic::UpdateCurrState(GameContext& gc) {
    if (!m_State) return true;
    if (!m_State->Update(gc)) return false;
    ExitState(gc);
    return true;
}

void PlayerLogic::ExitState(GameContext& gc) {
    // Cleared before Exit runs, so a call that leads back here can't exit the state twice.
    if (PlayerState* state = std::exchange(m_State, nullptr)) state->Exit(gc);
}

}
