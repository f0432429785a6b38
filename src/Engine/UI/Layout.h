#pragma once
#include "Engine/UI/UIComponent.h"

namespace Engine {

/// Arranges rectangles: what changed waits for the frame's layout, or is arranged at once on request.
namespace Layout {

/// The rectangle, and the groups around it that follow its size, are arranged in this frame's layout.
void MarkDirty(UIRect& rect);

/// Arranges everything below now.
void Rebuild(UIRect& rect);
/// Arranges now whatever waits.
void RebuildDirty();
/// How many rectangles were arranged anew, with all below them, since the program began.
std::size_t RebuildCount();

/// What the rectangle's components ask for, the one with the highest priority first.
LayoutSize SizeOf(const UIRect& rect, int axis);

}

}
