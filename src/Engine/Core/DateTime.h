#pragma once
#include "Engine/Core/ValueType.h"
#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Lengths of time and moments in steps of 100 nanoseconds; moments are UTC.
using TimeSpan = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
using DateTime = std::chrono::time_point<std::chrono::system_clock, TimeSpan>;

struct DateParts {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    int fraction = 0; ///< in steps of 100 nanoseconds
};

DateParts SplitDate(DateTime moment);
DateTime MakeDate(const DateParts& parts);
DateTime MakeDate(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

/// Writes a moment by a pattern of yyyy, yy, MM, M, dd, d, HH, H, mm, ss, f to fffffff; other letters stand
/// for themselves.
std::string FormatDate(DateTime moment, std::string_view pattern);

/// Reads a moment by the same patterns; none where the text does not follow it to the letter or names no real
/// date.
std::optional<DateTime> ParseDate(std::string_view text, std::string_view pattern);

/// ISO 8601 with as many fraction digits as needed, up to 7, and "Z".
std::string ToIso8601(DateTime moment);
/// Reads ISO 8601 with or without fraction, with "Z", an offset, or neither (UTC).
std::optional<DateTime> ParseIso8601(std::string_view text);

/// Seconds since 1970.
std::int64_t ToUnixSeconds(DateTime moment);
DateTime FromUnixSeconds(std::int64_t seconds);

namespace Detail {
/// Moments stand in files as ISO 8601.
class DateValue final : public ValueType {
public:
    DateValue() : ValueType(Kind::Special) {}
    std::string Name() const override { return "moment"; }
    void Write(JsonWriter& json, const void* value) const override;
    void Read(JsonReader& json, void* value) const override;
    void Copy(const void* from, void* to, const ReferenceMap* references) const override;
};
}

template <>
struct CustomValue<DateTime> {
    using Type = Detail::DateValue;
};

}
