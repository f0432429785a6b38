/*
 * Keeps a rectangle's anchors, pivot, position and size in agreement with the local position of
 * its object, which other code may move directly. Follow compares the object with m_Placed and
 * m_ParentObject, ancestors first, and CatchUp repairs what differs. Setters bring things up to
 * date, change the numbers, then place the object again. A new size travels down through
 * TellResized to the parts and the placed children, which recalculate in turn.
 */
#include "Engine/UI/UIRect.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Types.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Layout.h"
#include <algorithm>
#include <utility>

namespace Engine {

namespace {

struct NamedAnchors {
    const char* name;
    Anchors anchors;
};

// Each entry gives min, then max, with y growing upwards, so Top has y at 1. Write takes the first
// entry that matches, so two names for the same anchors would always be saved as the earlier one.
constexpr NamedAnchors Names[] = {
    {"Center", {{0.5f, 0.5f}, {0.5f, 0.5f}}},
    {"Left", {{0, 0.5f}, {0, 0.5f}}},
    {"Right", {{1, 0.5f}, {1, 0.5f}}},
    {"Top", {{0.5f, 1}, {0.5f, 1}}},
    {"Bottom", {{0.5f, 0}, {0.5f, 0}}},
    {"TopLeft", {{0, 1}, {0, 1}}},
    {"TopRight", {{1, 1}, {1, 1}}},
    {"BottomLeft", {{0, 0}, {0, 0}}},
    {"BottomRight", {{1, 0}, {1, 0}}},
    {"Fill", {{0, 0}, {1, 1}}},
    {"FillLeft", {{0, 0}, {0, 1}}},
    {"FillCenter", {{0.5f, 0}, {0.5f, 1}}},
    {"FillRight", {{1, 0}, {1, 1}}},
    {"FillTop", {{0, 1}, {1, 1}}},
    {"FillMiddle", {{0, 0.5f}, {1, 0.5f}}},
    {"FillBottom", {{0, 0}, {1, 0}}},
};

}

void CustomValue<Anchors>::Type::Write(JsonWriter& json, const void* value) const {
    const auto& anchors = *static_cast<const Anchors*>(value);
    for (const NamedAnchors& named : Names) {
        if (named.anchors == anchors) return json.Text(named.name);
    }
    const Vector4 numbers(anchors.min, anchors.max);
    ValueTypeOf<Vector4>().Write(json, &numbers);
}

void CustomValue<Anchors>::Type::Read(JsonReader& json, void* value) const {
    auto& anchors = *static_cast<Anchors*>(value);
    // Anything but text is read as four numbers, the form Write uses for anchors without a name.
    if (json.Peek() != JsonReader::Token::Text) {
        Vector4 numbers(anchors.min, anchors.max);
        ValueTypeOf<Vector4>().Read(json, &numbers);
        anchors = {{numbers.x, numbers.y}, {numbers.z, numbers.w}};
        return;
    }
    const JsonReader::Place place = json.Here();
    std::string name;
    if (!json.ReadText(name)) return;
    std::vector<std::string> known;
    for (const NamedAnchors& named : Names) {
        if (name == named.name) {
            anchors = named.anchors;
            return;
        }
        known.emplace_back(named.name);
    }
    // Returns to the start of the name for the report, then skips it so that reading can go on
    // behind it. The anchors keep their old value.
    json.GoTo(place);
    json.ReportUnknown("anchors", name, known);
    json.Skip();
}

void UIRect::Describe(TypeBuilder<UIRect>& type) {
    type.Base<Component>()
        .Field("anchors", &UIRect::m_Anchors)
        .Field("pivot", &UIRect::m_Pivot)
        .Field("position", &UIRect::m_Position)
        .Field("size", &UIRect::m_SizeDelta)
        .Field("margins", &UIRect::m_Margins)
        .Field("placed", &UIRect::m_Placed); // so that copies notice a move that the original hasn't
}

UIRect& UIRect::Of(Object& object) {
    UIRect* rect = object.Get<UIRect>();
    return rect ? *rect : *object.Add<UIRect>();
}

void UIRect::Created() {
    CatchUp();
    for (UIRect* child : ActiveChildren()) { // they may have come first
        // Clearing this makes the comparison in Follow fail, so the child looks up its parent's
        // rectangle again. Otherwise it would keep the null it found before this one existed,
        // since its parent object is still the same.
        child->m_ParentObject = nullptr;
        child->Follow();
    }
}

void UIRect::Enabled() {
    ++s_TreeVersion;
    if (UIRect* parent = ParentRect()) Layout::MarkDirty(*parent);
}

void UIRect::Disabled() {
    ++s_TreeVersion;
    if (UIRect* parent = ParentRect()) Layout::MarkDirty(*parent);
}

void UIRect::Destroyed() {
    if (GetObject().IsDestroyed()) return; // the others go along
    // When only the rectangle goes, the object's parts stay behind and must not keep a pointer to
    // it.
    for (UIComponent* part : GetObject().GetAll<UIComponent>())
        part->m_Rect = nullptr;
}

void UIRect::Follow() const {
    // The parent goes first because its size and pivot enter into this one's size and place.
    if (const UIRect* parent = m_Parent.Get()) parent->Follow();
    const Object& object = GetObject();
    if (m_IsPlaced && object.Parent() == m_ParentObject && Vector2(object.LocalPosition()) == m_Placed)
        return;
    const_cast<UIRect*>(this)->CatchUp(); // only puts right what is out of date
}

// Settles who wins: if the object was moved after its first placing, the position number is
// adapted to it; otherwise the object is put where the numbers say.
void UIRect::CatchUp() {
    Object& object = GetObject();
    const Vector2 local(object.LocalPosition());
    const bool wasMoved = local != m_Placed;
    if (!m_IsPlaced || object.Parent() != m_ParentObject) {
        m_ParentObject = object.Parent();
        m_Parent = m_ParentObject ? m_ParentObject->Get<UIRect>() : nullptr;
        if (!m_IsPlaced) {
            ReadMargins();
            // Before the first placing, a move of the object is added to the stored position: with
            // m_Placed at 0, a position of 10 and the object at 5, it becomes 15.
            m_Position += local - m_Placed;
            m_Placed = local;
        }
    }
    const bool isResized = UpdateSize();
    // The exchange marks the rectangle as placed and yields the old state, so the first run always
    // goes on to Place.
    if (std::exchange(m_IsPlaced, true) && wasMoved) {
        m_Position = local - AnchorPoint();
        m_Placed = local;
    } else {
        Place();
    }
    if (isResized) TellResized();
}

/// Works out what a file left to the anchors.
void UIRect::ReadMargins() {
    for (int axis = 0; axis < 2; ++axis) {
        const bool isStretched = m_Anchors.min[axis] != m_Anchors.max[axis];
        if (m_Margins && isStretched) {
            // Margins point inwards, hence the minus for right and top. With left 10, right 20 and
            // pivot 0.5, low is 10 and high is -20, which gives a size delta of -30 and a position
            // of -5.
            const float low = (*m_Margins)[axis], high = -(*m_Margins)[axis + 2];
            m_SizeDelta[axis] = high - low;
            m_Position[axis] = low + m_SizeDelta[axis] * m_Pivot[axis];
        } else if (m_SizeDelta[axis] == Unset) {
            m_SizeDelta[axis] = isStretched ? 0.0f : 100.0f;
        }
    }
    m_Margins.reset(); // so that copies of it go by what it became
}

Vector2 UIRect::AnchorPoint() const {
    const UIRect* parent = m_Parent.Get();
    if (!parent) return {0, 0};
    // The pivot picks the spot between the anchors: from 0 to 1 with pivot 0.25 it is 0.25.
    // Subtracting the parent's pivot is needed because local positions start there; an anchor at 1
    // in a parent 200 wide with pivot 0.5 lies at 100.
    const Vector2 anchor = m_Anchors.min + (m_Anchors.max - m_Anchors.min) * m_Pivot;
    return (anchor - parent->m_Pivot) * parent->m_Size;
}

bool UIRect::UpdateSize() {
    const UIRect* parent = m_Parent.Get();
    // Between anchors 0 and 1 in a parent 200 wide, a delta of -30 gives 170. Without a parent
    // rectangle the delta is the whole size.
    const Vector2 size =
        m_SizeDelta + (parent ? (m_Anchors.max - m_Anchors.min) * parent->m_Size : Vector2(0, 0));
    if (size == m_Size) return false;
    m_Size = size;
    return true;
}

void UIRect::Place() {
    Object& object = GetObject();
    const Vector2 local = AnchorPoint() + m_Position;
    if (Vector2(object.LocalPosition()) != local)
        object.SetLocalPosition({local.x, local.y, object.LocalPosition().z});
    // Must be recorded with every placing, or Follow would take this move for someone else's.
    m_Placed = local;
}

/// After a change of its own numbers, or of its parent.
void UIRect::Changed() {
    Follow();
    const bool isResized = UpdateSize();
    Place();
    if (isResized) TellResized();
}

void UIRect::TellResized() {
    // Goes by index, so that the loop survives a part being added to the list while Resized runs.
    for (std::size_t i = 0; i < m_Parts.size(); ++i)
        m_Parts[i]->Resized();
    Object& object = GetObject();
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        UIRect* child = object.Child(i)->Get<UIRect>();
        // Children not yet placed are left out; they work out their numbers on their first Follow.
        if (child && child->m_IsPlaced) child->Changed();
    }
}

