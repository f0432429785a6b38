#pragma once
#include "Engine/Core/Math.h"
#include <array>
#include <utility>

namespace TVK::Path::Curves {

/// One cubic Bézier segment in the plane or in space: an anchor, its handle, the next anchor's handle, that
/// anchor. The parameter t runs from 0 to 1; beyond, the cubic goes on.
template <class V>
struct Cubic {
    V p0, p1, p2, p3;

    V At(float t) const {
        const float s = 1 - t;
        return p0 * (s * s * s) + p1 * (3 * s * s * t) + p2 * (3 * s * t * t) + p3 * (t * t * t);
    }

    V Derivative(float t) const {
        const float s = 1 - t;
        return 3 * s * s * (p1 - p0) + 6 * s * t * (p2 - p1) + 3 * t * t * (p3 - p2);
    }

    V SecondDerivative(float t) const {
        return 6.0f * ((1 - t) * (p2 - 2.0f * p1 + p0) + t * (p3 - 2.0f * p2 + p1));
    }

    /// The parts before and after t.
    std::pair<Cubic, Cubic> Split(float t) const {
        const float s = 1 - t;
        const V a = s * p0 + t * p1, b = s * p1 + t * p2, c = s * p2 + t * p3;
        const V d = s * a + t * b, e = s * b + t * c;
        const V f = s * d + t * e;
        return {{p0, a, d, f}, {f, e, c, p3}};
    }

    /// The three parts of equal parameter ranges.
    std::array<Cubic, 3> Thirds() const {
        const auto [first, rest] = Split(FirstThird);
        const auto [second, third] = rest.Split((SecondThird - FirstThird) / (1 - FirstThird));
        return {first, second, third};
    }

    static constexpr float FirstThird = 0.33333334f;
    static constexpr float SecondThird = 0.6666667f;
};

}
