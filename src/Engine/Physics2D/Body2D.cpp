#include "Engine/Physics2D/Body2D.h"
#include "Engine/Core/Types.h"
#include "Engine/Physics2D/World2DState.h"
#include <algorithm>

namespace Engine {

void Body2D::Describe(TypeBuilder<Body2D>& type) {
    type.Base<Component>()
        .Field("kind", &Body2D::m_Kind)
        .Field("simulated", &Body2D::m_IsSimulated)
        .Field("mass", &Body2D::m_Mass);
    type.Field("linearDamping", &Body2D::m_LinearDamping).Field("angularDamping", &Body2D::m_AngularDamping);
    type.Field("gravityScale", &Body2D::m_GravityScale).Field("fixedRotation", &Body2D::m_FixedRotation);
}

void Body2D::Enabled() {
    m_World = World2D::Of(*GetObject().GetScene());
    b2BodyDef settings;
    settings.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
    m_Body = m_World->m_State->world.CreateBody(&settings);
    m_World->m_State->bodies.push_back(this);
    m_Placement = GetObject().PlacementVersion() + 1; // anything else than what it is
    ReadPlacement();
    // Shapes that woke before their body stand in the world by themselves until now.
    for (Collider2D* collider : GetObject().GetAllInChildren<Collider2D>()) {
        if (collider->IsActiveAndEnabled()) collider->Rebuild();
    }
    Refresh();
}

void Body2D::Disabled() {
    if (!m_Body) return;
    std::erase(m_World->m_State->bodies, this);
    m_World->m_State->world.DestroyBody(std::exchange(m_Body, nullptr));
    m_World.reset();
}

void Body2D::Refresh() {
    if (!m_Body) return;
    m_Body->SetType(m_Kind == Kind::Dynamic ? b2_dynamicBody
            : m_Kind == Kind::Kinematic     ? b2_kinematicBody
                                            : b2_staticBody);
    m_Body->SetLinearDamping(m_LinearDamping);
    m_Body->SetAngularDamping(m_AngularDamping);
    m_Body->SetGravityScale(m_GravityScale);
    m_Body->SetFixedRotation(m_FixedRotation);
    m_Body->SetEnabled(m_IsSimulated);
    UpdateMass();
    m_Body->SetAwake(true);
}

// The shapes say how the mass is spread, the setting how much it is.
void Body2D::UpdateMass() {
    m_Body->ResetMassData();
    b2MassData data;
    m_Body->GetMassData(&data);
    const float factor = data.mass > 0 ? m_Mass / data.mass : 1;
    data.I = data.I > 0 ? data.I * factor : m_Mass;
    data.mass = m_Mass;
    m_Body->SetMassData(&data);
}

void Body2D::SetKind(Kind kind) {
    m_Kind = kind;
    Refresh();
}
void Body2D::SetSimulated(bool simulated) {
    m_IsSimulated = simulated;
    Refresh();
}
void Body2D::SetMass(float mass) {
    m_Mass = mass;
    Refresh();
}
void Body2D::SetDamping(float linear, float angular) {
    m_LinearDamping = linear;
    m_AngularDamping = angular;
    Refresh();
}
void Body2D::SetGravityScale(float scale) {
    m_GravityScale = scale;
    Refresh();
}
void Body2D::SetFixedRotation(bool isFixed) {
    m_FixedRotation = isFixed;
    Refresh();
}

Vector2 Body2D::Velocity() const {
    return m_Body ? FromSolver(m_Body->GetLinearVelocity()) : Vector2(0, 0);
}
void Body2D::SetVelocity(const Vector2& velocity) {
    if (m_Body) m_Body->SetLinearVelocity(ToSolver(velocity));
}
float Body2D::AngularVelocity() const {
    return m_Body ? m_Body->GetAngularVelocity() * ToDegrees : 0;
}
void Body2D::SetAngularVelocity(float degrees) {
    if (m_Body) m_Body->SetAngularVelocity(degrees * ToRadians);
}

void Body2D::AddForce(const Vector2& force) {
    if (m_Body) m_Body->ApplyForceToCenter(ToSolver(force), true);
}
void Body2D::AddForceAt(const Vector2& force, const Vector2& point) {
    if (m_Body) m_Body->ApplyForce(ToSolver(force), ToSolver(point), true);
}
void Body2D::AddTorque(float torque) {
    if (m_Body) m_Body->ApplyTorque(torque * Physics2DScale * Physics2DScale, true);
}
void Body2D::AddImpulse(const Vector2& impulse) {
    if (m_Body) m_Body->ApplyLinearImpulseToCenter(ToSolver(impulse), true);
}
bool Body2D::IsResting() const {
    return !m_Body || !m_Body->IsEnabled() || !m_Body->IsAwake();
}

void Body2D::ReadPlacement() {
    if (GetObject().PlacementVersion() == m_Placement) return;
    m_Body->SetTransform(ToSolver(Vector2(GetObject().Position())), AngleOf(GetObject()));
    m_Body->SetAwake(true);
    m_Placement = GetObject().PlacementVersion();
}

void Body2D::WritePlacement() {
    const bool stands = m_Kind != Kind::Dynamic && m_Body->GetLinearVelocity() == b2Vec2_zero &&
        m_Body->GetAngularVelocity() == 0;
    if (stands || !m_Body->IsAwake() || !m_Body->IsEnabled()) return;
    Object& object = GetObject();
    const Vector2 position = FromSolver(m_Body->GetPosition());
    object.SetPosition({position, object.Position().z});
    object.SetRotation(FromEuler({0, 0, m_Body->GetAngle() * ToDegrees}));
    m_Placement = object.PlacementVersion();
}

}
