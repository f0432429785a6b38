#pragma once
#include <cstdint>
#include <cstring>
#include <type_traits>

namespace Engine {

/// A number that differs, for all practical purposes, whenever anything that was added to it differs.
class Fingerprint {
public:
    template <class T>
        requires(std::is_trivially_destructible_v<T>) // plain values without gaps
    void Add(const T& value) {
        const char* bytes = reinterpret_cast<const char*>(&value);
        std::size_t left = sizeof(T);
        for (; left >= 8; left -= 8, bytes += 8) {
            std::uint64_t word;
            std::memcpy(&word, bytes, 8);
            Mix(word);
        }
        if (left == 0) return;
        std::uint64_t word = 0;
        std::memcpy(&word, bytes, left);
        Mix(word);
    }
    std::uint64_t Value() const { return m_Value; }

private:
    void Mix(std::uint64_t word) {
        m_Value = (m_Value ^ word) * 0x9E3779B97F4A7C15ull;
        m_Value ^= m_Value >> 29;
    }

    std::uint64_t m_Value = 0x243F6A8885A308D3ull;
};

}
