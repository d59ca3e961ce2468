/*
 * Steers an archer's arrow in a field and decides when it counts as arrived. Aim looks up the
 * target, OnFrame flies towards it, and a touch by that very target leads to Release, which passes
 * the hit to Impact. The owner's parts are looked up at each use, so a missing owner gives null.
 */
#include "world/skills/field_projectile.h"

#include "combat/units/unit_target.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/worldmap_pc_all_skill.h"

COMPONENT(FieldProjectile);
COMPONENT(HomingArrow);

Ref<WorldMap_PC_Controller> FieldProjectile::Owner() const {
  return unitData ? unitData->Object().Get<WorldMap_PC_Controller>() : nullptr;
}

Ref<Worldmap_PC_AllSkill> FieldProjectile::Runner() const {
  return unitData ? unitData->Object().Get<Worldmap_PC_AllSkill>() : nullptr;
}

void FieldProjectile::ClaimSkill() const {
  if (unitData && table_data_skill_info) unitData->currentUseSkillID = ReferenceId();
}

void HomingArrow::Aim(std::uint32_t objectID) {
  const auto field = WorldMap_FieldManager::instance;
  aliveTime = 2;
  targetObjectID = objectID;
  target_transform = field ? field->GetTarget(objectID) : nullptr;
}

void HomingArrow::OnFrame() {
  FieldProjectile::OnFrame();
  const Vec3 from = Object().Position();
  const Vec3 way =
      target_transform ? OnGround(DirectionTo(from, target_transform->Position())) : Object().Forward();
  Object().SetPosition(from + way * moveSpeed * Time().delta);
}

void HomingArrow::OnTriggerEnter(Collider& other) {
  const SceneObject& met = other.Object();
  const auto isFighter = [](std::string_view kind) { return kind == "Player" || kind == "Enemy"; };
  if (!Live() || !target_transform || !(isFighter(met.tag) || isFighter(LayerName(met.layer)))) return;
  if (WorldMap_FieldManager::GetTargetObjectID(other.Object()) == targetObjectID) Release();
}

void HomingArrow::Release() {
  // Clearing target_transform before Impact makes an arrival count once: a second Release finds no
  // target, and OnTriggerEnter ignores later touches.
  if (const auto target = std::exchange(target_transform, {}); target && unitData) Impact(*target);
  FieldProjectile::Release();
}
