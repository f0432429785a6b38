#pragma once
#include "Rules/Data/Action/ActionId.h"
#include "Rules/Data/Action/DescribeAction.h"
#include "Rules/Data/Board/Board.h"

// A turn on the board: a spin, and the move that follows.

namespace VRN2 {

/// The base of everything that the spinner decides.
class ActionSpin : public GameAction {
public:
    static void Describe(Engine::TypeBuilder<ActionSpin>& type);

    int SpinResult() const { return m_SpinResult; } ///< 1 to 10

    std::string ToString() const override;

protected:
    ActionSpin() = default;
    ActionSpin(std::string tid, std::string pid, int spinResult)
        : GameAction(std::move(tid), std::move(pid)), m_SpinResult(spinResult) {}

    std::int32_t m_SpinResult = 0;
};

/// Moves the player, after whoever holds the spun number as lucky number has got the bonus for it.
class ActionSpinToMove : public ActionSpin {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_SPIN_TO_MOVE;

    ActionSpinToMove() = default;
    ActionSpinToMove(std::string pid, int spinResult) : ActionSpin(TYPE_ID, std::move(pid), spinResult) {}
    static void Describe(Engine::TypeBuilder<ActionSpinToMove>& type) { DescribeAction<ActionSpin>(type); }

    void Do(GameContext& gc, bool triggerConsequences) override;
};

/// Drives along the track, collects the paydays on the way, and asks for what the tile at the end wants.
class ActionMove : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_MOVE;

    ActionMove() = default;
    ActionMove(std::string pid, int numTilesToAttemptToMove)
        : GameAction(TYPE_ID, std::move(pid)), m_NumAttempt(numTilesToAttemptToMove) {}
    static void Describe(Engine::TypeBuilder<ActionMove>& type);

    int NumAttempt() const { return m_NumAttempt; }
    const Location& StartLocation() const { return m_StartLocation; }
    const Location& EndLocation() const { return m_EndLocation; }
    Tile::EType TileLanded() const { return m_TileLanded; }
    /// Where the move began, then every place that it entered.
    const std::vector<Location>& Path() const { return m_Path; }
    /// The positions in the path where there was a payday.
    const std::vector<int>& PayDays() const { return m_PayDays; }

    /// What a player does first on a tile of this type; none where nothing is to be done.
    static std::shared_ptr<GameAction> TaskFor(Tile::EType tile, const GamePlayer& player);

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    void RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    void Walk(const Board& board, const Location& start);
    void HandleTileLanding(const GamePlayer& player);

    std::int32_t m_NumAttempt = 0;
    Location m_StartLocation = Location::UNDEFINED;
    Location m_EndLocation = Location::UNDEFINED;
    Tile::EType m_TileLanded = Tile::EType::START;
    std::vector<Location> m_Path;
    std::vector<int> m_PayDays;
};

}
