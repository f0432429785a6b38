#pragma once
#include "Engine/Render/Lens.h"
#include "Engine/Render/Mesh.h"
#include <memory>
#include <span>

namespace Engine {

class DrawList2D;
class Material;
class RenderTexture;
template <class T>
class TypeBuilder;

/// A mesh, or one part of it, at a place.
struct DrawItem {
    const Mesh* mesh = nullptr;
    const Material* material = nullptr;
    std::uint32_t part = 0;
    std::uint8_t layer = 0;
    bool castsShadow = true;
    bool receivesShadow = true;
    /// What stands still for long is drawn once and kept: its shadow, and the whole picture while the camera
    /// rests. It may move all the same, at the price of drawing it anew.
    bool still = false;
    Matrix4 world{1};
    const std::vector<Matrix4>* joints =
        nullptr; ///< of a skinned mesh: from its own space to that of the world matrix
};

/// A draw list that stands in the world: sprites, particles, screens in front of a camera.
struct DrawListItem {
    const DrawList2D* list = nullptr;
    Matrix4 world{1};
    int order = 3000;
    std::uint8_t layer = 0;
};

struct LightSource {
    enum class Kind { Sun, Point, Spot };
    Kind kind = Kind::Sun;
    Color color;
    float strength = 1;
    Vector3 position{0, 0, 0};
    Vector3 direction{0, -1, 0};
    float range = 10;
    float angle = 60; ///< of a spot's whole cone, in degrees
    std::uint32_t layers = 0xffffffff;
    float shadow = 1; ///< how dark; suns only
};

/// Sky, air and the light that comes from everywhere.
struct Atmosphere {
    static void Describe(TypeBuilder<Atmosphere>& type);

    Color skyTop{0.29f, 0.60f, 0.93f};
    Color skyHorizon{0.80f, 0.92f, 0.98f};
    Color ground{0.62f, 0.58f, 0.50f}; ///< what comes back from below
    float ambient = 1;
    bool fog = false;
    Color fogColor{0.80f, 0.92f, 0.98f};
    float fogStart = 60;
    float fogEnd = 300;
    float exposure = 1;
    float bloom = 0; ///< how strongly bright things glow; 0.3 is a lot
    float shadowDistance = 120;
    bool operator==(const Atmosphere&) const = default;
};

struct DrawWorld {
    std::span<const DrawItem> items;
    std::span<const DrawListItem> lists;
    std::span<const LightSource> lights;
    Atmosphere atmosphere;
};

enum class Clearing {
    Sky,
    Plain,  ///< one colour, which may be transparent
    Nothing ///< draws over what is there
};

struct ViewSettings {
    Lens lens;
    std::uint32_t layers = 0xffffffff; ///< one bit for each layer that is seen
    Clearing clearing = Clearing::Sky;
    Color background{0, 0, 0, 0};
    bool smoothEdges = true;
};

/// Draws the world as one camera sees it. It keeps what can be kept between frames, so every camera has its
/// own.
class View {
public:
    View();
    ~View();

    /// Fills the lens's part of the target. Does nothing without a display.
    void Draw(const ViewSettings& settings, const DrawWorld& world, RenderTexture& target);

    struct Counts {
        int items = 0, calls = 0, triangles = 0, shadowCalls = 0;
    };
    const Counts& LastCounts() const;

private:
    struct State;
    std::unique_ptr<State> m_State;
};

}
