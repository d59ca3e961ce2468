#pragma once
#include "engine/drawing/image_passes.h"

// Effects over the main camera's picture. They are off on devices with weak shaders.
class PostProcessVolume : public ImageEffect {
 public:
  static void Describe(Kind<PostProcessVolume>& kind);
  void OnStart() override;
  bool Idle() const override;
  void Render(ImagePasses& passes, const RenderImage& source, const RenderImage& destination) override;

  bool depthOfField = false;
  bool colorGrading = false;
  bool bloom = false;
  bool vignette = false;
};
