/*
 * Builds small scenes from components, draws them and reads back pixels to see what cameras, mesh
 * renderers and sprites put on the screen or into a texture. Other tests need no drawing: they ask
 * about visibility, material copies and objects described by templates. The fixture supplies boxes
 * in plain colors and a camera with a blue background, so a blue pixel means that nothing covered
 * it. Frame state is reset after each test.
 */
#include "Engine/Assets/Template.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Light.h"
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Render/RenderTypes.h"
#include "Engine/Render/Shapes.h"
#include "Engine/Render/SpriteRenderer.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "Screen.h"

using namespace Engine;

namespace {

class RenderComponents : public OnScreen {
protected:
    ~RenderComponents() override { Frame::Reset(); }

    MeshRenderer* AddBox(const Vector3& position, const Color& color) {
        Object* object = Object::Create("box");
        object->SetPosition(position);
        auto* renderer = object->Add<MeshRenderer>();
        renderer->SetMesh(Mesh::Create(Shapes::Box()));
        // Unlit paint keeps its color whatever the lights are, so a pixel can be compared with it
        // directly. Each call makes a material of its own.
        auto material = Material::Create("paint", "Unlit");
        material->SetColor("_Color", color);
        renderer->SetSharedMaterials({material});
        return renderer;
    }

    Camera* AddCamera() {
        auto* camera = Object::Create("camera")->Add<Camera>();
        camera->GetObject().SetPosition({0, 0, -10});
        camera->clearing = Clearing::Plain;
        camera->background = {0, 0, 1, 1};
        return camera;
    }
};

}

TEST_F(RenderComponents, ScenesAppearOnTheScreen) {
    Camera* camera = AddCamera();
    MeshRenderer* box = AddBox({2, 1, 0}, {1, 0, 0});
    // Draws a new frame on each call, so it shows changes made since the last one, then finds the
    // pixel by projecting the world point through the camera.
    const auto look = [&](const Vector3& world) {
        Drawing::DrawFrame();
        const Vector3 screen = camera->WorldToScreen(world);
        return SeenAt(Display::Capture(), static_cast<int>(screen.x), static_cast<int>(screen.y));
    };
    ExpectColor(look({2, 1, 0}), {255, 0, 0});
    ExpectColor(look({-2, 1, 0}), {0, 0, 255});
    box->GetObject().SetPosition({-2, 1, 0});
    ExpectColor(look({-2, 1, 0}), {255, 0, 0});
    box->GetObject().SetActive(false);
    ExpectColor(look({-2, 1, 0}), {0, 0, 255});
    // Switched on again first, so that the blue seen next comes from the destruction and not from
    // the box being inactive.
    box->GetObject().SetActive(true);
    box->GetObject().DestroyImmediately();
    ExpectColor(look({-2, 1, 0}), {0, 0, 255});
}

TEST_F(RenderComponents, OwnMaterialsChangeOneRenderer) {
    MeshRenderer* first = AddBox({0, 0, 0}, {1, 0, 0});
    MeshRenderer* second = AddBox({0, 0, 0}, {1, 0, 0});
    const auto shared = first->SharedMaterials()[0];
    // AddBox gave the two boxes separate paints; only from here on do they share one, which the
    // green must not reach.
    second->SetSharedMaterials({shared});
    second->OwnMaterial()->SetColor("_Color", {0, 1, 0});
    EXPECT_EQ(second->OwnMaterial(), second->SharedMaterials()[0]); // copied once
    EXPECT_EQ(first->SharedMaterials()[0]->GetColor("_Color"), Color(1, 0, 0));
    EXPECT_EQ(second->SharedMaterials()[0]->Name(), "paint");
    // Setting the materials anew drops the earlier copy, so asking for an own material has to copy
    // again instead of handing out the shared one.
    second->SetSharedMaterials({shared});
    EXPECT_NE(second->OwnMaterial(), shared);
}

