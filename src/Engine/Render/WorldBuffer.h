#pragma once
#include "Engine/Core/Math.h"
#include <cstdint>

namespace Engine {

/// Colour and depth to draw the world into before it goes to its target.
class WorldBuffer {
public:
    ~WorldBuffer();

    /// Makes it the one that is drawn into, in the given size.
    void Bind(int width, int height);
    void CopyFrom(const WorldBuffer& other);

    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    std::uint32_t Texture() const { return m_Color; }

private:
    void Release();

    std::uint32_t m_Color = 0;
    std::uint32_t m_Depth = 0;
    std::uint32_t m_Framebuffer = 0;
    int m_Width = 0;
    int m_Height = 0;
};

}
