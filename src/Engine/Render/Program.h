#pragma once
#include "Engine/Core/Math.h"
#include <cstdint>
#include <string>
#include <vector>

namespace Engine {

/// A shader program on the graphics card, with its uniforms by name.
class Program {
public:
    /// The version line and the precision are added here; `defines` go before both sources. A mistake in a
    /// source is logged, and nothing will be drawn with it.
    Program(const std::string& name, const std::string& vertexSource, const std::string& fragmentSource,
        const std::string& defines = {});

    void Use() const;
    void Set(const char* name, int value);
    void Set(const char* name, float value);
    void Set(const char* name, const Vector2& value);
    void Set(const char* name, const Vector4& value);
    void Set(const char* name, const Matrix4& value);

private:
    struct Uniform {
        const char* name;
        std::int32_t place;
    };
    std::int32_t Find(const char* name);

    std::uint32_t m_Handle;
    std::vector<Uniform> m_Uniforms;
};

}
