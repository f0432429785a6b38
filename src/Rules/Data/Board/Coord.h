#pragma once
#include "Engine/Core/Types.h"
#include <compare>
#include <cstdint>
#include <string>

namespace VRN2 {

/// A place on an integer grid; the board's tiles are told apart by it.
struct Coord {
    enum class Rotation { R0, R90, R180, R270, NUM };

    static constexpr int LIMIT = 8096;
    static const Coord UNINITIALISED;

    std::int32_t x = 0;
    std::int32_t y = 0;

    static void Describe(Engine::TypeBuilder<Coord>& type);

    int row() const { return y; }
    int col() const { return x; }
    int operator[](int index) const; ///< 0 is x, 1 is y; anything else throws std::out_of_range

    std::int32_t GetHashCode() const {
        return static_cast<std::int32_t>(
            (static_cast<std::uint32_t>(y + LIMIT) << 16) | static_cast<std::uint32_t>(x + LIMIT));
    }
    bool operator==(const Coord& other) const { return GetHashCode() == other.GetHashCode(); }
    std::strong_ordering operator<=>(const Coord& other) const {
        return GetHashCode() <=> other.GetHashCode();
    }

    std::int32_t MagnitudeSquared() const { return x * x + y * y; }
    /// The column as letters and the row from 1: "AB5".
    std::string ToString() const;

    Coord operator+(const Coord& other) const { return {x + other.x, y + other.y}; }
    Coord operator-(const Coord& other) const { return {x - other.x, y - other.y}; }
    Coord operator-() const { return {-x, -y}; }
    Coord operator*(int factor) const { return {x * factor, y * factor}; }
    Coord operator/(float divisor) const; ///< truncated towards zero
    Coord operator*(Rotation rotation) const;
    friend Coord operator*(Rotation rotation, const Coord& coord) { return coord * rotation; }
};

inline constexpr Coord Coord::UNINITIALISED{LIMIT, LIMIT};

}
