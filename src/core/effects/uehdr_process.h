#pragma once
#include <string>

#include "engine/drawing/image_passes.h"
#include "engine/scene/kind.h"

// Adds bloom to a camera's picture, so that bright parts shine over their surroundings. Also gives the
// picture the tones of a film.
class UEHDRProcess : public ImageEffect {
 public:
  static void Describe(Kind<UEHDRProcess>& kind);
  void OnStart() override;
  void OnFrame() override { UpdateToneMaterial(); }
  bool Idle() const override;
  void Render(ImagePasses& passes, const RenderImage& source, const RenderImage& destination) override;

  // The simple one is for devices with weak shaders.
  std::string bloomShader = "Bloom", bloomSimpleShader = "BloomSimple", tonemapShader = "Tonemap";

  float bloomthreshold = 0.8f;
  float bloomIntensity = 1;
  float blurSpread = 1;
  Color bloom2Tint{0.5f, 0.5f, 0.5f, 1}, bloom3Tint = bloom2Tint, bloom4Tint = bloom2Tint,
                                         bloom5Tint = bloom2Tint;

  float Exposure = 1;
  bool UseContrast = true;
  float FilmContrast = 0.03f; // range 0 to 1, like all film values without a comment
  float FilmToeAmount = 0.55f;
  float FilmHealAmount = 0.88f;
  float FilmDynamicRange = 4; // in stops
  bool UseColorMatrix = false;
  float FilmSaturation = 1; // range 0 to 2
  Color FilmChannelMixerRed{1, 0, 0, 1}, FilmChannelMixerGreen{0, 1, 0, 1}, FilmChannelMixerBlue{0, 0, 1, 1};
  bool UseShadowTint = false;
  Color FilmWhitePoint{};
  Color FilmShadowTint{};
  float FilmShadowTintBlend = 1;
  float FilmShadowTintAmount = 1;

  Material _TonemapMaterial;

 private:
  void UpdateToneMaterial();
  void UpdateColors();
  void UpdateCurve();
  Material BloomMaterial() const;
  Vec4 Tint(const Color& tint, float intensity) const;
};
