#pragma once
#include "Engine/Render/Material.h"
#include "Engine/Render/View.h"
#include "Engine/Scene/Component.h"

namespace Engine {

/// Sky, air and general light of its scene. That of the active scene counts.
class Environment : public Component {
public:
    static void Describe(TypeBuilder<Environment>& type);

    /// None where no scene has one; then everything has its defaults.
    static Environment* Active();

    Atmosphere atmosphere;
    /// Replaces the sky's colours by its own "_SkyTop", "_SkyHorizon" and "_Ground".
    std::shared_ptr<Material> sky;
    /// What scene configurations switch, though drawing has no such effects.
    bool motionBlur = false;
    bool ambientOcclusion = false;

    void Enabled() override;
    void Disabled() override;

private:
    friend class Drawing;
    Atmosphere Result() const;
};

}
