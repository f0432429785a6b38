#pragma once
#include "Rules/Data/RegisterAccomplishmentProgress.h"
#include "Rules/GameLogic/States/PlayerState.h"
#include <memory>

namespace VRN2 {

/// Says how one player's turns are played on this device: turns the player's logic state into a turn state,
/// enters it, and updates it until it is done. By itself it does nothing.
class PlayerLogic {
public:
    using Progress = std::unique_ptr<IRegisterAccomplishmentProgress>;

    /// Without a sink, the player's accomplishments aren't counted.
    explicit PlayerLogic(EPlayerType logicType = EPlayerType::NONE, Progress progress = nullptr);
    virtual ~PlayerLogic() = default;

    EPlayerType LogicType() const { return m_LogicType; }
    /// As what the player is presented.
    virtual EPlayerType FeedbackType() const { return m_LogicType; }
    virtual IRegisterAccomplishmentProgress& RegisterAccomplishmentProgressHandler() { return *m_Progress; }
    PlayerState* GetState() const { return m_State; }

    /// Also when the player's record was replaced.
    void Init(int playerIndex);

    // Once a frame, in this order.
    bool CheckStateChange(GameContext& gc);
    void EnterNewState(GameContext& gc, bool enter);
    bool UpdateCurrState(GameContext& gc); ///< true when no state is running
    void ExitState(GameContext& gc);

protected:
    virtual PlayerStates MakeStates(int playerIndex) const { return {}; }

private:
    EPlayerType m_LogicType;
    Progress m_Progress;
    int m_PlayerIndex = -1;
    PlayerStates m_States;
    PlayerState* m_State = nullptr;
};

/// Somebody at this device.
class HumanPlayerLogic : public PlayerLogic {
public:
    explicit HumanPlayerLogic(Progress progress = nullptr)
        : PlayerLogic(EPlayerType::HUMAN, std::move(progress)) {}

protected:
    PlayerStates MakeStates(int playerIndex) const override { return MakeHumanStates(playerIndex); }
};

/// The computer, perhaps in place of somebody who has left.
class AIPlayerLogic : public PlayerLogic {
public:
    explicit AIPlayerLogic(Progress progress = nullptr, bool wasHuman = false)
        : PlayerLogic(EPlayerType::AI, std::move(progress)), m_WasHuman(wasHuman) {}

    bool WasHuman() const { return m_WasHuman; }
    EPlayerType FeedbackType() const override { return m_WasHuman ? EPlayerType::HUMAN : EPlayerType::AI; }

protected:
    PlayerStates MakeStates(int playerIndex) const override { return MakeComputerStates(playerIndex); }

private:
    bool m_WasHuman;
};

/// Somebody at another device, whose actions come from the room.
class RemotePlayerLogic : public PlayerLogic {
public:
    explicit RemotePlayerLogic(Progress progress = nullptr)
        : PlayerLogic(EPlayerType::REMOTE, std::move(progress)) {}
};

/// Nobody, while a saved game is repeated. The player is presented as before.
class ReplayPlayerLogic : public PlayerLogic {
public:
    explicit ReplayPlayerLogic(std::shared_ptr<PlayerLogic> original)
        : PlayerLogic(EPlayerType::REPLAY), m_OriginalPlayerLogic(std::move(original)) {}

    EPlayerType FeedbackType() const override { return m_OriginalPlayerLogic->FeedbackType(); }

private:
    std::shared_ptr<PlayerLogic> m_OriginalPlayerLogic;
};

}
