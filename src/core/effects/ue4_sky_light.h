#pragma once
#include "engine/base/color.h"
#include "engine/scene/object.h"

// A scene's own light: from all of the sky, and back from the ground. It is the ambient light of all
// materials for as long as it is on.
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
