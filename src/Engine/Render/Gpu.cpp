/*
 * Puts textures and meshes on the graphics card the first time their GL name is asked for, and
 * hands that name back. A handle of 0 means that nothing is there yet: Upload then creates the
 * object, and Release returns to that state, so that the next Upload starts afresh. Framebuffer
 * builds on the texture's Upload. Creating, filling and binding need a current context, while the
 * Release functions look at s_Ready and merely forget their handles once Stop has been called.
 */
#include "Engine/Render/Gpu.h"
#include "Engine/Core/Log.h"
#include "Engine/Render/Mesh.h"
#include "Engine/Render/RenderTexture.h"
#include <algorithm>
#include <cstring>
#include <epoxy/gl.h>
#include <string_view>

namespace Engine {

bool Gpu::s_Ready = false;
bool Gpu::s_Embedded = false;
bool Gpu::s_Software = false;

namespace {

/// A corner as the shaders get it.
struct PackedVertex {
    Vector3 position;
    // The fourth part is padding: it makes eight bytes, so that uv begins at a multiple of four.
    // Attribute 1 reads three parts, and GL turns 32767 back into 1.
    std::array<std::int16_t, 4> normal;
    Vector2 uv;
    Pixel color;
};

// Lies in a buffer of its own, so that meshes without a skin do not carry these eight bytes per
// corner.
struct PackedSkin {
    std::array<std::uint8_t, 4> joints;
    std::array<std::uint8_t, 4> weights;
};

// GL ties the attribute to whatever buffer is bound to GL_ARRAY_BUFFER at this moment, so this
// must follow the FillBuffer of the buffer it describes. With a buffer bound, the pointer argument
// is read as an offset in bytes.
void SetAttribute(
    GLuint index, int size, GLenum type, bool normalized, std::size_t stride, std::size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(
        index, size, type, normalized, static_cast<GLsizei>(stride), reinterpret_cast<const void*>(offset));
}

// Leaves the buffer bound, which SetAttribute relies on.
void FillBuffer(GLenum target, GLuint buffer, const void* data, std::size_t size) {
    glBindBuffer(target, buffer);
    glBufferData(target, static_cast<GLsizeiptr>(size), data, GL_STATIC_DRAW);
}

}

void Gpu::Start() {
    const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    s_Embedded = !epoxy_is_desktop_gl();
    // These are the names of Mesa's renderers that run on the processor.
    s_Software = renderer.find("llvmpipe") != std::string_view::npos ||
        renderer.find("softpipe") != std::string_view::npos;
    s_Ready = true;
    LogInfo("Drawing with " + std::string(renderer));
    // A row of four-byte pixels is a multiple of four at any width, 12 bytes for 3 pixels, so rows
    // can follow each other without padding.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    // GL's default is the opposite. MeshData::Append keeps to this order when it mirrors
    // triangles.
    glFrontFace(GL_CW);
}

void Gpu::Stop() {
    s_Ready = false;
}

std::vector<Pixel> Gpu::ForUpload(const Image& image, int x, int y, int width, int height) {
    std::vector<Pixel> pixels(static_cast<std::size_t>(width) * height);
    Pixel* to = pixels.data();
    for (int row = 0; row < height; ++row) {
        const int line = image.Height() - 1 - std::clamp(y + row, 0, image.Height() - 1);
        const Pixel* from = &image.Pixels()[static_cast<std::size_t>(line) * image.Width()];
        for (int column = 0; column < width; ++column) {
            Pixel pixel = from[std::clamp(x + column, 0, image.Width() - 1)];
            if (pixel.a < 255) {
                const auto times = [&](std::uint8_t part) {
                    // Adding 127 rounds to the nearest instead of down: 10 at opacity 200 gives
                    // 2127 / 255 = 8, where 2000 / 255 would give 7.
                    return static_cast<std::uint8_t>((part * pixel.a + 127) / 255);
                };
                pixel = {times(pixel.r), times(pixel.g), times(pixel.b), pixel.a};
            }
            *to++ = pixel;
        }
    }
    return pixels;
}

std::uint32_t Gpu::Upload(Texture& texture) {
    const auto& options = texture.m_Options;
    auto& area = texture.m_Changed;
    // Returns without binding, so a caller must bind the name itself and not count on Upload
    // having done so.
    if (texture.m_Handle && area.IsEmpty()) return texture.m_Handle;
    if (!texture.m_Handle) {
        glGenTextures(1, &texture.m_Handle);
        glBindTexture(GL_TEXTURE_2D, texture.m_Handle);
        const bool smooth = options.filter == TextureFilter::Linear;
        const GLint wrap = options.wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
            options.mipmaps ? GL_LINEAR_MIPMAP_LINEAR
                : smooth    ? GL_LINEAR
                            : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
        // Only reserves the storage. The changed area then becomes the whole texture, so that the
        // code below fills it in the same way as a later partial change.
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.m_Width, texture.m_Height, 0, GL_RGBA,
            GL_UNSIGNED_BYTE, nullptr);
        area = {0, 0, texture.m_Width, texture.m_Height};
    }
    glBindTexture(GL_TEXTURE_2D, texture.m_Handle);
    texture.ReadFile();
    // Without pixels the storage keeps undefined contents; Framebuffer clears it for the textures
    // that are drawn into.
    if (!texture.m_Pixels.IsEmpty()) {
        const int width = area.right - area.left, height = area.top - area.bottom;
        const auto pixels = ForUpload(texture.m_Pixels, area.left, area.bottom, width, height);
        glTexSubImage2D(GL_TEXTURE_2D, 0, area.left, area.bottom, width, height, GL_RGBA, GL_UNSIGNED_BYTE,
            pixels.data());
    }
    // The smaller versions do not follow level 0 by themselves, so they are made again after each
    // change.
    if (options.mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    area = {};
    // The copy in memory is dropped once the card has it, unless it is to stay readable or m_Share
    // is set.
    if (!options.readable && !texture.m_Share) texture.m_Pixels = {};
    return texture.m_Handle;
}

void Gpu::Release(Texture& texture) {
    if (s_Ready && texture.m_Handle) glDeleteTextures(1, &texture.m_Handle);
    texture.m_Handle = 0;
}

// Sends a mesh once and returns early from then on. Changed data still arrive, because
// Mesh::SetData releases the handle first.
std::uint32_t Gpu::Upload(const Mesh& mesh) {
    if (mesh.m_Handle) return mesh.m_Handle;
    const MeshData& data = mesh.m_Data;
    std::vector<PackedVertex> vertices(data.positions.size());
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        PackedVertex& vertex = vertices[i];
        const Vector3 normal = i < data.normals.size() ? data.normals[i] : Vector3(0, 1, 0);
        const auto pack = [](float value) {
            // Maps -1 to 1 onto -32767 to 32767; 0.5 becomes 16384. The clamp keeps a normal that
            // is too long from overflowing the short.
            return static_cast<std::int16_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767));
        };
        vertex.position = data.positions[i];
        vertex.normal = {pack(normal.x), pack(normal.y), pack(normal.z), 0};
        if (i < data.uvs.size()) vertex.uv = data.uvs[i];
        if (i < data.colors.size()) vertex.color = data.colors[i];
    }

    // Must be bound before the buffers are set up, because it records the attributes and the index
    // buffer.
    glGenVertexArrays(1, &mesh.m_Handle);
    glBindVertexArray(mesh.m_Handle);
    // A mesh without a skin leaves the third name at 0, which glDeleteBuffers ignores, so Release
    // can pass the whole array.
    mesh.m_Buffers.fill(0);
    glGenBuffers(mesh.IsSkinned() ? 3 : 2, mesh.m_Buffers.data());
    FillBuffer(GL_ARRAY_BUFFER, mesh.m_Buffers[0], vertices.data(), vertices.size() * sizeof(PackedVertex));
    SetAttribute(0, 3, GL_FLOAT, false, sizeof(PackedVertex), offsetof(PackedVertex, position));
    SetAttribute(1, 3, GL_SHORT, true, sizeof(PackedVertex), offsetof(PackedVertex, normal));
    SetAttribute(2, 2, GL_FLOAT, false, sizeof(PackedVertex), offsetof(PackedVertex, uv));
    SetAttribute(3, 4, GL_UNSIGNED_BYTE, true, sizeof(PackedVertex), offsetof(PackedVertex, color));
    if (mesh.IsSkinned()) {
        std::vector<PackedSkin> skin(vertices.size());
        // Corners beyond the list of weights keep zeros. There must be at least as many joints as
        // weights.
        for (std::size_t i = 0; i < std::min(skin.size(), data.weights.size()); ++i) {
            skin[i].joints = data.joints[i];
            for (int k = 0; k < 4; ++k)
                skin[i].weights[k] =
                    static_cast<std::uint8_t>(std::lround(std::clamp(data.weights[i][k], 0.0f, 1.0f) * 255));
        }
        FillBuffer(GL_ARRAY_BUFFER, mesh.m_Buffers[2], skin.data(), skin.size() * sizeof(PackedSkin));
        // Joints are not normalized, so the shader gets 7 as 7.0, while a weight of 255 arrives as
        // 1.
        SetAttribute(4, 4, GL_UNSIGNED_BYTE, false, sizeof(PackedSkin), offsetof(PackedSkin, joints));
        SetAttribute(5, 4, GL_UNSIGNED_BYTE, true, sizeof(PackedSkin), offsetof(PackedSkin, weights));
    }
    FillBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.m_Buffers[1], data.triangles.data(),
        data.triangles.size() * sizeof(std::uint32_t));
    return mesh.m_Handle;
}

