#pragma once

namespace Engine {

/// How a movement gathers and loses speed. Back and elastic ones go beyond their end for a moment.
enum class Ease {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InSine,
    OutSine,
    InOutSine,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
    Punch ///< swings around the start and ends there
};

/// The part of the way that is done after the given part of the time, both from 0 to 1. At 1 it is exactly 1;
/// for Punch exactly 0.
float Eased(Ease ease, float time);

}
