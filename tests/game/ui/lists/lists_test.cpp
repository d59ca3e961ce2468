/*
 * Tests two ways of showing long lists with few objects: a NumberList on a scroll view and a
 * CUIListView block. The fixture builds either one in a given shape, slides it, and reads the
 * visible numbers back from the labels. Those are compared with the numbers that should stand
 * there, so the tests don't depend on how the lists reuse their objects. Most tests run through
 * four shapes, vertical and horizontal, with one or several items per line.
 */
#include "app/showrooms/number_list.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/touch_area.h"
#include "kit/headless_game.h"
#include "ui/lists/cui_list_view.h"

namespace {

struct Form {
  std::string_view movement;
  int perLine;
};
constexpr Form shapes[] = {{"Vertical", 1}, {"Vertical", 5}, {"Horizontal", 1}, {"Horizontal", 3}};

// Lists of squares that are 100 wide. Five lines are visible.
class ListTest : public HeadlessGame {
 public:
  // Replaces the list by a new one. The view is 500 long in the direction of movement and perLine
  // * 100 across: {"Horizontal", 3} gives 500 by 300.
  void Show(Form shown, std::string_view more = {}) {
    if (ui) ui->DestroyNow();
    shape = shown;
    // The direction in which the panel slides to reveal later lines: up for vertical lists, left
    // for horizontal ones.
    onward = shape.movement == "Vertical" ? Vec2(0, 1) : Vec2(-1, 0);
    const Vec2 size = glm::mix(Vec2(shape.perLine * 100), Vec2(500), glm::abs(onward));
    ui = Interface(fmt::format(R"(<scrollView at="List" size="{} {}" movement="{}"/>{})", size.x, size.y,
                               shape.movement, more));
    view = ui->Find("List")->Get<ScrollView>();
    Frame();
  }
  // The returned list belongs to the scene and is gone after the next call of Show.
  NumberList& ShowNumbers(Form shown, int count) {
    Show(shown, fmt::format(R"(<NumberList at="List" column_limit="{}"/>)", shown.perLine));
    NumberList& numbers = *view->Object().Get<NumberList>();
    numbers.Count(count);
    return numbers;
  }
  void ShowBlock(Form shown, int items) {
    Show(
        shown,
        R"(<scrollBar at="Bar" x="600" size="8 500"/><include template="Prefabs/Showroom/NumberRow" at="Row"/>)");
    count = items;
    block.m_ItemList = view->Object();
    block.m_Item = ui->Find("Row");
    block.m_Scrollbar = ui->Find("Bar")->Get<ScrollBar>();
    // The block asks for the count each time through this callback, so a test changes the member
    // count and then calls Refresh. The callbacks must be set before Init.
    block.OnGetItemCount = [this] { return count; };
    block.OnUpdateItem = [](int index, SceneObject& item) { item.Get<NumberRow>()->SetScrollItem(index); };
    block.Init();
  }
  void Scroll(float way) {
    view->ClippedPanel()->Slide(onward * way);
    Frame();
  }

