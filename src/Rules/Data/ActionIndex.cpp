/*
 * Turns the history's tree of actions into a flat list of places and answers searches by id and
 * type from it. Update must run after the history changes and before a search, because the queries
 * read only what it stored. They combine two sources: the maps for settled places, and a scan of
 * the few places behind m_SettledPlaces.
 */
#include "Rules/Data/ActionIndex.h"
#include <algorithm>

namespace VRN2 {

void ActionIndex::Update(const std::vector<std::shared_ptr<GameAction>>& actions) {
    // Drops the places of the action that was newest last time, so walking it again does not list
    // them twice.
    m_Places.resize(static_cast<std::size_t>(m_SettledPlaces));
    const int count = static_cast<int>(actions.size());
    for (int top = m_SettledActions; top < count; ++top) {
        Walk(*actions[static_cast<std::size_t>(top)], -1, top);
        // Leaving before the counters move keeps this action out of the maps, and the next call
        // starts with it again.
        if (top == count - 1) break; // may still grow

        for (int place = m_SettledPlaces; place < Count(); ++place) {
            const GameAction& action = *(*this)[place].action;
            // emplace keeps an existing entry, so first stays and only last moves: an id at places
            // 3 and 8 ends as {3, 8}.
            const auto [found, isNew] = m_ById.emplace(action.ActionId(), Ends{place, place});
            if (!isNew) found->second.last = place;
            auto type = m_ByType.find(std::string_view(action.Type()));
            if (type == m_ByType.end()) type = m_ByType.emplace(action.Type(), std::vector<int>()).first;
            type->second.push_back(place);
        }
        m_SettledPlaces = Count();
        m_SettledActions = top + 1;
    }
}

void ActionIndex::Walk(GameAction& action, int parent, int top) {
    const int place = Count();
    // Stored before its consequences, so a parent's place is always lower than those of its
    // children.
    m_Places.push_back({&action, parent, top});
    for (const auto& consequence : action.Consequences())
        Walk(*consequence, place, top);
}

int ActionIndex::FirstWithId(int actionId) const {
    // Settled places precede the others, so a hit in the map is the earliest one.
    if (const auto found = m_ById.find(actionId); found != m_ById.end()) return found->second.first;
    for (int place = m_SettledPlaces; place < Count(); ++place) {
        if ((*this)[place].action->ActionId() == actionId) return place;
    }
    return -1;
}

int ActionIndex::LastWithId(int actionId) const {
    // The reverse of FirstWithId: the unsettled tail holds the highest places and must be searched
    // first.
    for (int place = Count() - 1; place >= m_SettledPlaces; --place) {
        if ((*this)[place].action->ActionId() == actionId) return place;
    }
    const auto found = m_ById.find(actionId);
    return found != m_ById.end() ? found->second.last : -1;
}

int ActionIndex::LastOfType(std::string_view typeId, int before) const {
    for (int place = before - 1; place >= m_SettledPlaces; --place) {
        if ((*this)[place].action->Type() == typeId) return place;
    }
    const auto type = m_ByType.find(typeId);
    if (type == m_ByType.end()) return -1;
    const std::vector<int>& places = type->second;
    // Finds the first place not below the limit; the one before it is the answer. With places 2,
    // 5, 9 and a limit of 9, that is 5.
    const auto next = std::lower_bound(places.begin(), places.end(), before);
    return next != places.begin() ? *std::prev(next) : -1;
}

std::vector<int> ActionIndex::AllOfType(std::string_view typeId, int from) const {
    std::vector<int> result;
    if (const auto type = m_ByType.find(typeId); type != m_ByType.end()) {
        result.assign(std::lower_bound(type->second.begin(), type->second.end(), from), type->second.end());
    }
    for (int place = std::max(m_SettledPlaces, from); place < Count(); ++place) {
        if ((*this)[place].action->Type() == typeId) result.push_back(place);
    }
    return result;
}

bool ActionIndex::IsBelow(int place, int actionId) const {
    // Climbs from the action itself through its causes until the parent is -1; a negative place
    // answers false at once.
    for (; place >= 0; place = (*this)[place].parent) {
        if ((*this)[place].action->ActionId() == actionId) return true;
    }
    return false;
}

}
