/*
 * Runs the archer's pooled area skills and decides which listed targets still count as alive. The
 * jump attack has two stages: the arrow descends to its height and fetches a blast there, then the
 * blast waits briefly and hits the targets listed at that moment.
 */
#include "combat/skills/archer/archer_projectile.h"

#include "combat/gadgets/gadget_controller.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/units/unit_area.h"
#include "combat/units/unit_controller.h"

COMPONENT(ArcherProjectile);
COMPONENT(JumpAttack_Arrow);
COMPONENT(JumpAttack_Blast);

namespace {

// Returns true if the unit lives. Targets without a state, such as training dummies, count as alive.
bool IsLiveUnit(const SceneObject& target) {
  if (HasTag(target, "enemy") && target.GetAbove<MonsterStateManager>()) return !IsDeadMonster(target);
  return !target.GetAbove<PC_StateManager>() || !IsDeadHero(target);
}

} // namespace

void ArcherProjectile::OnFrame() {
  SkillObject::OnFrame();
  aliveTime -= Time().delta;
  if (aliveTime < 0) Release();
}

void ArcherProjectile::Release() {
  // The object will be reused, so it mustn't keep the targets of this shot.
  lst_targets.clear();
  ReturnToPool();
}

bool ArcherProjectile::IsLiveTarget(const SceneObject& target) {
  // Objects with other tags, gadgets included, pass without a check.
  return (target.tag != "Enemy" && target.tag != "Player") || IsLiveUnit(target);
}

bool ArcherProjectile::IsLiveTargetOrGadget(const SceneObject& target) {
  if (HasTag(target, "enemy") || HasTag(target, "player")) return IsLiveUnit(target);
  if (!IsGadget(target)) return true;
  const auto gadget = target.Get<GadgetController>();
  return !gadget || !gadget->m_Gadgetobject || !gadget->m_Gadgetobject->isDie;
}

void JumpAttack_Arrow::OnFrame() {
  FlyOn();
  if (Object().Position().y > targetPos.y) return;
  UnitController::FetchEffectOptionIgnore(EffectType::ARCHER_JUMP_ATTACK_BLAST, Object().Position(),
                                          noRotation, true);
  Release();
}

void JumpAttack_Blast::Activate(UnitData& data) {
  ArcherProjectile::Activate(data);
  // The blast takes over the radius of its owner's sphere, searched for below the owner first and
  // then above. Without one it keeps its own radius.
  auto reach = data.Object().GetBelow<SphereCollider>();
  if (!reach) reach = data.Object().GetAbove<SphereCollider>();
  if (reach && sphereCol) sphereCol->radius = reach->radius;
}

void JumpAttack_Blast::Fire(int) {
  lifeTime = 0;
  attacked = false;
}

void JumpAttack_Blast::OnFrame() {
  lifeTime += Time().delta;
  // The flag is set only once the delay is over. With frames of 0.06 seconds, the hit falls in the
  // fourth, at 0.24.
  if (lifeTime < blast_time || std::exchange(attacked, true) || !unitData) return;
  // Iterates over a copy, since a hit may change the list.
  for (const Ref<SceneObject>& target : std::vector(lst_targets)) {
    if (target) SendHit(*target, {unitData, Object(), jumpAttackSkill, false});
  }
}
