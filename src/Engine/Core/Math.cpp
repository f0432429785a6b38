/*
 * Converts between angles in degrees and quaternions and builds rotations from directions.
 * FromEuler multiplies one rotation per axis; ToEuler takes the product apart again and brings
 * each angle into one turn.
 */
#include "Engine/Core/Math.h"
#include <cmath>
#include <glm/gtc/quaternion.hpp>

namespace Engine {

namespace {

// fmod keeps the sign, so in degrees -90 becomes 270, while 450 becomes 90.
float Turn(float radians) {
    const float degrees = std::fmod(radians * ToDegrees, 360.0f);
    const float positive = degrees < 0 ? degrees + 360.0f : degrees;
    return positive < 360.0f ? positive : 0.0f; // a hair below zero rounds up to 360
}

}

Quaternion FromEuler(const Vector3& degrees) {
    const Vector3 half = degrees * (ToRadians / 2);
    const Quaternion aboutX(std::cos(half.x), std::sin(half.x), 0, 0);
    const Quaternion aboutY(std::cos(half.y), 0, std::sin(half.y), 0);
    const Quaternion aboutZ(std::cos(half.z), 0, 0, std::sin(half.z));
    // The rightmost factor turns a vector first. The formulas in ToEuler hold for this order only.
    return aboutY * aboutX * aboutZ;
}

Vector3 ToEuler(const Quaternion& rotation) {
    const Quaternion q = glm::normalize(rotation);
    const float sinX = 2 * (q.w * q.x - q.y * q.z);
    if (std::abs(sinX) >
        0.99999f) { // straight up or down: y and z turn about the same axis, and y gets it all
        // Only the difference of y and z is left when x is 90: (90, 50, 20) comes back as (90, 30,
        // 0), the same rotation. The branch also keeps a sine that rounding pushed past 1 away
        // from asin.
        return {Turn(std::copysign(Pi / 2, sinX)), Turn(2 * std::atan2(q.y, q.w)), 0};
    }
    return {Turn(std::asin(sinX)),
        Turn(std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y))),
        Turn(std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z)))};
}

Quaternion LookRotation(const Vector3& forward, const Vector3& up) {
    const Vector3 z = Normalized(forward);
    if (z == Vector3(0)) return {1, 0, 0, 0};
    Vector3 x = Normalized(glm::cross(up, z));
    if (x == Vector3(0)) { // the given up says nothing here: the nearest axis does
        // Reached when up is zero or parallel to forward. Looking straight up takes (0, 0, -1) as
        // the new up.
        x = Normalized(
            glm::cross(std::abs(z.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(0, 0, z.y > 0 ? -1 : 1), z));
    }
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

Vector3 Normalized(const Vector3& vector) {
    const float length = glm::length(vector);
    return length > 1e-5f ? vector / length : Vector3(0);
}

}
