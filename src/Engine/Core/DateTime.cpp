/*
 * Turns moments into calendar parts and text, and back. NextPiece cuts a pattern into runs of
 * field letters and single literal characters; FormatDate writes piece after piece, and ParseDate
 * takes them off the front of the text, which must be used up at the end. ParseIso8601 reads the
 * day with ParseDate but the time and offset by hand, since some of their parts are optional.
 * Fractions count steps of 100 nanoseconds, hence seven digits.
 */
#include "Engine/Core/DateTime.h"
#include <array>
#include <cstdio>

namespace Engine {

namespace {

using namespace std::chrono;

constexpr int FractionDigits = 7;

/// One piece of a pattern: a run of one letter, such as "yyyy", or a letter that stands for itself.
struct Piece {
    char letter;
    int length;
    bool isField;
};

// Takes the piece off the pattern, which must not be empty: "yyyy-MM" yields "yyyy", "-" and "MM"
// in three calls. Case matters, as M is the month and m the minute.
Piece NextPiece(std::string_view& pattern) {
    const char letter = pattern.front();
    const bool isField = std::string_view("yMdHmsf").find(letter) != std::string_view::npos;
    const std::size_t end = isField ? pattern.find_first_not_of(letter) : 1;
    const std::size_t length = std::min(end, pattern.size());
    pattern.remove_prefix(length);
    return {letter, static_cast<int>(length), isField};
}

// The digits are a minimum, filled up with zeros: 7 in two digits is "07", while 12 in one digit
// stays "12".
void AppendNumber(std::string& text, int number, int digits) {
    std::array<char, 16> buffer;
    const int length = std::snprintf(buffer.data(), buffer.size(), "%0*d", digits, number);
    text.append(buffer.data(), static_cast<std::size_t>(length));
}

/// Takes a number of `least` to `most` digits off the text.
bool TakeNumber(std::string_view& text, int least, int most, int& number) {
    int digits = 0;
    number = 0;
    // Stopping at the most digits lets fields stand without a separator: "20240131" by "yyyyMMdd"
    // splits into 2024, 01 and 31.
    while (digits < most && !text.empty() && text.front() >= '0' && text.front() <= '9') {
        number = number * 10 + (text.front() - '0');
        text.remove_prefix(1);
        ++digits;
    }
    return digits >= least;
}

int PowerOfTen(int exponent) {
    int power = 1;
    while (exponent-- > 0)
        power *= 10;
    return power;
}

bool TakeField(std::string_view& text, const Piece& piece, DateParts& parts) {
    const int least = piece.length;
    // A single letter also takes two digits, so "d" reads both "7" and "31"; a longer run takes
    // exactly its length. Years and fractions don't use this and take exact lengths throughout.
    const int most = piece.length == 1 ? 2 : piece.length;
    switch (piece.letter) {
    case 'y':
        if (!TakeNumber(text, least, piece.length, parts.year)) return false;
        // Two digits mean a year from 1950 to 2049: 49 becomes 2049, and 50 becomes 1950.
        if (piece.length == 2) parts.year += parts.year < 50 ? 2000 : 1900;
        return true;
    case 'M':
        return TakeNumber(text, least, most, parts.month);
    case 'd':
        return TakeNumber(text, least, most, parts.day);
    case 'H':
        return TakeNumber(text, least, most, parts.hour);
    case 'm':
        return TakeNumber(text, least, most, parts.minute);
    case 's':
        return TakeNumber(text, least, most, parts.second);
    default:
        if (piece.length > FractionDigits || !TakeNumber(text, least, piece.length, parts.fraction))
            return false;
        // Scaled up to steps of 100 nanoseconds: "250" read by "fff" becomes 250 * 10000 =
        // 2500000, a quarter of a second.
        parts.fraction *= PowerOfTen(FractionDigits - piece.length);
        return true;
    }
}

bool IsRealDate(const DateParts& parts) {
    const year_month_day date{
        year(parts.year), month(static_cast<unsigned>(parts.month)), day(static_cast<unsigned>(parts.day))};
    // date.ok() knows the length of each month, so 30 February is refused. A second of 60 is
    // refused as well.
    return parts.year >= 1 && parts.year <= 9999 && date.ok() && parts.hour < 24 && parts.minute < 60 &&
        parts.second < 60;
}

/// "Z", "+02:00", "-0530", "+02" or nothing.
bool TakeOffset(std::string_view& text, TimeSpan& offset) {
    if (text.empty()) return true;
    const char sign = text.front();
    text.remove_prefix(1);
    if (sign == 'Z' || sign == 'z') return true;
    if (sign != '+' && sign != '-') return false;
    int hour = 0;
    int minute = 0;
    if (!TakeNumber(text, 2, 2, hour)) return false;
    // Minutes may be absent, but a colon must be followed by them: "+02" passes and "+02:"
    // doesn't.
    if (!text.empty()) {
        if (text.front() == ':') text.remove_prefix(1);
        if (!TakeNumber(text, 2, 2, minute)) return false;
    }
    if (hour > 14 || minute > 59) return false;
    offset = hours(hour) + minutes(minute);
    if (sign == '-') offset = -offset;
    return true;
}

}

DateParts SplitDate(DateTime moment) {
    // Rounding down instead of towards zero keeps the time of day from being negative before 1970:
    // one second before it is 23:59:59 on 31 December 1969.
    const auto day = floor<days>(moment);
    const year_month_day date(day);
    const hh_mm_ss<TimeSpan> time(moment - day);
    return {static_cast<int>(date.year()), static_cast<int>(static_cast<unsigned>(date.month())),
        static_cast<int>(static_cast<unsigned>(date.day())), static_cast<int>(time.hours().count()),
        static_cast<int>(time.minutes().count()), static_cast<int>(time.seconds().count()),
        static_cast<int>(time.subseconds().count())};
}

// Checks nothing itself; an hour of 24 simply runs on into the next day. The parsers call
// IsRealDate first.
DateTime MakeDate(const DateParts& parts) {
    const year_month_day date{
        year(parts.year), month(static_cast<unsigned>(parts.month)), day(static_cast<unsigned>(parts.day))};
    return DateTime(sys_days(date)) + hours(parts.hour) + minutes(parts.minute) + seconds(parts.second) +
        TimeSpan(parts.fraction);
}

DateTime MakeDate(int year, int month, int day, int hour, int minute, int second) {
    return MakeDate(DateParts{year, month, day, hour, minute, second, 0});
}

std::string FormatDate(DateTime moment, std::string_view pattern) {
    const DateParts parts = SplitDate(moment);
    std::string text;
    while (!pattern.empty()) {
        const Piece piece = NextPiece(pattern);
        if (!piece.isField) {
            text += piece.letter;
            continue;
        }
        switch (piece.letter) {
        case 'y':
            // One or two letters write the year within its century, so 2024 by "yy" is "24";
            // longer runs write it whole.
            AppendNumber(text, piece.length <= 2 ? parts.year % 100 : parts.year, piece.length);
            break;
        case 'M':
            AppendNumber(text, parts.month, piece.length);
            break;
        case 'd':
            AppendNumber(text, parts.day, piece.length);
            break;
        case 'H':
            AppendNumber(text, parts.hour, piece.length);
            break;
        case 'm':
            AppendNumber(text, parts.minute, piece.length);
            break;
        case 's':
            AppendNumber(text, parts.second, piece.length);
            break;
        default: {
            // Further digits are cut off, not rounded: a fraction of 2599999 by "ff" gives 2599999
            // / 100000 = 25. Runs of more than seven letters write seven digits.
            const int digits = std::min(piece.length, FractionDigits);
            AppendNumber(text, parts.fraction / PowerOfTen(FractionDigits - digits), digits);
        }
        }
    }
    return text;
}

std::optional<DateTime> ParseDate(std::string_view text, std::string_view pattern) {
    DateParts parts;
    while (!pattern.empty()) {
        const Piece piece = NextPiece(pattern);
        if (piece.isField) {
            if (!TakeField(text, piece, parts)) return std::nullopt;
        } else {
            if (text.empty() || text.front() != piece.letter) return std::nullopt;
            text.remove_prefix(1);
        }
    }
    if (!text.empty() || !IsRealDate(parts)) return std::nullopt;
    return MakeDate(parts);
}

std::string ToIso8601(DateTime moment) {
    std::string text = FormatDate(moment, "yyyy-MM-ddTHH:mm:ss.fffffff");
    // Removing zeros stops at the point at the latest: ".2500000" becomes ".25", and ".0000000"
    // leaves a bare point for the next line to remove.
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text + 'Z';
}

std::optional<DateTime> ParseIso8601(std::string_view text) {
    constexpr std::string_view datePattern = "yyyy-MM-dd";
    // A text shorter than the pattern fails here, so there are ten characters to remove
    // afterwards.
    const std::optional<DateTime> date = ParseDate(text.substr(0, datePattern.size()), datePattern);
    if (!date) return std::nullopt;
    text.remove_prefix(datePattern.size());
    if (text.empty()) return date;

    // Its date stays 1 January of year 1, which passes IsRealDate and cancels out in the sum at
    // the end.
    DateParts time;
    if (text.front() != 'T' && text.front() != 't' && text.front() != ' ') return std::nullopt;
    text.remove_prefix(1);
    const auto takeColon = [&text] {
        if (!text.starts_with(':')) return false;
        text.remove_prefix(1);
        return true;
    };
    if (!TakeNumber(text, 2, 2, time.hour) || !takeColon() || !TakeNumber(text, 2, 2, time.minute))
        return std::nullopt;
    // Seconds may be absent, but not after a second colon.
    if (takeColon() && !TakeNumber(text, 2, 2, time.second)) return std::nullopt;
    if (text.starts_with('.') || text.starts_with(',')) {
        text.remove_prefix(1);
        const std::size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
        if (digits == 0) return std::nullopt;
        std::string_view fraction =
            text.substr(0, std::min<std::size_t>(digits, FractionDigits)); // finer ones are cut
        // Must be read before TakeNumber, which shortens the view as it goes.
        const int read = static_cast<int>(fraction.size());
        TakeNumber(fraction, 1, FractionDigits, time.fraction);
        time.fraction *= PowerOfTen(FractionDigits - read);
        // Removes the digits that were cut as well: of nine, seven are read and all nine go.
        text.remove_prefix(digits);
    }
    TimeSpan offset{};
    if (!IsRealDate(time) || !TakeOffset(text, offset) || !text.empty()) return std::nullopt;
    // The first difference is the time of day alone. Subtracting the offset leads to UTC, so
    // 01:00+02:00 is 23:00 of the day before.
    return MakeDate(time) - MakeDate(DateParts{}) + *date - offset;
}

std::int64_t ToUnixSeconds(DateTime moment) {
    // Rounds down before 1970 too: half a second before it gives -1, not 0.
    return floor<seconds>(moment).time_since_epoch().count();
}
DateTime FromUnixSeconds(std::int64_t count) {
    return DateTime(seconds(count));
}

}
