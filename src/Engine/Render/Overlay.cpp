/*
 * Draws a DrawList2D, either in pixels onto a render texture or with a given matrix into the
 * scene. Both entry points set depth test and blending, then share one Draw, which uploads the
 * list's vertices and indices and issues its calls in order. Each call picks a program by its
 * material's shader and by whether it has its own texture or a rounded clip. Programs are compiled
 * on first use and kept in the effects, which AddEffect can extend. Colours are blended as already
 * multiplied by their alpha.
 */
#include "Engine/Render/Overlay.h"
#include "Engine/Core/Log.h"
#include "Engine/Render/Atlas.h"
#include "Engine/Render/Gpu.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/Program.h"
#include "Engine/Render/RenderTexture.h"
#include <epoxy/gl.h>
#include <map>
#include <memory>

namespace Engine {

namespace {

// ROUND passes the position on before the matrix is applied, so the clip is measured in the list's
// own units.
constexpr const char* VertexSource = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec2 aUv;
layout(location = 2) in vec4 aColor;
layout(location = 3) in float aPage;
uniform mat4 uToScreen;
out vec3 vUv;
out vec4 vColor;
#ifdef ROUND
out vec2 vPlace;
#endif
void main() {
    vUv = vec3(aUv, aPage);
    vColor = aColor;
#ifdef ROUND
    vPlace = aPosition.xy;
#endif
    gl_Position = uToScreen * vec4(aPosition, 1.0);
}
)";

// For ROUND, `outside` is the distance to the edge of the rounded box, negative within. Divided by
// the units per pixel it fades the edge over one pixel: half covered on the line, gone half a
// pixel outside. The whole colour is scaled, as it is already multiplied by alpha.
constexpr const char* FragmentSource = R"(
in vec3 vUv;
in vec4 vColor;
out vec4 oColor;
#ifdef ALONE
uniform sampler2D uTexture;
#else
uniform sampler2DArray uAtlas;
#endif
#ifdef ROUND
in vec2 vPlace;
uniform vec4 uClip; // center, half size without the corners
uniform float uRadius;
uniform vec2 uAcross; // the direction of its width
#endif
EFFECT_UNIFORMS
vec4 Shade(vec4 texel, vec4 tint, vec2 uv) { EFFECT_CODE }
void main() {
#ifdef ALONE
    vec4 texel = texture(uTexture, vUv.xy);
#else
    vec4 texel = texture(uAtlas, vUv);
#endif
    oColor = Shade(texel, vColor, vUv.xy);
#ifdef ROUND
    vec2 place = vPlace - uClip.xy;
    place = vec2(dot(place, uAcross), dot(place, vec2(-uAcross.y, uAcross.x)));
    vec2 beyond = abs(place) - uClip.zw;
    float outside = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - uRadius;
    oColor *= clamp(0.5 - outside / length(dFdx(vPlace)), 0.0, 1.0);
#endif
}
)";

// Alone and Round are bits that combine to the numbers 0 to 3, the indices into Effect's programs.
enum Variant { Alone = 1, Round = 2, VariantCount = 4 };

struct Effect {
    std::string code = "return texel * tint;";
    std::string uniforms;
    std::unique_ptr<Program> programs[VariantCount];

    Program& Get(const std::string& name, int variant) {
        auto& program = programs[variant];
        if (!program) {
            std::string source = FragmentSource;
            const auto fill = [&](std::string_view place, const std::string& text) {
                // Only the first place found is filled, and replace throws where there is none, so
                // FragmentSource must hold both.
                source.replace(source.find(place), place.size(), text);
            };
            fill("EFFECT_UNIFORMS", uniforms);
            fill("EFFECT_CODE", code);
            const std::string defines = std::string(variant & Alone ? "#define ALONE\n" : "") +
                (variant & Round ? "#define ROUND\n" : "");
            program = std::make_unique<Program>("2D " + name, VertexSource, source, defines);
        }
        return *program;
    }
};

std::map<std::string, Effect, std::less<>>& Effects() {
    static auto* effects = [] {
        auto* made = new std::map<std::string, Effect, std::less<>>; // outlives every list
        // Keeps the map from being empty, as Draw falls back to its first entry for an unknown
        // shader.
        made->try_emplace("");
        return made;
    }();
    return *effects;
}

void SetExtras(Program& program, const Material& material) {
    for (const auto& extra : material.Extras()) {
        if (const auto* number = std::get_if<float>(&extra.value)) program.Set(extra.name.c_str(), *number);
        if (const auto* color = std::get_if<Color>(&extra.value))
            program.Set(extra.name.c_str(), Vector4(color->r, color->g, color->b, color->a));
    }
}

