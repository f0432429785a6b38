#pragma once
#include "Engine/Core/Random.h"
#include <iterator>
#include <utility>

namespace TVK::ArrayUtils {

/// Puts the elements of a vector, array or span into a random order, drawn from the shared random source.
template <class Array>
void Shuffle(Array&& array) {
    const int count = static_cast<int>(std::size(array));
    for (int i = 0; i < count - 1; ++i) {
        const int j = Engine::Random::Range(i, count);
        if (i != j) std::swap(array[i], array[j]);
    }
}

}
