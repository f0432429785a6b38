/*
 * Reads the operations that a control names in its template, and runs them. CallListValue::Read
 * has ReadCall turn each text into a call, which is kept once its object, component and argument
 * are found to fit. RaiseWith later runs the kept calls in their order, and Copy leads the targets
 * of a copied list to the copied components.
 */
#include "Engine/Assets/Calls.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Object.h"

namespace Engine {

void CallList::RaiseWith(const void* value) const {
    const std::vector<Call> calls = m_Calls; // a call may destroy the control
    for (const Call& call : calls) {
        Component* target = call.target.Get();
        // A target that is gone is passed over, and the calls after it still run.
        if (!target) continue;
        // Gives the start of the whole object, which need not be where its Component part lies.
        void* object = dynamic_cast<void*>(target);
        if (call.constant.empty()) {
            call.operation->Call(object, value);
        } else {
            call.operation->CallWithJson(object, call.constant);
        }
    }
}

namespace {

/// A component of the object that has the operation.
Component* FindTarget(const Object& object, std::string_view name, const OperationInfo*& operation,
    std::vector<std::string>& known) {
    // The first component with the operation wins. What the others offer gathers in `known`, over
    // several objects if need be, for the message when none is found.
    for (const auto& component : object.Components()) {
        const Component& target = *component;
        const TypeInfo* type = Types::Find(typeid(target));
        if (!type) continue;
        operation = type->FindOperation(name);
        if (operation) return component.get();
        for (const OperationInfo& other : type->Operations())
            known.push_back(other.Name());
    }
    return nullptr;
}

}

void CallListValue::Write(JsonWriter& json, const void*) const {
    // Whatever the list holds is written as null, which Read takes for an empty list.
    json.Null();
}

void CallListValue::Read(JsonReader& json, void* value) const {
    auto& calls = static_cast<CallList*>(value)->m_Calls;
    calls.clear();
    if (json.ReadNull()) return;
    CallList::Call call;
    if (json.Peek() != JsonReader::Token::List) {
        if (ReadCall(json, call)) calls.push_back(std::move(call));
        return;
    }
    if (!json.EnterList()) return;
    while (json.NextElement()) {
        if (ReadCall(json, call)) calls.push_back(std::move(call));
    }
}

bool CallListValue::ReadCall(JsonReader& json, CallList::Call& call) const {
    const JsonReader::Place place = json.Here();
    std::string text;
    if (!json.ReadText(text)) return false;
    const auto refuse = [&](const std::string& reason) {
        // The text has been read by now, so the reader goes back for the complaint to be made at
        // its place.
        json.GoTo(place);
        json.Refuse(reason);
        return false;
    };
    if (!json.references) return refuse("only templates and scenes call operations");

    // Read uses one Call for a whole list, so what the last element left must go.
    call = {};
    // "Panel:Open(3)" gives the constant "3" and leaves "Panel:Open". "Close()" leaves the
    // constant empty and so means the same as "Close".
    if (const std::size_t open = text.find('('); open != std::string::npos && text.ends_with(')')) {
        call.constant = text.substr(open + 1, text.size() - open - 2);
        text.resize(open);
    }
    // Sought after the argument is cut off, so a colon inside the parentheses doesn't count. The
    // last one divides: "template:Menu:Close" has the path "template:Menu".
    const std::size_t colon = text.rfind(':');
    const std::string name = text.substr(colon + 1); // the whole text where there is no colon
    const std::string path = colon == std::string::npos ? "." : text.substr(0, colon);
    Tracked* found = json.references->Resolve(
        json, path, [](Tracked& tracked) { return dynamic_cast<Object*>(&tracked) != nullptr; }, "object");
    if (!found) return false;

    std::vector<std::string> known;
    Component* target = nullptr;
    // Without a path the search climbs from the current object to its parents; with one, the named
    // object alone is asked.
    for (const Object* object = dynamic_cast<Object*>(found); object && !target; object = object->Parent()) {
        target = FindTarget(*object, name, call.operation, known);
        if (colon != std::string::npos) break;
    }
    if (!target) {
        json.GoTo(place);
        json.ReportUnknown("operation", name, known);
        json.Skip();
        return false;
    }
    const ValueType* wanted = call.operation->Argument();
    // With no constant the control's value is handed on as a bare pointer, so its type must be the
    // very one the operation takes. An operation without an argument fits any control.
    if (wanted && call.constant.empty() && wanted != m_Given) {
        return refuse(name + " takes a " + wanted->Name() +
            (m_Given ? ", but is given a " + m_Given->Name() : ", but is given nothing"));
    }
    if (!call.constant.empty()) {
        if (!wanted) return refuse(name + " takes no argument");
        const bool quoted =
            wanted->GetKind() == ValueType::Kind::Text || wanted->GetKind() == ValueType::Kind::Enum;
        // Texts and enum names stand bare in the parentheses, but Accepts and CallWithJson take
        // JSON: Show(Hello) needs "Hello" with its quotes.
        if (quoted) {
            JsonWriter writer(SettingsJson);
            writer.Text(call.constant);
            call.constant = writer.Take();
        }
        if (!call.operation->Accepts(call.constant)) return refuse(name + " takes a " + wanted->Name());
    }
    call.target = target;
    return true;
}

void CallListValue::Copy(const void* from, void* to, const ReferenceMap* references) const {
    auto& calls = static_cast<CallList*>(to)->m_Calls;
    calls = static_cast<const CallList*>(from)->m_Calls;
    // Without a map the copied calls keep the targets of the original.
    if (!references) return;
    for (CallList::Call& call : calls) {
        if (Component* target = call.target.Get())
            call.target = dynamic_cast<Component*>(references->Map(target));
    }
}

}
