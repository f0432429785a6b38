/*
 * Works out what groups of children ask for and places them in lines or grids, and lets single
 * rectangles state or follow a size. For each axis Measure stores the children's total with
 * padding in m_Asks, which SizeOn reports to whatever is around the group; Arrange then divides
 * the size the rectangle really got and puts every child in place through PlaceChild. Horizontal
 * measuring has to come first, as it renews the list of children that all later steps share.
 * Setters only store a value and ask for layout.
 */
#include "Engine/UI/LayoutGroups.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Object.h"
#include "Engine/UI/Layout.h"
#include <algorithm>
#include <cmath>

namespace Engine {

void LayoutGroup::Describe(TypeBuilder<LayoutGroup>& type) {
    type.Base<UIComponent>().Field("padding", &LayoutGroup::m_Padding).Field("align", &LayoutGroup::m_Align);
}

const std::vector<LayoutGroup*>& LayoutGroup::All() {
    return Roster<LayoutGroup>::All();
}

// Only enabled groups are in the roster, which RebuildDirty walks to find those whose children
// changed.
void LayoutGroup::Enabled() {
    UIComponent::Enabled();
    Roster<LayoutGroup>::Join(*this);
}
void LayoutGroup::Disabled() {
    Roster<LayoutGroup>::Leave(*this);
    UIComponent::Disabled();
}

void LayoutGroup::SetPadding(const Padding& padding) {
    m_Padding = padding;
    NeedsLayout();
}
void LayoutGroup::SetAlign(UIAlign align) {
    m_Align = align;
    NeedsLayout();
}

std::vector<UIRect*> LayoutGroup::FindChildren() const {
    std::vector<UIRect*> children = GetRect().ActiveChildren();
    // One part that ignores layout is enough to leave the child out: it is then neither measured
    // nor moved by the group.
    std::erase_if(children, [](const UIRect* child) {
        return std::ranges::any_of(
            child->Parts(), [](const UIComponent* part) { return part->IgnoresLayout(); });
    });
    return children;
}

bool LayoutGroup::HasOtherChildren() const {
    // The stored pointers may be out of date here, so they are compared but not followed.
    return FindChildren() != m_Children;
}

void LayoutGroup::Measure(int axis) {
    // The vertical pass keeps this list, so both axes are arranged for the same children in the
    // same order.
    if (axis == 0) m_Children = FindChildren();
    LayoutSize size = MeasureChildren(axis);
    const float padding = PaddingBefore(axis) + PaddingAfter(axis);
    // Padding is fixed room, so it counts in the minimum and preferred sizes but not in the
    // flexible share.
    size.min += padding;
    size.preferred += padding;
    m_Asks[axis] = size;
}

float LayoutGroup::AlignOn(int axis) const {
    const int align = static_cast<int>(m_Align);
    // The enum runs row by row, three to a row: MiddleRight is 5, so 5 % 3 = 2 gives 1 across and
    // 5 / 3 = 1 gives 0.5 down. A new order of its values would break this.
    return static_cast<float>(axis == 0 ? align % 3 : align / 3) / 2;
}

void LayoutGroup::PlaceChild(UIRect& child, int axis, float start, std::optional<float> size) const {
    Anchors anchors = child.GetAnchors();
    // Both anchors meet at the left or top edge, so the size delta on this axis is the length
    // itself and the position counts from that edge.
    anchors.min[axis] = anchors.max[axis] = axis == 0 ? 0.0f : 1.0f;
    // Read before the new anchors are set, because the size of a stretched child depends on them.
    const float length = size.value_or(child.Size()[axis]);
    child.SetAnchors(anchors);
    Vector2 delta = child.SizeDelta();
    delta[axis] = length;
    child.SetSizeDelta(delta);
    Vector2 position = child.Position();
    const float pivot = child.Pivot()[axis];
    // Heights grow upwards while start counts down from the top, hence the signs. With start 10,
    // length 40 and pivot 0.5, x becomes 30 and y becomes -30.
    position[axis] = axis == 0 ? start + length * pivot : -start - length * (1 - pivot);
    if (position != child.Position()) child.SetPosition(position);
}

void LineLayout::Describe(TypeBuilder<LineLayout>& type) {
    type.Base<LayoutGroup>()
        .Field("spacing", &LineLayout::m_Spacing)
        .Field("controlsWidth", &LineLayout::m_ControlsWidth)
        .Field("controlsHeight", &LineLayout::m_ControlsHeight)
        .Field("expandsWidth", &LineLayout::m_ExpandsWidth)
        .Field("expandsHeight", &LineLayout::m_ExpandsHeight)
        .Field("reversed", &LineLayout::m_Reversed);
}
void RowLayout::Describe(TypeBuilder<RowLayout>& type) {
    type.Base<LineLayout>();
}
void ColumnLayout::Describe(TypeBuilder<ColumnLayout>& type) {
    type.Base<LineLayout>();
}

void LineLayout::SetSpacing(float spacing) {
    m_Spacing = spacing;
    NeedsLayout();
}
void LineLayout::SetControlsSize(bool width, bool height) {
    m_ControlsWidth = width;
    m_ControlsHeight = height;
    NeedsLayout();
}
void LineLayout::SetExpands(bool width, bool height) {
    m_ExpandsWidth = width;
    m_ExpandsHeight = height;
    NeedsLayout();
}
void LineLayout::SetReversed(bool reversed) {
    m_Reversed = reversed;
    NeedsLayout();
}

LayoutSize LineLayout::AskChild(const UIRect& child, int axis, bool expands) const {
    LayoutSize size;
    if (axis == 0 ? m_ControlsWidth : m_ControlsHeight) {
        size = Layout::SizeOf(child, axis);
    } else {
        // A child whose size isn't controlled asks for exactly the size it has, so it neither
        // shrinks nor grows.
        size = {child.Size()[axis], child.Size()[axis], 0};
    }
    if (expands && (axis == 0 ? m_ExpandsWidth : m_ExpandsHeight))
        size.flexible = std::max(size.flexible, 1.0f);
    return size;
}

/// Children that are only expanded to the room there is don't ask for more of it.
LayoutSize LineLayout::MeasureChildren(int axis) {
    return AddUp(axis, false);
}

// Sums sizes along the line and takes the largest across it, without padding. Arrange passes true
// for expands to count the shares that expansion adds; measuring passes false.
LayoutSize LineLayout::AddUp(int axis, bool expands) const {
    LayoutSize total{0, 0, 0};
    for (const UIRect* child : Arranged()) {
        const LayoutSize size = AskChild(*child, axis, expands);
        if (axis == m_LineAxis) {
            total.min += size.min + m_Spacing;
            total.preferred += size.preferred + m_Spacing;
            total.flexible += size.flexible;
        } else {
            total.min = std::max(total.min, size.min);
            total.preferred = std::max(total.preferred, size.preferred);
            total.flexible = std::max(total.flexible, size.flexible);
        }
    }
    // Each child added a spacing, one more than there are gaps: three children of 50 with spacing
    // 10 make 180 - 10 = 170. An empty line must not go below 0.
    if (axis == m_LineAxis && !Arranged().empty()) {
        total.min -= m_Spacing;
        total.preferred -= m_Spacing;
    }
    return total;
}

void LineLayout::Arrange(int axis) {
    const bool controls = axis == 0 ? m_ControlsWidth : m_ControlsHeight;
    const float room = GetRect().Size()[axis] - PaddingBefore(axis) - PaddingAfter(axis);
    if (axis != m_LineAxis) {
        for (UIRect* child : Arranged()) {
            const LayoutSize asked = AskChild(*child, axis);
            // The child gets its preferred size, or the whole room if it is flexible, but not less
            // than its minimum. With minimum 20 and preferred 80, a room of 200 gives 80, or 200
            // when flexible; a room of 10 gives 20.
            const float size =
                std::clamp(room, asked.min, std::max(asked.min, asked.flexible > 0 ? room : asked.preferred));
            const float start = PaddingBefore(axis) + (room - size) * AlignOn(axis);
            PlaceChild(*child, axis, start, controls ? std::optional(size) : std::nullopt);
        }
        return;
    }

    // What is left beyond the preferred sizes goes to the flexible ones; what is missing is taken from
    // everybody, by how much each can spare.
    const LayoutSize total = AddUp(axis, true);
    const float left = room - total.preferred;
    const float spare = total.preferred - total.min;
    // The part of the way from minimum to preferred that each child keeps. Preferred 300, minimum
    // 100 and room 200 leave -100 of 200 to spare, so 0.5: a child asking for 50 to 150 gets 100.
    // With nothing to spare the line overflows.
    const float given = left < 0 && spare > 0 ? std::clamp(1 + left / spare, 0.0f, 1.0f) : 1;
    const float share = left > 0 && total.flexible > 0 ? left / total.flexible : 0;
    float at = PaddingBefore(axis);
    // Alignment moves the line only when no flexible child takes up the rest; a line that is too
    // long starts at the padding.
    if (share == 0) at += std::max(left, 0.0f) * AlignOn(axis);
    const std::vector<UIRect*>& children = Arranged();
    for (std::size_t i = 0; i < children.size(); ++i) {
        // Reversing changes the order of the children, not the side the line starts from.
        UIRect& child = *children[m_Reversed ? children.size() - 1 - i : i];
        // Has to expand as the total above did, or the shares wouldn't add up to what is left.
        const LayoutSize asked = AskChild(child, axis);
        const float size = asked.min + (asked.preferred - asked.min) * given + asked.flexible * share;
        if (controls) {
            PlaceChild(child, axis, at, size);
        } else {
            // The child keeps its length and is aligned within the longer slot that its share
            // earned.
            PlaceChild(child, axis, at + (size - asked.preferred) * AlignOn(axis));
        }
        at += size + m_Spacing;
    }
}

void GridLayout::Describe(TypeBuilder<GridLayout>& type) {
    type.Base<LayoutGroup>()
        .Field("cellSize", &GridLayout::m_CellSize)
        .Field("spacing", &GridLayout::m_Spacing)
        .Field("columns", &GridLayout::m_Columns)
        .Field("rows", &GridLayout::m_Rows)
        .Field("fillsColumns", &GridLayout::m_FillsColumns);
}

void GridLayout::SetCellSize(const Vector2& size) {
    m_CellSize = size;
    NeedsLayout();
}
void GridLayout::SetSpacing(const Vector2& spacing) {
    m_Spacing = spacing;
    NeedsLayout();
}
void GridLayout::SetColumns(int count) {
    m_Columns = count;
    NeedsLayout();
}
void GridLayout::SetRows(int count) {
    m_Rows = count;
    NeedsLayout();
}
void GridLayout::SetFillsColumns(bool fills) {
    m_FillsColumns = fills;
    NeedsLayout();
}

Vector2Int GridLayout::CountCells() const {
    const int count = std::max(static_cast<int>(Arranged().size()), 1);
    // Rounds up, so a last line that is partly filled counts: 7 children in 3 columns need (7 + 2)
    // / 3 = 3 rows.
    const auto others = [count](int cells) { return (count + cells - 1) / cells; };
    const auto fitting = [&](int axis) {
        // One spacing is added because n cells have only n - 1 gaps: a room of 320 with cells of
        // 100 and spacing 10 gives 330 / 110 = 3. The small addition below keeps rounding from
        // losing a cell that just fits.
        const float room =
            GetRect().Size()[axis] - PaddingBefore(axis) - PaddingAfter(axis) + m_Spacing[axis];
        const float step = m_CellSize[axis] + m_Spacing[axis];
        return step > 0 ? std::clamp(static_cast<int>(std::floor(room / step + 0.001f)), 1, count) : 1;
    };
    if (m_Columns > 0) return {std::min(m_Columns, count), others(m_Columns)};
    if (m_Rows > 0) return {others(m_Rows), std::min(m_Rows, count)};
    if (m_FillsColumns) return {others(fitting(1)), fitting(1)};
    return {fitting(0), others(fitting(0))};
}

LayoutSize GridLayout::MeasureChildren(int axis) {
    const auto length = [&](int cells) {
        return static_cast<float>(cells) * (m_CellSize[axis] + m_Spacing[axis]) - m_Spacing[axis];
    };
    if (Arranged().empty()) return {0, 0, -1};
    // The final width isn't known yet, so the grid asks for at least one column and prefers a
    // nearly square shape: 10 children prefer 4 columns, 430 wide with cells of 100 and spacing
    // 10.
    if (axis == 0 && m_Columns <= 0 && m_Rows <= 0) {
        const int count = static_cast<int>(Arranged().size());
        return {length(1), length(static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count))))), -1};
    }
    const float all = length(CountCells()[axis]);
    return {all, all, -1};
}

