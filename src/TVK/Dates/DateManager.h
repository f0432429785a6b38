#pragma once
#include "Engine/Core/DateTime.h"
#include "TVK/Utils/TVKPlugin.h"
#include <optional>
#include <string>
#include <string_view>

namespace TVK::Dates {
using TVKPlugin = Detail::LogsToConsole;
}

/// The game's clock. Whatever begins or ends at some date asks it for the present. It follows a server's time
/// once it was told one, whatever the device's clock says, and developers can move it.
namespace TVK::DateManager {

using Engine::DateTime;
using Engine::TimeSpan;

inline constexpr std::string_view DATE_FORMAT = "dd/MM/yyyy HH:mm"; ///< of all dates in texts; they are UTC
inline constexpr std::string_view DATE_MODIFIER_KEY = "DATE_MODIFIER";

DateTime CurrentDate(); ///< with what developers have moved it by
DateTime UtcNow();      ///< without that
DateTime DeviceTime();

/// What developers have moved the clock by; it outlives the run. Whole minutes count.
TimeSpan DateModifier();
void SetDateModifier(TimeSpan timeSpan);

void SetServerTime(DateTime serverTime);
void SetServerModifier(int days);
/// Whether the server's time isn't an hour or more ahead of the device's.
bool TimeIsAuthentic();
/// Back to the device's clock: for tests.
void Reset();

DateTime DefaultDateTime(); ///< today at nine, by the local calendar
std::string DefaultDateTimeString();

std::string DateToString(DateTime date);
// These throw std::invalid_argument for what is no date.
DateTime ParseDate(std::string_view text);
DateTime ParseDate(int year, int month, int day, int hour = 0, int minute = 0);
// And these answer none.
std::optional<DateTime> TryParseDate(std::string_view text);
std::optional<DateTime> TryParseDate(int year, int month, int day, int hour = 0, int minute = 0);

}
