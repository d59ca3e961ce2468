// The death of a monster, from the server's message or the last hit until the monster is back in the pool.
#include "combat/units/hit_colliders.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/physics/agent.h"
#include "protocol/field/field_objects.h"
#include "ui/hub/alarm_message_manager.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_world_map_field_drop.h"

namespace {

constexpr float lastHitPatience = 5; // seconds

// Answers whether a level-up is on its way by searching the active monsters for loot that brings
// one and hasn't been paid out. Without a field the answer is no.
const DefineHook levelUp(IsLevelUpComing, [] {
  const auto field = WorldMap_FieldManager::instance;
  const auto monsters = field ? field->GetMonsterManager() : nullptr;
  return monsters && std::ranges::any_of(monsters->Dic_ActivateMonsters(),
                                         [](const auto& active) { return active.second->BringsLevelUp(); });
});

} // namespace

void WorldMap_Monster_Controller::ReceiveDie() {
  receiveDie = true;
  // A hidden monster doesn't wait for a last hit.
  if (!Object().Shown()) return FinishDeath();
  if (IsDie) return;
  // Gives the last hit time to arrive and be shown. If Die hasn't run by then, the routine forces
  // it.
  forcedDeath = StartRoutine(DieMessageNetwork());
  // Damage over time has killed the monster, so no last hit follows.
  if (unitData->hp < 1 && !SkillToDie()) RequestDeath();
}

Routine WorldMap_Monster_Controller::DieMessageNetwork() {
  co_await Seconds(lastHitPatience);
  // Die returns at once while this flag is set, so it is cleared to make sure that the forced
  // death goes through.
  IsDie = false;
  Die(false);
}

void WorldMap_Monster_Controller::RequestDeath() {
  state->ChangeState(E_MonsterState::DIE);
  if (const auto bar = UI_MonsterInfo_MMO::instance; bar && monsterClass > 0) bar->Deactivate(monsterClass);
}

void WorldMap_Monster_Controller::Die(bool isAlternate) {
  // Both the last hit and the timer can lead here; the flag lets only the first of them through.
  if (IsDie) return;
  ViewBead();
  ActivateBodyCollider(false);
  if (throwHitArea) throwHitArea->Object().SetActive(false);
  navMeshAgent->SetEnabled(false);
  IsDie = true;
  unitData->hp = 0;
  buffState->AllBuffClear();
  if (const auto plates = GlobalUtil::GetNickNameManager()) plates->UnRegisterNickInfo(objectID);
  ShowNoHp();
  ClearAllPacket();
  // Ends the waiting timer. Left running, it could kill the monster again after its return to the
  // pool.
  forcedDeath.Stop();
  if (Object().Shown()) {
    StartRoutine(DieRoutine(isAlternate));
    return;
  }
  LogMgr::LogWarning(LogEnum::Default, "Die Force");
  DieForce();
}

Routine WorldMap_Monster_Controller::DieRoutine(bool isAlternate) {
  // The loot drops at the start of the wait, not when the body disappears.
  PayReward();
  // A raid boss stays for 10 seconds whatever isAlternate says; others stay for 2 with it and 3
  // without.
  co_await Seconds(monsterClass == TABLE_CLASS_RAID_BOSS ? 10 : isAlternate ? 2 : 3);
  ReturnToPool();
}

void WorldMap_Monster_Controller::DieForce() {
  PayReward();
  ReturnToPool();
}

// A monster that is already dying skips the rest of its wait. Any other goes through Die, which
// ends in DieForce if the object is hidden.
void WorldMap_Monster_Controller::FinishDeath() {
  IsDie ? DieForce() : Die(false);
}

bool WorldMap_Monster_Controller::BringsLevelUp() const {
  return dropInfo && dropInfo->isLevelUp;
}

// Drops the monster's loot, and forgets hits that haven't been shown.
void WorldMap_Monster_Controller::PayReward() {
  que_Hit.clear();
  // Taking the loot out means that it is paid only once, even when DieForce follows a DieRoutine
  // that has already paid. From then on BringsLevelUp is false as well.
  const auto reward = std::exchange(dropInfo, {});
  if (reward && UI_WorldMap_FieldDrop::instance) UI_WorldMap_FieldDrop::instance->TakeLoot(*reward);
}

void WorldMap_Monster_Controller::ReturnToPool() {
  // Die switched the collider off, so it is switched on for the monster's next use. The agent
  // stays off until WalkTo needs it.
  ActivateBodyCollider(true);
  navMeshAgent->SetEnabled(false);
  receiveDie = false;
  state->ChangeState(E_MonsterState::IDLE);
  IsDie = false;
  if (const auto marker = TargetMarker()) marker->SetActive(false);
  // Comes last, so that the monster is already reset when the field takes it back.
  WorldMap_FieldManager::instance->ReleaseMonster(objectID);
}
