/*
 * Keeps the list of loaded scenes and the active one, and moves root objects between scenes.
 * Create appends to the list; Find and Unload search it by name and take the first match. The
 * scenes for templates and survivors stand outside the list and are made at first use.
 */
#include "Engine/Scene/Scene.h"
#include "Engine/Core/MainThread.h"
#include "Engine/Scene/Life.h"
#include <algorithm>

namespace Engine {

namespace {

struct Scenes {
    std::vector<std::unique_ptr<Scene>> loaded;
    Scene* active = nullptr;
};

// Never freed, like all that templates need while the program's statics die.
Scenes& The() {
    static auto* const scenes = new Scenes;
    return *scenes;
}

/// Done from the beginning.
class Done final : public Operation {
public:
    bool IsDone() const override { return true; }
};

}

std::vector<Object*> Scene::Roots() const {
    return m_Roots;
}

Scene* Scene::Create(std::string name) {
    auto scene = std::make_unique<Scene>();
    scene->m_Name = std::move(name);
    // The list holds pointers, so this address stays valid when the list grows.
    return The().loaded.emplace_back(std::move(scene)).get();
}

Scene* Scene::Find(std::string_view name) {
    const auto& scenes = All();
    const auto found = std::find_if(
        scenes.begin(), scenes.end(), [name](const auto& scene) { return scene->m_Name == name; });
    return found != scenes.end() ? found->get() : nullptr;
}

const std::vector<std::unique_ptr<Scene>>& Scene::All() {
    return The().loaded;
}

Scene& Scene::OfTemplates() {
    static auto* const scene = [] {
        auto* made = new Scene;
        made->m_Name = "Templates";
        made->m_IsAwake = false;
        return made;
    }();
    return *scene;
}

Scene& Scene::OfSurvivors() {
    static auto* const scene = [] {
        auto* made = new Scene;
        made->m_Name = "Survivors";
        return made;
    }();
    return *scene;
}

void Scene::ForEach(const std::function<void(const Scene&)>& call) {
    for (const auto& scene : All())
        call(*scene);
    call(OfSurvivors());
}

Scene& Scene::Active() {
    // Chosen only when asked for, also after Unload has cleared it: the last scene in the list, or
    // a new one.
    if (!The().active) The().active = All().empty() ? Create("Main") : All().back().get();
    return *The().active;
}

void Scene::MakeActive() {
    The().active = this;
}

void Scene::Take(Object& root) {
    if (root.m_Parent || root.m_Scene == this || root.IsDestroyed()) return;
    // Must come before SetScene, while the object still names the scene that it leaves.
    std::erase(root.m_Scene->m_Roots, &root);
    m_Roots.push_back(&root);
    root.SetScene(*this);
    Life::Refresh(root);
}

std::shared_ptr<Operation> Scene::Unload(std::string_view name) {
    auto& loaded = The().loaded;
    const auto found = std::find_if(
        loaded.begin(), loaded.end(), [name](const auto& scene) { return scene->m_Name == name; });
    if (found == loaded.end()) return nullptr;
    // Taken over before the erase, which would otherwise destroy the scene while its objects still
    // need it.
    const std::shared_ptr<Scene> scene = std::move(*found);
    loaded.erase(found);
    if (The().active == scene.get()) The().active = nullptr;
    // Roots gives a copy, so the loop holds even if the scene's own list changes meanwhile.
    for (Object* root : scene->Roots())
        root->Destroy();
    MainThread::Post([scene] {}); // its objects refer to it until the end of the frame
    return std::make_shared<Done>();
}

void Scene::CloseAll() {
    // Where names repeat, an earlier scene may go first; each pass still removes one, so the loop
    // ends.
    while (!All().empty())
        Unload(std::string(All().back()->m_Name));
    for (Object* root : OfSurvivors().Roots())
        root->Destroy();
}

}
