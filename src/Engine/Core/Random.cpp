#include "Engine/Core/Random.h"
#include <cmath>
#include <stdexcept>
#include <sys/random.h>

namespace Engine {

namespace {

std::uint64_t FreshSeed() {
    std::uint64_t seed = 0;
    for (const std::uint8_t byte : SecureBytes(sizeof(seed)))
        seed = seed << 8 | byte;
    return seed;
}

std::uint64_t& State() {
    static std::uint64_t state = FreshSeed();
    return state;
}

// A counter in large odd steps, whose bits are then mixed well. The standard library's distributions are not
// used since they may answer differently elsewhere, and a seed must repeat a game everywhere.
std::uint64_t Next() {
    std::uint64_t bits = State() += 0x9E3779B97F4A7C15;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
}

}

namespace Random {

void Seed(std::uint64_t seed) {
    State() = seed;
}

int Range(int a, int b) {
    if (b <= a) return a;
    const auto count = static_cast<std::uint64_t>(static_cast<std::int64_t>(b) - a);
    // The upper half of the product is spread evenly enough: count is far below 2^64.
    const auto index = static_cast<std::uint64_t>(static_cast<unsigned __int128>(Next()) * count >> 64);
    return static_cast<int>(a + static_cast<std::int64_t>(index));
}

float Range(float a, float b) {
    return std::lerp(a, b, Value());
}

float Value() {
    constexpr std::uint32_t most = (1u << 24) - 1; // every whole number up to it is a float of its own
    return static_cast<float>(Next() >> 40) / static_cast<float>(most);
}

}

std::vector<std::uint8_t> SecureBytes(std::size_t count) {
    std::vector<std::uint8_t> bytes(count);
    for (std::size_t done = 0; done < count;) {
        const std::size_t part = std::min<std::size_t>(count - done, 256); // the most that comes at once
        if (getentropy(bytes.data() + done, part) != 0)
            throw std::runtime_error("The system has no secure random bytes");
        done += part;
    }
    return bytes;
}

}
