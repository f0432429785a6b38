/*
 * Checks which scene objects belong to, what outlives an unloaded scene, and how a scene is read
 * from JSON. Loading and unloading return an operation that is finished over the following frames,
 * so a test that expects it to be done calls Frame::Run first. The fixture's Frame::Reset keeps
 * the scenes of one test from the next.
 */
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Scene.h"
#include "LogCapture.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

/// Looks for its neighbour when it is created.
struct Neighbour : Component {
    static void Describe(TypeBuilder<Neighbour>& type) {
        type.Base<Component>().Field("Other", &Neighbour::other);
    }
    // True only if the field was already filled in and an active Neighbour can already be found
    // when this is called.
    void Created() override { foundOther = other && !FindAll<Neighbour>().empty(); }

    Ref<Neighbour> other;
    bool foundOther = false;
};

struct SceneTest : testing::Test {
    ~SceneTest() override { Frame::Reset(); }
};

}

TEST_F(SceneTest, ObjectsBelongToTheActiveScene) {
    Scene& first = Scene::Active();
    Object* old = Object::Create("old");
    Scene* second = Scene::Create("second");
    EXPECT_EQ(&Scene::Active(), &first);
    second->MakeActive();
    Object* object = Object::Create("new");
    Object* child = Object::Create("child", object);
    EXPECT_EQ(child->GetScene(), second);
    // The child comes along with its parent, and the object lines up behind the roots already
    // there.
    first.Take(*object);
    EXPECT_EQ(child->GetScene(), &first);
    EXPECT_EQ(first.Roots(), (std::vector<Object*>{old, object}));
    EXPECT_TRUE(second->Roots().empty());
}

TEST_F(SceneTest, UnloadingDestroysAllButTheSurvivors) {
    Scene* scene = Scene::Create("table");
    scene->MakeActive();
    const Ref<Object> gone = Object::Create("gone");
    Object* kept = Object::Create("kept");
    kept->SurviveSceneLoads();
    const auto unloading = Scene::Unload("table");
    // Objects are gone as soon as the call returns, while the operation itself is given two frames
    // to finish.
    EXPECT_FALSE(gone);
    EXPECT_EQ(Scene::Find("table"), nullptr);
    EXPECT_EQ(Object::FindActive("kept"), kept);
    EXPECT_NE(&Scene::Active(), scene);
    Frame::Run();
    Frame::Run();
    EXPECT_TRUE(unloading->IsDone());
    EXPECT_EQ(Scene::Unload("table"), nullptr);
}

TEST_F(SceneTest, TemplatesNeverWake) {
    Object* original = Object::Create("original");
    original->SetActive(false);
    original->Add<Neighbour>();
    // Taken while inactive; switching it on afterwards must neither wake it nor list it, even in a
    // search that includes inactive components.
    Scene::OfTemplates().Take(*original);
    original->SetActive(true);
    EXPECT_FALSE(original->IsActiveInHierarchy());
    EXPECT_TRUE(FindAll<Neighbour>(true).empty());
    original->DestroyImmediately();
}

TEST_F(SceneTest, LoadsFromItsFile) {
    // The type must be known before the file is read, since "Neighbour" in the JSON names it and
    // "Other" names its field.
    Types::Register<Neighbour>();
    const Folders::Temporary folder;
    Folders::SetContent(folder.Path());
    ASSERT_TRUE(WriteFile(folder.Path() / "scenes/Table.json", R"({
        // two that know each other, and one that sleeps
        "children": [
            {"name": "a", "position": [1, 2, 3], "Neighbour": {"Other": "/b"}},
            {"name": "b", "Neighbour": {"Other": "/a"}},
            {"name": "off", "active": false, "Neighbour": {}}
        ]
    })"));
    const auto loading = Scene::Load("Table");
    ASSERT_TRUE(loading);
    EXPECT_FALSE(loading->IsDone());
    Frame::Run();
    EXPECT_TRUE(loading->IsDone());
    const Scene* scene = Scene::Find("Table");
    ASSERT_TRUE(scene);
    ASSERT_EQ(scene->Roots().size(), 3u);
    EXPECT_EQ(scene->Roots()[0]->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(FindAll<Neighbour>().size(), 2u);
    // The object a refers to b, which comes later in the file, so this holds only if references
    // are filled in before Created is called.
    for (const Neighbour* neighbour : FindAll<Neighbour>())
        EXPECT_TRUE(neighbour->foundOther);

    const LogCapture log;
    EXPECT_EQ(Scene::Load("Unknown"), nullptr);
    EXPECT_TRUE(log.Contains("Unknown"));
}
