#pragma once
#include "Engine/Audio/AudioClip.h"
#include "Engine/Core/Math.h"
#include <chrono>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Engine {

/// What is heard of one playing clip.
struct Voice {
    std::uint64_t number = 0; ///< tells it from others, also of the same clip
    std::shared_ptr<const AudioClip> clip;
    double time = 0; ///< where in the clip it begins, should it be heard for the first time
    float gain = 1;
    float pitch = 1;
    bool isLooping = false;
    bool isPaused = false;
    Vector3 direction{0, 0, 0}; ///< from the listener, of length one; zero: from everywhere
};

/// Unpacks and mixes what plays, for the sound card or into memory. Used by one thread, not always the main
/// one.
class SoundMixer {
public:
    enum class Target { SoundCard, Memory };

    /// What it has unpacked in advance lasts longer than this.
    static constexpr std::chrono::milliseconds Patience{50};

    explicit SoundMixer(Target target);
    ~SoundMixer();
    bool IsOpen() const; ///< else there is nothing to hear it with, and the other calls do nothing

    /// Makes these the voices that play, and unpacks what they need next. Answers whether that must be done
    /// again before long, with the same voices if there are no new ones.
    bool Play(const std::vector<Voice>& voices);

    /// The next moments of sound, left and right in turns, 44100 a second. Target::Memory only.
    void Render(std::span<float> samples);

private:
    struct Device;
    struct Heard;

    std::unique_ptr<Device> m_Device;
    std::vector<std::unique_ptr<Heard>> m_Heard;
};

}
