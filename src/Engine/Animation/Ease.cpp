/*
 * Turns a part of the time into a part of the way. The table holds the curves that gather speed,
 * and Eased derives the slowing and two-sided forms by mirroring them. It picks both by arithmetic
 * on the value of Ease, so the order of the enum and of the table must stay in step.
 */
#include "Engine/Animation/Ease.h"
#include "Engine/Core/Math.h"
#include <cmath>

namespace Engine {

namespace {

float Square(float t) {
    return t * t;
}
float Cube(float t) {
    return t * t * t;
}
float Fourth(float t) {
    return t * t * t * t;
}
float Sine(float t) {
    return 1 - std::cos(t * Pi / 2);
}

float Back(float t) {
    constexpr float overshoot = 1.70158f; // goes 10 % beyond
    return t * t * ((overshoot + 1) * t - overshoot);
}

float Elastic(float t) {
    constexpr float period = 0.3f;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * Pi / period);
}

/// A ball that falls to the ground at 1 and bounces: seen backwards, like the other curves here.
float Bounce(float t) {
    constexpr float strength = 7.5625f, width = 2.75f;
    t = 1 - t;
    if (t < 1 / width) return 1 - strength * t * t;
    if (t < 2 / width) return 1 - (strength * Square(t - 1.5f / width) + 0.75f);
    if (t < 2.5f / width) return 1 - (strength * Square(t - 2.25f / width) + 0.9375f);
    return 1 - (strength * Square(t - 2.625f / width) + 0.984375f);
}

// The power shrinks the swings, and the last factor brings them to 0 at the end.
float Punch(float t) {
    return std::exp2(-10 * t) * std::sin(t * 2 * Pi / 0.3f) * (1 - t);
}

/// Each family follows from the curve that gathers speed.
constexpr float (*Families[])(float) = {Square, Cube, Fourth, Sine, Back, Elastic, Bounce};

}

float Eased(Ease ease, float t) {
    // Exact ends are set here because a curve may only come near them: Elastic at 0 still gives a
    // tiny number.
    if (t <= 0) return 0;
    if (t >= 1) return ease == Ease::Punch ? 0.0f : 1.0f;
    if (ease == Ease::Linear) return t;
    if (ease == Ease::Punch) return Punch(t);
    // InOutCubic is 6, so number is 5: 5 / 3 picks family 1, Cube, and 5 % 3 = 2 the two-sided
    // form.
    const int number = static_cast<int>(ease) - 1;
    const auto in = Families[number / 3];
    switch (number % 3) {
    case 0:
        return in(t);
    case 1:
        return 1 - in(1 - t);
    default:
        // Half the curve, then its mirror image: InOutQuad gives 0.125 at 0.25 and 0.875 at 0.75.
        return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
    }
}

}
