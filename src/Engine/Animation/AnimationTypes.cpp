/*
 * Registers the animation components in one call, so that Types::Find can describe them.
 */
#include "Engine/Animation/AnimationTypes.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/CameraRig.h"
#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Animation/Timeline.h"

void Engine::RegisterAnimationTypes() {
    Types::Register<Animator, Timeline, VirtualCamera, CameraRig, ParticleSystem>();
}
