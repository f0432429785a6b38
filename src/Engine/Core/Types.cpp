/*
 * Keeps the descriptions of classes and finds them by C++ type, by name or by base. Inherit
 * completes a description by copying the fields and operations of its bases into it, so that
 * searching, reading and writing members work on one flat list. Two tables are shared by the whole
 * program: NoteType enters each description when it is made, and Register adds the names and the
 * order of registration. A class can therefore be known by its type and still not be found by
 * name.
 */
#include "Engine/Core/Types.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Text.h"
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

namespace Engine {

namespace {

struct Registry {
    std::unordered_map<std::type_index, const TypeInfo*> byClass;
    // The keys are views into the strings of the TypeInfo, so a registered description must stay
    // alive and keep its names.
    std::unordered_map<std::string_view, const TypeInfo*>
        byName; // none where several classes share a simple name
    std::vector<const TypeInfo*> registered;
};

Registry& TheRegistry() {
    static Registry registry;
    return registry;
}

/// The module of a class follows from its first namespace.
std::string_view ModuleOf(std::string_view fullName) {
    // Without a dot, find gives npos and the whole name is the root.
    const std::string_view root = fullName.substr(0, fullName.find('.'));
    return root == "VRN2" ? "Varnley2" : root;
}

}

std::string_view TypeInfo::Name() const {
    const std::string_view name = m_FullName;
    // Without a dot, npos + 1 wraps round to 0 and the whole name is kept.
    return name.substr(name.rfind('.') + 1);
}

bool TypeInfo::Is(const TypeInfo& other) const {
    if (this == &other) return true;
    for (const BaseClass& base : m_Bases) {
        if (base.type->Is(other)) return true;
    }
    return false;
}

// Applies the cast of each step on the way up, because a base may stand at another address than
// the object that contains it. The first base that leads to the target is followed; null says that
// none does.
void* TypeInfo::CastTo(const TypeInfo& target, void* object) const {
    if (this == &target) return object;
    for (const BaseClass& base : m_Bases) {
        if (base.type->Is(target)) return base.type->CastTo(target, base.cast(object));
    }
    return nullptr;
}

// Bases bring their fields and operations along, moved to where the base stands in this class.
void TypeInfo::Inherit() {
    // Runs after Describe, when the name is settled. A module that the description named itself is
    // kept.
    if (m_Module.empty()) m_Module = ModuleOf(m_FullName);
    m_TypeText = m_FullName + ", " + m_Module;
    // Has to be noted before the fields of the bases are appended, because OwnFields is simply the
    // front of the list.
    m_OwnFields = m_Fields.size();
    for (const BaseClass& base : m_Bases) {
        base.type->m_HasDerived = true;
        // Measured at an address other than null, since a cast leaves null as null and the
        // distance would be lost. With a base 16 bytes into this class, its field at offset 8 gets
        // offset 24 here.
        char* const place = reinterpret_cast<char*>(Detail::AnyAddress);
        const std::ptrdiff_t distance = static_cast<char*>(base.cast(place)) - place;
        for (FieldInfo field : base.type->m_Fields) {
            field.m_Offset += distance;
            m_Fields.push_back(std::move(field));
        }
        for (const OperationInfo& inherited : base.type->m_Operations) {
            // An operation of the class itself, or of an earlier base, hides this one.
            if (FindOperation(inherited.m_Name)) continue;
            OperationInfo operation = inherited;
            operation.m_Call = [call = inherited.m_Call, cast = base.cast](
                                   void* object, const void* argument) { call(cast(object), argument); };
            if (inherited.m_CallWithJson) {
                operation.m_CallWithJson = [call = inherited.m_CallWithJson, cast = base.cast](
                                               void* object, std::string_view argument) {
                    // Null asks for a check of the argument alone, so it has to arrive as null.
                    return call(object ? cast(object) : nullptr, argument);
                };
            }
            m_Operations.push_back(std::move(operation));
        }
    }
}

// Own fields stand before inherited ones, so of two with the same name the class's own is found.
const FieldInfo* TypeInfo::FindField(std::string_view name, bool ignoreCase) const {
    for (const FieldInfo& field : m_Fields) {
        if (field.m_Name == name || (ignoreCase && Text::EqualsIgnoringCase(field.m_Name, name)))
            return &field;
    }
    return nullptr;
}

std::vector<std::string> TypeInfo::FieldNames() const {
    std::vector<std::string> names;
    for (const FieldInfo& field : m_Fields)
        names.push_back(field.m_Name);
    return names;
}

const OperationInfo* TypeInfo::FindOperation(std::string_view name) const {
    for (const OperationInfo& operation : m_Operations) {
        if (operation.m_Name == name) return &operation;
    }
    return nullptr;
}

void TypeInfo::WriteMembers(JsonWriter& json, const void* object) const {
    for (const FieldInfo& field : m_Fields) {
        if (!field.m_Written) continue;
        const void* value = field.In(object);
        if (json.Profile().omitNone && field.m_Type->IsNone(value)) continue;
        json.Name(field.m_Name);
        field.m_Type->Write(json, value);
    }
}

void TypeInfo::ReadMembers(JsonReader& json, void* object, std::vector<const FieldInfo*>* read) const {
    const bool content = json.IsContent();
    std::size_t next = 0; // members mostly come in the order in which they are written
    std::string_view name;
    while (json.NextMember(name)) {
        const FieldInfo* field = nullptr;
        // Outside content, members that aren't written aren't read either, so the guess passes
        // over them.
        while (next < m_Fields.size() && !content && !m_Fields[next].m_Written)
            ++next;
        if (next < m_Fields.size() && m_Fields[next].m_Name == name) {
            field = &m_Fields[next];
        } else if (!name.starts_with('$')) {
            // The exact name goes first: a search that ignores case takes the first match of
            // either sort, which could be a neighbour that differs only in case.
            field = FindField(name);
            if (!field) field = FindField(name, true);
        }
        if (field && (content || field->m_Written)) {
            // The guess goes on behind the field just read. With fields a, b, c and members b, c,
            // a, only b and a need a search.
            next = static_cast<std::size_t>(field - m_Fields.data()) + 1;
            field->m_Type->Read(json, field->In(object));
            if (read) read->push_back(field);
            continue;
        }
        if (content && !name.starts_with('$')) json.ReportUnknown("field", name, FieldNames());
        json.Skip();
    }
}

std::string FunctionInfo::Call(const std::vector<std::string>& arguments) const {
    if (arguments.size() != m_Parameters.size()) {
        throw std::invalid_argument(m_Name + " takes " + std::to_string(m_Parameters.size()) +
            " arguments, not " + std::to_string(arguments.size()));
    }
    return m_Call(arguments);
}

void Detail::NoteType(const std::type_info& type, const TypeInfo& info) {
    TheRegistry().byClass.emplace(type, &info);
}

namespace Types {

void Register(const TypeInfo& type) {
    Registry& registry = TheRegistry();
    // A full name that is known already ends it here, so a class stands in the list once.
    if (!registry.byName.emplace(type.FullName(), &type).second) return;
    registry.byName.emplace(type.TypeText(), &type);
    // The first class takes the simple name and a second one turns the entry to null, which it
    // stays for a third. The comparison spares a class without a namespace, whose full name is its
    // simple name.
    const auto [simple, isNew] = registry.byName.emplace(type.Name(), &type);
    if (!isNew && simple->second != &type) simple->second = nullptr;
    registry.registered.push_back(&type);
}

const TypeInfo* Find(std::string_view name) {
    const auto& names = TheRegistry().byName;
    const auto found = names.find(name);
    return found != names.end() ? found->second : nullptr;
}

std::vector<const TypeInfo*> DerivedFrom(const TypeInfo& base) {
    std::vector<const TypeInfo*> result;
    for (const TypeInfo* type : TheRegistry().registered) {
        if (type->Is(base)) result.push_back(type);
    }
    return result;
}

std::vector<const TypeInfo*> All() {
    return TheRegistry().registered;
}

// Knows the classes whose TypeOf has run, whether they were registered or not.
const TypeInfo* Find(const std::type_info& type) {
    const auto& classes = TheRegistry().byClass;
    const auto found = classes.find(type);
    return found != classes.end() ? found->second : nullptr;
}

}

}
