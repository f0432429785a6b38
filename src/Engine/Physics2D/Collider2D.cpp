/*
 * Gives collider components their fixtures in the Box2D world. Rebuild is the centre: it takes the
 * old fixture away, picks the body to hang the new one on, and has MakeShape of the derived class
 * build the shape in that body's space. Enabled and most setters end there, while Disabled undoes
 * it. A set m_World marks a collider that is enabled, so setters called before that just store
 * their values.
 */
#include "Engine/Physics2D/Collider2D.h"
#include "Engine/Core/Types.h"
#include "Engine/Physics2D/Body2D.h"
#include "Engine/Physics2D/World2DState.h"
#include <algorithm>
#include <cmath>

namespace Engine {

void Collider2D::Describe(TypeBuilder<Collider2D>& type) {
    type.Base<Component>().Field("trigger", &Collider2D::m_IsTrigger).Field("offset", &Collider2D::m_Offset);
    type.Field("friction", &Collider2D::m_Friction).Field("bounce", &Collider2D::m_Bounce);
}
void BoxCollider2D::Describe(TypeBuilder<BoxCollider2D>& type) {
    type.Base<Collider2D>().Field("size", &BoxCollider2D::m_Size);
}
void CircleCollider2D::Describe(TypeBuilder<CircleCollider2D>& type) {
    type.Base<Collider2D>().Field("radius", &CircleCollider2D::m_Radius);
}

void Collider2D::Enabled() {
    m_World = World2D::Of(*GetObject().GetScene());
    Rebuild();
}

void Collider2D::Disabled() {
    if (!m_World) return;
    if (m_OwnBody) {
        // The solver destroys the fixture along with its body, so it must not be destroyed a
        // second time.
        m_World->m_State->world.DestroyBody(std::exchange(m_OwnBody, nullptr));
    } else if (m_Fixture) {
        m_Fixture->GetBody()->DestroyFixture(m_Fixture);
        // The mass comes after the fixture is gone, so that it no longer counts.
        if (m_Owner && m_Owner->m_Body) m_Owner->UpdateMass();
    }
    m_Fixture = nullptr;
    m_Owner = nullptr;
    m_World.reset();
}

void Collider2D::Rebuild() {
    if (!m_World) return;
    // Disabled resets m_World, so a copy is kept to put back.
    const std::shared_ptr<World2D> world = m_World;
    Disabled();
    m_World = world;

    Body2D* owner = GetInParents<Body2D>();
    const Object& object = GetObject();
    // A Body2D without a solver body counts as none; the collider then gets a body of its own,
    // static by Box2D's default.
    b2Body* body = owner ? owner->m_Body : nullptr;
    if (body) {
        m_Owner = owner;
    } else {
        b2BodyDef settings;
        settings.position = ToSolver(Vector2(object.Position()));
        settings.angle = AngleOf(object);
        body = m_OwnBody = m_World->m_State->world.CreateBody(&settings);
    }
    const Object& frame = m_Owner ? m_Owner->GetObject() : object;
    const float angle = AngleOf(frame);
    const Vector2 away = Vector2(object.ToWorldPoint({m_Offset, 0}) - frame.Position());
    // Turns the world offset back by the body's angle, since fixtures are placed in the body's
    // space. With the body at 90 degrees, an offset of (0, 2) becomes (2, 0).
    const Vector2 center(std::cos(angle) * away.x + std::sin(angle) * away.y,
        std::cos(angle) * away.y - std::sin(angle) * away.x);
    const auto shape = MakeShape(center, AngleOf(object) - angle, Vector2(object.WorldScale()));

    b2FixtureDef settings;
    settings.shape = shape.get();
    settings.density = 1;
    settings.friction = m_Friction;
    settings.restitution = m_Bounce;
    settings.isSensor = m_IsTrigger;
    // ColliderOf reads this pointer back when the solver reports a contact or a lost fixture.
    settings.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
    // Box2D copies the shape, so ours may end with this method.
    m_Fixture = body->CreateFixture(&settings);
    if (m_Owner) m_Owner->UpdateMass();
}

void Collider2D::SetTrigger(bool isTrigger) {
    m_IsTrigger = isTrigger;
    // The solver can switch this on a living fixture; no rebuild is needed.
    if (m_Fixture) m_Fixture->SetSensor(isTrigger);
}
void Collider2D::SetOffset(const Vector2& offset) {
    m_Offset = offset;
    Rebuild();
}
void Collider2D::SetSurface(float friction, float bounce) {
    m_Friction = friction;
    m_Bounce = bounce;
    Rebuild();
}

void BoxCollider2D::SetSize(const Vector2& size) {
    m_Size = size;
    Rebuild();
}

std::unique_ptr<b2Shape> BoxCollider2D::MakeShape(
    const Vector2& center, float angle, const Vector2& scale) const {
    auto shape = std::make_unique<b2PolygonShape>();
    // A mirrored object has a negative scale, hence the absolute value. The lower bound keeps a
    // size of 0 from making a polygon without area. A size of 1 gives 5.
    const auto half = [](float size) { return std::max(std::abs(size) / 2 * Physics2DScale, b2_linearSlop); };
    shape->SetAsBox(half(m_Size.x * scale.x), half(m_Size.y * scale.y), ToSolver(center), angle);
    return shape;
}

void CircleCollider2D::SetRadius(float radius) {
    m_Radius = radius;
    Rebuild();
}

std::unique_ptr<b2Shape> CircleCollider2D::MakeShape(
    const Vector2& center, float, const Vector2& scale) const {
    auto shape = std::make_unique<b2CircleShape>();
    // A circle can't become an ellipse, so the larger scale wins: radius 0.5 at scale (2, 1) gives
    // 10.
    shape->m_radius =
        std::max(m_Radius * std::max(std::abs(scale.x), std::abs(scale.y)) * Physics2DScale, b2_linearSlop);
    shape->m_p = ToSolver(center);
    return shape;
}

}
