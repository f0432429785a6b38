/*
 * Runs the Box2D world of a scene and carries its news back to the components. Step keeps a fixed
 * order: waiting joints get another try, the bodies take over their objects' placement, the solver
 * runs, the results are written back, and then the meetings are told. While the solver runs,
 * contacts are just noted in State. Handlers of entered and left are therefore free to change the
 * world.
 */
#include "Engine/Physics2D/World2D.h"
#include "Engine/Physics2D/Body2D.h"
#include "Engine/Physics2D/Joint2D.h"
#include "Engine/Physics2D/World2DState.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Scene.h"
#include <algorithm>
#include <cmath>

namespace Engine {

float AngleOf(const Object& object) {
    const Vector3 right = object.Right();
    return std::atan2(right.y, right.x);
}

World2D::State::State() {
    world.SetContactListener(this);
    world.SetContactFilter(this);
    world.SetDestructionListener(this);
}

namespace {

Collider2D* ColliderOf(b2Fixture* fixture) {
    return reinterpret_cast<Collider2D*>(fixture->GetUserData().pointer);
}

}

void World2D::State::Note(b2Contact& contact, bool entered) {
    meetings.push_back({ColliderOf(contact.GetFixtureA()), ColliderOf(contact.GetFixtureB()), entered});
}

// Takes the place of Box2D's own filter, so its categories and masks have no say here. The order
// of a pair doesn't matter.
bool World2D::State::ShouldCollide(b2Fixture* a, b2Fixture* b) {
    const Collider2D *first = ColliderOf(a), *second = ColliderOf(b);
    return std::none_of(ignored.begin(), ignored.end(), [&](const auto& pair) {
        return (pair.first == first && pair.second == second) ||
            (pair.first == second && pair.second == first);
    });
}

// A body takes its shapes and joints along. It may come back, and with it the joint; one that lost its other
// end for good stays away.
void World2D::State::SayGoodbye(b2Joint* joint) {
    auto* owner = reinterpret_cast<Joint2D*>(joint->GetUserData().pointer);
    owner->m_Joint = nullptr;
    // A joint to the ground is made without a connected body, so it needs a test of its own;
    // otherwise it would seem to have lost its other end.
    if (joint->GetBodyA() == ground || owner->connected) waiting.emplace_back(owner);
}
void World2D::State::SayGoodbye(b2Fixture* fixture) {
    ColliderOf(fixture)->m_Fixture = nullptr;
}

void World2D::State::TellMeetings() {
    // Handlers may cause new meetings, for instance by destroying a collider in contact. Those go
    // into the emptied list and are told after the next step.
    const std::vector<Meeting> told = std::exchange(meetings, {});
    for (const Meeting& meeting : told) {
        for (const bool turned : {false, true}) {
            // Looked up anew for each side, as the first handler may have destroyed either
            // collider.
            Collider2D* own = (turned ? meeting.b : meeting.a).Get();
            Collider2D* other = (turned ? meeting.a : meeting.b).Get();
            if (own && other) (meeting.entered ? own->entered : own->left).Raise(*own, *other);
        }
    }
}

World2D::World2D(const Scene&) : m_State(std::make_unique<State>()) {}
World2D::~World2D() = default;

const std::shared_ptr<World2D>& World2D::Of(Scene& scene) {
    // Runs once in the program: one callback steps the worlds of all scenes.
    static const bool isAdded = [] {
        Frame::Add(FrameStage::FixedStep, "2D physics", [](float dt) {
            Scene::ForEach([dt](const Scene& each) {
                // The copy keeps the world alive during its step, even if a handler takes it from
                // the scene.
                const std::shared_ptr<World2D> world = each.physics;
                if (world && world->stepsItself) world->Step(dt);
            });
        });
        return true;
    }();
    static_cast<void>(isAdded);
    if (!scene.physics) scene.physics = std::make_shared<World2D>(scene);
    return scene.physics;
}

void World2D::Step(float seconds) {
    // Rebuild may put a joint back on the list, so the loop walks a list taken out of the state.
    for (const Ref<Joint2D>& joint : std::exchange(m_State->waiting, {})) {
        // A joint can be listed twice or have been rebuilt since; one that exists is left alone.
        if (joint && !joint->m_Joint) joint->Rebuild();
    }
    for (Body2D* body : m_State->bodies)
        body->ReadPlacement();
    m_State->world.SetGravity(ToSolver(gravity));
    // 8 rounds for the velocities and 4 for the positions.
    m_State->world.Step(seconds, 8, 4);
    for (Body2D* body : m_State->bodies)
        body->WritePlacement();
    m_State->TellMeetings();
}

void World2D::IgnoreCollision(const Collider2D& a, const Collider2D& b, bool ignore) {
    auto& ignored = m_State->ignored;
    // Drops the pair in either order, so that it is never listed twice, along with pairs that have
    // lost a collider.
    std::erase_if(ignored, [&](const auto& pair) {
        return !pair.first || !pair.second || (pair.first == &a && pair.second == &b) ||
            (pair.first == &b && pair.second == &a);
    });
    if (ignore) ignored.emplace_back(&a, &b);
    for (const Collider2D* collider : {&a, &b}) {
        // Contacts that already exist would otherwise keep the old answer of ShouldCollide.
        if (collider->m_Fixture) collider->m_Fixture->Refilter();
    }
}

}
