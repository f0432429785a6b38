/*
 * Checks an action against the game and the content and describes the first fault in words.
 * FindFault starts an Inspector, which checks the action as a whole and then goes through its
 * described fields by kind, down into nested objects, lists and further actions. The rules
 * attached to a field decide on the single values; a value without a rule passes unless its kind
 * has a check of its own. A false result travels back up, and each level of fields puts its name
 * before the message.
 */
#include "Rules/Data/FieldRules.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/VRNDataStore.h"
#include <algorithm>

namespace VRN2 {

bool PlayerId::Accepts(const std::string& text, const Game& game, const VRNDataStore&) const {
    // An empty id is a matter of the rule's own setting and never looked up; any other must belong
    // to a player of this game.
    return text.empty() ? none == ENone::Allowed : game.GetGamePlayerFromId(text) != nullptr;
}

bool RecordId::Accepts(const std::string& text, const Game&, const VRNDataStore& dataStore) const {
    // Looks in the collection of the rule's type, so an id that exists only under another type is
    // refused.
    return text.empty() ? none == ENone::Allowed
                        : dataStore.GetMetadata<TVK::Metadata>(type, text) != nullptr;
}

bool KnownAction::Accepts(std::int32_t number, const Game& game, const VRNDataStore&) const {
    const GameAction* action = game.GetGameHistory().FindAction(number);
    // The number must be the id of an action already in the history, and that action must have the
    // expected type.
    return action && action->Type() == typeId;
}

namespace {

using Engine::TypeInfo;
using Engine::ValueType;
using ActionList = std::vector<std::shared_ptr<GameAction>>;

/// Walks through an action and stops at the first fault.
class Inspector {
public:
    Inspector(const Game& game, const VRNDataStore& dataStore) : m_Game(game), m_DataStore(dataStore) {}

    bool Inspect(const GameAction& action) {
        // typeid gives the class of the actual object, not GameAction, so the fields of the
        // derived class are found.
        const TypeInfo* type = Engine::Types::Find(typeid(action));
        if (!type) return Fault("its class was never described");
        const TypeCode* code = type->Find<TypeCode>();
        // An action whose class starts the game may carry the base type's code. Only then are a
        // differing code and a missing player accepted.
        const bool isFirst = type->Find<StartsGame>() && action.Type() == GameAction::TYPE_ID;
        if (code && action.Type() != code->typeId && !isFirst)
            return Fault("its code is \"" + action.Type() + "\"");
        if (action.PlayerId().empty() && !isFirst) return Fault("it has no player");
        const auto* answers = type->Find<Answers>();
        // It is enough that an action of the answered type is somewhere in the history; this does
        // not check that it was the latest.
        if (answers && !m_Game.GetGameHistory().FindAction(answers->typeId))
            return Fault("it answers no \"" + answers->typeId + "\"");
        // The fields are read from an untyped address, so the cast supplies the start of the
        // complete object rather than that of its GameAction part.
        return InspectFields(*type, dynamic_cast<const void*>(&action));
    }

    const std::string& Found() const { return m_Fault; }

private:
    // Returns false so that a check can record its message and fail in one expression, as in
    // "accepted || Fault(...)".
    bool Fault(const std::string& fault) {
        m_Fault = fault;
        return false;
    }

    bool InspectFields(const TypeInfo& type, const void* object) {
        for (const Engine::FieldInfo& field : type.Fields()) {
            // Fields that are not written are left out, so no rule on them is ever asked.
            if (field.IsWritten() && !InspectValue(field, field.Type(), field.In(object))) {
                // Added on the way back up, so the outermost name ends up in front: "Outer.list:
                // Inner.id: ...".
                m_Fault = std::string(type.Name()) + "." + field.Name() + ": " + m_Fault;
                return false;
            }
        }
        return true;
    }

