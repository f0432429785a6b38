/*
 * Hangs a screen panel on ropes by simulating a scaled body of it in a separate flat world and
 * copying the result back. RebuildPhysicsModel builds or refreshes that body, its collider and its
 * joints, after Configure has measured ropes that lack a length. FixedStep pushes the body with
 * wind and Update with taps; Update then moves the panel to the body's place and stretches the
 * rope pictures to it. Lengths are multiplied by the physics scale on the way in and divided by it
 * on the way out.
 */
#include "Varnley2/UI/Hanging/HangingBox.h"
#include "Engine/Core/Types.h"
#include "Engine/Input/Input.h"
#include "Engine/Physics2D/Collider2D.h"
#include "Engine/Physics2D/Joint2D.h"
#include "Engine/Scene/Scene.h"
#include <algorithm>
#include <glm/gtc/quaternion.hpp>

namespace VRN2 {

using namespace Engine;

namespace {

// The distance itself is about 0.0032, some 12 units of the screen at the default scale.
constexpr float SmallestPush =
    0.00001f; ///< squared distance from the middle below which a tap pushes nowhere
constexpr float FarthestTap = 10000000;

template <class T>
T& Have(Object& object) {
    T* present = object.Get<T>();
    return present ? *present : *object.Add<T>();
}

// Only the position takes the scale; collider sizes, rope lengths and anchors must be scaled by
// the caller.
void CopyPlacement(const Object& from, Object& to, float scale) {
    to.SetLocalPosition(from.LocalPosition() * scale);
    to.SetLocalRotation(from.LocalRotation());
    to.SetLocalScale(from.LocalScale());
}

}

void HangingBox::Describe(TypeBuilder<HangingBox>& type) {
    type.Base<Component>()
        .Field("menuPhysicsRoot", &HangingBox::m_MenuPhysicsRoot)
        .Field("box", &HangingBox::m_Box)
        .Field("ropes", &HangingBox::m_Ropes)
        .Field("collisionsEnabled", &HangingBox::m_CollisionsEnabled)
        .Field("physicsSettings", &HangingBox::m_PhysicsSettings)
        .Field("clickInteractable", &HangingBox::m_ClickInteractable)
        .Field("onClickUpInteraction", &HangingBox::m_OnClickUpInteraction)
        .Field("clickAppliedForce", &HangingBox::m_ClickAppliedForce)
        .Field("clickInfluenceRadius", &HangingBox::m_ClickInfluenceRadius)
        .Field("windForce", &HangingBox::m_WindForce)
        .Field("iterations", &HangingBox::m_Iterations);
}

void HangingBox::Rope::Describe(TypeBuilder<Rope>& type) {
    type.WrittenField("name", &Rope::name)
        .WrittenField("position", &Rope::position)
        .WrittenField("boxAnchor", &Rope::boxAnchor)
        .WrittenField("anchorOffset", &Rope::anchorOffset)
        .WrittenField("length", &Rope::length)
        .WrittenField("transform", &Rope::transform);
}

void HangingBox::PhysicsSettings::Describe(TypeBuilder<PhysicsSettings>& type) {
    type.WrittenField("physicsScale", &PhysicsSettings::physicsScale)
        .WrittenField("gravityScale", &PhysicsSettings::gravityScale)
        .WrittenField("mass", &PhysicsSettings::mass)
        .WrittenField("linearDrag", &PhysicsSettings::linearDrag)
        .WrittenField("angularDrag", &PhysicsSettings::angularDrag)
        .WrittenField("boxColliderOffset", &PhysicsSettings::boxColliderOffset);
}

// Null until a rebuild has registered the copy. Any other result also means that m_PhysicsRoot and
// m_Box are set.
Object* HangingBox::PhysicsBox() const {
    return m_PhysicsRoot && m_Box ? m_PhysicsRoot->Registry().OneWay(m_Box->GetObject()) : nullptr;
}

void HangingBox::ResolveReferences() {
    if (m_Box) return;
    if (const Object* box = GetObject().Find("Box")) m_Box = box->Get<UIRect>();
}

Object& HangingBox::CopyOf(Object& object, Object& parent) {
    PhysicsRoot::TransformRegistry& registry = m_PhysicsRoot->Registry();
    Object* copy = registry.OneWay(object);
    if (!copy) {
        copy = Object::Create(object.Name(), &parent);
        registry.Register(object, *copy);
    }
    CopyPlacement(object, *copy, m_PhysicsRoot->PhysicsScale());
    return *copy;
}

// The holder must be registered beforehand, as PhysicsRoot::UpdateHierarchy does. This may run
// before each step, since copies, components and joints are used again.
void HangingBox::RebuildPhysicsModel(VRN2::PhysicsRoot& root) {
    m_PhysicsRoot = &root;
    ResolveReferences();
    Object* holder = root.Registry().OneWay(GetObject());
    if (!holder || !m_Box) return;
    // One pictured rope without a length has all pictured ropes measured anew. This precedes the
    // copying because Configure moves the pictures.
    if (std::ranges::any_of(m_Ropes, [](const Rope& rope) { return rope.transform && rope.length <= 0; }))
        Configure();
    const float scale = root.PhysicsScale();
    CopyPlacement(GetObject(), *holder, scale);

    Object& box = CopyOf(m_Box->GetObject(), *holder);
    auto& collider = Have<BoxCollider2D>(box);
    const Rect rect = m_Box->LocalRect();
    const Vector4& less = m_PhysicsSettings.boxColliderOffset;
    // With 10 off the left and 30 off the right, the body is 40 narrower and its middle moves by
    // (10 - 30) / 2 = -10, which becomes the collider's offset.
    const Rect body{
        rect.x + less.x, rect.y + less.w, rect.width - less.x - less.y, rect.height - less.z - less.w};
    collider.SetSize(Vector2(body.width, body.height) * scale);
    collider.SetOffset((body.Center() - rect.Center()) * scale);
    auto& weight = Have<Body2D>(box);
    weight.SetDamping(m_PhysicsSettings.linearDrag, m_PhysicsSettings.angularDrag);
    weight.SetMass(m_PhysicsSettings.mass);
    weight.SetGravityScale(m_PhysicsSettings.gravityScale);

    HangOn(box, *holder);
    collider.SetEnabled(m_CollisionsEnabled);
    // A box within another one never pushes it.
    const Object* parent = GetObject().Parent();
    // The search starts at the parent, so this box can't find itself. Nothing is ignored while the
    // outer box's copy has no collider.
    const auto* outer = parent ? parent->GetInParents<HangingBox>() : nullptr;
    const Object* outerBox = outer ? outer->PhysicsBox() : nullptr;
    if (const auto* other = outerBox ? outerBox->Get<BoxCollider2D>() : nullptr)
        World2D::Of(*box.GetScene())->IgnoreCollision(collider, *other);
}

void HangingBox::HangOn(Object& box, Object& holder) {
    const float scale = m_PhysicsRoot->PhysicsScale();
    std::vector<DistanceJoint2D*> joints = box.GetAll<DistanceJoint2D>();
    for (std::size_t i = 0; i < m_Ropes.size(); ++i) {
        const Rope& rope = m_Ropes[i];
        if (!rope.transform) continue;
        Object& end = CopyOf(rope.transform->GetObject(), holder);
        // Replaces the place set by CopyOf: the rope hangs from its upper end, wherever the
        // picture's pivot is.
        end.SetLocalPosition(Vector3(rope.position * scale, 0));
        Have<Body2D>(end).SetKind(Body2D::Kind::Kinematic);
        // Joint i belongs to rope i, so a rebuild finds it again; the loop fills up the indices of
        // ropes skipped above.
        while (joints.size() <= i)
            joints.push_back(box.Add<DistanceJoint2D>());
        DistanceJoint2D& joint = *joints[i];
        joint.connected = end.Get<Body2D>();
        joint.maxOnly = true;
        joint.distance = rope.length * scale;
        joint.anchor = GetLocalRopeAnchorPosition(rope) * scale;
        joint.Rebuild();
    }
}

// Before the first rebuild not even the flag is stored. Afterwards it is, so that later rebuilds
// keep the choice.
void HangingBox::SetCollisionsEnabled(bool enable) {
    if (!m_PhysicsRoot) return;
    m_CollisionsEnabled = enable;
    const Object* box = PhysicsBox();
    if (auto* collider = box ? box->Get<BoxCollider2D>() : nullptr) collider->SetEnabled(enable);
}

void HangingBox::Configure() {
    ResolveReferences();
    if (!m_Box) return;
    const Object& panel = m_Box->GetObject();
    for (Rope& rope : m_Ropes) {
        if (!rope.transform) continue;
        Object& picture = rope.transform->GetObject();
        const Vector2 size = rope.transform->Size(), pivot = rope.transform->Pivot(),
                      place = picture.LocalPosition();
        // An upright picture 200 high, with its pivot in the middle at y = 0, gives 0 - (0.5 - 1)
        // * 200 = 100, its upper edge.
        rope.position = place - (pivot - Vector2(0.5f, 1)) * size;
        rope.transform->SetPivot({0.5f, 1});
        picture.SetLocalPosition(Vector3(rope.position, 0));

        const Vector2 lowerEnd = rope.position + Vector2(picture.LocalRotation() * Vector3(0, -size.y, 0));
        const Vector3 onPanel =
            glm::inverse(panel.LocalRotation()) * (Vector3(lowerEnd, 0) - panel.LocalPosition());
        rope.length = glm::distance(rope.position, lowerEnd);
        // Chosen so that GetLocalRopeAnchorPosition gives back the lower end, whatever the
        // boxAnchor.
        rope.anchorOffset = Vector2(onPanel) - GetBoxAnchorPosition(rope.boxAnchor);
    }
}

// Needs m_Box. With the lower left corner at (-50, -20) and a size of 100 by 40, the anchor (1,
// 0.5) gives (50, 0); parts beyond 0 to 1 are clamped.
Vector2 HangingBox::GetBoxAnchorPosition(const Vector2& anchor) const {
    const Rect rect = m_Box->LocalRect();
    return Vector2(rect.x, rect.y) +
        glm::clamp(anchor, Vector2(0), Vector2(1)) * Vector2(rect.width, rect.height);
}

// Isn't clamped: points beyond the panel give parts below 0 or above 1. Width and height must not
// be 0.
Vector2 HangingBox::PositionToBoxAnchor(const Vector2& point) const {
    const Rect rect = m_Box->LocalRect();
    return (point - Vector2(rect.x, rect.y)) / Vector2(rect.width, rect.height);
}

Vector2 HangingBox::GetLocalRopeAnchorPosition(const Rope& rope) const {
    return GetBoxAnchorPosition(rope.boxAnchor) + rope.anchorOffset;
}

Vector2 HangingBox::GetLocalRopeOffset(const Rope& rope, const Vector2& position) const {
    return position - GetBoxAnchorPosition(rope.boxAnchor);
}

// Time runs on without a body, too. The force follows the panel's own axes: at time 0 the default
// wave gives sin(0.15) = 0.149, times 0.1 about 0.015 along x.
void HangingBox::FixedStep(float dt) {
    m_Time += dt;
    const Object* box = PhysicsBox();
    auto* body = box ? box->Get<Body2D>() : nullptr;
    if (!body) return;
    body->AddForce(box->ToWorldDirection(Vector3(WaveAt(m_Iterations, m_Time) * m_WindForce, 0)));
}

void HangingBox::Update(float) {
    if (!m_PhysicsRoot) return;
    // Goes first, so the tap is measured against the panel before this call moves it.
    if (m_ClickInteractable) ApplyTap();
    ReadPhysicsModel();
}

void HangingBox::ApplyTap() {
    const std::vector<Touch>& touches = Input::Touches();
    const Touch::Phase wanted = m_OnClickUpInteraction ? Touch::Phase::Ended : Touch::Phase::Began;
    if (touches.empty() || touches.front().phase != wanted) return;
    const Object* box = PhysicsBox();
    const auto* collider = box ? box->Get<BoxCollider2D>() : nullptr;
    auto* body = box ? box->Get<Body2D>() : nullptr;
    const auto local = m_Box ? m_Box->ScreenToLocal(touches.front().position) : std::nullopt;
    if (!collider || !body || !local) return;
    // Written so that what is no number fails, too.
    if (!(std::abs(local->x) < FarthestTap && std::abs(local->y) < FarthestTap)) return;

    const Vector2 tapped = *local * m_PhysicsSettings.physicsScale, half = collider->Size() / 2.0f;
    const Vector2 closest = glm::clamp(tapped, collider->Offset() - half, collider->Offset() + half);
    const Vector2 center = box->Position();
    const Vector2 point = box->ToWorldPoint(Vector3(closest, 0));
    const Vector2 way = center - point;
    if (glm::dot(way, way) < SmallestPush) return;
    // On the panel the distance is 0, so the defaults give 0.00026 * 250 = 0.065 and a force of 50
    // * 0.065 = 3.3. A tap 125 units beside it gets half of that, and from 250 units on nothing.
    const float reach =
        m_PhysicsSettings.physicsScale * m_ClickInfluenceRadius - glm::distance(tapped, closest);
    body->AddForceAt(glm::normalize(way) * (m_ClickAppliedForce * std::clamp(reach, 0.0f, 1.0f)), point);
}

void HangingBox::ReadPhysicsModel() {
    if (const Object* copy = PhysicsBox()) {
        m_Box->GetObject().SetLocalPosition(copy->LocalPosition() / m_PhysicsRoot->PhysicsScale());
        m_Box->GetObject().SetLocalRotation(copy->LocalRotation());
    }
    LayOutRopes();
}

void HangingBox::ReadFromPhysicsModel(const Object& model) {
    const Object* copy = m_Box ? model.Find(m_Box->Name()) : nullptr;
    if (!copy) return;
    m_Box->GetObject().SetLocalPosition(copy->LocalPosition() / m_PhysicsSettings.physicsScale);
    m_Box->GetObject().SetLocalRotation(copy->LocalRotation());
    LayOutRopes();
}

void HangingBox::LayOutRopes() {
    if (!m_Box) return;
    const Object& panel = m_Box->GetObject();
    for (const Rope& rope : m_Ropes) {
        if (!rope.transform) continue;
        const Vector2 tied =
            panel.LocalPosition() + panel.LocalRotation() * Vector3(GetLocalRopeAnchorPosition(rope), 0);
        const Vector2 way = tied - rope.position;
        Object& picture = rope.transform->GetObject();
        picture.SetLocalPosition(Vector3(rope.position, 0));
        // A rope straight down has angle 0; one leading to (100, -100) gets 45 degrees, which
        // swings the lower end to the right. Without the case for zero, atan2(0, -0.0) would turn
        // the picture by 180 degrees.
        picture.SetLocalEuler({0, 0, way == Vector2(0) ? 0 : std::atan2(way.x, -way.y) * ToDegrees});
        rope.transform->SetHeight(glm::length(way));
    }
}

}
