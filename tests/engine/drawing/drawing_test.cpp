/*
 * Draws pictures through a window and checks some of their pixels. For the large picture, a
 * SceneView gets the solids, while one Canvas gets first the shadows and sparks of the world and
 * then the flat widgets. The renderer draws the scene first and the canvas over it, from Begin to
 * Finish, before the pixels are read. Smaller cases cover clips, added light, the stretching of a
 * small picture and the reading of materials. The settings in quality are global, so a test that
 * changes them must reset them.
 */
#include <gtest/gtest.h>

#include <glm/gtx/transform.hpp>

#include "engine/drawing/quality.h"
#include "engine/drawing/renderer.h"
#include "engine/host/window.h"
#include "engine/widgets/atlas.h"

namespace {

constexpr glm::ivec2 pixels{1280, 720};

constexpr const char* atlasText = R"(<atlas>
  <sprite name="frame" size="420 470" shape="panel" color="2A3450F4"/>
  <sprite name="yes" size="160 52" shape="button" color="3D86E0"/>
  <sprite name="no" size="160 52" shape="button" color="8A93A6"/>
  <sprite name="field" size="160 52" shape="plate" color="10151FC0"/>
  <sprite name="barBack" size="160 16" shape="bar" color="1A2233"/>
  <sprite name="bar" size="160 16" shape="bar" color="E0483D"/>
  <sprite name="check" size="28 28" shape="sign" text="✓" color="7FE06A"/>
  <sprite name="close" size="28 28" shape="sign" text="×" color="FFFFFF"/>
  <sprite name="next" size="28 28" shape="sign" text="▶" color="FFD36A"/>
  <sprite name="badge" size="40 40" shape="disc" color="E8A33D"/>
  <sprite name="glow" size="64 64" shape="glow" color="FFD36A"/>
  <sprite name="sword" glyph="🗡"/>
  <sprite name="helmet" glyph="🪖"/>
  <sprite name="ring" glyph="💍" shape="disc"/>
  <sprite name="potion" glyph="🧪" shape="sign"/>
  <sprite name="boots" text="EXP"/>
  <sprite name="bow" glyph="🏹" shape="ring"/>
  <sprite name="key" shape="frame"/>
</atlas>)";

SceneView ShowWorld(Canvas& canvas) {
  SceneView scene;
  scene.view = glm::lookAt(Vec3(2.5f, 5.5f, -11), Vec3(2.5f, 1, 1.5f), up);
  scene.projection = glm::perspective(glm::radians(40.0f), 16.0f / 9, 0.1f, 300.0f);
  scene.solids.push_back({Solid::Ground, glm::scale(Vec3(400, 1, 400)), {{0.42f, 0.55f, 0.36f, 1}}});
  // Shadows and sparks are given in world coordinates, so the canvas needs the camera of the scene
  // before any of them is added.
  canvas.Look(scene.projection * scene.view, pixels, true);
  const auto stand = [&](Solid solid, Vec3 place, Vec3 size, Color color) {
    scene.solids.push_back({solid, glm::translate(place) * glm::scale(size), {color}});
    // The shadow lies on the ground at y = 0, whatever the height of the solid, and its radius is
    // half the width. The solid itself is placed by its center: a box 1.2 high stands at y = 0.6.
    AddShadow(canvas, {place.x, 0, place.z}, size.x / 2);
  };
  stand(Solid::Capsule, {-3, 0.9f, 0}, {0.8f, 0.9f, 0.8f}, {0.25f, 0.5f, 0.9f, 1});
  stand(Solid::Capsule, {-1.4f, 1.4f, 2.2f}, {1.4f, 1.4f, 1.4f}, {0.85f, 0.3f, 0.25f, 1});
  stand(Solid::Box, {0.5f, 0.6f, 0.5f}, {1.2f, 1.2f, 1.2f}, {0.8f, 0.62f, 0.35f, 1});
  stand(Solid::Sphere, {2.2f, 0.6f, 0}, {1.2f, 1.2f, 1.2f}, {0.6f, 0.4f, 0.8f, 1});
  stand(Solid::Cylinder, {2, 1, 3.5f}, {1, 2, 1}, {0.8f, 0.8f, 0.82f, 1});
  for (int i = 0; i < 12; ++i) {
    // Three staggered rows in the distance: x runs from -50 to 49 in steps of 9, and z goes
    // through 60, 69 and 78.
    stand(Solid::Box, {i * 9 - 50, 3, 60 + i % 3 * 9}, {4, 6, 4}, {0.7f, 0.66f, 0.6f, 1});
  }
  const AtlasSprite spark = DrawShape({"glow", "", {1, 0.7f, 0.3f, 1}, {32, 32}});
  for (int i = 0; i < 12; ++i) {
    const float angle = i * 0.7f;
    // The sparks climb around the sphere at x = 2.2, from y = 0.4 to 1.72. Twelve steps of 0.7
    // radians make a little more than one turn.
    AddBillboard(canvas, scene.view, spark, {2.2f + std::cos(angle), 0.4f + i * 0.12f, std::sin(angle)},
                 Vec2(0.4f), 0, {}, true);
  }
  return scene;
}

