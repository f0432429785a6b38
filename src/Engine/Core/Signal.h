#pragma once
#include "Engine/Core/Ref.h"
#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

namespace Engine {

/// Something to call later, with an identity: the object and its operation. Two handlers for the same
/// operation of the same object are equal. A handler whose owner was destroyed does nothing.
template <class... Arguments>
class Handler {
public:
    Handler() = default;

    template <class T, class Class, class Result>
    Handler(T* owner, Result (Class::*operation)(Arguments...))
        : Handler(owner, operation,
              [owner, operation](Arguments... arguments) { (owner->*operation)(arguments...); }) {}

    /// A function with an owner and no operation: each is equal only to its own copies.
    template <class T, class Function>
        requires std::is_invocable_v<Function, Arguments...>
    Handler(T* owner, Function function)
        : m_Function(std::make_shared<std::function<void(Arguments...)>>(std::move(function))) {
        Watch(owner);
    }

    /// A function without owner.
    template <class Function>
        requires(
            std::is_invocable_v<Function, Arguments...> && !std::is_same_v<std::decay_t<Function>, Handler>)
    Handler(Function function)
        : m_Function(std::make_shared<std::function<void(Arguments...)>>(std::move(function))) {}

    void operator()(Arguments... arguments) const {
        if (IsAlive()) (*m_Function)(arguments...);
    }

    /// False for an empty handler and for one whose owner was destroyed.
    bool IsAlive() const { return m_Function && (!m_Watched || m_Owner); }
    explicit operator bool() const { return IsAlive(); }

    bool operator==(const Handler& other) const {
        if (!m_HasOperation || !other.m_HasOperation) return m_Function == other.m_Function;
        return m_Address == other.m_Address && m_Operation == other.m_Operation;
    }

    const void* Owner() const { return m_Address; }

private:
    using OperationBytes = std::array<unsigned char, 2 * sizeof(void*)>;

    template <class T, class Operation, class Function>
    Handler(T* owner, Operation operation, Function function)
        : m_Function(std::make_shared<std::function<void(Arguments...)>>(std::move(function))),
          m_HasOperation(true) {
        static_assert(sizeof(operation) <= sizeof(OperationBytes));
        std::memcpy(m_Operation.data(), &operation, sizeof(operation));
        Watch(owner);
    }

    template <class T>
    void Watch(T* owner) {
        m_Address = owner;
        if constexpr (std::is_base_of_v<Tracked, T>) {
            m_Owner = owner;
            m_Watched = true;
        }
    }

    std::shared_ptr<std::function<void(Arguments...)>> m_Function;
    Ref<Tracked> m_Owner;
    const void* m_Address = nullptr;
    OperationBytes m_Operation{};
    bool m_HasOperation = false;
    bool m_Watched = false;
};

/// A list of handlers that are called in the order in which they were added. It may change, and may even be
/// destroyed, while it runs: a run calls those that stood in it when it began. A failure reaches the caller.
template <class... Arguments>
class Signal {
public:
    /// Adds the handler, also when it is there already.
    void Add(Handler<Arguments...> handler) { Change().push_back(std::move(handler)); }

    /// Adds the handler unless it is there already.
    void AddOnce(Handler<Arguments...> handler) {
        if (!Contains(handler)) Add(std::move(handler));
    }

    /// Removes the latest handler that equals this one, if there is any.
    void Remove(const Handler<Arguments...>& handler) {
        if (!Contains(handler)) return;
        auto& list = Change();
        const auto found = std::find(list.rbegin(), list.rend(), handler);
        list.erase(std::next(found).base());
    }

    template <class T, class Class, class Result>
    void Add(T* owner, Result (Class::*operation)(Arguments...)) {
        Add(Handler<Arguments...>(owner, operation));
    }
    template <class T, class Class, class Result>
    void AddOnce(T* owner, Result (Class::*operation)(Arguments...)) {
        AddOnce(Handler<Arguments...>(owner, operation));
    }
    template <class T, class Class, class Result>
    void Remove(T* owner, Result (Class::*operation)(Arguments...)) {
        Remove(Handler<Arguments...>(owner, operation));
    }

    void Clear() { m_List.reset(); }

    /// Those whose owners are gone don't count: something new may live at the same address.
    bool Contains(const Handler<Arguments...>& handler) const {
        return m_List && std::any_of(m_List->begin(), m_List->end(), [&handler](const auto& other) {
            return other == handler && other.IsAlive();
        });
    }

    /// Handlers whose owners still live.
    std::size_t Count() const {
        return m_List ? static_cast<std::size_t>(std::count_if(
                            m_List->begin(), m_List->end(), [](auto& handler) { return handler.IsAlive(); }))
                      : 0;
    }

    void Raise(Arguments... arguments) const {
        const std::shared_ptr<const List> running = m_List; // stays as it is when the signal changes or dies
        if (!running) return;
        for (const auto& handler : *running)
            handler(arguments...);
    }
    void operator()(Arguments... arguments) const { Raise(arguments...); }

private:
    using List = std::vector<Handler<Arguments...>>;

    /// The list for changing: a copy of its own while somebody walks the old one.
    List& Change() {
        if (!m_List) {
            m_List = std::make_shared<List>();
        } else {
            if (m_List.use_count() > 1) m_List = std::make_shared<List>(*m_List);
            std::erase_if(*m_List, [](const auto& handler) { return !handler.IsAlive(); });
        }
        return *m_List;
    }

    std::shared_ptr<List> m_List;
};

}
