#pragma once
#include "Engine/Audio/AudioClip.h"

namespace Engine {

/// Sounds without an object.
namespace Sounds {

/// Plays the clip to its end. Nothing happens without one.
void PlayOnce(std::shared_ptr<const AudioClip> clip, float volume = 1, float pitch = 1);

}

}
