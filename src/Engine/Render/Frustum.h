#pragma once
#include "Engine/Render/Mesh.h"

namespace Engine {

/// The part of space that a matrix brings onto the screen.
class Frustum {
public:
    explicit Frustum(const Matrix4& toScreen) {
        const auto row = [&](int i) {
            return Vector4(toScreen[0][i], toScreen[1][i], toScreen[2][i], toScreen[3][i]);
        };
        for (int axis = 0; axis < 3; ++axis) {
            m_Planes[2 * axis] = row(3) + row(axis);
            m_Planes[2 * axis + 1] = row(3) - row(axis);
        }
    }

    /// False only for boxes that are surely outside.
    bool Sees(const Bounds& box) const {
        for (const Vector4& plane : m_Planes) {
            const Vector3 foremost(plane.x > 0 ? box.max.x : box.min.x, plane.y > 0 ? box.max.y : box.min.y,
                plane.z > 0 ? box.max.z : box.min.z);
            if (glm::dot(Vector3(plane), foremost) + plane.w < 0) return false;
        }
        return true;
    }

private:
    std::array<Vector4, 6> m_Planes;
};

}
