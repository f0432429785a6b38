#pragma once
#include "Rules/Data/Deck.h"
#include <utility>

namespace VRN2 {

/// Draws two entries that may be offered together. Where the first has no partner, any other entry is; where
/// it is the only one, it is offered twice. There must be one.
template <class T, class GoTogether>
std::pair<T, T> DrawTwo(std::vector<T> items, std::vector<float> weights, GoTogether goTogether) {
    std::vector<int> drawn;
    const T first = Deck<T>(items, weights).Pick(1, drawn).front();
    items.erase(items.begin() + drawn.front());
    if (!weights.empty()) weights.erase(weights.begin() + drawn.front());
    if (items.empty()) return {first, first};

    std::vector<T> partners;
    std::vector<float> partnerWeights;
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (!goTogether(first, items[i])) continue;
        partners.push_back(items[i]);
        if (!weights.empty()) partnerWeights.push_back(weights[i]);
    }
    if (partners.empty()) return {first, Deck<T>(items, weights).Pick(1).front()};
    return {first, Deck<T>(partners, partnerWeights).Pick(1).front()};
}

template <class T>
std::pair<T, T> DrawTwo(std::vector<T> items) {
    return DrawTwo(std::move(items), {}, [](const T&, const T&) { return true; });
}

}
