#pragma once
#include "Engine/Physics2D/Body2D.h"

class b2Joint;

namespace Engine {

/// Ties the body on its object to another one, or to a point of the world. Anchors are points of either's own
/// space.
class Joint2D : public Component {
public:
    static void Describe(TypeBuilder<Joint2D>& type);

    Ref<Body2D> connected;
    Vector2 anchor{0, 0};
    Vector2 connectedAnchor{0, 0};    ///< a point of the world without a connected body
    bool autoConnectedAnchor = false; ///< the point where the anchor is when they are joined
    bool bodiesCollide = false;

    /// Takes changed settings over. While one of the bodies is inactive, it waits for it.
    void Rebuild();

    void Enabled() override;
    void Disabled() override;

protected:
    struct Ends {
        b2Body* a; ///< the connected one
        b2Body* b;
        Vector2 pointA; ///< in the solver's lengths, in each body's own space
        Vector2 pointB;
    };
    virtual b2Joint* Make(b2World& world, const Ends& ends) const = 0;

private:
    friend class World2D;
    std::shared_ptr<World2D> m_World;
    b2Joint* m_Joint = nullptr;
};

/// A rope or a bar: keeps two points at a distance, or within it.
class DistanceJoint2D : public Joint2D {
public:
    static void Describe(TypeBuilder<DistanceJoint2D>& type);
    float distance = 1;
    bool autoDistance = false; ///< as far as they are apart when they are joined
    bool maxOnly = false;      ///< slack like a rope
    float frequency = 0;       ///< above 0 it gives like a spring, with so many swings a second
    float damping = 0.5f;      ///< 1 stops the spring without a swing

protected:
    b2Joint* Make(b2World& world, const Ends& ends) const override;
};

/// A pin around which both turn, perhaps within limits, perhaps driven.
class HingeJoint2D : public Joint2D {
public:
    static void Describe(TypeBuilder<HingeJoint2D>& type);
    bool hasLimits = false;
    float lowest = 0; ///< degrees
    float highest = 0;
    bool hasMotor = false;
    float motorSpeed = 0; ///< degrees a second
    float motorTorque = 100;

protected:
    b2Joint* Make(b2World& world, const Ends& ends) const override;
};

/// A wheel under a car: turns freely and springs along an axis.
class WheelJoint2D : public Joint2D {
public:
    static void Describe(TypeBuilder<WheelJoint2D>& type);
    float angle = 90; ///< of the axis on the connected body, in degrees
    float frequency = 4;
    float damping = 0.7f;
    bool hasMotor = false;
    float motorSpeed = 0;
    float motorTorque = 100;

protected:
    b2Joint* Make(b2World& world, const Ends& ends) const override;
};

void RegisterPhysics2DTypes();

}
