#pragma once
#include "Engine/Audio/AudioClip.h"
#include <cstdint>
#include <vector>

namespace Engine {

/// Unpacks a clip piece by piece. From any one thread.
class OggStream {
public:
    explicit OggStream(std::shared_ptr<const AudioClip> clip);
    ~OggStream();
    OggStream(const OggStream&) = delete;

    int Channels() const; ///< 1 or 2; 0 where the clip is damaged
    int Rate() const;     ///< samples a second

    void GoTo(double seconds);
    /// The next samples, channel by channel in turns, for that many moments; fewer at the end. A looping clip
    /// goes on from its beginning without a gap.
    std::vector<std::int16_t> Read(std::size_t moments, bool isLooping);

private:
    struct State;
    std::unique_ptr<State> m_State;
};

}