void ShowWidgets(Canvas& canvas, const Atlas& atlas) {
  // From here on, one unit is one pixel, with the origin in the middle and y upwards. A widget at
  // (x, y) is found in the picture at column x + 640 and row 360 - y.
  canvas.Look(glm::ortho(-640.0f, 640.0f, -360.0f, 360.0f, -1.0f, 1.0f), pixels);
  const auto sprite = [&](std::string_view name, Rect place, SpriteStyle style = {}) {
    const auto found = atlas.Find(name);
    // A failed ASSERT leaves just this lambda, so a missing sprite is reported and the other
    // widgets are still drawn.
    ASSERT_TRUE(found) << name;
    canvas.Add(SpriteQuads(*found, place, style), found->part.texture);
  };
  const auto label = [&](std::string_view text, Rect box, TextStyle style) {
    canvas.Add(LayOutText(text, style, {box.width, box.height}), Anchor(box, style));
  };
  TextStyle tag{.size = 20, .outline = {0, 0, 0, 0.8f}};
  // These places are fixed in widget coordinates. They do not follow the capsules if those or the
  // camera are moved.
  label("[FFD36A]Lv.32[-] 용감한기사", {-585, 65, 200, 30}, tag);
  label("Guardian of the Gate", {-435, 150, 250, 30}, tag);

  sprite("frame", {190, -270, 420, 540});
  TextStyle title{
      .size = 30, .bold = true, .gradientTop = {1, 1, 0.9f, 1}, .gradientBottom = {1, 0.78f, 0.4f, 1}};
  label("Equipment 장비", {190, 215, 420, 44}, title);
  sprite("close", {566, 226, 24, 24});
  const TextStyle body{
      .size = 18, .align = TextAlign::Left, .place = TextPlace::Top, .color = {0.85f, 0.89f, 0.96f, 1}};
  // A color mark holds until [-]. The empty mark in [[##]Rare] keeps the bracket from starting a
  // mark, so the panel shows [Rare].
  label(
      "The quick brown fox jumps over the lazy dog. Attack [7FE06A]+1,250[-] (0123456789) [[##]Rare]\n"
      "전설의 검을 강화하면 공격력이 크게 증가합니다. 재료가 부족할 때는 [FF8A70]상점[-]에서 구입하세요. "
      "漢字 简体字",
      {212, 60, 376, 150}, body);
  const char* icons[] = {"sword", "helmet", "ring", "potion", "boots", "bow", "key"};
  for (int i = 0; i < 5; ++i) sprite(icons[i], {212.0f + i * 77, -30, 68, 68});
  // The last two icons form a second row, starting again at x = 212. The bow is filled clockwise
  // to 70 percent, the key completely.
  for (int i = 5; i < 7; ++i)
    sprite(icons[i], {212.0f + (i - 5) * 77, -107, 68, 68},
           {.fillWay = FillWay::Clockwise, .fill = i == 5 ? 0.7f : 1});
  sprite("badge", {376, -95, 44, 44});
  label("12", {376, -95, 44, 44}, {.size = 20, .bold = true});
  sprite("check", {430, -88, 30, 30});
  sprite("next", {465, -88, 30, 30});
  sprite("next", {500, -88, 30, 30}, {.flipX = true});
  sprite("glow", {535, -105, 64, 64});
  sprite("barBack", {212, -140, 376, 18});
  // Lies exactly over barBack and has to be added after it. The fill of 0.64 matches the 6,400 of
  // 10,000 in the label.
  sprite("bar", {212, -140, 376, 18}, {.fill = 0.64f});
  label("6,400 / 10,000", {212, -141, 376, 18}, {.size = 13, .outline = {0, 0, 0, 0.7f}});
  sprite("field", {212, -192, 376, 40});
  label("Type your name… 이름을 입력하세요", {224, -192, 352, 40},
        {.size = 17, .align = TextAlign::Left, .color = {0.6f, 0.66f, 0.76f, 1}});
  sprite("no", {212, -252, 180, 48});
  label("Cancel 취소", {212, -250, 180, 48}, {.size = 20, .bold = true});
  sprite("yes", {408, -252, 180, 48});
  label("Equip 장착", {408, -250, 180, 48}, {.size = 20, .bold = true});

  TextStyle small{.size = 14, .align = TextAlign::Left, .outline = {0, 0, 0, 0.35f}};
  for (int i = 0; i < 5; ++i) {
    // Replaces the 14 from above, so the lines show the sizes 11, 13, 15, 17 and 19.
    small.size = 11 + i * 2;
    label(fmt::format("{} px: Sphinx of black quartz 다람쥐 헌 쳇바퀴에 타고파", small.size),
          {-620, 330.0f - i * 24, 600, 24}, small);
  }
}

