#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Core/Types.h"
#include <cmath>
#include <vector>

namespace VRN2 {

/// One swing of a wave: wind and drifting clouds are sums of a few.
struct WaveIteration {
    Engine::Vector2 axis{1, 0};
    float phase = 0; ///< radians
    float radius = 0;
    float period = 1; ///< seconds

    static void Describe(Engine::TypeBuilder<WaveIteration>& type) {
        type.Field("axis", &WaveIteration::axis).Field("phase", &WaveIteration::phase);
        type.Field("radius", &WaveIteration::radius).Field("period", &WaveIteration::period);
    }
};

inline Engine::Vector2 WaveAt(const std::vector<WaveIteration>& iterations, float time) {
    Engine::Vector2 sum{0, 0};
    for (const WaveIteration& each : iterations)
        sum += each.axis * (each.radius * std::sin(each.phase + 2 * Engine::Pi * time / each.period));
    return sum;
}

}
