/*
 * Draws a small scene through View and checks pixels, or the counts of calls and triangles. The
 * fixture holds the scene as plain members; a test changes items, lights, lists or settings, and
 * the next Drawn builds a DrawWorld from them, draws it to the target and reads it back. Drawn
 * without a view uses a new one, while Drawn(view) lets a test carry one view over several frames.
 * Looking straight down, world x runs to the right and world z up the picture, so a point at x and
 * z lands on pixel 100 + 10x, 100 + 10z.
 */
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/Shapes.h"
#include "Engine/Render/View.h"
#include "Screen.h"
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

using namespace Engine;

namespace {

Matrix4 Moved(float x, float y, float z) {
    return glm::translate(Matrix4(1), {x, y, z});
}

/// A white floor with a box over it, seen from above, with the sun on the left.
class Views : public OnScreen {
protected:
    std::shared_ptr<Mesh> floor = Mesh::Create(Shapes::Plane({20, 20}));
    std::shared_ptr<Mesh> box = Mesh::Create(Shapes::Box());
    std::shared_ptr<Material> white = Material::Create("white");
    std::shared_ptr<Material> red = Material::Create("red", "Unlit");
    std::shared_ptr<RenderTexture> target = RenderTexture::Create(200, 200);
    std::vector<DrawItem> items;
    std::vector<LightSource> lights{LightSource()};
    std::vector<DrawListItem> lists;
    ViewSettings settings;

    Views() {
        red->SetColor("_Color", {1, 0, 0});
        // No shine, so pixels of the lit floor can be compared with one another.
        white->SetColor("_SpecColor", {0, 0, 0});
        settings.lens.position = {0, 20, 0};
        settings.lens.rotation = LookRotation({0, -1, 0}, {0, 0, 1});
        settings.lens.flat = true;
        settings.lens.flatSize = 10; // ten pixels a metre, the middle at 100, 100
        // The sun falls at 45 degrees towards positive x, so a shadow on the floor lies as far to
        // the right as the thing is high.
        lights[0].direction = Normalized({1, -1, 0});
        // The floor is items[0] and the sun lights[0]; tests reach for them by these numbers.
        AddItem(floor, white, Matrix4(1)).still = true;
    }

    DrawItem& AddItem(
        const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material, const Matrix4& world) {
        DrawItem item;
        // The item holds bare pointers, so whoever adds it must keep mesh and material alive until
        // the last drawing.
        item.mesh = mesh.get();
        item.material = material.get();
        item.world = world;
        items.push_back(item);
        // The reference is good only until the next AddItem, since the vector may move its
        // contents.
        return items.back();
    }

    Image Drawn(View& view) {
        DrawWorld world;
        world.items = items;
        world.lights = lights;
        world.lists = lists;
        view.Draw(settings, world, *target);
        return target->Read();
    }
    Image Drawn() {
        View view;
        return Drawn(view);
    }
};

}

TEST_F(Views, ThingsAppearWhereTheLensSaysAndThrowShadows) {
    // The box at x -5, z 5 appears at (50, 150). Being 2 high, it throws its shadow to x -3, which
    // is pixel 70.
    AddItem(box, red, Moved(-5, 2, 5));
    const Image seen = Drawn();
    ExpectColor(SeenAt(seen, 50, 150), {255, 0, 0}); // the box
    const Pixel floorColor = SeenAt(seen, 50, 50), shadow = SeenAt(seen, 70, 150);
    EXPECT_GT(floorColor.r, 150);
    EXPECT_LT(shadow.r, floorColor.r - 40); // two metres up, and so two to the right
    ExpectColor(SeenAt(seen, 30, 150), floorColor);
    ExpectColor(SeenAt(seen, 90, 150), floorColor);
}

TEST_F(Views, ItemsChooseTheirShadows) {
    AddItem(box, red, Moved(-5, 2, 5)).castsShadow = false;
    Image seen = Drawn();
    ExpectColor(SeenAt(seen, 70, 150), SeenAt(seen, 50, 50));
    // Now the box, items[1], casts again, but the floor refuses the shadow; either switch alone
    // must be enough.
    items[1].castsShadow = true;
    items[0].receivesShadow = false;
    seen = Drawn();
    ExpectColor(SeenAt(seen, 70, 150), SeenAt(seen, 50, 50));
}

TEST_F(Views, LayersHideAndLightsHaveMasks) {
    AddItem(box, red, Moved(-5, 2, 5)).layer = 3;
    const Pixel lit = SeenAt(Drawn(), 50, 50);
    // All layers but the box's, so the picture no longer shows it.
    settings.layers = ~(1u << 3);
    EXPECT_NE(SeenAt(Drawn(), 50, 150), Pixel(255, 0, 0));
    // The sun now lights layer 3 alone. The floor isn't on it and darkens, even though the lens
    // sees all layers again.
    lights[0].layers = 1u << 3;
    settings.layers = ~0u;
    EXPECT_LT(SeenAt(Drawn(), 50, 50).r, lit.r - 40); // the sun passes the floor by
}

