#pragma once
#include "Engine/Core/Types.h"
#include "Rules/Data/PlayerTypes.h"
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace TVK {
class AnalyticsEvent;
}

namespace VRN2 {

class Accomplishment;
class GameAction;
class GameContext;
class GamePlayer;
class IRegisterAccomplishmentProgress;
struct Reward;

enum class EActionErrorCode {
    None,
    MustBePlayersTurnRule,
    GameHasNotEndedRule,
    PlayerHasFinishedRule,
    Failed
};

/// An accomplishment level that was reached through an action on this device.
struct SGainedAccomplishment {
    const Accomplishment* accomplishment = nullptr;
    int value = 0;
};

using ActionList = std::vector<std::shared_ptr<GameAction>>;

/// The base of every change to a game: a record of who did what, with the follow-on actions that it caused.
///
/// The device that decides an action applies it with `triggerConsequences`: it draws what is random, keeps it
/// in its members and adds its follow-on actions. Every other device, and every replay, applies the same
/// record without: it repeats the changes from the members and draws nothing. After that an action never
/// changes.
class GameAction : public std::enable_shared_from_this<GameAction> {
public:
    static constexpr const char* TYPE_ID = "NA";
    static constexpr int DEFAULT_ACTION_ID = 0;

    GameAction() = default;
    GameAction(std::string tid, std::string pid) : tid(std::move(tid)), pid(std::move(pid)) {}
    virtual ~GameAction() = default;

    /// Each kind describes its fields, and with them what other devices may send in them: see FieldRules.h.
    static void Describe(Engine::TypeBuilder<GameAction>& type);

    const std::string& Type() const { return tid; }
    const std::string& PlayerId() const { return pid; }
    int ActionId() const { return aid; }
    const ActionList& Consequences() const { return m_Consequences; }
    const std::vector<SGainedAccomplishment>& GainedAccomplishments() const {
        return m_GainedAccomplishments;
    }

    virtual std::string ToString() const;
    virtual void SetUniqueId(int uniqueId) { aid = uniqueId; }

    /// Every kind makes its own changes and adds its follow-on actions first, and calls this base last.
    virtual void Do(GameContext& gc, bool triggerConsequences);
    virtual EActionErrorCode CanDo(GameContext& gc) { return EActionErrorCode::None; }
    virtual void RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler) {}
    /// None for most kinds.
    virtual std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc);

    /// Only before the action has its id; later it is refused and logged.
    void AddConsequence(std::shared_ptr<GameAction> action);

protected:
    /// Adds a new action as the next follow-on.
    template <class T, class... Arguments>
    void Then(Arguments&&... arguments) {
        AddConsequence(std::make_shared<T>(std::forward<Arguments>(arguments)...));
    }
    /// A new action that has to wait until another one has run.
    template <class T, class... Arguments>
    static ActionList Later(Arguments&&... arguments) {
        return {std::make_shared<T>(std::forward<Arguments>(arguments)...)};
    }
    /// Adds copies of actions that had to wait, so that those stay as they were written down.
    void AddCopiesOf(const ActionList& waiting);
    /// Where the content or the game leaves nothing else to do.
    void EndTurnBecause(std::string_view reason);

    /// The action's own player. An unknown one is an error.
    GamePlayer& GetPlayer(GameContext& gc) const;
    static Reward GetReward(
        GameContext& gc, std::string_view category, std::string_view variant, int spinResult = 0);
    static std::unique_ptr<TVK::AnalyticsEvent> Event(
        const std::string& name, const std::string& parameter, const std::string& value);

    void IncrementAccomplishmentProgress(
        GameContext& gc, IRegisterAccomplishmentProgress& handler, EAccomplishmentType type, int progress);
    void IncrementAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler,
        GamePlayer& player, EAccomplishmentType type, int progress);
    void IncrementAccomplishmentProgressForAttributePoints(
        GameContext& gc, IRegisterAccomplishmentProgress& handler, const AttributePoints& points);

    std::string tid = TYPE_ID;
    std::string pid;
    std::int32_t aid = DEFAULT_ACTION_ID;
    ActionList m_Consequences;
    std::vector<SGainedAccomplishment> m_GainedAccomplishments;
};

/// An action that a debt or a token to collect can interrupt. What was to follow then waits in its list,
/// until the action that clears the way takes it from there.
class InterruptibleAction : public GameAction {
public:
    static void Describe(Engine::TypeBuilder<InterruptibleAction>& type);

    const ActionList& DelayedConsequences() const { return m_DelayedConsequences; }

protected:
    InterruptibleAction() = default;
    InterruptibleAction(std::string tid, std::string pid, ActionList delayedConsequences)
        : GameAction(std::move(tid), std::move(pid)), m_DelayedConsequences(std::move(delayedConsequences)) {}

    ActionList m_DelayedConsequences;
};

}
