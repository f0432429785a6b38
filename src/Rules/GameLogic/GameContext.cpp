/*
 * Tells multiplayer games by the text of their type and asks m_Photon which players are local.
 */
#include "Rules/GameLogic/GameContext.h"
#include "Rules/Data/Game.h"

namespace VRN2 {

bool GameContext::IsMPGame() const {
    return m_GameData->GameType() == "MULTIPLAYER";
}
bool GameContext::IsLocalPlayer(const GamePlayer& player) const {
    return m_Photon->IsLocalPlayer(player.PlayerId());
}

}
