/*
 * Draws all cameras and then the overlays, once a frame. Start hooks this into the frame's Draw
 * stage; DrawFrame sorts the cameras and calls Draw for each, which has Gather collect the world
 * and gives it to the camera's view. The lists that Gather fills are shared and emptied for each
 * camera, so cameras are drawn one after another.
 */
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Display.h"
#include "Engine/Render/Environment.h"
#include "Engine/Render/Gpu.h"
#include "Engine/Render/Light.h"
#include "Engine/Render/Renderer.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>

namespace Engine {

namespace {

struct WorldPart {
    std::string name;
    Drawing::AddLists add;
};

struct OverlayPart {
    std::string name;
    int order;
    Drawing::DrawOver draw;
};

std::vector<WorldPart> s_WorldParts;
std::vector<OverlayPart> s_Overlays;

// Filled anew by each camera; their memory stays.
std::vector<DrawItem> s_Items;
std::vector<DrawListItem> s_Lists;
std::vector<LightSource> s_Lights;

}

void Drawing::Start() {
    Frame::Add(FrameStage::Draw, "Drawing", [](float) {
        // Asked in each frame, so Start may come before the display is opened.
        if (!Display::IsOpen()) return;
        DrawFrame();
        Display::Present();
    });
}

void Drawing::AddToWorld(std::string name, AddLists add) {
    s_WorldParts.push_back({std::move(name), std::move(add)});
}

void Drawing::AddOverlay(std::string name, int order, DrawOver draw) {
    // Finds the place behind parts of the same order, so these are drawn in the order in which
    // they were added.
    const auto next = std::upper_bound(s_Overlays.begin(), s_Overlays.end(), order,
        [](int value, const OverlayPart& part) { return value < part.order; });
    s_Overlays.insert(next, {std::move(name), order, std::move(draw)});
}

// Removes every part of this name, of both kinds. Parts must not be added or removed from within a
// part's own function, since the vectors are being walked then.
void Drawing::Remove(const std::string& name) {
    std::erase_if(s_WorldParts, [&](const WorldPart& part) { return part.name == name; });
    std::erase_if(s_Overlays, [&](const OverlayPart& part) { return part.name == name; });
}

void Drawing::DrawFrame() {
    if (!Gpu::IsReady()) return;
    static std::vector<Camera*> cameras;
    cameras.clear();
    const auto isEarlier = [](const Camera* a, const Camera* b) {
        // False sorts before true, so a camera with a target and order 9 still comes before one
        // for the screen with order 0.
        const auto place = [](const Camera* camera) {
            return std::pair(camera->target == nullptr, camera->order);
        };
        return place(a) < place(b); // pictures that others may show come first
    };
    for (Camera* camera : Roster<Camera>::All()) {
        cameras.insert(std::upper_bound(cameras.begin(), cameras.end(), camera, isEarlier), camera);
    }
    RenderTexture& screen = *Display::Target();
    const auto first = std::ranges::find_if(cameras, [](const Camera* camera) { return !camera->target; });
    // The first camera on the screen can do the clearing if it clears at all and fills the whole
    // target. Otherwise the last frame would show through, so the screen is made black first.
    const bool coversAll = first != cameras.end() && (*first)->clearing != Clearing::Nothing &&
        (*first)->viewport == Rect{0, 0, 1, 1};
    if (!coversAll) screen.Clear({0, 0, 0, 1});
    for (Camera* camera : cameras)
        Draw(*camera);
    for (const OverlayPart& overlay : s_Overlays)
        overlay.draw(screen);
}

void Drawing::Draw(Camera& camera) {
    if (!Gpu::IsReady()) return;
    ViewSettings settings;
    settings.lens = camera.GetLens();
    settings.layers = camera.layers;
    settings.clearing = camera.clearing;
    settings.background = camera.background;
    settings.smoothEdges = camera.smoothEdges;
    camera.m_View.Draw(settings, Gather(camera), camera.target ? *camera.target : *Display::Target());
}

DrawWorld Drawing::Gather(const Camera& camera) {
    s_Items.clear();
    s_Lists.clear();
    s_Lights.clear();
    for (Renderer* renderer : Roster<Renderer>::All())
        renderer->AddTo(s_Items, s_Lists);
    // Unlike renderers, these are told the camera, so their lists can differ from one to the next.
    for (const WorldPart& part : s_WorldParts)
        part.add(camera, s_Lists);
    for (const Light* light : Roster<Light>::All())
        s_Lights.push_back(light->Source());
    DrawWorld world;
    world.items = s_Items;
    world.lists = s_Lists;
    world.lights = s_Lights;
    if (const Environment* environment = Environment::Active()) world.atmosphere = environment->Result();
    return world;
}

}
