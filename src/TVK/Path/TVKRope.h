#pragma once
#include "Engine/Scene/Component.h"
#include "TVK/Path/Rope.h"

namespace TVK::Path {

/// Hanging ropes in a scene, which move with its physics.
class TVKRope : public Engine::Component, public Rope {
public:
    static void Describe(Engine::TypeBuilder<TVKRope>& type);

    void FixedStep(float dt) override { Step(dt); }
};

}
