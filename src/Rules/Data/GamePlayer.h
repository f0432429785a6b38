/*
 * Holds the state of one player in members with defaults, so that a default-constructed player is
 * ready for use. Getters read it, and the operations further down change it together with two sets
 * of counters: PlayerStats, held by value, and SimulationStats, held through a shared pointer.
 * Copying a player copies that pointer, so both copies then count into the same SimulationStats.
 * Salary, loans and score need the game and the data store, and come in two forms: one takes both,
 * the other fetches them from a GameContext.
 */
#pragma once
#include "Rules/Data/Board/Board.h"
#include "Rules/Data/HouseAction.h"
#include "Rules/Data/PlayerTypes.h"
#include "TVK/Avatar/AvatarProvider.h"
#include <array>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace VRN2 {

// Used only by reference or pointer below, so the full types are left to the source files.
class Game;
class GameContext;
class Peg;
class VRNDataStore;

/// One player of a game: identity and looks, place on the board, job, money, attributes, family, houses and
/// retirement. Only game actions change it, through the operations that begin with ACTION_.
class GamePlayer {
public:
    // Players store the name of the value as text, so renaming an enumerator changes that text.
    enum class EType { NONE, HUMAN, REMOTE, AI };

    /// Counters that the player sees.
    struct PlayerStats {
        // Counts purchases only; selling a house does not lower it.
        std::int32_t NumHousesBought = 0;
        // Repaying a loan does not lower it.
        std::int32_t NumLoansCollected = 0;

        static void Describe(Engine::TypeBuilder<PlayerStats>& type);
    };

    /// What the player's game came to, for balancing and analytics.
    struct SimulationStats {
        // Stays 0 until the player retires, then holds the turns played up to that point.
        std::int32_t NumTurnsToRetire = 0;
        // One place for each value below NUM_TYPES, indexed by the tile type.
        std::array<std::int32_t, static_cast<std::size_t>(Tile::EType::NUM_TYPES)> NumTimesLandedOnSpace{};
        // Zero until retirement; from then on it follows the player's attributes.
        AttributePoints Attributes{};
        std::array<std::int32_t, 2> RetirementChoices{};
        std::array<std::int32_t, static_cast<std::size_t>(EActionCardType::NumTypes)>
            NumTimesActionCardDrawn{};
        std::array<std::int32_t, static_cast<std::size_t>(ESection::NUM)> NumTimesSectionChosen{};
        // The money at the moment of retirement, not at the end of the game.
        std::int32_t Money = 0;
        // Filled by ReportGameEnded. It holds the reported score, which is raised to 0 where
        // negative scores are not allowed.
        std::int32_t FinalScore = 0;
        std::int32_t NumLoansCollected = 0;
        std::int32_t NumHousesBought = 0;
        // Includes the sales at the end of the game: three sales, one of them at the end, give 3
        // here and 1 in NumHousesSoldAtGameEnd.
        std::int32_t NumHousesSold = 0;
        std::int32_t NumPets = 0;
        std::int32_t NumBabies = 0;
        // A yes or no kept as a number: 1 once the player has married.
        std::int32_t Married = 0;
        std::vector<std::int32_t> SpinResults;
        std::int32_t NumHousesSoldAtGameEnd = 0;
        // Raises from all jobs together, while the player's own m_Raises covers the present job.
        std::int32_t Raises = 0;
        // Includes the raises, as it is taken before retirement clears the job.
        std::int32_t SalaryBeforeRetirement = 0;
        AttributePoints NumTimesMiniGameChosen{};
        AttributePoints NumTimesTokenCollected{};
        // Sums of the reported progress, not the number of reports.
        std::array<std::int32_t, static_cast<std::size_t>(EAccomplishmentType::Count)>
            AccomplishmentProgressed{};

        static void Describe(Engine::TypeBuilder<SimulationStats>& type);
    };

    GamePlayer() = default;
    GamePlayer(std::string playerId, std::string playerName, EType playerType, std::string playerColourId,
        std::string vehicleId, std::shared_ptr<TVK::AvatarProvider> avatarProvider, std::string outfitId,
        std::string pegId, std::string playerPlatform, std::string alias);
    /// A new player with the identity and the looks of another.
    static GamePlayer WithIdentityOf(const GamePlayer& other);

    static void Describe(Engine::TypeBuilder<GamePlayer>& type);

