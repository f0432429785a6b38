/*
 * Changes one player's state and keeps the counters beside it in step. Operations that begin with
 * ACTION_ alter the player's own members and, where a counter exists for the event, raise it in
 * the same call; the Report methods feed the statistics and leave job, money and family alone.
 * Retirement copies several members into the statistics, so it has to read them before it clears
 * the job. The Describe functions tie text names to the members for the engine's type system.
 */
#include "Rules/Data/GamePlayer.h"
#include "Rules/Data/Import/Customization.h"
#include "TVK/Debugging/M.h"
#include <algorithm>

namespace VRN2 {

using TVK::M;

namespace {

/// Statistics count what they have a place for.
template <std::size_t N, class Place>
void CountAt(std::array<std::int32_t, N>& counts, Place place, int amount = 1) {
    // A negative value turns into a huge index here, so the one comparison below rejects both ends
    // of the range. With two places, 0 and 1 are counted, while 2 and -1 are dropped silently.
    const auto index = static_cast<std::size_t>(place);
    if (index < N) counts[index] += amount;
}

}

// Takes only identity and looks. Everything else keeps the defaults of its member, including a
// SimulationStats object of its own.
GamePlayer::GamePlayer(std::string playerId, std::string playerName, EType playerType,
    std::string playerColourId, std::string vehicleId, std::shared_ptr<TVK::AvatarProvider> avatarProvider,
    std::string outfitId, std::string pegId, std::string playerPlatform, std::string alias)
    : m_PlayerId(std::move(playerId)), m_PlayerName(std::move(playerName)),
      m_PlayerType(Engine::EnumName(playerType)), m_PlayerColourId(std::move(playerColourId)),
      m_PlayerAvatarProvider(std::move(avatarProvider)), m_VehicleId(std::move(vehicleId)),
      m_OutfitId(std::move(outfitId)), m_PegId(std::move(pegId)), m_PlayerPlatform(std::move(playerPlatform)),
      m_Alias(std::move(alias)) {}

// Progress is not carried over: money, job, family and houses start at their defaults and the
// statistics are new. The avatar provider is the exception, as both players then point to the same
// one.
GamePlayer GamePlayer::WithIdentityOf(const GamePlayer& other) {
    GamePlayer player(other.m_PlayerId, other.m_PlayerName, EType::NONE, other.m_PlayerColourId,
        other.m_VehicleId, other.m_PlayerAvatarProvider, other.m_OutfitId, other.m_PegId,
        other.m_PlayerPlatform, other.m_Alias);
    // The NONE passed above only fills the parameter. Copying the text itself also keeps a type
    // that was set through SetPlayerType and that no EType names.
    player.m_PlayerType = other.m_PlayerType;
    return player;
}

// The names are separate literals, so renaming a member does not rename its field. The spin
// results, the travelled path, the logic state with its flag and both sets of statistics are not
// registered here.
void GamePlayer::Describe(Engine::TypeBuilder<GamePlayer>& type) {
    type.Namespace("VRN2.Data");
    type.WrittenField("m_PlayerId", &GamePlayer::m_PlayerId);
    type.WrittenField("m_PlayerName", &GamePlayer::m_PlayerName);
    type.WrittenField("m_PlayerType", &GamePlayer::m_PlayerType);
    type.WrittenField("m_PlayerColourId", &GamePlayer::m_PlayerColourId);
    type.WrittenField("m_PlayerAvatarProvider", &GamePlayer::m_PlayerAvatarProvider);
    type.WrittenField("m_VehicleId", &GamePlayer::m_VehicleId);
    type.WrittenField("m_OutfitId", &GamePlayer::m_OutfitId);
    type.WrittenField("m_PegId", &GamePlayer::m_PegId);
    type.WrittenField("m_PlayerPlatform", &GamePlayer::m_PlayerPlatform);
    type.WrittenField("m_Alias", &GamePlayer::m_Alias);
    type.WrittenField("m_NextBoardLocation", &GamePlayer::m_NextBoardLocation);
    type.WrittenField("m_JobId", &GamePlayer::m_JobId);
    type.WrittenField("m_LuckyNumber", &GamePlayer::m_LuckyNumber);
    type.WrittenField("m_RetirementState", &GamePlayer::m_RetirementState);
    type.WrittenField("m_HouseIds", &GamePlayer::m_HouseIds);
    type.WrittenField("m_PreviousJobIds", &GamePlayer::m_PreviousJobIds);
    type.WrittenField("educationLevel", &GamePlayer::educationLevel);
    type.WrittenField("m_CurrentBoardLocation", &GamePlayer::m_CurrentBoardLocation);
    type.WrittenField("m_Raises", &GamePlayer::m_Raises);
    type.WrittenField("m_Turns", &GamePlayer::m_Turns);
    type.WrittenField("m_Money", &GamePlayer::m_Money);
    type.WrittenField("m_Attributes", &GamePlayer::m_Attributes);
    type.WrittenField("m_NumLoans", &GamePlayer::m_NumLoans);
    type.WrittenField("m_Married", &GamePlayer::m_Married);
    type.WrittenField("m_SpouseGender", &GamePlayer::m_SpouseGender);
    type.WrittenField("m_Finished", &GamePlayer::m_Finished);
    type.WrittenField("m_FamilyMemberPegs", &GamePlayer::m_FamilyMemberPegs);
}

void GamePlayer::PlayerStats::Describe(Engine::TypeBuilder<PlayerStats>& type) {
    // The plus sign joins a nested type to its outer type, as .NET writes such names.
    type.Name("VRN2.Data.GamePlayer+PlayerStats");
    type.WrittenField("NumHousesBought", &PlayerStats::NumHousesBought);
    type.WrittenField("NumLoansCollected", &PlayerStats::NumLoansCollected);
}

void GamePlayer::SimulationStats::Describe(Engine::TypeBuilder<SimulationStats>& type) {
    type.Name("VRN2.Data.GamePlayer+SimulationStats");
    type.WrittenField("NumTurnsToRetire", &SimulationStats::NumTurnsToRetire);
    type.WrittenField("NumTimesLandedOnSpace", &SimulationStats::NumTimesLandedOnSpace);
    type.WrittenField("Attributes", &SimulationStats::Attributes);
    type.WrittenField("RetirementChoices", &SimulationStats::RetirementChoices);
    type.WrittenField("NumTimesActionCardDrawn", &SimulationStats::NumTimesActionCardDrawn);
    type.WrittenField("NumTimesSectionChosen", &SimulationStats::NumTimesSectionChosen);
    type.WrittenField("Money", &SimulationStats::Money);
    type.WrittenField("FinalScore", &SimulationStats::FinalScore);
    type.WrittenField("NumLoansCollected", &SimulationStats::NumLoansCollected);
    type.WrittenField("NumHousesBought", &SimulationStats::NumHousesBought);
    type.WrittenField("NumHousesSold", &SimulationStats::NumHousesSold);
    type.WrittenField("NumPets", &SimulationStats::NumPets);
    type.WrittenField("NumBabies", &SimulationStats::NumBabies);
    type.WrittenField("Married", &SimulationStats::Married);
    type.WrittenField("SpinResults", &SimulationStats::SpinResults);
    type.WrittenField("NumHousesSoldAtGameEnd", &SimulationStats::NumHousesSoldAtGameEnd);
    type.WrittenField("Raises", &SimulationStats::Raises);
    type.WrittenField("SalaryBeforeRetirement", &SimulationStats::SalaryBeforeRetirement);
    type.WrittenField("NumTimesMiniGameChosen", &SimulationStats::NumTimesMiniGameChosen);
    type.WrittenField("NumTimesTokenCollected", &SimulationStats::NumTimesTokenCollected);
    type.WrittenField("AccomplishmentProgressed", &SimulationStats::AccomplishmentProgressed);
}

// Compares text, so a type set in another spelling matches no EType.
bool GamePlayer::IsOfType(EType type) const {
    return m_PlayerType == Engine::EnumName(type);
}

void GamePlayer::ACTION_AddMoney(int amount) {
    // A negative amount is logged and leaves the money as it was, so a wrong sign cannot turn a
    // payment into a charge. Zero passes without effect.
    if (amount < 0) {
        M::LogError("GamePlayer",
            "Attempting to add negative amount of money. Use TakeMoney instead if this was on purpose");
        return;
    }
    m_Money += amount;
}

void GamePlayer::ACTION_TakeMoney(int amount) {
    if (amount < 0) {
        M::LogError("GamePlayer",
            "Attempting to subtract negative amount of money. Use AddMoney instead if this was on purpose");
        return;
    }
    // There is no lower limit: taking 80 from 50 leaves -30, and GetNumRepayableLoans then offers
    // nothing.
    m_Money -= amount;
}

// Only the debt is counted here; the borrowed money has to be added by a call of its own. Of the
// three counters, m_NumLoans falls again on repayment, while the other two keep the total ever
// taken.
void GamePlayer::ACTION_AddLoan() {
    ++m_NumLoans;
    ++m_SimulationStats->NumLoansCollected;
    ++m_PlayerStats.NumLoansCollected;
}

// Neither the money nor the totals of collected loans change here.
void GamePlayer::ACTION_RepayLoan() {
    --m_NumLoans;
}

void GamePlayer::ACTION_AddAttributePoints(EAttribute attribute, int points) {
    // The checked access throws std::out_of_range for an attribute without a place, before
    // anything has changed.
    m_Attributes.at(static_cast<std::size_t>(attribute)) += points;
    // Retirement has already copied the attributes into the statistics, so points that come later
    // must renew that copy. Before retirement the copy is left alone.
    if (IsRetired()) m_SimulationStats->Attributes = m_Attributes;
}

void GamePlayer::ACTION_AddAttributePoints(std::span<const std::int32_t> points) {
    // The position in the span is the attribute's value. A shorter span leaves the remaining
    // attributes unchanged.
    for (std::size_t i = 0; i < points.size(); ++i)
        ACTION_AddAttributePoints(static_cast<EAttribute>(i), points[i]);
}

void GamePlayer::ACTION_SetJobId(const std::string& jobId) {
    // The old id must be saved before the next line overwrites it. Going from job A with two
    // raises to job B appends A to the previous jobs and sets the raises to 0. An empty id leaves
    // the player without a job.
    if (HasJob()) m_PreviousJobIds.push_back(m_JobId);
    m_JobId = jobId;
    m_Raises = 0;
}

void GamePlayer::ACTION_AddRaise() {
    ++m_Raises;
    // This total runs across all jobs, whereas m_Raises starts again with each new one.
    ++m_SimulationStats->Raises;
}

void GamePlayer::ACTION_Graduate() {
    // Moves one step along the enumerators by their number, so their order in EEducationLevel
    // matters.
    educationLevel = static_cast<EEducationLevel>(static_cast<int>(educationLevel) + 1);
}
void GamePlayer::ACTION_SetLuckyNumber(int luckyNumber) {
    m_LuckyNumber = luckyNumber;
}

void GamePlayer::ACTION_SetMarried() {
    m_Married = true;
    // Set rather than counted, so a repeated call still leaves 1.
    m_SimulationStats->Married = 1;
}

void GamePlayer::ACTION_SetSpouse(EGender gender) {
    m_SpouseGender = gender;
}

void GamePlayer::ACTION_ExpandFamily(const Peg& familyMember) {
    // Only the id is kept. Appending it makes the last entry the newest, which
    // GetNewestFamilyMemberPegId relies on.
    m_FamilyMemberPegs.push_back(familyMember.UniqueId);
    // Whatever is not a Baby is counted as a pet.
    ++(familyMember.Type == Peg::EType::Baby ? m_SimulationStats->NumBabies : m_SimulationStats->NumPets);
}

void GamePlayer::ACTION_AddHouse(const std::string& houseId) {
    m_HouseIds.push_back(houseId);
    ++m_SimulationStats->NumHousesBought;
    ++m_PlayerStats.NumHousesBought;
}

void GamePlayer::ACTION_SellHouse(const std::string& houseId, bool gameEnd) {
    const auto house = std::find(m_HouseIds.begin(), m_HouseIds.end(), houseId);
    // The check is needed because erasing the end iterator is undefined. If an id is listed twice,
    // only the first entry goes.
    if (house != m_HouseIds.end()) m_HouseIds.erase(house);
    ++m_SimulationStats->NumHousesSold;
    // A sale at the end of the game counts in both totals.
    if (gameEnd) ++m_SimulationStats->NumHousesSoldAtGameEnd;
}

void GamePlayer::ACTION_SetRetirementState(const GameContext& gc, ERetirementState state) {
    m_RetirementState = state;
    // Going back to None changes the state alone; job and statistics stay as they are.
    if (state == ERetirementState::None) return;
    SimulationStats& stats = *m_SimulationStats;
    // Has to come before the job is cleared, since GetSalary answers 0 without a job and clearing
    // also resets the raises.
    stats.SalaryBeforeRetirement = GetSalary(gc);
    ACTION_SetJobId({});
    m_LuckyNumber = 0;
    stats.NumTurnsToRetire = m_Turns;
    stats.Attributes = m_Attributes;
    CountAt(stats.RetirementChoices, state);
    // Later payments do not touch this figure, unlike the attributes, which
    // ACTION_AddAttributePoints keeps up to date.
    stats.Money = m_Money;
}

void GamePlayer::ACTION_IncTurnsPlayed() {
    ++m_Turns;
}

void GamePlayer::ACTION_AddPath(std::span<const std::int32_t> tiles) {
    // Without this, skipping the first tile below would step past the end of an empty span.
    if (tiles.empty()) return;
    // The first tile is the one that the player stands on already.
    m_PathTravelled.insert(
        m_PathTravelled.end(), tiles.begin() + (m_PathTravelled.empty() ? 0 : 1), tiles.end());
}

void GamePlayer::ACTION_SetLogicState(EState state) {
    ACTION_SetLogicState(Engine::EnumName(state));
}

void GamePlayer::ACTION_SetLogicState(const std::string& state) {
    M::LogF("GamePlayer", "{0} state being set to {1}", m_PlayerId, state);
    m_LogicState = state;
    // Set even when the name is the same, so that entering a state again is noticed too.
    m_LogicStateChanged = true;
}

// Has the effect of ACTION_SetLogicState with IdleState, but writes no log line.
void GamePlayer::SetIdle() {
    m_LogicStateChanged = true;
    m_LogicState = Engine::EnumName(EState::IdleState);
}

void GamePlayer::ReportTileLanding(Tile::EType type) {
    CountAt(m_SimulationStats->NumTimesLandedOnSpace, type);
}
void GamePlayer::ReportActionCardDrawn(EActionCardType type) {
    CountAt(m_SimulationStats->NumTimesActionCardDrawn, type);
}
void GamePlayer::ReportMiniGameChosen(EAttribute attribute) {
    CountAt(m_SimulationStats->NumTimesMiniGameChosen, attribute);
}
void GamePlayer::ReportTokenCollected(EAttribute attribute) {
    CountAt(m_SimulationStats->NumTimesTokenCollected, attribute);
}
void GamePlayer::ReportSectionChosen(ESection section) {
    CountAt(m_SimulationStats->NumTimesSectionChosen, section);
}

// The result goes into two lists, the player's own and the one in the shared statistics.
void GamePlayer::ReportSpinResult(int result) {
    m_SpinResults.push_back(result);
    m_SimulationStats->SpinResults.push_back(result);
}

void GamePlayer::ReportAccomplishmentProgressed(EAccomplishmentType type, int progress) {
    // The progress is added to what is there: reports of 2 and then 3 give 5.
    CountAt(m_SimulationStats->AccomplishmentProgressed, type, progress);
}

void GamePlayer::ReportGameEnded(const GameContext& gc) {
    m_SimulationStats->FinalScore = CalculateFinalScore(gc);
}

bool GamePlayer::CheckAndClearLogicStateChanged() {
    // Reads and clears in one step, so a second call in a row answers false. Only one caller can
    // therefore act on a change.
    return std::exchange(m_LogicStateChanged, false);
}

int GamePlayer::ZovuPoints() const {
    // Integer division drops the remainder before 1 is added: 4, 5 and 7 give 16 / 3 = 5, so 6.
    // Without any points the result is 1.
    return (m_Attributes[0] + m_Attributes[1] + m_Attributes[2]) / 3 + 1;
}

std::string GamePlayer::AttributesString() const {
    return Engine::Format(
        "Happiness: {0}, Knowledge: {1}, Wealth: {2}", m_Attributes[0], m_Attributes[1], m_Attributes[2]);
}

std::string GamePlayer::GetNewestFamilyMemberPegId() const {
    return m_FamilyMemberPegs.empty() ? std::string() : m_FamilyMemberPegs.back();
}

int GamePlayer::GetAccomplishmentProgress(EAccomplishmentType type) const {
    const auto& progress = m_SimulationStats->AccomplishmentProgressed;
    const auto index = static_cast<std::size_t>(type);
    // Mirrors CountAt: a type that is never counted for want of a place reads as 0.
    return index < progress.size() ? progress[index] : 0;
}

std::array<HouseAction, 2> GamePlayer::GetAvailableHouseActions() const {
    // Only selling depends on the player here. Buying is offered without a look at the money.
    const EChoiceState sell = m_HouseIds.empty() ? EChoiceState::Unavailable : EChoiceState::Available;
    return {{{EHouseAction::Buy, EChoiceState::Available}, {EHouseAction::Sell, sell}}};
}

}
