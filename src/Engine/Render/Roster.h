#pragma once
#include <algorithm>
#include <vector>

namespace Engine {

/// The enabled components of a kind, in the order in which they were enabled.
template <class T>
class Roster {
public:
    static const std::vector<T*>& All() { return s_All; }
    static void Join(T& component) { s_All.push_back(&component); }
    static void Leave(T& component) {
        s_All.erase(std::remove(s_All.begin(), s_All.end(), &component), s_All.end());
    }

private:
    inline static std::vector<T*> s_All;
};

}
