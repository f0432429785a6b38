/*
 * Derives an object's world placement on demand from its local position, rotation and scale. Local
 * setters store a value and call Moved, which marks the kept matrix as stale; WorldMatrix rebuilds
 * it through the parents when somebody asks. The setters for world values convert into the
 * parent's space and end in the local ones.
 */
#include "Engine/Scene/Object.h"
#include <glm/gtc/quaternion.hpp>

namespace Engine {

namespace {

/// What an object without extent in some direction makes of it.
float Divide(float value, float by) {
    return by != 0 ? value / by : 0;
}
Vector3 Divide(const Vector3& value, const Vector3& by) {
    return {Divide(value.x, by.x), Divide(value.y, by.y), Divide(value.z, by.z)};
}

/// How long the axes of a placement are when its rotation is taken away.
Vector3 ScaleOf(const Matrix4& placement, const Quaternion& rotation) {
    const glm::mat3 scale = glm::mat3_cast(glm::conjugate(rotation)) * glm::mat3(placement);
    // Only the diagonal is read: skew from scaled parents is dropped, while a mirrored axis keeps
    // its minus.
    return {scale[0][0], scale[1][1], scale[2][2]};
}

}

// Whoever knows his placement in the world knows that of all above; so one that doesn't has none below that
// does.
void Object::Moved() {
    // Of several moves between two questions only the first gets past here, so the version rises
    // once for all of them.
    if (!m_WorldKnown) return;
    m_WorldKnown = false;
    ++m_PlacementVersion;
    for (Object* child : m_Children)
        child->Moved();
}

const Matrix4& Object::WorldMatrix() const {
    if (m_WorldKnown) return m_World;
    const glm::mat3 turned = glm::mat3_cast(m_LocalRotation);
    const Matrix4 local(Vector4(turned[0] * m_LocalScale.x, 0), Vector4(turned[1] * m_LocalScale.y, 0),
        Vector4(turned[2] * m_LocalScale.z, 0), Vector4(m_LocalPosition, 1));
    // The parent becomes known before this object does, which is the order that Moved relies on.
    m_World = m_Parent ? m_Parent->WorldMatrix() * local : local;
    m_WorldKnown = true;
    return m_World;
}

std::uint32_t Object::PlacementVersion() const {
    WorldMatrix(); // so that the next move counts again
    return m_PlacementVersion;
}

void Object::SetLocalPosition(const Vector3& position) {
    m_LocalPosition = position;
    Moved();
}

void Object::SetLocalRotation(const Quaternion& rotation) {
    m_LocalRotation = rotation;
    Moved();
}

void Object::SetLocalScale(const Vector3& scale) {
    m_LocalScale = scale;
    Moved();
}

Vector3 Object::Position() const {
    return WorldMatrix()[3];
}
Quaternion Object::Rotation() const {
    return m_Parent ? m_Parent->Rotation() * m_LocalRotation : m_LocalRotation;
}
Vector3 Object::WorldScale() const {
    return ScaleOf(WorldMatrix(), Rotation());
}

void Object::SetPosition(const Vector3& position) {
    SetLocalPosition(m_Parent ? m_Parent->ToLocalPoint(position) : position);
}
void Object::SetRotation(const Quaternion& rotation) {
    // The conjugate undoes a rotation only while quaternions have unit length.
    SetLocalRotation(m_Parent ? glm::conjugate(m_Parent->Rotation()) * rotation : rotation);
}

/// Finds the local placement that comes nearest to one in the world.
void Object::Place(const Matrix4& world, const Quaternion& rotation) {
    SetPosition(world[3]);
    SetRotation(rotation);
    // Written without Moved: SetRotation has just made the matrix stale, and nothing has asked for
    // it since.
    m_LocalScale = {1, 1, 1};
    const Vector3 wanted = ScaleOf(world, rotation);
    // With an own scale of 1 this is what the parents contribute: wanted 6 over unscaled 3 gives a
    // local 2.
    const Vector3 unscaled = WorldScale();
    SetLocalScale(Divide(wanted, unscaled));
}

Vector3 Object::Right() const {
    return Rotation() * Vector3(1, 0, 0);
}
Vector3 Object::Up() const {
    return Rotation() * Vector3(0, 1, 0);
}
Vector3 Object::Forward() const {
    return Rotation() * Vector3(0, 0, 1);
}

Vector3 Object::ToWorldPoint(const Vector3& local) const {
    return WorldMatrix() * Vector4(local, 1);
}

Vector3 Object::ToLocalPoint(const Vector3& world) const {
    // Goes from the root downwards, undoing position, rotation and scale at each level. Unrotated
    // at 10 with scale 2, world 14 becomes 2; a scale of 0 gives 0.
    const Vector3 above = m_Parent ? m_Parent->ToLocalPoint(world) : world;
    return Divide(glm::conjugate(m_LocalRotation) * (above - m_LocalPosition), m_LocalScale);
}

Vector3 Object::ToWorldDirection(const Vector3& local) const {
    return Rotation() * local;
}
Vector3 Object::ToLocalDirection(const Vector3& world) const {
    return glm::conjugate(Rotation()) * world;
}

void Object::LookAt(const Vector3& point, const Vector3& up) {
    const Vector3 direction = point - Position();
    if (Normalized(direction) != Vector3(0)) SetRotation(LookRotation(direction, up));
}

}
