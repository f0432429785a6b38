#pragma once
#include "Engine/Core/Task.h"
#include "Engine/Render/Texture.h"

namespace Engine {

/// A texture that cameras draw into.
class RenderTexture : public Texture {
public:
    static std::shared_ptr<RenderTexture> Create(int width, int height, std::string name = {});
    ~RenderTexture() override;

    void Resize(int width, int height);
    void Clear(const Color& color);

    /// What it shows now; waits for the drawing. A transparent picture where nothing can be drawn.
    Image Read();
    /// The same without waiting: done in a later frame.
    Task<Image> ReadLater();

private:
    friend class Gpu;

    RenderTexture(int width, int height, std::string name);
    void ReleaseFramebuffer();

    std::uint32_t m_Framebuffer = 0;
};

}