  // Returns the visible numbers in reading order.
  std::vector<int> Seen() const {
    std::map<std::pair<float, float>, int> seen;
    for (const Ref<SceneObject>& item : view->Object().Children()) {
      const Vec2 place(item->LocalPosition());
      // Spare objects that are switched off or lie outside the visible region don't count.
      if (!item->Active() || !view->ClippedPanel()->Region().Contains(place)) continue;
      // The map sorts by line first and by place within the line second. Lines of a vertical list
      // go down, towards smaller y, hence the changed sign.
      seen[onward.y > 0 ? std::pair(-place.y, place.x) : std::pair(place.x, -place.y)] =
          std::stoi(item->GetBelow<Label>()->Text());
    }
    std::vector<int> numbers;
    for (const auto& entry : seen) numbers.push_back(entry.second);
    return numbers;
  }
  std::vector<int> FromLine(int line, int total) const {
    std::vector<int> numbers;
    for (int i = line * shape.perLine; i < std::min((line + 5) * shape.perLine, total); ++i)
      numbers.push_back(i);
    return numbers;
  }
  // Scrolls three lines at a time. The list mustn't jump back meanwhile.
  void ExpectEveryLine(int total) {
    // The first visible line when the list is at its end, with a last line that may be incomplete.
    // 1,000 numbers at three per line make 334 lines, so it is 329. The list must have at least
    // five lines.
    const int last = (total + shape.perLine - 1) / shape.perLine - 5;
    int line = 0;
    for (const int goal : {last, 0}) {
      while (line != goal) {
        // The last step may be shorter: 329 lines are 109 steps of three and one of two.
        const int step = std::clamp(goal - line, -3, 3);
        line += step;
        Scroll(step * 100);
        ASSERT_EQ(Seen(), FromLine(line, total)) << shape.movement << shape.perLine;
        ASSERT_LE(glm::length(view->WayBack()), 1);
      }
    }
  }

  Form shape{};
  Vec2 onward;
  Ref<SceneObject> ui;
  Ref<ScrollView> view;
  CUIListView block;
  int count = 0;
};

} // namespace

