#pragma once
#include "Engine/UI/Graphic.h"

namespace Engine {

/// Shows the particle system on its object as a part of the screen. The system counts in the canvas's units,
/// and flies with its object.
class ParticlePicture : public Graphic {
public:
    static void Describe(TypeBuilder<ParticlePicture>& type);

    void Draw(const UIPainter& painter) override;

    void Created() override;
    void LateUpdate(float dt) override;

private:
    bool m_ShowsSome = false;
};

}
