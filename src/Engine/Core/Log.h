#pragma once
#include <exception>
#include <functional>
#include <string_view>

namespace Engine {

enum class LogLevel { Info, Warning, Error };

/// Writes a line to the engine's console. May be called from any thread.
void Log(LogLevel level, std::string_view text);
inline void LogInfo(std::string_view text) {
    Log(LogLevel::Info, text);
}
inline void LogWarning(std::string_view text) {
    Log(LogLevel::Warning, text);
}
inline void LogError(std::string_view text) {
    Log(LogLevel::Error, text);
}

/// Logs a caught exception with the place where it ended.
void LogFailure(std::string_view place, std::exception_ptr failure = std::current_exception());

using LogListener = std::function<void(LogLevel, std::string_view)>;

/// Hears every line, also while the console itself is switched off. Returns a number for RemoveLogListener.
int AddLogListener(LogListener listener);
void RemoveLogListener(int number);

/// Whether lines are printed to the terminal.
void SetConsoleEnabled(bool enabled);
bool IsConsoleEnabled();

}
