#include "combat/cameras/see_through.h"

#include "combat/cameras/hero_camera.h"
#include "engine/base/game_time.h"

COMPONENT(SeeThrough);

void SeeThrough::Describe(Kind<SeeThrough>& kind) {
  kind.Order(HeroCamera::frameOrder + 1);
  kind.Member("size", &SeeThrough::size);
  kind.Member("least", &SeeThrough::least);
}

void SeeThrough::OnLateFrame() {
  constexpr float fadeSeconds = 0.2f;
  const float step = Time().unscaledDelta / fadeSeconds;
  float& opacity = model->material.opacity;
  opacity = std::clamp(opacity + (HidesHero() ? -step : step), least, 1.0f);
}

bool SeeThrough::HidesHero() const {
  // Metres: distance up to which models fade; height of the hero's chest.
  constexpr float farthest = 30, chest = 1;
  const auto view = HeroCamera::Current();
  const auto camera = view ? view->GetMainCamera() : nullptr;
  if (!camera || !view->avatarT) return false;
  const Vec3 hero = view->avatarT->Position() + up * chest;
  if (glm::distance(hero, Object().Position()) > farthest) return false;

  // Calculate which part of the line from the camera to the hero, 0 to 1, is inside the box.
  const Vec3 from = Object().ToLocal(camera->Object().Position());
  // Add a small offset, so that the line from the camera to the hero isn't parallel to a side of the box.
  const Vec3 way = Object().ToLocal(hero) - from + Vec3(1e-5f);
  const Vec3 middle = (Vec3(0, size.y / 2, 0) - from) / way, reach = glm::abs(size / 2.0f / way);
  const Vec3 enters = middle - reach, leaves = middle + reach;
  return std::max({enters.x, enters.y, enters.z, 0.0f}) < std::min({leaves.x, leaves.y, leaves.z, 1.0f});
}