    const std::string& PlayerId() const { return m_PlayerId; }
    const std::string& PlayerName() const { return m_PlayerName; }
    const std::string& PlayerType() const { return m_PlayerType; } ///< the name of an EType
    // Accepts any text and does not compare it with the names of EType.
    void SetPlayerType(std::string type) { m_PlayerType = std::move(type); }
    bool IsOfType(EType type) const;
    const std::string& PlayerPlatform() const { return m_PlayerPlatform; }
    const std::string& Alias() const { return m_Alias; }
    const std::string& PlayerColourId() const { return m_PlayerColourId; }
    const std::string& PegId() const { return m_PegId; }
    const std::string& OutfitId() const { return m_OutfitId; }
    void SetOutfitId(std::string outfitId) { m_OutfitId = std::move(outfitId); }
    const std::string& VehicleId() const { return m_VehicleId; }
    void SetVehicleId(std::string vehicleId) { m_VehicleId = std::move(vehicleId); }
    const std::shared_ptr<TVK::AvatarProvider>& PlayerAvatarProvider() const {
        return m_PlayerAvatarProvider;
    }
    /// The player's picture, an Engine::Sprite or an Engine::Texture, or none.
    template <class T>
    std::shared_ptr<T> GetAvatar() const {
        // Without a provider the result is an empty pointer, so callers have to check it.
        return m_PlayerAvatarProvider ? m_PlayerAvatarProvider->GetImage<T>({}, "ingame") : nullptr;
    }

    const std::string& JobId() const { return m_JobId; } ///< empty without a job
    // The empty id is the only mark of having no job, which is why ACTION_SetJobId with an empty
    // text ends one.
    bool HasJob() const { return !m_JobId.empty(); }
    std::int32_t LuckyNumber() const { return m_LuckyNumber; } ///< 0 for none
    ERetirementState RetirementState() const { return m_RetirementState; }
    // Every state but None counts as retired.
    bool IsRetired() const { return m_RetirementState != ERetirementState::None; }
    EEducationLevel EducationLevel() const { return educationLevel; }
    const std::vector<std::string>& PreviousJobIds() const { return m_PreviousJobIds; }
    const std::vector<std::string>& HouseIds() const { return m_HouseIds; }
    std::int32_t Raises() const { return m_Raises; }
    std::int32_t Turns() const { return m_Turns; }
    std::int32_t Money() const { return m_Money; }
    std::int32_t NumLoans() const { return m_NumLoans; }
    const AttributePoints& Attributes() const { return m_Attributes; }
    bool Married() const { return m_Married; }
    EGender SpouseGender() const { return m_SpouseGender; }
    const std::vector<std::string>& FamilyMembers() const { return m_FamilyMemberPegs; }
    bool Finished() const {
        return m_Finished;
    } ///< its final score was computed; says nothing about retirement
    const std::string& LogicState() const { return m_LogicState; }
    const Location& NextBoardLocation() const { return m_NextBoardLocation; }
    const Location& CurrentBoardLocation() const { return m_CurrentBoardLocation; }
    void SetCurrentBoardLocation(const Location& location) { m_CurrentBoardLocation = location; }
    const std::vector<std::int32_t>& SpinResults() const { return m_SpinResults; }
    const std::vector<std::int32_t>& PathTravelled() const { return m_PathTravelled; }
    const PlayerStats& Stats() const { return m_PlayerStats; }
    // Relies on the pointer that each new player gets. A player that was moved from no longer has
    // it, so its statistics must not be read.
    const SimulationStats& SimStats() const { return *m_SimulationStats; }
    /// Shared with the statistics of the game once it has ended.
    const std::shared_ptr<SimulationStats>& SharedSimStats() const { return m_SimulationStats; }

    void ACTION_AddMoney(int amount);
    void ACTION_TakeMoney(int amount); ///< money may fall below 0
    void ACTION_AddLoan();
    void ACTION_RepayLoan();
    // Points may be negative; the sum is not limited.
    void ACTION_AddAttributePoints(EAttribute attribute, int points);
    void ACTION_AddAttributePoints(std::span<const std::int32_t> points);
    void ACTION_SetJobId(const std::string& jobId);
    void ACTION_AddRaise();
    void ACTION_Graduate();
    void ACTION_SetLuckyNumber(int luckyNumber);
    void ACTION_SetMarried();
    void ACTION_SetSpouse(EGender gender);
    void ACTION_ExpandFamily(const Peg& familyMember);
    void ACTION_AddHouse(const std::string& houseId);
    void ACTION_SellHouse(const std::string& houseId, bool gameEnd);
    void ACTION_SetRetirementState(const GameContext& gc, ERetirementState state);
    void ACTION_IncTurnsPlayed();
    void ACTION_AddPath(std::span<const std::int32_t> tiles);
    void ACTION_SetLogicState(EState state);
    // Takes any text as the state; the overload above passes the name of its EState.
    void ACTION_SetLogicState(const std::string& state);
    // Makes the next CheckAndClearLogicStateChanged answer true while the state itself stays the
    // same.
    void ACTION_MarkLogicStateChanged() { m_LogicStateChanged = true; }

