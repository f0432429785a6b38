#pragma once
#include "Engine/Core/OrderedMap.h"
#include "TVK/Utils/TVKPlugin.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace TVK {

/// What friends read about the player.
struct RichPresenceStatus {
    std::string Full;
    std::string Simple;
    Engine::OrderedMap<std::string, std::string> FullResolvedAllLanguages; ///< by language
};

/// Tells every platform service what the player is doing. The static side is for the game, and remembers the
/// status and its data; each service is an object of a derived class.
class RichPresence {
public:
    using TVKPlugin = Detail::LogsToConsole;

    static void Init(std::vector<std::shared_ptr<RichPresence>> richPresenceHandlers);
    static void Clear();

    static void SetStatus(const RichPresenceStatus& status);
    static void SetData(const std::string& key, const std::string& value);
    static void SetConnectData(const std::string& data);
    static void SetGroup(const std::string& group, int groupSize);

    static const std::optional<RichPresenceStatus>& GetCurrentStatus();
    static std::string GetData(const std::string& key); ///< "<unknown>" where it was never set

    virtual ~RichPresence() = default;

protected:
    virtual void Begin() = 0;
    virtual void ShowStatus(const RichPresenceStatus& status) = 0;
    virtual void ShowData(const std::string& key, const std::string& value) = 0;
    virtual void ShowConnectData(const std::string& data) = 0;
    virtual void ShowGroup(const std::string& group, int groupSize) = 0;
    virtual void ShowNothing() = 0;
};

}