void GridLayout::Arrange(int axis) {
    const Vector2Int cells = CountCells();
    const float step = m_CellSize[axis] + m_Spacing[axis];
    const float used = static_cast<float>(cells[axis]) * step - m_Spacing[axis];
    const float room = GetRect().Size()[axis] - PaddingBefore(axis) - PaddingAfter(axis);
    const float start = PaddingBefore(axis) + (room - used) * AlignOn(axis);
    for (std::size_t i = 0; i < Arranged().size(); ++i) {
        const int index = static_cast<int>(i);
        // Both counts are at least 1, so the divisions hold. In 3 columns and 2 rows, index 4
        // lands in column 1, row 1 when rows fill first, and in column 2, row 0 when columns do.
        const Vector2Int cell = m_FillsColumns ? Vector2Int(index / cells.y, index % cells.y)
                                               : Vector2Int(index % cells.x, index / cells.x);
        PlaceChild(*Arranged()[i], axis, start + static_cast<float>(cell[axis]) * step, m_CellSize[axis]);
    }
}

void LayoutItem::Describe(TypeBuilder<LayoutItem>& type) {
    type.Base<UIComponent>()
        .Field("min", &LayoutItem::m_Min)
        .Field("preferred", &LayoutItem::m_Preferred)
        .Field("flexible", &LayoutItem::m_Flexible)
        .Field("priority", &LayoutItem::m_Priority)
        .Field("ignored", &LayoutItem::m_Ignored);
}

