/*
 * Flies an arrow through a field and shows the result that the server has already decided.
 * SetTargetInfo or SetTurretAttack stores target and result, then OnFrame moves the arrow until
 * its time is over or OnTriggerEnter finds that it has touched the target. Both ways end in
 * Release, which shows a result that is still pending and clears the state for the next flight.
 * The flag `hit` keeps a result from being shown twice.
 */
#include "world/skills/arrow_world.h"

#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/physics/collider.h"
#include "hud/ui_combo.h"
#include "protocol/field/combat.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/monsters/world_map_monster_controller.h"

COMPONENT(Arrow_World);

namespace {

Vec3 Towards(const SceneObject& from, const SceneObject& to) {
  return DirectionTo(from.Position(), to.Position());
}

} // namespace

void Arrow_World::OnCreate() {
  if (GlobalUtil::GetCheckWorldmap()) return;
  SetEnabled(false);
  Remove();
}

void Arrow_World::SetTargetInfo(ArrowResult blow, bool ofCatapult) {
  const auto field = WorldMap_FieldManager::instance;
  const auto type = field ? field->GetObjectIDType(blow.targetObjectID) : FieldObjectType::NONE;
  // Leaves before anything is stored, so an unknown target doesn't overwrite the earlier state.
  if (type == FieldObjectType::NONE) return;
  curTargetType = type;
  result = std::move(blow);
  isCatapult = ofCatapult;
  // `blow` has been moved from, so the ID must come from `result`.
  targetTransform = field->GetTarget(result.targetObjectID, type);
}

void Arrow_World::SetTurretAttack(const CSPACKET_SKILLSTRUCK& record, std::uint32_t) {
  lifeTime = accumulateTime = 0;
  hit = false;
  // Set here as well, because SetTargetInfo returns early for an unknown target. The arrow then
  // still flies as a catapult's.
  isCatapult = true;
  SetTargetInfo({.targetObjectID = record.objectID,
                 .hp = static_cast<int>(record.hp),
                 .damageType = record.damageType,
                 .damage = record.damage,
                 .actionType = record.actionType,
                 .destPos = {record.newPos.x, 0, record.newPos.z},
                 .lstElementDamage = {record.lstElementDamage.begin(), record.lstElementDamage.end()}},
                true);
  catapultDirection = Object().Forward();
  // The direction is fixed at the launch. OnFrame doesn't correct it, so this arrow flies straight
  // even if the target walks away.
  if (targetTransform) catapultDirection = OnGround(Towards(Object(), *targetTransform));
}

void Arrow_World::SetDirection() {
  // Aims from the shooter's place, not from the arrow's.
  Aim(targetTransform && unitData ? Towards(unitData->Object(), *targetTransform) : Object().Forward());
}

void Arrow_World::OnFrame() {
  lifeTime += Time().delta;
  if (accumulateTime >= existTime) return Release();
  accumulateTime += Time().delta;
  // Without a shooter the arrow stays where it is, but the time above still runs out and releases
  // it.
  if (!unitData) return;
  const Vec3 direction = isCatapult ? catapultDirection : GetDirection();
  Object().SetPosition(Object().Position() + direction * speed * Time().delta);
}

Vec3 Arrow_World::GetDirection() {
  // Once the target is dead or gone, the arrow keeps its last rotation and flies straight on.
  if (!targetTransform || TargetIsDead()) return Object().Forward();
  const Vec3 direction = OnGround(Towards(Object(), *targetTransform));
  Object().SetRotation(LookRotation(direction, Object().Rotation()));
  return direction;
}

// The caller must have checked targetTransform. Targets that are neither players nor monsters
// count as alive.
bool Arrow_World::TargetIsDead() const {
  if (curTargetType == FieldObjectType::PLAYER) {
    const auto hero = targetTransform->GetAbove<WorldMap_PC_Controller>();
    return hero && hero->IsDead();
  }
  const auto monster = targetTransform->GetAbove<WorldMap_Monster_Controller>();
  if (curTargetType != FieldObjectType::MONSTER || !monster) return false;
  return monster->IsDie || (monster->state && monster->state->curState == E_MonsterState::DIE);
}

void Arrow_World::OnTriggerEnter(Collider& other) {
  const auto field = WorldMap_FieldManager::instance;
  const SceneObject& touched = other.Object();
  // Release sets the type to NONE, so contacts after the end of a flight are ignored.
  if (curTargetType == FieldObjectType::NONE || !field || !touched.Shown()) return;
  if (touched.layer != LayerNamed("Player") && touched.layer != LayerNamed("Unit_Body")) return;
  if (field->GetTargetObjectID(curTargetType, other.Object()) != result.targetObjectID) return;
  TargetHit();
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  // Must be set before Release, which would otherwise show the same hit again.
  hit = true;
  Release();
}

void Arrow_World::TargetHit() const {
  const auto own = unitData ? unitData->Object().Get<WorldMap_PC_Controller>() : nullptr;
  if (!own || !targetTransform) return;
  const auto monster = curTargetType == FieldObjectType::MONSTER
                           ? targetTransform->GetAbove<WorldMap_Monster_Controller>()
                           : nullptr;
  const auto hero = curTargetType == FieldObjectType::PLAYER
                        ? targetTransform->GetAbove<WorldMap_PC_Controller>()
                        : nullptr;
  if (!monster && !hero) return;

  CountCombo(own->objectID);
  // A hero's arrow only triggers the next hit in his queue. The stored result is used for
  // catapults alone.
  if (!isCatapult) {
    own->ObjectHit(false);
  } else if (monster) {
    monster->Hit(own->Object(), own->objectID, result.damageType, result.damage, result.hp, 1,
                 result.lstElementDamage, true);
  } else {
    hero->BaseHit(own->Object(), result.damageType, result.damage, result.hp, result.actionType,
                  result.destPos, result.lstElementDamage);
  }
}

void Arrow_World::Release() {
  Arrow::Release();
  // An arrow that expires without touching its target still shows the result. An ID of 0 means
  // that none is stored. TargetHit reads the fields cleared below, so it has to come first.
  if (!hit && result.targetObjectID != 0) TargetHit();
  result = {};
  curTargetType = FieldObjectType::NONE;
  targetTransform = {};
  hit = isCatapult = false;
}
