/*
 * Makes a blurred picture of a canvas's bright parts at a quarter of its width and height. Make
 * draws them into the first of two layers, blurs back and forth between both and returns the first
 * one's texture, which Glow goes on owning. The layers are made anew only when the size changes.
 */
#include "Engine/Render/Glow.h"
#include "Engine/Render/WorldBuffer.h"
#include "Engine/Render/Gpu.h"
#include "Engine/Render/WorldShaders.h"
#include <algorithm>
#include <epoxy/gl.h>

namespace Engine {

Glow::~Glow() {
    // Deleting needs a living context, so without one nothing is done.
    if (Gpu::IsReady()) Release();
}

void Glow::Release() {
    for (Layer& layer : m_Layers) {
        if (!layer.texture) continue;
        glDeleteTextures(1, &layer.texture);
        glDeleteFramebuffers(1, &layer.framebuffer);
        layer = {};
    }
}

std::uint32_t Glow::Make(const WorldBuffer& canvas) {
    // A canvas narrower than four pixels still gets one.
    const int width = std::max(canvas.Width() / 4, 1), height = std::max(canvas.Height() / 4, 1);
    if (width != m_Width || height != m_Height) {
        Release();
        m_Width = width;
        m_Height = height;
        for (Layer& layer : m_Layers) {
            layer.texture = Gpu::CreateTarget(width, height);
            glGenFramebuffers(1, &layer.framebuffer);
            glBindFramebuffer(GL_FRAMEBUFFER, layer.framebuffer);
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, layer.texture, 0);
        }
    }
    glViewport(0, 0, width, height);
    const auto pass = [&](Program& program, std::uint32_t from, const Layer& to, const Vector2& step) {
        glBindFramebuffer(GL_FRAMEBUFFER, to.framebuffer);
        glBindTexture(GL_TEXTURE_2D, from);
        program.Use();
        program.Set("uStep", step);
        WorldShaders::DrawCover();
    };
    const Vector2 pixel(1.0f / static_cast<float>(width), 1.0f / static_cast<float>(height));
    pass(WorldShaders::Brightest(), canvas.Texture(), m_Layers[0], pixel * 0.25f);
    for (const float reach : {1.0f, 2.5f}) {
        // A texture can't be read while it is drawn into, so sideways goes to the second layer and
        // upwards back to the first.
        pass(WorldShaders::Blur(), m_Layers[0].texture, m_Layers[1], {pixel.x * reach, 0});
        pass(WorldShaders::Blur(), m_Layers[1].texture, m_Layers[0], {0, pixel.y * reach});
    }
    return m_Layers[0].texture;
}

}
