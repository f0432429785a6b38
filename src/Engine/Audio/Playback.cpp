/*
 * Keeps the list of running sounds and moves them on with the frames. Advance, in the Clock stage,
 * counts their time and drops those that are stopped or over; MakeAudible, in the Draw stage,
 * turns the others into voices and hands them to SoundOutput as one list. The first
 * Playback::Begin hooks both steps into the frame. A source shares its playback with the list and
 * steers it through its flags.
 */
#include "Engine/Audio/Playback.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Audio/SoundOutput.h"
#include "Engine/Audio/Sounds.h"
#include "Engine/Core/Time.h"
#include "Engine/Render/Camera.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include <algorithm>
#include <cmath>
#include <vector>

namespace Engine {

namespace {

constexpr float LowestPitch = 0.05f; // at 0 a sound would never end

/// What is heard runs a little behind the clock: a sound leaves the loudspeakers' list this much after its
/// end.
constexpr double Tail = 0.4;

std::vector<std::shared_ptr<Playback>>& All() {
    static auto* const all = new std::vector<std::shared_ptr<Playback>>;
    return *all;
}

// Copied anew each frame, so that changes to a source are heard while it plays.
void FollowSource(Playback& playback) {
    const AudioSource* const source = playback.source.Get();
    if (!source) return;
    playback.volume = source->mute ? 0 : source->volume;
    playback.pitch = std::max(source->pitch, LowestPitch);
    playback.isLooping = source->loop;
}

void Advance(float) {
    const double dt = Time::UnscaledDelta();
    auto& all = All();
    for (const auto& playback : all) {
        FollowSource(*playback);
        if (playback->isPaused) continue;
        playback->time += dt * playback->pitch;
        // A clip of 3 seconds that gets to 3.05 goes on at 0.05, so a running loop never meets the
        // test for the end below.
        if (playback->isLooping) playback->time = std::fmod(playback->time, playback->clip->Length());
    }
    std::erase_if(all, [](const auto& playback) {
        // Time is counted in seconds of the clip, so the tail grows with the pitch: at pitch 2 it
        // is 0.8 of them, which still pass in 0.4 on the clock.
        return playback->isStopped || playback->time > playback->clip->Length() + Tail * playback->pitch;
    });
}

/// Where the sound comes from as the camera hears it, and how much of it arrives.
void PlaceInWorld(Voice& voice, const AudioSource& source) {
    const Camera* const camera = Camera::Main();
    if (!camera) return;
    const Object& ear = camera->GetObject();
    const Vector3 way = source.GetObject().Position() - ear.Position();
    const float room = std::max(source.maxDistance - source.minDistance, 0.01f);
    // With distances of 10 and 60, a sound 35 away keeps (60 - 35) / 50 = 0.5 of its gain. The
    // least `room` avoids a division by zero where both distances are equal.
    voice.gain *= std::clamp((source.maxDistance - glm::length(way)) / room, 0.0f, 1.0f);
    voice.direction = ear.ToLocalDirection(Normalized(way));
}

void MakeAudible(float) {
    const bool canListen = Time::FixedFrameTime() == 0; // else time runs faster than anybody could listen
    std::vector<Voice> voices;
    for (const auto& playback : All()) {
        if (playback->isStopped || !canListen) continue;
        // A playback begun after this frame's Advance has not taken over its source's settings
        // yet.
        FollowSource(*playback);
        Voice voice;
        voice.number = playback->number;
        voice.clip = playback->clip;
        voice.time = playback->time;
        voice.gain = std::clamp(playback->volume, 0.0f, 1.0f);
        voice.pitch = playback->pitch;
        voice.isLooping = playback->isLooping;
        voice.isPaused = playback->isPaused;
        if (playback->source && playback->source->inWorld) PlaceInWorld(voice, *playback->source);
        voices.push_back(std::move(voice));
    }
    SoundOutput::Show(std::move(voices));
}

}

std::shared_ptr<Playback> Playback::Begin(std::shared_ptr<const AudioClip> clip) {
    static const bool isAdded = [] {
        Frame::Add(FrameStage::Clock, "sounds", Advance);
        Frame::Add(FrameStage::Draw, "loudspeakers", MakeAudible);
        Frame::WhenReset().Add([] { All().clear(); });
        return true;
    }();
    static_cast<void>(isAdded);
    static std::uint64_t s_Count = 0;
    auto playback = std::make_shared<Playback>();
    playback->number = ++s_Count;
    playback->clip = std::move(clip);
    All().push_back(playback);
    return playback;
}

void Sounds::PlayOnce(std::shared_ptr<const AudioClip> clip, float volume, float pitch) {
    if (!clip) return;
    // No source is set, so volume and pitch stay as given here, and the limit on the pitch has to
    // be applied here too. The list alone keeps the playback alive until it is over.
    const auto playback = Playback::Begin(std::move(clip));
    playback->volume = volume;
    playback->pitch = std::max(pitch, LowestPitch);
}

}
