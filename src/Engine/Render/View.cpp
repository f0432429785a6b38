/*
 * Draws a world through a lens into a target and reuses earlier pictures where it can. Draw picks
 * the lights, updates the shadows, fills the scene block and lets Collect sort the visible items
 * and take two fingerprints, one of what stands still and one of everything. A changed still print
 * means drawing all anew, an equal one allows the kept picture of still things, and an equal whole
 * print allows copying the finished picture. Each step reads what earlier ones left in State, so
 * their order matters.
 */
#include "Engine/Render/View.h"
#include "Engine/Render/Batches.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Fingerprint.h"
#include "Engine/Render/Frustum.h"
#include "Engine/Render/Glow.h"
#include "Engine/Render/Gpu.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/RenderTexture.h"
#include "Engine/Render/ShadowMap.h"
#include "Engine/Render/WorldBuffer.h"
#include "Engine/Render/WorldShaders.h"
#include <algorithm>
#include <array>
#include <epoxy/gl.h>
#include <glm/common.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/matrix.hpp>

namespace Engine {

namespace {

constexpr int LatePass = 2500; ///< render orders from here on are drawn after everything solid

// Squares each channel as a cheap approximation of the screen's gamma: 0.5 becomes 0.25. The
// fourth number stays 0 for callers to fill.
Vector4 ToLinear(const Color& color, float strength = 1) {
    return {color.r * color.r * strength, color.g * color.g * strength, color.b * color.b * strength, 0};
}

void BindShadowMap(std::uint32_t texture) {
    glActiveTexture(GL_TEXTURE2);
    glBindTexture(GL_TEXTURE_2D, texture);
    // Later calls of glBindTexture, as in Finish, count on unit 0 being the active one.
    glActiveTexture(GL_TEXTURE0);
}

void CopyPart(
    RenderTexture& from, int fromX, int fromY, RenderTexture& to, int toX, int toY, int width, int height) {
    const GLuint source = Gpu::Framebuffer(from), destination = Gpu::Framebuffer(to);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, destination);
    glBlitFramebuffer(fromX, fromY, fromX + width, fromY + height, toX, toY, toX + width, toY + height,
        GL_COLOR_BUFFER_BIT, GL_NEAREST);
    // Leaves the destination bound for reading as well as for drawing.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, destination);
}

/// The corners of what a lens sees up to a distance.
std::array<Vector3, 8> CornersOf(const Lens& lens, float farthest) {
    std::array<Vector3, 8> corners;
    // The bits of i choose the corner: 5 is 101 in binary, so x = 1, y = 0 and the far end.
    for (int i = 0; i < 8; ++i) {
        corners[i] = lens.ViewportToWorld(
            {i & 1 ? 1 : 0, i & 2 ? 1 : 0, i & 4 ? std::min(farthest, lens.farthest) : lens.nearest});
    }
    return corners;
}

/// A rectangle of the screen, from -1 to 1 in both directions.
struct Part {
    // Starts inside out, so it is empty until something is added. Points wholly beyond one edge
    // end up empty too once Around clamps them: x from 2 to 3 gives 1 to 1.
    Vector2 min{1, 1}, max{-1, -1};

    bool IsEmpty() const { return min.x >= max.x || min.y >= max.y; }
    bool Touches(const Part& other) const {
        return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y;
    }
    void Add(const Part& other) {
        min = glm::min(min, other.min);
        max = glm::max(max, other.max);
    }

