/*
 * Keeps the tree of objects: reorders and moves them, finds them by name or path, and walks their
 * components for searches. An object without a parent lies in the root list of its scene, and
 * Siblings decides which list is meant. Changes of order raise s_OrderVersion, and a move to
 * another parent ends in Life::Refresh, which wakes or puts to sleep what the new place demands.
 */
#include "Engine/Scene/Life.h"
#include "Engine/Scene/Object.h"
#include "Engine/Scene/Scene.h"
#include <algorithm>

namespace Engine {

std::vector<Object*>& Object::Siblings() const {
    return m_Parent ? m_Parent->m_Children : m_Scene->m_Roots;
}

std::size_t Object::ChildCount() const {
    return m_Children.size();
}
Object* Object::Child(std::size_t index) const {
    return index < m_Children.size() ? m_Children[index] : nullptr;
}
std::vector<Object*> Object::Children() const {
    return m_Children;
}

std::size_t Object::SiblingIndex() const {
    const auto& siblings = Siblings();
    return static_cast<std::size_t>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(std::size_t index) {
    if (IsDestroyed()) return;
    auto& siblings = Siblings();
    const auto old = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    const auto wanted = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    // Rotating only the stretch between the two places keeps the others in order: in A B C D,
    // moving B to 3 gives A C D B, and moving D to 1 gives A D B C.
    if (old < wanted) {
        std::rotate(old, old + 1, wanted + 1);
    } else {
        std::rotate(wanted, old, old + 1);
    }
    ++s_OrderVersion;
}

void Object::SetAsLastSibling() {
    SetSiblingIndex(Siblings().size());
}

bool Object::IsChildOf(const Object* other) const {
    for (const Object* object = this; object; object = object->m_Parent) {
        if (object == other) return true;
    }
    return false;
}

void Object::SetParent(Object* parent, bool keepWorldPlacement) {
    if (parent == m_Parent || IsDestroyed() || (parent && (parent->IsDestroyed() || parent->IsChildOf(this))))
        return;
    // Taken before the links change, since the world placement depends on the old parent, and
    // copied, since WorldMatrix returns a reference.
    const Matrix4 world = WorldMatrix();
    const Quaternion rotation = Rotation();

    // Must come before m_Parent changes, or Siblings would name the new list.
    std::erase(Siblings(), this);
    m_Parent = parent;
    if (parent && parent->m_Scene != m_Scene) SetScene(*parent->m_Scene);
    Siblings().push_back(this);
    ++s_OrderVersion;

    Moved();
    if (keepWorldPlacement) Place(world, rotation);
    // Comes last, so that the hooks find the object at its new place.
    Life::Refresh(*this);
}

// Walks down a path such as "Body/Wheel". Several objects may share a name, so a dead end is no answer yet.
Object* Object::FindIn(const std::vector<Object*>& objects, std::string_view path, bool onlyActive) {
    // For "Body/Wheel" the name is "Body", and the search goes on among its children with "Wheel";
    // without a slash the name is the whole path.
    const std::string_view name = path.substr(0, path.find('/'));
    for (Object* object : objects) {
        if (object->m_Name != name || (onlyActive && !object->m_ActiveInHierarchy)) continue;
        if (name.size() == path.size()) return object;
        if (Object* found = FindIn(object->m_Children, path.substr(name.size() + 1), onlyActive))
            return found;
    }
    return nullptr;
}

Object* Object::Find(std::string_view path) const {
    return FindIn(m_Children, path, false);
}

Object* Object::FindDeep(std::string_view name) const {
    // Direct children win over deeper ones. After that each child is searched to the bottom in
    // turn, so A/X/Wheel is found before B/Wheel.
    for (Object* child : m_Children) {
        if (child->m_Name == name) return child;
    }
    for (Object* child : m_Children) {
        if (Object* found = child->FindDeep(name)) return found;
    }
    return nullptr;
}

Object* Object::FindActive(std::string_view absolutePath) {
    if (absolutePath.starts_with('/')) absolutePath.remove_prefix(1);
    Object* found = nullptr;
    Scene::ForEach([&](const Scene& scene) {
        if (!found) found = FindIn(scene.m_Roots, absolutePath, true);
    });
    return found;
}

std::string Object::Path() const {
    return m_Parent ? m_Parent->Path() + "/" + m_Name : m_Name;
}

namespace {

bool Visit(const Object& object, bool includeInactive, const std::function<bool(Component&)>& visit) {
    // True means go on: an inactive object is passed over with all below it, but its neighbours
    // are still visited.
    if (!includeInactive && !object.IsActiveInHierarchy()) return true;
    for (const auto& component : object.Components()) {
        if (!component->IsDestroyed() && !visit(*component)) return false;
    }
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        if (!Visit(*object.Child(i), includeInactive, visit)) return false;
    }
    return true;
}

}

void Detail::VisitComponents(
    const Object& root, bool includeInactive, const std::function<bool(Component&)>& visit) {
    Visit(root, includeInactive, visit);
}

void Detail::VisitAllComponents(bool includeInactive, const std::function<bool(Component&)>& visit) {
    bool goOn = true;
    Scene::ForEach([&](const Scene& scene) {
        for (const Object* root : scene.Roots()) {
            if (goOn) goOn = Visit(*root, includeInactive, visit);
        }
    });
}

}
