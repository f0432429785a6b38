/*
 * Keeps a texture that can be drawn into, cleared, resized and read back. Read stalls until the
 * card has finished, while ReadLater copies into a buffer and lets Collect look for the result
 * from the main thread's queue. Both end in ToImage, which turns the card's rows and colours into
 * those of an Image. Without a ready card, Clear does nothing and reading gives an image of the
 * right size that was not drawn to.
 */
#include "Engine/Render/RenderTexture.h"
#include "Engine/Core/MainThread.h"
#include "Engine/Render/Gpu.h"
#include <algorithm>
#include <cstring>
#include <epoxy/gl.h>

namespace Engine {

namespace {

/// From the card's order and form: the lowest row first, colours times opacity.
Image ToImage(const Pixel* pixels, int width, int height) {
    Image image(width, height);
    for (int row = 0; row < height; ++row) {
        for (int column = 0; column < width; ++column) {
            Pixel pixel = *pixels++;
            if (pixel.a > 0 && pixel.a < 255) {
                const auto divide = [&](std::uint8_t part) {
                    // Undoes the multiplication by opacity, rounded to the nearest: 64 at opacity
                    // 128 gives (16320 + 64) / 128 = 128. A part larger than its opacity would
                    // pass 255, hence the limit. Opacity 0 is left out above, as it would divide
                    // by zero.
                    return static_cast<std::uint8_t>(std::min(255, (part * 255 + pixel.a / 2) / pixel.a));
                };
                pixel = {divide(pixel.r), divide(pixel.g), divide(pixel.b), pixel.a};
            }
            // GL's row 0 is the lowest, so it lands in the image's last row.
            image.At(column, height - 1 - row) = pixel;
        }
    }
    return image;
}

/// Pixels on their way back from the graphics card.
struct ReadBack {
    GLuint buffer = 0;
    GLsync done = nullptr;
    int width, height;
    TaskSource<Image> result;
};

// Looks whether the copy is finished and posts itself again if not. The posted task shares
// ownership of the read, which keeps it alive between tries. Every way out that does not post
// again completes the result, so nobody waits forever.
void Collect(const std::shared_ptr<ReadBack>& read) {
    if (!Gpu::IsReady()) {
        read->result.Succeed(Image(read->width, read->height));
        return;
    }
    // A timeout of 0 only asks and does not wait. The flush bit makes sure that the fence reaches
    // the card; otherwise it might never be signalled.
    if (glClientWaitSync(read->done, GL_SYNC_FLUSH_COMMANDS_BIT, 0) == GL_TIMEOUT_EXPIRED) {
        MainThread::Post([read] { Collect(read); });
        return;
    }
    const std::size_t size = static_cast<std::size_t>(read->width) * read->height * sizeof(Pixel);
    Image image(read->width, read->height);
    glBindBuffer(GL_PIXEL_PACK_BUFFER, read->buffer);
    const void* pixels =
        glMapBufferRange(GL_PIXEL_PACK_BUFFER, 0, static_cast<GLsizeiptr>(size), GL_MAP_READ_BIT);
    // If mapping fails, the image made above is handed over as it is.
    if (pixels) {
        image = ToImage(static_cast<const Pixel*>(pixels), read->width, read->height);
        glUnmapBuffer(GL_PIXEL_PACK_BUFFER);
    }
    glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
    glDeleteBuffers(1, &read->buffer);
    glDeleteSync(read->done);
    read->result.Succeed(std::move(image));
}

}

std::shared_ptr<RenderTexture> RenderTexture::Create(int width, int height, std::string name) {
    return std::shared_ptr<RenderTexture>(new RenderTexture(width, height, std::move(name)));
}

RenderTexture::RenderTexture(int width, int height, std::string name)
    : Texture(width, height, {.mipmaps = false}, std::move(name)) {}

RenderTexture::~RenderTexture() {
    ReleaseFramebuffer();
}

// Setting the handle to 0 keeps it from being deleted twice, as both Resize and the destructor
// come here.
void RenderTexture::ReleaseFramebuffer() {
    if (Gpu::IsReady() && m_Framebuffer) glDeleteFramebuffers(1, &m_Framebuffer);
    m_Framebuffer = 0;
}

// Gives up what exists on the card before taking the new size; the old picture is not copied over.
// Sizes below 1 become 1.
void RenderTexture::Resize(int width, int height) {
    if (width == m_Width && height == m_Height) return;
    ReleaseFramebuffer();
    Gpu::Release(*this);
    m_Width = std::max(width, 1);
    m_Height = std::max(height, 1);
}

void RenderTexture::Clear(const Color& color) {
    if (!Gpu::IsReady()) return;
    glBindFramebuffer(GL_FRAMEBUFFER, Gpu::Framebuffer(*this));
    // The texture holds colours times opacity, so (1, 0.5, 0) at opacity 0.5 is cleared to (0.5,
    // 0.25, 0, 0.5).
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

Image RenderTexture::Read() {
    if (!Gpu::IsReady()) return Image(m_Width, m_Height);
    std::vector<Pixel> pixels(static_cast<std::size_t>(m_Width) * m_Height);
    glBindFramebuffer(GL_FRAMEBUFFER, Gpu::Framebuffer(*this));
    glReadPixels(0, 0, m_Width, m_Height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return ToImage(pixels.data(), m_Width, m_Height);
}

Task<Image> RenderTexture::ReadLater() {
    if (!Gpu::IsReady()) return Finished(Image(m_Width, m_Height));
    auto read = std::make_shared<ReadBack>();
    // The size is noted now, because the texture may be resized before Collect runs.
    read->width = m_Width;
    read->height = m_Height;
    glGenBuffers(1, &read->buffer);
    glBindBuffer(GL_PIXEL_PACK_BUFFER, read->buffer);
    glBufferData(
        GL_PIXEL_PACK_BUFFER, static_cast<GLsizeiptr>(m_Width) * m_Height * 4, nullptr, GL_STREAM_READ);
    glBindFramebuffer(GL_FRAMEBUFFER, Gpu::Framebuffer(*this));
    // With a pack buffer bound, the null is an offset into that buffer, so the call need not wait
    // for the pixels.
    glReadPixels(0, 0, m_Width, m_Height, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // Left bound, the buffer would make Read's pointer count as an offset.
    glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
    // Comes after the copy, so that its signal means the buffer is filled.
    read->done = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    MainThread::Post([read] { Collect(read); });
    return read->result.Task();
}

}