TEST_F(RenderComponents, VisibleIsWhatACameraSees) {
    Camera* camera = AddCamera();
    MeshRenderer* box = AddBox({0, 0, 0}, {});
    EXPECT_TRUE(box->IsVisible());
    // The camera stands at z -10 and looks along positive z, so -20 is behind it.
    box->GetObject().SetPosition({0, 0, -20});
    EXPECT_FALSE(box->IsVisible());
    // Back in view, so that only the layer can hide the box.
    box->GetObject().SetPosition({0, 0, 0});
    box->GetObject().SetLayer(4);
    camera->layers = 1;
    EXPECT_FALSE(box->IsVisible());
    EXPECT_EQ(Camera::Main(), camera);
    camera->SetEnabled(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}

TEST_F(RenderComponents, SpritesStandOnTheirPivot) {
    Camera* camera = AddCamera();
    auto* renderer = Object::Create("sprite")->Add<SpriteRenderer>();
    renderer->SetSprite(Sprite::Create(Texture::Create(Image(200, 100, {0, 255, 0})), Vector2(0, 0)));
    // 200 by 100 pixels make 2 by 1 units, so 100 pixels go to a unit. The pivot (0, 0) puts the
    // lower left corner on the object's position.
    EXPECT_EQ(renderer->WorldBounds().Size(), Vector3(2, 1, 0));
    renderer->color = {1, 1, 1, 0.5f};
    Drawing::DrawFrame();
    const Image seen = Display::Capture();
    const auto look = [&](const Vector3& world) {
        const Vector3 screen = camera->WorldToScreen(world);
        return SeenAt(seen, static_cast<int>(screen.x), static_cast<int>(screen.y));
    };
    // Green at half strength over the blue background: 255 * 0.5 in each of the two.
    ExpectColor(look({1.8f, 0.8f, 0}), {0, 128, 127});
    ExpectColor(look({-0.2f, 0.5f, 0}), {0, 0, 255});
}

TEST_F(RenderComponents, CamerasDrawIntoTexturesFirst) {
    AddBox({0, 0, 0}, {1, 0, 0});
    Camera* camera = AddCamera();
    camera->target = RenderTexture::Create(64, 64);
    // A camera that draws into a texture doesn't count as the main one.
    EXPECT_EQ(Camera::Main(), nullptr);
    std::vector<std::string> order;
    // Added in the wrong order on purpose: the number decides who draws first, not the time of
    // adding.
    Drawing::AddOverlay("second", 2, [&](RenderTexture&) { order.push_back("second"); });
    Drawing::AddOverlay("first", 1, [&](RenderTexture&) { order.push_back("first"); });
    Drawing::DrawFrame();
    ExpectColor(SeenAt(camera->target->Read(), 32, 32), {255, 0, 0});
    // No camera draws to the screen here, so it stays black and doesn't even get the blue
    // background.
    ExpectColor(SeenAt(Display::Capture(), 32, 32), {0, 0, 0});
    EXPECT_EQ(order, (std::vector<std::string>{"first", "second"}));
    // The overlays hold a reference to the local list, so they must be removed before the test
    // returns. The frame after that shows that neither is called again.
    Drawing::Remove("first");
    Drawing::Remove("second");
    Drawing::DrawFrame();
    EXPECT_EQ(order.size(), 2u);
}

TEST_F(RenderComponents, TemplatesDescribeThem) {
    // The types have to be registered before the template is read, as the text refers to them by
    // name.
    RegisterRenderTypes();
    const auto scene = Template::Read("test", R"({ "name": "Lamp",
        "MeshRenderer": { "mesh": "sphere", "still": true },
        "Light": { "kind": "Spot", "color": "#FF0000", "range": 5 } })");
    // The message after << is evaluated only on failure, so front() is never called on an empty
    // list.
    EXPECT_TRUE(scene->Problems().empty()) << scene->Problems().front();
    const Object* lamp = scene->Copy();
    ASSERT_NE(lamp->Get<MeshRenderer>(), nullptr);
    EXPECT_NE(lamp->Get<MeshRenderer>()->GetMesh(), nullptr);
    EXPECT_TRUE(lamp->Get<MeshRenderer>()->still);
    EXPECT_EQ(lamp->Get<Light>()->kind, LightSource::Kind::Spot);
    EXPECT_EQ(lamp->Get<Light>()->color, Color(1, 0, 0));
}
