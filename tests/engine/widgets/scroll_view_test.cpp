#include "engine/widgets/scroll_view.h"

#include "engine/widgets/child_layout.h"
#include "engine/widgets/touch_area.h"
#include "kit/headless_game.h"

namespace {

// A list of ten rows, each 100 high, of which five can be seen.
constexpr std::string_view tenRows = R"(
  <scrollView at="List" size="400 500"/>
  <widget at="List/Row0..9" size="400 100"/><touch at="List/Row0..9"/>
  <grid at="List" cell="400 100" perLine="1"/>)";

class ScrollViewTest : public HeadlessGame {
 public:
  void Show(std::string_view elements) {
    ui = Interface(elements);
    view = ui->Find("List")->Get<ScrollView>();
    panel = view->ClippedPanel();
    Frame();
    view->Reset();
  }
  Vec2 Place() const { return Vec2(view->Object().LocalPosition()); }

  Ref<SceneObject> ui;
  Ref<ScrollView> view;
  Ref<Panel> panel;
};

} // namespace

TEST_F(ScrollViewTest, TheObjectMovesAndTheRegionStays) {
  Show(tenRows);
  int moves = 0;
  panel->moved.Add([&] { ++moves; });
  // The first row is at the top of the region. The rows reach from 50 down to -950.
  EXPECT_EQ(Place(), Vec2(0, 200));
  EXPECT_EQ(panel->Offset(), Vec2(0, -200));
  EXPECT_EQ(panel->Region(), (Rect{-200, -450, 400, 500}));

  const struct {
    Vec2 fraction;
    float y;
  } cases[] = {{{0, 1}, 700}, {{0.7f, 0.5f}, 450}, {{0, 0}, 200}};
  for (const auto& [fraction, y] : cases) {
    view->SetFraction(fraction);
    EXPECT_EQ(Place(), Vec2(0, y));
    EXPECT_EQ(panel->Offset(), Vec2(0, -y));
    EXPECT_EQ(view->Fraction(), Vec2(0, fraction.y));
  }
  EXPECT_EQ(moves, 3);

  // Beyond the end, the list moves back down.
  panel->Slide({0, 520});
  EXPECT_EQ(view->WayBack(), Vec2(0, -20));
  view->PullBack();
  Frame();
  EXPECT_GT(Place().y, 701);
  Frame(60);
  EXPECT_EQ(Place(), Vec2(0, 700));
  EXPECT_EQ(panel->Offset(), Vec2(0, -700));
}

TEST_F(ScrollViewTest, ItFollowsContentThatBecomesShorter) {
  Show(tenRows);
  const auto leave = [this](int rows) {
    for (int i = 0; i < 10; ++i) ui->Find(fmt::format("List/Row{}", i))->SetActive(i < rows);
    ui->Find("List")->Get<GridLayout>()->Reposition();
  };
  for (const auto& [rows, y] : {std::pair(10, 700), {9, 600}, {6, 300}, {2, 200}}) {
    leave(10);
    view->SetFraction({0, 1});
    leave(rows);
    Frame();
    EXPECT_EQ(Place(), Vec2(0, y));
  }
  // If rows disappear while a finger touches the list, it only moves back afterwards: the finger may be about
  // to tap.
  leave(10);
  view->SetFraction({0, 1});
  Press("UI/List/Row8");
  leave(9);
  Frame();
  EXPECT_EQ(Place(), Vec2(0, 700));
  Release();
  EXPECT_EQ(Place(), Vec2(0, 600));
  // If the finger drags the list meanwhile, the list also moves back when the finger is lifted.
  view->Reset();
  Press("UI/List/Row1");
  Move({0, -40});
  leave(2);
  Release();
  EXPECT_EQ(Place(), Vec2(0, 200));
  // If the content begins below a margin, the margin stays when a row disappears.
  leave(9);
  view->Reset();
  panel->Slide({0, -10});
  leave(8);
  Frame();
  EXPECT_EQ(Place(), Vec2(0, 190));
}

