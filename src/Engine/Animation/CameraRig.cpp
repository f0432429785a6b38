/*
 * Leads the object of a real camera along the virtual cameras. In the camera stage Advance asks
 * Current for the one to look through, starts a blend if it differs from m_Shown, takes its pose
 * from Follow and writes the mixed pose to the object and its Camera. m_Now keeps the last pose,
 * so a blend that interrupts another starts from where the view was. Without m_HasPose there is
 * nothing to start from, and the goal is taken at once.
 */
#include "Engine/Animation/CameraRig.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Frame.h"
#include <glm/gtc/quaternion.hpp>

namespace Engine {

void CameraRig::Blend::Describe(TypeBuilder<Blend>& type) {
    type.Field("from", &Blend::from).Field("to", &Blend::to).Field("time", &Blend::time);
}

void CameraRig::Describe(TypeBuilder<CameraRig>& type) {
    type.Base<Component>()
        .Field("blendTime", &CameraRig::blendTime)
        .Field("ease", &CameraRig::ease)
        .Field("blends", &CameraRig::blends);
}

void CameraRig::Enabled() {
    static const bool isAdded = [] {
        Frame::Add(FrameStage::Camera, "camera rigs", AdvanceAll);
        return true;
    }();
    static_cast<void>(isAdded);
    Roster<CameraRig>::Join(*this);
    // A rig that is enabled again doesn't blend from the pose it had before.
    Cut();
}

void CameraRig::Disabled() {
    Roster<CameraRig>::Leave(*this);
}

VirtualCamera* CameraRig::Current() const {
    const Camera* camera = Get<Camera>();
    VirtualCamera* best = nullptr;
    for (VirtualCamera* candidate : Roster<VirtualCamera>::All()) {
        if (candidate->IsDestroyed()) continue;
        const bool isSeen = !camera || (camera->layers & (1u << candidate->GetObject().Layer()));
        // With >= the later of equal ranks replaces the earlier: ranks 1, 5, 5 give the third.
        if (isSeen && (!best || candidate->rank >= best->rank)) best = candidate;
    }
    return best;
}

bool CameraRig::IsBlending() const {
    if (!IsActiveAndEnabled() || !m_HasPose) return false;
    const VirtualCamera* current = Current();
    if (!current) return false; // nowhere to arrive
    // Advance hasn't seen the switch yet, so the time it would choose for the blend answers here.
    if (current != m_Shown.Get()) return TimeBetween(m_Shown.Get(), *current) > 0;
    return m_Elapsed < m_Length;
}

void CameraRig::Cut() {
    m_HasPose = false;
    m_Length = m_Elapsed = 0;
}

float CameraRig::TimeBetween(const VirtualCamera* from, const VirtualCamera& to) const {
    // The first entry that fits wins, so one with empty names hides those after it.
    for (const Blend& blend : blends) {
        const bool fits = (blend.from.empty() || (from && from->Name() == blend.from)) &&
            (blend.to.empty() || to.Name() == blend.to);
        if (fits) return blend.time;
    }
    return blendTime;
}

void CameraRig::AdvanceAll(float dt) {
    for (CameraRig* rig : Roster<CameraRig>::All())
        rig->Advance(dt);
}

void CameraRig::Advance(float dt) {
    VirtualCamera* current = Current();
    if (!current) return;
    if (current != m_Shown.Get()) {
        m_From = m_Now;
        m_Elapsed = 0;
        // Needs the old m_Shown, which is why that is replaced last.
        m_Length = m_HasPose ? TimeBetween(m_Shown.Get(), *current) : 0;
        m_Shown = current;
    }
    // Asked in each frame of a blend too, so the way leads to where the camera is now.
    const VirtualCamera::Pose goal = current->Follow(dt);
    m_Elapsed += dt;
    // A length of 0 fails this at once, which is how a cut arrives. At 0.75 of 1.5 seconds Eased
    // gets 0.5.
    if (m_Elapsed < m_Length) {
        const float way = Eased(ease, m_Elapsed / m_Length);
        m_Now.position = m_From.position + (goal.position - m_From.position) * way;
        m_Now.rotation = glm::slerp(m_From.rotation, goal.rotation, way);
        m_Now.fieldOfView = m_From.fieldOfView + (goal.fieldOfView - m_From.fieldOfView) * way;
    } else {
        m_Now = goal;
    }
    m_HasPose = true;
    GetObject().SetPosition(m_Now.position);
    GetObject().SetRotation(m_Now.rotation);
    if (Camera* camera = Get<Camera>()) camera->fieldOfView = m_Now.fieldOfView;
}

}
