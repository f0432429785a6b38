#pragma once
#include "Varnley2/Path/VehiclePath.h"
#include <vector>

namespace VRN2 {

/// The way along the track from the middle of one tile to the middle of another, measured in metres.
class Route {
public:
    Route() = default;
    /// Through the tiles of these places. One that is no place on the track stands for the start.
    Route(const VehicleTrack& track, const std::vector<Location>& locations);

    float Length() const { return m_Lengths.empty() ? 0 : m_Lengths.back(); }
    /// How far it is to the middle of each tile on the way.
    const std::vector<float>& Stops() const { return m_Stops; }
    /// Before the beginning and past the end it goes straight on.
    Engine::Vector3 At(float distance) const;

private:
    void Add(const VehicleTrack& track, const VehicleTrack::Segment& piece);

    std::vector<Engine::Vector3> m_Points;
    std::vector<float> m_Lengths; ///< from the beginning to each point
    std::vector<float> m_Stops;
};

}