    void SetIdle();
    void SetNextBoardLocation(const Location& location) { m_NextBoardLocation = location; }

    void ReportTileLanding(Tile::EType type);
    void ReportActionCardDrawn(EActionCardType type);
    void ReportMiniGameChosen(EAttribute attribute);
    void ReportTokenCollected(EAttribute attribute);
    void ReportSectionChosen(ESection section);
    void ReportSpinResult(int result);
    void ReportAccomplishmentProgressed(EAccomplishmentType type, int progress);
    void ReportGameEnded(const GameContext& gc);

    /// Whether the turn state was set since the last call, also where its name stayed the same.
    bool CheckAndClearLogicStateChanged();

    // Zero without a job; otherwise the job's salary with each raise applied on top of the one
    // before.
    int GetSalary(const GameContext& gc) const;
    int GetSalary(const Game& game, const VRNDataStore& dataStore) const;
    int ZovuPoints() const;
    std::string AttributesString() const;
    std::string GetNewestFamilyMemberPegId() const;
    // Read from the simulation statistics, so it is shared between copies of a player.
    int GetAccomplishmentProgress(EAccomplishmentType type) const;
    /// 1, 2, and so on up to what the player owes and can pay.
    std::vector<int> GetNumRepayableLoans(const GameContext& gc) const;
    std::vector<int> GetNumRepayableLoans(const Game& game, const VRNDataStore& dataStore) const;
    std::array<HouseAction, 2> GetAvailableHouseActions() const;

    /// Marks the player finished as well.
    int CalculateFinalScore(const GameContext& gc);
    // Not const, because it sets m_Finished. Call it only where the player may be marked as
    // finished.
    int CalculateFinalScore(const Game& game, const VRNDataStore& dataStore);
    // Explains the same sum step by step and leaves m_Finished alone.
    std::string VerboseCalculcateFinalScore(const GameContext& gc) const;
    // Not const, because for a retired player in a finished game it calls CalculateFinalScore.
    std::string GetDebugInfo(const GameContext& gc);

private:
    std::string m_PlayerId;
    std::string m_PlayerName;
    // Has to match the name of EType::NONE, or IsOfType would not recognise a default player.
    std::string m_PlayerType = "NONE";
    std::string m_PlayerColourId;
    std::shared_ptr<TVK::AvatarProvider> m_PlayerAvatarProvider;
    std::string m_VehicleId;
    std::string m_OutfitId;
    std::string m_PegId;
    std::string m_PlayerPlatform;
    std::string m_Alias;
    Location m_NextBoardLocation;
    std::string m_JobId;
    std::int32_t m_LuckyNumber = 0;
    std::vector<std::int32_t> m_SpinResults;
    ERetirementState m_RetirementState = ERetirementState::None;
    std::vector<std::string> m_HouseIds;
    // Oldest first. A job that the player left twice stands here twice.
    std::vector<std::string> m_PreviousJobIds;
    EEducationLevel educationLevel = EEducationLevel::Career;
    Location m_CurrentBoardLocation{ESection::Start, -1};
    // Raises in the present job only; ACTION_SetJobId sets it back to 0.
    std::int32_t m_Raises = 0;
    std::int32_t m_Turns = 0;
    std::int32_t m_Money = 0;
    AttributePoints m_Attributes{};
    std::int32_t m_NumLoans = 0;
    bool m_Married = false;
    EGender m_SpouseGender = EGender::None;
    bool m_Finished = false;
    // Starts as true, so the first CheckAndClearLogicStateChanged reports the initial state as a
    // change.
    bool m_LogicStateChanged = true;
    // The same name that SetIdle writes for EState::IdleState.
    std::string m_LogicState = "IdleState";
    // Moves are joined without repeating the tile where they meet: 3, 4, 5 followed by 5, 6 is
    // stored as 3, 4, 5, 6.
    std::vector<std::int32_t> m_PathTravelled;
    PlayerStats m_PlayerStats;
    // Must never be null, since the operations use it unchecked. Being shared, it can outlive the
    // player.
    std::shared_ptr<SimulationStats> m_SimulationStats = std::make_shared<SimulationStats>();
    // Ids of the pegs in the order in which they joined, newest last.
    std::vector<std::string> m_FamilyMemberPegs;
};

}
