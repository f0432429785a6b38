#pragma once
#include "Engine/Core/Math.h"
#include <memory>

class b2Body;
class b2Fixture;
class b2World;

namespace Engine {

class Collider2D;
class Scene;

/// A flat world of bodies that push, hang and roll; each scene has one of its own. x and y are those of the
/// scene's objects.
class World2D {
public:
    explicit World2D(const Scene& scene);
    ~World2D();
    World2D(const World2D&) = delete;

    /// Made when it is first asked for.
    static const std::shared_ptr<World2D>& Of(Scene& scene);

    /// Whether it moves on by itself with the frame's fixed steps; otherwise the program calls Step.
    bool stepsItself = true;
    Vector2 gravity{0, -9.81f};

    /// Takes over what the program moved, moves everything on, and then tells what met.
    void Step(float seconds);

    /// From now on these two pass through each other, or no longer do.
    void IgnoreCollision(const Collider2D& a, const Collider2D& b, bool ignore = true);

private:
    friend class Body2D;
    friend class Collider2D;
    friend class Joint2D;

    struct State;
    std::unique_ptr<State> m_State;
};

/// The solver likes lengths from 0.1 to 10; hanging panels are a tenth of that. So lengths, speeds and forces
/// are ten times as large inside.
inline constexpr float Physics2DScale = 10;

}
