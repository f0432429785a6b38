/*
 * Makes Box2D joints from joint components. Rebuild drops the old joint, finds the two bodies,
 * turns the anchors into the solver's lengths and hands them to Make, where each kind fills in its
 * own settings before Create adds the common ones. If a body is missing, the joint goes on the
 * world's waiting list, and World2D::Step tries again. The settings are plain fields, so a change
 * to them takes effect at the next Rebuild.
 */
#include "Engine/Physics2D/Joint2D.h"
#include "Engine/Core/Types.h"
#include "Engine/Physics2D/BoxCollider.h"
#include "Engine/Physics2D/Collider2D.h"
#include "Engine/Physics2D/World2DState.h"
#include <cmath>

namespace Engine {

void Joint2D::Describe(TypeBuilder<Joint2D>& type) {
    type.Base<Component>().Field("connected", &Joint2D::connected).Field("anchor", &Joint2D::anchor);
    type.Field("connectedAnchor", &Joint2D::connectedAnchor)
        .Field("autoConnectedAnchor", &Joint2D::autoConnectedAnchor);
    type.Field("bodiesCollide", &Joint2D::bodiesCollide);
}
void DistanceJoint2D::Describe(TypeBuilder<DistanceJoint2D>& type) {
    type.Base<Joint2D>()
        .Field("distance", &DistanceJoint2D::distance)
        .Field("autoDistance", &DistanceJoint2D::autoDistance)
        .Field("maxOnly", &DistanceJoint2D::maxOnly);
    type.Field("frequency", &DistanceJoint2D::frequency).Field("damping", &DistanceJoint2D::damping);
}
void HingeJoint2D::Describe(TypeBuilder<HingeJoint2D>& type) {
    type.Base<Joint2D>()
        .Field("hasLimits", &HingeJoint2D::hasLimits)
        .Field("lowest", &HingeJoint2D::lowest)
        .Field("highest", &HingeJoint2D::highest);
    type.Field("hasMotor", &HingeJoint2D::hasMotor)
        .Field("motorSpeed", &HingeJoint2D::motorSpeed)
        .Field("motorTorque", &HingeJoint2D::motorTorque);
}
void WheelJoint2D::Describe(TypeBuilder<WheelJoint2D>& type) {
    type.Base<Joint2D>()
        .Field("angle", &WheelJoint2D::angle)
        .Field("frequency", &WheelJoint2D::frequency)
        .Field("damping", &WheelJoint2D::damping);
    type.Field("hasMotor", &WheelJoint2D::hasMotor)
        .Field("motorSpeed", &WheelJoint2D::motorSpeed)
        .Field("motorTorque", &WheelJoint2D::motorTorque);
}

void Joint2D::Enabled() {
    Rebuild();
}

void Joint2D::Disabled() {
    // When a body is destroyed, the solver frees its joints and SayGoodbye clears m_Joint, so a
    // joint is not destroyed twice.
    if (m_Joint) m_World->m_State->world.DestroyJoint(std::exchange(m_Joint, nullptr));
    m_World.reset();
}

void Joint2D::Rebuild() {
    Disabled();
    // Rebuild may be called on an inactive joint, too; that one ends up without a world and
    // without a place on the waiting list.
    if (!IsActiveAndEnabled()) return;
    m_World = World2D::Of(*GetObject().GetScene());
    Body2D* body = GetInParents<Body2D>();
    if (!body || !body->m_Body || (connected && !connected->m_Body)) {
        m_World->m_State->waiting.emplace_back(this);
        return;
    }
    // Must come before the points and angles are measured below and in Make, which ask the
    // solver's bodies and not the objects.
    body->ReadPlacement();
    if (connected) connected->ReadPlacement();
    b2World& world = m_World->m_State->world;
    // Bodies in the solver have no scale, so the object's goes into the point: (0.5, 0) at scale
    // (2, 1) becomes (10, 0).
    const auto local = [](const Body2D& owner, const Vector2& point) {
        const Vector3 scale = owner.GetObject().WorldScale();
        return Vector2(point.x * scale.x, point.y * scale.y) * Physics2DScale;
    };
    Ends ends{connected ? connected->m_Body : nullptr, body->m_Body, {0, 0}, local(*body, anchor)};
    if (ends.a) {
        ends.pointA = local(*connected, connectedAnchor);
    } else {
        static const b2BodyDef still;
        b2Body*& ground = m_World->m_State->ground;
        // One body serves the whole world, made when first needed. By default it is static, at the
        // origin and not turned, so its local points are world points and the anchor below needs
        // no more than the change of units.
        if (!ground) ground = world.CreateBody(&still);
        ends.a = ground;
        ends.pointA = connectedAnchor * Physics2DScale;
    }
    if (autoConnectedAnchor) {
        // From the one body's space through the world into the other's. Both anchors then
        // coincide, and the new joint doesn't pull the bodies together.
        const b2Vec2 point = ends.a->GetLocalPoint(ends.b->GetWorldPoint({ends.pointB.x, ends.pointB.y}));
        ends.pointA = {point.x, point.y};
    }
    m_Joint = Make(world, ends);
}

namespace {

// A template because the local anchors are members of each kind's settings, not of their common
// base.
template <class Settings>
b2Joint* Create(b2World& world, Settings& settings, const Joint2D& joint, b2Body* a, b2Body* b,
    const Vector2& pointA, const Vector2& pointB) {
    settings.bodyA = a;
    settings.bodyB = b;
    settings.localAnchorA = {pointA.x, pointA.y};
    settings.localAnchorB = {pointB.x, pointB.y};
    settings.collideConnected = joint.bodiesCollide;
    // The address is that of the Joint2D, the type SayGoodbye casts it back to.
    settings.userData.pointer = reinterpret_cast<std::uintptr_t>(&joint);
    return world.CreateJoint(&settings);
}

}

b2Joint* DistanceJoint2D::Make(b2World& world, const Ends& ends) const {
    b2DistanceJointDef settings;
    const auto place = [](const b2Body& body, const Vector2& point) {
        return body.GetWorldPoint({point.x, point.y});
    };
    // Measured between solver points, so it is already in the solver's lengths, unlike the
    // distance field: 1.5 there becomes 15.
    const float apart = b2Distance(place(*ends.a, ends.pointA), place(*ends.b, ends.pointB));
    settings.length = settings.maxLength = autoDistance ? apart : distance * Physics2DScale;
    settings.minLength = maxOnly ? 0 : settings.length;
    // For a spring, length is where it rests, and the limits are moved far apart so that they
    // don't stop the swing. maxOnly makes no difference then.
    if (frequency > 0) {
        settings.minLength = 0;
        settings.maxLength = 1e5f;
        // The stiffness follows from the masses the bodies have now. After a change of mass, it
        // takes a Rebuild to keep the same frequency.
        b2LinearStiffness(settings.stiffness, settings.damping, frequency, damping, ends.a, ends.b);
    }
    return Create(world, settings, *this, ends.a, ends.b, ends.pointA, ends.pointB);
}

b2Joint* HingeJoint2D::Make(b2World& world, const Ends& ends) const {
    b2RevoluteJointDef settings;
    // The angle at which they are joined counts as 0 for the limits. With a at 10 and b at 40
    // degrees, limits of -45 and 45 let b turn from -5 to 85 while a stands still.
    settings.referenceAngle = ends.b->GetAngle() - ends.a->GetAngle();
    settings.enableLimit = hasLimits;
    settings.lowerAngle = lowest * ToRadians;
    settings.upperAngle = highest * ToRadians;
    settings.enableMotor = hasMotor;
    settings.motorSpeed = motorSpeed * ToRadians;
    // A torque is a force times a length, and both are ten times as large inside: 100 becomes
    // 10000. Angles have no such factor.
    settings.maxMotorTorque = motorTorque * Physics2DScale * Physics2DScale;
    return Create(world, settings, *this, ends.a, ends.b, ends.pointA, ends.pointB);
}

b2Joint* WheelJoint2D::Make(b2World& world, const Ends& ends) const {
    b2WheelJointDef settings;
    // In the space of body a, so the axis turns with the car. 90 degrees gives (0, 1).
    settings.localAxisA = {std::cos(angle * ToRadians), std::sin(angle * ToRadians)};
    b2LinearStiffness(settings.stiffness, settings.damping, frequency, damping, ends.a, ends.b);
    settings.enableMotor = hasMotor;
    settings.motorSpeed = motorSpeed * ToRadians;
    settings.maxMotorTorque = motorTorque * Physics2DScale * Physics2DScale;
    return Create(world, settings, *this, ends.a, ends.b, ends.pointA, ends.pointB);
}

// Collider2D and Joint2D are abstract and stay off the list; their fields come in through Base.
void RegisterPhysics2DTypes() {
    Types::Register<Body2D, BoxCollider2D, CircleCollider2D, DistanceJoint2D, HingeJoint2D, WheelJoint2D,
        BoxCollider>();
}

}
