#pragma once
#include "Engine/Audio/SoundMixer.h"

namespace Engine {

/// The way to the loudspeakers. Used within this folder only.
namespace SoundOutput {

/// From now on these are heard, until the next call; main thread only. The sound card belongs to a thread of
/// its own, which begins with the first sound; where there is none, nothing is heard and nothing else
/// differs.
void Show(std::vector<Voice> voices);

}

}
