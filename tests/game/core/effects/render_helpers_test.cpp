/*
 * Checks helpers that shape the picture: the glow and film tones of bright images, the light of
 * the sky, objects that turn, curves and moving textures. Some tests replace the drawing by a
 * recorder and compare the list of passes, one draws into a real window and reads single pixels,
 * and the others look only at the values that the helpers set. A frame has to run before most of
 * these values are read, because the helpers do their work in it.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "combat/cameras/main_camera_manager.h"
#include "core/effects/post_process_volume.h"
#include "core/effects/texture_uv_ani.h"
#include "core/effects/uehdr_process.h"
#include "core/effects/window_light.h"
#include "core/helpers/bezier.h"
#include "core/settings/game_option.h"
#include "engine/drawing/frame_drawer.h"
#include "engine/drawing/material.h"
#include "engine/drawing/quality.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

// Records what is drawn.
class RecordedPasses : public ImagePasses {
 public:
  // Naming a shader in missing makes it look as if the platform lacked it, which is how a test
  // makes an effect give up.
  bool HasShader(std::string_view name) const override { return name != missing; }
  bool HasHighRange() const override { return true; }
  void Return(const RenderImage&) override { ++returned; }
  void Draw(const ImagePass& pass) override {
    // An entry reads like "Bloom2 31x18 15": the shader and its pass, the size of the image drawn
    // to, and the width of the blurred image mixed in, which is 0 if there is none.
    drawn.push_back(fmt::format("{}{} {}x{} {}", pass.material.shader, pass.number, pass.to.width,
                                pass.to.height, pass.blurred.width));
  }

  std::string missing;
  std::vector<std::string> drawn;
  int returned = 0;
};

class RenderHelpersTest : public HeadlessGame {
 public:
  // The recorder is set globally, so it is taken out again before the next test draws.
  ~RenderHelpersTest() override { ImagePasses::SetCurrent(nullptr); }
};

} // namespace

TEST_F(RenderHelpersTest, BrightThingsShineThroughSmallerAndSmallerImages) {
  const auto passes = std::make_shared<RecordedPasses>();
  ImagePasses::SetCurrent(passes);
  auto& effect = NewObject("Eye").Add<UEHDRProcess>();
  Frame();
  EXPECT_TRUE(effect.Enabled());
  effect.Render(*passes, {1, 1000, 600}, {2, 1000, 600});
  // Each step halves the size and drops fractions, from 1000x600 down to 15x9. The way back up
  // mixes in the smaller image each time. The last pass writes to the target at full size.
  EXPECT_THAT(passes->drawn,
              ElementsAre("Bloom0 500x300 0", "Bloom1 250x150 0", "Bloom1 125x75 0", "Bloom1 62x37 0",
                          "Bloom1 31x18 0", "Bloom1 15x9 0", "Bloom2 31x18 15", "Bloom2 62x37 31",
                          "Bloom2 125x75 62", "Bloom3 250x150 125", "Tonemap0 1000x600 250"));
  // Ten temporary images are borrowed, six on the way down and four on the way up, and each must
  // be given back. The target belongs to the caller and isn't counted.
  EXPECT_EQ(passes->returned, 10);
  quality.shaderDetail = 200;
  effect.Render(*passes, {1, 1000, 600}, {2, 1000, 600});
  // The first rendering took entries 0 to 10, so this is the first pass of the second one.
  EXPECT_EQ(passes->drawn[11], "BloomSimple0 500x300 0");

  passes->missing = "Tonemap";
  // The effect looks for its shaders when it starts, so a new one is needed to notice the missing
  // shader.
  auto& another = NewObject("Eye").Add<UEHDRProcess>();
  Frame();
  EXPECT_FALSE(another.Enabled());
}

TEST_F(RenderHelpersTest, TheRendererDrawsImageEffects) {
  SetScreenSize({320, 180});
  const Window window("Test", glm::ivec2(320, 180));
  FrameDrawer drawer;
  Template(R"(<template name="Night">
    <camera at="Eye" tag="MainCamera" position="0 0 -4" clear="Color" background="101010"/>
    <model at="Lamp" solid="Sphere" size="1 1 1" shadow="0" material="_Emit=#FFFFFF"/>
    <UEHDRProcess at="Eye"/>
    <PostProcessVolume at="Volume"/>
  </template>)")
      ->Copy();
  Frame();
  // Each call looks at the picture anew, so a change to the camera or the volume shows without
  // another Frame. The lamp and the background are grey or white, so one colour channel is enough.
  const auto look = [&drawer](int x, int y) { return int{drawer.Look().At(x, y)[1]}; };
  EXPECT_GT(look(205, 90), 20); // beside the lamp
  Camera::Main()->highRange = false;
  // 16 is the plain background, hexadecimal 10. Without the high range nothing of the lamp's glow
  // reaches this pixel.
  EXPECT_EQ(look(205, 90), 16);
  FindObject("Volume")->Get<PostProcessVolume>()->vignette = true;
  EXPECT_LT(look(2, 2), 14);
}

TEST_F(RenderHelpersTest, FilmTonesFollowTheirSettings) {
  const auto passes = std::make_shared<RecordedPasses>();
  ImagePasses::SetCurrent(passes);
  auto& effect = NewObject("Eye").Add<UEHDRProcess>();
  effect.Exposure = 2;
  Frame();
  const auto& tones = effect._TonemapMaterial.vectors;
  // The lookup goes through a reference to the material, so it finds the new values after each
  // Frame. A vector holds a row of the colour matrix in its first three numbers and a value of the
  // curve in the fourth.
  const auto at = [&tones](const char* name) { return tones.find(name)->second; };
  EXPECT_THAT(effect._TonemapMaterial.keywords, ElementsAre("USE_CONTRAST"));
  EXPECT_EQ(Vec3(at("ColorMatrixR_ColorCurveCd1")), Vec3(0));
  EXPECT_NEAR(glm::distance(Vec3(at("ColorMatrixB_ColorCurveCm2")), Vec3(2)), 0, 0.001f);
  EXPECT_EQ(at("ColorCurve_Ch1_Ch2").z, 0);

  // The curve consists of a toe, a line and a shoulder.
  const Vec4 ends = at("ColorCurve_Cm0Cd0_Cd2_Ch0Cm1_Ch3"), shoulder = at("ColorCurve_Ch1_Ch2");
  const float toe = at("ColorMatrixR_ColorCurveCd1").w, slope = at("ColorMatrixB_ColorCurveCm2").w;
  // The three parts are added up with their inputs clamped, so each one stays constant outside its
  // own range. The toe fades out at ends.x and the shoulder takes over at ends.z.
  const auto tone = [&](float light) {
    const float below = ends.x - std::min(light, ends.x), above = std::max(light, ends.z);
    return below * toe / (below + ends.y) + std::clamp(light, ends.x, ends.z) * slope +
           at("ColorMatrixG_ColorCurveCd3Cm3").w + (above * shoulder.x + shoulder.y) / (above + ends.w);
  };
  // Black stays black, middle grey keeps its value, and very bright light ends at 1 instead of
  // running beyond it.
  for (const auto& [light, expected] : {std::pair(0.0f, 0.0f), {0.18f, 0.18f}, {0.5f, 0.51f}, {16.0f, 1.0f}})
    EXPECT_NEAR(tone(light), expected, 0.001f) << light;

  effect.UseColorMatrix = true;
  // Without saturation the three channels share the exposure of 2 equally, which gives 2 / 3 each.
  effect.FilmSaturation = 0;
  Frame();
  EXPECT_NEAR(glm::distance(Vec3(at("ColorMatrixR_ColorCurveCd1")), Vec3(2 / 3.0f)), 0, 0.001f);
}

TEST_F(RenderHelpersTest, TheSkyLightsAllMaterialsUnlessAWindowDoes) {
  const auto sun = Template(R"(<template name="Sky">
    <daylight/> <UE4SkyLight SkyColor="808080"/> </template>)")
                       ->Copy();
  const auto shine = [] { return SharedMaterial().vectors["_UE4SkyColor"].x; };
  Frame();
  EXPECT_NEAR(shine(), 0.0659f, 0.0002f);
  {
    // The window's light holds only as long as this object lives. The sky comes back with the
    // first frame after the block.
    const WindowLight window({1, 1, 1, 1});
    Frame();
    EXPECT_EQ(shine(), 0);
  }
  Frame();
  EXPECT_GT(shine(), 0);
  sun->Destroy();
  Frame();
  EXPECT_EQ(shine(), 0);
}

TEST_F(RenderHelpersTest, ThingsSpinOrFaceTheCamera) {
  const auto things = Template(R"(<template name="Things">
    <camera at="Eye" tag="MainCamera" position="0 10 -10"/> <Billboard1 at="Tilted" axis="X"/>
    <Billboard1 at="Upright" axis="Y"/> <Ani_Rotate at="Wheel" eulerAngles="0 90 0"/> </template>)")
                          ->Copy();
  Frame(120);
  const auto isTurned = [&](const char* name, const Vec3& angles) {
    return glm::distance(things->Find(name)->Euler(), angles) < 0.2f;
  };
  // Seen from the origin, the camera is 10 up and 10 back, hence 45 degrees around X. It isn't off
  // to the side, so nothing turns around Y. The wheel turns by 90 degrees a second, and 120 frames
  // are 2 seconds.
  EXPECT_TRUE(isTurned("Tilted", {45, 0, 0}));
  EXPECT_TRUE(isTurned("Upright", {0, 0, 0}));
  EXPECT_TRUE(isTurned("Wheel", {0, 180, 0}));
}

TEST_F(RenderHelpersTest, CurvesLeaveAndArriveByTheirHandles) {
  Bezier curve({0, 0, 0}, {0, 1, 0}, {0, 1, 0}, {4, 0, 0});
  EXPECT_EQ(curve.GetPointAtTime(0), Vec3(0));
  // The handles are relative to their ends, so the second one lies at {4, 1, 0}. Halfway, x is
  // 0.375 * 4 + 0.125 * 4 = 2 and y is 0.375 + 0.375 = 0.75.
  EXPECT_EQ(curve.GetPointAtTime(0.5f), Vec3(2, 0.75f, 0));
  curve.SetTargetPos({8, 0, 0});
  EXPECT_EQ(curve.GetPointAtTime(1), Vec3(8, 0, 0));
}

TEST_F(RenderHelpersTest, PicturesRun) {
  const auto route = Interface("<picture at='Route'/><TextureUVAni at='Route' speed='0.5'/>")->Find("Route");
  Frame(120);
  // At 0.5 a second, 2 seconds shift the area by a whole picture. The value isn't wrapped back to
  // 0.
  EXPECT_NEAR(route->Get<Picture>()->area.x, -1, 0.001f);
}
