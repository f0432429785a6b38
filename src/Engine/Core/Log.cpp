/*
 * Prints each line to the terminal and hands it to the registered listeners under one process-wide
 * mutex, so lines logged by different threads go out one after the other. The console switch holds
 * back only the printing. LogFailure turns an exception into an error line that takes the same
 * path.
 */
#include "Engine/Core/Log.h"
#include <atomic>
#include <cstdio>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace Engine {

namespace {

struct Console {
    std::recursive_mutex mutex; // a listener may log, too
    std::vector<std::pair<int, LogListener>> listeners;
    int lastNumber = 0;
    std::atomic<bool> isEnabled = true;
};

// Never freed: what dies with the program still logs.
Console& TheConsole() {
    static auto* const console = new Console;
    return *console;
}

const char* Prefix(LogLevel level) {
    switch (level) {
    case LogLevel::Warning:
        return "Warning: ";
    case LogLevel::Error:
        return "Error: ";
    default:
        return "";
    }
}

}

void Log(LogLevel level, std::string_view text) {
    Console& console = TheConsole();
    const std::lock_guard lock(console.mutex);
    if (console.isEnabled) {
        std::FILE* out = level == LogLevel::Info ? stdout : stderr;
        // A view need not end in a zero, so its length goes along as the precision; a zero inside
        // the text ends the printed line early.
        std::fprintf(out, "%s%.*s\n", Prefix(level), static_cast<int>(text.size()), text.data());
        std::fflush(out);
    }
    if (console.listeners.empty()) return;
    // A listener that is removed during this line still hears it, and one that is added hears the
    // next.
    const auto listeners = console.listeners; // they may come and go while they are called
    for (const auto& [number, listener] : listeners) {
        try {
            listener(level, text);
        } catch (...) {
            // Logging is what others do about their failures; it has nobody to tell its own.
        }
    }
}

// The failure must not be null, so the default argument works only inside a catch block. What
// isn't a std::exception has no text to ask for and keeps "unknown failure".
void LogFailure(std::string_view place, std::exception_ptr failure) {
    std::string reason = "unknown failure";
    try {
        std::rethrow_exception(std::move(failure));
    } catch (const std::exception& exception) {
        reason = exception.what();
    } catch (...) {
    }
    LogError(std::string(place) + ": " + reason);
}

int AddLogListener(LogListener listener) {
    Console& console = TheConsole();
    const std::lock_guard lock(console.mutex);
    // Numbers start at 1 and aren't given twice, so a late or repeated removal hits nobody else.
    console.listeners.emplace_back(++console.lastNumber, std::move(listener));
    return console.lastNumber;
}

void RemoveLogListener(int number) {
    Console& console = TheConsole();
    const std::lock_guard lock(console.mutex);
    std::erase_if(console.listeners, [number](const auto& entry) { return entry.first == number; });
}

void SetConsoleEnabled(bool enabled) {
    TheConsole().isEnabled = enabled;
}
bool IsConsoleEnabled() {
    return TheConsole().isEnabled;
}

}
