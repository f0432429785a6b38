#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace Engine {

/// The shared random source. Everything that a game draws comes from it, so that a seed repeats a game whole.
namespace Random {

void Seed(std::uint64_t seed);

/// A whole number from a up to, but without, b; a where the range is empty.
int Range(int a, int b);

/// A number from a to b, both included.
float Range(float a, float b);

/// A number from 0 to 1, both included.
float Value();

}

/// Bytes from the system's secure source, for keys, initialisation vectors and ids of users.
std::vector<std::uint8_t> SecureBytes(std::size_t count);

}
