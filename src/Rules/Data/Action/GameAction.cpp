/*
 * Provides what the game actions share: numbering, running consequences, access to player and
 * rewards, and progress of accomplishments. A derived Do first adds its consequences and then
 * calls GameAction::Do, which gives the action its id and executes them in order. The id doubles
 * as the mark of an executed action: once it is set, AddConsequence refuses additions and a second
 * triggered run throws. Without triggerConsequences the stored consequences run again under the
 * ids they have.
 */
#include "Rules/Data/Action/GameAction.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/FieldRules.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Accomplishment.h"
#include "Rules/Data/RegisterAccomplishmentProgress.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/GameLogic.h"
#include "TVK/Analytics/AnalyticsEvent.h"
#include "TVK/Debugging/M.h"
#include <stdexcept>

namespace VRN2 {

using TVK::M;

void GameAction::Describe(Engine::TypeBuilder<GameAction>& type) {
    type.Namespace("VRN2.Data.Action");
    type.WrittenField("tid", &GameAction::tid);
    // An action may stand without a player, but GetPlayer then throws, so such an action must not
    // call it.
    type.WrittenField("pid", &GameAction::pid, VRN2::PlayerId(ENone::Allowed));
    type.WrittenField("aid", &GameAction::aid);
    type.WrittenField("m_Consequences", &GameAction::m_Consequences);
}

void InterruptibleAction::Describe(Engine::TypeBuilder<InterruptibleAction>& type) {
    type.Namespace("VRN2.Data.Action").Base<GameAction>();
    type.WrittenField("m_DelayedConsequences", &InterruptibleAction::m_DelayedConsequences);
}

namespace {

// Goes by the dynamic type, so a derived action needs a description of its own; that of its base
// is not used instead.
const Engine::TypeInfo& ClassOf(const GameAction& action) {
    const Engine::TypeInfo* type = Engine::Types::Find(typeid(action));
    if (!type)
        throw std::logic_error(std::string("A game action was never described: ") + typeid(action).name());
    return *type;
}

}

std::string GameAction::ToString() const {
    return ClassOf(*this).FullName();
}

std::unique_ptr<TVK::AnalyticsEvent> GameAction::CreateAnalyticsEvent(GameContext&) {
    return nullptr;
}

std::unique_ptr<TVK::AnalyticsEvent> GameAction::Event(
    const std::string& name, const std::string& parameter, const std::string& value) {
    auto event = std::make_unique<TVK::AnalyticsEvent>(name);
    event->AddParameter(parameter, value);
    return event;
}

void GameAction::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        // A triggered run is allowed once. A second one would apply the same consequences again
        // under a new id.
        if (aid != DEFAULT_ACTION_ID) {
            throw std::logic_error(
                Engine::Format("Action #{0}: action was already executed. Executing an action "
                               "multiple times can lead to serious consequences, you shouldn't "
                               "be doing that.",
                    aid));
        }
        // Comes before the loop, so that AddConsequence already refuses: a push_back while the
        // vector is being walked could invalidate its iterators.
        SetUniqueId(gc.GetGameData().GetGameHistory().GenerateUniqueId());
    }
    // Asking first saves building the text when the channel is off.
    if (M::Prints("Action")) M::LogF("Action", "#{0}\n{1}", aid, ToString());
    for (const auto& consequence : m_Consequences) {
        gc.GetGameLogic().ExecuteConsequence(gc, *consequence, triggerConsequences);
    }
}

void GameAction::AddConsequence(std::shared_ptr<GameAction> action) {
    // Too late to add anything: the consequence is logged and dropped, and the caller is not told.
    if (aid != DEFAULT_ACTION_ID) {
        M::LogError("GameAction", "Attempting to add consequence when triggerConsequences == false");
        return;
    }
    m_Consequences.push_back(std::move(action));
}

