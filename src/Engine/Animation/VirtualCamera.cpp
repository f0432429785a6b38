/*
 * Works out, frame by frame, where a camera stands and looks, and joins or leaves a roster as it
 * is enabled or disabled. Follow asks Wanted for the spot that the body kind calls for, moves the
 * kept position and look point part of the way there, and writes the result to the object. Jump
 * drops the smoothing for the next Follow, so enabling starts at the wanted spot.
 */
#include "Engine/Animation/VirtualCamera.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Roster.h"
#include <algorithm>
#include <cmath>

namespace Engine {

void VirtualCamera::Describe(TypeBuilder<VirtualCamera>& type) {
    using V = VirtualCamera;
    type.Base<Component>()
        .Field("fieldOfView", &V::fieldOfView)
        .Field("rank", &V::rank)
        .Field("body", &V::body);
    type.Field("follow", &V::follow).Field("offset", &V::offset).Field("damping", &V::damping);
    type.Field("orbitAngle", &V::orbitAngle)
        .Field("orbitRadius", &V::orbitRadius)
        .Field("orbitHeight", &V::orbitHeight);
    type.Field("track", &V::track)
        .Field("trackPosition", &V::trackPosition)
        .Field("trackFollows", &V::trackFollows);
    type.Field("lookAt", &V::lookAt).Field("lookOffset", &V::lookOffset);
}

void VirtualCamera::Enabled() {
    Jump();
    Roster<VirtualCamera>::Join(*this);
}

void VirtualCamera::Disabled() {
    Roster<VirtualCamera>::Leave(*this);
}

VirtualCamera::Pose VirtualCamera::Follow(float dt) {
    Object& object = GetObject();
    // The share of the remaining way covered in this step. Damping 0.6 and steps that add up to
    // 0.6 s leave exp(-3), about 5% of the way to a still target, whatever the frame rate. The
    // first step after Jump takes it all.
    const float part = m_IsPlaced && damping > 0 ? 1 - std::exp(-3 * dt / damping) : 1;
    const Vector3 looked = lookAt ? lookAt->Position() + lookOffset : object.Position() + object.Forward();
    m_Position += (Wanted() - m_Position) * part;
    // Without a target the point is taken over at once, so a lookAt that is set later swings over
    // from the current direction.
    m_LookPoint += (looked - m_LookPoint) * (lookAt ? part : 1);
    m_IsPlaced = true;
    // Its object goes along, so that it stays there when it is told to follow nobody any more.
    if (IsLed()) object.SetPosition(m_Position);
    const Vector3 forward = m_LookPoint - m_Position;
    // A look point almost on top of the camera gives no direction, so the old rotation stays.
    if (lookAt && glm::dot(forward, forward) > 1e-6f) object.SetRotation(LookRotation(forward));
    return {m_Position, object.Rotation(), fieldOfView};
}

// A track needs points but nobody to follow; the other moving bodies need somebody to follow.
bool VirtualCamera::IsLed() const {
    return body == Body::Track ? !track.empty() : body != Body::Still && follow;
}

Vector3 VirtualCamera::Wanted() {
    // Past this line a track has at least one point, and the other bodies have a valid follow.
    if (!IsLed()) return GetObject().Position();
    if (body == Body::Track) {
        if (trackFollows && follow) trackPosition = NearestOnTrack(follow->Position());
        return OnTrack(trackPosition);
    }
    const Vector3 target = follow->Position();
    switch (body) {
    case Body::Offset:
        return target + offset;
    case Body::Behind:
        return target + follow->ToWorldDirection(offset);
    case Body::Orbit: {
        const float angle = orbitAngle * ToRadians;
        return target + Vector3(std::sin(angle) * orbitRadius, orbitHeight, std::cos(angle) * orbitRadius);
    }
    default:
        return GetObject().Position();
    }
}

Vector3 VirtualCamera::OnTrack(float position) const {
    // Each stretch between two points gets an equal share, however long it is. With four points,
    // 0.5 gives 1.5: halfway from the second to the third.
    const float way = std::clamp(position, 0.0f, 1.0f) * static_cast<float>(track.size() - 1);
    const auto first = static_cast<std::size_t>(way);
    // The end of the track, and a track of a single point, have no next point to blend with.
    if (first + 1 >= track.size()) return track.back();
    return track[first] + (track[first + 1] - track[first]) * (way - static_cast<float>(first));
}

float VirtualCamera::NearestOnTrack(const Vector3& point) const {
    float best = 0, shortest = 1e30f;
    for (std::size_t i = 0; i + 1 < track.size(); ++i) {
        const Vector3 line = track[i + 1] - track[i];
        const float length = glm::dot(line, line);
        // Two equal points make a stretch without length, which would divide by zero.
        const float t = length > 0 ? std::clamp(glm::dot(point - track[i], line) / length, 0.0f, 1.0f) : 0;
        const Vector3 away = track[i] + line * t - point;
        if (glm::dot(away, away) >= shortest) continue;
        shortest = glm::dot(away, away);
        // The same scale that OnTrack reads: stretch 1 of three at t 0.5 gives 1.5 / 3 = 0.5.
        best = (static_cast<float>(i) + t) / static_cast<float>(track.size() - 1);
    }
    return best;
}

}