    static Part Around(std::span<const Vector3> points, const Matrix4& toScreen) {
        Part part;
        for (const Vector3& point : points) {
            const Vector4 place = toScreen * Vector4(point, 1);
            // Dividing by a w near or below zero would throw the point to a wrong place, so the
            // whole screen is taken instead: more to draw, but nothing missed.
            if (place.w < 0.01f) return {{-1, -1}, {1, 1}}; // behind the eye
            const Vector2 at = Vector2(place) / place.w;
            part.Add({at, at});
        }
        return {glm::clamp(part.min, -1.0f, 1.0f), glm::clamp(part.max, -1.0f, 1.0f)};
    }
};

bool IsLate(const Material& material) {
    return material.IsTransparent() || material.IsOnTop() || material.RenderOrder() >= LatePass;
}

/// Whether the item belongs to the picture that is kept while the camera rests.
bool IsKept(const DrawItem& item) {
    // Bent meshes are left out even when they are marked as still, since their joints may move.
    return item.still && !item.joints && !IsLate(*item.material);
}

/// Letters would suffer from smoothing. Where the picture has no use for its opacity, that tells where they
/// are.
bool MarksLists(const ViewSettings& settings) {
    const bool isOpaque = settings.clearing == Clearing::Sky ||
        (settings.clearing == Clearing::Plain && settings.background.a >= 1);
    return settings.smoothEdges && isOpaque;
}

/// Notes all that the item's look depends on.
void AddItem(Fingerprint& print, const DrawItem& item) {
    const Material& material = *item.material;
    const MaterialLook& look = material.Look();
    print.Add(item.mesh->Version());
    print.Add(item.part);
    print.Add(item.layer);
    print.Add(item.receivesShadow);
    print.Add(item.world);
    if (item.joints) {
        for (const Matrix4& joint : *item.joints)
            print.Add(joint);
    }
    print.Add(material.Kind());
    print.Add(material.GetSurface());
    print.Add(material.IsTwoSided());
    print.Add(material.IsOnTop());
    print.Add(material.RenderOrder());
    for (const Color& color : {look.color, look.specular, look.emission})
        print.Add(color);
    print.Add(look.shininess);
    print.Add(look.cutoff);
    // Versions are unique among textures and begin at 1, so exchanging the texture changes the
    // print just as new pixels do, and 0 can stand for none.
    print.Add(look.texture ? look.texture->Version() : 0);
}

}

// What lasts from one picture to the next, along with lists that are refilled to spare
// allocations. The prints are those of the last Draw; kept and finished are only good as long as
// the matching print stays equal.
struct View::State {
    WorldBuffer canvas;
    WorldBuffer kept; ///< what stands still, while the camera rests
    // True once kept has been filled, and false again as soon as the still print changes.
    bool keeps = false;
    std::uint64_t stillPrint = 0;
    std::shared_ptr<RenderTexture> finished; ///< the whole picture, while nothing at all changes
    std::uint64_t wholePrint = 0;
    ShadowMap shadows;
    Glow glow;
    Batches still{Batches::Purpose::Color};
    Batches moving{Batches::Purpose::Color};
    Batches repair{Batches::Purpose::Color};
    Batches late{Batches::Purpose::Blend};
    // One box for each of the world's items, under the same index.
    std::vector<Bounds> bounds;
    // Points into the lights of the world given to Draw, as sun does, so neither may be used after
    // that call.
    std::vector<const LightSource*> lamps;
    std::vector<std::array<Vector3, 8>> movingShadows;
    std::vector<Part> darkened;
    const LightSource* sun = nullptr;
    SceneBlock scene;
    GLuint sceneBuffer = 0;
    Counts counts;

    ~State() {
        if (Gpu::IsReady() && sceneBuffer) glDeleteBuffers(1, &sceneBuffer);
    }

    void SortLights(const ViewSettings& settings, const DrawWorld& world);
    void MakeScene(const ViewSettings& settings, const DrawWorld& world);
    void AddTo(Batches& batches, const DrawItem& item, const Bounds& box, const Vector3& eye) const;
    void Collect(
        const ViewSettings& settings, const DrawWorld& world, Fingerprint& unmoved, Fingerprint& whole);
    void DrawStill(const ViewSettings& settings, const DrawWorld& world, int width, int height);
    void DrawKept(const ViewSettings& settings, const DrawWorld& world);
    void DrawSky(const ViewSettings& settings, const Atmosphere& atmosphere);
    void Finish(const ViewSettings& settings, float bloom, RenderTexture& target);
};

View::View() : m_State(std::make_unique<State>()) {}
View::~View() = default;

const View::Counts& View::LastCounts() const {
    return m_State->counts;
}

