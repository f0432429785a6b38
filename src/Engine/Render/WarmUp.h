#pragma once

namespace Engine {

/// Builds and uses one more shader at each call, so that none has to be built while playing: the first use of
/// one can take a quarter of a second. False once all are done, at once where there is no display. For
/// loading screens, one call a frame.
bool WarmUpDrawing();

}
