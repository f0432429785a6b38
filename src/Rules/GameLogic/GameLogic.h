#pragma once
#include "Rules/Data/Action/GameAction.h"
#include "Rules/GameLogic/PlayerLogic.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace VRN2 {

/// The turn engine of one running game. Every change of the game passes through GameActionReceived: it is
/// written down, applied, counted, saved, presented, and sent to the other devices of an online game. Once a
/// frame the engine lets the players' turn states act.
class GameLogic {
public:
    using PlayerLogics = std::vector<std::shared_ptr<PlayerLogic>>;

    virtual ~GameLogic() = default;

    /// The logic of a player of this kind. One person's progress is kept on the device: the first one's.
    static std::shared_ptr<PlayerLogic> MakePlayerLogic(EPlayerType type, bool keepsProgress);

    virtual void StartGame(GameContext& gameContext);
    /// `replicate` is true on the device that decides the action: there it draws what is random and adds its
    /// follow-on actions. False repeats an action that was decided elsewhere. An action that fails leaves the
    /// game as it was.
    virtual EActionErrorCode GameActionReceived(
        GameContext& gameContext, std::shared_ptr<GameAction> action, bool replicate);
    virtual void Update(GameContext& gameContext); ///< one frame
    virtual void EndGame(GameContext& gameContext);
    virtual EActionErrorCode ExecuteConsequence(
        GameContext& gameContext, GameAction& consequence, bool triggerConsequences);

    /// One for each player, in the order of the game's players.
    const PlayerLogics& PlayersLogic() const { return m_PlayerLogic; }
    virtual void SetPlayerLogic(GameContext& gameContext, PlayerLogics playerLogic);
    /// The new logic goes on with the state that the player is in.
    virtual void SetPlayerLogic(
        GameContext& gameContext, int playerIndex, std::shared_ptr<PlayerLogic> playerLogic);
    virtual void SetPlayerLogic(
        GameContext& gameContext, std::string_view playerId, EPlayerType newPlayerType);
    virtual PlayerLogic* GetPlayerLogicForId(GameContext& gameContext, std::string_view playerId);
    virtual PlayerLogic* GetPlayerLogicForIndex(int playerIndex) const; ///< none for no player
    std::vector<int> GetActiveHumanPlayers() const;
    bool IsPlayerHumanLogicType(int index) const;
    /// Whether the player is presented as a person; also one whom the computer stands in for.
    bool IsPlayerHumanVisualType(int index) const;

    /// While false, nothing is sent to the room or taken from it.
    void SetSendAndReceivePackets(bool enabled) { m_SendAndReceivePackets = enabled; }

private:
    bool Apply(GameContext& gameContext, const std::shared_ptr<GameAction>& action, bool replicate);
    void Count(GameContext& gameContext, GameAction& action);
    void Send(GameContext& gameContext, const std::shared_ptr<GameAction>& action);
    void UpdatePlayers(GameContext& gameContext);
    void EndBlockedTurn(GameContext& gameContext);
    void ReceiveActions(GameContext& gameContext);

    PlayerLogics m_PlayerLogic;
    bool m_SendAndReceivePackets = true;
    int m_Failures = 0; ///< since the last action that went well
};

}
