/*
 * Places the active children of an object in rows and columns. Cells gives each child its column
 * and row, and the Reposition of each layout turns these into positions. GridLayout uses a fixed
 * distance, while TableLayout measures the children first. Rows go downward, which is the negative
 * direction, and `pivot` then shifts the whole area. At the end, a scroll view on the same object
 * or its parent learns that its content has changed.
 */
#include "engine/widgets/child_layout.h"

#include <numeric>

#include "engine/widgets/scroll_view.h"

COMPONENT(GridLayout);
COMPONENT(TableLayout);

namespace {

// Notifies the scroll view if these rows are its whole content. Layouts inside a row don't change the length.
void UpdateScrollView(SceneObject& rows) {
  const Ref<SceneObject> parent = rows.Parent();
  Ref<ScrollView> view = rows.Get<ScrollView>();
  if (!view && parent) view = parent->Get<ScrollView>();
  if (view) view->ContentChanged(rows);
}

} // namespace

void ChildLayout::Describe(Kind<ChildLayout>& kind) {
  kind.Member("pivot", &ChildLayout::pivot);
  // RepositionLater uses this name for the delayed call, so both must match.
  kind.Operation("Reposition", &ChildLayout::Reposition);
}

void ChildLayout::RepositionLater() {
  // Use a delayed call, because it also works for hidden components.
  if (!CallWaits(*this, "Reposition")) CallLater("Reposition", 0);
}

std::vector<ChildLayout::Cell> ChildLayout::Cells(std::size_t perLine, bool downFirst) const {
  std::vector<Cell> cells;
  for (std::size_t i = 0; i < Object().ChildCount(); ++i) {
    SceneObject& child = Object().Child(i);
    if (!child.Active()) continue;
    const std::size_t place = cells.size();
    const std::size_t line = perLine > 0 ? place / perLine : 0, along = perLine > 0 ? place % perLine : place;
    cells.push_back(downFirst ? Cell{&child, line, along} : Cell{&child, along, line});
  }
  return cells;
}

void GridLayout::Describe(Kind<GridLayout>& kind) {
  kind.Extends<ChildLayout>();
  kind.Name("grid");
  kind.Member("cell", &GridLayout::cell);
  kind.Member("perLine", &GridLayout::perLine);
  kind.Member("downFirst", &GridLayout::downFirst);
}

void GridLayout::Reposition() {
  // A negative number counts as 0, so all cells are in one line.
  const auto cells = Cells(static_cast<std::size_t>(std::max(perLine, 0)), downFirst);
  const auto place = [this](const Cell& one) {
    return cell * Vec2(static_cast<float>(one.column), -static_cast<float>(one.row));
  };
  Vec2 last(0);
  // Finds the rightmost column and the lowest row. The last cell alone isn't enough, because its
  // line may be incomplete.
  for (const Cell& one : cells) last = {std::max(last.x, place(one).x), std::min(last.y, place(one).y)};
  // `last.y` is zero or negative for cells of positive size. With three columns and two rows of
  // 100 x 100, `last` is (200, -100). A pivot of (0.5, 0.5) then starts at (-100, 50), so the
  // cells lie evenly around the object.
  const Vec2 start = last * Vec2(-pivot.x, pivot.y - 1);
  for (const Cell& one : cells) {
    one.child->SetLocalPosition({start + place(one), one.child->LocalPosition().z});
  }
  UpdateScrollView(Object());
}

void TableLayout::Describe(Kind<TableLayout>& kind) {
  kind.Extends<ChildLayout>();
  kind.Name("table");
  kind.Member("columns", &TableLayout::columns);
  kind.Member("gap", &TableLayout::gap);
}

void TableLayout::Reposition() {
  const auto cells = Cells(static_cast<std::size_t>(std::max(columns, 0)));
  if (cells.empty()) return;
  std::vector<Rect> bounds;
  std::vector<float> widths, heights;
  for (const Cell& one : cells) {
    // The child's matrix converts its bounds to the coordinates of this object, so scale, rotation
    // and present position are included.
    const Rect& size = bounds.emplace_back(Around(WidgetBounds(*one.child), one.child->LocalMatrix()));
    widths.resize(std::max(widths.size(), one.column + 1));
    heights.resize(std::max(heights.size(), one.row + 1));
    widths[one.column] = std::max(widths[one.column], size.width);
    heights[one.row] = std::max(heights[one.row], size.height);
  }
  // Returns the start of each column or row, from the top left corner. The last value is the end
  // of the whole table.
  const auto starts = [](const std::vector<float>& sizes, float between) {
    std::vector<float> places{0};
    for (const float size : sizes) places.push_back(places.back() + size + between);
    return places;
  };
  const auto lefts = starts(widths, gap.x), tops = starts(heights, gap.y);
  const Vec2 whole(lefts.back() - gap.x, tops.back() - gap.y);
  const Vec2 corner = whole * Vec2(-pivot.x, 1 - pivot.y);
  for (std::size_t i = 0; i < cells.size(); ++i) {
    // Distance from the child's present top left corner to that of its cell. Moving by a distance
    // works wherever the child's own origin is, and a second call with unchanged children moves
    // nothing.
    const Vec2 way(corner.x + lefts[cells[i].column] - bounds[i].x,
                   corner.y - tops[cells[i].row] - bounds[i].Top());
    cells[i].child->SetLocalPosition(cells[i].child->LocalPosition() + Vec3(way, 0));
  }
  UpdateScrollView(Object());
}
