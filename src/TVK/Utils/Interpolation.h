#pragma once

/// Easing of a progress from 0 to 1. Nothing is clamped.
namespace TVK::Interpolation {

inline float Flip(float t) {
    return 1 - t;
}
inline float EaseIn(float t) {
    return t * t;
}
inline float EaseOut(float t) {
    return Flip(EaseIn(Flip(t)));
}

/// The point at t of the quadratic Bézier from p0 to p2 with the control point p1.
template <class V>
V QuadBez(const V& p0, const V& p1, const V& p2, float t) {
    const V a = p0 + (p1 - p0) * t, b = p1 + (p2 - p1) * t;
    return a + (b - a) * t;
}

}
