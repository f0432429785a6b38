#pragma once
#include "Engine/Core/DateTime.h"

namespace Engine {

/// The engine's clocks. They move once a frame, at its very start.
namespace Time {

float Delta();         ///< scaled time of this frame in seconds; 0 while paused
float UnscaledDelta(); ///< unscaled time of this frame
double Now();          ///< scaled time since the start of the program
double RealNow();      ///< unscaled time since the start of the program
std::uint64_t Frame(); ///< number of the current frame
float Scale();         ///< 1 is normal speed, 0 is paused
void SetScale(float scale);

inline constexpr float FixedStep = 0.02f;

/// The clocks add up frames, so they may miss a full second by a hair: what is due this little later is due
/// now.
inline constexpr double Rounding = 1e-4;

DateTime UtcNow();
/// The offset of the local wall clock from UTC at the given moment.
TimeSpan LocalOffset(DateTime utc);
/// Takes this offset instead of the system's; none goes back to that.
void SetLocalOffset(std::optional<TimeSpan> offset);

/// Each frame lasts this long, whatever the wall clock says, and frames follow each other as fast as they
/// can; 0 goes back to the wall clock, also for UTC, which moves along meanwhile.
void SetFixedFrameTime(float seconds);
float FixedFrameTime();

/// Sets the wall clock, for tests; it goes on from there with the engine's time.
void SetUtcNow(DateTime now);

/// Moves every clock on by one frame. Called by the frame only.
void Advance();

}

}
