#pragma once
#include "Engine/Core/OrderedMap.h"
#include <cstdint>
#include <stdexcept>
#include <string>
#include <variant>

namespace TVK {

/// Something worth counting: a name, and named values in the order in which they were added.
class AnalyticsEvent {
public:
    using Value = std::variant<bool, std::int32_t, float, std::string>;

    explicit AnalyticsEvent(std::string name) : m_Name(std::move(name)) {}
    virtual ~AnalyticsEvent() = default;

    const std::string& Name() const { return m_Name; }
    const Engine::OrderedMap<std::string, Value>& Parameters() const { return m_Parameters; }

    /// Each name once.
    virtual AnalyticsEvent& AddParameter(const std::string& name, Value value) {
        if (m_Parameters.contains(name))
            throw std::invalid_argument("The event has a parameter " + name + " already");
        m_Parameters[name] = std::move(value);
        return *this;
    }

private:
    std::string m_Name;
    Engine::OrderedMap<std::string, Value> m_Parameters;
};

}
