#pragma once
#include "Engine/Core/ValueType.h"
#include <glm/ext/matrix_float4x4.hpp>
#include <glm/ext/quaternion_float.hpp>
#include <glm/ext/vector_float2.hpp>
#include <glm/ext/vector_float3.hpp>
#include <glm/ext/vector_float4.hpp>
#include <glm/ext/vector_int2.hpp>
#include <glm/geometric.hpp>

namespace Engine {

// x points right, y up and z forward; lengths are metres, angles degrees.
using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Vector2Int = glm::ivec2;
using Quaternion = glm::quat;
using Matrix4 = glm::mat4;

inline constexpr float Pi = 3.14159265358979f;
inline constexpr float ToRadians = Pi / 180.0f;
inline constexpr float ToDegrees = 180.0f / Pi;

/// Red, green, blue and opacity, each from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

/// A rectangle by its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    bool operator==(const Rect&) const = default;
    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vector2 point) const {
        return point.x >= x && point.x < Right() && point.y >= y && point.y < Top();
    }
};

/// The rotation that turns by the given degrees about z first, then x, then y.
Quaternion FromEuler(const Vector3& degrees);

/// The same three angles back, each from 0 to 360.
Vector3 ToEuler(const Quaternion& rotation);

/// The rotation whose forward is the given direction, with the given up as far as that goes.
/// A direction without length gives the identity.
Quaternion LookRotation(const Vector3& forward, const Vector3& up = {0, 1, 0});

/// A vector of length one, or zero where there is no length.
Vector3 Normalized(const Vector3& vector);

namespace Detail {

/// Numbers that stand side by side in memory: [1, 2.5, 3] in files. Colours also read "#RRGGBB" and
/// "#RRGGBBAA".
class NumbersValue : public ValueType {
public:
    NumbersValue(std::string_view name, int count, bool isColor)
        : ValueType(Kind::Special), m_Name(name), m_Count(count), m_IsColor(isColor) {}
    std::string Name() const override { return m_Name; }
    void Write(JsonWriter& json, const void* value) const override;
    void Read(JsonReader& json, void* value) const override;
    void Copy(const void* from, void* to, const ReferenceMap* references) const override;

private:
    std::string m_Name;
    int m_Count;
    bool m_IsColor;
};

struct Vector2Value final : NumbersValue {
    Vector2Value() : NumbersValue("two numbers", 2, false) {}
};
struct Vector3Value final : NumbersValue {
    Vector3Value() : NumbersValue("three numbers", 3, false) {}
};
struct Vector4Value final : NumbersValue {
    Vector4Value() : NumbersValue("four numbers", 4, false) {}
};
struct QuaternionValue final : NumbersValue {
    QuaternionValue() : NumbersValue("four numbers", 4, false) {}
};
struct ColorValue final : NumbersValue {
    ColorValue() : NumbersValue("colour", 4, true) {}
};
struct RectValue final : NumbersValue {
    RectValue() : NumbersValue("four numbers", 4, false) {}
};

}

template <>
struct CustomValue<Vector2> {
    using Type = Detail::Vector2Value;
};
template <>
struct CustomValue<Vector3> {
    using Type = Detail::Vector3Value;
};
template <>
struct CustomValue<Vector4> {
    using Type = Detail::Vector4Value;
};
template <>
struct CustomValue<Quaternion> {
    using Type = Detail::QuaternionValue;
};
template <>
struct CustomValue<Color> {
    using Type = Detail::ColorValue;
};
template <>
struct CustomValue<Rect> {
    using Type = Detail::RectValue;
};

}
