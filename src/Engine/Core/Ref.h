#pragma once
#include <cstdint>
#include <type_traits>

namespace Engine {

/// The base of everything that can be destroyed while others still refer to it: objects, components and
/// what else lives in a scene. Main thread only.
class Tracked {
public:
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;

    /// True from the moment it was destroyed, though its memory stays until the end of the frame.
    bool IsDestroyed() const { return s_Generations[m_Slot] != m_Generation; }

protected:
    Tracked();
    virtual ~Tracked();

    /// From this call on every reference reads as none.
    void MarkDestroyed();

private:
    template <class T>
    friend class Ref;

    static std::uint32_t* s_Generations; // one for each slot; raised when its owner is destroyed

    std::uint32_t m_Slot;
    std::uint32_t m_Generation;
};

/// A reference that reads as none as soon as its target is destroyed. T is a tracked class, or an interface
/// that tracked classes implement.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(U* target) : m_Target(target) {
        if (!target) return;
        const Tracked* tracked;
        if constexpr (std::is_base_of_v<Tracked, U>) {
            tracked = target;
        } else {
            tracked = dynamic_cast<const Tracked*>(target);
            if (!tracked) return; // nobody tells when it goes: it counts as there
        }
        m_Slot = tracked->m_Slot;
        m_Generation = tracked->m_Generation;
    }

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other)
        : m_Target(other.m_Target), m_Slot(other.m_Slot), m_Generation(other.m_Generation) {}

    /// The target, or none where there is none or it was destroyed.
    T* Get() const { return m_Target && Tracked::s_Generations[m_Slot] == m_Generation ? m_Target : nullptr; }

    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    template <class U>
    friend class Ref;

    T* m_Target = nullptr;
    std::uint32_t m_Slot = 0;
    std::uint32_t m_Generation = 0;
};

}
