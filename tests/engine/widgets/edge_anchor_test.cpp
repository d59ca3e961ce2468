#include "engine/widgets/edge_anchor.h"

#include "engine/drawing/camera.h"
#include "engine/widgets/widget.h"
#include "kit/headless_game.h"

using EdgeAnchorTest = HeadlessGame;

TEST_F(EdgeAnchorTest, WidgetsHangOnTheScreenInAnyShape) {
  const auto ui = Interface(R"(
    <object at="Window" x="100" scale="2"/>
    <widget at="Window/Corner" size="50 20"/><anchor at="Window/Corner" right="10" top="5"/>
    <widget at="Bar" size="100 30" pivot="0 0.5"/><anchor at="Bar" left="0" right="0" bottom="0"/>
    <object at="Point"/><anchor at="Point" left="40"/>)");
  const auto place = [&](std::string_view path) { return Vec2(ui->Find(path)->LocalPosition()); };
  const Ref<Widget> bar = ui->Find("Bar")->Get<Widget>();
  EXPECT_EQ(place("Window/Corner"), Vec2(235, 165));
  EXPECT_EQ(place("Bar"), Vec2(-640, -345));
  EXPECT_EQ(bar->Size(), Vec2(1280, 30));
  EXPECT_EQ(place("Point"), Vec2(-600, 0));

  ui->Find("Window/Corner")->SetLocalPosition({0, 400, 0});
  Frame();
  EXPECT_EQ(place("Window/Corner"), Vec2(0, 400));
  // On a wide screen, 72 units at each side are only for bars and backdrops, because there may be a notch.
  SetScreenSize({1600, 720});
  Frame();
  EXPECT_EQ(place("Window/Corner"), Vec2(279, 165));
  EXPECT_EQ(bar->Size(), Vec2(1600, 30));
  // On a narrow screen, the interface becomes higher, so that windows fit.
  SetScreenSize({960, 720});
  Frame();
  EXPECT_EQ(place("Window/Corner"), Vec2(235, 225));
  EXPECT_EQ(bar->Size(), Vec2(1280, 30));
}

TEST_F(EdgeAnchorTest, WidgetsHangOnTheWidgetThatTheyLieIn) {
  const auto ui = Interface(R"(
    <widget at="Frame" size="200 100" pivot="0 1"/>
    <widget at="Frame/Back"/><anchor at="Frame/Back" left="-5" right="-5" bottom="10" top="10"/>
    <widget at="Frame/Back/Close" size="20 20"/><anchor at="Frame/Back/Close" right="0" top="0"/>
    <widget at="Frame/Shade" size="1 1"/><anchor at="Frame/Shade" left="0" right="0" screen="1"/>)");
  const Ref<Widget> frame = ui->Find("Frame")->Get<Widget>();
  const Ref<SceneObject> back = ui->Find("Frame/Back");
  EXPECT_EQ(back->Get<Widget>()->Size(), Vec2(210, 80));
  EXPECT_EQ(Vec2(back->LocalPosition()), Vec2(100, -50));
  EXPECT_EQ(ui->Find("Frame/Shade")->Get<Widget>()->Width(), 1280);

  // An outer widget is positioned before the widgets in it, even if it was shown last.
  back->SetActive(false);
  back->SetActive(true);
  frame->SetSize({300, 100});
  Frame();
  EXPECT_EQ(back->Get<Widget>()->Size(), Vec2(310, 80));
  EXPECT_EQ(Vec2(back->Find("Close")->LocalPosition()), Vec2(145, 30));
}