void UIRect::SetAnchors(const Anchors& anchors) {
    Follow();
    if (m_Anchors == anchors) return;
    m_Anchors = anchors;
    Changed();
}

void UIRect::SetPivot(const Vector2& pivot) {
    Follow();
    if (m_Pivot == pivot) return;
    m_Pivot = pivot;
    // Placing is enough here, since the size doesn't depend on the pivot.
    Place();
    TellResized(); // children stand relative to the pivot
}

Vector2 UIRect::Position() const {
    Follow();
    return m_Position;
}
void UIRect::SetPosition(const Vector2& position) {
    Follow();
    m_Position = position;
    Place();
}

const Vector2& UIRect::SizeDelta() const {
    Follow();
    return m_SizeDelta;
}
void UIRect::SetSizeDelta(const Vector2& delta) {
    Follow();
    if (m_SizeDelta == delta) return;
    m_SizeDelta = delta;
    Changed();
}

// Undoes the sum in ReadMargins: position -5, delta -30 and pivot 0.5 give 10 here and -20 in
// OffsetMax.
Vector2 UIRect::OffsetMin() const {
    return Position() - m_SizeDelta * m_Pivot;
}
Vector2 UIRect::OffsetMax() const {
    return Position() + m_SizeDelta * (Vector2(1, 1) - m_Pivot);
}
void UIRect::SetOffsetMin(const Vector2& offset) {
    // The opposite corner is read before anything changes, and stays put. Moving min from 10 to 0
    // with max at -20 gives a delta of -20 and a position of -10.
    const Vector2 max = OffsetMax();
    m_Position = offset + (max - offset) * m_Pivot;
    m_SizeDelta = max - offset;
    Changed();
}
void UIRect::SetOffsetMax(const Vector2& offset) {
    const Vector2 min = OffsetMin();
    m_Position = min + (offset - min) * m_Pivot;
    m_SizeDelta = offset - min;
    Changed();
}