/// The first sun leads; everything else are lamps, the strongest few of them.
void View::State::SortLights(const ViewSettings& settings, const DrawWorld& world) {
    sun = nullptr;
    lamps.clear();
    for (const LightSource& light : world.lights) {
        // One layer in common is enough here; AddTo asks again for the layer of each item.
        if (!(light.layers & settings.layers) || light.strength <= 0) continue;
        if (!sun && light.kind == LightSource::Kind::Sun)
            sun = &light;
        else
            lamps.push_back(&light);
    }
    if (lamps.size() <= MaxLamps) return;
    // Weighs a lamp by how much it may matter at the eye: strength 2 and range 10 at distance 4
    // gives 4, which beats strength 1 and range 30 at distance 9 with 3.
    const auto reach = [&](const LightSource* light) {
        return light->strength * light->range / (1 + glm::distance(light->position, settings.lens.position));
    };
    // Only the leading MaxLamps have to be in order, as the rest is cut off next.
    std::partial_sort(lamps.begin(), lamps.begin() + MaxLamps, lamps.end(),
        [&](auto* a, auto* b) { return reach(a) > reach(b); });
    lamps.resize(MaxLamps);
}

void View::State::MakeScene(const ViewSettings& settings, const DrawWorld& world) {
    const Atmosphere& air = world.atmosphere;
    // Clears what the last picture left. Without a sun its fields must be zero, and since the
    // whole block goes into the still print, old lamps would disturb that too.
    scene = {};
    scene.toScreen = settings.lens.Projection() * settings.lens.View();
    scene.eye = Vector4(settings.lens.position, 0);
    if (sun) {
        // Needs the shadow map of this picture, so Draw updates the shadows first.
        scene.toShadow = shadows.ToMap();
        scene.sunDirection = Vector4(-Normalized(sun->direction), sun->shadow);
        scene.sunColor = ToLinear(sun->color, sun->strength * 1.15f);
        // Set after the colour, because ToLinear fills all four numbers. The spare fourth ones
        // carry unrelated values: here the size of one step in the shadow map.
        scene.sunColor.w = 1.0f / ShadowMap::Side;
        scene.eye.w = shadows.Grain() * 1.5f;
    }
    // Half as colourful as the sky itself: shadows are cool, but nothing turns blue in them.
    const Vector4 sky = ToLinear(air.skyTop) * 0.6f + ToLinear(air.skyHorizon) * 0.4f;
    // Adding the grey halves the colourfulness but doubles the brightness: (0.1, 0.2, 0.6) has a
    // grey of 0.3 and becomes (0.4, 0.5, 0.9) before the factor scales it down.
    const float grey = (sky.x + sky.y + sky.z) / 3;
    scene.skyLight = (sky + Vector4(grey, grey, grey, 0)) * (0.39f * air.ambient);
    scene.groundLight = ToLinear(air.ground, 0.52f * air.ambient);
    scene.groundLight.w = air.exposure;
    scene.fogColor = ToLinear(air.fogColor);
    // Holds the start and one over the length: fog from 20 to 120 gives 20 and 0.01. The lower
    // limit prevents a division by zero where the end is not beyond the start.
    scene.fogRange = air.fog ? Vector4(air.fogStart, 1 / std::max(air.fogEnd - air.fogStart, 0.001f), 0, 0)
                             : Vector4(0, 0, 0, 0);
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        const LightSource& lamp = *lamps[i];
        const bool isSun = lamp.kind == LightSource::Kind::Sun;
        const Vector3 direction = Normalized(lamp.direction);
        // A further sun becomes a lamp very far away against its direction, with 0 in place of one
        // over the squared range, so distance does not weaken it.
        scene.lampPlace[i] =
            Vector4(isSun ? direction * -1e5f : lamp.position, isSun ? 0 : 1 / (lamp.range * lamp.range));
        scene.lampColor[i] = ToLinear(lamp.color, lamp.strength);
        // A spot of 60 degrees gives the cosine of 30, about 0.866. The -2 of other lamps lies
        // below any cosine, so no direction falls outside.
        scene.lampAim[i] = Vector4(
            direction, lamp.kind == LightSource::Kind::Spot ? std::cos(lamp.angle / 2 * ToRadians) : -2);
    }
}

// Adds an item with its distance from the eye, whether the sun shines on its layer, and the lamps
// that reach it. Bit i stands for lamp i in the scene block, so lamps 0 and 2 give 5.
void View::State::AddTo(Batches& batches, const DrawItem& item, const Bounds& box, const Vector3& eye) const {
    std::uint32_t reached = 0;
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        const LightSource& lamp = *lamps[i];
        // The point of the box closest to the lamp: with a box from 0 to 2 and a lamp at 5 along x
        // it is 2, so a range above 3 reaches it.
        const Vector3 nearest = glm::clamp(lamp.position, box.min, box.max);
        const bool isNear =
            lamp.kind == LightSource::Kind::Sun || glm::distance(nearest, lamp.position) < lamp.range;
        if (isNear && lamp.layers >> item.layer & 1) reached |= 1u << i;
    }
    batches.Add(item, glm::distance(eye, box.Center()), sun && sun->layers >> item.layer & 1, reached);
}

