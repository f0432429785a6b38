/*
 * Builds the original hierarchy of a template from JSON text, all within the constructor. A first
 * pass makes the objects and components and notes where the fields of each component stand; a
 * second goes back to those places and reads the fields. So a field may refer to an object that is
 * written further down. Resolve answers such references, seeking from the object whose component
 * is being read. Which fields were set, here or in a base template, gathers in m_Fields, from
 * which Template::Read chooses what copies carry over.
 */
#include "Engine/Assets/TemplateReader.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Values.h"
#include <algorithm>

namespace Engine {

namespace {

// Serves for suggestions alone; ReadMember decides what is understood, so a new member belongs in
// both.
const std::vector<std::string> ObjectMembers = {
    "name", "template", "new", "active", "layer", "position", "rotation", "scale", "children"};

// A name stands here more than once where several classes share it. ReadComponent counts on that
// to tell an ambiguous name from an unknown one.
std::vector<std::string> ComponentNames() {
    std::vector<std::string> names;
    for (const TypeInfo* type : Types::DerivedFrom(TypeOf<Component>())) {
        if (!type->IsAbstract()) names.emplace_back(type->Name());
    }
    return names;
}

void CollectNames(const Object& object, std::vector<std::string>& names) {
    names.push_back(object.Name());
    for (Object* child : object.Children())
        CollectNames(*child, names);
}

/// What decides where an object comes from.
struct Origin {
    std::string base, name;
    bool isNew = false;
};

/// Read ahead: the reader stands where it stood before.
Origin LookUpOrigin(JsonReader& json) {
    const JsonReader::Place start = json.Here();
    Origin result;
    std::string_view member;
    while (json.NextMember(member)) {
        if (member == "template") {
            json.ReadText(result.base);
        } else if (member == "name") {
            json.ReadText(result.name);
        } else if (member == "new") {
            json.ReadBool(result.isNew);
        } else {
            json.Skip();
        }
    }
    json.GoTo(start);
    return result;
}

}

TemplateReader::TemplateReader(const std::string& name, std::string_view text)
    : m_Json(JsonReader::ForContent(text)) {
    // Has to be set before anything is read, as fields find what they refer to through it.
    m_Json.references = this;
    const bool isObject = m_Json.EnterObject();
    // A text that is no object still gets a plain root, so there is something to show for it.
    m_Root = Build(isObject ? LookUpOrigin(m_Json).base : std::string(), nullptr);
    // The name of the template is the default; a "name" in the text replaces it, since ReadObject
    // comes later.
    m_Root->SetName(name);
    if (isObject) ReadObject(m_Root);
    for (const Waiting& waiting : m_Waiting) {
        // Where "." and relative paths start from while these fields are read.
        m_Current = &waiting.component->GetObject();
        m_Json.GoTo(waiting.fields);
        if (!m_Json.EnterObject()) continue;
        const Component& component = *waiting.component;
        // The list may already hold the fields that Build took over from a base template.
        Types::Find(typeid(component))
            ->ReadMembers(m_Json, dynamic_cast<void*>(waiting.component), &m_Fields[waiting.component]);
    }
}

// Makes an object from its base template, or a plain one where none is named. A base that can't be
// found is reported, and a plain object takes its place so that reading goes on.
Object* TemplateReader::Build(const std::string& base, Object* parent) {
    const Template* found = base.empty() ? nullptr : Template::Find(base);
    if (!found) {
        if (!base.empty()) m_Json.Report("there is no template \"" + base + "\"");
        Object* object = Object::Create("Object", parent);
        // The root of an original stays inactive, so nothing below it wakes.
        if (!parent) object->SetActive(false);
        // Remembered so that ReadChild doesn't take new children of this object for misspelt ones.
        m_Plain.insert(object);
        return object;
    }
    // The base's state holds for the new root too, unless an "active" in the text changes it
    // later.
    if (!parent) m_IsActive = found->m_Copier.m_IsActive;
    std::vector<Component*> components;
    Object* copy = found->m_Copier.CopyAsleep(parent, components);
    // CopyAsleep left the copy inactive. A child gets the state its template asks for; a root
    // stays asleep.
    copy->SetActive(parent && found->m_Copier.m_IsActive);
    auto field = found->m_Copier.m_Fields.begin();
    // The components come in the order of m_Parts, so one run through m_Fields deals out to each
    // its own. Without this the values from the base would be missing in copies of the new
    // template.
    for (std::size_t i = 0; i < components.size(); ++i) {
        auto& fields = m_Fields[components[i]];
        for (std::size_t count = found->m_Copier.m_Parts[i].fields; count > 0; --count)
            fields.push_back((field++)->info);
    }
    return copy;
}

void TemplateReader::ReadObject(Object* object) {
    std::string_view member;
    while (m_Json.NextMember(member)) {
        const std::string name(member);
        // A capital letter at the start marks a component class; anything else is a member of the
        // object itself.
        if (name.empty() || name[0] < 'A' || name[0] > 'Z') {
            ReadMember(*object, name);
        } else if (m_Json.Peek() == JsonReader::Token::List) {
            // several components of one class
            m_Json.EnterList();
            while (m_Json.NextElement())
                ReadComponent(*object, name);
        } else {
            ReadComponent(*object, name);
        }
    }
}

void TemplateReader::ReadMember(Object& object, std::string_view member) {
    // Starts from the present value, which therefore stays where reading changes nothing.
    const auto readVector = [&](Vector3 value) {
        ValueTypeOf<Vector3>().Read(m_Json, &value);
        return value;
    };
    std::int64_t number = 0;
    bool flag = true;
    std::string text;
    if (member == "name") {
        if (m_Json.ReadText(text)) object.SetName(text);
    } else if (member == "template" || member == "new") {
        m_Json.Skip(); // used when the object was made
    } else if (member == "active") {
        if (m_Json.ReadBool(flag)) {
            // The root's state is kept aside for the copies, as the original itself must not wake.
            if (&object == m_Root) {
                m_IsActive = flag;
            } else {
                object.SetActive(flag);
            }
        }
    } else if (member == "layer") {
        if (m_Json.ReadInteger(number, 0, 31)) object.SetLayer(static_cast<int>(number));
    } else if (member == "position") {
        object.SetLocalPosition(readVector(object.LocalPosition()));
    } else if (member == "rotation") {
        object.SetLocalEuler(readVector(object.LocalEuler()));
    } else if (member == "scale") {
        double all = 1;
        // A single number scales all axes alike; otherwise a vector is read.
        if (m_Json.Peek() == JsonReader::Token::Number) {
            if (m_Json.ReadDecimal(all)) object.SetLocalScale(Vector3(static_cast<float>(all)));
        } else {
            object.SetLocalScale(readVector(object.LocalScale()));
        }
    } else if (member == "children") {
        ReadChildren(object);
    } else {
        m_Json.ReportUnknown("member", member, ObjectMembers);
        m_Json.Skip();
    }
}

void TemplateReader::ReadComponent(Object& object, std::string_view className) {
    const TypeInfo* type = Types::Find(className);
    if (!type || !type->Is<Component>() || type->IsAbstract()) {
        const std::vector<std::string> names = ComponentNames();
        // A short name shared by several classes can't be resolved, which calls for another
        // message than a misspelt one.
        if (std::count(names.begin(), names.end(), className) > 1) {
            m_Json.Report(
                "several components are called \"" + std::string(className) + "\": write the full name");
        } else {
            m_Json.ReportUnknown("component", className, names);
        }
        return m_Json.Skip();
    }
    // What the object brought along from its template is changed, not doubled.
    Component* component = nullptr;
    for (const auto& present : object.Components()) {
        const Component& candidate = *present;
        // A component already noted isn't chosen again. With one inherited Label, a list of two
        // changes that one and adds another.
        const bool taken = std::any_of(m_Waiting.begin(), m_Waiting.end(),
            [&](const Waiting& waiting) { return waiting.component == &candidate; });
        if (!component && !taken && Types::Find(typeid(candidate)) == type) component = present.get();
    }
    if (!component) component = object.Add(*type);
    // The fields wait for the second pass, when every object they may refer to exists. The place
    // must be noted before Skip moves on.
    m_Waiting.push_back({component, m_Json.Here()});
    m_Json.Skip();
}

void TemplateReader::ReadChildren(Object& object) {
    if (!m_Json.EnterList()) return;
    // Taken before anything is added, so that a child made by this list isn't mistaken for an
    // inherited one.
    std::vector<Object*> inherited = object.Children();
    while (m_Json.NextElement())
        ReadChild(object, inherited);
}

void TemplateReader::ReadChild(Object& parent, std::vector<Object*>& inherited) {
    if (!m_Json.EnterObject()) return;
    const Origin origin = LookUpOrigin(m_Json);
    // A name alone means a change to an inherited child. With a "template" or "new": true the
    // entry is an addition, even if a child of that name exists.
    const bool mayChange = origin.base.empty() && !origin.name.empty() && !origin.isNew;
    const auto child = std::find_if(inherited.begin(), inherited.end(),
        [&](const Object* other) { return mayChange && other->Name() == origin.name; });
    if (child == inherited.end()) {
        // Where the parent came from a template, an unmatched name is probably a slip and is
        // reported, but the child is still made below.
        if (mayChange && !m_Plain.contains(&parent)) ReportNoChild(origin.name, inherited);
        return ReadObject(Build(origin.base, &parent));
    }
    Object* const changed = *child;
    inherited.erase(child); // another one of that name is another child
    ReadObject(changed);
}

/// Somebody meant to change what the template does not have, or forgot to say that this is an addition.
void TemplateReader::ReportNoChild(const std::string& name, const std::vector<Object*>& inherited) {
    std::vector<std::string> names;
    // Children that earlier entries have changed are no longer in `inherited`, so they aren't
    // suggested.
    for (const Object* child : inherited)
        names.push_back(child->Name());
    const std::string nearest = Text::Nearest(name, names);
    m_Json.Report("the template has no child \"" + name + "\"; " +
        (nearest.empty() ? "what is added says \"new\": true" : "did you mean \"" + nearest + "\"?"));
}

Object* TemplateReader::Find(const std::string& path) const {
    if (path == ".") return m_Current;
    if (path == "/") return m_Root;
    if (path.starts_with('/')) return m_Root->Find(path.substr(1));
    // The nearest match wins: each object on the way up is searched below first, then compared by
    // its own name. So a button inside "Panel" can name "Panel" itself.
    for (Object* object = m_Current; object; object = object->Parent()) {
        if (Object* found = object->Find(path)) return found;
        if (object->Name() == path) return object;
    }
    // Last of all, an object anywhere below the root will do.
    return m_Root->FindDeep(path);
}

Tracked* TemplateReader::Resolve(
    JsonReader& json, const std::string& text, bool (*fits)(Tracked&), std::string_view wanted) {
    constexpr std::string_view ofTemplate = "template:";
    Object* object = nullptr;
    if (text.starts_with(ofTemplate)) {
        // Refers to the original of that template, not to a copy. It lies outside this hierarchy,
        // so copies made from here share it. Find loads it if it wasn't used before.
        const Template* found = Template::Find(text.substr(ofTemplate.size()));
        object = found ? const_cast<Object*>(&found->Original()) : nullptr;
    } else {
        object = Find(text);
    }
    if (!object) {
        std::vector<std::string> names;
        CollectNames(*m_Root, names);
        json.ReportUnknown("object", text, names);
        return nullptr;
    }
    // The object itself comes before its components, and of those the first that fits is taken.
    if (fits(*object)) return object;
    for (const auto& component : object->Components()) {
        if (fits(*component)) return component.get();
    }
    json.Report("the object \"" + text + "\" has no " + std::string(Detail::SimpleName(wanted)));
    return nullptr;
}

}