const Vector2& UIRect::Size() const {
    Follow();
    return m_Size;
}
void UIRect::SetSize(const Vector2& size) {
    Follow();
    // Adds only the difference to the delta, which holds for stretched anchors too: delta -30 at
    // size 170, set to 100, becomes -100.
    SetSizeDelta(m_SizeDelta + size - m_Size);
}

void UIRect::Fill() {
    // Takes in any outside move now; left to the Follow inside Changed, it would overwrite the
    // zeros set here.
    Follow();
    m_Anchors = {{0, 0}, {1, 1}};
    m_Position = m_SizeDelta = {0, 0};
    Changed();
}

void UIRect::SetShownScale(float scale) {
    if (std::exchange(m_ShownScale, scale) != scale) Canvas::RedrawAt(*this);
}

Rect UIRect::LocalRect() const {
    const Vector2& size = Size();
    return {-m_Pivot.x * size.x, -m_Pivot.y * size.y, size.x, size.y};
}

std::array<Vector3, 4> UIRect::WorldCorners() const {
    // Comes before the matrix is read, because Size calls Follow, which may still move the object.
    const Rect rect = LocalRect();
    const Matrix4& world = GetObject().WorldMatrix();
    const auto at = [&](float x, float y) { return Vector3(world * Vector4(x, y, 0, 1)); };
    return {
        at(rect.x, rect.y), at(rect.x, rect.Top()), at(rect.Right(), rect.Top()), at(rect.Right(), rect.y)};
}

std::optional<Vector2> UIRect::ScreenToLocal(const Vector2& screen) const {
    Follow();
    Canvas* canvas = GetCanvas();
    return Canvas::Meet(
        canvas ? canvas->RayAt(screen) : Canvas::ScreenRay(screen), GetObject().WorldMatrix());
}

bool UIRect::Contains(const Vector2& screen) const {
    const std::optional<Vector2> local = ScreenToLocal(screen);
    return local && LocalRect().Contains(*local);
}

// Looks at the direct parent object only: if that has no rectangle, the result is null even when
// one stands further up.
UIRect* UIRect::ParentRect() const {
    Follow();
    return m_Parent.Get();
}
Canvas* UIRect::GetCanvas() const {
    return GetInParents<Canvas>();
}

std::vector<UIRect*> UIRect::ActiveChildren() const {
    std::vector<UIRect*> children;
    const Object& object = GetObject();
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        if (!object.Child(i)->IsActive()) continue;
        if (UIRect* child = object.Child(i)->Get<UIRect>()) children.push_back(child);
    }
    return children;
}

}
