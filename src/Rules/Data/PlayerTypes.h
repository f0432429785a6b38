#pragma once
#include <array>
#include <cstdint>

namespace VRN2 {

/// The three things that life is about; indexes every array of attribute points and the game's token holders.
enum class EAttribute : std::int32_t { Happiness, Knowledge, Wealth, None, NUM = None };

inline constexpr int NUM_ATTRIBUTES = static_cast<int>(EAttribute::NUM);

/// Points of each attribute, by EAttribute.
using AttributePoints = std::array<std::int32_t, NUM_ATTRIBUTES>;

enum class ERetirementState : std::int32_t { None = -1, Pension, BucketList };
enum class EGender : std::int32_t { Blue, Pink, Purple, None };
enum class EFamilyMember : std::int32_t { Baby, Pet, Count };
enum class EBonusToken : std::int32_t { Babies, Pets, Houses };

// The next three belong to the records Job, ActionCard and Accomplishment, which offer them under their own
// names.
enum class EEducationLevel : std::int32_t { Career, College, Master };
enum class EActionCardType : std::int32_t {
    AllPlayersSpin,
    PickOpponent,
    RedBlack,
    InvestWealth,
    InvestKnowledge,
    InvestHappiness,
    CollectWealth,
    CollectKnowledge,
    CollectHappiness,
    RepayLoan,
    SellHouse,
    MarriageSecondChance,
    CollegeSecondChance,
    MasterSecondChance,
    NumTypes
};
enum class EAccomplishmentType : std::int32_t {
    TravelSpaces,
    CollectScore,
    WinGames,
    BuyHouses,
    CollectWealth,
    CollectHappiness,
    CollectKnowledge,
    ExpandFamily,
    None,
    Count = None
};

/// The kinds of player logic. The names are those of `GamePlayer::EType`, the numbers are not.
enum class EPlayerType : std::int32_t { HUMAN, AI, REMOTE, NONE, REPLAY, NUM_TYPES };

/// How a game's actions come about: played, repeated from its history, or made by the developers' generator.
enum class EGameLogicType : std::int32_t { DEFAULT, REPLAY, GENERATE };

/// The turn states of a player, kept in the player by name.
enum class EState : std::int32_t {
    SpinToMoveState,
    MoveState,
    EndTurnState,
    PickForkChoiceState,
    PickJobState,
    PickActionCardState,
    EndGameState,
    MultiplePlayersSpinState,
    PickOpponentState,
    SpinToWinState,
    PickFamilyMemberState,
    PickSpouseState,
    PickJobOrRaiseState,
    FateSpinState,
    PickMiniGameState,
    PickHouseState,
    PickHouseSaleEnvelopeState,
    PickHouseActionState,
    PickHouseSellState,
    CollectRetirementBonusState,
    CollectTileBonusState,
    CollectBonusTokenState,
    SpinRetirementState,
    PickBucketListCardState,
    PickRetirementOptionState,
    PickNumberOfLoansToRepayState,
    ConfirmEndGameHouseSaleState,
    CollectTaxesState,
    CollectLoanState,
    MapState,
    MapZoomState,
    MiniGameState,
    IdleState,
    NumStates = IdleState
};

}
