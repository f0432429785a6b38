#include "Engine/Assets/TemplateReader.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/MainThread.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Life.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

namespace {

class Loading final : public Operation {
public:
    bool IsDone() const override { return m_IsDone; }
    void Finish() { m_IsDone = true; }

private:
    bool m_IsDone = false;
};

}

// A scene's file looks like a template's; what stands below its root are the scene's own roots.
std::shared_ptr<Operation> Scene::Load(std::string_view name) {
    const std::string file = "scenes/" + std::string(name) + ".json";
    std::optional<std::string> text = ReadFile(Folders::Content() / file);
    if (!text) {
        LogError("There is no scene " + std::string(name));
        return nullptr;
    }
    // Whoever asked goes on first: he may still have things to put away.
    const auto loading = std::make_shared<Loading>();
    MainThread::Post([loading, file, name = std::string(name), text = std::move(*text)] {
        const TemplateReader reader(name, text);
        for (const std::string& problem : reader.Problems())
            LogError("content/" + file + ":" + problem);
        Scene::Create(name)->Unpack(*reader.Root());
        loading->Finish();
    });
    return loading;
}

// Everything arrives asleep, so that creation hooks find the whole scene.
void Scene::Unpack(Object& container) {
    m_IsAwake = false;
    Take(container);
    for (Object* root : container.Children())
        root->SetParent(nullptr, false);
    container.DestroyImmediately();
    m_IsAwake = true;
    for (Object* root : Roots())
        Life::Refresh(*root);
}

}