using Rgb = std::array<int, 3>;

// Row 0 is the top of the picture. Alpha is left out of the result.
Rgb At(const Bitmap& picture, int x, int y) {
  const std::uint8_t* pixel = picture.At(x, y);
  return {pixel[0], pixel[1], pixel[2]};
}

} // namespace

TEST(Drawing, ShowsWorldAndWidgets) {
  // OpenGL calls need a current context, so the window is made before the renderer and, as the
  // first local, destroyed last.
  Window window("Drawing", pixels);
  ASSERT_TRUE(window.CanDraw());
  Renderer renderer;
  const Atlas atlas(atlasText, "drawing.xml");
  Canvas canvas;
  const SceneView scene = ShowWorld(canvas);
  ShowWidgets(canvas, atlas);
  renderer.Begin(window.Size());
  renderer.Draw(scene);
  renderer.Draw(canvas);
  renderer.Finish();
  const Bitmap frame = renderer.Frame();
  // Saved before the checks, so that there is a picture to look at when one of them fails.
  SaveBitmap(frame, std::filesystem::path(testing::TempDir()) / "drawing.png");

  // The points are fixed pixels: the sky at the top, the blue capsule at x = -3, and the ground in
  // front. Whoever moves the camera or these solids must choose new ones.
  const Rgb sky = At(frame, 350, 30), knight = At(frame, 180, 420), grass = At(frame, 640, 650);
  EXPECT_GT(sky[2], sky[0]);
  EXPECT_GT(knight[2], 2 * knight[0]);
  EXPECT_GT(grass[1], grass[2] + 20);
  // Column 1040 and row 290 are the widget place (400, 70), below the text. The frame is 2A3450F4,
  // so blue is about 0x50, and its alpha lets a little of the world through.
  EXPECT_NEAR(At(frame, 1040, 290)[2], 0x50, 12); // the panel
  // A letter covers some pixels of its line whole, some in part, and leaves most free.
  int covered = 0, partly = 0;
  // Column 852 and row 150 are the top left corner of the body text, at (212, 210), so this covers
  // its first line. The panel has a red of about 42 and counts as neither covered nor partly
  // covered.
  for (int x = 852; x < 1200; ++x) {
    for (int y = 150; y < 172; ++y) {
      const int light = At(frame, x, y)[0];
      covered += light > 180;
      partly += light > 80 && light <= 180;
    }
  }
  EXPECT_GT(covered, 300);
  EXPECT_GT(partly, 300);
  EXPECT_LT(covered + partly, 3000);
}

