#pragma once
#include "Rules/Data/ActionIndex.h"
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace VRN2 {

/// Every action that was applied to a game, oldest first, and the answers to the searches into the past.
///
/// Only top-level actions stand in the list; each holds the follow-on actions that it caused. The searches
/// cover those too. Forward, an action comes before its follow-on actions; backward is exactly the other way
/// round.
class GameHistory {
public:
    enum class EActionFilterReturnCode { NONE = 0, FOUND = 1, NOT_FOUND = -1 };

    class IActionFilter {
    public:
        virtual ~IActionFilter() = default;
        virtual EActionFilterReturnCode Check(GameAction& action) = 0;
    };

    using TypeIds = std::initializer_list<std::string_view>;

    const std::vector<std::shared_ptr<GameAction>>& Actions() const { return m_Actions; }

    void RegisterAction(std::shared_ptr<GameAction> action);
    /// Takes the newest action out again, where applying it failed. Older ones stay.
    void UnregisterAction(const GameAction& action);

    /// A new id for an action: never 0, and none that the history knows.
    int GenerateUniqueId() const;

    GameAction* FindAction(int uniqueActionId) const;
    /// The newest action of this type or of the type `since`, whichever comes last: look at what you get.
    GameAction* FindAction(std::string_view typeId, std::string_view since = {}) const;
    /// The newest action for which the filter answers FOUND; NOT_FOUND ends the search.
    GameAction* FindAction(IActionFilter& filter) const;
    /// The newest action of this class, unless one of the type `since` came after it.
    template <class T>
    T* FindLast(std::string_view since = {}) const {
        return dynamic_cast<T*>(FindAction(T::TYPE_ID, since));
    }

    /// The newest action of one of the types or of the type `since`, whichever comes last.
    GameAction* FindLastActionOf(std::string_view since, TypeIds typeIds) const;
    /// The same, with the position in `Actions` of the one that it belongs to; -1 where there is none.
    GameAction* FindLastActionOf(std::string_view since, int& actionIndex, TypeIds typeIds) const;
    GameAction* FindLastActionBeforeAction(int beforeActionId, std::string_view searchActionTypeId) const;

    /// In forward order, without the action of that id and its follow-on actions.
    std::vector<GameAction*> FindAllActionsOfType(std::string_view type, int untilActionId = -1) const;
    /// A player's actions of a type, newest first, back to the newest action of the type `since`.
    std::vector<GameAction*> SearchActionsForPlayer(
        std::string_view playerId, std::string_view actionTypeId, std::string_view since) const;
    /// From the newest action of this type to the end, in forward order; everything where there is none.
    std::vector<GameAction*> GetActionsSince(std::string_view typeId) const;
    /// From the action with this id (else from the first) up to the next one of the `until` types, which is
    /// left out.
    std::vector<GameAction*> GetActionsSince(int actionId, TypeIds until) const;

    /// From the last top-level action of exactly this class on: each with its direct follow-on actions.
    template <class T>
    std::vector<GameAction*> FlattenFromTypeOnwards() const {
        return FlattenFromTypeOnwards(typeid(T));
    }

    /// The text of an action is made once, when the game is first saved with it. Whoever changes a member of
    /// an applied action says so here.
    void ActionChanged(const GameAction& action);
    /// The actions as they stand in a saved game, with commas between them.
    const std::string& SavedText() const;

private:
    std::vector<GameAction*> FlattenFromTypeOnwards(const std::type_info& type) const;
    const ActionIndex& Index() const;
    int FindLast(std::string_view since, TypeIds typeIds) const;
    void ForgetTextFrom(std::size_t actionIndex);

    std::vector<std::shared_ptr<GameAction>> m_Actions;
    mutable ActionIndex m_Index;
    mutable std::string m_SavedText;
    mutable std::vector<std::size_t> m_SavedTextEnds; ///< where each action's text ends
};

}

/// Written as an object with the member "m_Actions".
template <>
struct Engine::CustomValue<VRN2::GameHistory> {
    struct Type final : ValueType {
        Type() : ValueType(Kind::Special) {}
        std::string Name() const override { return "history"; }
        void Write(JsonWriter& json, const void* value) const override;
        void Read(JsonReader& json, void* value) const override;
        void Copy(const void* from, void* to, const ReferenceMap* references) const override;
    };
};
