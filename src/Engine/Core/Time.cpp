/*
 * Keeps the engine's clocks in one shared record, which Advance moves on once a frame while the
 * getters only read it. Advance measures the frame, or takes the fixed frame time, and derives two
 * times from it: the plain one, and one that is capped and scaled for the game. UTC comes from a
 * clock that was set, where there is one, and otherwise from the system's clock as sampled by the
 * last Advance.
 */
#include "Engine/Core/Time.h"
#include <algorithm>
#include <ctime>
#include <optional>

namespace Engine::Time {

namespace {

/// A frame that took longer (loading, a window being dragged) moves the game on by this much only: nothing
/// jumps, and the fixed steps that are due can be caught up with.
constexpr float LongestDelta = 1.0f / 3;

using Clock = std::chrono::steady_clock;

struct Clocks {
    Clock::time_point lastFrame = Clock::now();
    float delta = 0;
    float unscaledDelta = 0;
    float scale = 1;
    float fixedFrameTime = 0;
    double now = 0;
    double realNow = 0;
    std::uint64_t frame = 0;
    std::optional<DateTime> utc; // where it doesn't follow the system's clock
    DateTime utcOfFrame{};
    std::optional<TimeSpan> localOffset;
};

Clocks& The() {
    static Clocks clocks;
    return clocks;
}

DateTime SystemNow() {
    return std::chrono::time_point_cast<TimeSpan>(std::chrono::system_clock::now());
}

// Rounds to the nearest step of TimeSpan instead of cutting off, so the errors of many added
// frames don't all fall to the same side.
TimeSpan Span(double seconds) {
    return std::chrono::round<TimeSpan>(std::chrono::duration<double>(seconds));
}

}

float Delta() {
    return The().delta;
}
float UnscaledDelta() {
    return The().unscaledDelta;
}
double Now() {
    return The().now;
}
double RealNow() {
    return The().realNow;
}
std::uint64_t Frame() {
    return The().frame;
}
float Scale() {
    return The().scale;
}
void SetScale(float scale) {
    The().scale = std::max(scale, 0.0f);
}
float FixedFrameTime() {
    return The().fixedFrameTime;
}

void SetFixedFrameTime(float seconds) {
    Clocks& clocks = The();
    if (seconds <= 0) {
        clocks.utc.reset();
    } else if (!clocks.utc) {
        // Read before the fixed time is in force, so UTC goes on from the moment that was last
        // told. A clock that is set already stays and simply goes on.
        clocks.utc = UtcNow();
    }
    clocks.fixedFrameTime = std::max(seconds, 0.0f);
    // The next measured frame counts from here, not from the last Advance.
    clocks.lastFrame = Clock::now();
}

DateTime UtcNow() {
    const Clocks& clocks = The();
    if (clocks.utc) return *clocks.utc;
    return clocks.frame > 0 ? clocks.utcOfFrame : SystemNow(); // programs without frames have a clock, too
}

void SetUtcNow(DateTime now) {
    The().utc = now;
}

void SetLocalOffset(std::optional<TimeSpan> offset) {
    The().localOffset = offset;
}

TimeSpan LocalOffset(DateTime utc) {
    if (The().localOffset) return *The().localOffset;
    const std::time_t seconds = ToUnixSeconds(utc);
    std::tm local{};
    localtime_r(&seconds, &local);
    return std::chrono::seconds(local.tm_gmtoff);
}

void Advance() {
    Clocks& clocks = The();
    const Clock::time_point now = Clock::now();
    clocks.unscaledDelta = clocks.fixedFrameTime > 0
        ? clocks.fixedFrameTime
        : std::chrono::duration<float>(now - clocks.lastFrame).count();
    clocks.lastFrame = now;
    // At scale 1 a measured frame of 2 s moves the game by 1/3 s and one of 0.016 s by 0.016 s. A
    // fixed frame time of 0.5 s lifts the cap to 0.5 s, so fixed frames are not cut.
    clocks.delta =
        std::min(clocks.unscaledDelta, std::max(LongestDelta, clocks.fixedFrameTime)) * clocks.scale;
    clocks.now += clocks.delta;
    clocks.realNow += clocks.unscaledDelta;
    clocks.frame += 1;
    // Takes the unscaled time without the cap, so this clock also runs while the game is paused.
    if (clocks.utc) *clocks.utc += Span(clocks.unscaledDelta);
    clocks.utcOfFrame = SystemNow();
}

}