TEST_F(ListTest, AScrollViewShowsEveryRecordWithFewObjects) {
  for (const Form& each : shapes) {
    ShowNumbers(each, 1'000);
    ExpectEveryLine(1'000);
    // The number of objects is 26 lines, however many records there are.
    EXPECT_EQ(view->Object().ChildCount(), 26 * each.perLine);
  }
}

TEST_F(ListTest, AScrollViewTellsOfItsEndOnceEachTime) {
  for (const Form& each : shapes) {
    int ends = 0;
    ShowNumbers(each, 8 * each.perLine).onScrollEnd = [&ends] { ++ends; };
    // Eight lines leave 300 to scroll in a view of 500. The steps add up to -50, 290, 330, 350,
    // 250 and 350. The end is passed at 330, not told again at 350, and told a second time only
    // after the list has been back at 250.
    for (const auto& [way, expected] : {std::pair(-50, 0), {340, 0}, {40, 1}, {20, 1}, {-100, 1}, {100, 2}}) {
      Scroll(way);
      EXPECT_EQ(ends, expected) << each.movement << way;
    }
  }
}

TEST_F(ListTest, AScrollViewFollowsFewerRecordsAndStartsAnew) {
  for (const Form& each : shapes) {
    NumberList& numbers = ShowNumbers(each, 100 * each.perLine);
    Scroll(9'500);
    for (const int lines : {99, 50, 2}) {
      numbers.Count(lines * each.perLine);
      EXPECT_EQ(Seen(), FromLine(std::max(lines - 5, 0), lines * each.perLine)) << each.movement << lines;
      Frame();
      EXPECT_LE(glm::length(view->WayBack()), 1);
    }
    numbers.Count(0);
    EXPECT_TRUE(Seen().empty());
    numbers.Count(100 * each.perLine);
    Scroll(3'000);
    numbers.Reset();
    Frame();
    EXPECT_EQ(Seen(), FromLine(0, 100 * each.perLine));
  }
}

TEST_F(ListTest, AScrollViewKeepsWhatItWasGivenBeforeItStarted) {
  for (const bool hidden : {false, true}) {
    shape = shapes[0];
    onward = {0, 1};
    ui = Interface(fmt::format(R"(<object at="Window" active="{}"/>
      <scrollView at="Window/List" size="100 500"/><NumberList at="Window/List"/>)",
                               hidden ? 0 : 1));
    view = ui->Find("Window/List")->Get<ScrollView>();
    NumberList& numbers = *view->Object().Get<NumberList>();
    // Count and Reset are called before the first frame, when the list hasn't started. In the
    // hidden case it doesn't start until its window is activated, and the count must have been
    // kept until then.
    numbers.Count(100);
    numbers.Reset();
    Frame();
    ui->Find("Window")->SetActive(true);
    Frame();
    ExpectEveryLine(100);
    ui->DestroyNow();
  }
}

TEST_F(ListTest, AFingerFlingsAScrollView) {
  ShowNumbers(shapes[1], 1'000);
  Frame();
  Press("List");
  // The finger moves 240, which is less than three lines. A first number over 40 means more than
  // eight lines, so the rest must come from the momentum after the release.
  for (int i = 0; i < 4; ++i) Move({0, 60});
  Release();
  Wait(3);
  EXPECT_GT(Seen().front(), 40);
  EXPECT_EQ(Seen(), FromLine(Seen().front() / 5, 1'000));
}

TEST_F(ListTest, ABlockShowsEveryItemWithFewObjects) {
  for (const Form& each : shapes) {
    ShowBlock(each, 1'000);
    ExpectEveryLine(1'000);
    // Five visible lines and two spare ones.
    EXPECT_EQ(view->Object().ChildCount(), 7 * each.perLine);
  }
}

TEST_F(ListTest, ABlockSpringsToItsFocusAndBackWhenItsDataShrink) {
  for (const Form& each : shapes) {
    ShowBlock(each, 100 * each.perLine);
    block.SetFocus(count, false);
    Wait(2);
    EXPECT_EQ(Seen(), FromLine(95, count));
    EXPECT_FLOAT_EQ(block.m_Scrollbar->Value(), 1);
    // Five of 100 lines are visible, which makes 0.05.
    EXPECT_NEAR(block.m_Scrollbar.As<ScrollBar>()->Seen(), 0.05f, 1e-4f);

    count = 3;
    block.Refresh();
    Wait(2);
    EXPECT_EQ(Seen(), FromLine(0, 3));
    EXPECT_EQ(block.GetItem(2)->name, "2");
    // Three items fit into the view in each shape, so there is nothing left to scroll.
    EXPECT_FALSE(view->Enabled());
  }
}

TEST_F(ListTest, ABlockThatIsHeldWhileItsDataShrinkComesBack) {
  ShowBlock(shapes[0], 6);
  Press("UI/List");
  Move({0, -60});
  // The data shrink while the finger still holds the list away from its start. Three items need no
  // scrolling, so after the release the list has to find its way back to the top.
  count = 3;
  block.Refresh();
  Release();
  Wait(2);
  EXPECT_EQ(view->Fraction(), Vec2(0));
  EXPECT_NEAR(view->ClippedPanel()->Region().Top(), view->Bounds().Top(), 1);
}

TEST_F(ListTest, AFingerOnARowTapsNoneThatTakesItsPlace) {
  ShowBlock(shapes[0], 4);
  int taps = 0;
  block.GetItem(1)->GetOrAdd<TouchArea>().click.Add([&taps] { ++taps; });
  // In the first pass the count stays at 4, so the refresh mustn't spoil the tap. In the second it
  // falls to 3 under the finger, and the release must not count as a tap any more.
  for (const int left : {4, 3}) {
    Press("List/1");
    count = left;
    block.Refresh();
    Release();
  }
  EXPECT_EQ(taps, 1);
}

TEST_F(ListTest, RefreshingLeavesABlockWhereItIs) {
  ShowBlock(shapes[0], 6);
  block.Refresh();
  Wait(1);
  EXPECT_EQ(Seen(), FromLine(0, 6));
}

TEST_F(ListTest, AnItemWiderThanTheViewStillGetsAColumn) {
  ShowBlock(shapes[0], 10);
  // With the padding an item takes 300 of a view that is 100 wide, so not even one column fits by
  // calculation.
  block.m_ItemPadding = {200, 5};
  block.Init(true);
  // Ten rows of 100 with a padding of 5 between them, but none after the last: 1,045.
  EXPECT_EQ(block.GetContentsSize(), 10 * 105 - 5);
}