Matrix4 PixelsToScreen(const RenderTexture& target) {
    Matrix4 matrix(1);
    // For a target 800 wide, x 0 becomes -1, 400 becomes 0 and 800 becomes 1.
    matrix[0][0] = 2 / target.Size().x;
    matrix[1][1] = 2 / target.Size().y;
    matrix[3] = {-1, -1, 0, 1};
    return matrix;
}

}

void Overlay::AddEffect(const std::string& shader, const std::string& code, const std::string& uniforms) {
    Effect effect;
    effect.code = code;
    effect.uniforms = uniforms;
    // Replacing an effect drops its compiled programs too, so the next draw uses the new code.
    Effects().insert_or_assign(shader, std::move(effect));
}

void Overlay::Draw(const DrawList2D& list, RenderTexture& target) {
    if (!Gpu::IsReady() || list.IsEmpty()) return;
    glBindFramebuffer(GL_FRAMEBUFFER, Gpu::Framebuffer(target));
    glViewport(0, 0, target.Width(), target.Height());
    glDisable(GL_DEPTH_TEST);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Draw(list, PixelsToScreen(target));
}

void Overlay::DrawInWorld(const DrawList2D& list, const Matrix4& toScreen, bool isMarked) {
    if (!Gpu::IsReady() || list.IsEmpty()) return;
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_FALSE);
    // Marked lists add nothing to the target's alpha and only lower it: alpha 0.25 over 1 leaves
    // 0.75, where an unmarked list gives 0.25 + 0.75 = 1.
    glBlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_ALPHA, isMarked ? GL_ZERO : GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Draw(list, toScreen);
    // Later depth writes and clears depend on this being on again.
    glDepthMask(GL_TRUE);
}

void Overlay::Draw(const DrawList2D& list, const Matrix4& toScreen) {
    using Vertex = DrawList2D::Vertex;
    static GLuint vertexArray = 0, buffers[2];
    if (!vertexArray) {
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(2, buffers);
        glBindVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
        // The vertex array remembers this binding, so later draws bind only the array before
        // filling the index buffer.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
        const auto attribute = [](GLuint index, int size, GLenum type, std::size_t offset) {
            glEnableVertexAttribArray(index);
            glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                reinterpret_cast<const void*>(offset));
        };
        attribute(0, 3, GL_FLOAT, offsetof(Vertex, position));
        attribute(1, 2, GL_FLOAT, offsetof(Vertex, uv));
        attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
        attribute(3, 1, GL_FLOAT, offsetof(Vertex, page));
    }
    // Unit 1 is for the atlas; unit 0 is active again for the loop, so binding a call's texture
    // leaves unit 1 alone.
    glActiveTexture(GL_TEXTURE1);
    Atlas::Upload();
    glActiveTexture(GL_TEXTURE0);

    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.m_Vertices.size() * sizeof(Vertex)),
        list.m_Vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.m_Indices.size() * 4),
        list.m_Indices.data(), GL_STREAM_DRAW);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);

    for (std::size_t i = 0; i < list.m_Calls.size(); ++i) {
        const auto& call = list.m_Calls[i];
        // A call's indices end where the next call's begin: starts 0, 6 and 18 of 30 give 6, 12
        // and 12.
        const std::size_t end =
            i + 1 < list.m_Calls.size() ? list.m_Calls[i + 1].firstIndex : list.m_Indices.size();
        if (end == call.firstIndex) continue;
        auto effect = Effects().find(call.material ? call.material->Shader() : std::string());
        if (effect == Effects().end()) effect = Effects().begin();
        const int variant = (call.texture ? Alone : 0) | (call.clip.IsUsed() ? Round : 0);
        Program& program = effect->second.Get(effect->first, variant);
        program.Use();
        program.Set("uToScreen", toScreen);
        if (call.material) SetExtras(program, *call.material);
        if (call.texture) glBindTexture(GL_TEXTURE_2D, Gpu::Upload(*call.texture));
        if (call.clip.IsUsed()) {
            const Rect& rect = call.clip.rect;
            const float radius = call.clip.radius;
            // The shader adds the radius back, so a 100 by 40 box with radius 10 is given as 40
            // and 10.
            program.Set("uClip", Vector4(rect.Center(), rect.width / 2 - radius, rect.height / 2 - radius));
            program.Set("uRadius", radius);
            program.Set("uAcross", call.clip.across);
        }
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(end - call.firstIndex), GL_UNSIGNED_INT,
            reinterpret_cast<const void*>(static_cast<std::size_t>(call.firstIndex) * 4));
    }
    glDisable(GL_BLEND);
}

}
