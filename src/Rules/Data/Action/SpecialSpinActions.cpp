/*
 * Turns the number on the spinner into what happens next for fate, retirement and red/black spins.
 * Fate and retirement look the number up in a named set of labels, while red/black goes back
 * through the game history to learn what the spin was for. Each action adds its follow-up actions
 * only when asked to trigger consequences, and then calls the base class. A red/black spin needs
 * an earlier ActionSpinToWin, because the reason is kept there.
 */
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/CardActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/SpinnerExtensions.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Debugging/M.h"
#include <stdexcept>

namespace VRN2 {

using Engine::EnumName;
using Engine::Format;

namespace {

/// What the spinner shows at a number while this set of labels lies over it.
std::string GetLabel(GameContext& gc, const std::string& extensionName, int spinResult) {
    // Results count from 1 and labels from 0, so a result of 1 reads entry 0. A missing set of
    // labels or a result outside it gives an empty string, which callers treat as an unknown
    // outcome.
    const SpinnerExtensions* extensions = gc.GetDataStore().GetSpinnerExtensions();
    const SpinnerExtension* extension = extensions ? extensions->GetSpinnerExtension(extensionName) : nullptr;
    const bool hasLabel = extension && spinResult >= 1 && spinResult <= extension->Size();
    return hasLabel ? (*extension)[spinResult - 1].ToString() : std::string();
}

}

// The label has to match the name of a tile type. Any other text, including the empty one, becomes
// NOT_ATTRIBUTED.
Tile::EType ActionFateSpin::GetOutcome(GameContext& gc) const {
    const std::string label = GetLabel(gc, "FateSpin", m_SpinResult);
    return Engine::EnumFromName<Tile::EType>(label).value_or(Tile::EType::NOT_ATTRIBUTED);
}

void ActionFateSpin::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        // Not every outcome has a task. Without one the turn is ended here, or nothing would
        // follow this spin.
        if (auto task = ActionMove::TaskFor(GetOutcome(gc), GetPlayer(gc))) {
            AddConsequence(std::move(task));
        } else {
            Then<ActionEndTurn>(pid);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

std::string ActionSpinRetirement::GetOutcome(GameContext& gc) const {
    // The name of the label set is built from the name of the retirement state, so renaming a
    // state also changes which labels are looked up.
    return GetLabel(gc, EnumName(GetPlayer(gc).RetirementState()) + "Spin", m_SpinResult);
}

void ActionSpinRetirement::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        const std::string outcome = GetOutcome(gc);
        if (outcome == "BucketListCard") {
            Then<ActionDetermineBucketListCardChoices>(pid);
        } else if (outcome == "Collect" || outcome == "EndTurn") {
            // "EndTurn" shares this branch with a pension of 0. A zero pension adds no payment,
            // but the turn ends in both cases.
            const int pension =
                outcome == "Collect" ? GetReward(gc, "END", "PensionSpin", m_SpinResult).money : 0;
            if (pension != 0)
                Then<ActionCollectBank>(pid, pension, ActionCollectBank::EReason::Pension, true);
            Then<ActionEndTurn>(pid);
        } else {
            // Also reached when the label is empty, so missing spinner data ends the turn instead
            // of leaving the player waiting.
            EndTurnBecause("the spinner shows \"" + outcome + "\"");
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionSpinToWin::Describe(Engine::TypeBuilder<ActionSpinToWin>& type) {
    DescribeAction(type).WrittenField("m_Reason", &ActionSpinToWin::m_Reason);
}

std::string ActionSpinToWin::ToString() const {
    return Format("Started spin to win for player {0} - reason {1}", pid, EnumName(m_Reason));
}

void ActionSpinToWin::Do(GameContext& gc, bool triggerConsequences) {
    // No result is known yet. The player is only put into the state for spinning, and the number
    // arrives later with ActionSpinRedBlack.
    if (triggerConsequences) Then<ActionSetPlayerState>(pid, EState::SpinToWinState);
    GameAction::Do(gc, triggerConsequences);
}

void ActionSpinRedBlack::Describe(Engine::TypeBuilder<ActionSpinRedBlack>& type) {
    // The reason is not among the fields described here; Do takes it from the announcement each
    // time.
    DescribeAction<ActionSpin>(type).With(Answers(ActionSpinToWin::TYPE_ID));
}

std::string ActionSpinRedBlack::ToString() const {
    return Format("SpinRedBlack: reason {0}, result {1}", EnumName(m_Reason), m_SpinResult);
}

void ActionSpinRedBlack::Do(GameContext& gc, bool triggerConsequences) {
    const GameHistory& history = gc.GetGameData().GetGameHistory();
    const auto* announced =
        dynamic_cast<ActionSpinToWin*>(history.FindLastActionBeforeAction(aid, ActionSpinToWin::TYPE_ID));
    if (!announced) {
        const char* const error = "Couldn't find ActionSpinToWin in history!";
        TVK::M::LogError("ActionSpinRedBlack", error);
        throw std::logic_error(error);
    }
    // Set even when no consequences are triggered, so that Reason and ToString are right for a
    // repeated action too.
    m_Reason = announced->Reason();
    if (triggerConsequences) {
        if (m_Reason == ActionSpinToWin::EReason::Marriage) {
            CollectGifts(gc);
        } else {
            const int winnings = GetReward(gc, "ActionCard", "RedBlack", m_SpinResult).money;
            Then<ActionCollectBank>(pid, winnings, ActionCollectBank::EReason::SpinToWin, true);
            Then<ActionEndTurn>(pid);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

// Lets each other player pay the same gift, which depends on the number spun, and then decides how
// the spinner's turn goes on.
void ActionSpinRedBlack::CollectGifts(GameContext& gc) {
    const int gift = GetReward(gc, "STOP", "Marriage", m_SpinResult).money;
    const std::vector<std::string> players = gc.GetGameData().GetAllGamePlayerIds();
    for (std::size_t i = 0; i < players.size(); ++i) {
        if (players[i] == pid) continue;
        // The index counts all players, including the skipped one: if the spinner is second of
        // three, the payments carry 0 and 2. The empty list gives the payments no follow-up of
        // their own, since the next step is added once, below.
        Then<ActionPayPlayer>(players[i], pid, gift, static_cast<int>(i),
            ActionPayPlayer::EReason::WeddingGift, ActionList(), false);
    }
    const Board* board = gc.GetDataStore().GetBoard(gc.GetGameData().BoardId());
    const Tile* tile = board ? board->GetTile(GetPlayer(gc).CurrentBoardLocation()) : nullptr;
    // On a STOP tile the player spins again to move on. On another tile, or if the board or tile
    // can't be found, the turn ends.
    if (tile && tile->GetTileType() == Tile::EType::STOP) {
        Then<ActionSetPlayerState>(pid, EState::SpinToMoveState);
    } else {
        Then<ActionEndTurn>(pid);
    }
}

}
