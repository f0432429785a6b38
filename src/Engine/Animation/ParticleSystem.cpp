/*
 * Makes, moves and draws small pictures for the enabled systems. The first one enabled hooks
 * AdvanceAll into the animation stage and DrawAll into the world's drawing; both walk the roster
 * that Enabled joins and Disabled leaves. Advance ages and removes particles, then brings new ones
 * through Add, which also serves Emit. Positions are in the world or in the object's own space,
 * depending on inWorld, and DrawAll picks its directions and matrix to match.
 */
#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>
#include <cmath>

namespace Engine {

void ParticleSystem::Describe(TypeBuilder<ParticleSystem>& type) {
    using P = ParticleSystem;
    type.Base<Component>()
        .Field("playOnStart", &P::playOnStart)
        .Field("loop", &P::loop)
        .Field("duration", &P::duration);
    type.Field("rate", &P::rate)
        .Field("burst", &P::burst)
        .Field("most", &P::most)
        .Field("lifetime", &P::lifetime)
        .Field("speed", &P::speed);
    type.Field("size", &P::size)
        .Field("spin", &P::spin)
        .Field("gravity", &P::gravity)
        .Field("drag", &P::drag)
        .Field("shape", &P::shape);
    type.Field("shapeSize", &P::shapeSize)
        .Field("angle", &P::angle)
        .Field("colors", &P::colors)
        .Field("fade", &P::fade)
        .Field("grow", &P::grow);
    type.Field("tint", &P::tint)
        .Field("haste", &P::haste)
        .Field("pace", &P::pace)
        .Field("flutter", &P::flutter)
        .Field("additive", &P::additive);
    type.Field("inWorld", &P::inWorld).Field("drawsItself", &P::drawsItself).Field("sprite", &P::sprite);
    type.Operation("Play", &P::Play).Operation("Stop", &P::Stop).Operation("Emit", &P::Emit);
}

void ParticleSystem::Enabled() {
    static const bool isAdded = [] {
        Frame::Add(FrameStage::Animation, "particles", AdvanceAll);
        Drawing::AddToWorld("particles", DrawAll);
        return true;
    }();
    static_cast<void>(isAdded);
    static std::uint32_t seeds = 0;
    // Each system gets its own seed the first time it is enabled. The | 1 keeps the state from
    // being 0, where the shifts in Random would stay for ever.
    if (m_Random == 0) m_Random = ++seeds * 2654435761u | 1;
    Roster<ParticleSystem>::Join(*this);
    // Only a note: Advance starts it at its next step, and a Play or Stop before that takes the
    // note back.
    m_JustEnabled = true;
}

void ParticleSystem::Disabled() {
    Roster<ParticleSystem>::Leave(*this);
    Stop();
    Clear();
}

// Begins the time anew but leaves what already flies. Clearing the note of Enabled keeps Advance
// from starting it, and its burst, a second time.
void ParticleSystem::Play() {
    if (!IsActiveAndEnabled()) return;
    m_IsPlaying = true;
    m_JustEnabled = false;
    m_Time = m_Due = 0;
    Emit(burst);
}

void ParticleSystem::Stop() {
    m_IsPlaying = m_JustEnabled = false;
}
void ParticleSystem::Clear() {
    m_Particles.clear();
}

// Works without Play as well. The first one that finds no room ends the loop, since the others
// would fare the same.
void ParticleSystem::Emit(int count) {
    for (int i = 0; i < count; ++i) {
        if (!Add()) return;
    }
}

// A xorshift step. The upper 24 bits fit a float exactly, so the result runs from 0 up to and
// including 1.
float ParticleSystem::Random() {
    m_Random ^= m_Random << 13;
    m_Random ^= m_Random >> 17;
    m_Random ^= m_Random << 5;
    return static_cast<float>(m_Random >> 8) / 16777215.0f;
}

bool ParticleSystem::Add() {
    const bool hasRoom = m_Particles.size() < static_cast<std::size_t>(std::max(most, 0));
    if (!hasRoom || !IsActiveAndEnabled()) return false; // asleep, they would never end
    const auto side = [this] { return 2 * Random() - 1; };
    Vector3 anywhere(side(), side(), side());
    // Points of the cube that lie outside the ball are pulled onto its surface.
    if (glm::dot(anywhere, anywhere) > 1) anywhere = Normalized(anywhere);

    Vector3 place(0, 0, 0), direction(0, 1, 0);
    switch (shape) {
    case Shape::Point:
        break;
    case Shape::Sphere:
        place = anywhere * shapeSize.x;
        direction = Normalized(anywhere);
        break;
    case Shape::Cone: {
        // The root keeps directions from crowding around the middle: a random 0.25 already gives
        // half the angle.
        const float tilt = angle * ToRadians * std::sqrt(Random()), about = 2 * Pi * Random();
        direction = {std::sin(tilt) * std::cos(about), std::cos(tilt), std::sin(tilt) * std::sin(about)};
        // Those that lean more start further out, up to sin(angle) * shapeSize.x from the middle.
        place = Vector3(direction.x, 0, direction.z) * shapeSize.x;
        break;
    }
    case Shape::Box:
        place = Vector3(side(), side(), side()) * shapeSize;
    }

    Particle particle;
    const Object& object = GetObject();
    particle.position = inWorld ? object.ToWorldPoint(place) : place;
    particle.velocity = (inWorld ? object.ToWorldDirection(direction) : direction) * Between(speed);
    // Move and AddTo divide by the life, so it must stay above 0.
    particle.life = std::max(Between(lifetime), 0.01f);
    particle.size = Between(size);
    particle.spin = Between(spin);
    particle.turn = spin == Vector2(0, 0) ? 0 : 360 * Random();
    // Random can be exactly 1, which would lead one past the last colour; hence the min.
    if (!colors.empty())
        particle.color = colors[std::min(
            static_cast<std::size_t>(Random() * static_cast<float>(colors.size())), colors.size() - 1)];
    m_Particles.push_back(particle);
    return true;
}

void ParticleSystem::AdvanceAll(float dt) {
    for (ParticleSystem* system : Roster<ParticleSystem>::All())
        system->Advance(dt);
}

void ParticleSystem::Move(Particle& particle, float dt) const {
    particle.age += dt;
    // The factor stops at 0: with drag 5 and a step of 0.5 it would be -1.5 and throw the particle
    // backwards.
    particle.velocity = (particle.velocity + gravity * dt) * std::max(0.0f, 1 - drag * dt);
    // haste and pace stretch only the way of this step; the velocity kept for the next one knows
    // nothing of them.
    const float hurry = haste.IsEmpty() ? pace : pace * haste.ValueAt(particle.age / particle.life);
    particle.position += particle.velocity * (hurry * dt);
    particle.turn += particle.spin * dt;
}

void ParticleSystem::Advance(float dt) {
    if (m_JustEnabled && playOnStart) Play();
    m_JustEnabled = false;
    // What flies moves and ends even when nothing new comes. This precedes the loop below, whose
    // new ones get only their own share of the step.
    for (Particle& particle : m_Particles)
        Move(particle, dt);
    std::erase_if(m_Particles, [](const Particle& particle) { return particle.age >= particle.life; });

    if (!m_IsPlaying) return;
    // Without loop only the part of the step before the end counts: at 0.9 of a duration of 1, a
    // step of 0.3 adds 0.1 * rate.
    m_Due += rate * (loop ? dt : std::clamp(duration - m_Time, 0.0f, dt));
    m_Time += dt;
    // Each has flown since its own moment: a long frame makes no clouds.
    for (; m_Due >= 1; --m_Due) {
        // With rate 10 and 2.5 due, the first has flown 0.15 and the second 0.05, and 0.5 waits
        // for the next step. One that finds no room is dropped and not made up for later. With
        // rate 0 nothing falls due, so the division isn't reached.
        if (Add()) Move(m_Particles.back(), (m_Due - 1) / rate);
    }
    if (!loop && m_Time >= duration) m_IsPlaying = false;
}

void ParticleSystem::AddTo(
    DrawList2D& list, const Vector3& right, const Vector3& up, const Matrix4& place) const {
    if (additive) list.SetBlend(BlendMode::Additive);
    for (const Particle& particle : m_Particles) {
        const float life = particle.age / particle.life;
        const float half = particle.size * (grow.IsEmpty() ? 1 : grow.ValueAt(life)) / 2;
        const float turn = particle.turn * ToRadians;
        // The picture's own axes: right and up turned together by the particle's angle. At 0 they
        // are right and up themselves.
        const Vector3 across = (right * std::cos(turn) + up * std::sin(turn)) * half;
        // Paper that turns over looks narrow for a moment.
        const float width = flutter ? std::cos(turn * 1.7f + particle.life * 9) : 1;
        const Vector3 along = (up * std::cos(turn) - right * std::sin(turn)) * (half * width);
        Color color = particle.color;
        if (!fade.IsEmpty()) color.a *= std::clamp(fade.ValueAt(life), 0.0f, 1.0f);
        if (!tint.IsEmpty()) {
            const Vector3 shade = tint.At(life);
            color = {color.r * shade.x, color.g * shade.y, color.b * shade.z, color.a};
        }
        // Only the center goes through place, so right and up must already be given in the list's
        // space.
        const Vector3 center = place * Vector4(particle.position, 1);
        const Vector3 corners[4] = {center - across - along, center - across + along, center + across + along,
            center + across - along};
        if (sprite) {
            list.AddQuad(corners, color, sprite->texture, sprite->Uv());
        } else {
            list.AddQuad(corners, color);
        }
    }
    // What is added to the list afterwards must not inherit the blending.
    if (additive) list.SetBlend(BlendMode::Normal);
}

void ParticleSystem::DrawAll(const Camera& camera, std::vector<DrawListItem>& lists) {
    const Object& eye = camera.GetObject();
    for (ParticleSystem* system : Roster<ParticleSystem>::All()) {
        if (!system->drawsItself || system->m_Particles.empty()) continue;
        const Object& object = system->GetObject();
        system->m_List.Clear();
        Vector3 right = eye.Right(), up = eye.Up();
        // The object's matrix carries this list into the world later, so the camera's directions
        // are first brought into the object's space.
        if (!system->inWorld) {
            right = object.ToLocalDirection(right);
            up = object.ToLocalDirection(up);
        }
        system->AddTo(system->m_List, right, up);
        DrawListItem item;
        // The item holds only a pointer, so the list is a member of the system and outlives this
        // call.
        item.list = &system->m_List;
        if (!system->inWorld) item.world = object.WorldMatrix();
        item.layer = static_cast<std::uint8_t>(object.Layer());
        lists.push_back(item);
    }
}

}
