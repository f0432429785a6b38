/*
 * Finds the parameters where a Bézier coordinate turns, bends the other way or is zero. The
 * control values become polynomial coefficients that go into closed formulas, mostly without a
 * test for impossible cases. Those yield NaN or infinity, which Accepted sifts out, so an empty
 * list means nothing was found.
 */
#include "TVK/Path/Curves/Roots.h"
#include <algorithm>
#include <cmath>

namespace TVK::Path::Curves::Bezier {

namespace {

/// Drops what lies outside 0 to 1 or is no number.
std::vector<float> Accepted(std::initializer_list<float> candidates) {
    std::vector<float> result;
    std::ranges::copy_if(candidates, std::back_inserter(result), [](float t) { return t >= 0 && t <= 1; });
    return result;
}

}

std::vector<float> Extremes(float p0, float p1, float p2, float p3) {
    const float a = 3 * (-p0 + 3 * p1 - 3 * p2 + p3), b = 6 * (p0 - 2 * p1 + p2), c = 3 * (p1 - p0);
    // Where the coordinate never turns, d is NaN and only the bend at -b / (2a) can remain. Values
    // 0, 2, -1, 1 give a = 30, b = -30, c = 6, so about 0.72, 0.28 and 0.5, in that order.
    const float d = std::sqrt(b * b - 4 * a * c);
    return Accepted({(d - b) / (2 * a), (-b - d) / (2 * a), -b / (2 * a)});
}

template <class V>
std::vector<float> Extremes(const Curve<V>& p, int i, bool sorted) {
    std::vector<float> result;
    for (int axis = 0; axis < V::length(); ++axis) {
        const auto found = Extremes(p[i][axis], p[i + 1][axis], p[i + 2][axis], p[i + 3][axis]);
        result.insert(result.end(), found.begin(), found.end());
    }
    if (sorted) std::ranges::sort(result);
    return result;
}
template std::vector<float> Extremes(const Curve2D&, int, bool);
template std::vector<float> Extremes(const Curve3D&, int, bool);

std::vector<float> FindCubicRoots(float pa, float pb, float pc, float pd) {
    const float a = -pa + 3 * pb - 3 * pc + pd, b = 3 * pa - 6 * pb + 3 * pc, c = -3 * pa + 3 * pb, d = pa;
    if (a == 0) {
        // A constant gives no root, even where it is zero throughout.
        if (b == 0) return c == 0 ? std::vector<float>{} : Accepted({-d / c});
        const float q = std::sqrt(c * c - 4 * b * d);
        return Accepted({(q - c) / (2 * b), (-c - q) / (2 * b)});
    }

    // Cardano's method on t³ + e·t² + f·t + g, moved by e / 3 so that the square term goes.
    const float e = b / a, f = c / a, g = d / a;
    const float p = (3 * f - e * e) / 3, q = (2 * e * e * e - 9 * e * f + 27 * g) / 27;
    // Its sign tells the real roots apart: three below zero, one above, and a repeated one at
    // zero.
    const float discriminant = std::pow(p / 3, 3.0f) + q * q / 4;
    const float shift = e / 3;
    if (discriminant < 0) {
        const float r = std::sqrt(std::pow(-p / 3, 3.0f));
        // Rounding can push the ratio just past 1, where acos would give NaN.
        const double angle = std::acos(std::clamp(-q / (2 * r), -1.0f, 1.0f));
        const auto root = [&](double turn) {
            return static_cast<float>(2 * std::cbrt(r) * std::cos((angle + turn) / 3)) - shift;
        };
        return Accepted({root(0), root(2 * M_PI), root(4 * M_PI)});
    }
    if (discriminant == 0) {
        const float u = std::cbrt(-q / 2);
        return Accepted({2 * u - shift, -u - shift});
    }
    const float s = std::sqrt(discriminant);
    return Accepted({std::cbrt(s - q / 2) - std::cbrt(s + q / 2) - shift});
}

}
