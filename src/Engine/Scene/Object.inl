#pragma once
#include "Engine/Core/Types.h"

namespace Engine {

namespace Detail {
/// Every live component below an object, itself included, parents first.
void VisitComponents(const Object& root, bool includeInactive, const std::function<bool(Component&)>& visit);
void VisitAllComponents(bool includeInactive, const std::function<bool(Component&)>& visit);
}

template <std::derived_from<Component> T>
T* Object::Add() {
    auto component = std::make_unique<T>();
    T* result = component.get();
    if constexpr (requires(TypeBuilder<T>& type) { T::Describe(type); }) {
        const TypeInfo& type = TypeOf<T>();
        Adopt(std::move(component), type.Hooks(), type.UpdateOrder());
    } else {
        Adopt(std::move(component), Detail::HooksOf<T>(), 0);
    }
    return result;
}

template <class T>
T* Object::Get() const {
    for (const auto& component : m_Components) {
        if (component->IsDestroyed()) continue;
        if (auto* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> Object::GetAll() const {
    std::vector<T*> result;
    for (const auto& component : m_Components) {
        if (component->IsDestroyed()) continue;
        if (auto* found = dynamic_cast<T*>(component.get())) result.push_back(found);
    }
    return result;
}

template <class T>
T* Object::GetInParents() const {
    for (const Object* object = this; object; object = object->m_Parent) {
        if (T* found = object->Get<T>()) return found;
    }
    return nullptr;
}

template <class T>
T* Object::GetInChildren(bool includeInactive) const {
    T* result = nullptr;
    Detail::VisitComponents(*this, includeInactive, [&](Component& component) {
        result = dynamic_cast<T*>(&component);
        return result == nullptr;
    });
    return result;
}

template <class T>
std::vector<T*> Object::GetAllInChildren(bool includeInactive) const {
    std::vector<T*> result;
    Detail::VisitComponents(*this, includeInactive, [&](Component& component) {
        if (auto* found = dynamic_cast<T*>(&component)) result.push_back(found);
        return true;
    });
    return result;
}

template <class T>
std::vector<T*> FindAll(bool includeInactive) {
    std::vector<T*> result;
    Detail::VisitAllComponents(includeInactive, [&](Component& component) {
        if (auto* found = dynamic_cast<T*>(&component)) result.push_back(found);
        return true;
    });
    return result;
}

template <class T>
T* FindFirst(bool includeInactive) {
    T* result = nullptr;
    Detail::VisitAllComponents(includeInactive, [&](Component& component) {
        result = dynamic_cast<T*>(&component);
        return result == nullptr;
    });
    return result;
}

template <class T>
T* Component::Get() const {
    return m_Object->Get<T>();
}

template <class T>
T* Component::GetInParents() const {
    return m_Object->GetInParents<T>();
}

template <class T>
T* Component::GetInChildren(bool includeInactive) const {
    return m_Object->GetInChildren<T>(includeInactive);
}

}
