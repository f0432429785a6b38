#pragma once
#include "Engine/Audio/AudioClip.h"
#include "Engine/Scene/Component.h"

namespace Engine {

struct Playback;

/// Plays one clip at a time where its object stands. How long it plays is counted on the unscaled clock of
/// the frames: it ends just the same without a sound card, and while the game is paused.
class AudioSource : public Component {
public:
    static void Describe(TypeBuilder<AudioSource>& type);

    std::shared_ptr<AudioClip> clip; ///< what the next Play plays
    float volume = 1;
    float pitch = 1; ///< also how fast it plays
    bool loop = false;
    bool mute = false; ///< silent, whatever its volume, while it plays on
    bool playOnStart = false;
    bool inWorld = false;   ///< comes from its object's place; off: from everywhere, as music does
    float minDistance = 10; ///< from the main camera: full volume up to here, ...
    float maxDistance = 60; ///< ... and less and less until it is silent here

    /// From the clip's beginning, also when it plays already. Does nothing without a clip or while the source
    /// is switched off.
    void Play();
    void Stop();
    void Pause();
    void Resume();
    /// False while paused and after the end.
    bool IsPlaying() const;

    void Started() override;
    void Disabled() override;

private:
    std::shared_ptr<Playback> m_Playback; ///< the latest; none when stopped
};

}
