/*
 * Sets up what is needed to look at one piece of content by its name. A scene file goes before a
 * template of the same name. A template with a UIRect at its root is put on a canvas over a plain
 * ground; any other gets light and a camera placed by the bounds of its renderers.
 */
#include "Engine/Preview.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Environment.h"
#include "Engine/Render/Light.h"
#include "Engine/Render/Renderer.h"
#include "Engine/Scene/Scene.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Picture.h"

namespace Engine {

namespace {

constexpr Color Ground{0.83f, 0.93f, 0.97f, 1};

bool IsThere(const std::string& folder, const std::string& name) {
    return std::filesystem::exists(Folders::Content() / folder / (name + ".json"));
}

void ShowOnScreen(const Template& original) {
    Object* canvas = Object::Create("Canvas");
    canvas->Add<Canvas>();
    auto* scaler = canvas->Add<ScreenScaler>();
    canvas->Add<UIRaycaster>();
    Object::Create("Events")->Add<EventSystem>();
    Object* ground = Object::Create("Ground", canvas);
    ground->Add<Picture>()->SetColor(Ground);
    UIRect::Of(*ground).Fill();
    const UIRect& rect = UIRect::Of(*original.Copy(canvas));
    // Between separate anchors the size follows the canvas, so there is nothing to enlarge.
    if (rect.GetAnchors().min != rect.GetAnchors().max) return;
    // Small things are shown larger, so that their edges can be judged.
    const Vector2 room = scaler->Reference() / (rect.Size() * 1.5f);
    // A smaller reference shows things larger. With a reference of 1920 x 1080, a rect of 640 x
    // 360 has room for a factor of 2, which gives 960 x 540. The lower bound of 1 means that large
    // things are not shrunk.
    scaler->SetReference(scaler->Reference() / std::clamp(std::min(room.x, room.y), 1.0f, 3.0f));
}

void ShowInWorld(const Template& original) {
    Bounds bounds;
    for (const Renderer* renderer : original.Copy()->GetAllInChildren<Renderer>())
        bounds.Add(renderer->WorldBounds());
    // Without a renderer, a single point gives the camera something to look at.
    if (bounds.IsEmpty()) bounds.Add(Vector3(0));
    Object::Create("Environment")->Add<Environment>();
    Object* sun = Object::Create("Sun");
    sun->Add<Light>();
    sun->SetLocalEuler({40, 190, 0});
    Object* eye = Object::Create("Camera");
    auto* camera = eye->Add<Camera>();
    camera->fieldOfView = 30;
    camera->clearing = Clearing::Plain;
    camera->background = Ground;
    eye->SetLocalEuler({18, 210, 0});
    // Backs away by twice the diagonal: 10 for a size of (3, 4, 0). The sphere around the bounds
    // then reaches about 14.5 degrees from the middle, just within half of the 30 degree view.
    eye->SetPosition(bounds.Center() - eye->Forward() * (2 * glm::length(bounds.Size()) + camera->nearest));
}

}

bool Preview(const std::string& name) {
    if (IsThere("scenes", name)) return Scene::Load(name) != nullptr;
    const Template* original = Template::Find(name);
    if (!original) return false;
    if (original->Original().Get<UIRect>())
        ShowOnScreen(*original);
    else
        ShowInWorld(*original);
    return true;
}

}
