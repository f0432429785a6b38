#pragma once
#include "Engine/UI/UIComponent.h"

namespace Engine {

enum class UIAlign : std::uint8_t {
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight
};

/// Left, bottom, right and top: [20, 10, 20, 10] in files.
using Padding = Vector4;

/// The base of whatever places the rectangles of its active children.
class LayoutGroup : public UIComponent {
public:
    static void Describe(TypeBuilder<LayoutGroup>& type);

    const Padding& GetPadding() const { return m_Padding; }
    void SetPadding(const Padding& padding);
    UIAlign Align() const { return m_Align; }
    void SetAlign(UIAlign align);

    LayoutSize SizeOn(int axis) const override { return m_Asks[axis]; }
    void Measure(int axis) override;
    bool ArrangesChildren() const final { return true; }
    void Resized() override { NeedsLayout(); }
    void Enabled() override;
    void Disabled() override;

    /// Whether there are other children, or in another order, than it arranged last.
    bool HasOtherChildren() const;
    /// All enabled ones.
    static const std::vector<LayoutGroup*>& All();

protected:
    /// Finds out what all children together ask for.
    virtual LayoutSize MeasureChildren(int axis) = 0;

    const std::vector<UIRect*>& Arranged() const { return m_Children; }
    /// Padding at the beginning and the end of an axis; heights begin at the top.
    float PaddingBefore(int axis) const { return axis == 0 ? m_Padding.x : m_Padding.w; }
    float PaddingAfter(int axis) const { return axis == 0 ? m_Padding.z : m_Padding.y; }
    float AlignOn(int axis) const; ///< 0 at the left or top, 1 at the right or bottom
    /// From the left or top edge of this rectangle; the size stays where none is given.
    void PlaceChild(UIRect& child, int axis, float start, std::optional<float> size = {}) const;

private:
    std::vector<UIRect*> FindChildren() const;

    Padding m_Padding{0, 0, 0, 0};
    UIAlign m_Align = UIAlign::TopLeft;
    std::vector<UIRect*> m_Children; ///< in the last layout; only compared afterwards
    LayoutSize m_Asks[2];
};

/// The base of rows and columns: children follow each other along an axis.
///
/// Where it controls the children's size they get what they ask for, and share what is left over by what is
/// flexible about them. Where it expands them, every child is flexible: by default across the line, not along
/// it.
class LineLayout : public LayoutGroup {
public:
    static void Describe(TypeBuilder<LineLayout>& type);

    float Spacing() const { return m_Spacing; }
    void SetSpacing(float spacing);
    void SetControlsSize(bool width, bool height);
    void SetExpands(bool width, bool height);
    void SetReversed(bool reversed);

    void Arrange(int axis) override;

protected:
    explicit LineLayout(int lineAxis)
        : m_LineAxis(lineAxis), m_ExpandsWidth(lineAxis == 1), m_ExpandsHeight(lineAxis == 0) {}
    LayoutSize MeasureChildren(int axis) override;

private:
    LayoutSize AskChild(const UIRect& child, int axis, bool expands = true) const;
    LayoutSize AddUp(int axis, bool expands) const;

    int m_LineAxis;
    float m_Spacing = 0;
    bool m_ControlsWidth = true, m_ControlsHeight = true;
    bool m_ExpandsWidth, m_ExpandsHeight;
    bool m_Reversed = false;
};

class RowLayout : public LineLayout {
public:
    static void Describe(TypeBuilder<RowLayout>& type);
    RowLayout() : LineLayout(0) {}
};

class ColumnLayout : public LineLayout {
public:
    static void Describe(TypeBuilder<ColumnLayout>& type);
    ColumnLayout() : LineLayout(1) {}
};

/// Children of one size in rows and columns.
class GridLayout : public LayoutGroup {
public:
    static void Describe(TypeBuilder<GridLayout>& type);

    const Vector2& CellSize() const { return m_CellSize; }
    void SetCellSize(const Vector2& size);
    void SetSpacing(const Vector2& spacing);
    /// So many columns, or rows; 0 for as many as fit.
    void SetColumns(int count);
    void SetRows(int count);
    void SetFillsColumns(bool fills); ///< goes down first, then to the right

    void Arrange(int axis) override;

protected:
    LayoutSize MeasureChildren(int axis) override;

private:
    Vector2Int CountCells() const;

    Vector2 m_CellSize{100, 100};
    Vector2 m_Spacing{0, 0};
    int m_Columns = 0;
    int m_Rows = 0;
    bool m_FillsColumns = false;
};

/// Says what room the rectangle asks for, whatever its other components say. Below 0, they decide.
class LayoutItem : public UIComponent {
public:
    static void Describe(TypeBuilder<LayoutItem>& type);

    void SetMin(const Vector2& size);
    void SetPreferred(const Vector2& size);
    void SetFlexible(const Vector2& share);
    void SetIgnored(bool ignored);
    const Vector2& Min() const { return m_Min; }
    const Vector2& Preferred() const { return m_Preferred; }
    const Vector2& Flexible() const { return m_Flexible; }

    LayoutSize SizeOn(int axis) const override { return {m_Min[axis], m_Preferred[axis], m_Flexible[axis]}; }
    int LayoutPriority() const override { return m_Priority; }
    bool IgnoresLayout() const override { return m_Ignored; }

private:
    Vector2 m_Min{-1, -1}, m_Preferred{-1, -1}, m_Flexible{-1, -1};
    int m_Priority = 1;
    bool m_Ignored = false;
};

/// Makes the rectangle as large as what is in it.
class FitContent : public UIComponent {
public:
    static void Describe(TypeBuilder<FitContent>& type);

    enum class Fit : std::uint8_t { None, Min, Preferred };
    void SetFit(Fit width, Fit height);

    void Arrange(int axis) override;
    bool ArrangesItself() const override { return true; }
    void Resized() override { NeedsLayout(); }

private:
    Fit m_Width = Fit::None, m_Height = Fit::None;
};

}
