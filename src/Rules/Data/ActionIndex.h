#pragma once
#include "Rules/Data/Action/GameAction.h"
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace VRN2 {

/// All actions of a history, follow-on actions included, numbered in the order in which they were applied.
/// Finds them by id and by type without walking through the game.
///
/// The newest top-level action may still be growing, so it is walked anew for each search; once the next one
/// follows, it is settled and never changes.
class ActionIndex {
public:
    struct Place {
        GameAction* action;
        int parent; ///< place of the action that caused this one; -1 for a top-level action
        int top;    ///< position of its top-level action in the history
    };

    /// Brings the index up to date with the history's list; all but its newest action are settled.
    void Update(const std::vector<std::shared_ptr<GameAction>>& actions);

    int Count() const { return static_cast<int>(m_Places.size()); }
    const Place& operator[](int place) const { return m_Places[static_cast<std::size_t>(place)]; }

    int FirstWithId(int actionId) const; ///< -1 for none, as with all that follow
    int LastWithId(int actionId) const;
    int LastOfType(std::string_view typeId) const { return LastOfType(typeId, Count()); }
    int LastOfType(std::string_view typeId, int before) const;
    /// The places of all actions of a type, in order.
    std::vector<int> AllOfType(std::string_view typeId, int from = 0) const;
    /// Whether the action or one that led to it has this id.
    bool IsBelow(int place, int actionId) const;

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    struct Ends {
        int first, last;
    };

    void Walk(GameAction& action, int parent, int top);

    std::vector<Place> m_Places;
    int m_SettledActions = 0; ///< top-level actions
    int m_SettledPlaces = 0;
    std::unordered_map<int, Ends> m_ById; ///< settled places only, like the next
    std::unordered_map<std::string, std::vector<int>, Hash, std::equal_to<>> m_ByType;
};

}
