/*
 * Checks where widgets lie, what covers what, and how cameras turn an interface into a picture.
 * Some tests read sizes and bounds directly, others draw into a canvas and look at its vertices,
 * and a few render a whole picture and compare pixels. The expected numbers follow from the markup
 * at the top of each test, where positions are measured from the middle and y points up.
 */
#include "engine/widgets/widget.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/canvas.h"
#include "engine/physics/physics.h"
#include "engine/widgets/interface_view.h"
#include "engine/widgets/sprite.h"
#include "kit/headless_game.h"

class WidgetTest : public HeadlessGame {};

namespace {

// Projected points are rounded, so they are compared with a tolerance.
void ExpectNear(Vec2 actual, Vec2 expected) {
  EXPECT_NEAR(actual.x, expected.x, 0.01f);
  EXPECT_NEAR(actual.y, expected.y, 0.01f);
}

// Returns the first letters of the colours of all drawn widgets, from back to front.
std::string Drawn(const SceneObject& ui) {
  Canvas canvas;
  InterfaceView().Draw(*ui.Find("Camera")->Get<InterfaceCamera>(), canvas);
  std::string colors;
  // Four vertices make up one rectangle, and the first stands for its colour.
  for (std::size_t i = 0; i < canvas.Vertices().size(); i += 4) {
    const std::uint32_t color = canvas.Vertices()[i].color;
    // Red is in the lowest byte and green in the next. Whatever is neither counts as blue, so
    // tests should use these three pure colours.
    colors += (color & 0xFF) > 99 ? 'R' : (color >> 8 & 0xFF) > 99 ? 'G' : 'B';
  }
  // Only equal neighbours are merged, so a colour that returns further in front would still appear
  // twice.
  colors.erase(std::unique(colors.begin(), colors.end()), colors.end()); // a sprite has several parts
  return colors;
}

} // namespace

TEST_F(WidgetTest, DepthsOfPanelsAndWidgetsSayWhatCoversWhat) {
  ExpectError("there is no sprite common/nothing");
  const auto ui = Interface(R"(
    <panel at="High" depth="3"/><sprite at="High/Red" name="common/plain" size="4 4" color="FF0000"/>
    <panel at="Low" depth="2"/><sprite at="Low/Green" depth="9" name="common/plain" size="4 4" color="00FF00"/>
    <sprite at="Low/Blue" depth="8" name="common/plain" size="4 4" color="0000FF"/>
    <sprite at="Low/Blue" name="common/nothing" size="4 4"/><sprite at="Low" name=" " size="4 4"/>)");
  // Panels are sorted first: Low with 2 lies behind High with 3, although Green has a depth of 9.
  // Within Low, Blue with 8 lies behind Green with 9. The sprites with the unknown and the blank
  // name add no colour.
  EXPECT_EQ(Drawn(*ui), "BGR");
  // With a depth of 4, all of Low moves in front of High, and the order within it stays.
  ui->Find("Low")->Get<Panel>()->SetDepth(4);
  EXPECT_EQ(Drawn(*ui), "RBG");
  ui->Find("Low/Blue")->Get<Sprite>()->SetDepth(10);
  EXPECT_EQ(Drawn(*ui), "RGB");
  // There are three ways to hide a widget, and each can be undone separately.
  const auto green = ui->Find("Low/Green");
  green->SetActive(false);
  EXPECT_EQ(Drawn(*ui), "RB");
  green->SetActive(true);
  green->Get<Widget>()->SetEnabled(false);
  EXPECT_EQ(Drawn(*ui), "RB");
  green->Get<Widget>()->SetEnabled(true);
  ui->Find("Low")->Get<Panel>()->SetAlpha(0);
  EXPECT_EQ(Drawn(*ui), "R");
}

TEST_F(WidgetTest, ASpriteTakesItsAtlasFromItsName) {
  Sprite& sprite = NewObject("Sprite").Add<Sprite>();
  sprite.SetName("common/check");
  EXPECT_EQ(sprite.Size(), Vec2(26, 26));
  // A name without an atlas before the slash must still lead to one.
  sprite.SetName("arrow");
  EXPECT_TRUE(sprite.GetAtlas());
  sprite.SetSize({50, 40});
  sprite.SetName("thumb");
  // A size that was set by hand outlives the change of the name, until the natural size is asked
  // for.
  EXPECT_EQ(sprite.Size(), Vec2(50, 40));
  sprite.TakeNaturalSize();
  EXPECT_EQ(sprite.Size(), Vec2(30, 30));
  EXPECT_EQ(sprite.Object().Copy()->Get<Sprite>()->NaturalSize(), Vec2(30, 30));
}

