/*
 * Each Play starts a fresh Playback that points back to its source, while Stop, Pause and Resume
 * only set flags on it, which the steps of the frame act on.
 */
#include "Engine/Audio/AudioSource.h"
#include "Engine/Audio/Playback.h"
#include "Engine/Core/Types.h"

namespace Engine {

void AudioSource::Describe(TypeBuilder<AudioSource>& type) {
    type.Base<Component>()
        .Field("clip", &AudioSource::clip)
        .Field("volume", &AudioSource::volume)
        .Field("pitch", &AudioSource::pitch)
        .Field("loop", &AudioSource::loop)
        .Field("mute", &AudioSource::mute)
        .Field("playOnStart", &AudioSource::playOnStart)
        .Field("inWorld", &AudioSource::inWorld)
        .Field("minDistance", &AudioSource::minDistance)
        .Field("maxDistance", &AudioSource::maxDistance)
        .Operation("Play", &AudioSource::Play)
        .Operation("Stop", &AudioSource::Stop)
        .Operation("Pause", &AudioSource::Pause)
        .Operation("Resume", &AudioSource::Resume);
}

void AudioSource::Play() {
    Stop();
    if (!clip || !IsActiveAndEnabled()) return;
    m_Playback = Playback::Begin(clip);
    m_Playback->source = this;
}

void AudioSource::Stop() {
    // The list of running playbacks holds it too, so letting go of the pointer alone would not
    // silence it.
    if (m_Playback) m_Playback->isStopped = true;
    m_Playback = nullptr;
}

void AudioSource::Pause() {
    if (m_Playback) m_Playback->isPaused = true;
}

void AudioSource::Resume() {
    if (m_Playback) m_Playback->isPaused = false;
}

bool AudioSource::IsPlaying() const {
    // The pointer stays set after the clip's end, hence the question to the playback itself.
    return m_Playback && !m_Playback->isPaused && !m_Playback->HasEnded();
}

void AudioSource::Started() {
    // A Play called before the start goes on instead of beginning anew.
    if (playOnStart && !m_Playback) Play();
}

void AudioSource::Disabled() {
    Stop();
}

}
