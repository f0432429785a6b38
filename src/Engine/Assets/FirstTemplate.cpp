/*
 * Writes a starting template as JSON for one component class. A fresh instance supplies the
 * default values, and a field whose reference can be filled gets the name of a child instead.
 * Those children are gathered on the way and written in a list behind the component, each with its
 * component or the template of that name.
 */
#include "Engine/Assets/FirstTemplate.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Component.h"

namespace Engine {

namespace {

/// What a field refers to, made as a child: "closeButton" finds it at "CloseButton".
struct Child {
    std::string name;
    const TypeInfo* component; ///< none for a bare object
};

/// None where the field refers to nothing that could be made, such as an interface.
std::optional<Child> ChildFor(const FieldInfo& field) {
    if (field.Type().GetKind() != ValueType::Kind::Reference) return std::nullopt;
    const std::string target = field.Type().Name();
    // "Menus.Button" gives "Button". Without a dot, npos + 1 is 0 and the whole name stays.
    const std::string name = target.substr(target.rfind('.') + 1);
    const TypeInfo* const component = Types::Find(name);
    // A described type must be a component that can be instantiated; a name unknown to Types
    // passes if it is "Object".
    const bool canBeMade =
        component ? component->Is<Component>() && !component->IsAbstract() : name == "Object";
    if (!canBeMade) return std::nullopt;
    std::string childName = field.Name();
    if (childName[0] >= 'a' && childName[0] <= 'z') childName[0] -= 'a' - 'A';
    return Child{std::move(childName), component};
}

void Write(JsonWriter& json, const Child& child) {
    json.BeginObject();
    json.Name("name");
    json.Text(child.name);
    if (child.component) {
        const std::string name(child.component->Name());
        // A component with a template file of its own is built from that; another is written with
        // no fields and so keeps its defaults.
        if (std::filesystem::exists(Folders::Content() / "templates" / (name + ".json"))) {
            json.Name("template");
            json.Text(name);
        } else {
            json.Name(name);
            json.BeginObject();
            json.EndObject();
        }
    }
    json.EndObject();
}

}

std::string FirstTemplate(const TypeInfo& type) {
    // Must live until the last field is written, as field.In points into it.
    const std::shared_ptr<void> fresh = type.MakeShared();
    std::vector<Child> children;
    JsonWriter json({.enumerationNames = true, .indented = true});
    json.BeginObject();
    json.Name(type.Name());
    json.BeginObject();
    for (const FieldInfo& field : type.Fields()) {
        // Both branches below write exactly one value for this name.
        json.Name(field.Name());
        if (const auto child = ChildFor(field)) {
            json.Text(child->name);
            children.push_back(*child);
        } else {
            field.Type().Write(json, field.In(fresh.get()));
        }
    }
    json.EndObject();
    if (!children.empty()) {
        json.Name("children");
        json.BeginList();
        for (const Child& child : children)
            Write(json, child);
        json.EndList();
    }
    json.EndObject();
    return json.Take() + "\n";
}

}
