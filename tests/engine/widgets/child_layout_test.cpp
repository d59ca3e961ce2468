/*
 * Checks where a grid and a table put the children of their object. The templates are copied, laid
 * out at once, later or by the first frame, and the children's positions are compared in order. Y
 * runs upward, so further rows have negative values, until the pivot shifts the whole.
 */
#include "engine/widgets/child_layout.h"

#include <gmock/gmock.h>

#include "engine/widgets/widget.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

class ChildLayoutTest : public HeadlessGame {
 public:
  // Lists the children in their order, inactive ones included, and drops z.
  static std::vector<Vec2> Places(const SceneObject& parent) {
    std::vector<Vec2> places;
    for (const Ref<SceneObject>& child : parent.Children()) places.emplace_back(child->LocalPosition());
    return places;
  }
};

} // namespace

TEST_F(ChildLayoutTest, AGridSkipsWhatIsOffAndWorksWhileHidden) {
  const auto grid = Template(R"(<template active="0">
    <grid cell="100 50" perLine="2"/><object at="Row0..4"/><object at="Row1" active="0" x="7"/>
  </template>)")
                        ->Copy();
  const Ref<GridLayout> layout = grid->Get<GridLayout>();
  layout->Reposition();
  // Row1 is off: it keeps its x of 7 and takes no cell, so Row2 moves up into the second one.
  EXPECT_THAT(Places(*grid), ElementsAre(Vec2(0, 0), Vec2(7, 0), Vec2(100, 0), Vec2(0, -50), Vec2(100, -50)));

  // Repositioning that is requested for later runs only once, with the latest state, and even if the layout
  // is hidden.
  layout->RepositionLater();
  layout->RepositionLater();
  grid->Find("Row0")->Destroy();
  // Neither the requests nor the removal have moved anything yet; that happens in the frame.
  EXPECT_EQ(grid->Find("Row2")->LocalPosition().x, 100);
  Frame();
  EXPECT_THAT(Places(*grid), ElementsAre(Vec2(7, 0), Vec2(0, 0), Vec2(100, 0), Vec2(0, -50)));
}

TEST_F(ChildLayoutTest, TheWholeGridHangsOnItsPivot) {
  const auto grid = Template(R"(<template><grid cell="100 50" perLine="2"/><object at="Row0..2" z="3"/>
  </template>)")
                        ->Copy();
  GridLayout& layout = *grid->Get<GridLayout>();
  Frame(); // the layout is applied automatically
  // The layout sets x and y and leaves z to the child.
  EXPECT_EQ(grid->Find("Row2")->LocalPosition(), Vec3(0, -50, 3));
  layout.pivot = {0.5f, 0.5f};
  layout.Reposition();
  // The pivot applies to the span between the first and last positions, here 100 x 50, so half of
  // it is 50 and 25.
  EXPECT_THAT(Places(*grid), ElementsAre(Vec2(-50, 25), Vec2(50, 25), Vec2(-50, -25)));
  layout.pivot = {1, 0};
  layout.downFirst = true;
  layout.Reposition();
  // Going down first, Row1 is below Row0 and Row2 starts the next column. The pivot then shifts
  // everything by -100 and 50.
  EXPECT_THAT(Places(*grid), ElementsAre(Vec2(-100, 50), Vec2(-100, 0), Vec2(0, 50)));
}

TEST_F(ChildLayoutTest, ATableMeasuresWhatIsInIt) {
  const auto table = Template(R"(<template active="0">
    <table columns="2" gap="10 5"/>
    <widget at="A" size="100 20" pivot="0 1"/>
    <widget at="B" size="40 40"/>
    <widget at="C/Icon" size="30 30" y="50"/><widget at="C/Off" size="500 500" active="0"/>
    <widget at="D" size="20 20" scale="2"/>
  </template>)")
                         ->Copy();
  TableLayout& layout = *table->Get<TableLayout>();
  layout.Reposition();
  // The second column starts at 100 + 10, and B is centered 20 further. The second row starts at
  // -(40 + 5). The icon's top is 65 above C, so C goes to -110. D counts with its scale, as 40 x
  // 40, and the inactive widget of 500 doesn't count.
  EXPECT_THAT(Places(*table), ElementsAre(Vec2(0, 0), Vec2(130, -20), Vec2(15, -110), Vec2(130, -65)));
  layout.pivot = {0.5f, 0.5f};
  layout.Reposition();
  // The table is 100 + 10 + 40 wide and 40 + 5 + 40 high; half of that is 75 and 42.5.
  EXPECT_EQ(Vec2(table->Find("A")->LocalPosition()), Vec2(-75, 42.5f));
}
