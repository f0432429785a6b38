/*
 * Moves money between players and the bank and decides how the turn goes on. A payment takes its
 * full amount even if that leaves the player below zero; as a rule its follow-ups then stay with
 * the payment while the player takes loans. Each loan checks the balance again, and once it is no
 * longer negative, the loan finds the interrupted payment in the history and adds those
 * follow-ups. Balances change whether or not consequences are triggered; the flag governs the
 * follow-up actions.
 */
#include "Rules/Data/Action/MoneyActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include <cstdlib>

namespace VRN2 {

using Engine::EnumName;
using Engine::Format;

void ActionPayBank::Describe(Engine::TypeBuilder<ActionPayBank>& type) {
    DescribeAction<InterruptibleAction>(type);
    type.WrittenField("m_Amount", &ActionPayBank::m_Amount, Payment());
    type.WrittenField("m_StartAmount", &ActionPayBank::m_StartAmount);
    type.WrittenField("m_Reason", &ActionPayBank::m_Reason);
}

std::string ActionPayBank::ToString() const {
    return Format("Player {0} pays bank: {1}, reason: {2}", pid, m_Amount, EnumName(m_Reason));
}

// Zero still counts as paid: 50 from 50 leaves 0 and the follow-ups are added at once, while 50
// from 40 leaves -10 and CollectLoanState comes first. The delayed list is copied and stays in
// this action, because ActionTakeLoan reads it from here later.
void ActionPayBank::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    m_StartAmount = player.Money();
    player.ACTION_TakeMoney(m_Amount);
    if (triggerConsequences) {
        if (player.Money() < 0) {
            Then<ActionSetPlayerState>(pid, EState::CollectLoanState);
        } else {
            AddCopiesOf(m_DelayedConsequences);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionCollectBank::Describe(Engine::TypeBuilder<ActionCollectBank>& type) {
    DescribeAction(type);
    type.WrittenField("m_Amount", &ActionCollectBank::m_Amount, VRN2::Amount());
    type.WrittenField("m_StartAmount", &ActionCollectBank::m_StartAmount);
    type.WrittenField("m_Reason", &ActionCollectBank::m_Reason);
    type.WrittenField("m_PlayFeedback", &ActionCollectBank::m_PlayFeedback);
}

std::string ActionCollectBank::ToString() const {
    return Format("Player {0} collects from bank: {1}, reason: {2}", pid, m_Amount, EnumName(m_Reason));
}

void ActionCollectBank::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    m_StartAmount = player.Money();
    player.ACTION_AddMoney(m_Amount);
    // Two reasons bring their own follow-up. After the retirement bonus, a player who still owns
    // houses goes to the house sale first, and one without goes straight to the retirement
    // options. Bonus money ends the turn. With other reasons nothing is added here; after a
    // payday, for example, ActionMove adds the next step itself.
    if (triggerConsequences && m_Reason == EReason::RetirementBonus) {
        Then<ActionSetPlayerState>(pid,
            player.HouseIds().empty() ? EState::PickRetirementOptionState
                                      : EState::ConfirmEndGameHouseSaleState);
    } else if (triggerConsequences && m_Reason == EReason::BonusMoneySpace) {
        Then<ActionEndTurn>(pid);
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPayPlayer::Describe(Engine::TypeBuilder<ActionPayPlayer>& type) {
    DescribeAction<InterruptibleAction>(type);
    type.WrittenField("m_Amount", &ActionPayPlayer::m_Amount, Payment());
    type.WrittenField("m_StartAmount", &ActionPayPlayer::m_StartAmount);
    type.WrittenField("m_ReceivingPlayerStartAmount", &ActionPayPlayer::m_ReceivingPlayerStartAmount);
    type.WrittenField("m_Counter", &ActionPayPlayer::m_Counter, Between(0, 3));
    type.WrittenField("m_Reason", &ActionPayPlayer::m_Reason);
    type.WrittenField("m_ReceivingPlayerId", &ActionPayPlayer::m_ReceivingPlayerId, VRN2::PlayerId());
}

std::string ActionPayPlayer::ToString() const {
    return Format("Player {0} pays player: {1}, amount: {2}, reason: {3}", pid, m_ReceivingPlayerId, m_Amount,
        EnumName(m_Reason));
}

void ActionPayPlayer::Do(GameContext& gc, bool triggerConsequences) {
    Game& game = gc.GetGameData();
    GamePlayer& player = GetPlayer(gc);
    m_StartAmount = player.Money();
    player.ACTION_TakeMoney(m_Amount);
    if (GamePlayer* receiver = game.GetGamePlayerFromId(m_ReceivingPlayerId)) {
        // Has to be read before the money arrives, or the amount would be counted in it.
        m_ReceivingPlayerStartAmount = receiver->Money();
        receiver->ACTION_AddMoney(m_Amount);
    }
    const GamePlayer* current = game.GetCurrentPlayer();
    m_CurrentPlayerId = current ? current->PlayerId() : std::string();

    // A payer with 20 who owes 50 ends at -30. With automatic loans, ActionTakeLoan follows
    // without asking and adds the delayed list itself once the debt is covered. Otherwise only a
    // payer whose turn it is gets asked for a loan.
    if (triggerConsequences) {
        if (player.Money() >= 0) {
            AddCopiesOf(m_DelayedConsequences);
        } else if (m_CollectLoanAutomatically) {
            Then<ActionTakeLoan>(pid);
        } else if (pid == m_CurrentPlayerId) {
            Then<ActionSetPlayerState>(pid, EState::CollectLoanState);
        } else {
            AddCopiesOf(m_DelayedConsequences); // the debt waits for the payer's own turn
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

std::string ActionPayTaxes::ToString() const {
    return Format("Player {0} is paying taxes", pid);
}

void ActionPayTaxes::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        const Job* job = gc.GetDataStore().GetThemeableAssetMetadata<Job>(GetPlayer(gc).JobId());
        if (job) {
            // ActionEndTurn travels as a delayed consequence, so that taxes which lead to a debt
            // keep the turn open until the loans are taken.
            Then<ActionPayBank>(pid, job->Taxes, ActionPayBank::EReason::Taxes, Later<ActionEndTurn>(pid));
        } else {
            Then<ActionEndTurn>(pid); // no job, no taxes
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionTakeLoan::Describe(Engine::TypeBuilder<ActionTakeLoan>& type) {
    DescribeAction(type).WrittenField("m_StartAmount", &ActionTakeLoan::m_StartAmount);
}

std::string ActionTakeLoan::ToString() const {
    return Format("Player {0} takes out a loan", pid);
}

void ActionTakeLoan::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    player.SetIdle();
    m_StartAmount = player.Money();
    player.ACTION_AddMoney(GetReward(gc, "Loan", "TakeLoan").money);
    player.ACTION_AddLoan();
    if (triggerConsequences) {
        // One action takes one loan. If a loan is worth 50, a balance of -80 becomes -30 and the
        // player is asked again; the next loan makes it 20 and the turn resumes.
        if (player.Money() < 0) {
            Then<ActionSetPlayerState>(pid, EState::CollectLoanState);
        } else {
            const GameHistory& history = gc.GetGameData().GetGameHistory();
            const GameAction* interrupted = history.FindLastActionOf(
                ActionStartTurn::TYPE_ID, {ActionPayBank::TYPE_ID, ActionPayPlayer::TYPE_ID});
            // If the search finds no payment, the cast of the null pointer gives null as well, and
            // a loan that no debt called for adds nothing.
            if (const auto* waiting = dynamic_cast<const InterruptibleAction*>(interrupted)) {
                AddCopiesOf(waiting->DelayedConsequences());
            }
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

namespace {

/// Up to as many as the player whose turn it is has taken.
struct OwedLoans final : NumberRule {
    // Without a current player, or with one who has no loans, no number is accepted. With 3 loans,
    // 1 to 3 are.
    bool Accepts(std::int32_t number, const Game& game, const VRNDataStore&) const override {
        const GamePlayer* player = game.GetCurrentPlayer();
        return player && number >= 1 && number <= player->NumLoans();
    }
};

}

void ActionRepayLoans::Describe(Engine::TypeBuilder<ActionRepayLoans>& type) {
    DescribeAction(type);
    type.WrittenField("m_Reason", &ActionRepayLoans::m_Reason);
    type.WrittenField("m_StartAmount", &ActionRepayLoans::m_StartAmount);
    type.WrittenField("m_NumLoans", &ActionRepayLoans::m_NumLoans, OwedLoans());
}

std::string ActionRepayLoans::ToString() const {
    return Format("Player {0} pays back {1} loan(s)", pid, m_NumLoans);
}

void ActionRepayLoans::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    m_StartAmount = player.Money();
    const bool isCard = m_Reason == EReason::ActionCard;
    // The absolute value makes the price positive whichever sign the reward carries, since the
    // amount is handed to ACTION_TakeMoney. Repaying by card and repaying at the end have separate
    // rewards.
    const int price = std::abs(GetReward(gc, "Loan", isCard ? "RepayLoan" : "RepayLoanEndGame").money);
    // Price and loan go together in each round: 2 loans at a price of 60 take 120 in all.
    for (int i = 0; i < m_NumLoans; ++i) {
        player.ACTION_TakeMoney(price);
        player.ACTION_RepayLoan();
    }
    if (triggerConsequences && isCard) Then<ActionEndTurn>(pid);
    GameAction::Do(gc, triggerConsequences);
}

}