TEST(Drawing, ClipsAndAddsLight) {
  Window window("Clips", glm::ivec2(64, 64));
  ASSERT_TRUE(window.CanDraw());
  Renderer renderer;
  Canvas canvas;
  canvas.Look(glm::ortho(0.0f, 64.0f, 0.0f, 64.0f, -1.0f, 1.0f), {64, 64});
  const AtlasSprite square{{}, {1, 1}, {}, {1, 1}, {}};
  const Rect whole{0, 0, 64, 64};
  const auto fill = [&](Color color, bool glows) {
    canvas.Add(SpriteQuads(square, whole), nullptr, Mat4(1), color, glows);
  };
  fill({0.2f, 0.2f, 0.2f, 1}, false);
  // Clips nest: within the left half, the second one leaves the upper left quarter. After one
  // PopClip the left half applies again, and after both the whole picture.
  canvas.PushClip({0, 0, 32, 64});
  canvas.PushClip({0, 32, 64, 32});
  fill({1, 0, 0, 1}, false);
  canvas.PopClip();
  fill({0, 0, 0.4f, 1}, true);
  canvas.PopClip();
  renderer.Begin({64, 64});
  renderer.Draw(canvas);
  renderer.Finish();
  const Bitmap frame = renderer.Frame();
  // Upper left, red replaced the gray and 0.4 of blue, which is 102, was added. Lower left, blue
  // was added to the gray: 51 + 102 = 153. The right half keeps the gray of 0.2, which is 51.
  EXPECT_EQ(At(frame, 31, 0), (Rgb{255, 0, 102}));
  EXPECT_EQ(At(frame, 0, 63), (Rgb{51, 51, 153}));
  EXPECT_EQ(At(frame, 32, 0), (Rgb{51, 51, 51}));
}

TEST(Drawing, StretchesASmallPictureOverTheWindow) {
  const Window window("Small", glm::ivec2(64, 48));
  // The picture gets 12 lines and keeps the shape of the window: 64 * 12 / 48 = 16 columns.
  quality.lines = 12;
  EXPECT_EQ(window.PictureSize(), glm::ivec2(16, 12));
  Canvas canvas;
  canvas.Look(Mat4(1), window.PictureSize());
  const AtlasSprite square{{}, {1, 1}, {}, {1, 1}, {}};
  canvas.Add(SpriteQuads(square, {-1, -1, 2, 2}), nullptr, Mat4(1), {1, 0, 0, 1});
  Renderer renderer;
  renderer.Begin(window.PictureSize());
  renderer.Draw(canvas);
  renderer.Finish(window.Size());
  std::array<std::uint8_t, 4> corner{};
  glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
  // OpenGL counts rows from the bottom, so this is the upper right corner of the window. It is red
  // only if the picture of 16 by 12 was stretched over all 64 by 48 pixels.
  glReadPixels(63, 47, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, corner.data());
  EXPECT_EQ(corner[0], 255);
  quality = {};
}

TEST(Drawing, ReadsTheLookOfAMaterial) {
  Material material;
  material.colors["_Color"] = {1, 0.5f, 1, 1};
  material.colors["_TintColor"] = {0.5f, 0.5f, 1, 0.5f};
  material.colors["_Emit"] = {1, 0, 0, 1};
  material.numbers["_DestroyValue"] = 0.7f;
  const SolidLook alive = LookOf(material);
  // Both colors are multiplied channel by channel, so green is 0.5 * 0.5 = 0.25. The number for
  // dissolving has no effect until its keyword is set.
  EXPECT_EQ(alive.color, (Color{0.5f, 0.25f, 1, 0.5f}));
  EXPECT_EQ(alive.glow, (Color{1, 0, 0, 1}));
  EXPECT_EQ(alive.dissolved, 0);
  material.keywords.insert("USE_BURN_DISSOLVE");
  EXPECT_EQ(LookOf(material).dissolved, 0.7f);
}
