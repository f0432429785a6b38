#pragma once
#include <cstdint>

namespace Engine {

class WorldBuffer;

/// The soft light around what is very bright: a small, blurred picture of the brightest parts.
class Glow {
public:
    ~Glow();

    /// Makes it from what the canvas shows, and answers the texture to add.
    std::uint32_t Make(const WorldBuffer& canvas);

private:
    struct Layer {
        std::uint32_t texture = 0, framebuffer = 0;
    };
    void Release();

    Layer m_Layers[2];
    int m_Width = 0;
    int m_Height = 0;
};

}
