#pragma once
#include "Engine/Core/DateTime.h"
#include "Engine/Core/OrderedMap.h"
#include "Rules/Data/GameHistory.h"
#include "Rules/Data/GamePlayer.h"

namespace VRN2 {

class House;
class Job;

/// The whole state of one game. Only game actions change it, through the operations that begin with ACTION_;
/// everybody else reads. A saved game keeps the history and the players' identities; the rest comes back by
/// repeating the history.
class Game {
public:
    enum class EType { NONE, LOCAL, MULTIPLAYER };
    enum class EFlavour { NONE, LOCAL_SINGLE, LOCAL_FRIENDS, ONLINE_FRIENDS, ONLINE };

    struct SaveGameMetaData {
        bool Finished = false;
        double TimePlayed = 0;
        std::string WorldCodeOverride;
        std::int32_t FeedbackActionId = 0; ///< from here on a repeated game is presented again
        std::string GameVersion = "1.0.4";
        bool QuickLoad = true;
        bool SkipFeedback = true;

        static void Describe(Engine::TypeBuilder<SaveGameMetaData>& type);
    };

    struct SimulationStats {
        enum class ESpacesBetween { FirstAndSecond, FirstAndThird, FirstAndFourth };

        std::vector<std::shared_ptr<GamePlayer::SimulationStats>> PlayersStats;
        std::vector<std::int32_t> NumTurnsBetweenFirstPlayerAndOpponents;

        static void Describe(Engine::TypeBuilder<SimulationStats>& type);
    };

    Game() = default;
    Game(Game&&) = default;
    Game& operator=(Game&&) = default;

    static void Describe(Engine::TypeBuilder<Game>& type);

    bool PROTOTYPE_AllowNegativeScores = false;
    bool PROTOTYPE_FullyRandomAI = false;
    bool PROTOTYPE_AlwaysDisplayFinalScore = false;
    bool PROTOTYPE_IsSimulation = false; ///< not saved, no analytics at its end
    EGameLogicType PROTOTYPE_GameLogicType = EGameLogicType::DEFAULT;
    Engine::DateTime StartTimeUTC{};

    const std::string& GameType() const { return m_GameType; } ///< the name of an EType
    void SetGameType(std::string type) { m_GameType = std::move(type); }
    const std::string& GameFlavour() const { return m_GameFlavour; } ///< the name of an EFlavour
    void SetGameFlavour(std::string flavour) { m_GameFlavour = std::move(flavour); }
    const std::string& BoardId() const { return m_BoardId; }
    void SetBoardId(std::string boardId) { m_BoardId = std::move(boardId); }
    const std::string& WorldCode() const { return m_SaveGameMetaData.WorldCodeOverride; }
    void SetWorldCode(std::string code) { m_SaveGameMetaData.WorldCodeOverride = std::move(code); }
    std::vector<GamePlayer>& Players() { return m_Players; } ///< in seat order
    const std::vector<GamePlayer>& Players() const { return m_Players; }
    void SetPlayers(std::vector<GamePlayer> players) { m_Players = std::move(players); }
    int NumPlayers() const { return static_cast<int>(m_Players.size()); }
    const std::vector<std::int32_t>& PlayOrder() const { return m_PlayOrder; } ///< indexes of players
    void SetPlayOrder(std::vector<std::int32_t> order) { m_PlayOrder = std::move(order); }
    int CurrentPlayerOrderIndex() const { return m_CurrentPlayOrderIndex; } ///< -1 before play starts
    void SetCurrentPlayerOrderIndex(int index) { m_CurrentPlayOrderIndex = index; }
    int Rounds() const { return m_Rounds; }
    GameHistory& GetGameHistory() { return m_GameHistory; }
    const GameHistory& GetGameHistory() const { return m_GameHistory; }
    void SetGameHistory(GameHistory history) { m_GameHistory = std::move(history); }
    SaveGameMetaData& SaveGameMetadata() { return m_SaveGameMetaData; }
    const SaveGameMetaData& SaveGameMetadata() const { return m_SaveGameMetaData; }
    void OverwriteSaveGameMetaData(SaveGameMetaData metadata) { m_SaveGameMetaData = std::move(metadata); }
    const SimulationStats& GameSimulationStats() const { return m_SimulationStats; }

