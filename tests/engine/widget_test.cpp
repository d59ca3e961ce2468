/*
 * Checks the geometry and inheritance of widgets: their common bounds, the alpha and depth that
 * come from above, the movement of panels, and the way of a point from world to screen to
 * interface. Expected values are worked out from the sizes and positions in the templates, so a
 * change to one of those changes the numbers below it.
 */
#include "engine/widget.h"

#include "engine/camera.h"
#include "kit/headless_game.h"

class WidgetTest : public HeadlessGame {};

namespace {

// Projections go through floating-point matrices, so points are compared with a small tolerance.
void ExpectNear(Vec2 actual, Vec2 expected) {
  EXPECT_NEAR(actual.x, expected.x, 0.01f);
  EXPECT_NEAR(actual.y, expected.y, 0.01f);
}

} // namespace

TEST_F(WidgetTest, BoundsHoldAllWidgetsBelowOnATemplateToo) {
  const auto window = Template(R"(<template>
    <widget at="Left" x="-100" size="100 40"/>
    <widget at="Left/Above" y="50" size="20 20" pivot="0 0" scale="2"/>
    <widget at="Hidden" active="0" x="500" size="10 10"/>
    <widget at="Off" enabled="0" y="-500" size="10 10"/>
  </template>)");
  // Left spans x -150 to -50 and y -20 to 20. Above starts at its pivot, y 50, and is 40 high
  // because of its scale, so the top is 90 and the height 110. With the inactive and disabled
  // widgets, the right edge moves to 505 and the bottom to -505.
  const Rect seen{-150, -20, 100, 110}, all{-150, -505, 655, 595};
  EXPECT_EQ(WidgetBounds(*window), seen);
  EXPECT_EQ(WidgetBounds(*window, true), all);

  const auto copy = window->Copy();
  // Bounds are measured in the window's own space, so neither a scale of zero nor switching off
  // the window itself may change them.
  copy->SetLocalScale(Vec3(0));
  EXPECT_EQ(WidgetBounds(*copy), seen);
  copy->SetActive(false);
  EXPECT_EQ(WidgetBounds(*copy), seen);
  EXPECT_EQ(WidgetBounds(*copy, true), all);
}

TEST_F(WidgetTest, AlphaCountsForAllBelow) {
  const auto window = Template(R"(<template>
    <panel alpha="0.5"/>
    <widget at="Frame" color="FFFFFF80" enabled="0"/>
    <widget at="Frame/Icon" alpha="0.5"/>
  </template>)")
                          ->Copy();
  const auto icon = window->Find("Frame/Icon")->Get<Widget>();
  // 0.5 of the panel times 128/255 of the frame times 0.5 of the icon is about 0.125. The frame
  // counts although it is disabled.
  EXPECT_NEAR(icon->SeenAlpha(), 0.125f, 0.001f);
  EXPECT_EQ(icon->color.a, 0.5f);
}

TEST_F(WidgetTest, PanelsMoveTheirRegionAndTellOfIt) {
  Panel& panel = NewObject("Panel").Add<Panel>();
  int moves = 0;
  panel.moved.Add([&] { ++moves; });
  panel.SetRegion({0, 10}, {200, 100});
  panel.SetOffset({0, -30});
  panel.SetOffset({0, -30});
  // The region and the first offset count as moves; setting the same offset again doesn't.
  EXPECT_EQ(moves, 2);
  EXPECT_EQ(panel.Region(), (Rect{-100, -70, 200, 100}));

  struct Case {
    Rect bounds;
    Vec2 way;
  };
  // The region spans x -100 to 100 and y -70 to 30. The second bounds end at 60, so they go down
  // by 30. The last ones are larger than the region, so they go 10 left and 30 up until no gap is
  // left.
  const Case cases[] = {
      {{-50, -50, 100, 50}, {0, 0}}, // lies within
      {{-150, 10, 100, 50}, {50, -30}}, // sticks out
      {{-150, -80, 300, 120}, {0, 0}}, // covers it
      {{-90, -120, 300, 120}, {-10, 30}}, // could cover it
  };
  for (const Case& one : cases) EXPECT_EQ(panel.WayInto(one.bounds), one.way);
}

TEST_F(WidgetTest, APanelLiesOnTheOneAboveUnlessItHasADepthOfItsOwn) {
  const auto window = Template(R"(<template>
    <panel depth="7"/><panel at="List"/><panel at="List/Row" depth="2"/>
  </template>)")
                          ->Copy();
  // List has no depth of its own and asks for the panel's, so it follows later changes as well.
  EXPECT_EQ(window->Find("List")->Get<Panel>()->Depth(), 7);
  window->Get<Panel>()->SetDepth(9);
  EXPECT_EQ(window->Find("List")->Get<Panel>()->Depth(), 9);
  EXPECT_EQ(window->Find("List/Row")->Get<Panel>()->Depth(), 2);
}

TEST_F(WidgetTest, APointGoesFromTheWorldToTheInterface) {
  Template(R"(<template name="UI" layer="UI">
    <interface/><interfaceCamera at="Camera"/><widget at="Tag"/></template>)")
      ->Copy();
  Template(R"(<template name="Eye" tag="MainCamera" z="-10" x="3"><camera/></template>)")
      ->Copy()
      ->SetLocalPosition({3, 0, -10});
  const auto tag = FindObject("Tag");
  const auto seeing = InterfaceCamera::Of(*tag);
  ASSERT_TRUE(seeing);

  // In the middle, at the top edge of the view, and behind it.
  const Vec3 middle = Camera::Main()->ToScreen({3, 0, 5});
  // The z of a screen point is the distance in front of the camera: from -10 to 5 is 15. Behind
  // the camera it is negative.
  ExpectNear(Vec2(middle), {640, 360});
  EXPECT_NEAR(middle.z, 15, 0.01f);
  EXPECT_LT(Camera::Main()->ToScreen({3, 0, -12}).z, 0);
  // At a distance of 10, half of a 60 degree view is 10 * tan(30 degrees) high, about 5.77.
  const Vec3 top = Camera::Main()->ToScreen({3, 10 * std::tan(glm::radians(30.0f)), 0});
  tag->SetPosition(seeing->FromScreen(top));
  ExpectNear(Vec2(tag->LocalPosition()), {0, interfaceHeight / 2});
  ExpectNear(Vec2(Camera::Main()->ToScreen(Camera::Main()->FromScreen(top))), Vec2(top));
  // The interface camera sees a world two units high, so the lower right corner is at 1280/720 and
  // -1.
  ExpectNear(Vec2(seeing->FromScreen({1280, 0, 0})), {16 / 9.0f, -1});
}
