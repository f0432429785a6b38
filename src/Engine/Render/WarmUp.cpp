/*
 * Draws small scenes into an off-screen target, so that the shader programs they need are built
 * before play. The step counter and the Stage live on between calls: steps 0 to 3 draw a clipped
 * 2D list, steps 4 to 16 draw boxes with one entry of Looks each. The Stage is made when first
 * needed and dropped at the end or when the display is gone. The counter is kept, so a finished
 * warm-up does not start over.
 */
#include "Engine/Render/WarmUp.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Gpu.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/RenderTexture.h"
#include "Engine/Render/Shapes.h"
#include "Engine/Render/View.h"

namespace Engine {

namespace {

struct Look {
    const char* shader;
    Surface surface;
    bool textured;
    bool shiny;
    bool skinned;
};

// The most common ones first.
constexpr Look Looks[] = {
    {"Lit", Surface::Opaque, false, false, false},
    {"Lit", Surface::Opaque, false, true, false},
    {"Lit", Surface::Opaque, true, true, false},
    {"Lit", Surface::Opaque, true, true, true},
    {"Lit", Surface::Opaque, false, true, true},
    {"Lit", Surface::Transparent, false, true, false},
    {"Lit", Surface::Transparent, true, true, false},
    {"Lit", Surface::Cutout, true, true, false},
    {"Unlit", Surface::Opaque, false, false, false},
    {"Unlit", Surface::Opaque, true, false, false},
    {"Unlit", Surface::Transparent, false, false, false},
    {"Unlit", Surface::Transparent, true, false, false},
    {"Unlit On Top", Surface::Transparent, true, false, false},
};

/// A small scene to draw with each of them.
class Stage {
public:
    Stage() {
        MeshData data = Shapes::Box();
        // The plain mesh has to be made before the data gets its joints, as both come from the
        // same box.
        m_Plain = Mesh::Create(data);
        data.joints.resize(data.positions.size());
        // All weight lies on the first of a vertex's four joints.
        data.weights.assign(data.positions.size(), {1, 0, 0, 0});
        m_Skinned = Mesh::Create(std::move(data));
    }

    void DrawWorld(const Look& look) {
        const auto material = Material::Create("warm-up", look.shader);
        material->SetSurface(look.surface);
        // Shiny looks keep the specular colour that a new material comes with.
        if (!look.shiny) material->Look().specular = {0, 0, 0};
        if (look.textured)
            material->Look().texture = Texture::Create(Image(8, 8, Pixel()), {.wrap = TextureWrap::Repeat});
        DrawItem items[2]; // one that stands still and one that moves
        for (DrawItem& item : items) {
            item.mesh = (look.skinned ? m_Skinned : m_Plain).get();
            item.material = material.get();
            if (look.skinned) item.joints = &m_Joints;
        }
        items[0].still = true;
        DrawList2D list;
        list.AddRect({0, 0, 1, 1}, Pixel());
        const DrawListItem lists[] = {{&list}};
        const LightSource lights[] = {LightSource()};
        Engine::DrawWorld world;
        // The world only holds spans and the items only pointers, so the arrays, the list and the
        // material must outlive the Draw calls below.
        world.items = items;
        world.lists = lists;
        world.lights = lights;
        ViewSettings settings;
        settings.lens.position = {0, 0, -5};
        for (int frame = 0; frame < 3; ++frame)
            m_View.Draw(settings, world, *m_Target); // the third keeps what rests
    }

    void DrawScreen(bool alone, bool round) {
        DrawList2D list;
        // A radius of 0 keeps the clip's corners square, 5 rounds them.
        list.PushClip({0, 0, 20, 20}, round ? 5.0f : 0.0f);
        list.AddRect({0, 0, 20, 20}, Pixel(),
            Texture::Create(
                Image(8, 8, Pixel()), {.wrap = alone ? TextureWrap::Repeat : TextureWrap::Clamp}));
        list.DrawTo(*m_Target);
    }

private:
    // Like screens, no power of two in size: software drawing has other shaders for those.
    std::shared_ptr<RenderTexture> m_Target = RenderTexture::Create(36, 20);
    std::shared_ptr<Mesh> m_Plain, m_Skinned;
    std::vector<Matrix4> m_Joints{Matrix4(1)};
    View m_View;
};

}

bool WarmUpDrawing() {
    static std::size_t step = 0;
    static std::unique_ptr<Stage> stage;
    constexpr std::size_t screenLooks = 4;
    // Step 17 is the end: 4 screen looks and 13 world looks. Without a display the step stays
    // where it is.
    if (!Gpu::IsReady() || step == screenLooks + std::size(Looks)) {
        stage = nullptr;
        return false;
    }
    if (!stage) stage = std::make_unique<Stage>();
    // The two low bits go through the four combinations: step 1 is alone, step 2 is round, step 3
    // is both.
    if (step < screenLooks)
        stage->DrawScreen(step & 1, step & 2);
    else
        stage->DrawWorld(Looks[step - screenLooks]);
    ++step;
    return true;
}

}
