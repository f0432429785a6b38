/*
 * Collects rectangles whose layout is out of date and arranges each with everything below it.
 * MarkDirty puts the topmost affected rectangle in s_Dirty; RebuildDirty adds groups whose
 * children changed, drops entries that lie below other entries and hands the rest to Rebuild. That
 * walks the tree twice for each axis, measuring children before parents and arranging parents
 * before children.
 */
#include "Engine/UI/Layout.h"
#include "Engine/Scene/Object.h"
#include "Engine/UI/LayoutGroups.h"
#include <algorithm>

namespace Engine::Layout {

namespace {

std::vector<Ref<UIRect>> s_Dirty;
std::size_t s_Rebuilds = 0;
bool s_IsRebuilding = false;

template <class Function>
void ForEachChild(const UIRect& rect, Function function) {
    const Object& object = rect.GetObject();
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        if (!object.Child(i)->IsActive()) continue;
        if (UIRect* child = object.Child(i)->Get<UIRect>()) function(*child);
    }
}

void Measure(const UIRect& rect, int axis) {
    ForEachChild(rect, [axis](const UIRect& child) { Measure(child, axis); });
    for (UIComponent* part : rect.Parts())
        part->Measure(axis);
}

void Arrange(const UIRect& rect, int axis) {
    // Parts that size the rectangle itself go first, so a group on the same rectangle places its
    // children in the new size.
    for (const bool itself : {true, false}) {
        for (UIComponent* part : rect.Parts()) {
            if (part->ArrangesItself() == itself) part->Arrange(axis);
        }
    }
    ForEachChild(rect, [axis](const UIRect& child) { Arrange(child, axis); });
}

bool Arranges(const UIRect& rect, bool children) {
    return std::ranges::any_of(rect.Parts(), [children](const UIComponent* part) {
        return part->ArrangesChildren() || (!children && part->ArrangesItself());
    });
}

bool IsBelowAnother(const UIRect& rect) {
    return std::ranges::any_of(s_Dirty, [&rect](const Ref<UIRect>& other) {
        return other && other.Get() != &rect && rect.GetObject().IsChildOf(&other->GetObject());
    });
}

}

void MarkDirty(UIRect& rect) {
    // Arranging resizes rectangles, so marks made during a rebuild are dropped; they would
    // otherwise queue the same work again.
    if (s_IsRebuilding || rect.IsDestroyed()) return;
    UIRect* top = Arranges(rect, false) ? &rect : nullptr;
    // The climb ends at the first parent that places no children; a group beyond it isn't marked.
    for (UIRect* parent = rect.ParentRect(); parent && Arranges(*parent, true); parent = parent->ParentRect())
        top = parent;
    if (top && std::ranges::find(s_Dirty, top) == s_Dirty.end()) s_Dirty.emplace_back(top);
}

void Rebuild(UIRect& rect) {
    if (s_IsRebuilding) return;
    s_IsRebuilding = true;
    ++s_Rebuilds;
    // Width is finished before height is measured, so a height may depend on the final width, as
    // the rows of a GridLayout do.
    for (const int axis : {0, 1}) {
        Measure(rect, axis);
        Arrange(rect, axis);
    }
    s_IsRebuilding = false;
}

void RebuildDirty() {
    static std::uint32_t order = 0;
    if (order != Object::OrderVersion()) {
        order = Object::OrderVersion();
        for (LayoutGroup* group : LayoutGroup::All()) {
            if (!group->IsDestroyed() && group->HasOtherChildren()) MarkDirty(group->GetRect());
        }
    }
    if (s_Dirty.empty()) return;
    std::vector<UIRect*> rects;
    for (const Ref<UIRect>& rect : s_Dirty) {
        if (rect && rect->IsActiveAndEnabled() && !IsBelowAnother(*rect)) rects.push_back(rect.Get());
    }
    s_Dirty.clear();
    for (UIRect* rect : rects)
        Rebuild(*rect);
}

std::size_t RebuildCount() {
    return s_Rebuilds;
}

LayoutSize SizeOf(const UIRect& rect, int axis) {
    LayoutSize result;
    int priorities[3] = {-1, -1, -1};
    // A negative ask is skipped, a higher priority replaces the value, an equal one keeps the
    // larger. After 80 at priority 0, 50 at priority 1 gives 50; a further 60 at priority 1 gives
    // 60.
    const auto take = [](float asked, int priority, float& value, int& best) {
        if (asked < 0 || priority < best) return;
        value = priority > best ? asked : std::max(value, asked);
        best = priority;
    };
    for (const UIComponent* part : rect.Parts()) {
        const LayoutSize size = part->SizeOn(axis);
        const int priority = part->LayoutPriority();
        take(size.min, priority, result.min, priorities[0]);
        take(size.preferred, priority, result.preferred, priorities[1]);
        take(size.flexible, priority, result.flexible, priorities[2]);
    }
    result.min = std::max(result.min, 0.0f);
    result.preferred = std::max(result.preferred, result.min);
    result.flexible = std::max(result.flexible, 0.0f);
    return result;
}

}
