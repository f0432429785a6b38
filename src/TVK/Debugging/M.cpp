/*
 * Decides which log lines reach the engine's log. The public calls go through PrintF, which asks
 * IsPrinted and only then builds the text and hands it to Print. Switches and settings sit in one
 * State behind one mutex. Init should run first, on the main thread: it loads the stored switches
 * and marks the thread that may store them.
 */
#include "TVK/Debugging/M.h"
#include "Engine/Device/Device.h"
#include "TVK/Debugging/PlayerPrefsX.h"
#include <atomic>
#include <map>
#include <mutex>
#include <thread>

namespace TVK {

namespace {

struct State {
    std::recursive_mutex mutex; // storing the switches may log, and whoever hears that may log again
    std::map<std::string, bool, std::less<>> channels;
    std::string preferencesKey = "tvk_channels";
    bool logsEnabled = true;
    bool initialized = false;
    std::thread::id mainThread;
    bool suppressWarnings = false;
    bool suppressErrors = false;
    std::string devMachine = "varnley-dev";
    std::string buildMachine;
    bool isDevMachineBuild = false;
};

/// Apart from the rest: it is asked before every line.
std::atomic<bool> s_OnlyProblems = false;

// Made on first use, so logging works even while other static objects are still being set up.
State& Shared() {
    static State* const state = new State; // lines may still come while the program ends
    return *state;
}

template <class T>
T Get(T State::* field) {
    // Hands out a copy, so nobody reads the field once the lock is gone.
    State& state = Shared();
    const std::lock_guard lock(state.mutex);
    return state.*field;
}

template <class T>
void Set(T State::* field, T value) {
    State& state = Shared();
    const std::lock_guard lock(state.mutex);
    state.*field = std::move(value);
}

/// Keeps the switch for the next run.
void Store(const State& state, std::string_view channel, bool enable) {
    // Before Init, or on another thread, a switch changes in memory only and is forgotten at the
    // next Init. Callers hold the mutex.
    if (!state.initialized || std::this_thread::get_id() != state.mainThread) return;
    const std::string entry = std::string(channel) + (enable ? ":1" : ":0");
    std::vector<std::string> entries = PlayerPrefsX::GetStringArray(state.preferencesKey);
    bool isNew = true;
    for (std::string& other : entries) {
        // Compares the part before the colon, so "AI" matches "AI:1" but not "AI.PickChoice:1".
        if (std::string_view(other).substr(0, other.find(':')) != channel) continue;
        other = entry;
        isNew = false;
    }
    if (isNew) entries.push_back(entry);
    PlayerPrefsX::SetStringArray(state.preferencesKey, entries);
}

}

void M::Init(std::string_view buildMachineName) {
    State& state = Shared();
    const std::lock_guard lock(state.mutex);
    state.mainThread = std::this_thread::get_id();
    state.channels.clear();
    for (const std::string& entry : PlayerPrefsX::GetStringArray(state.preferencesKey)) {
        const std::vector<std::string> parts = Engine::Text::Split(entry, ":");
        // "AI:0" turns AI off, as does anything but "1" after the colon. Entries without exactly
        // two parts are skipped, so a channel's name must hold no colon.
        if (parts.size() == 2) state.channels[parts[0]] = parts[1] == "1";
    }
    state.buildMachine = Engine::Text::ToLower(buildMachineName);
    state.isDevMachineBuild = state.buildMachine == Engine::Text::ToLower(state.devMachine);
    state.initialized = true;
}

bool M::IsPrinted(Engine::LogLevel level, std::string_view channel) {
    // Comes before the lock, so plain lines cost little while only problems are wanted.
    if (level == Engine::LogLevel::Info && s_OnlyProblems) return false;
    State& state = Shared();
    std::unique_lock lock(state.mutex);
    if (!state.initialized) {
        // The warning goes out without the lock, so that whoever hears it can't hold up other
        // threads that log. It is repeated for each line that gets here until Init has run.
        lock.unlock();
        Engine::LogWarning("[TVKLogger] Logger not initialized! The application should call "
                           "TVKLogger.M.Init() before any Debug logs are fired!");
        lock.lock();
    }
    if (!state.logsEnabled) return false;
    // Asked for warnings and errors too, which also notes down a channel not met before.
    const bool isEnabled = ChannelIsEnabled(channel);
    switch (level) {
    case Engine::LogLevel::Warning:
        return isEnabled || !state.suppressWarnings;
    case Engine::LogLevel::Error:
        return isEnabled || !state.suppressErrors;
    default:
        return isEnabled;
    }
}

void M::Print(Engine::LogLevel level, std::string_view channel, std::string_view message) {
    Engine::Log(level, BuildMessage(message, channel));
}

Engine::LogLevel M::DevMachineLevel() {
    static const std::string computer = Engine::Device::Info().Name();
    // Holds where the build was made on the developers' computer, or where the program runs on it.
    const bool isDeveloper =
        Get(&State::isDevMachineBuild) || Engine::Text::EqualsIgnoringCase(computer, Get(&State::devMachine));
    return isDeveloper ? Engine::LogLevel::Error : Engine::LogLevel::Info;
}

void M::Log(std::string_view channel, std::string_view message) {
    PrintF(Engine::LogLevel::Info, channel, message);
}
void M::LogWarning(std::string_view channel, std::string_view message) {
    PrintF(Engine::LogLevel::Warning, channel, message);
}
void M::LogError(std::string_view channel, std::string_view message) {
    PrintF(Engine::LogLevel::Error, channel, message);
}
void M::DevMachineLog(std::string_view channel, std::string_view message) {
    PrintF(DevMachineLevel(), channel, message);
}
void M::SetOnlyProblems(bool onlyProblems) {
    s_OnlyProblems = onlyProblems;
}

void M::EnableChannel(std::string_view channel, bool enable) {
    State& state = Shared();
    const std::lock_guard lock(state.mutex);
    // Set in memory first, so a line logged while storing already finds the channel and doesn't
    // note it down again.
    state.channels.insert_or_assign(std::string(channel), enable);
    Store(state, channel, enable);
}

bool M::ChannelIsEnabled(std::string_view channel, bool checkParents) {
    State& state = Shared();
    const std::lock_guard lock(state.mutex);
    // EnableChannel locks the mutex a second time on this thread, which works only because it is
    // recursive.
    if (!state.channels.contains(channel)) EnableChannel(channel, true);
    // For "AI.PickChoice.Deep" this asks "AI" and then "AI.PickChoice". The inner calls skip the
    // parents, since this loop meets each prefix itself.
    for (std::size_t end = channel.find('.'); checkParents && end != std::string_view::npos;
        end = channel.find('.', end + 1)) {
        if (!ChannelIsEnabled(channel.substr(0, end), false)) return false;
    }
    // The entry was made above if it was missing, so find has something to return.
    return state.channels.find(channel)->second;
}

bool M::LogsEnabled() {
    return Get(&State::logsEnabled);
}
void M::SetLogsEnabled(bool enabled) {
    Set(&State::logsEnabled, enabled);
}
bool M::DisabledChannelsSuppressWarnings() {
    return Get(&State::suppressWarnings);
}
void M::SetDisabledChannelsSuppressWarnings(bool suppress) {
    Set(&State::suppressWarnings, suppress);
}
bool M::DisabledChannelsSuppressErrors() {
    return Get(&State::suppressErrors);
}
void M::SetDisabledChannelsSuppressErrors(bool suppress) {
    Set(&State::suppressErrors, suppress);
}
std::string M::PlayerPrefsKey() {
    return Get(&State::preferencesKey);
}
void M::SetPlayerPrefsKey(std::string key) {
    // Moves no stored switches and loads none: set the key before Init to have them read from
    // there.
    Set(&State::preferencesKey, std::move(key));
}

void M::SetDevMachine(std::string_view computerName) {
    State& state = Shared();
    const std::lock_guard lock(state.mutex);
    state.devMachine = computerName;
    // Worked out again here, so it may be called before or after Init. The build machine's name is
    // already in lower case.
    state.isDevMachineBuild = state.buildMachine == Engine::Text::ToLower(computerName);
}

std::string M::BuildMessage(std::string_view message, std::string_view channel) {
    return channel.empty() ? std::string(message) : "[" + std::string(channel) + "] " + std::string(message);
}

}
