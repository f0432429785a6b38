/*
 * Finds where a ray enters a box that moves, turns and scales with its object. Meet takes the ray
 * into the object's space, narrows the stretch of it that lies between the three pairs of faces,
 * and gives the hit back in the world.
 */
#include "Engine/Physics2D/BoxCollider.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Object.h"
#include <algorithm>
#include <cmath>
#include <glm/matrix.hpp>
#include <limits>

namespace Engine {

void BoxCollider::Describe(TypeBuilder<BoxCollider>& type) {
    type.Base<Component>().Field("offset", &BoxCollider::offset).Field("size", &BoxCollider::size);
}

Vector3 BoxCollider::Center() const {
    return GetObject().ToWorldPoint(offset);
}

std::optional<BoxCollider::Hit> BoxCollider::Meet(const Ray& ray) const {
    // In the box's own space, where its faces are flat on the axes. Distances along the ray stay what they
    // are.
    const Matrix4 toBox = glm::inverse(GetObject().WorldMatrix());
    const Vector3 origin = Vector3(toBox * Vector4(ray.origin, 1)) - offset;
    // With a w of 0 the matrix's translation stays out. Normalizing the result would break the
    // match between distances here and in the world.
    const Vector3 direction = toBox * Vector4(ray.direction, 0);
    float enters = -std::numeric_limits<float>::infinity(), leaves = -enters;
    int face = 0;
    for (int axis = 0; axis < 3; ++axis) {
        const float half = size[axis] / 2;
        // Parallel to this pair of faces: either it runs between them all the way or it misses.
        // Dividing would be by zero.
        if (direction[axis] == 0) {
            if (std::abs(origin[axis]) > half) return std::nullopt;
            continue;
        }
        // With size 2, origin -5 and direction 1, the ray is between the faces from 4 to 6.
        const auto [first, last] =
            std::minmax({(-half - origin[axis]) / direction[axis], (half - origin[axis]) / direction[axis]});
        if (first > enters) face = axis;
        enters = std::max(enters, first);
        leaves = std::min(leaves, last);
    }
    // A negative entry means that the ray begins inside or has the box behind it.
    if (enters < 0 || enters > leaves) return std::nullopt;
    Vector3 normal(0, 0, 0);
    normal[face] = 1;
    normal = GetObject().ToWorldDirection(normal);
    // Only the axis of the face is known so far; the sign comes from the ray.
    if (glm::dot(normal, ray.direction) > 0) normal = -normal;
    return Hit{enters, ray.origin + ray.direction * enters, normal};
}

}
