#pragma once
#include "engine/base/color.h"
#include "engine/scene/object.h"

// The light of a scene: from the whole sky, and reflected from the ground. While it is on, it is the ambient
// light of all materials.
class UE4SkyLight : public Component {
 public:
  static void Describe(Kind<UE4SkyLight>& kind);
  void OnFrame() override;
  void OnDisable() override;

  float LightIntensity = 0.3f;
  Color SkyColor{};
  float SkyIntensity = 1;
  Color GroundColor{0.5f, 0.5f, 0.5f, 1};
  float GroundIntensity = 1;

 private:
  Vec4 Shine(const Color& color, float intensity) const;
};
