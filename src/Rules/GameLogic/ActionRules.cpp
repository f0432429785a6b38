/*
 * Decides whose turn it is by comparing player ids; without a current player, the check fails.
 */
#include "Rules/GameLogic/ActionRules.h"
#include "Rules/Data/Game.h"

namespace VRN2 {

bool MustBePlayersTurnRule::Check(const GameAction& action, const Game& game, const Arguments&) const {
    const GamePlayer* current = game.GetCurrentPlayer();
    return current && action.PlayerId() == current->PlayerId();
}

}
