#pragma once
#include "Engine/Audio/AudioClip.h"
#include "Engine/Core/Ref.h"
#include <cstdint>

namespace Engine {

class AudioSource;

/// A clip on its way from its beginning to its end. Used within this folder only.
struct Playback {
    /// It counts from the next frame on, and is heard from this one.
    static std::shared_ptr<Playback> Begin(std::shared_ptr<const AudioClip> clip);

    bool HasEnded() const { return isStopped || time >= clip->Length(); }

    std::uint64_t number; ///< no two have the same
    std::shared_ptr<const AudioClip> clip;
    Ref<AudioSource> source; ///< whose settings it follows; none: its own stay as they are
    float volume = 1;
    float pitch = 1;
    bool isLooping = false;
    bool isPaused = false;
    bool isStopped = false;
    double time = 0; ///< within the clip
};

}