/// Sorts what is in view into the batches, and notes what the picture of still things and the whole depend
/// on.
void View::State::Collect(
    const ViewSettings& settings, const DrawWorld& world, Fingerprint& unmoved, Fingerprint& whole) {
    // Uses the matrix that MakeScene has just written.
    const Frustum frustum(scene.toScreen);
    const Vector3& eye = settings.lens.position;
    for (Batches* batches : {&still, &moving, &late})
        batches->Clear();
    counts = {};
    // The block holds the camera, the sun and the chosen lamps, so a change in any of them makes
    // the still picture outdated.
    unmoved.Add(scene);
    unmoved.Add(shadows.StillPrint());
    unmoved.Add(settings.lens.targetSize);
    unmoved.Add(settings.lens.viewport);
    unmoved.Add(settings.clearing);
    unmoved.Add(settings.background);
    whole.Add(shadows.MovingPrint());
    whole.Add(settings.smoothEdges);
    whole.Add(world.atmosphere.bloom);
    // The scene block has these only blended into its light, while DrawSky paints with them
    // directly.
    for (const Color& color : {world.atmosphere.skyTop, world.atmosphere.skyHorizon, world.atmosphere.ground})
        unmoved.Add(color);
    for (std::size_t i = 0; i < world.items.size(); ++i) {
        const DrawItem& item = world.items[i];
        // Items out of view enter neither print, so they may change without causing anything to be
        // drawn anew.
        if (!(settings.layers >> item.layer & 1) || !frustum.Sees(bounds[i])) continue;
        ++counts.items;
        const bool isKept = IsKept(item);
        AddTo(isKept ? still : IsLate(*item.material) ? late : moving, item, bounds[i], eye);
        // A change in a moving or late item alters only the whole print and leaves the kept
        // picture valid.
        AddItem(isKept ? unmoved : whole, item);
    }
    for (const DrawListItem& list : world.lists) {
        if (!list.list || !(settings.layers >> list.layer & 1)) continue;
        // Lists are not tested against the view; their distance is measured to the origin of their
        // matrix.
        late.Add(list, glm::distance(eye, Vector3(list.world[3])));
        whole.Add(list.list->Version());
        whole.Add(list.world);
        whole.Add(list.order);
    }
    // Ties the two together: whatever changes the still print changes the whole one as well.
    whole.Add(unmoved.Value());
}

void View::State::DrawStill(const ViewSettings& settings, const DrawWorld& world, int width, int height) {
    canvas.Bind(width, height);
    // The mask also governs glClear, so the depth would not be cleared while it is off.
    glDepthMask(GL_TRUE);
    const Color& background = settings.background;
    // Colours are stored multiplied by their opacity: a red of 0.8 at opacity 0.5 clears to 0.4.
    // Where the clearing is not plain, the canvas starts fully transparent.
    const float opacity = settings.clearing == Clearing::Plain ? background.a : 0;
    glClearColor(background.r * opacity, background.g * opacity, background.b * opacity, opacity);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    still.Draw(scene.toScreen);
    // Comes after the solid things, so that the depth test can spare the places they cover.
    if (settings.clearing == Clearing::Sky) DrawSky(settings, world.atmosphere);
}