TEST_F(WidgetTest, BoundsHoldAllWidgetsBelowOnATemplateToo) {
  const auto window = Template(R"(<template>
    <widget at="Left" x="-100" size="100 40"/>
    <widget at="Left/Above" y="50" size="20 20" pivot="0 0" scale="2"/>
    <widget at="Hidden" active="0" x="500" size="10 10"/>
    <widget at="Off" enabled="0" y="-500" size="10 10"/>
  </template>)");
  // Left covers -150 to -50 and -20 to 20. Above starts at its own lower left corner, (-100, 50),
  // and is 40 wide and high because of its scale, so the top is at 90: 100 by 110 in all. Hidden
  // extends the right edge to 505 and Off the lower one to -505, which makes 655 by 595.
  const Rect seen{-150, -20, 100, 110}, all{-150, -505, 655, 595};
  EXPECT_EQ(WidgetBounds(*window), seen);
  EXPECT_EQ(WidgetBounds(*window, true), all);

  const auto copy = window->Copy();
  // Bounds are measured in the space of the object itself, so a window that is scaled to nothing,
  // as at the start of an animation, keeps its size.
  copy->SetLocalScale(Vec3(0));
  EXPECT_EQ(WidgetBounds(*copy), seen);
  // Being inactive hides widgets below the object, but not the object that is asked.
  copy->SetActive(false);
  EXPECT_EQ(WidgetBounds(*copy), seen);
  EXPECT_EQ(WidgetBounds(*copy, true), all);
}

TEST_F(WidgetTest, AlphaCountsForAllBelow) {
  const auto ui = Interface(R"(
    <panel at="Window" alpha="0.5"/>
    <widget at="Window/Frame" color="FFFFFF80" enabled="0"/>
    <sprite at="Window/Frame/Icon" name="common/plain" size="4 4" alpha="0.5"/>)");
  Canvas canvas;
  InterfaceView().Draw(*ui->Find("Camera")->Get<InterfaceCamera>(), canvas);
  ASSERT_FALSE(canvas.Vertices().empty());
  // The panel gives 0.5, the colour of Frame 128 / 255 and the sprite 0.5. Frame is switched off
  // and draws nothing, but its alpha still counts for what is below it.
  EXPECT_EQ(canvas.Vertices()[0].color >> 24, 32); // an eighth of 255
}

TEST_F(WidgetTest, PanelsMoveTheirRegionAndTellOfIt) {
  Panel& panel = NewObject("Panel").Add<Panel>();
  int moves = 0;
  panel.moved.Add([&] { ++moves; });
  panel.SetRegion({0, 10}, {200, 100});
  panel.SetOffset({0, -30});
  panel.SetOffset({0, -30});
  // SetRegion and the first SetOffset each tell of a move. The second SetOffset changes nothing,
  // so it is silent.
  EXPECT_EQ(moves, 2);
  EXPECT_EQ(panel.Region(), (Rect{-100, -70, 200, 100}));

  struct Case {
    Rect bounds;
    Vec2 way;
  };
  // The panel reaches from -100 to 100 and from -70 to 30. The second rectangle must go right by
  // 50 and down by 30 to lie within it. The last one is larger than the panel, so it moves until
  // no gap is left: from -90 to -100 at the left, and from 0 to 30 at the top.
  const Case cases[] = {
      {{-50, -50, 100, 50}, {0, 0}}, // lies within the panel
      {{-150, 10, 100, 50}, {50, -30}}, // sticks out of the panel
      {{-150, -80, 300, 120}, {0, 0}}, // covers the panel
      {{-90, -120, 300, 120}, {-10, 30}}, // is large enough to cover the panel
  };
  for (const Case& one : cases) EXPECT_EQ(panel.WayInto(one.bounds), one.way);
}

TEST_F(WidgetTest, APanelLiesOnTheOneAboveUnlessItHasADepthOfItsOwn) {
  const auto window = Template(R"(<template>
    <panel depth="7"/><panel at="List"/><panel at="List/Row" depth="2"/>
  </template>)")
                          ->Copy();
  EXPECT_EQ(window->Find("List")->Get<Panel>()->Depth(), 7);
  // List has no depth of its own and follows the panel above it even after a later change. Row
  // keeps its 2.
  window->Get<Panel>()->SetDepth(9);
  EXPECT_EQ(window->Find("List")->Get<Panel>()->Depth(), 9);
  EXPECT_EQ(window->Find("List/Row")->Get<Panel>()->Depth(), 2);
}

