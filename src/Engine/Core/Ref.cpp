/*
 * Keeps a generation number for each slot, by which a Ref tells whether its target still lives. A
 * Tracked copies its slot's number when it is made; destroying it raises the number, so references
 * stop matching, also after the slot has a new owner.
 */
#include "Engine/Core/Ref.h"
#include <vector>

namespace Engine {

namespace {

// Neither is ever freed: references are still read while the program's statics die. Slot 0 belongs to nobody
// and keeps its generation.
std::vector<std::uint32_t>& Generations() {
    static auto* const generations = new std::vector<std::uint32_t>(1);
    return *generations;
}

std::vector<std::uint32_t>& FreeSlots() {
    static auto* const slots = new std::vector<std::uint32_t>;
    return *slots;
}

std::uint32_t TakeSlot() {
    std::vector<std::uint32_t>& slots = FreeSlots();
    if (!slots.empty()) {
        const std::uint32_t slot = slots.back();
        slots.pop_back();
        return slot;
    }
    Generations().push_back(0);
    return static_cast<std::uint32_t>(Generations().size() - 1);
}

constinit std::uint32_t s_First = 0;

}

// Before the first Tracked exists, a Ref to an untracked target reads slot 0 here and matches with
// 0.
constinit std::uint32_t* Tracked::s_Generations = &s_First;

Tracked::Tracked() : m_Slot(TakeSlot()) {
    // A new slot may have moved the vector's memory, so the pointer is taken anew.
    s_Generations = Generations().data();
    m_Generation = s_Generations[m_Slot];
}

Tracked::~Tracked() {
    MarkDestroyed();
    FreeSlots().push_back(m_Slot);
}

void Tracked::MarkDestroyed() {
    // The test lets the destructor call this again without raising the number twice.
    if (!IsDestroyed()) ++s_Generations[m_Slot];
}

}