TEST_F(ScrollViewTest, RowsPassDragsOn) {
  Show(tenRows);
  int drags = 0;
  view->dragFinished.Add([&] { ++drags; });
  Press("UI/List/Row1");
  Move({0, 30});
  EXPECT_EQ(Place(), Vec2(0, 230));
  Move({50, 70});
  EXPECT_EQ(Place(), Vec2(0, 300));
  Release();
  EXPECT_EQ(drags, 1);
  // The list glides on, and then stops.
  Frame();
  EXPECT_GT(Place().y, 300);
  Frame(180);
  const Vec2 rest = Place();
  Frame();
  EXPECT_EQ(Place(), rest);

  // If the finger moves sideways, or if the list is off, the list doesn't move.
  Press("UI/List/Row5");
  Move({30, 10});
  Release();
  view->SetEnabled(false);
  Press("UI/List/Row5");
  Move({0, 30});
  Release();
  EXPECT_EQ(Place(), rest);
  EXPECT_EQ(drags, 1);
}

TEST_F(ScrollViewTest, ADragOutlivesItsRow) {
  Show(tenRows);
  Press("UI/List/Row1");
  const Vec2 finger = Touches()[0].position;
  // Several steps may come in one frame.
  for (const float y : {20, 25, 30}) PostInput(TouchEvent{0, TouchPhase::Moved, finger + Vec2(0, y)});
  Frame();
  EXPECT_EQ(Place(), Vec2(0, 230));
  ui->Find("List/Row1")->Destroy();
  Frame();
  Move({0, 10});
  EXPECT_EQ(Place(), Vec2(0, 240));
  Release();
  Frame(180);
  EXPECT_EQ(view->WayBack(), Vec2(0));
}

TEST_F(ScrollViewTest, ATapDoesNotGoOnWithTheDragBeforeIt) {
  Show(tenRows);
  Press("UI/List/Row1");
  PostInput(TouchEvent{0, TouchPhase::Ended, Touches()[0].position + Vec2(0, 40)});
  Frame();
  Tap("UI/List/Row2");
  Frame(30);
  EXPECT_EQ(Place(), Vec2(0, 240));
}

TEST_F(ScrollViewTest, AnEndIsPulledSlowlyAndSpringsBack) {
  Show(tenRows);
  Press("UI/List/Row1");
  Move({0, -40});
  Move({0, -40});
  EXPECT_EQ(Place(), Vec2(0, 140));
  Release();
  Frame(60);
  EXPECT_EQ(Place(), Vec2(0, 200));
}

TEST_F(ScrollViewTest, ABarShowsWhereItStands) {
  Show(std::string(tenRows) + R"(<scrollBar at="Bar" size="10 200"/>)");
  view->bar = ui->Find("Bar")->Get<ScrollBar>();
  view->SetFraction({0, 0.5f});
  Frame();
  EXPECT_EQ(view->bar->Value(), 0.5f);
  EXPECT_EQ(view->bar->bar->Size(), Vec2(10, 100));
  EXPECT_EQ(view->bar->bar->Object().LocalPosition(), Vec3(0));
  view->Reset();
  Frame();
  EXPECT_EQ(view->bar->bar->Object().LocalPosition(), Vec3(0, 50, 0));
}

TEST_F(ScrollViewTest, WhatFitsDoesNotMove) {
  Show(R"(<scrollView at="List" size="400 500"/>
    <widget at="List/Row" size="400 100"/><touch at="List/Row"/>)");
  EXPECT_EQ(Place(), Vec2(0, 200));
  EXPECT_EQ(view->Fraction(), Vec2(0, 0));
  Press("UI/List/Row");
  Move({0, -40});
  Release();
  view->SetFraction({0, 1});
  EXPECT_EQ(Place(), Vec2(0, 200));
}

