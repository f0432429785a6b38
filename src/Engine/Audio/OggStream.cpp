/*
 * Unpacks Ogg Vorbis from memory through libvorbisfile, which reads the clip's bytes by the
 * callbacks in State as if they were a file. The constructor sets `info` only when the stream
 * opens and has one or two channels; the other methods take a null `info` as a stream without
 * sound. The library keeps a pointer to State, which therefore stays at one address on the heap
 * until the file is cleared.
 */
#include "Engine/Audio/OggStream.h"
#include <algorithm>
#include <cstring>
#include <utility>
#include <vorbis/vorbisfile.h>

namespace Engine {

struct OggStream::State {
    std::shared_ptr<const AudioClip> clip;
    std::size_t place = 0;
    OggVorbis_File file{};
    const vorbis_info* info = nullptr;

    static std::size_t Read(void* target, std::size_t size, std::size_t count, void* state) {
        auto& self = *static_cast<State*>(state);
        const std::string& bytes = self.clip->Bytes();
        const std::size_t read = std::min(size * count, bytes.size() - self.place);
        std::memcpy(target, bytes.data() + self.place, read);
        self.place += read;
        return size == 0 ? 0 : read / size;
    }

    static int Seek(void* state, ogg_int64_t offset, int from) {
        auto& self = *static_cast<State*>(state);
        const auto size = static_cast<ogg_int64_t>(self.clip->Bytes().size());
        const auto base = from == SEEK_SET ? 0
            : from == SEEK_CUR             ? static_cast<ogg_int64_t>(self.place)
                                           : size;
        // The end itself is a valid place: the library seeks there to learn the size, and Read
        // then gives 0 bytes.
        if (base + offset < 0 || base + offset > size) return -1;
        self.place = static_cast<std::size_t>(base + offset);
        return 0;
    }

    static long Tell(void* state) { return static_cast<long>(static_cast<State*>(state)->place); }
};

OggStream::OggStream(std::shared_ptr<const AudioClip> clip) : m_State(std::make_unique<State>()) {
    m_State->clip = std::move(clip);
    // There is no close callback, as the bytes belong to the clip.
    const ov_callbacks calls{State::Read, State::Seek, nullptr, State::Tell};
    if (ov_open_callbacks(m_State.get(), &m_State->file, nullptr, 0, calls) != 0) return;
    const vorbis_info* const info = ov_info(&m_State->file, -1);
    if (info && (info->channels == 1 || info->channels == 2) && info->rate > 0) m_State->info = info;
}

OggStream::~OggStream() {
    ov_clear(&m_State->file);
}

int OggStream::Channels() const {
    return m_State->info ? m_State->info->channels : 0;
}

int OggStream::Rate() const {
    return m_State->info ? static_cast<int>(m_State->info->rate) : 0;
}

void OggStream::GoTo(double seconds) {
    if (m_State->info) ov_time_seek(&m_State->file, seconds);
}

std::vector<std::int16_t> OggStream::Read(std::size_t moments, bool isLooping) {
    // Two channels and 4096 moments make 8192 samples. With 0 channels the list is empty, and the
    // loop never touches the file.
    std::vector<std::int16_t> samples(moments * static_cast<std::size_t>(Channels()));
    std::size_t filled = 0;
    bool hasJustWrapped = false; // an empty clip would wrap for ever
    while (filled < samples.size()) {
        const std::size_t room = (samples.size() - filled) * sizeof(std::int16_t);
        int section = 0;
        // One call gives no more than a packet holds, so it takes several to fill the list. The
        // samples are asked for as little-endian, signed and 16 bits wide.
        const long read = ov_read(&m_State->file, reinterpret_cast<char*>(samples.data() + filled),
            static_cast<int>(room), 0, sizeof(std::int16_t), 1, &section);
        if (read == OV_HOLE) continue;
        if (read > 0) {
            filled += static_cast<std::size_t>(read) / sizeof(std::int16_t);
            // At the end a loop goes back to sample 0; a second end before any new sample stops
            // it, as an error does. What was read until then is kept.
            hasJustWrapped = false;
        } else if (read < 0 || !isLooping || std::exchange(hasJustWrapped, true) ||
            ov_pcm_seek(&m_State->file, 0) != 0) {
            break;
        }
    }
    samples.resize(filled);
    return samples;
}

}
