#pragma once
#include "Engine/Core/Random.h"
#include <algorithm>
#include <cstddef>
#include <stdexcept>
#include <utility>
#include <vector>

namespace VRN2 {

namespace Detail {
/// Draws one of the first `count` slots by weight; 0 where no weight reaches a hundredth.
int DrawWeighted(const std::vector<float>& weights, int count);
}

/// Draws entries at random, each at most once a call, evenly or by weight.
///
/// A draw rearranges the deck and does not restore it: an entry that was moved into a drawn slot also stays
/// where it was, so a later call can draw it twice as easily. Who needs the full deck again makes a new one.
template <class T>
class Deck {
public:
    explicit Deck(std::vector<T> items, std::vector<float> weights = {})
        : m_Items(std::move(items)), m_Weights(std::move(weights)) {}

    void SetWeights(std::vector<float> weights) { m_Weights = std::move(weights); }
    const std::vector<float>& GetWeights() const { return m_Weights; }
    const std::vector<T>& GetItems() const { return m_Items; }
    int Size() const { return static_cast<int>(m_Items.size()); }

    std::vector<T> Pick(int num) {
        std::vector<int> indexes;
        return Pick(num, indexes);
    }

    /// Also answers the slot that each entry was drawn from. Asked for more entries than there are, it gives
    /// all.
    std::vector<T> Pick(int num, std::vector<int>& indexes) {
        if (!m_Weights.empty() && m_Weights.size() != m_Items.size())
            throw std::invalid_argument("Deck: one weight for each entry");
        const bool weighted = std::any_of(
            m_Weights.begin(), m_Weights.end(), [this](float weight) { return weight != m_Weights[0]; });
        std::vector<T> result;
        indexes.clear();
        for (int left = Size(); left > Size() - num && left > 0; --left) {
            const int slot =
                weighted ? Detail::DrawWeighted(m_Weights, left) : Engine::Random::Range(0, left);
            const auto drawn = static_cast<std::size_t>(slot), last = static_cast<std::size_t>(left - 1);
            result.push_back(m_Items[drawn]);
            indexes.push_back(slot);
            m_Items[drawn] = m_Items[last];
            if (weighted) m_Weights[drawn] = m_Weights[last];
        }
        return result;
    }

private:
    std::vector<T> m_Items;
    std::vector<float> m_Weights;
};

}