/// Takes the kept picture, and draws still things anew only where moving ones throw their shadows.
void View::State::DrawKept(const ViewSettings& settings, const DrawWorld& world) {
    canvas.CopyFrom(kept);
    // Without a shadow from the sun, moving things change nothing on the still ones, and the copy
    // is already right.
    if (!sun || sun->shadow <= 0) return;
    shadows.FindMovingShadows(movingShadows);
    darkened.clear();
    for (const auto& corners : movingShadows) {
        Part part = Part::Around(corners, scene.toScreen);
        if (part.IsEmpty()) continue;
        for (std::size_t i = 0; i < darkened.size();) {
            if (!darkened[i].Touches(part)) {
                ++i;
                continue;
            }
            // Parts that touch are joined until none do, so that overlapping places are not drawn
            // twice. The last entry fills the gap, as their order has no meaning.
            part.Add(darkened[i]);
            darkened[i] = darkened.back();
            darkened.pop_back();
            i = 0; // it is larger now and may touch others
        }
        darkened.push_back(part);
    }
    glEnable(GL_SCISSOR_TEST);
    glDepthFunc(GL_LEQUAL); // the same places again, and nothing behind them
    for (const Part& part : darkened) {
        const Vector2 size(canvas.Width(), canvas.Height());
        // Rounds outwards so that pixels at the rim are included: from -0.5 to 0.5 on a width of
        // 101 is 25.25 to 75.75, which becomes 25 to 76.
        const Vector2 low = glm::floor((part.min * 0.5f + 0.5f) * size),
                      high = glm::ceil((part.max * 0.5f + 0.5f) * size);
        glScissor(static_cast<int>(low.x), static_cast<int>(low.y), static_cast<int>(high.x - low.x),
            static_cast<int>(high.y - low.y));
        const Vector2 scale = 2.0f / (part.max - part.min), center = (part.min + part.max) * 0.5f;
        // Moves the part's middle to 0 and stretches it to the full screen: for x from 0 to 0.5,
        // the right edge becomes (0.5 - 0.25) * 4 = 1. It only serves to find the items; drawing
        // keeps the usual matrix, or the depths would not match the kept ones.
        const Matrix4 cut = glm::translate(glm::scale(Matrix4(1), Vector3(scale, 1)), Vector3(-center, 0));
        const Frustum frustum(cut * scene.toScreen);
        repair.Clear();
        for (std::size_t i = 0; i < world.items.size(); ++i) {
            const DrawItem& item = world.items[i];
            if (IsKept(item) && settings.layers >> item.layer & 1 && frustum.Sees(bounds[i]))
                AddTo(repair, item, bounds[i], settings.lens.position);
        }
        repair.Draw(scene.toScreen);
        // Added here for each part, because repair is refilled every time and Draw sums up only
        // the other batches.
        counts.calls += repair.CallCount();
        counts.triangles += repair.TriangleCount();
    }
    glDepthFunc(GL_LESS);
    glDisable(GL_SCISSOR_TEST);
}

void View::State::DrawSky(const ViewSettings& settings, const Atmosphere& air) {
    Matrix4 turned = settings.lens.View();
    // Drops the eye's position and keeps its rotation, so the sky stays put when the camera moves.
    // The inverse then turns places on the screen into directions.
    turned[3] = {0, 0, 0, 1};
    Program& program = WorldShaders::Sky();
    program.Use();
    program.Set("uToDirection", glm::inverse(settings.lens.Projection() * turned));
    const auto plain = [](const Color& color) { return Vector4(color.r, color.g, color.b, 1); };
    program.Set("uTop", plain(air.skyTop));
    program.Set("uHorizon", plain(air.skyHorizon));
    program.Set("uBelow", plain(air.fog ? air.fogColor : air.ground));
    glEnable(GL_DEPTH_TEST);
    // The default GL_LESS would reject a sky at the farthest depth, as the cleared depth is the
    // same. The default is restored below, since later drawing relies on it.
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    WorldShaders::DrawCover();
    glDepthFunc(GL_LESS);
    glDepthMask(GL_TRUE);
}

