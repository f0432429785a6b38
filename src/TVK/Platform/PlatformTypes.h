#pragma once
#include "TVK/Utils/TVKPlugin.h"
#include <memory>
#include <optional>
#include <string>

namespace Engine {
class Sprite;
}

namespace TVK::Platforms {
using TVKPlugin = Detail::LogsToChannels;
}

namespace TVK {

/// A friend as the platform reports it.
struct PlatformFriend {
    std::string Id;
    std::string DisplayName;
    std::shared_ptr<Engine::Sprite> Avatar;
    bool IsOnline = false;
    std::string ExtraData; ///< for the platform's own use
};

/// A text in one language, for lobbies that show it to each in theirs.
struct LocalisedText {
    std::string Locale = "en-US";
    std::string Text;
};

}
