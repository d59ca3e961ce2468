/*
 * Writes the light of sky and ground to the shared material in each frame, so changed members take
 * effect at once, and sets both to black when disabled.
 */
#include "core/effects/ue4_sky_light.h"

#include "engine/drawing/material.h"
#include "engine/scene/assets.h"

COMPONENT(UE4SkyLight);

void UE4SkyLight::Describe(Kind<UE4SkyLight>& kind) {
  kind.Member("LightIntensity", &UE4SkyLight::LightIntensity);
  kind.Member("SkyColor", &UE4SkyLight::SkyColor);
  kind.Member("SkyIntensity", &UE4SkyLight::SkyIntensity);
  kind.Member("GroundColor", &UE4SkyLight::GroundColor);
  kind.Member("GroundIntensity", &UE4SkyLight::GroundIntensity);
}

Vec4 UE4SkyLight::Shine(const Color& color, float intensity) const {
  // The power turns a display colour into linear light before it is scaled: 0.5 becomes about
  // 0.218, and with a LightIntensity of 0.3 about 0.065.
  return Vec4(glm::pow(Vec3(color.r, color.g, color.b), Vec3(2.2f)) * intensity * LightIntensity, 1);
}

void UE4SkyLight::OnFrame() {
  Material& shared = SharedMaterial();
  shared.vectors["_UE4SkyColor"] = Shine(SkyColor, SkyIntensity);
  shared.vectors["_UE4GroundColor"] = Shine(GroundColor, GroundIntensity);
  shared.numbers["_UE4ReflectionProbeIntensity"] = 1; // scenes have no probes
  // Loads the texture once; later frames find the entry.
  if (!shared.textures.contains("_PBRLUT"))
    shared.textures["_PBRLUT"].texture = LoadAssetAs<Texture>("LookUpTables/UE4PBRLUT");
}

void UE4SkyLight::OnDisable() {
  Material& shared = SharedMaterial();
  shared.vectors["_UE4SkyColor"] = shared.vectors["_UE4GroundColor"] = Vec4(0);
}