TEST_F(Views, KeptPicturesLookLikeFreshOnes) {
    // Twenty still boxes in five columns and four rows, with x from -6 to 6 and z from -6 to 3.
    for (int i = 0; i < 20; ++i)
        AddItem(box, white, Moved(static_cast<float>(i % 5) * 3 - 6, 0.5f, static_cast<float>(i / 5) * 3 - 6))
            .still = true;
    // The index of the first of the two moving boxes; everything before it is marked still.
    const std::size_t moving = items.size();
    AddItem(box, red, Matrix4(1));
    AddItem(box, white, Matrix4(1));
    View view;
    for (int frame = 0; frame < 8; ++frame) {
        items[moving].world = Moved(-7 + static_cast<float>(frame) * 1.5f, 3, 2);
        items[moving + 1].world = Moved(4, 2, 7 - static_cast<float>(frame));
        if (frame == 5) items[3].world = Moved(8, 1, 8); // what stood still moves after all
        if (frame == 6) white->SetColor("_Color", {0.8f, 0.9f, 1});
        // Both go to the same target, first the view that has lived through the earlier frames,
        // then a new one that can have kept nothing.
        const Image kept = Drawn(view), fresh = Drawn();
        int different = 0;
        // Counts pixels whose red differs by more than 3; green and blue aren't compared.
        for (std::size_t i = 0; i < kept.Pixels().size(); ++i)
            different += std::abs(kept.Pixels()[i].r - fresh.Pixels()[i].r) > 3;
        EXPECT_EQ(different, 0) << "in frame " << frame;
    }
    // The texture is set and later changed in place, without a call on the view, which must notice
    // both by itself.
    white->Look().texture = Texture::Create(Image(8, 8, {200, 200, 255}));
    Drawn(view);
    white->Look().texture->Update(0, 0, Image(8, 8, {0, 0, 255}));
    ExpectColor(SeenAt(Drawn(view), 20, 180), SeenAt(Drawn(), 20, 180));
    items.resize(moving);
    for (int frame = 0; frame < 3; ++frame)
        Drawn(view);
    // With the moving boxes gone and nothing else changed, the view has no triangle left to draw.
    EXPECT_EQ(view.LastCounts().triangles, 0);
    target->Clear({0, 0, 0, 1}); // what lay over it is gone in the next frame
    ExpectColor(SeenAt(Drawn(view), 20, 180), SeenAt(Drawn(), 20, 180));
}

TEST_F(Views, CopiesOfAMeshShareACallWhateverTheirColour) {
    std::vector<std::shared_ptr<Material>> materials;
    for (int i = 0; i < 500; ++i) {
        // Items point to their materials without owning them, so the vector keeps the 500 copies
        // alive through the drawing.
        materials.push_back(white->Copy());
        materials.back()->SetColor("_Color", {static_cast<float>(i) / 500, 0.5f, 0});
        AddItem(box, materials.back(),
            Moved(static_cast<float>(i % 25) * 0.7f - 8, 0, static_cast<float>(i / 25) * 0.7f - 8));
    }
    View view;
    Drawn(view);
    // The 500 boxes and the floor make 501 items, all within the picture. Splitting them by colour
    // would take hundreds of calls.
    EXPECT_LE(view.LastCounts().calls, 6);
    EXPECT_EQ(view.LastCounts().items, 501);
}

TEST_F(Views, TransparentThingsCoverByOrderThenByDistance) {
    const auto glass = Material::Create("glass", "Unlit"), panel = Material::Create("panel", "Unlit");
    glass->SetSurface(Surface::Transparent);
    glass->SetColor("_Color", {0, 0, 1, 0.5f});
    panel->SetSurface(Surface::Transparent);
    panel->SetColor("_Color", {0, 1, 0});
    AddItem(box, glass, Moved(0, 5, 0));
    AddItem(box, panel, Moved(0, 3, 0));
    // The glass is higher and so nearer to the lens: half of its blue over the panel's green gives
    // 128 of both.
    ExpectColor(SeenAt(Drawn(), 100, 100), {0, 128, 128});
    // A higher order is drawn later, so the panel now covers the glass although it lies below it.
    panel->SetRenderOrder(3010);
    ExpectColor(SeenAt(Drawn(), 100, 100), {0, 255, 0});
    // An opaque box above both hides them, whatever their order; only the shader set next ignores
    // that.
    AddItem(box, red, Moved(0, 7, 0));
    ExpectColor(SeenAt(Drawn(), 100, 100), {255, 0, 0});
    panel->SetShader("Unlit On Top");
    ExpectColor(SeenAt(Drawn(), 100, 100), {0, 255, 0});
}

