#pragma once
#include "TVK/Debugging/M.h"

// Each of the maker's libraries has a logging class of its own, `TVKPlugin`: one of these two under that
// name.

namespace TVK::Detail {

/// Writes to the program's log, whose channels can be switched off.
class LogsToChannels {
public:
    static void Log(std::string_view channel, std::string_view message) { M::Log(channel, message); }
    static void LogWarning(std::string_view channel, std::string_view message) {
        M::LogWarning(channel, message);
    }
    static void LogError(std::string_view channel, std::string_view message) {
        M::LogError(channel, message);
    }

    template <class... Arguments>
    static void LogFormat(std::string_view channel, std::string_view message, const Arguments&... arguments) {
        M::LogF(channel, message, arguments...);
    }
    template <class... Arguments>
    static void LogWarningFormat(
        std::string_view channel, std::string_view message, const Arguments&... arguments) {
        M::LogWarningF(channel, message, arguments...);
    }
    template <class... Arguments>
    static void LogErrorFormat(
        std::string_view channel, std::string_view message, const Arguments&... arguments) {
        M::LogErrorF(channel, message, arguments...);
    }
};

/// Writes straight to the engine's console.
class LogsToConsole {
public:
    static void Log(std::string_view channel, std::string_view message) {
        Print(Engine::LogLevel::Info, channel, message);
    }
    static void LogWarning(std::string_view channel, std::string_view message) {
        Print(Engine::LogLevel::Warning, channel, message);
    }
    static void LogError(std::string_view channel, std::string_view message) {
        Print(Engine::LogLevel::Error, channel, message);
    }

private:
    static void Print(Engine::LogLevel level, std::string_view channel, std::string_view message) {
        Engine::Log(level, "[" + std::string(channel) + "] " + std::string(message));
    }
};

}
