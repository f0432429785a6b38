/*
 * Keeps a framebuffer with a colour texture and a depth renderbuffer, and makes them anew only
 * when Bind is given another size. A nonzero m_Framebuffer is the sign that all three exist.
 */
#include "Engine/Render/WorldBuffer.h"
#include "Engine/Render/Gpu.h"
#include <epoxy/gl.h>

namespace Engine {

WorldBuffer::~WorldBuffer() {
    // Deleting needs a living GL context.
    if (Gpu::IsReady()) Release();
}

void WorldBuffer::Release() {
    if (!m_Framebuffer) return;
    glDeleteTextures(1, &m_Color);
    glDeleteRenderbuffers(1, &m_Depth);
    glDeleteFramebuffers(1, &m_Framebuffer);
    m_Framebuffer = 0;
}

void WorldBuffer::Bind(int width, int height) {
    if (width != m_Width || height != m_Height) {
        Release();
        m_Width = width;
        m_Height = height;
        m_Color = Gpu::CreateTarget(width, height);
        glGenRenderbuffers(1, &m_Depth);
        glBindRenderbuffer(GL_RENDERBUFFER, m_Depth);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
        glGenFramebuffers(1, &m_Framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, m_Framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_Color, 0);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, m_Depth);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, m_Framebuffer);
    glViewport(0, 0, width, height);
}

void WorldBuffer::CopyFrom(const WorldBuffer& other) {
    // Bind gives this buffer the other's size and makes it the one drawn into, so only the reading
    // side has to be switched for the copy.
    Bind(other.m_Width, other.m_Height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, other.m_Framebuffer);
    // GL accepts depth in a blit only with GL_NEAREST.
    glBlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, m_Width, m_Height,
        GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Framebuffer);
}

}
