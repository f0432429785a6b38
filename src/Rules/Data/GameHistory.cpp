/*
 * Keeps the actions of a game in order, searches them, and writes them to and reads them from
 * JSON. Most searches go through Index(), which first brings m_Index up to date with m_Actions and
 * then works with places in that index; a negative place means that nothing was found. Beside the
 * list stands the text of the saved game, which SavedText extends by the actions added since the
 * last call. Whatever changes or removes an action must therefore also cut that text, through
 * ActionChanged or UnregisterAction. The pointers that searches return remain the property of the
 * history.
 */
#include "Rules/Data/GameHistory.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include <algorithm>
#include <limits>

namespace VRN2 {

using Engine::JsonReader;
using Engine::JsonWriter;
using ActionList = std::vector<std::shared_ptr<GameAction>>;

// Neither the index nor the saved text is touched here; both catch up when they are next asked
// for. The action must not be null, as searches and Read's counterpart for saving go through the
// pointers unchecked.
void GameHistory::RegisterAction(std::shared_ptr<GameAction> action) {
    m_Actions.push_back(std::move(action));
}

void GameHistory::UnregisterAction(const GameAction& action) {
    // Compares addresses, not ids, and does nothing unless this very object is the newest action.
    if (m_Actions.empty() || m_Actions.back().get() != &action) return;
    // This may destroy the action if nobody else holds it, so the parameter must not be used from
    // here on.
    m_Actions.pop_back();
    ForgetTextFrom(m_Actions.size());
}

int GameHistory::GenerateUniqueId() const {
    const ActionIndex& index = Index();
    while (true) {
        const int id = Engine::Random::Range(0, std::numeric_limits<int>::max());
        // The id is not reserved: it counts as taken only once an action that carries it is
        // registered.
        if (id != GameAction::DEFAULT_ACTION_ID && index.FirstWithId(id) < 0) return id;
    }
}

const ActionIndex& GameHistory::Index() const {
    m_Index.Update(m_Actions);
    return m_Index;
}

GameAction* GameHistory::FindAction(int uniqueActionId) const {
    const int place = Index().FirstWithId(uniqueActionId);
    return place >= 0 ? m_Index[place].action : nullptr;
}

GameAction* GameHistory::FindAction(std::string_view typeId, std::string_view since) const {
    return FindLastActionOf(since, {typeId});
}

// Asks the filter from the newest action to the oldest. FOUND ends the search with that action,
// NOT_FOUND ends it with null, and any other answer moves on to the next older one.
GameAction* GameHistory::FindAction(IActionFilter& filter) const {
    const ActionIndex& index = Index();
    for (int place = index.Count() - 1; place >= 0; --place) {
        GameAction* action = index[place].action;
        const EActionFilterReturnCode answer = filter.Check(*action);
        if (answer == EActionFilterReturnCode::FOUND) return action;
        if (answer == EActionFilterReturnCode::NOT_FOUND) break;
    }
    return nullptr;
}

int GameHistory::FindLast(std::string_view since, TypeIds typeIds) const {
    const ActionIndex& index = Index();
    // The last action of type since takes part in the comparison itself. If it is at place 4 and
    // the last wanted action at place 2, the answer is 4, so callers can get the since action
    // back.
    int last = since.empty() ? -1 : index.LastOfType(since);
    for (const std::string_view typeId : typeIds)
        last = std::max(last, index.LastOfType(typeId));
    return last;
}

GameAction* GameHistory::FindLastActionOf(std::string_view since, TypeIds typeIds) const {
    int actionIndex;
    return FindLastActionOf(since, actionIndex, typeIds);
}

GameAction* GameHistory::FindLastActionOf(std::string_view since, int& actionIndex, TypeIds typeIds) const {
    // This has to come first: FindLast refreshes m_Index, which the next two lines read directly.
    const int place = FindLast(since, typeIds);
    actionIndex = place >= 0 ? m_Index[place].top : -1;
    return place >= 0 ? m_Index[place].action : nullptr;
}

GameAction* GameHistory::FindLastActionBeforeAction(
    int beforeActionId, std::string_view searchActionTypeId) const {
    const ActionIndex& index = Index();
    const int before = index.LastWithId(beforeActionId);
    // An unknown id ends in null instead of a search through the whole history.
    const int place = before >= 0 ? index.LastOfType(searchActionTypeId, before) : -1;
    return place >= 0 ? index[place].action : nullptr;
}

std::vector<GameAction*> GameHistory::FindAllActionsOfType(std::string_view type, int untilActionId) const {
    const ActionIndex& index = Index();
    // An id that the history does not hold sets no limit, and all actions of the type are
    // returned.
    const bool hasUntil = index.FirstWithId(untilActionId) >= 0;
    std::vector<GameAction*> result;
    for (const int place : index.AllOfType(type)) {
        if (!hasUntil || !index.IsBelow(place, untilActionId)) result.push_back(index[place].action);
    }
    return result;
}

std::vector<GameAction*> GameHistory::SearchActionsForPlayer(
    std::string_view playerId, std::string_view actionTypeId, std::string_view since) const {
    const ActionIndex& index = Index();
    // Where no action of type since is found, max turns the negative place into 0 and the whole
    // history is searched.
    std::vector<int> places = index.AllOfType(actionTypeId, std::max(0, index.LastOfType(since)));
    std::vector<GameAction*> result;
    // Walks the places backwards, so the result is in the reverse of the order that AllOfType
    // gives.
    for (auto place = places.rbegin(); place != places.rend(); ++place) {
        GameAction* action = index[*place].action;
        if (action->PlayerId() == playerId) result.push_back(action);
    }
    return result;
}

std::vector<GameAction*> GameHistory::GetActionsSince(std::string_view typeId) const {
    const ActionIndex& index = Index();
    std::vector<GameAction*> result;
    // The last action of the type is itself the first in the result; if there is none, the result
    // holds everything.
    for (int place = std::max(0, index.LastOfType(typeId)); place < index.Count(); ++place)
        result.push_back(index[place].action);
    return result;
}

std::vector<GameAction*> GameHistory::GetActionsSince(int actionId, TypeIds until) const {
    const ActionIndex& index = Index();
    const int start = index.LastWithId(actionId);
    std::vector<GameAction*> result;
    for (int place = std::max(0, start); place < index.Count(); ++place) {
        GameAction* action = index[place].action;
        // The starting action is kept even if its own type is in until. Starting at place 3 with
        // such types at 3 and 6 gives places 3, 4 and 5. With an unknown id the walk begins at
        // place 0, and there the first action can already end it.
        if (place != start && std::find(until.begin(), until.end(), action->Type()) != until.end()) break;
        result.push_back(action);
    }
    return result;
}

std::vector<GameAction*> GameHistory::FlattenFromTypeOnwards(const std::type_info& type) const {
    const auto isOfType = [&](const std::shared_ptr<GameAction>& action) {
        const GameAction& object = *action;
        // Compares the exact class of the object; an action of a derived class does not match.
        return typeid(object) == type;
    };
    const auto last = std::find_if(m_Actions.rbegin(), m_Actions.rend(), isOfType);
    std::vector<GameAction*> result;
    if (last == m_Actions.rend()) return result;
    // The base of a reverse iterator points one past its element, hence the step back. Only direct
    // consequences are added, not the consequences of those.
    for (auto action = std::prev(last.base()); action != m_Actions.end(); ++action) {
        result.push_back(action->get());
        for (const auto& consequence : (*action)->Consequences())
            result.push_back(consequence.get());
    }
    return result;
}

// To be called after a change to a registered action, or SavedText goes on returning its old text.
// The text is cut from the top entry that the index gives for the action; an action that is not
// found changes nothing.
void GameHistory::ActionChanged(const GameAction& action) {
    const ActionIndex& index = Index();
    for (int place = index.Count() - 1; place >= 0; --place) {
        if (index[place].action == &action) return ForgetTextFrom(static_cast<std::size_t>(index[place].top));
    }
}

void GameHistory::ForgetTextFrom(std::size_t actionIndex) {
    if (m_SavedTextEnds.size() <= actionIndex) return;
    m_SavedTextEnds.resize(actionIndex);
    // Ends of {10, 25, 40} and index 1 leave {10} and ten characters; the comma before the second
    // action goes too, and SavedText puts it back. For index 0 there is no end left to read, so
    // the length is 0.
    m_SavedText.resize(actionIndex > 0 ? m_SavedTextEnds.back() : 0);
}

const std::string& GameHistory::SavedText() const {
    // Starts at the first action without text, so earlier ones are not written again. Actions of
    // 10 and 14 characters give the ends 10 and 25, the comma being counted with the action that
    // follows it.
    for (std::size_t i = m_SavedTextEnds.size(); i < m_Actions.size(); ++i) {
        if (i > 0) m_SavedText += ',';
        m_SavedText += Engine::ToJson(m_Actions[i], Engine::SavedGameJson);
        m_SavedTextEnds.push_back(m_SavedText.size());
    }
    return m_SavedText;
}

}

