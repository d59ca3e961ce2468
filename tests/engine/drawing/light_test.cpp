/*
 * Builds small stages from templates and looks at the middle of the screen. Between two calls of
 * Seen, a test changes lights, materials or textures in place, and the next picture must show it.
 */
#include "engine/drawing/visual.h"
#include "kit/headless_game.h"

class LightTest : public HeadlessGame {
 public:
  // Returns which of red, green and blue are bright in the middle of the screen.
  static std::string Seen() {
    const Bitmap picture = Look();
    std::string bright;
    for (int i = 0; i < 3; ++i) {
      if (picture.At(picture.width / 2, picture.height / 2)[i] > 60) bright += "RGB"[i];
    }
    return bright;
  }
};

TEST_F(LightTest, LightsAddUpWhileTheyAreOnAndMaterialsFadeOut) {
  const auto stage = Template(R"(<template name="Stage">
      <camera at="Eye" z="-5" background="000000"/>
      <model at="Wall" y="-2" solid="Box" size="4 4 1" material="name=Stone"/>
      <daylight at="Sun" color="0000FF" ambient="000000"/>
      <light at="Red" color="FF0000"/>
      <light at="Torch" z="-2" color="00FF00" range="5" intensity="2"/>
    </template>)")
                         ->Copy();
  EXPECT_EQ(Seen(), "RGB");
  stage->Find("Sun")->SetActive(false);
  stage->Find("Red")->Get<Light>()->SetEnabled(false);
  EXPECT_EQ(Seen(), "G");
  Material& material = stage->Find("Wall")->Get<Model>()->material;
  EXPECT_EQ(material.name, "Stone");
  // Over the black background, even a full 255 would come down to about 25, below the limit of 60
  // in Seen.
  material.opacity = 0.1f;
  EXPECT_EQ(Seen(), "");
}

TEST_F(LightTest, ATextureThinsAShapeOutWhereverItIsMovedTo) {
  const auto stage = Template(R"(<template name="Stage">
      <camera at="Eye" z="-5" background="000000"/>
      <model at="Aura" y="-2" solid="Box" size="4 4 1" material="_Color=#000000, _Emit=#FF0000"/>
    </template>)")
                         ->Copy();
  Bitmap leftHalf(8, 1);
  for (int x = 0; x < 4; ++x) leftHalf.At(x, 0)[3] = 255;
  const auto veil = std::make_shared<Texture>(leftHalf);
  veil->repeats = true;
  EXPECT_EQ(Seen(), "R");
  MaterialTexture& mask = stage->Find("Aura")->Get<Model>()->material.textures["_MaskTex"];
  // The middle of the wall is at 0.5 of the texture. The offset moves that to 0.75, in the
  // transparent half; taking 0.5 off again leads to 0.25, in the opaque half.
  mask = {veil, {1, 1}, {0.25f, 0}};
  EXPECT_EQ(Seen(), "");
  mask.offset.x -= 0.5f;
  EXPECT_EQ(Seen(), "R");

  // Beyond its edge, a texture may also begin or cease to repeat after it was drawn.
  mask.offset.x = 0.75f;
  // 0.5 + 0.75 = 1.25 wraps around to 0.25, which is opaque. Without repeating, the transparent
  // texel at the edge counts instead.
  EXPECT_EQ(Seen(), "R");
  veil->repeats = false;
  EXPECT_EQ(Seen(), "");
}
