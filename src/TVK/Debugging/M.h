#pragma once
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include <string>
#include <string_view>

namespace TVK {

/// The program's log. Each line names a channel, such as "AI.PickChoice", and is printed while that channel
/// and all its prefixes ("AI") are on; warnings and errors are printed in any case, unless told otherwise.
/// The switches outlive the run. Lines may come from any thread.
class M {
public:
    static void Init(std::string_view buildMachineName = {});

    static void Log(std::string_view channel, std::string_view message);
    static void LogWarning(std::string_view channel, std::string_view message);
    static void LogError(std::string_view channel, std::string_view message);
    /// An error for the developers' own computer, information anywhere else.
    static void DevMachineLog(std::string_view channel, std::string_view message);

    /// The same with "{0}", "{1}" in the message filled in. The text is made only if it is printed.
    template <class... Arguments>
    static void LogF(std::string_view channel, std::string_view message, const Arguments&... arguments) {
        PrintF(Engine::LogLevel::Info, channel, message, arguments...);
    }
    template <class... Arguments>
    static void LogWarningF(
        std::string_view channel, std::string_view message, const Arguments&... arguments) {
        PrintF(Engine::LogLevel::Warning, channel, message, arguments...);
    }
    template <class... Arguments>
    static void LogErrorF(std::string_view channel, std::string_view message, const Arguments&... arguments) {
        PrintF(Engine::LogLevel::Error, channel, message, arguments...);
    }
    template <class... Arguments>
    static void DevMachineLogF(
        std::string_view channel, std::string_view message, const Arguments&... arguments) {
        PrintF(DevMachineLevel(), channel, message, arguments...);
    }

    static void EnableChannel(std::string_view channel, bool enable);
    /// A channel that was never met before is noted down as on.
    static bool ChannelIsEnabled(std::string_view channel, bool checkParents = true);

    /// Whether a plain line of this channel would be printed: for texts that take time to make.
    static bool Prints(std::string_view channel) { return IsPrinted(Engine::LogLevel::Info, channel); }

    /// While false, nothing at all is printed.
    static bool LogsEnabled();
    static void SetLogsEnabled(bool enabled);
    /// While true, only warnings and errors are printed, whatever the channels say. Not kept for the next
    /// run.
    static void SetOnlyProblems(bool onlyProblems);
    static bool DisabledChannelsSuppressWarnings();
    static void SetDisabledChannelsSuppressWarnings(bool suppress);
    static bool DisabledChannelsSuppressErrors();
    static void SetDisabledChannelsSuppressErrors(bool suppress);

    /// Where the device's preferences hold the switches.
    static std::string PlayerPrefsKey();
    static void SetPlayerPrefsKey(std::string key);
    static void SetDevMachine(std::string_view computerName);

    static std::string BuildMessage(std::string_view message, std::string_view channel);

private:
    static Engine::LogLevel DevMachineLevel();
    static bool IsPrinted(Engine::LogLevel level, std::string_view channel);
    static void Print(Engine::LogLevel level, std::string_view channel, std::string_view message);

    template <class... Arguments>
    static void PrintF(Engine::LogLevel level, std::string_view channel, std::string_view message,
        const Arguments&... arguments) {
        if (!IsPrinted(level, channel)) return;
        if constexpr (sizeof...(Arguments) == 0) {
            Print(level, channel, message);
        } else {
            Print(level, channel, Engine::Format(message, arguments...));
        }
    }
};

}
