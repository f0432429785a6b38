#pragma once
#include "Engine/Core/Math.h"
#include <array>

namespace Engine {

struct Ray {
    Vector3 origin;
    Vector3 direction; ///< of length one
};

/// From where and how a scene is seen: the geometry of a camera, without anything that draws. Screen points
/// are pixels from the lower left corner of the target; their z is the distance in front of the eye.
struct Lens {
    Vector3 position{0, 0, 0};
    Quaternion rotation{1, 0, 0, 0};
    bool flat = false;      ///< without perspective
    float fieldOfView = 60; ///< from bottom to top, in degrees
    float flatSize = 5;     ///< half of the height that a flat camera sees
    float nearest = 0.3f;
    float farthest = 1000;
    Rect viewport{0, 0, 1, 1}; ///< the part of the target that it fills, from 0 to 1
    Vector2 targetSize{1280, 720};

    bool operator==(const Lens&) const = default;

    Rect PixelRect() const;
    float Aspect() const;
    Matrix4 View() const;
    Matrix4 Projection() const;

    Vector3 WorldToScreen(const Vector3& world) const;
    Vector3 ScreenToWorld(const Vector3& screen) const;
    Vector3 WorldToViewport(const Vector3& world) const; ///< x and y from 0 to 1 in its own part
    Vector3 ViewportToWorld(const Vector3& viewport) const;
    Ray ScreenToRay(const Vector2& screen) const;
};

}
