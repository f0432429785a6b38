/*
 * Checks how rows, columns and grids place their children, how a group takes its size from its
 * content, and which changes cause a new arrangement. A test builds a group under the canvas with
 * AddGroup, fills it through AddItem or AddRect, and runs a frame before it measures. PlaceOf
 * reads the result back from the upper left corner, while the rectangles are set up from the lower
 * left.
 */
#include "Engine/UI/Label.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/LayoutGroups.h"
#include "Screen.h"

using namespace Engine;

namespace {

class Layouts : public OnCanvas {
protected:
    template <class T>
    T& AddGroup(const Rect& place) {
        return *AddRect(*root, place, "Group").GetObject().Add<T>();
    }
    // The group replaces the 10 x 10 set at first. In the three wishes x stands for the width and
    // y for the height, and -1 leaves a wish out: such an item gets no width of its own, or no
    // share of the spare room.
    UIRect& AddItem(
        UIComponent& group, const Vector2& min, const Vector2& preferred, const Vector2& flexible) {
        UIRect& rect = AddRect(group.GetObject(), {0, 0, 10, 10}, "Item");
        auto* item = rect.GetObject().Add<LayoutItem>();
        item->SetMin(min);
        item->SetPreferred(preferred);
        item->SetFlexible(flexible);
        return rect;
    }
};

/// A child's place in its parent, from the upper left corner.
Rect PlaceOf(const UIRect& rect) {
    // World y grows upwards, so corner 1 is the upper left one and y is taken as parent minus
    // child. The distances are in world units but the size is in the rectangle's own, so the two
    // agree only at a scale of 1. A parent rectangle is required.
    const auto corners = rect.WorldCorners(), parent = rect.ParentRect()->WorldCorners();
    return {corners[1].x - parent[1].x, parent[1].y - corners[1].y, rect.Size().x, rect.Size().y};
}

}

TEST_F(Layouts, ARowSharesItsRoom) {
    // Padding and gaps take 40 of each width. At 240 that leaves 200 for a wish of 300; the first
    // two can spare 100 each, so both give 50 and end at 50 and 150. At 100 only 60 are left, yet
    // the second keeps its least 100 and the row runs over its edge.
    const struct {
        float width;
        float starts[3], widths[3];
    } cases[] = {
        {600, {10, 120, 330}, {100, 200, 260}}, // what is left goes to the flexible one
        {340, {10, 120, 330}, {100, 200, 0}},   // just enough
        {240, {10, 70, 230}, {50, 150, 0}},     // all give by what they can spare
        {100, {10, 20, 130}, {0, 100, 0}},      // never below the least size
    };
    auto& row = AddGroup<RowLayout>({0, 0, 600, 100});
    // Left, bottom, right, top: the children start 30 below the upper edge and are 100 - 30 - 20 =
    // 50 high, though two of them prefer 10.
    row.SetPadding({10, 20, 10, 30});
    row.SetSpacing(10);
    UIRect* items[] = {&AddItem(row, {0, 0}, {100, 10}, {-1, -1}),
        &AddItem(row, {100, 0}, {200, 10}, {-1, -1}), &AddItem(row, {-1, -1}, {-1, -1}, {1, -1})};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.width);
        row.GetRect().SetWidth(each.width);
        Run();
        for (int i = 0; i < 3; ++i) {
            EXPECT_NEAR(PlaceOf(*items[i]).x, each.starts[i], 0.01f) << i;
            EXPECT_NEAR(PlaceOf(*items[i]).width, each.widths[i], 0.01f) << i;
            EXPECT_NEAR(PlaceOf(*items[i]).y, 30, 0.01f);
            EXPECT_NEAR(PlaceOf(*items[i]).height, 50, 0.01f);
        }
    }
}

TEST_F(Layouts, ChildrenStandWhereTheyAreAligned) {
    auto& column = AddGroup<ColumnLayout>({0, 0, 300, 200});
    column.SetControlsSize(false, false);
    column.SetExpands(false, false);
    UIRect& first = AddRect(column.GetObject(), {0, 0, 60, 20});
    UIRect& second = AddRect(column.GetObject(), {0, 0, 100, 40});
    // An uneven pivot must not shift the result, since it is the corners that are aligned.
    second.SetPivot({0.3f, 0.8f});
    for (int align = 0; align < 9; ++align) {
        SCOPED_TRACE(align);
        column.SetAlign(static_cast<UIAlign>(align));
        Run();
        // The nine values count row by row: the remainder goes across, the quotient down. Together
        // the children are 60 high, which leaves 140 of the 200 free. For 4 both factors are 0.5,
        // so the first stands at 120, 70 and the second at 100, 90.
        const float across = float(align % 3) / 2, down = float(align / 3) / 2;
        EXPECT_NEAR(PlaceOf(first).x, 240 * across, 0.01f);
        EXPECT_NEAR(PlaceOf(second).x, 200 * across, 0.01f);
        EXPECT_NEAR(PlaceOf(first).y, 140 * down, 0.01f);
        EXPECT_NEAR(PlaceOf(second).y, 140 * down + 20, 0.01f);
        EXPECT_EQ(second.Size(), Vector2(100, 40));
    }
}

