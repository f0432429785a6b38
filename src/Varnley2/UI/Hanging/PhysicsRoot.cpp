/*
 * Keeps a scaled copy of a menu's hanging boxes in a scene of its own, steps it and writes the
 * result back to the screen. MenuPhysicsRoot creates the PhysicsRoot, whose UpdateHierarchy copies
 * the objects leading to each box and then has the boxes add their bodies. Each SimulateStep moves
 * the world on and goes through the registry, which ties screen objects to copies for both sides.
 */
#include "Varnley2/UI/Hanging/PhysicsRoot.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Types.h"
#include "Engine/Physics2D/World2D.h"
#include "Engine/Scene/Scene.h"
#include "Varnley2/UI/Hanging/HangingBox.h"
#include <algorithm>

namespace VRN2 {

using Engine::Object;

Object* PhysicsRoot::TransformRegistry::OneWay(const Object& uiObject) const {
    const auto found =
        std::ranges::find_if(m_Pairs, [&](const Pair& pair) { return pair.first.Get() == &uiObject; });
    return found == m_Pairs.end() ? nullptr : found->second.Get();
}

Object* PhysicsRoot::TransformRegistry::OrAnother(const Object& copy) const {
    const auto found =
        std::ranges::find_if(m_Pairs, [&](const Pair& pair) { return pair.second.Get() == &copy; });
    return found == m_Pairs.end() ? nullptr : found->first.Get();
}

// Matches either side of a pair, so the screen's object or its copy will do. Neither object is
// destroyed.
void PhysicsRoot::TransformRegistry::Remove(const Object& object) {
    std::erase_if(m_Pairs,
        [&](const Pair& pair) { return pair.first.Get() == &object || pair.second.Get() == &object; });
}

// Scale and flag are taken over once; later changes to the component don't reach this root.
PhysicsRoot::PhysicsRoot(const MenuPhysicsRoot& owner)
    : PhysicsRoot(owner.GetObject(), owner.PhysicsScale(), owner.ReadUITransformsEachFrame()) {}

PhysicsRoot::PhysicsRoot(Object& uiRoot, float physicsScale, bool readUITransformsEachFrame)
    : ReadUITransformsEachFrame(readUITransformsEachFrame), m_UIRoot(&uiRoot), m_PhysicsScale(physicsScale) {}

void PhysicsRoot::CreateWorld() {
    const std::string name = "Physics_" + m_UIRoot->Name();
    m_SceneName = name;
    // A taken name gets a number: Physics_Menu, then Physics_Menu0, then Physics_Menu1.
    for (int i = 0; Engine::Scene::Find(m_SceneName); ++i)
        m_SceneName = name + std::to_string(i);
    Engine::Scene* scene = Engine::Scene::Create(m_SceneName);
    m_World = Engine::World2D::Of(*scene);
    // SimulateStep alone moves this world on, so that reading and writing back happen around each
    // step.
    m_World->stepsItself = false;
    Object* root = Object::Create(m_UIRoot->Name());
    scene->Take(*root);
    m_PhysicsRoot = root;
    // Lets a box on the root itself find its holder, as TransformKey then returns just the root.
    m_Registry.Register(*m_UIRoot, *root);
}

void PhysicsRoot::UpdateHierarchy() {
    if (!m_PhysicsRoot) CreateWorld();
    m_Boxes.clear();
    for (HangingBox* box : m_UIRoot->GetAllInChildren<HangingBox>(true)) {
        if (!box->IsEnabled()) continue;
        m_Boxes.emplace_back(box);
        Object* parent = m_PhysicsRoot.Get();
        for (Object* object : TransformKey(*m_UIRoot, box->GetObject())) {
            Object* copy = m_Registry.OneWay(*object);
            if (!copy) {
                copy = Object::Create(object->Name(), parent);
                m_Registry.Register(*object, *copy);
            }
            parent = copy;
        }
    }
    // A second pass, because each box looks up its holder's copy, which the loop above registers.
    for (const auto& box : m_Boxes)
        box->RebuildPhysicsModel(*this);
}

void PhysicsRoot::SimulateStep(float) {
    if (!m_World || !m_PhysicsRoot) return;
    if (ReadUITransformsEachFrame) {
        for (const auto& box : m_Boxes) {
            if (box) box->RebuildPhysicsModel(*this);
        }
    }
    // The step has a fixed length; the argument is not used.
    m_World->Step(Engine::Time::FixedStep);
    for (const auto& [uiObject, copy] : m_Registry.Pairs()) {
        // The root is left out, so the menu as a whole stays where the screen has it.
        if (!uiObject || !copy || copy == m_PhysicsRoot) continue;
        uiObject->SetLocalPosition(copy->LocalPosition() / m_PhysicsScale);
        const Engine::Vector3 turn = uiObject->LocalEuler();
        // The flat world knows only the turn about z; x and y stay as the screen has them.
        uiObject->SetLocalEuler({turn.x, turn.y, copy->LocalEuler().z});
    }
}

// Clearing the name makes a second call harmless, and without a world SimulateStep returns at
// once.
void PhysicsRoot::Destroy() {
    if (!m_SceneName.empty()) Engine::Scene::Unload(m_SceneName);
    m_SceneName.clear();
    m_World = nullptr;
}

// For root/A/B it gives A, B: parents come first, so UpdateHierarchy can create each copy below
// the one before.
std::vector<Object*> PhysicsRoot::TransformKey(const Object& root, Object& transform) {
    std::vector<Object*> key{&transform};
    if (&transform == &root) return key;
    for (Object* parent = transform.Parent(); parent && parent != &root; parent = parent->Parent())
        key.insert(key.begin(), parent);
    return key;
}

void MenuPhysicsRoot::Describe(Engine::TypeBuilder<MenuPhysicsRoot>& type) {
    type.Base<Component>()
        .Field("physicsScale", &MenuPhysicsRoot::m_PhysicsScale)
        .Field("applyUITransformsEachFrame", &MenuPhysicsRoot::m_ApplyUITransformsEachFrame);
}

void MenuPhysicsRoot::Init() {
    const Object* parent = GetObject().Parent();
    if (m_PhysicsRoot || (parent && parent->GetInParents<MenuPhysicsRoot>())) return;
    m_PhysicsRoot = std::make_unique<VRN2::PhysicsRoot>(*this);
    m_PhysicsRoot->UpdateHierarchy();
}

void MenuPhysicsRoot::FixedStep(float dt) {
    if (m_PhysicsRoot) m_PhysicsRoot->SimulateStep(dt);
}

void MenuPhysicsRoot::Destroyed() {
    if (m_PhysicsRoot) m_PhysicsRoot->Destroy();
}

}
