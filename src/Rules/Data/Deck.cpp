#include "Rules/Data/Deck.h"

namespace VRN2::Detail {

int DrawWeighted(const std::vector<float>& weights, int count) {
    // Whole hundredths, cut off at each step: what is lighter has no chance of its own.
    std::vector<int> totals;
    int total = 0;
    for (int i = 0; i < count; ++i) {
        total = static_cast<int>(weights[static_cast<std::size_t>(i)] * 100.0f + static_cast<float>(total));
        totals.push_back(total);
    }
    const int drawn = Engine::Random::Range(0, total);
    const auto slot = std::upper_bound(totals.begin(), totals.end(), drawn);
    return slot != totals.end() ? static_cast<int>(slot - totals.begin()) : 0;
}

}