// The buffer names may stay behind, as the handle alone decides whether they count and Upload
// overwrites them.
void Gpu::Release(Mesh& mesh) {
    if (s_Ready && mesh.m_Handle) {
        glDeleteVertexArrays(1, &mesh.m_Handle);
        glDeleteBuffers(static_cast<GLsizei>(mesh.m_Buffers.size()), mesh.m_Buffers.data());
    }
    mesh.m_Handle = 0;
}

std::uint32_t Gpu::Framebuffer(RenderTexture& texture) {
    texture.RaiseVersion(); // whoever asks will draw into it
    if (!texture.m_Framebuffer) {
        // The texture needs its storage before it can be attached.
        const GLuint handle = Upload(texture);
        glGenFramebuffers(1, &texture.m_Framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, texture.m_Framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
        // New storage has undefined contents, so it starts out transparent. This happens only on
        // creation, when the framebuffer is also left bound; later calls bind nothing.
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    return texture.m_Framebuffer;
}

// The caller owns the name and has to delete it, since nothing here keeps it. The texture is left
// bound.
std::uint32_t Gpu::CreateTarget(int width, int height) {
    std::uint32_t texture;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // GL's default for shrinking expects smaller versions, and without them the texture would be
    // incomplete.
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    return texture;
}

}