TEST_F(Layouts, AGridFillsRowsOrColumns) {
    auto& grid = AddGroup<GridLayout>({0, 0, 260, 300});
    grid.SetCellSize({70, 50});
    grid.SetSpacing({10, 5});
    std::vector<UIRect*> cells;
    for (int i = 0; i < 5; ++i)
        cells.push_back(&AddRect(grid.GetObject(), {0, 0, 1, 1}));
    // The fifth cell gives the order away. Three cells and two gaps take 230 of the 260 and a
    // fourth would need 310, so it comes second in the second row, at 70 + 10 and 50 + 5.
    const auto expectLast = [&](float x, float y) {
        Run();
        EXPECT_EQ(PlaceOf(*cells[4]), (Rect{x, y, 70, 50}));
    };
    expectLast(80, 55); // three in a row
    grid.SetColumns(2);
    expectLast(0, 110);
    // 0 lifts the fixed number of columns again. Filling downwards two at a time puts the fifth
    // cell on top of the third column, at 2 * 80.
    grid.SetColumns(0);
    grid.SetFillsColumns(true);
    grid.SetRows(2);
    expectLast(160, 0);
}

TEST_F(Layouts, ContentDecidesOnTheSizeAround) {
    auto& column = AddGroup<ColumnLayout>({0, 0, 300, 1});
    // Only the height follows the content. The width stays at 300, which is what makes the long
    // text wrap.
    column.GetObject().Add<FitContent>()->SetFit(FitContent::Fit::None, FitContent::Fit::Preferred);
    auto* label = AddRect(column.GetObject(), {0, 0, 1, 1}).GetObject().Add<Label>();
    label->SetText("One line");
    Run();
    const float line = column.GetRect().Size().y;
    EXPECT_GT(line, 20);
    EXPECT_LT(line, 80);
    label->SetText("So many words that they need quite a few lines in such a narrow column");
    Run();
    EXPECT_GT(column.GetRect().Size().y, 2.5f * line); // the height follows from the width
    label->SetText("One line");
    Layout::Rebuild(column.GetRect()); // at once
    EXPECT_EQ(column.GetRect().Size().y, line);
}

TEST_F(Layouts, OnlyWhatChangedIsArranged) {
    auto& row = AddGroup<RowLayout>({0, 0, 300, 100});
    auto& other = AddGroup<RowLayout>({0, 100, 300, 100});
    UIRect& a = AddItem(row, {10, 10}, {-1, -1}, {-1, -1});
    UIRect& b = AddItem(row, {20, 10}, {-1, -1}, {-1, -1});
    AddItem(other, {20, 10}, {-1, -1}, {-1, -1});
    Run();
    // Neither an idle frame nor a new scale may raise the count from here.
    std::size_t count = Layout::RebuildCount();
    Run();
    a.GetObject().SetLocalScale({2, 2, 2});
    Run();
    EXPECT_EQ(Layout::RebuildCount(), count);

    // The count is shared by the calls and raised before the comparison, so each call allows
    // exactly one rebuild since the last. An extra Run with a change in between would upset the
    // calls after it.
    const auto expectStart = [&](const UIRect& rect, float x) {
        Run();
        EXPECT_EQ(Layout::RebuildCount(), ++count);
        EXPECT_EQ(PlaceOf(rect).x, x);
    };
    a.GetObject().SetLocalScale({1, 1, 1});
    a.GetObject().SetAsLastSibling();
    expectStart(a, 20);
    b.GetObject().SetActive(false);
    expectStart(a, 0);
    b.GetObject().SetActive(true);
    expectStart(a, 20);
    b.GetObject().Get<LayoutItem>()->SetIgnored(true);
    expectStart(a, 0);
    b.GetObject().Get<LayoutItem>()->SetIgnored(false);
    expectStart(a, 20);
    b.GetObject().Destroy();
    Run(); // closes the gap in the same frame, and cleans up at its end
    EXPECT_EQ(PlaceOf(a).x, 0);
}
