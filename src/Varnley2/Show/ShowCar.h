#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Object.h"
#include "Rules/Data/Import/Customization.h"
#include "Varnley2/Show/Route.h"
#include <vector>

namespace VRN2 {

class Colour;

/// A player's vehicle with its passengers, as it drives through the show.
class ShowCar : public Engine::Component {
public:
    static void Describe(Engine::TypeBuilder<ShowCar>& type);

    /// Who sits in it: the driver first.
    struct Passenger {
        const Peg* peg = nullptr;
        const Outfit* outfit = nullptr;
        bool operator==(const Passenger&) const = default;
    };

    /// Each player keeps to a lane and a part of the tile of its own, so that four find room on one.
    void SetSeatOfPlayer(int index);
    /// Shows another vehicle where this one stands; the passengers change over.
    void SetVehicle(const Vehicle& vehicle, const Colour* paint);
    /// Those who are new hop in.
    void SetPassengers(const std::vector<Passenger>& passengers);

    void PlaceAt(const Engine::Vector3& position, const Engine::Quaternion& rotation);
    Engine::Routine Drive(const VehicleTrack& track, std::vector<Location> path);
    bool HasMoved() const { return m_HasMoved; }

private:
    Engine::Object* SeatFor(std::size_t passenger) const;
    float FreeLane(const Engine::Vector3& place, const Engine::Vector3& ahead, const Engine::Vector3& right,
        float left) const;
    void Show(const Route& route, float distance, float speedChange);

    const Vehicle* m_Vehicle = nullptr;
    Engine::Ref<Engine::Object> m_Model;
    Engine::Ref<Engine::Object> m_Chassis;
    std::vector<Engine::Ref<Engine::Object>> m_Wheels;
    std::vector<Passenger> m_Passengers;
    float m_Lane = 0;      ///< to the right of the road's middle
    float m_Side = 0;      ///< where it drives now
    float m_Behind = 0;    ///< the middle of a tile
    float m_Travelled = 0; ///< on the present way
    float m_Pitch = 0;
    float m_Roll = 0;
    Location m_Before = Location::UNDEFINED; ///< the place from which it came to where it stands
    bool m_HasMoved = false;
};

}
