#pragma once
#include "engine/drawing/texture.h"
#include "engine/scene/object.h"

// How strongly its surroundings are mirrored in things.
class ReflectionProbe : public Component {
 public:
  static void Describe(Kind<ReflectionProbe>& kind) { kind.Member("intensity", &ReflectionProbe::intensity); }

  float intensity = 1;
};

// The light that comes from all of the sky and back from the ground, for all materials.
class UE4SkyLight : public Component {
 public:
  static void Describe(Kind<UE4SkyLight>& kind);
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

  float LightIntensity = 0.3f;
  Color SkyColor{};
  float SkyIntensity = 1;
  Color GroundColor{0.5f, 0.5f, 0.5f, 1};
  float GroundIntensity = 1;

 private:
  Vec4 Shine(const Color& color, float intensity) const;

  Ref<ReflectionProbe> _probe;
};
