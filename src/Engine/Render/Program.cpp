/*
 * Compiles and links a vertex and a fragment source into one GL program, then sets uniforms by
 * name. The constructor also ties blocks and samplers to their fixed places, so drawing code can
 * bind buffers and textures without asking the program. The setters go through Find, which
 * remembers locations. They act on whichever program is in use, so Use has to come before Set.
 */
#include "Engine/Render/Program.h"
#include "Engine/Core/Log.h"
#include "Engine/Render/Gpu.h"
#include <cstring>
#include <epoxy/gl.h>
#include <glm/gtc/type_ptr.hpp>

namespace Engine {

namespace {

// GLSL wants the version line ahead of everything else, so these go before the defines and the
// source.
constexpr const char* DesktopStart = "#version 330 core\n";
constexpr const char* EmbeddedStart = "#version 300 es\nprecision highp float;\nprecision highp int;\n"
                                      "precision highp sampler2DArray;\nprecision highp sampler2DShadow;\n";

// Blocks of uniforms and textures stand at the same places in every program.
constexpr const char* Blocks[] = {"Scene", "Joints"};
// The index in the array is the texture unit, so "uAtlas" is read from unit 1. Reordering the
// names moves the places for every program.
constexpr const char* Textures[] = {"uTexture", "uAtlas", "uShadowMap"};

// A failed shader is logged and attached all the same; the link then fails too, and the
// constructor stops there.
void Compile(GLuint program, GLenum kind, const std::string& source, const std::string& name) {
    const GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint done;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char message[2000] = {};
        glGetShaderInfoLog(shader, sizeof(message), nullptr, message);
        LogError("Shader " + name + ": " + message);
    }
    glAttachShader(program, shader);
    // This only marks the shader: GL keeps it for as long as it is attached to the program.
    glDeleteShader(shader);
}

}

Program::Program(const std::string& name, const std::string& vertexSource, const std::string& fragmentSource,
    const std::string& defines)
    : m_Handle(glCreateProgram()) {
    const std::string start = (Gpu::IsEmbedded() ? EmbeddedStart : DesktopStart) + defines;
    Compile(m_Handle, GL_VERTEX_SHADER, start + vertexSource, name);
    Compile(m_Handle, GL_FRAGMENT_SHADER, start + fragmentSource, name);
    glLinkProgram(m_Handle);
    GLint done;
    glGetProgramiv(m_Handle, GL_LINK_STATUS, &done);
    if (!done) {
        char message[2000] = {};
        glGetProgramInfoLog(m_Handle, sizeof(message), nullptr, message);
        LogError("Shader " + name + ": " + message);
        return;
    }
    // Set writes to the program in use, so the sampler units below need this one. It stays in use
    // afterwards.
    glUseProgram(m_Handle);
    for (GLuint place = 0; place < std::size(Blocks); ++place) {
        const GLuint index = glGetUniformBlockIndex(m_Handle, Blocks[place]);
        // A program that does not use a block has no index for it, which is no mistake.
        if (index != GL_INVALID_INDEX) glUniformBlockBinding(m_Handle, index, place);
    }
    for (int unit = 0; unit < static_cast<int>(std::size(Textures)); ++unit)
        Set(Textures[unit], unit);
}

void Program::Use() const {
    glUseProgram(m_Handle);
}

// Asks GL once for each name and searches the list after that. The pointer is stored, not the
// text, so names must outlive the program, as literals do. A name that the program lacks is
// remembered as -1, which glUniform calls ignore.
std::int32_t Program::Find(const char* name) {
    for (const Uniform& uniform : m_Uniforms) {
        if (uniform.name == name || std::strcmp(uniform.name, name) == 0) return uniform.place;
    }
    m_Uniforms.push_back({name, glGetUniformLocation(m_Handle, name)});
    return m_Uniforms.back().place;
}

void Program::Set(const char* name, int value) {
    glUniform1i(Find(name), value);
}
void Program::Set(const char* name, float value) {
    glUniform1f(Find(name), value);
}
void Program::Set(const char* name, const Vector2& value) {
    glUniform2f(Find(name), value.x, value.y);
}
void Program::Set(const char* name, const Vector4& value) {
    glUniform4f(Find(name), value.x, value.y, value.z, value.w);
}
void Program::Set(const char* name, const Matrix4& value) {
    glUniformMatrix4fv(Find(name), 1, GL_FALSE, glm::value_ptr(value));
}

}