    GamePlayer* GetGamePlayerFromId(std::string_view id);
    const GamePlayer* GetGamePlayerFromId(std::string_view id) const;
    int GetGamePlayerIndexForId(std::string_view id) const; ///< -1 for nobody
    GamePlayer* GetGamePlayerFromIdx(int index);
    const GamePlayer* GetGamePlayerFromIdx(int index) const;
    std::vector<GamePlayer*> GetPlayersForIds(const std::vector<std::string>& ids);
    /// In the order of play, from the current player on.
    std::vector<std::string> GetAllGamePlayerIds() const;
    GamePlayer* GetCurrentPlayer();
    const GamePlayer* GetCurrentPlayer() const;
    int GetCurrentPlayerIndex() const; ///< negative before play starts
    int GetNextPlayerIndex() const;
    GamePlayer* GetFirstHuman();
    const GamePlayer* GetFirstHuman() const;
    int GetNumPlayersOfType(GamePlayer::EType type) const;
    int GetNumPlayersFinished() const; ///< those who have retired
    bool AllPlayersRetired() const;
    bool HasGameFinished() const;
    const GamePlayer* GetPlayerWithLuckyNumber(int luckyNumber) const;
    bool IsHouseOwned(std::string_view houseId) const;
    GamePlayer* FindOpponentWithMostMoney(std::string_view playerId);
    GamePlayer* GetPlayerWithHighestFinalScore(const GameContext& gc);
    int GetPlayerIndexHoldingToken(EAttribute attribute) const; ///< -1 for nobody
    const GamePlayer* GetPlayerHoldingToken(EAttribute attribute) const;
    std::vector<EAttribute> GetTokensForPlayer(std::string_view playerId) const;
    /// Each player's position, 0 for the first; equal scores share one. Marks all players finished.
    std::vector<int> CalculatePlayerPositions(const VRNDataStore& dataStore);

    void RegisterAction(std::shared_ptr<GameAction> action) {
        m_GameHistory.RegisterAction(std::move(action));
    }
    /// Takes the newest action out of the history again, where applying it failed.
    void UnregisterAction(const GameAction& action) { m_GameHistory.UnregisterAction(action); }
    /// Goes back to before the first action, and answers all there were. The players keep their identity.
    GameHistory StartOver();
    void ACTION_AdvanceCurrPlayer();
    /// Moves at most one attribute's token to a player who has more points than its holder.
    bool ACTION_ResolveAttributeToken();
    void ReportGameFinished();
    void EndGame() {}

    // What draws have added to content records. The records are shared by all games, so it stands here.

    /// The number offered with a job; 0 where the job was never offered.
    int GetLuckyNumber(const Job& job) const;
    void ACTION_SetLuckyNumber(const Job& job, int luckyNumber);
    /// A house's sale prices in the order of its envelopes; empty where nobody bought it.
    const std::vector<std::int32_t>& GetShuffledSalePrices(const House& house) const;
    void ACTION_SetShuffledSalePrices(const House& house, std::vector<std::int32_t> prices);

private:
    std::string m_GameType = "NONE";
    std::string m_GameFlavour = "NONE";
    std::vector<GamePlayer> m_Players;
    std::string m_BoardId;
    std::vector<std::int32_t> m_PlayOrder;
    GameHistory m_GameHistory;
    std::string m_WorldCode; ///< stands in saved games, and is never used
    SaveGameMetaData m_SaveGameMetaData;
    SimulationStats m_SimulationStats;
    std::array<std::int32_t, NUM_ATTRIBUTES> m_TokenHolders{-1, -1, -1};
    std::int32_t m_Rounds = 1;
    std::int32_t m_CurrentPlayOrderIndex = -1;
    Engine::OrderedMap<std::string, std::int32_t> m_LuckyNumbers;                    ///< by job id
    Engine::OrderedMap<std::string, std::vector<std::int32_t>> m_ShuffledSalePrices; ///< by house id
};

}
