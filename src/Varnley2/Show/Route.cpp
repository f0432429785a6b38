/*
 * Joins the track's curve pieces between tiles into one chain of points, with the running length
 * kept beside each point. The constructor builds the chain through Add and notes a stop per tile
 * reached; At then turns a distance back into a position. m_Points and m_Lengths must stay equally
 * long, since At uses one index for both.
 */
#include "Varnley2/Show/Route.h"
#include "TVK/Path/Curves/Cubic.h"
#include <algorithm>

namespace VRN2 {

using Engine::Vector3;

Route::Route(const VehicleTrack& track, const std::vector<Location>& locations) {
    const int start = static_cast<int>(track.tiles.size()) - 1;
    const auto tileAt = [&](const Location& location) {
        // A negative section becomes a huge number here and so fails the bounds check too.
        const auto section = static_cast<std::size_t>(location.sectionIndex());
        const bool isOnTrack = section < track.sections.size() && location.tile >= 0 &&
            location.tile < static_cast<int>(track.sections[section].tiles.size());
        return isOnTrack ? track.GetTileIndexForLocation(location) : start;
    };
    for (const Location& location : locations) {
        const int tile = tileAt(location);
        if (!m_Points.empty()) {
            // The element before this one exists, because points are there only after the first
            // location was handled.
            const int from = tileAt((&location)[-1]);
            const int exit = VehiclePathUtils::FindExitSegment(track, from, tile);
            const int enter = VehiclePathUtils::FindEnterSegment(track, tile, from);
            // Tiles without a connection add neither points nor a stop, so Stops can be shorter
            // than the list of locations.
            if (exit < 0 || enter < 0) continue;
            Add(track, track.tiles[static_cast<std::size_t>(from)].exit[static_cast<std::size_t>(exit)]);
            Add(track, track.tiles[static_cast<std::size_t>(tile)].enter[static_cast<std::size_t>(enter)]);
        } else {
            m_Points.push_back(
                track.points[static_cast<std::size_t>(track.tiles[static_cast<std::size_t>(tile)].Middle())]);
            m_Lengths.push_back(0);
        }
        m_Stops.push_back(Length());
    }
}

void Route::Add(const VehicleTrack& track, const VehicleTrack::Segment& piece) {
    constexpr int Steps = 12;
    const auto point = [&](int i) { return track.points[static_cast<std::size_t>(piece[i])]; };
    for (int i = 0; i + 3 < piece.Length(); i += 3) {
        const TVK::Path::Curves::Cubic<Vector3> curve{point(i), point(i + 1), point(i + 2), point(i + 3)};
        // Begins at 1 because the curve's first point is where the last one ended. The length goes
        // in before the point, as it needs the previous point at the back.
        for (int step = 1; step <= Steps; ++step) {
            const Vector3 next = curve.At(static_cast<float>(step) / Steps);
            m_Lengths.push_back(Length() + glm::distance(m_Points.back(), next));
            m_Points.push_back(next);
        }
    }
}

Vector3 Route::At(float distance) const {
    if (m_Points.size() < 2) return m_Points.empty() ? Vector3(0) : m_Points.front();
    // Leaving out the first and last entry keeps i between 1 and the last index. With lengths 0,
    // 2, 5, distance 3 gives a third of the way from point 1 to 2, distance 7 gives 5/3 and runs
    // on past the end, and -1 gives minus half of the first piece.
    const auto next = std::upper_bound(m_Lengths.begin() + 1, m_Lengths.end() - 1, distance);
    const auto i = static_cast<std::size_t>(next - m_Lengths.begin());
    const float length = std::max(m_Lengths[i] - m_Lengths[i - 1], 0.001f);
    return m_Points[i - 1] + (m_Points[i] - m_Points[i - 1]) * ((distance - m_Lengths[i - 1]) / length);
}

}
