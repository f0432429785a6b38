/*
 * Builds a vehicle from templates, seats pegs in it and drives it along a Route. SetVehicle makes
 * the model and seats the passengers again; Drive works out speed and distance frame by frame and
 * passes them to Show, which places the car, tilts the chassis and turns the wheels. Show asks
 * FreeLane which side to take, so cars go round one another. A drive remembers the place before
 * its end, and the next one uses it to begin where the car stands.
 */
#include "Varnley2/Show/ShowCar.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Time.h"
#include "Engine/Render/Renderer.h"
#include "Rules/Data/Import/Presence.h"
#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <utility>

namespace VRN2 {

using Engine::Object;
using Engine::Vector3;

namespace {

// One metre turns a wheel by 1 / 0.58 radians, about 99 degrees.
constexpr float WheelRadius = 0.58f;
constexpr float Swerve = 0.35f; ///< how far a vehicle moves aside for each metre ahead

Object* CreateAsset(const VRNAsset& asset, Object& parent) {
    const Engine::Template* found = Engine::Template::Find(asset.GetAssetFileName());
    return found ? found->Copy(&parent) : nullptr;
}

/// Babies sit behind the grown-ups.
std::size_t FirstSeatOf(const Peg& peg) {
    // Seats count from 0, so a baby looks from "p3" onwards.
    return peg.Type == Peg::EType::Baby ? 2 : 0;
}

}

void ShowCar::Describe(Engine::TypeBuilder<ShowCar>& type) {
    type.Base<Component>();
}

void ShowCar::SetSeatOfPlayer(int index) {
    // Players 0 and 2 keep right, 1 and 3 left. m_Behind is taken off the distance, so 0 and 1
    // stop 4.5 past the tile's middle and 2 and 3 as far before it.
    m_Lane = m_Side = index % 2 == 0 ? 2.4f : -2.4f;
    m_Behind = index < 2 ? -4.5f : 4.5f;
}

void ShowCar::SetVehicle(const Vehicle& vehicle, const Colour* paint) {
    if (m_Model) m_Model->Destroy();
    // Only the address is kept, so the vehicle's data must outlive the car or the next change.
    m_Vehicle = &vehicle;
    m_Wheels.clear();
    m_Model = CreateAsset(vehicle, GetObject());
    if (!m_Model) return;
    m_Chassis = m_Model->Find("body/chassis");
    for (const auto* names : {&vehicle.FrontWheels, &vehicle.RearWheels}) {
        for (const std::string& name : *names)
            m_Wheels.emplace_back(m_Model->Find(name));
    }
    for (const std::string& name : vehicle.TintableObjects) {
        const Object* part = m_Model->Find(name);
        auto* renderer = part ? part->Get<Engine::Renderer>() : nullptr;
        if (!renderer || !paint) continue;
        for (std::size_t i = 0; i < renderer->MaterialCount(); ++i) {
            // Other materials of a tintable part, and all of them when there is no paint, keep
            // their look.
            if (renderer->SharedMaterials()[i]->Name() != "vehicle_mat") continue;
            renderer->OwnMaterial(i)->SetColor("_Color", paint->VehicleColour);
            renderer->OwnMaterial(i)->SetColor("_SpecColor", paint->VehicleSpecular);
            renderer->OwnMaterial(i)->SetNumber("_Shininess", paint->VehicleShininess);
        }
    }
    // The list is emptied first, since SetPassengers seats only those beyond its present length
    // and would take everybody for seated.
    const std::vector<Passenger> passengers = std::exchange(m_Passengers, {});
    SetPassengers(passengers);
}

Object* ShowCar::SeatFor(std::size_t number) const {
    const std::string name = "p" + std::to_string(number + 1);
    return m_Chassis ? m_Chassis->Find(name + "/" + name + "_locrot") : nullptr;
}

void ShowCar::SetPassengers(const std::vector<Passenger>& passengers) {
    const auto seats = static_cast<std::size_t>(m_Vehicle ? m_Vehicle->Seats : 0);
    // Newcomers are told by count alone, so they have to be added at the end of the list.
    for (std::size_t i = m_Passengers.size(); i < passengers.size(); ++i) {
        const Passenger& passenger = passengers[i];
        std::size_t seat = passenger.peg ? FirstSeatOf(*passenger.peg) : seats;
        // A seat is passed over if the model lacks it or somebody already sits there. With two
        // babies the first takes seat 2 and the second seat 3.
        while (seat < seats && (!SeatFor(seat) || SeatFor(seat)->ChildCount() > 0))
            ++seat;
        // Who finds no seat still counts as a passenger, and gets another chance when the vehicle
        // changes.
        if (seat >= seats) continue;
        Object* peg = CreateAsset(*passenger.peg, *SeatFor(seat));
        if (!peg) continue;
        if (passenger.outfit) CreateAsset(*passenger.outfit, *peg);
        peg->SetLocalPosition({0, 1.5f, 0});
        peg->SetLocalScale(Vector3(0.01f));
        Engine::Tween::MoveLocal(*peg, Vector3(0), 0.6f).SetEase(Engine::Ease::OutBounce);
        Engine::Tween::Scale(*peg, Vector3(1), 0.4f).SetEase(Engine::Ease::OutBack);
    }
    m_Passengers = passengers;
}

void ShowCar::PlaceAt(const Vector3& position, const Engine::Quaternion& rotation) {
    GetObject().SetPosition(position);
    GetObject().SetRotation(rotation);
}

Engine::Routine ShowCar::Drive(const VehicleTrack& track, std::vector<Location> path) {
    if (path.size() < 2 || !m_Vehicle) co_return;
    // Taken before the insertion below; it is the last tile but one of this way.
    const Location last = path[path.size() - 2];
    // Going back one tile gives a car that stands before the middle real road under it.
    if (m_HasMoved) path.insert(path.begin(), m_Before);
    const Route route(track, path);
    // With stops at 0, 20 and 60 and m_Behind 4.5, a car that has moved before runs from 15.5 to
    // 55.5.
    const float start = route.Stops().at(m_HasMoved ? 1 : 0) - m_Behind, end = route.Length() - m_Behind;
    float travelled = m_Travelled = start, speed = 0;
    while (travelled < end - 0.01f) {
        co_await Engine::NextFrame();
        // A slow frame counts as a tenth of a second at most, so the car does not leap.
        const float dt = std::min(Engine::Time::Delta(), 0.1f), before = speed;
        const float top = m_Vehicle->MaxSpeed, pull = top / std::max(m_Vehicle->AccTime, 0.1f),
                    brakes = top / std::max(m_Vehicle->BrakeTime, 0.1f) * 0.8f;
        // The root is the speed from which the brakes can still stop in what is left: with brakes
        // 8 and 4 metres to go it is 8. The extra 0.3 keeps the car from creeping ever slower
        // without arriving.
        speed = std::min({speed + pull * dt, top, std::sqrt(2 * brakes * (end - travelled)) + 0.3f});
        travelled = std::min(travelled + speed * dt, end);
        Show(route, travelled, dt > 0 ? (speed - before) / dt : 0);
    }
    m_Before = last;
    m_HasMoved = true;
}

/// The middle of the road, and its own place beside it at the end of the way. Drives round those who stand
/// there before.
float ShowCar::FreeLane(const Vector3& place, const Vector3& ahead, const Vector3& right, float left) const {
    constexpr float Parking = 14;
    const float wanted = left < Parking ? m_Lane : 0;
    for (const ShowCar* other : Engine::FindAll<ShowCar>()) {
        const Vector3 way = other->GetObject().Position() - place;
        const float distance = glm::dot(way, ahead), side = glm::dot(way, right);
        const bool isInLane = std::abs(side - wanted) < 3;
        // Looks from 7 metres behind to 20 ahead, but not into the last 14 of the way: with 25
        // left it sees 11 ahead. Those parked at the goal are therefore not driven round.
        if (other != this && isInLane && distance > -7 && distance < std::min(20.0f, left - Parking))
            return side > 0 ? -std::abs(m_Lane) : std::abs(m_Lane);
    }
    return wanted;
}

void ShowCar::Show(const Route& route, float distance, float speedChange) {
    constexpr float Axle = 1.6f;
    // Both axles lie on the route, and the car sits halfway between them, so it cuts bends a
    // little as a real one does.
    const Vector3 front = route.At(distance + Axle), back = route.At(distance - Axle), way = front - back;
    const Vector3 right = Engine::Normalized(Vector3(way.z, 0, -way.x));
    const Vector3 ahead = Engine::Normalized(route.At(distance + 3 * Axle) - front);
    const float bend = glm::dot(ahead, right);
    const Vector3 middle = (front + back) / 2.0f;
    // Must be read before m_Travelled is overwritten below.
    const float moved = std::max(distance - m_Travelled, 0.0f), before = m_Side;
    m_Travelled = distance;
    const float wanted = FreeLane(middle, Engine::Normalized(way), right, route.Length() - distance);
    // The shift depends on the way driven, so a standing car never slides sideways; changing by
    // 2.4 takes about 7 metres.
    m_Side += std::clamp(wanted - m_Side, -moved * Swerve, moved * Swerve);
    // The nose points where the car really goes, including its move to the side.
    const Vector3 steered = Engine::Normalized(way) * std::max(moved, 0.01f) + right * (m_Side - before);
    const float turn = std::min(Engine::Time::Delta() * m_Vehicle->CurveRotationSpeed * 1.5f, 1.0f);
    const Engine::Quaternion wantedTurn = Engine::LookRotation(moved > 0 ? steered : way);
    PlaceAt(middle + right * m_Side, glm::slerp(GetObject().Rotation(), wantedTurn, turn));

    const float step = std::min(Engine::Time::Delta() * 5, 1.0f);
    // Speeding up by 10 tilts it towards -3.5 degrees, braking the other way, with 4 as the limit.
    // Pitch and roll approach their aim by a share each frame, so they swing softly.
    m_Pitch += (std::clamp(-speedChange * 0.35f, -4.0f, 4.0f) - m_Pitch) * step;
    m_Roll += (std::clamp(bend * 14, -5.0f, 5.0f) - m_Roll) * step;
    if (m_Chassis) m_Chassis->SetLocalEuler({m_Pitch, 0, m_Roll});
    for (const auto& wheel : m_Wheels) {
        if (wheel)
            wheel->SetLocalRotation(
                wheel->LocalRotation() * Engine::FromEuler({moved / WheelRadius * Engine::ToDegrees, 0, 0}));
    }
}

}
