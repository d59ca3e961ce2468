/*
 * Gives units their shared setup, hit calculation and target upkeep. OnCreate looks up the parts
 * that the other methods use, and OnStart then builds the hit effects, one of them depending on
 * the unit data found before. TakeHit changes health through the unit data and returns the
 * numbers, while the forms of Hit only flash. The detect and weapon areas hold target lists that
 * are pruned when a unit dies.
 */
#include "combat/units/unit_controller.h"

#include "combat/gadgets/gadget_object.h"
#include "combat/units/hit_colliders.h"
#include "combat/units/unit_detect_area.h"
#include "combat/units/unit_weapon_area.h"
#include "core/effects/effect_type.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"

COMPONENT(UnitController);

void UnitController::Describe(Kind<UnitController>& kind) {
  // The casts choose between overloads of Hit. Both forms share one message name and differ only
  // in their argument.
  kind.Operation("Hit", static_cast<void (UnitController::*)(const Hit_Data&)>(&UnitController::Hit));
  kind.Operation("Hit", static_cast<void (UnitController::*)(const HitPair&)>(&UnitController::Hit));
  kind.Operation("KnockDownHit", &UnitController::KnockDownHit);
  kind.Operation("InGadget", &UnitController::InGadget);
  kind.Operation("OutGadget", &UnitController::OutGadget);
  kind.Operation("INBoxOpen", &UnitController::INBoxOpen); // no layout calls this
  kind.Operation("OUTBoxOpen", &UnitController::OUTBoxOpen); // no layout calls this
  kind.Operation("Attack", &UnitController::Attack);
  kind.Operation("ReceiveDieMessage", &UnitController::ReceiveDieMessage); // no layout calls this
  kind.Operation("Revival", &UnitController::Revival);
  kind.Operation("RecoveryHP", &UnitController::RecoveryHP);
}

void UnitController::OnCreate() {
  SceneObject& unit = Object();
  detectArea = unit.GetBelow<UnitDetectArea>();
  weaponArea = unit.GetBelow<UnitWeaponArea>();
  // Also search hidden objects: this area is hidden until the unit is grabbed.
  throwHitArea = unit.GetBelow<ThrowHitArea>(true);
  unitData = unit.GetBelow<UnitData>();
  animator = unit.Get<Animator>();
  _rigidbody = unit.Get<Body>();
  SetSkinnedMeshRenderers();
  // Tries the skeleton's node first, then a direct one, then the unit itself, so effectPos is set
  // in each case.
  effectPos = unit.Find("Bip001/EffectPos");
  if (!effectPos) effectPos = unit.Find("EffectPos");
  if (!effectPos) effectPos = unit;
}

void UnitController::OnStart() {
  m_EffectHitObj = MakeHitEffect(EffectType::MONSTER_HIT);
  if (unitData && unitData->unitType == UnitDataType::BOSS)
    m_EffectRechargeShieldHitObj = MakeHitEffect(EffectType::RAID_BOSS_SHIELD_HIT);
}

void UnitController::Hit() {
  Flash({0.25f, 0.25f, 0.25f, 0.25f});
}

void UnitController::Hit(const HitPair&) {
  Hit();
}

void UnitController::Hit(const Hit_Data&) {
  Hit();
}

// Needs unitData. The health before the hit is stored first, since both the race damage and
// HitDamage come later.
HitOutcome UnitController::TakeHit(const Hit_Data& hit, const HitRules& rules) {
  HitOutcome outcome{.hpBefore = unitData->hp};
  if (!hit.unitData) return outcome; // the attacker no longer exists, for example if his missile hits later
  UnitData& attacker = *hit.unitData;

  outcome.critical = attacker.GetCriticalDamage(unitData.Get());
  // Without a roll, IsImmune keeps its earlier value, which still cancels the critical hit below.
  if (rules.rollsImmunity) unitData->IsImmune = unitData->CheckImmune();
  const bool shielded = rules.barrierStopsCritical && unitData->m_unitstate_skill.IsStaminabarrier;
  if (shielded || unitData->IsImmune || rules.neverCritical) outcome.critical = 0;

  // GetDamage receives the critical factor after any cancelling. The share scales the result: 25
  // with a share of 0.5 gives 12.5.
  const float damage =
      attacker.GetDamage(rules.combo.value_or(hit.combo), *unitData, outcome.critical, hit.skill_id) *
      rules.share;
  if (rules.raceDamage) UIRaceDamage(attacker.GetRaceDamage(damage, *unitData));
  // The race damage above uses the unrounded value; here the fraction is dropped, so 12.5 becomes
  // 12.
  outcome.damage = static_cast<int>(damage);
  unitData->HitDamage(outcome.damage);
  return outcome;
}

// Also drops entries whose object no longer exists, even if `dead` itself is null.
void UnitController::ReceiveDieMessage(Ref<SceneObject> dead) {
  // Compare with IsBelow, because the areas list a monster's body collider instead of the monster.
  const auto isOfDead = [&](Ref<SceneObject> target) { return !target || (dead && target->IsBelow(*dead)); };
  if (detectArea) std::erase_if(detectArea->lst_target, isOfDead);
  if (weaponArea) std::erase_if(weaponArea->lst_target, isOfDead);
}

void UnitController::Revival() {
  IsDie = false;
  unitData->Revival();
}

void UnitController::RecoveryHP() {
  unitData->RecoveryHP();
}

void UnitController::SetTargetTag(E_TagDefine targetTag) {
  if (!unitData) return;
  unitData->targetTag = targetTag;
  // Targets already listed stay listed after a change of side. The layer is copied once, so a
  // later change of the unit's layer needs another call.
  for (const Ref<UnitArea> area : {Ref<UnitArea>(weaponArea), Ref<UnitArea>(detectArea)}) {
    if (!area) continue;
    area->SetTargetTag(targetTag);
    area->Object().layer = Object().layer;
  }
}

void UnitController::ActivateBodyCollider(bool isActivate) {
  if (bodyCol) bodyCol->SetEnabled(isActivate);
}

// The agent is off while it gets the new position, then returns to its former state, so a disabled
// agent stays disabled.
void UnitController::ChangeNavMesh_DestPosition(const Vec3& tranPos) {
  const bool enabled = navMeshAgent->Enabled();
  navMeshAgent->SetEnabled(false);
  navMeshAgent->GoTo(tranPos);
  navMeshAgent->SetEnabled(enabled);
}
