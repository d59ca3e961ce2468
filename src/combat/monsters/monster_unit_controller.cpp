#include "combat/monsters/monster_unit_controller.h"

#include "combat/team/character_manager.h"
#include "combat/units/unit_detect_area.h"
#include "core/pools/pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"
#include "hud/ui_hpbar.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"

COMPONENT(MonsterUnitController);
COMPONENT(MonsterEffectTest);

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
  const HitOutcome outcome = TakeHit({attacker.second, attacker.first, 0, false}, {.raceDamage = false});
  if (hpBar) hpBar->SetHp(unitData->hp, unitData->maxHp);
  const auto style =
      outcome.critical > 0 ? E_PoolObjectType::UI_CRITICALDAMAGE_MONSTER : E_PoolObjectType::UI_MONSTERDAMAGE;
  ShowNumber({outcome.damage, style}, targetMark->Position());
}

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
  if (!hpBar) hpBar = AttachHP(targetMark);
}

void MonsterEffectTest::Describe(Kind<MonsterEffectTest>& kind) {
  kind.Member("EffectObject", &MonsterEffectTest::EffectObject);
  kind.Member("AniState", &MonsterEffectTest::AniState);
  kind.Operation("AniEventTestEffectSetting", &MonsterEffectTest::AniEventTestEffectSetting);
}

void MonsterEffectTest::OnStart() {
  if (!EffectObject) return;
  const SceneObject& monster = Object();
  const Ref<Component> ofField[] = {monster.Get<WorldMap_UnitData>(),
                                    monster.Get<WorldMap_Monster_Controller>(),
                                    monster.Get<WorldMap_Monster_State>()};
  for (const auto& component : ofField) {
    if (component) component->SetEnabled(false);
  }
  StartRoutine(Repeat());
}

Routine MonsterEffectTest::Repeat() {
  const auto animator = Object().Get<Animator>();
  animator->Set("State", static_cast<int>(AniState));
  while (true) {
    co_await Until([animator] { return animator->NormalizedTime() >= 1; });
    animator->Replay();
  }
}

void MonsterEffectTest::AniEventTestEffectSetting(const std::string& effectName) {
  SceneObject& effect = *effectDataDic.try_emplace(effectName, EffectObject).first->second;
  effect.SetActive(true);
  ReplayEffect(effect);
}
