/*
 * Turns components into entries of a WorldPicture: a model adds a solid and perhaps a flat shadow,
 * a light adds a lamp. Visuals join a common list when they are enabled and leave it when
 * disabled. Daylight isn't in that list; it is reached through `instance`, and LightNow computes
 * its light on request.
 */
#include "engine/drawing/visual.h"

#include <glm/gtx/transform.hpp>

#include "engine/drawing/quality.h"

COMPONENT(Model);
COMPONENT(Light);
COMPONENT(Daylight);

Ref<Daylight> Daylight::instance;

namespace {

std::vector<Ref<Visual>>& LiveVisuals() {
  // Created at first use, so it doesn't depend on the order in which files are initialised.
  static std::vector<Ref<Visual>> visuals;
  return visuals;
}

Color Gray(float brightness) {
  return {brightness, brightness, brightness, 1};
}

} // namespace

const std::vector<Ref<Visual>>& Visual::All() {
  return LiveVisuals();
}

void Visual::Describe(Kind<Visual>& kind) {
  kind.Member("order", &Visual::order);
}

void Visual::OnEnable() {
  LiveVisuals().emplace_back(*this);
}
void Visual::OnDisable() {
  std::erase(LiveVisuals(), Ref<Visual>(*this));
}

void Model::Describe(Kind<Model>& kind) {
  kind.Extends<Visual>();
  kind.Name("model");
  kind.Member("solid", &Model::solid);
  kind.Member("size", &Model::size);
  kind.Member("shadow", &Model::shadow);
  kind.Member("material", &Model::material);
  kind.Setting("color", &Model::SetColor);
}

void Model::Draw(WorldPicture& picture) const {
  const Mat4 place = Object().Matrix();
  // The sphere is centred on the solid's bottom, so its radius uses the full size. For 0.8 by 1.8
  // by 0.8 it is about 2.13, while the farthest corner is about 1.89 away.
  if (!picture.volume.Sees(Vec3(place[3]), glm::length(glm::mat3(place) * size))) return;
  const bool isFlat = solid == Solid::Ground;
  // A capsule of size 1 is 2 high, so halve it.
  const Vec3 scale(size.x, isFlat ? 1 : solid == Solid::Capsule ? size.y / 2 : size.y, size.z);
  const float middle = isFlat ? 0 : size.y / 2;
  // Scaling comes first, then the lift by half the height, so that the bottom stays at the
  // object's position.
  picture.scene.solids.push_back(
      {solid, place * glm::translate(up * middle) * glm::scale(scale), LookOf(material)});
  if (shadow && !isFlat && quality.HasShadows())
    AddShadow(picture.flat, Vec3(place[3]), size.x / 2 * glm::length(Vec3(place[0])), material.opacity);
}

void Light::Describe(Kind<Light>& kind) {
  kind.Extends<Visual>();
  kind.Name("light");
  kind.Member("color", &Light::color);
  kind.Member("intensity", &Light::intensity);
  kind.Member("range", &Light::range);
}

void Light::Draw(WorldPicture& picture) const {
  if (intensity == 0) return;
  picture.scene.lamps.push_back({Object().Position(), Object().Forward(), range, color * Gray(intensity)});
}

SceneLight Daylight::LightNow() const {
  SceneLight now = light;
  now.ambient = light.ambient * Gray(ambientIntensity);
  now.direction = Object().Forward();
  // Hiding or disabling the sun only darkens its direct light. The ambient light remains.
  now.color = light.color * Gray(Enabled() && Object().Shown() ? intensity : 0);
  return now;
}

void Daylight::Describe(Kind<Daylight>& kind) {
  kind.Name("daylight");
  kind.Member("color", &Daylight::light, &SceneLight::color);
  kind.Member("intensity", &Daylight::intensity);
  kind.Member("ambient", &Daylight::light, &SceneLight::ambient);
  kind.Member("fog", &Daylight::fog, &SceneFog::color);
  kind.Member("fogStart", &Daylight::fog, &SceneFog::start);
  kind.Member("fogEnd", &Daylight::fog, &SceneFog::end);
}
