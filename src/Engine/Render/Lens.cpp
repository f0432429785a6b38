/*
 * Converts points between world, viewport and screen, and builds the matrices for drawing the same
 * view. Space is left-handed, with positive z in front of the eye. The screen functions go through
 * the viewport ones, with PixelRect in between, and z passes through as the distance along the
 * view direction.
 */
#include "Engine/Render/Lens.h"
#include <cmath>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>

namespace Engine {

Rect Lens::PixelRect() const {
    return {viewport.x * targetSize.x, viewport.y * targetSize.y, viewport.width * targetSize.x,
        viewport.height * targetSize.y};
}

float Lens::Aspect() const {
    const Rect rect = PixelRect();
    return rect.height > 0 && rect.width > 0 ? rect.width / rect.height : 1;
}

Matrix4 Lens::View() const {
    Matrix4 view = glm::mat4_cast(glm::conjugate(rotation));
    // The fourth column is still (0, 0, 0, 1) here, so this gives the turned, negated position.
    // The conjugate above undoes the rotation only if it has length one.
    view[3] = view * Vector4(-position, 1);
    return view;
}

Matrix4 Lens::Projection() const {
    if (flat) {
        const float width = flatSize * Aspect();
        return glm::orthoLH_NO(-width, width, -flatSize, flatSize, nearest, farthest);
    }
    return glm::perspectiveLH_NO(fieldOfView * ToRadians, Aspect(), nearest, farthest);
}

Vector3 Lens::WorldToViewport(const Vector3& world) const {
    const Vector3 local = glm::conjugate(rotation) * (world - position);
    // Half of the visible height at that depth: at 60 degrees and z = 10 it is 10 * tan(30°),
    // about 5.77.
    const float height = flat ? flatSize : local.z * std::tan(fieldOfView * 0.5f * ToRadians);
    // In the plane of the eye there is no height to divide by, so the middle is answered.
    if (height == 0) return {0.5f, 0.5f, local.z};
    return {0.5f + 0.5f * local.x / (height * Aspect()), 0.5f + 0.5f * local.y / height, local.z};
}

Vector3 Lens::ViewportToWorld(const Vector3& point) const {
    const float height = flat ? flatSize : point.z * std::tan(fieldOfView * 0.5f * ToRadians);
    const Vector3 local((point.x * 2 - 1) * height * Aspect(), (point.y * 2 - 1) * height, point.z);
    return position + rotation * local;
}

Vector3 Lens::WorldToScreen(const Vector3& world) const {
    const Rect rect = PixelRect();
    const Vector3 point = WorldToViewport(world);
    return {rect.x + point.x * rect.width, rect.y + point.y * rect.height, point.z};
}

Vector3 Lens::ScreenToWorld(const Vector3& screen) const {
    const Rect rect = PixelRect();
    if (rect.width <= 0 || rect.height <= 0) return position;
    return ViewportToWorld({(screen.x - rect.x) / rect.width, (screen.y - rect.y) / rect.height, screen.z});
}

Ray Lens::ScreenToRay(const Vector2& screen) const {
    const Vector3 origin = ScreenToWorld({screen.x, screen.y, nearest});
    if (flat) return {origin, rotation * Vector3(0, 0, 1)};
    // One unit past nearest, so that the point differs from the eye even when nearest is 0.
    return {origin, Normalized(ScreenToWorld({screen.x, screen.y, nearest + 1}) - position)};
}

}