    // The type is passed apart from the field because list elements come here too: they have their
    // own type but follow the rules of the list's field.
    bool InspectValue(const Engine::FieldInfo& field, const ValueType& type, const void* value) {
        switch (type.GetKind()) {
        case ValueType::Kind::Text: {
            const auto& text = *static_cast<const std::string*>(value);
            const auto* rule = field.Find<TextRule>();
            return !rule || rule->Accepts(text, m_Game, m_DataStore) ||
                Fault("\"" + Engine::Text::Part(text, 0, 50) + "\" is unknown");
        }
        case ValueType::Kind::Integer: {
            const auto number = *static_cast<const std::int32_t*>(value);
            const auto* rule = field.Find<NumberRule>();
            return !rule || rule->Accepts(number, m_Game, m_DataStore) ||
                Fault(std::to_string(number) + " is not possible");
        }
        case ValueType::Kind::Enum: {
            // Reads the enum as 32 bits, so a described enum must have that size.
            const auto number = *static_cast<const std::int32_t*>(value);
            const auto entries = type.Enumeration()->Entries();
            // The number must be one of the enumeration's entries even where no rule is attached;
            // a rule can only narrow this further.
            const bool known = std::any_of(
                entries.begin(), entries.end(), [&](const auto& entry) { return entry.value == number; });
            const auto* rule = field.Find<NumberRule>();
            return (known && (!rule || rule->Accepts(number, m_Game, m_DataStore))) ||
                Fault(std::to_string(number) + " is no " + type.Name());
        }
        case ValueType::Kind::Object:
            return InspectFields(*type.Class(), value);
        case ValueType::Kind::Pointer: {
            // What the pointer refers to is not inspected; only a rule can refuse it, and that
            // rule also decides about null.
            const auto* rule = field.Find<RecordRule>();
            return !rule || rule->Accepts(value, m_DataStore) || Fault("the content has no such record");
        }
        case ValueType::Kind::List:
            return InspectList(field, type, value);
        // Kinds without a case pass unchecked, among them the Special kind that Location uses.
        default:
            return true;
        }
    }

    bool InspectList(const Engine::FieldInfo& field, const ValueType& type, const void* value) {
        const std::size_t count = type.Count(value);
        const Length* length = field.Find<Length>();
        // Both bounds are included: least 1 and most 3 accept one, two or three elements.
        if (length && (count < length->least || count > length->most))
            return Fault(std::to_string(count) + " elements are not possible");
        if (field.Find<EachPlayerOnce>() && !NamesEachPlayerOnce(type, value))
            return Fault("it does not name each player once");

        // Compares addresses, as each type has one shared description. Actions go through Inspect
        // again, so each is checked by its own class, with code, player and answer, and not just
        // field by field.
        if (&type == &Engine::ValueTypeOf<ActionList>()) {
            for (const auto& action : *static_cast<const ActionList*>(value)) {
                if (!action) return Fault("an action is missing");
                if (!Inspect(*action)) return false;
            }
            return true;
        }
        for (std::size_t i = 0; i < count; ++i) {
            const void* element = type.At(value, i);
            // An element without an address is passed over, not counted as a fault.
            if (element && !InspectValue(field, *type.Element(), element)) return false;
        }
        return true;
    }

    bool NamesEachPlayerOnce(const ValueType& type, const void* value) const {
        std::vector<int> named;
        for (std::size_t i = 0; i < type.Count(value); ++i) {
            const void* element = type.At(value, i);
            const bool isId = type.Element()->GetKind() == ValueType::Kind::Text;
            // Ids are turned into player indexes, so lists of ids and lists of indexes can be
            // compared alike. Elements must be text or 32-bit numbers.
            named.push_back(isId ? m_Game.GetGamePlayerIndexForId(*static_cast<const std::string*>(element))
                                 : *static_cast<const std::int32_t*>(element));
        }
        std::sort(named.begin(), named.end());
        // Equal counts also keep the loop below within the list.
        if (static_cast<int>(named.size()) != m_Game.NumPlayers()) return false;
        for (int i = 0; i < m_Game.NumPlayers(); ++i) {
            // Once sorted, a complete list reads 0, 1, 2 and so on. With three players, 2, 0, 1
            // passes, while 0, 0, 2 fails at position 1.
            if (named[static_cast<std::size_t>(i)] != i) return false;
        }
        return true;
    }

    const Game& m_Game;
    const VRNDataStore& m_DataStore;
    // Stays empty until a check fails. Every path that returns false has to fill it, since
    // FindFault hands out only this text.
    std::string m_Fault;
};

}

std::string FindFault(const GameAction& action, const Game& game, const VRNDataStore& dataStore) {
    Inspector inspector(game, dataStore);
    // The result can be ignored because an empty text already means that no fault was found.
    inspector.Inspect(action);
    return inspector.Found();
}

}