void View::State::Finish(const ViewSettings& settings, float bloom, RenderTexture& target) {
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    // Made before the target and its viewport are set, so that nothing the glow binds for itself
    // remains in force.
    const std::uint32_t light = bloom > 0 ? glow.Make(canvas) : 0;
    glBindFramebuffer(GL_FRAMEBUFFER, Gpu::Framebuffer(target));
    const Rect rect = settings.lens.PixelRect();
    glViewport(static_cast<int>(rect.x), static_cast<int>(rect.y), canvas.Width(), canvas.Height());
    if (settings.clearing == Clearing::Nothing) {
        glEnable(GL_BLEND);
        // Lays the picture over what the target already holds; the colours are already multiplied
        // by their opacity.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    glBindTexture(GL_TEXTURE_2D, canvas.Texture());
    Program& program = settings.smoothEdges ? WorldShaders::Smooth() : WorldShaders::Copy();
    program.Use();
    if (settings.smoothEdges) {
        program.Set("uPixel", Vector2(1.0f / canvas.Width(), 1.0f / canvas.Height()));
        program.Set("uMarked", MarksLists(settings) ? 1.0f : 0.0f);
    } else {
        program.Set("uStrength", 1.0f);
    }
    WorldShaders::DrawCover();
    if (light) {
        glEnable(GL_BLEND);
        // Adds the light only to what is missing to white: 0.5 on top of 0.8 gives 0.8 + 0.5 * 0.2
        // = 0.9.
        glBlendFunc(GL_ONE_MINUS_DST_COLOR, GL_ONE); // never beyond white
        glBindTexture(GL_TEXTURE_2D, light);
        Program& copy = WorldShaders::Copy();
        copy.Use();
        copy.Set("uStrength", bloom);
        WorldShaders::DrawCover();
    }
    glDisable(GL_BLEND);
}

// Does nothing without a display or where the lens covers no pixels. With an unchanging world the
// first picture is drawn in full, the second is drawn again and saved, and from the third on the
// saved one is copied.
void View::Draw(const ViewSettings& wanted, const DrawWorld& world, RenderTexture& target) {
    if (!Gpu::IsReady()) return;
    State& state = *m_State;
    ViewSettings settings = wanted;
    // PixelRect is asked next and depends on the target's size, which the caller's settings need
    // not hold.
    settings.lens.targetSize = target.Size();
    const Rect rect = settings.lens.PixelRect();
    const int width = static_cast<int>(rect.width), height = static_cast<int>(rect.height);
    if (width <= 0 || height <= 0) return;

    state.bounds.clear();
    for (const DrawItem& item : world.items)
        state.bounds.push_back(item.mesh->GetBounds().Transformed(item.world));
    state.SortLights(settings, world);
    if (state.sun && state.sun->shadow > 0) {
        state.shadows.Update(world.items, state.bounds, -Normalized(state.sun->direction),
            CornersOf(settings.lens, world.atmosphere.shadowDistance));
    }
    state.MakeScene(settings, world);
    Fingerprint unmoved, whole;
    state.Collect(settings, world, unmoved, whole);
    const bool rests = unmoved.Value() == state.stillPrint;
    // Where nothing is cleared, the result also depends on what the target held before, which no
    // print covers, so such a picture is never reused.
    const bool isSame = whole.Value() == state.wholePrint && settings.clearing != Clearing::Nothing;
    state.stillPrint = unmoved.Value();
    state.wholePrint = whole.Value();
    if (!isSame) {
        state.finished = nullptr;
    } else if (state.finished) {
        // Goes back without drawing, so the counts of this picture keep the items but show no
        // calls or triangles.
        CopyPart(
            *state.finished, 0, 0, target, static_cast<int>(rect.x), static_cast<int>(rect.y), width, height);
        return;
    }

    if (!state.sceneBuffer) glGenBuffers(1, &state.sceneBuffer);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, state.sceneBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(SceneBlock), &state.scene, GL_STREAM_DRAW);

    if (!rests) {
        BindShadowMap(state.shadows.Texture());
        state.DrawStill(settings, world, width, height);
        state.keeps = false;
    } else {
        if (!state.keeps) {
            // Only the shadows of still things may go into the kept picture; those of moving ones
            // would stay behind in it. DrawKept adds them with the full map.
            BindShadowMap(state.shadows.StillTexture());
            state.DrawStill(settings, world, width, height);
            state.kept.CopyFrom(state.canvas);
            state.keeps = true;
        }
        BindShadowMap(state.shadows.Texture());
        state.DrawKept(settings, world);
    }
    // Relies on the depth in the canvas to hide moving things behind still ones. Late items
    // follow, as they blend with everything solid.
    state.moving.Draw(state.scene.toScreen);
    state.late.Draw(state.scene.toScreen, MarksLists(settings));
    state.Finish(settings, world.atmosphere.bloom, target);
    // Saved only when a picture repeats, so one that keeps changing never pays for the copy.
    if (isSame) {
        state.finished = RenderTexture::Create(width, height);
        CopyPart(
            target, static_cast<int>(rect.x), static_cast<int>(rect.y), *state.finished, 0, 0, width, height);
    }

    for (const Batches* batches : {&state.still, &state.moving, &state.late}) {
        state.counts.calls += batches->CallCount();
        state.counts.triangles += batches->TriangleCount();
    }
    state.counts.shadowCalls = state.shadows.CallCount();
}

}
