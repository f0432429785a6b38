#pragma once
#include "Engine/Physics2D/Collider2D.h"
#include <box2d/box2d.h>
#include <vector>

namespace Engine {

class Body2D;
class Joint2D;

inline b2Vec2 ToSolver(const Vector2& value) {
    return {value.x * Physics2DScale, value.y * Physics2DScale};
}
inline Vector2 FromSolver(const b2Vec2& value) {
    return {value.x / Physics2DScale, value.y / Physics2DScale};
}
/// How far an object is turned on the screen, in radians.
float AngleOf(const Object& object);

/// The solver, and what it says while it runs. Nobody may change the world meanwhile, so meetings wait until
/// the step is over.
struct World2D::State final : b2ContactListener, b2ContactFilter, b2DestructionListener {
    State();

    void BeginContact(b2Contact* contact) override { Note(*contact, true); }
    void EndContact(b2Contact* contact) override { Note(*contact, false); }
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void SayGoodbye(b2Joint* joint) override;
    void SayGoodbye(b2Fixture* fixture) override;

    void Note(b2Contact& contact, bool entered);
    void TellMeetings();

    struct Meeting {
        Ref<Collider2D> a, b;
        bool entered;
    };

    b2World world{b2Vec2(0, 0)};
    b2Body* ground = nullptr; ///< holds joints that are tied to a point of the world
    std::vector<Body2D*> bodies;
    std::vector<Meeting> meetings;
    std::vector<Ref<Joint2D>> waiting; ///< for a body
    std::vector<std::pair<Ref<const Collider2D>, Ref<const Collider2D>>> ignored;
};

}
