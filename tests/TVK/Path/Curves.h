#pragma once
#include "TVK/Path/Curves/Bezier.h"
#include <random>

/// Curves for the tests of this folder.
namespace TVK::Path::Curves {

inline Curve3D Straight(const Vector3& from, const Vector3& to) {
    return {from, from + (to - from) / 3.0f, to - (to - from) / 3.0f, to};
}

/// A quarter of a circle around the origin, from (radius, 0, 0) to (0, 0, radius).
inline Curve3D QuarterCircle(float radius) {
    const float handle = radius * 0.5522847f;
    return {{radius, 0, 0}, {radius, 0, handle}, {handle, 0, radius}, {0, 0, radius}};
}

/// Any curve within 10 of the origin, the same for the same seed.
inline Curve3D Winding(int segments, unsigned seed) {
    std::mt19937 random(seed);
    std::uniform_real_distribution<float> place(-10, 10);
    Curve3D curve(3 * segments + 1);
    for (Vector3& point : curve)
        point = {place(random), place(random), place(random)};
    return curve;
}

}
