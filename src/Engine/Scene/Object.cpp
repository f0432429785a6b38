/*
 * Makes objects and components and passes on to Life whatever has to call hooks. The methods here
 * set an object's own fields, while Life works out what follows for the subtree. Adopt gives a new
 * component its object, hooks and update order before Life::Begin, because the first hooks and the
 * frame's lists rely on them.
 */
#include "Engine/Scene/Object.h"
#include "Engine/Core/Log.h"
#include "Engine/Scene/Life.h"
#include "Engine/Scene/Scene.h"
#include <algorithm>

namespace Engine {

Object::Object(std::string name) : m_Name(std::move(name)) {}
Object::~Object() = default;

Object* Object::Create(std::string name, Object* parent) {
    auto* object = new Object(std::move(name));
    object->m_Parent = parent;
    object->m_Scene = parent ? parent->m_Scene : &Scene::Active();
    // Copied without a Refresh, as a new object has no components or children to wake. Siblings
    // needs m_Parent and m_Scene set before the next line.
    object->m_ActiveInHierarchy = parent ? parent->m_ActiveInHierarchy : object->m_Scene->m_IsAwake;
    object->Siblings().push_back(object);
    return object;
}

void Object::Destroy() {
    Life::Destroy(*this);
}
void Object::DestroyImmediately() {
    Life::DestroyImmediately(*this);
}

void Object::DestroyChildren() {
    // Walks a copy, as Destroy takes the child out of m_Children.
    for (Object* child : Children())
        child->Destroy();
}

void Object::SetActive(bool active) {
    if (m_Active == active) return;
    m_Active = active;
    Life::Refresh(*this);
}

void Object::SetLayer(int layer, bool withChildren) {
    // Held in one byte, so a layer must lie in 0 to 255.
    m_Layer = static_cast<std::uint8_t>(layer);
    if (!withChildren) return;
    for (Object* child : m_Children)
        child->SetLayer(layer, true);
}

void Object::SurviveSceneLoads() {
    Scene::OfSurvivors().Take(*this);
}

void Object::SetScene(Scene& scene) {
    // Changes only the links of the subtree; the lists of roots are up to the caller.
    m_Scene = &scene;
    for (Object* child : m_Children)
        child->SetScene(scene);
}

void Object::Adopt(std::unique_ptr<Component> component, std::uint8_t hooks, int updateOrder) {
    component->m_Object = this;
    component->m_Hooks = hooks;
    component->m_UpdateOrder = updateOrder;
    Life::Begin(*m_Components.emplace_back(std::move(component)));
}

Component* Object::Add(const TypeInfo& type) {
    void* made = type.Is<Component>() ? type.Make() : nullptr;
    if (!made) {
        LogError(type.FullName() + " is no component that could be made");
        return nullptr;
    }
    // The cast from void* needs the address of the Component part, which CastTo gets from that of
    // the whole object.
    std::unique_ptr<Component> component(static_cast<Component*>(type.CastTo(TypeOf<Component>(), made)));
    Component* result = component.get();
    Adopt(std::move(component), type.Hooks(), type.UpdateOrder());
    return result;
}

}