TEST_F(Views, PartsAndBackgrounds) {
    target->Clear({0, 0, 1, 1});
    // Without the floor, whatever the box doesn't cover shows the background or what was there
    // before.
    items.clear();
    AddItem(box, red, Moved(0, 0, 0));
    // The upper right quarter, pixels 100 to 199. Its middle is (150, 150), where the box stands;
    // clearing must stop at its edge and leave (50, 50) blue.
    settings.lens.viewport = {0.5f, 0.5f, 0.5f, 0.5f};
    settings.clearing = Clearing::Plain;
    settings.background = {0, 1, 0, 1};
    const Image seen = Drawn();
    ExpectColor(SeenAt(seen, 50, 50), {0, 0, 255});
    ExpectColor(SeenAt(seen, 110, 110), {0, 255, 0});
    ExpectColor(SeenAt(seen, 150, 150), {255, 0, 0});
    // Nothing is cleared this time: blue stays around the second box, and the first box stays in
    // the other quarter.
    settings.clearing = Clearing::Nothing;
    settings.lens.viewport = {0, 0, 0.5f, 0.5f};
    const Image over = Drawn();
    ExpectColor(SeenAt(over, 10, 10), {0, 0, 255});
    ExpectColor(SeenAt(over, 50, 50), {255, 0, 0});
    ExpectColor(SeenAt(over, 150, 150), {255, 0, 0});
}

TEST_F(Views, ListsStandInTheWorld) {
    DrawList2D list;
    list.AddRect({-1, -1, 2, 2}, {0, 255, 0});
    DrawListItem item;
    // The item only points to the list, which must outlive the drawing.
    item.list = &list;
    // Turning by 90 degrees about x lays the list flat, its y along world z. The rect from -1 to 1
    // then covers pixels 90 to 110, and the box hides only its middle.
    item.world = Moved(0, 2, 0) * glm::mat4_cast(FromEuler({90, 0, 0}));
    lists.push_back(item);
    AddItem(box, red, Moved(0, 4, 0));
    const Image seen = Drawn();
    ExpectColor(SeenAt(seen, 92, 92), {0, 255, 0});
    ExpectColor(SeenAt(seen, 100, 100), {255, 0, 0}); // nearer
}

TEST_F(Views, SmoothingSparesLetters) {
    DrawList2D list;
    // i / 2 rounds towards zero, so the stroke climbs one pixel for every two across. For i = 7
    // the rect is at 0.7, 0.3, which is pixel (107, 103); the check below uses the same division
    // to follow it.
    for (int i = -40; i < 40; ++i) // a slanting stroke, one pixel wide
        list.AddRect({static_cast<float>(i) / 10, static_cast<float>(i / 2) / 10, 0.1f, 0.1f}, {255, 0, 0});
    DrawListItem item;
    item.list = &list;
    item.world = Moved(0, 2, 0) * glm::mat4_cast(FromEuler({90, 0, 0}));
    lists.push_back(item);
    const Image smooth = Drawn();
    settings.smoothEdges = false;
    const Image plain = Drawn();
    for (int i = -38; i < 38; ++i)
        ExpectColor(SeenAt(smooth, 100 + i, 100 + i / 2), SeenAt(plain, 100 + i, 100 + i / 2));
    EXPECT_EQ(SeenAt(smooth, 100, 100).a, 255);
}

TEST_F(Views, JointsBendMeshes) {
    MeshData data = Shapes::Box();
    // Every corner names joints 0 and 1, and its weights give it wholly to one of them: 0 on the
    // left, 1 on the right.
    data.joints.assign(data.positions.size(), {0, 1, 0, 0});
    for (const Vector3& position : data.positions)
        data.weights.emplace_back(position.x < 0 ? 1 : 0, position.x < 0 ? 0 : 1, 0, 0);
    const auto skinned = Mesh::Create(std::move(data));
    // Joint 0 stays and joint 1 moves 5 to the right. The item keeps a pointer to this vector, so
    // it must live until the drawing is done.
    const std::vector<Matrix4> joints{Matrix4(1), Moved(5, 0, 0)};
    AddItem(skinned, red, Moved(0, 2, 0)).joints = &joints;
    const Image seen = Drawn();
    ExpectColor(SeenAt(seen, 97, 100), {255, 0, 0});
    ExpectColor(SeenAt(seen, 150, 100), {255, 0, 0}); // the right side went away and drew the rest out
    EXPECT_NE(SeenAt(seen, 160, 100), Pixel(255, 0, 0));
}

TEST_F(Views, LampsReachAsFarAsTheySay) {
    lights.clear();
    const Pixel dark = SeenAt(Drawn(), 100, 100);
    LightSource lamp;
    lamp.kind = LightSource::Kind::Point;
    lamp.position = {0, 1, 0};
    lamp.range = 4;
    lights.push_back(lamp);
    const Image seen = Drawn();
    EXPECT_GT(SeenAt(seen, 100, 100).r, dark.r + 30);
    // Pixel 160 is 6 metres to the side, about 6.1 from the lamp and beyond its range of 4, so it
    // must look as it did without lights.
    ExpectColor(SeenAt(seen, 160, 100), dark);
}
