/*
 * Records who pays or receives how much and why, together with what has to wait for it. The two
 * payments extend InterruptibleAction, which holds the actions that are to come after them; the
 * others are plain actions. Taxes turn into a bank payment, and a loan picks up the list of the
 * payment that was interrupted. Amounts and reasons come in through the constructors, while Do
 * fills in the starting balances.
 */
#pragma once
#include "Rules/Data/Action/ActionId.h"
#include "Rules/Data/Action/DescribeAction.h"

// Money between players and the bank, and loans. Who pays more than he has takes loans first; what was to
// follow waits until then.

namespace VRN2 {

class ActionPayBank : public InterruptibleAction {
public:
    enum class EReason : std::int32_t { CollegeTuition, RepayLoan, Taxes, InvestAttribute, BuyHouse };
    static constexpr const char* TYPE_ID = ActionId::ACTION_PAY_BANK;

    ActionPayBank() = default;
    // Everything that is to follow the payment belongs in delayedConsequences, as ActionEndTurn
    // does for taxes. Added separately, it would not wait for a debt to be settled.
    ActionPayBank(std::string pid, int amount, EReason reason, ActionList delayedConsequences)
        : InterruptibleAction(TYPE_ID, std::move(pid), std::move(delayedConsequences)), m_Amount(amount),
          m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionPayBank>& type);

    int Amount() const { return m_Amount; }
    int StartAmount() const { return m_StartAmount; } ///< the player's money before, as with all that follow
    EReason Reason() const { return m_Reason; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::int32_t m_Amount = 0;
    std::int32_t m_StartAmount = 0;
    EReason m_Reason = EReason::CollegeTuition;
};

// Holds no delayed list, unlike the payments. Whoever creates it adds what comes next as further
// consequences, except for RetirementBonus and BonusMoneySpace, where Do does so.
class ActionCollectBank : public GameAction {
public:
    enum class EReason : std::int32_t {
        StartingCapital,
        Payday,
        AllPlayersSpin,
        SpinToWin,
        BonusMoneySpace,
        BonusMoneyFateSpin,
        LuckyNumber,
        SellHouse,
        MiniGame,
        Pension,
        RetirementBonus
    };
    static constexpr const char* TYPE_ID = ActionId::ACTION_COLLECT_BANK;

    ActionCollectBank() = default;
    ActionCollectBank(std::string pid, int amount, EReason reason, bool playFeedback)
        : GameAction(TYPE_ID, std::move(pid)), m_Amount(amount), m_Reason(reason),
          m_PlayFeedback(playFeedback) {}
    static void Describe(Engine::TypeBuilder<ActionCollectBank>& type);

    int Amount() const { return m_Amount; }
    int StartAmount() const { return m_StartAmount; }
    EReason Reason() const { return m_Reason; }
    bool PlayFeedback() const {
        return m_PlayFeedback;
    } ///< false where the action that caused it shows the money

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::int32_t m_Amount = 0;
    std::int32_t m_StartAmount = 0;
    EReason m_Reason = EReason::StartingCapital;
    bool m_PlayFeedback = true;
};

// The pid is the payer, who need not be the player whose turn it is. That difference decides how
// Do handles a debt.
class ActionPayPlayer : public InterruptibleAction {
public:
    enum class EReason : std::int32_t { WeddingGift, OpponentBattle, LuckyNumber };
    static constexpr const char* TYPE_ID = ActionId::ACTION_PAY_PLAYER;

    ActionPayPlayer() = default;
    // The flag collectLoanAutomatically matters only if the payment leaves the payer below zero.
    // The delayed consequences are added by this action or, after a debt, by the loan that covers
    // it.
    ActionPayPlayer(std::string pid, std::string receivingPlayerId, int amount, int counter, EReason reason,
        ActionList delayedConsequences, bool collectLoanAutomatically)
        : InterruptibleAction(TYPE_ID, std::move(pid), std::move(delayedConsequences)), m_Amount(amount),
          m_Counter(counter), m_Reason(reason), m_ReceivingPlayerId(std::move(receivingPlayerId)),
          m_CollectLoanAutomatically(collectLoanAutomatically) {}
    static void Describe(Engine::TypeBuilder<ActionPayPlayer>& type);

    int Amount() const { return m_Amount; }
    int StartAmount() const { return m_StartAmount; }
    int ReceivingPlayerStartAmount() const { return m_ReceivingPlayerStartAmount; }
    int Counter() const { return m_Counter; } ///< position in a series of payments to one player
    EReason Reason() const { return m_Reason; }
    const std::string& ReceivingPlayerId() const { return m_ReceivingPlayerId; }
    const std::string& CurrentPlayerId() const { return m_CurrentPlayerId; } ///< whose turn it was

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::int32_t m_Amount = 0;
    std::int32_t m_StartAmount = 0;
    // A receiver with 100 who gets 20 shows 100 here and owns 120 afterwards.
    std::int32_t m_ReceivingPlayerStartAmount = 0;
    // Describe ties it to Between(0, 3). A single payment, such as the lucky number bonus after a
    // spin, passes 0.
    std::int32_t m_Counter = 0;
    EReason m_Reason = EReason::WeddingGift;
    std::string m_ReceivingPlayerId;
    // True skips the question for the first loan only: if that loan does not cover the debt,
    // ActionTakeLoan puts the player into CollectLoanState after all.
    bool m_CollectLoanAutomatically = false;
    // Noted by Do, so that the payment still tells whose turn it was after the turn has passed on.
    std::string m_CurrentPlayerId;
};

/// Pays the taxes of the player's job.
class ActionPayTaxes : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PAY_TAXES;

    ActionPayTaxes() = default;
    explicit ActionPayTaxes(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionPayTaxes>& type) { DescribeAction(type); }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
};

/// Takes one loan. Once the player's money is no longer negative, the turn goes on where a debt interrupted
/// it.
class ActionTakeLoan : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_TAKE_LOAN;

    ActionTakeLoan() = default;
    explicit ActionTakeLoan(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionTakeLoan>& type);

    int StartAmount() const { return m_StartAmount; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    // The balance before the loan, hence negative when a debt led to it: at -30, a loan worth 50
    // ends at 20.
    std::int32_t m_StartAmount = 0;
};

class ActionRepayLoans : public GameAction {
public:
    // The reason picks one of two prices and decides whether the turn ends: ActionCard adds
    // ActionEndTurn, GameEnd adds nothing.
    enum class EReason : std::int32_t { ActionCard, GameEnd };
    static constexpr const char* TYPE_ID = ActionId::ACTION_REPAY_LOAN;

    ActionRepayLoans() = default;
    ActionRepayLoans(std::string pid, int numLoans, EReason reason)
        : GameAction(TYPE_ID, std::move(pid)), m_Reason(reason), m_NumLoans(numLoans) {}
    static void Describe(Engine::TypeBuilder<ActionRepayLoans>& type);

    EReason Reason() const { return m_Reason; }
    int StartAmount() const { return m_StartAmount; }
    int NumLoans() const { return m_NumLoans; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    EReason m_Reason = EReason::ActionCard;
    std::int32_t m_StartAmount = 0;
    // Describe accepts 1 up to the number of loans the current player has. Do relies on that range
    // and simply repeats the repayment this many times.
    std::int32_t m_NumLoans = 1;
};

}