// A negative component leaves that axis to the other parts: (50, -1) sets a minimum width only.
void LayoutItem::SetMin(const Vector2& size) {
    m_Min = size;
    NeedsLayout();
}
void LayoutItem::SetPreferred(const Vector2& size) {
    m_Preferred = size;
    NeedsLayout();
}
void LayoutItem::SetFlexible(const Vector2& share) {
    m_Flexible = share;
    NeedsLayout();
}
void LayoutItem::SetIgnored(bool ignored) {
    m_Ignored = ignored;
    NeedsLayout();
}

void FitContent::Describe(TypeBuilder<FitContent>& type) {
    type.Base<UIComponent>().Field("width", &FitContent::m_Width).Field("height", &FitContent::m_Height);
}

void FitContent::SetFit(Fit width, Fit height) {
    m_Width = width;
    m_Height = height;
    NeedsLayout();
}

void FitContent::Arrange(int axis) {
    const Fit fit = axis == 0 ? m_Width : m_Height;
    if (fit == Fit::None) return;
    // Measure has already run for this axis, so a group on the same rectangle answers with its
    // children's current total, padding included.
    const LayoutSize asked = Layout::SizeOf(GetRect(), axis);
    Vector2 size = GetRect().Size();
    size[axis] = fit == Fit::Min ? asked.min : asked.preferred;
    GetRect().SetSize(size);
}

}
