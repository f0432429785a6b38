/*
 * Works out the present from three layers: the device's clock, a server time that replaces it once
 * told, and a stored shift that CurrentDate adds on top. The server's part lives in s_Server for
 * this run only, the shift in PersistentStorage. Dates become texts and back through the one
 * DATE_FORMAT.
 */
#include "TVK/Dates/DateManager.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "TVK/PersistentStorage/PersistentStorage.h"
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace TVK::DateManager {

using namespace std::chrono;

namespace {

struct ServerClock {
    std::optional<DateTime> time; ///< when it was told
    double secondsThen = 0;       ///< of the device's own running time
    int modifierInDays = 0;
};
ServerClock s_Server;

/// A piece of the stored text; 0 where it is none that makes sense.
int NumberIn(const std::string& piece) {
    constexpr int most = 10'000'000;
    std::string text = Engine::Text::Trim(piece);
    // from_chars takes a minus sign but no plus, so "+5" would otherwise count as 0.
    if (text.starts_with('+')) text.erase(0, 1);
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && std::abs(number) <= most ? number : 0;
}

}

DateTime CurrentDate() {
    return UtcNow() + DateModifier();
}

DateTime UtcNow() {
    if (!s_Server.time) return DeviceTime();
    // Told 12:00 at running second 100, the clock shows 12:01 at second 160. Changing the device's
    // clock meanwhile doesn't matter here.
    const duration<double> since(Engine::Time::RealNow() - s_Server.secondsThen);
    return *s_Server.time + duration_cast<TimeSpan>(since) + days(s_Server.modifierInDays);
}

DateTime DeviceTime() {
    return Engine::Time::UtcNow();
}

TimeSpan DateModifier() {
    if (!PersistentStorage::HasKey(DATE_MODIFIER_KEY)) return TimeSpan::zero();
    std::vector<std::string> pieces =
        Engine::Text::Split(PersistentStorage::GetString(DATE_MODIFIER_KEY), ",");
    // Missing pieces become empty and count as 0, so "2" is two days; pieces after the third are
    // dropped.
    pieces.resize(3);
    return days(NumberIn(pieces[0])) + hours(NumberIn(pieces[1])) + minutes(NumberIn(pieces[2]));
}

void SetDateModifier(TimeSpan timeSpan) {
    // Each cast cuts towards zero, so all parts share one sign: -90 minutes become "0,-1,-30",
    // which adds up to the same again. Seconds are lost.
    const auto wholeDays = duration_cast<days>(timeSpan);
    const auto wholeHours = duration_cast<hours>(timeSpan - wholeDays);
    const auto wholeMinutes = duration_cast<minutes>(timeSpan - wholeDays - wholeHours);
    PersistentStorage::SetString(DATE_MODIFIER_KEY,
        Engine::Format("{0},{1},{2}", wholeDays.count(), wholeHours.count(), wholeMinutes.count()));
}

void SetServerTime(DateTime serverTime) {
    s_Server.time = serverTime;
    s_Server.secondsThen = Engine::Time::RealNow();
    Dates::TVKPlugin::Log("DateManager", "SetServerTime: " + DateToString(serverTime));
}

void SetServerModifier(int days) {
    // Has no effect on UtcNow until a server time is set.
    s_Server.modifierInDays = days;
    Dates::TVKPlugin::Log("DateManager", "m_ServerModifierInDays: " + std::to_string(days));
}

bool TimeIsAuthentic() {
    // False until a server time is set; a lead of exactly one hour already fails.
    return s_Server.time && *s_Server.time - (DeviceTime() + days(s_Server.modifierInDays)) < hours(1);
}

void Reset() {
    // Leaves the stored shift alone, so CurrentDate still adds it.
    s_Server = {};
}

DateTime DefaultDateTime() {
    const DateTime now = DeviceTime();
    // The offset goes in before the cut to whole days, so that the local day counts: 23:30 UTC at
    // two hours ahead gives nine o'clock of the next day.
    return floor<days>(now + Engine::Time::LocalOffset(now)) + hours(9);
}

std::string DefaultDateTimeString() {
    return DateToString(DefaultDateTime());
}

std::string DateToString(DateTime date) {
    return Engine::FormatDate(date, DATE_FORMAT);
}

DateTime ParseDate(std::string_view text) {
    if (const auto date = TryParseDate(text)) return *date;
    throw std::invalid_argument(
        "\"" + std::string(text) + "\" is no date of the form " + std::string(DATE_FORMAT));
}

DateTime ParseDate(int year, int month, int day, int hour, int minute) {
    if (const auto date = TryParseDate(year, month, day, hour, minute)) return *date;
    throw std::invalid_argument(
        Engine::Format("There is no date {0}/{1}/{2} {3}:{4}", day, month, year, hour, minute));
}

std::optional<DateTime> TryParseDate(std::string_view text) {
    return Engine::ParseDate(text, DATE_FORMAT);
}

std::optional<DateTime> TryParseDate(int year, int month, int day, int hour, int minute) {
    // Goes through the text form so that both ways of parsing accept the same dates: 2024, 3, 5
    // becomes "05/03/2024 00:00".
    return TryParseDate(
        Engine::Format("{0:00}/{1:00}/{2:0000} {3:00}:{4:00}", day, month, year, hour, minute));
}

}
