/*
 * Gathers warnings and errors through a log listener and silences the console until it goes out of
 * scope.
 */
#pragma once
#include "Engine/Core/Log.h"
#include <algorithm>
#include <string>
#include <vector>

/// Collects what is logged while it lives, and keeps it off the terminal.
class LogCapture {
public:
    LogCapture() : m_WasEnabled(Engine::IsConsoleEnabled()) {
        Engine::SetConsoleEnabled(false);
        // The listener holds this object's address, so a copy would not be listening itself.
        m_Listener = Engine::AddLogListener([this](Engine::LogLevel level, std::string_view text) {
            if (level != Engine::LogLevel::Info) lines.emplace_back(text);
        });
    }
    ~LogCapture() {
        Engine::RemoveLogListener(m_Listener);
        // Puts back the setting found at the start, so nested captures have to end in reverse
        // order.
        Engine::SetConsoleEnabled(m_WasEnabled);
    }
    LogCapture(const LogCapture&) = delete;

    bool Contains(std::string_view text) const {
        return std::any_of(lines.begin(), lines.end(),
            [text](const std::string& line) { return line.find(text) != std::string::npos; });
    }

    std::vector<std::string> lines; ///< warnings and errors

private:
    int m_Listener;
    bool m_WasEnabled;
};
