/*
 * Flattens a hierarchy into lists of objects, components and field values, then makes copies by
 * walking them. A copy takes two passes: first its objects and components are made, then the
 * values are filled in, as a field may refer to something that comes later in the hierarchy. The
 * root stays inactive until both are done. The lists point into the original, which must therefore
 * outlive the copier and keep its components.
 */
#include "Engine/Assets/Template.h"
#include "Engine/Core/Types.h"
#include <stdexcept>
#include <typeinfo>
#include <unordered_map>

namespace Engine {

/// Leads references from what was copied to its copy.
class Copier::ToCopies final : public ReferenceMap {
public:
    ToCopies(
        const Copier& copier, const std::vector<Object*>& objects, const std::vector<Component*>& components)
        : m_Copier(copier), m_Objects(objects), m_Components(components) {}

    // What lies outside the copied hierarchy is answered as it is, so the copy and the original
    // share it. The indices fit because CopyAsleep fills both vectors in the order of m_Nodes and
    // m_Parts.
    Tracked* Map(Tracked* original) const override {
        const auto place = m_Copier.m_Places.find(original);
        if (place == m_Copier.m_Places.end()) return original;
        if (place->second.isObject) return m_Objects[place->second.index];
        return m_Components[place->second.index];
    }

private:
    const Copier& m_Copier;
    const std::vector<Object*>& m_Objects;
    const std::vector<Component*>& m_Components;
};

Copier::Copier(const Object& original) : m_IsActive(original.IsActive()) {
    AddNode(original, 0);
    for (Part& part : m_Parts) {
        for (const FieldInfo& field : part.type->Fields())
            AddField(part, field);
    }
}

// Fields must be added part by part in the order of m_Parts: CopyAsleep runs through m_Fields once
// and knows just how many belong to each part.
void Copier::AddField(Part& part, const FieldInfo& field) {
    m_Fields.push_back({&field, field.In(part.start)});
    ++part.fields;
    m_HasReferences |= field.Type().HasReferences();
}

void Copier::AddNode(const Object& original, std::size_t parent) {
    // An index and not a reference, since m_Nodes may move as it grows. The node is added before
    // its children, so that a copy's parent exists when the child is made. The root's own parent
    // index is not used.
    const std::size_t index = m_Nodes.size();
    m_Places[&original] = {index, true};
    m_Nodes.push_back({&original, parent, 0});
    for (const auto& component : original.Components()) {
        if (component->IsDestroyed()) continue;
        const Component& part = *component;
        const TypeInfo* type = Types::Find(typeid(part));
        if (!type)
            throw std::logic_error(std::string("A component was never described: ") + typeid(part).name());
        m_Places[&part] = {m_Parts.size(), false};
        m_Parts.push_back({type, &part, dynamic_cast<void*>(component.get()), 0, part.IsEnabled()});
        ++m_Nodes[index].parts;
    }
    for (std::size_t i = 0; i < original.ChildCount(); ++i)
        AddNode(*original.Child(i), index);
}

// `components` must come in empty: its positions are matched with those of m_Parts from the start.
Object* Copier::CopyAsleep(Object* parent, std::vector<Component*>& components) const {
    std::vector<Object*> copies;
    copies.reserve(m_Nodes.size());
    components.reserve(m_Parts.size());
    auto part = m_Parts.begin();
    for (const Node& node : m_Nodes) {
        const Object& original = *node.original;
        const bool isRoot = copies.empty();
        Object* copy = Object::Create(original.Name(), isRoot ? parent : copies[node.parent]);
        // An inactive root keeps everything below it asleep while the fields are still unfilled.
        // Children can have their own state at once.
        copy->SetActive(!isRoot && original.IsActive());
        copy->SetLocalPosition(original.LocalPosition());
        copy->SetLocalRotation(original.LocalRotation());
        copy->SetLocalScale(original.LocalScale());
        copy->SetLayer(original.Layer());
        copies.push_back(copy);
        for (std::size_t i = 0; i < node.parts; ++i, ++part) {
            Component* component = copy->Add(*part->type);
            if (!part->enabled) component->SetEnabled(false);
            components.push_back(component);
        }
    }
    const ToCopies references(*this, copies, components);
    auto component = components.begin();
    auto field = m_Fields.begin();
    for (const Part& copied : m_Parts) {
        void* start = dynamic_cast<void*>(*component++);
        for (std::size_t i = 0; i < copied.fields; ++i, ++field) {
            // The map is handed over for every field as soon as one of them can hold references;
            // otherwise none is needed.
            field->info->Type().Copy(
                field->value, field->info->In(start), m_HasReferences ? &references : nullptr);
        }
    }
    return copies.front();
}

Object* Copier::Copy(Object* parent) const {
    std::vector<Component*> components;
    Object* copy = CopyAsleep(parent, components);
    copy->SetName(copy->Name() + "(Clone)");
    // CopyAsleep leaves the root inactive in any case, so the state it should have comes from
    // m_IsActive.
    if (m_IsActive) copy->SetActive(true);
    return copy;
}

// Works the lists out anew at each call; keep a Copier where the same original is copied often.
Object* Copy(const Object& original, Object* parent) {
    return Copier(original).Copy(parent);
}

}
