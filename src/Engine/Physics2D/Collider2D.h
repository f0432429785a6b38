#pragma once
#include "Engine/Core/Signal.h"
#include "Engine/Physics2D/World2D.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Object.h"
#include <memory>

class b2Shape;

namespace Engine {

class Body2D;

/// The shape of a body: of the one on its object or on the nearest parent. Without any it stands still in the
/// world.
class Collider2D : public Component {
public:
    static void Describe(TypeBuilder<Collider2D>& type);

    Body2D* GetBody() const { return m_Owner.Get(); }
    bool IsTrigger() const { return m_IsTrigger; }
    void SetTrigger(bool isTrigger);
    void SetOffset(const Vector2& offset);
    const Vector2& Offset() const { return m_Offset; }
    float Friction() const { return m_Friction; }
    float Bounce() const { return m_Bounce; }
    void SetSurface(float friction, float bounce);

    /// Raised after the step in which they met or parted; either of them may be a trigger.
    Signal<Collider2D&, Collider2D&> entered; ///< this one, the other
    Signal<Collider2D&, Collider2D&> left;

    void Enabled() override;
    void Disabled() override;

protected:
    /// Its shape around a point, with the object's scale, in the solver's lengths.
    virtual std::unique_ptr<b2Shape> MakeShape(
        const Vector2& center, float angle, const Vector2& scale) const = 0;
    void Rebuild();

private:
    friend class Body2D;
    friend class World2D;

    bool m_IsTrigger = false;
    Vector2 m_Offset{0, 0};
    float m_Friction = 0.4f;
    float m_Bounce = 0;

    std::shared_ptr<World2D> m_World;
    Ref<Body2D> m_Owner;
    b2Body* m_OwnBody = nullptr; ///< without a Body2D
    b2Fixture* m_Fixture = nullptr;
};

class BoxCollider2D : public Collider2D {
public:
    static void Describe(TypeBuilder<BoxCollider2D>& type);
    const Vector2& Size() const { return m_Size; }
    void SetSize(const Vector2& size);

protected:
    std::unique_ptr<b2Shape> MakeShape(
        const Vector2& center, float angle, const Vector2& scale) const override;

private:
    Vector2 m_Size{1, 1};
};

class CircleCollider2D : public Collider2D {
public:
    static void Describe(TypeBuilder<CircleCollider2D>& type);
    float Radius() const { return m_Radius; }
    void SetRadius(float radius);

protected:
    std::unique_ptr<b2Shape> MakeShape(
        const Vector2& center, float angle, const Vector2& scale) const override;

private:
    float m_Radius = 0.5f;
};

}
