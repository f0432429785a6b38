#pragma once
#include <algorithm>
#include <cstddef>
#include <vector>

namespace TVK::Path::Curves {

/// Keeps the n pairs with the smallest keys, in rising order; all of them where n is 0.
template <class Key, class Value>
class Top {
public:
    struct Pair {
        Key key;
        Value value;
    };

    explicit Top(std::size_t n = 0) : m_N(n) {}

    void Add(const Key& key, const Value& value) {
        const auto place = std::ranges::upper_bound(m_List, key, {}, &Pair::key);
        m_List.insert(place, {key, value});
        if (m_N > 0 && m_List.size() > m_N) m_List.pop_back();
    }

    const std::vector<Pair>& Values() const { return m_List; }

private:
    std::size_t m_N;
    std::vector<Pair> m_List;
};

}
