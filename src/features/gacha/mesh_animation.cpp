/*
 * Lets two textures of a model's material drift at steady speeds, with a direction and a speed for
 * each axis. OnFrame adds the distance of the frame to the totals in `normal` and `mask`, and Show
 * writes the start offset plus that total into the material.
 */
#include "features/gacha/mesh_animation.h"

#include "engine/base/game_time.h"
#include "engine/drawing/visual.h"

COMPONENT(MeshAnimation);

namespace {

constexpr float pivot = 0.01f, stepsPerSecond = 60;

float Way(MeshAnimation::OFFSET_DIRECTION direction, float speed) {
  // Scaled by the frame's duration, so the speed doesn't depend on the frame rate. A speed of 2
  // gives 2 * 0.01 * 60 = 1.2 texture sizes in a second.
  const float way = speed * pivot * stepsPerSecond * Time().delta;
  return direction == MeshAnimation::OFFSET_DIRECTION::PLUS ? way : -way;
}

} // namespace

void MeshAnimation::Describe(Kind<MeshAnimation>& kind) {
  using Self = MeshAnimation;
  kind.Member("NORMAL_VALUE", &Self::NORMAL_VALUE);
  kind.Member("MASK_VALUE", &Self::MASK_VALUE);
  kind.Member("Normal_OffsetX_Direction", &Self::Normal_OffsetX_Direction);
  kind.Member("Normal_OffsetY_Direction", &Self::Normal_OffsetY_Direction);
  kind.Member("Mask_OffsetX_Direction", &Self::Mask_OffsetX_Direction);
  kind.Member("Mask_OffsetY_Direction", &Self::Mask_OffsetY_Direction);
  kind.Member("Normal_OffsetX_Speed", &Self::Normal_OffsetX_Speed);
  kind.Member("Normal_OffsetY_Speed", &Self::Normal_OffsetY_Speed);
  kind.Member("Mask_OffsetX_Speed", &Self::Mask_OffsetX_Speed);
  kind.Member("Mask_OffsetY_Speed", &Self::Mask_OffsetY_Speed);
}

void MeshAnimation::OnCreate() {
  // Must come before Init, because Show does nothing without a model.
  transformMesh = Object().Get<Model>();
  Init();
}

void MeshAnimation::Init() {
  Show("_NormalTex", NORMAL_VALUE, {});
  Show("_MaskTex", MASK_VALUE, {});
}

void MeshAnimation::OnFrame() {
  normal += Vec2(Way(Normal_OffsetX_Direction, Normal_OffsetX_Speed),
                 Way(Normal_OffsetY_Direction, Normal_OffsetY_Speed));
  mask +=
      Vec2(Way(Mask_OffsetX_Direction, Mask_OffsetX_Speed), Way(Mask_OffsetY_Direction, Mask_OffsetY_Speed));
  Show("_NormalTex", NORMAL_VALUE, normal);
  Show("_MaskTex", MASK_VALUE, mask);
}

void MeshAnimation::Show(std::string_view veil, const Vec4& value, Vec2 drifted) const {
  if (!transformMesh) return;
  // Uses find, since the index operator of a map would add an entry for a texture that the
  // material lacks.
  const auto texture = transformMesh->material.textures.find(veil);
  if (texture == transformMesh->material.textures.end()) return;
  texture->second.tiling = {value.x, value.y};
  // Keeps the offset from 0 up to 1, however long the drift lasts. 0.9 + 0.3 becomes 0.2, and
  // -0.25 becomes 0.75.
  texture->second.offset = glm::fract(Vec2(value.z, value.w) + drifted);
}
