#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Hands for tests and pictures: does what a file says, at the times that it says, after the program began.
///
/// [{"at": 0.5, "tap": [640, 360]}, {"at": 1, "drag": [100, 100, 400, 100], "over": 0.3}, {"at": 2, "key":
/// "Escape"},
///  {"at": 2.5, "type": "Ada"}, {"at": 3, "scroll": [0, -2]}, {"at": 4, "move": [10, 20]}]
///
/// Places are pixels from the lower left corner.
class InputScript {
public:
    /// Begins at once. Answers what was wrong in the text, each with its place.
    static std::vector<std::string> Play(std::string_view text);
    static bool IsPlaying();
};

}
