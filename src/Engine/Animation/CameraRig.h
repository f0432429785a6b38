#pragma once
#include "Engine/Animation/Ease.h"
#include "Engine/Animation/VirtualCamera.h"
#include <string>
#include <vector>

namespace Engine {

/// Looks through the virtual cameras: on the object of a real camera it takes that camera from one to the
/// next. Of the enabled ones on the layers that its camera sees, the highest rank wins, and among equals the
/// one that was enabled last.
class CameraRig : public Component {
public:
    /// How long the way takes from one virtual camera to another, by the names of their objects; an empty
    /// name is any.
    struct Blend {
        std::string from;
        std::string to;
        float time = 0;
        static void Describe(TypeBuilder<Blend>& type);
    };

    static void Describe(TypeBuilder<CameraRig>& type);

    /// True from the very call that made another camera the one to look through, until the rig has arrived
    /// there. A switch while the rig is disabled cuts, and is never "blending".
    bool IsBlending() const;
    /// The one to look through now.
    VirtualCamera* Current() const;
    void Cut(); ///< arrives at once

    float blendTime = 1.5f;
    Ease ease = Ease::InOutSine;
    std::vector<Blend> blends;

    void Enabled() override;
    void Disabled() override;

private:
    static void AdvanceAll(float dt);

    void Advance(float dt);
    float TimeBetween(const VirtualCamera* from, const VirtualCamera& to) const;

    Ref<VirtualCamera> m_Shown;
    VirtualCamera::Pose m_From; ///< where the blend began
    VirtualCamera::Pose m_Now;
    float m_Length = 0; ///< of the running blend
    float m_Elapsed = 0;
    bool m_HasPose = false;
};

}
