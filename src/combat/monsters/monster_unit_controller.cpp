/*
 * Handles hits on a simple monster, its life bar and its choice of a target. The parts found on
 * creation come first, because the life bar and the damage numbers are placed at targetMark. A hit
 * lowers the health, then updates the bar and shows a number.
 */
#include "combat/monsters/monster_unit_controller.h"

#include "combat/team/character_manager.h"
#include "combat/units/unit_detect_area.h"
#include "core/pools/pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"
#include "hud/ui_hpbar.h"

COMPONENT(MonsterUnitController);

void MonsterUnitController::OnCreate() {
  UnitController::OnCreate();
  navMeshAgent = Object().Get<Agent>();
  if (const auto body = Object().Find("BodyCollider")) bodyCol = body->Get<CapsuleCollider>();
  targetMark = Object().Find("TargetMark");
}

void MonsterUnitController::OnStart() {
  UnitController::OnStart();
  AttachHpBar();
}

void MonsterUnitController::Hit(const HitPair& attacker) {
  Hit();
  // The pair holds the attacker's object first and its data second, while Hit_Data takes the data
  // first.
  const HitOutcome outcome = TakeHit({attacker.second, attacker.first, 0, false}, {.raceDamage = false});
  if (hpBar) hpBar->SetHp(unitData->hp, unitData->maxHp);
  const auto style =
      outcome.critical > 0 ? E_PoolObjectType::UI_CRITICALDAMAGE_MONSTER : E_PoolObjectType::UI_MONSTERDAMAGE;
  ShowNumber({outcome.damage, style}, targetMark->Position());
}

// Returns null if nobody is in the area and there is no current hero; the next call then searches
// again.
Ref<SceneObject> MonsterUnitController::DetectTarget() {
  if (!detectTarget && detectArea && !detectArea->lst_target.empty())
    detectTarget = detectArea->lst_target.front();
  if (!detectTarget && CharacterManager::instance)
    detectTarget = CharacterManager::instance->GetCurrentCharacter();
  return detectTarget;
}

void MonsterUnitController::ActivateNav() {
  navMeshAgent->SetEnabled(true);
}

void MonsterUnitController::AttachHpBar() {
  // Both OnEnable and OnStart ask for the bar, so an existing one is kept.
  if (!hpBar) hpBar = AttachHP(targetMark);
}
