#pragma once
#include <algorithm>
#include <map>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Engine {

/// A map that keeps the order of insertion. For the sizes that the program needs, a walk over neighbours in
/// memory finds a key as fast as a tree or a hash would.
template <class Key, class Value>
class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<Key, Value>;
    using iterator = typename std::vector<value_type>::iterator;
    using const_iterator = typename std::vector<value_type>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) : m_Entries(entries) {}
    /// Takes entries that others wrote, in any number: of those with the same key the last value counts.
    explicit OrderedMap(std::vector<value_type> entries) {
        std::map<Key, std::size_t> places; // a walk for each of them could take for ever
        for (auto& [key, value] : entries) {
            const auto [place, isNew] = places.emplace(key, m_Entries.size());
            if (isNew) {
                m_Entries.emplace_back(std::move(key), std::move(value));
            } else {
                m_Entries[place->second].second = std::move(value);
            }
        }
    }

    iterator begin() { return m_Entries.begin(); }
    iterator end() { return m_Entries.end(); }
    const_iterator begin() const { return m_Entries.begin(); }
    const_iterator end() const { return m_Entries.end(); }
    std::size_t size() const { return m_Entries.size(); }
    bool empty() const { return m_Entries.empty(); }
    void clear() { m_Entries.clear(); }

    template <class K>
    iterator find(const K& key) {
        return std::find_if(begin(), end(), [&](const value_type& entry) { return entry.first == key; });
    }
    template <class K>
    const_iterator find(const K& key) const {
        return std::find_if(begin(), end(), [&](const value_type& entry) { return entry.first == key; });
    }
    template <class K>
    bool contains(const K& key) const {
        return find(key) != end();
    }

    Value& operator[](const Key& key) {
        const auto found = find(key);
        return found != end() ? found->second : m_Entries.emplace_back(key, Value()).second;
    }
    template <class K>
    const Value& at(const K& key) const {
        const auto found = find(key);
        if (found == end()) throw std::out_of_range("OrderedMap: no such key");
        return found->second;
    }

    template <class K>
    std::size_t erase(const K& key) {
        const auto found = find(key);
        if (found == end()) return 0;
        m_Entries.erase(found);
        return 1;
    }

    bool operator==(const OrderedMap&) const = default;

private:
    std::vector<value_type> m_Entries;
};

}