TEST_F(ScrollViewTest, ARowCanBeBoundToOtherViews) {
  Show(R"(
    <scrollView at="Wide" size="200 100" movement="Horizontal"/>
    <widget at="Wide/Long" size="900 100"/>
    <scrollView at="List" size="200 100" y="-200"/><widget at="List/High" size="200 900"/>
    <widget at="Free" size="100 100" y="200"/><touch at="Free"/>
    <dragScroll at="Free" scrollView="List" sideways="Wide"/>)");
  const Ref<SceneObject> wide = ui->Find("Wide");
  const Vec2 start = Place();
  const struct {
    Vec2 drag, list, wide;
  } cases[] = {{{-33, 3}, {0, 0}, {-33, 0}}, {{-30, 3}, {0, 3}, {0, 0}}};
  for (const auto& one : cases) {
    view->Reset();
    wide->Get<ScrollView>()->Reset();
    const Vec2 before(wide->LocalPosition());
    Press("UI/Free");
    Move(one.drag);
    EXPECT_EQ(Place() - start, one.list);
    EXPECT_EQ(Vec2(wide->LocalPosition()) - before, one.wide);
    Release();
  }
}

TEST_F(ScrollViewTest, TheNearestRowSnapsToTheCenter) {
  Show(tenRows);
  SnapToCenter& snap = view->Object().Add<SnapToCenter>();
  std::string told;
  snap.centered.Add([&](const Ref<SceneObject>& row) { told += row->name; });
  Frame();
  Press("UI/List/Row2");
  Move({0, 160});
  Frame(30); // the finger stays still
  Release();
  EXPECT_EQ(told, "Row4");
  Tap("UI/List/Row4"); // while it is still moving
  Frame(120);
  EXPECT_EQ(Place(), Vec2(0, 400));
  EXPECT_EQ(panel->Region().Center().y, snap.Centered()->LocalPosition().y);

  // The first row can be centred, too, although nothing is above it. With a strong spring, the list is there
  // at once.
  snap.strength = 1000;
  snap.CenterOn(view->Object().Find("Row0"));
  Frame();
  Tap("UI/List/Row0");
  EXPECT_EQ(Place(), Vec2(0, 0));
  EXPECT_EQ(told, "Row4Row0");
}

TEST_F(ScrollViewTest, TheWheelScrollsTheListUnderTheMouse) {
  Show(std::string(tenRows) + R"(<widget at="Ground" x="400" size="100 100"/><touch at="Ground"/>)");
  const auto turn = [this](std::string_view place, float notches) {
    PostInput(HoverEvent{ui->Find(place)->Get<TouchArea>()->OnScreen()});
    PostInput(WheelEvent{notches});
    Frame();
    const float seen = WheelTurn(); // turn that the list leaves for the game
    Frame(120);
    return seen;
  };
  const float start = Place().y;
  EXPECT_EQ(turn("List/Row1", -1), 0);
  EXPECT_NEAR(Place().y - start, 120, 3);
  EXPECT_EQ(turn("List/Row3", 3), 0);
  EXPECT_NEAR(Place().y, start, 1) << "no farther than its start";
  EXPECT_EQ(turn("Ground", -2), -2);
  EXPECT_NEAR(Place().y, start, 1);
}

TEST_F(ScrollViewTest, AShortSwipeLeavesTheFirstCard) {
  Show(R"(
    <scrollView at="List" size="500 100" movement="Horizontal"/>
    <widget at="List/Card0..4" size="300 100"/><touch at="List/Card0..4"/>
    <grid at="List" cell="300 100" perLine="5"/>)");
  SnapToCenter& snap = view->Object().Add<SnapToCenter>();
  Frame();
  snap.CenterOn(ui->Find("List/Card0"));
  Frame(120);
  const auto swipe = [&](float way) {
    Press(fmt::format("UI/List/{}", snap.Centered()->name));
    for (int i = 0; i < 5; ++i) Move({way / 5, 0});
    Frame(30); // the finger stays still
    Release();
    Frame(120);
    return snap.Centered()->name;
  };
  EXPECT_EQ(swipe(-160), "Card1");
  EXPECT_EQ(swipe(160), "Card0");
  snap.Turn(1);
  snap.Turn(1);
  EXPECT_EQ(snap.Centered()->name, "Card2");
  Frame(120);
  snap.TurnWheel(1);
  EXPECT_EQ(snap.Centered()->name, "Card1");
}