// Adds copies and leaves the waiting actions themselves unexecuted. Only described fields are
// carried over, so a pointer that Do looks up starts out empty in the copy.
void GameAction::AddCopiesOf(const ActionList& waiting) {
    for (const auto& action : waiting) {
        const Engine::TypeInfo& type = ClassOf(*action);
        const std::shared_ptr<void> copy = type.MakeShared();
        // Gives the address of the whole object, which the fields of the dynamic type are counted
        // from; a pointer to the base part might differ.
        const void* original = dynamic_cast<const void*>(action.get());
        for (const Engine::FieldInfo& field : type.Fields()) {
            field.Type().Copy(field.In(original), field.In(copy.get()), nullptr);
        }
        auto* base = static_cast<GameAction*>(type.CastTo(Engine::TypeOf<GameAction>(), copy.get()));
        // Shares ownership with copy but points at its GameAction part, so the whole object is
        // destroyed as the type it was made as.
        AddConsequence(std::shared_ptr<GameAction>(copy, base));
    }
}

// The way out when a move cannot go on: it logs why and adds the end of the turn. Like other
// consequences, it must be added before GameAction::Do.
void GameAction::EndTurnBecause(std::string_view reason) {
    M::LogWarningF("GameAction", "{0}: the turn of player {1} ends, because {2}", tid, pid, reason);
    Then<ActionEndTurn>(pid);
}

GamePlayer& GameAction::GetPlayer(GameContext& gc) const {
    GamePlayer* player = gc.GetGameData().GetGamePlayerFromId(pid);
    if (!player) throw std::logic_error("Action " + tid + " needs a player, and there is no \"" + pid + "\"");
    return *player;
}

Reward GameAction::GetReward(
    GameContext& gc, std::string_view category, std::string_view variant, int spinResult) {
    // The number of players is part of the lookup, so the same category and variant can pay
    // differently in another game.
    return gc.GetDataStore().GetReward(category, variant, gc.GetGameData().NumPlayers(), spinResult);
}

void GameAction::IncrementAccomplishmentProgress(
    GameContext& gc, IRegisterAccomplishmentProgress& handler, EAccomplishmentType type, int progress) {
    IncrementAccomplishmentProgress(gc, handler, GetPlayer(gc), type, progress);
}

void GameAction::IncrementAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler,
    GamePlayer& player, EAccomplishmentType type, int progress) {
    const std::string& world = gc.GetGameData().WorldCode();
    if (handler.PlayFeedback()) {
        const Accomplishment* accomplishment = gc.GetDataStore().GetAccomplishmentByType(type);
        // Read before RegisterProgress, or the new progress would count twice. From 4 with a
        // progress of 2, the levels for 4 and 6 are compared, and one entry is added if the second
        // is higher, even if several levels were passed.
        const int before = handler.GetProgress(&player, type, world);
        const int after = before + progress;
        if (accomplishment &&
            accomplishment->GetLevelForValue(after) > accomplishment->GetLevelForValue(before)) {
            m_GainedAccomplishments.push_back({accomplishment, after});
        }
    }
    // Progress is registered in either case; PlayFeedback only decides whether a gained level is
    // noted for display.
    handler.RegisterProgress(&player, type, progress, world);
}

void GameAction::IncrementAccomplishmentProgressForAttributePoints(
    GameContext& gc, IRegisterAccomplishmentProgress& handler, const AttributePoints& points) {
    using enum EAccomplishmentType;
    // Indexed like AttributePoints, which the card actions fill by the value of EAttribute, so
    // both orders have to agree.
    constexpr EAccomplishmentType types[NUM_ATTRIBUTES] = {CollectHappiness, CollectKnowledge, CollectWealth};
    for (std::size_t i = 0; i < points.size(); ++i) {
        // Losses and zeros are skipped: points of 2, 0, -1 register a progress of 2 for happiness
        // and nothing else.
        if (points[i] > 0) IncrementAccomplishmentProgress(gc, handler, types[i], points[i]);
    }
}

}
