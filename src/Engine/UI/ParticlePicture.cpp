/*
 * Draws the ParticleSystem of the same object into the painter's list, and asks for a redraw every
 * frame while it has particles.
 */
#include "Engine/UI/ParticlePicture.h"
#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Core/Types.h"

namespace Engine {

void ParticlePicture::Describe(TypeBuilder<ParticlePicture>& type) {
    type.Base<Graphic>();
}

void ParticlePicture::Created() {
    SetCatchesHits(false);
    if (auto* system = Get<ParticleSystem>()) {
        system->drawsItself = false;
        system->inWorld = false;
    }
}

void ParticlePicture::LateUpdate(float) {
    const auto* system = Get<ParticleSystem>();
    const bool flies = system && system->Count() > 0;
    // m_ShowsSome allows one more redraw after the count falls to 0, so that the last particles
    // are cleared.
    if (flies || m_ShowsSome) Redraw();
    m_ShowsSome = flies;
}

void ParticlePicture::Draw(const UIPainter& painter) {
    const auto* system = Get<ParticleSystem>();
    if (!system) return;
    Matrix4 toList = painter.toList;
    toList[2] = Vector4(0); // screens are flat
    system->AddTo(painter.list, toList * Vector4(1, 0, 0, 0), toList * Vector4(0, 1, 0, 0), toList);
}

}