namespace Engine {

using VRN2::GameHistory;

void CustomValue<GameHistory>::Type::Write(JsonWriter& json, const void* value) const {
    const auto& history = *static_cast<const GameHistory*>(value);
    json.BeginObject();
    if (json.Profile().typeNames != JsonProfile::TypeNames::None) {
        json.Name("$type");
        json.Text("VRN2.Data.GameHistory, Varnley2");
    }
    json.Name("m_Actions");
    // The kept text was made with SavedGameJson and fits only that profile; any other has the
    // actions written afresh. SavedText has no brackets of its own, so the list is opened and
    // closed around it.
    if (json.Profile() == SavedGameJson) {
        json.BeginList();
        if (!history.Actions().empty()) json.Raw(history.SavedText());
        json.EndList();
    } else {
        ValueTypeOf<VRN2::ActionList>().Write(json, &history.Actions());
    }
    json.EndObject();
}

namespace {
// Goes down through all levels of consequences; an empty list counts as whole, which ends the
// recursion.
bool IsWhole(const VRN2::ActionList& actions) {
    return std::all_of(actions.begin(), actions.end(),
        [](const auto& action) { return action && IsWhole(action->Consequences()); });
}
}

void CustomValue<GameHistory>::Type::Read(JsonReader& json, void* value) const {
    if (json.ReadNull() || !json.EnterObject()) return;
    VRN2::ActionList actions;
    std::string_view name;
    while (json.NextMember(name)) {
        if (Text::EqualsIgnoringCase(name, "m_Actions")) {
            ValueTypeOf<VRN2::ActionList>().Read(json, &actions);
        } else {
            json.Skip();
        }
    }
    // Checked before anything is registered, since searches dereference each action. The target is
    // assigned only at the very end, so after a failure it still has its former value.
    if (!IsWhole(actions)) return json.Fail("an action of the history is missing");
    GameHistory history;
    for (auto& action : actions)
        history.RegisterAction(std::move(action));
    *static_cast<GameHistory*>(value) = std::move(history);
}

void CustomValue<GameHistory>::Type::Copy(const void* from, void* to, const ReferenceMap*) const {
    *static_cast<GameHistory*>(to) = *static_cast<const GameHistory*>(from);
}

}
