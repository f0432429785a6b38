#pragma once
#include "Engine/Render/Lens.h"
#include "Engine/Scene/Component.h"
#include <optional>

namespace Engine {

/// A box in space that rays can meet: all that there is of solid things in three dimensions.
class BoxCollider : public Component {
public:
    struct Hit {
        float distance = 0;
        Vector3 point;
        Vector3 normal; ///< of the face, towards the ray
    };

    static void Describe(TypeBuilder<BoxCollider>& type);

    /// Where a ray enters the box. None for one that begins inside.
    std::optional<Hit> Meet(const Ray& ray) const;
    Vector3 Center() const; ///< in the world

    Vector3 offset{0, 0, 0};
    Vector3 size{1, 1, 1};
};

}
