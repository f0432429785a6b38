#pragma once
#include "Engine/Render/Program.h"

namespace Engine {

/// The programs that draw the world, each built when it is first needed.
class WorldShaders {
public:
    /// What a mesh's program can do beyond the plain one.
    enum Feature : std::uint32_t {
        Unlit = 1,
        Textured = 2,
        Cutout = 4, ///< with Textured only
        Transparent = 8,
        Skinned = 16,
        Shiny = 32,      ///< highlights, glow and lamps
        ShadowOnly = 64, ///< nothing but depth; with Skinned only
    };

    static Program& Mesh(std::uint32_t features);
    static Program& Sky();
    /// Copies a picture while smoothing the edges in it.
    static Program& Smooth();
    static Program& Copy();
    /// The parts that glow, and what spreads their light.
    static Program& Brightest();
    static Program& Blur();

    /// One triangle over all that is drawn into, for every program but the meshes'.
    static void DrawCover();
};

inline constexpr int MaxLamps = 4;
inline constexpr int MaxJoints = 128;

/// What all of these programs know of a view, in the layout of their uniform block.
struct SceneBlock {
    Matrix4 toScreen{1};
    Matrix4 toShadow{1};
    Vector4 eye{0, 0, 0, 0};
    Vector4 sunDirection{0, 1, 0, 0}; ///< towards it; w: how dark its shadows are
    Vector4 sunColor{0, 0, 0, 0};     ///< w: the shadow map's pixel
    Vector4 skyLight{0, 0, 0, 0};
    Vector4 groundLight{0, 0, 0, 0}; ///< w: exposure
    Vector4 fogColor{0, 0, 0, 0};
    Vector4 fogRange{0, 0, 0, 0};  ///< start, 1 / length
    Vector4 lampPlace[MaxLamps]{}; ///< w: 1 / range²
    Vector4 lampColor[MaxLamps]{};
    Vector4 lampAim[MaxLamps]{}; ///< w: cosine of half the cone
};

}
