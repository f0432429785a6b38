#pragma once
#include "Engine/Render/View.h"
#include "Engine/Scene/Component.h"

namespace Engine {

/// A sun, which shines along its object's forward direction from everywhere, or a lamp at its place.
class Light : public Component {
public:
    static void Describe(TypeBuilder<Light>& type);

    LightSource::Kind kind = LightSource::Kind::Sun;
    Color color;
    float strength = 1;
    float range = 10;
    float angle = 60; ///< of a spot's whole cone, in degrees
    std::uint32_t layers = 0xffffffff;
    float shadow = 1; ///< how dark, from 0 to 1; suns only

    void Enabled() override;
    void Disabled() override;

private:
    friend class Drawing;
    LightSource Source() const;
};

}
