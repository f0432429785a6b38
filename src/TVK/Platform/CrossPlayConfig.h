#pragma once
#include "Engine/Core/Routine.h"
#include "Engine/Device/Device.h"
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace TVK {

/// The platforms whose players may play with those of others. On the web it is an object with one member,
/// "EnabledPlatforms": their names, such as "Android" and "Linux".
class CrossPlayConfig {
public:
    CrossPlayConfig() = default;
    explicit CrossPlayConfig(std::vector<Engine::DevicePlatform> enabledPlatforms)
        : m_EnabledPlatforms(std::move(enabledPlatforms)) {}
    static void Describe(Engine::TypeBuilder<CrossPlayConfig>& type);

    const std::vector<Engine::DevicePlatform>& EnabledPlatforms() const { return m_EnabledPlatforms; }

private:
    std::vector<Engine::DevicePlatform> m_EnabledPlatforms;
};

/// Asks the web whether this platform's players may play with others. It must outlive the routines that it
/// gave out.
class CrossPlayConfigProvider {
public:
    explicit CrossPlayConfigProvider(bool crossPlayEnabledByDefault)
        : m_CrossPlayEnabledByDefault(crossPlayEnabledByDefault) {}

    /// Once an answer was read, it holds for as long as this object lives. Without one the default counts.
    Engine::Routine IsCrossPlayEnabled(std::string configUrl, std::function<void(bool)> onComplete);

private:
    bool m_CrossPlayEnabledByDefault;
    std::optional<CrossPlayConfig> m_CrossPlayConfig;
};

}
