/*
 * Turns a spun number into a move along the board and then into the next thing the player has to
 * do. The spin first settles the lucky number bonus and then adds the move. The move walks tile by
 * tile, notes the paydays it passes, updates the player's location and adds the salaries before
 * the task of the tile it ended on. Path, paydays and landed tile are worked out by Do, and the
 * progress and analytics methods read them afterwards.
 */
#include "Rules/Data/Action/MoveActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/CardActions.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Analytics/AnalyticsEvent.h"
#include "TVK/Debugging/M.h"
#include <stdexcept>

namespace VRN2 {

using Engine::Format;
using TVK::M;

// Names its namespace and base directly, since this class is only the base of concrete spins and
// has no TYPE_ID of its own.
void ActionSpin::Describe(Engine::TypeBuilder<ActionSpin>& type) {
    type.Namespace("VRN2.Data.Action").Base<GameAction>();
    type.WrittenField("m_SpinResult", &ActionSpin::m_SpinResult, SpinNumber());
}

std::string ActionSpin::ToString() const {
    return Format("Player {0} spin: {1}", pid, m_SpinResult);
}

void ActionSpinToMove::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        const GamePlayer* lucky = gc.GetGameData().GetPlayerWithLuckyNumber(m_SpinResult);
        const Job* job = lucky ? gc.GetDataStore().GetThemeableAssetMetadata<Job>(lucky->JobId()) : nullptr;
        // A job can only be found if somebody holds the number, so lucky is not null here. Without
        // a holder or job data no bonus is due and the move follows directly.
        if (job && lucky->PlayerId() != pid) {
            // The spinner moves only after the payment.
            Then<ActionPayPlayer>(pid, lucky->PlayerId(), job->LuckyNumberBonus, 0,
                ActionPayPlayer::EReason::LuckyNumber, Later<ActionMove>(pid, m_SpinResult), false);
        } else {
            // The spinner hit his own lucky number: the bank pays, and as no debt can hold up the
            // turn, the move is added right after.
            if (job) {
                Then<ActionCollectBank>(
                    pid, job->LuckyNumberBonus, ActionCollectBank::EReason::LuckyNumber, true);
            }
            Then<ActionMove>(pid, m_SpinResult);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

// The path, the paydays and the landed tile are left out, as Do finds them again from the board
// and the number of steps.
void ActionMove::Describe(Engine::TypeBuilder<ActionMove>& type) {
    DescribeAction(type);
    type.WrittenField("m_NumAttempt", &ActionMove::m_NumAttempt, SpinNumber());
    type.WrittenField("m_StartLocation", &ActionMove::m_StartLocation);
    type.WrittenField("m_EndLocation", &ActionMove::m_EndLocation);
}

std::string ActionMove::ToString() const {
    return Format("Player {0} moved from tile {1} to tile {2}", pid, m_StartLocation.ToString(),
        m_EndLocation.ToString());
}

void ActionMove::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    player.SetIdle();
    player.ReportSpinResult(m_NumAttempt);

    const Board* board = gc.GetDataStore().GetBoard(gc.GetGameData().BoardId());
    if (!board) throw std::logic_error("There is no board to move on");
    // A copy, because the player's location is overwritten below while the start is still needed.
    const Location start = player.CurrentBoardLocation();
    Walk(*board, start);
    // Walk puts the start into the path first, so there is a last element even if no step
    // succeeds.
    const Location end = m_Path.back();
    player.SetNextBoardLocation(end);
    player.SetCurrentBoardLocation(end);
    const Tile* tile = board->GetTile(end);
    m_TileLanded = tile ? tile->GetTileType() : Tile::EType::NOT_ATTRIBUTED;
    M::LogF("ActionMove", "Handle tile landing, type: {0}", Engine::EnumName(m_TileLanded));
    player.ReportTileLanding(m_TileLanded);

    if (triggerConsequences) {
        m_StartLocation = start;
        m_EndLocation = end;
        // The salary is looked up once and paid for each payday: passing two adds two collections
        // of the same amount. They are added before the task of the tile, which may itself cost
        // money or end the turn.
        const int salary = m_PayDays.empty() ? 0 : player.GetSalary(gc);
        for (std::size_t i = 0; i < m_PayDays.size(); ++i) {
            Then<ActionCollectBank>(pid, salary, ActionCollectBank::EReason::Payday, false);
        }
        HandleTileLanding(player);
    }
    GameAction::Do(gc, triggerConsequences);
}

// The start tile is entered into the path but its type is not checked, so a player standing on a
// stop can leave it. Both lists are reset first, which lets a repeated Do begin afresh.
void ActionMove::Walk(const Board& board, const Location& start) {
    m_Path = {start};
    m_PayDays.clear();
    Location at = start;
    for (int left = m_NumAttempt; left > 0; --left) {
        const Section* section = board.GetSection(at.sectionIndex());
        const int count = section ? static_cast<int>(section->tiles.size()) : 0;
        ++at.tile;
        // The last tile before a single successor is the same place as the successor's first.
        if (section && at.tile >= count - 1 && section->connected.size() == 1) {
            // In a section of 5 tiles with one successor, a step from tile 3 reaches 4, the last
            // index, and so becomes tile 0 of the successor. With two successors, tile 4 is a real
            // place, and only a step beyond it gets to the branch below.
            at = Location(section->connected.front(), 0);
        } else if (at.tile >= count) {
            // An unknown section has a count of 0 and ends up here too. The failed step is not in
            // the path, so the move ends on the last place reached.
            M::LogErrorF("ActionMove", "The track ends without a stop after {0}", m_Path.back().ToString());
            return;
        }
        m_Path.push_back(at);

        const Tile* tile = board.GetTile(at);
        const Tile::EType type = tile ? tile->GetTileType() : Tile::EType::NOT_ATTRIBUTED;
        // These tiles end the move even with steps left: a 6 that meets a fork on the third step
        // moves 3.
        if (type == Tile::EType::STOP || type == Tile::EType::FORK || type == Tile::EType::END) return;
        // The index counts the start as 0, so a payday on the second step is stored as 2. One on
        // the final step counts as well.
        if (type == Tile::EType::PAYDAY) m_PayDays.push_back(static_cast<int>(m_Path.size()) - 1);
    }
}

// Null means the tile asks for nothing, and HandleTileLanding then ends the turn. That covers a
// payday tile, already paid during the walk, and taxes for a player without a job.
std::shared_ptr<GameAction> ActionMove::TaskFor(Tile::EType tile, const GamePlayer& player) {
    const std::string& pid = player.PlayerId();
    const auto state = [&](EState state) { return std::make_shared<ActionSetPlayerState>(pid, state); };
    switch (tile) {
    case Tile::EType::ACTION:
        return std::make_shared<ActionDetermineActionCardChoices>(pid);
    case Tile::EType::JOB:
        return state(EState::PickJobOrRaiseState);
    case Tile::EType::HOUSE:
        return state(EState::PickHouseActionState);
    case Tile::EType::FAMILY:
        return state(EState::PickFamilyMemberState);
    case Tile::EType::BONUS_MONEY:
        return state(EState::CollectTileBonusState);
    case Tile::EType::TAXES:
        return player.HasJob() ? state(EState::CollectTaxesState) : nullptr;
    default:
        return nullptr;
    }
}

// Needs the player's location to be updated already, because the section tells a marriage stop
// from a college one. Each path adds one follow-up, so the turn does not stall.
void ActionMove::HandleTileLanding(const GamePlayer& player) {
    const ESection section = player.CurrentBoardLocation().section;
    if (m_TileLanded == Tile::EType::FORK) return Then<ActionDetermineForkChoices>(pid);
    if (m_TileLanded == Tile::EType::END) return Then<ActionDetermineRetirementBonus>(pid);
    if (m_TileLanded == Tile::EType::FATE_SPIN) return Then<ActionSetPlayerState>(pid, EState::FateSpinState);
    if (m_TileLanded == Tile::EType::STOP && section == ESection::Marriage) {
        return Then<ActionSetPlayerState>(pid, EState::PickSpouseState);
    }
    if (m_TileLanded == Tile::EType::STOP && section == ESection::College) {
        return Then<ActionGraduate>(pid, ActionGraduate::EReason::BoardSpace);
    }
    // After the log entry this goes on to TaskFor, which has no task for a stop, and so the turn
    // ends.
    if (m_TileLanded == Tile::EType::STOP) {
        M::LogErrorF("ActionMove", "Encountered an invalid Stop tile at {0}", m_EndLocation.ToString());
    }
    if (auto task = TaskFor(m_TileLanded, player)) return AddConsequence(std::move(task));
    Then<ActionEndTurn>(pid);
}

// Needs Do to have filled the path. The start does not count as travelled: 5 entries make 4
// spaces, even if the spin was higher.
void ActionMove::RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler) {
    const int travelled = static_cast<int>(m_Path.size()) - 1;
    IncrementAccomplishmentProgress(gc, handler, EAccomplishmentType::TravelSpaces, travelled);
}

std::unique_ptr<TVK::AnalyticsEvent> ActionMove::CreateAnalyticsEvent(GameContext&) {
    return Event("LandedOnTile", "Tile", Engine::EnumName(m_TileLanded));
}

}