TEST_F(WidgetTest, AnInterfaceCameraClearsAndDrawsAllOfItsLayers) {
  const auto ui = Interface(R"(<interfaceCamera at="Front" order="20" layers="Notify" background="0000FF"/>
    <sprite at="Red" name="common/plain" size="2000 2000" color="FF0000"/>
    <model at="Green" layer="Notify" solid="Box" y="-50" z="-900" size="100 100 100" color="00FF00" shadow="0"/>)");
  // One pixel covers 20 units here. The box is about 5 pixels wide and touches the middle, (32,
  // 18), while the corner at (2, 2) shows only what lies behind it.
  SetScreenSize({64, 36});
  // The front camera doesn't clear the colour yet, so the red of the camera below remains in the
  // corner.
  EXPECT_EQ(Look().At(2, 2)[0], 255);
  ui->Find("Front")->Get<Camera>()->clear = ClearMode::Color;
  const Bitmap picture = Look();
  EXPECT_THAT(std::span(picture.At(2, 2), 3), testing::ElementsAre(0, 0, 255));
  EXPECT_GT(picture.At(32, 18)[1], picture.At(32, 18)[2] + 50);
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

  // Points in the middle of the view, behind the camera, and at the top edge of the view.
  const Vec3 middle = Camera::Main()->ToScreen({3, 0, 5});
  ExpectNear(Vec2(middle), {640, 360});
  EXPECT_NEAR(middle.z, 15, 0.01f);
  EXPECT_LT(Camera::Main()->ToScreen({3, 0, -12}).z, 0);
  // At a distance of 10, the view reaches 10 * tan(30°), about 5.77, above its middle. The depth
  // in z is needed to find the way back from the screen to the same point.
  const Vec3 top = Camera::Main()->ToScreen({3, 10 * std::tan(glm::radians(30.0f)), 0});
  tag->SetPosition(seeing->FromScreen(top));
  ExpectNear(Vec2(tag->LocalPosition()), {0, interfaceHeight / 2});
  ExpectNear(Vec2(Camera::Main()->ToScreen(Camera::Main()->FromScreen(top))), Vec2(top));
  ExpectNear(Vec2(Camera::Main()->ToViewport({3, 0, 5})), {0.5f, 0.5f});
  // In the world, the interface is 2 units high, so its lower right corner lies at (16/9, -1) on
  // this screen.
  ExpectNear(Vec2(seeing->FromViewport({1, 0, 0})), {16 / 9.0f, -1});
  EXPECT_NEAR(Angle(ScreenRay(*Camera::Main(), Vec2(top)).direction, FromEuler({-30, 0, 0}) * forward), 0,
              0.1f);
  ExpectNear(Vec2(seeing->FromScreen({1280, 0, 0})), {16 / 9.0f, -1});
}

TEST_F(WidgetTest, APanelFadesOutAtItsSoftEdges) {
  const auto ui = Interface(R"(<panel at="List" size="400 720" softness="0 360"/>
    <sprite at="List/Sheet" name="common/plain" size="2000 2000"/>)");
  ui->Find("Camera")->Get<Camera>()->clear = ClearMode::Color;
  ui->Find("Camera")->Get<Camera>()->background = {0, 0, 0, 1};
  const Bitmap picture = Look();
  // The soft edges are 360 high, half of the panel, so they meet in the middle, where the sheet is
  // fully visible. A quarter of the way down, 180 of 360 units give half the brightness over
  // black, about 128.
  EXPECT_GT(picture.At(picture.width / 2, picture.height / 2)[0], 235);
  EXPECT_NEAR(picture.At(picture.width / 2, picture.height / 4)[0], 128, 20);
}

TEST_F(WidgetTest, ASpriteKeepsItsAspectAndItsFillWithinBounds) {
  const auto ui =
      Interface(R"(<sprite at="Coin" name="common/gem" size="300 100" keepAspect="1" fill="7"/>)");
  Sprite& sprite = *ui->Find("Coin")->Get<Sprite>();
  EXPECT_EQ(sprite.Fill(), 1);
  Canvas canvas;
  sprite.Draw(canvas, Mat4(1), {});
  // The gem is as wide as it is high, so of 300 by 100 it fills a square of 100 around the middle.
  ExpectNear(Vec2(canvas.Vertices().front().position), {-50, -50});
  sprite.SetFill(-1);
  EXPECT_EQ(sprite.Fill(), 0);
}
