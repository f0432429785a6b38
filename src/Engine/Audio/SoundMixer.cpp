#include "Engine/Audio/SoundMixer.h"
#include "Engine/Audio/OggStream.h"
#include <algorithm>
#include <array>
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

namespace Engine {

struct SoundMixer::Device {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;

    explicit Device(Target target) {
        const bool isCard = target == Target::SoundCard;
        device = isCard ? alcOpenDevice(nullptr) : alcLoopbackOpenDeviceSOFT(nullptr);
        if (!device) return;
        const ALCint memoryFormat[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
            ALC_FLOAT_SOFT, ALC_FREQUENCY, 44100, 0};
        context = alcCreateContext(device, isCard ? nullptr : memoryFormat);
        if (context) alcSetThreadContext(context);
    }

    ~Device() {
        if (context) {
            alcSetThreadContext(nullptr);
            alcDestroyContext(context);
        }
        if (device) alcCloseDevice(device);
    }
};

/// One voice with its packed clip on one side and a queue of unpacked pieces on the other.
struct SoundMixer::Heard {
    static constexpr std::size_t PieceLength = 4096; // four of them outlast Patience, also at a high pitch

    /// Up to here a sound that comes late, such as while the card is being opened, still keeps its beginning.
    static constexpr double Late = 0.25;

    explicit Heard(const Voice& voice) : number(voice.number), stream(voice.clip) {
        if (stream.Channels() == 0) return;
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR) { // the card has no more
            source = 0;
            return;
        }
        alGenBuffers(static_cast<ALsizei>(pieces.size()), pieces.data());
        alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(source, AL_ROLLOFF_FACTOR, 0); // the distance is part of the gain already
        isInWorld = voice.direction != Vector3(0, 0, 0);
        if (voice.time > Late) stream.GoTo(voice.time);
        free.assign(pieces.begin(), pieces.end());
    }

    ~Heard() {
        if (!source) return;
        alSourceStop(source);
        alDeleteSources(1, &source);
        alDeleteBuffers(static_cast<ALsizei>(pieces.size()), pieces.data());
    }

    void Follow(const Voice& voice) {
        if (!source) return;
        if (voice.isPaused) {
            if (FallSilent()) alSourcePause(source);
            return;
        }
        mixes = 0;
        alSourcef(source, AL_GAIN, voice.gain);
        alSourcef(source, AL_PITCH, voice.pitch);
        alSource3f(source, AL_POSITION, voice.direction.x, voice.direction.y, -voice.direction.z);
        Fill(voice.isLooping);
        if (!IsRunning() && free.size() < pieces.size())
            alSourcePlay(source); // it begins, goes on, or ran dry
    }

    bool IsRunning() const {
        ALint state = 0;
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        return state == AL_PLAYING;
    }

    /// Turns it down. True once that was heard: then it can be cut off without a click.
    bool FallSilent() {
        if (!source || !IsRunning()) return true;
        alSourcef(source, AL_GAIN, 0);
        ALint now = 0;
        alGetSourcei(source, AL_SAMPLE_OFFSET, &now);
        if (mixes == 0 || now != place) ++mixes;
        place = now;
        return mixes > 2; // the first step from here on may have begun before it was turned down
    }

    void Fill(bool isLooping) {
        ALint played = 0;
        alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
        for (; played > 0; --played) {
            ALuint piece = 0;
            alSourceUnqueueBuffers(source, 1, &piece);
            free.push_back(piece);
        }
        while (!free.empty()) {
            std::vector<std::int16_t> samples = stream.Read(PieceLength, isLooping);
            if (samples.empty()) return;
            const bool isStereo = stream.Channels() == 2 && !isInWorld;
            if (stream.Channels() == 2 && isInWorld) samples = ToMono(samples);
            alBufferData(free.back(), isStereo ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                static_cast<ALsizei>(samples.size() * sizeof samples[0]), stream.Rate());
            alSourceQueueBuffers(source, 1, &free.back());
            free.pop_back();
        }
    }

    /// Only a sound in one channel can come from a direction.
    static std::vector<std::int16_t> ToMono(const std::vector<std::int16_t>& stereo) {
        std::vector<std::int16_t> mono(stereo.size() / 2);
        for (std::size_t i = 0; i < mono.size(); ++i)
            mono[i] = static_cast<std::int16_t>((stereo[2 * i] + stereo[2 * i + 1]) / 2);
        return mono;
    }

    std::uint64_t number;
    OggStream stream;
    ALuint source = 0;
    bool isInWorld = false;
    int mixes = 0; ///< steps that the card has made since it was turned down
    ALint place = 0;
    std::array<ALuint, 4> pieces{};
    std::vector<ALuint> free; ///< of the pieces, those that wait for new samples
};

SoundMixer::SoundMixer(Target target) : m_Device(std::make_unique<Device>(target)) {}

SoundMixer::~SoundMixer() {
    m_Heard.clear(); // before the device
}

bool SoundMixer::IsOpen() const {
    return m_Device->context != nullptr;
}

bool SoundMixer::Play(const std::vector<Voice>& voices) {
    if (!IsOpen()) return false;
    std::erase_if(m_Heard, [&voices](const auto& heard) {
        const bool isWanted = std::any_of(
            voices.begin(), voices.end(), [&](const Voice& voice) { return voice.number == heard->number; });
        return !isWanted && heard->FallSilent();
    });
    for (const Voice& voice : voices) {
        auto heard = std::find_if(m_Heard.begin(), m_Heard.end(),
            [&voice](const auto& known) { return known->number == voice.number; });
        if (heard == m_Heard.end()) heard = m_Heard.insert(heard, std::make_unique<Heard>(voice));
        (*heard)->Follow(voice);
    }
    return !m_Heard.empty();
}

void SoundMixer::Render(std::span<float> samples) {
    if (IsOpen())
        alcRenderSamplesSOFT(m_Device->device, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
}

}
