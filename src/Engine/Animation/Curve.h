#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Core/Types.h"
#include <array>
#include <vector>

namespace Engine {

/// Up to three numbers that change over time, smoothly from key to key: [[0, 1], [0.5, 3], [1, 2]] in files,
/// each key with its time first.
class Curve {
public:
    struct Key {
        float time = 0;
        Vector3 value{0, 0, 0};
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys) : m_Keys(std::move(keys)) {}

    bool IsEmpty() const { return m_Keys.empty(); }
    const std::vector<Key>& Keys() const { return m_Keys; }
    float Length() const { return m_Keys.empty() ? 0 : m_Keys.back().time; }

    /// Before the first and after the last key it rests at their values.
    Vector3 At(float time) const;
    float ValueAt(float time) const { return At(time).x; }

private:
    std::vector<Key> m_Keys; ///< in the order of their times
};

template <>
struct CustomValue<Curve> {
    struct Type final : ValueType {
        Type() : ValueType(Kind::Special) {}
        std::string Name() const override { return "curve"; }
        void Write(JsonWriter& json, const void* value) const override;
        void Read(JsonReader& json, void* value) const override;
        void Copy(const void* from, void* to, const ReferenceMap* references) const override;
    };
};

}
