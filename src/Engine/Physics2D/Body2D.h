#pragma once
#include "Engine/Physics2D/World2D.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Object.h"
#include <memory>

namespace Engine {

/// Makes its object a body of the scene's flat world. Its shape comes from the colliders on the object and
/// below it. Everything can be changed at any time.
class Body2D : public Component {
public:
    enum class Kind {
        Dynamic,   ///< falls and is pushed
        Kinematic, ///< goes where the program or its parent moves it, and pushes others
        Static     ///< stays
    };

    static void Describe(TypeBuilder<Body2D>& type);

    Kind GetKind() const { return m_Kind; }
    void SetKind(Kind kind);
    /// Off, it takes no part in the world but keeps its settings.
    bool IsSimulated() const { return m_IsSimulated; }
    void SetSimulated(bool simulated);

    float GetMass() const { return m_Mass; }
    void SetMass(float mass);
    float LinearDamping() const { return m_LinearDamping; } ///< parts of the speed lost in a second
    float AngularDamping() const { return m_AngularDamping; }
    void SetDamping(float linear, float angular);
    float GravityScale() const { return m_GravityScale; }
    void SetGravityScale(float scale);
    bool IsRotationFixed() const { return m_FixedRotation; }
    void SetFixedRotation(bool isFixed);

    Vector2 Velocity() const;
    void SetVelocity(const Vector2& velocity);
    float AngularVelocity() const; ///< degrees a second
    void SetAngularVelocity(float degrees);

    /// Pushes during the next step: in the world's directions, at the centre of mass or at a point of the
    /// world.
    void AddForce(const Vector2& force);
    void AddForceAt(const Vector2& force, const Vector2& point);
    void AddTorque(float torque);
    /// At once.
    void AddImpulse(const Vector2& impulse);
    bool IsResting() const;

    void Enabled() override;
    void Disabled() override;

private:
    friend class Collider2D;
    friend class Joint2D;
    friend class World2D;

    void Refresh(); ///< takes every setting over
    void UpdateMass();
    void ReadPlacement();  ///< from the object, where the program moved it
    void WritePlacement(); ///< to the object

    Kind m_Kind = Kind::Dynamic;
    bool m_IsSimulated = true;
    float m_Mass = 1;
    float m_LinearDamping = 0;
    float m_AngularDamping = 0.05f;
    float m_GravityScale = 1;
    bool m_FixedRotation = false;

    std::shared_ptr<World2D> m_World;
    b2Body* m_Body = nullptr;
    std::uint32_t m_Placement = 0; ///< of the object when it was last read or written
};

}
