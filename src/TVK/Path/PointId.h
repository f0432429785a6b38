#pragma once
#include <cstdint>
#include <string>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace TVK::Path {

/// Names a point of a curve.
struct PointId {
    int curve = 0;
    int point = 0;

    static void Describe(Engine::TypeBuilder<PointId>& type);
    bool operator==(const PointId&) const = default;

    /// Sets and dictionaries tell points apart by this number alone.
    int HashCode() const {
        return static_cast<int>(static_cast<std::uint32_t>(point) | static_cast<std::uint32_t>(curve) << 16);
    }
    bool Equals(const PointId& other) const { return HashCode() == other.HashCode(); }

    std::string ToString() const { return "[c:" + std::to_string(curve) + " p:" + std::to_string(point); }
};

}
