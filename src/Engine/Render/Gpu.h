#pragma once
#include "Engine/Render/Image.h"

namespace Engine {

class Mesh;
class RenderTexture;
class Texture;

/// What of our things stands on the graphics card. They get there when they are first drawn. Without a
/// display nothing is ready, nothing gets there, and releasing does nothing.
class Gpu {
public:
    /// Once the window's context is current.
    static void Start();
    static void Stop();
    static bool IsReady() { return s_Ready; }
    /// OpenGL ES instead of desktop OpenGL: shaders begin with another line.
    static bool IsEmbedded() { return s_Embedded; }
    /// Drawing is done by the processor, which prefers fewer pixels and finer steps.
    static bool IsSoftware() { return s_Software; }

    /// Names for binding, after uploading what has changed.
    static std::uint32_t Upload(Texture& texture);
    static std::uint32_t Upload(const Mesh& mesh);
    static std::uint32_t Framebuffer(RenderTexture& texture);
    /// An empty texture to draw into, smooth and without smaller versions.
    static std::uint32_t CreateTarget(int width, int height);

    static void Release(Texture& texture);
    static void Release(Mesh& mesh);

    /// Pixels as textures have them: the lowest row first, colours times opacity.
    static std::vector<Pixel> ForUpload(const Image& image, int x, int y, int width, int height);

private:
    static bool s_Ready;
    static bool s_Embedded;
    static bool s_Software;
};

}
