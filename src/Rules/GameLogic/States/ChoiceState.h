#pragma once
#include "Rules/GameLogic/States/Offers.h"
#include "Rules/GameLogic/States/PlayerState.h"

namespace VRN2 {

/// A computer player thinks for a moment, then draws one of the choices by weight.
class APickChoiceState : public PlayerState {
public:
    APickChoiceState(EState type, int playerIndex, MakeOffer makeOffer)
        : PlayerState(type, playerIndex), m_MakeOffer(makeOffer) {}

    void Enter(GameContext& gc) override;
    bool Update(GameContext& gc) override;

private:
    MakeOffer m_MakeOffer;
    Offer m_Offer;
    float m_Time = 0; ///< in this visit, as the next
    float m_ThinkTime = 1;
};

/// A person picks one of the choices that the view shows.
class HPickChoiceState : public HPlayerState {
public:
    HPickChoiceState(EState type, int playerIndex, MakeOffer makeOffer)
        : HPlayerState(type, playerIndex), m_MakeOffer(makeOffer) {}

    void Enter(GameContext& gc) override;
    bool Update(GameContext& gc) override;
    void DisableInput(GameContext& gc) override;

private:
    void Pick(GameContext& gc, int place);

    MakeOffer m_MakeOffer;
    Offer m_Offer;
};

}
