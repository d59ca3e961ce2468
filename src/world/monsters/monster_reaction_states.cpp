// The states in which a monster reacts: hit, dying, knocked, grabbed, pulled, asleep.
#include "combat/units/hash_data.h"
#include "combat/units/hit_colliders.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"
#include "protocol/field/combat.h"
#include "tables/rows/kinds/state_attribute.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"

using enum E_MonsterState;

namespace {

constexpr int alternateDeathChance = 30; // percent
constexpr float throwBegins = 0.44f, throwEnds = 0.6f; // shares of the grab's clip
// Turns the share of the clip since `throwBegins` into the factor for `KnockBack`. At t = 0.5 that
// is (0.5 - 0.44) * 7 = 0.42, and at the end of the throw about 1.12.
constexpr float throwSpeed = 7;

} // namespace

// Leaves for IDLE once the running clip has played through. After an attack state that is enough.
// After other states the animator must also be in the state whose hash belongs to `preState`.
void WorldMap_Monster_State::UpdateHitNoMotion() {
  const bool wasAttacking =
      preState == BATTLE_ATTACK || preState == BATTLE_SHORT_SKILL || preState == BATTLE_LONG_SKILL;
  if (ClipTime() >= 1 &&
      (wasAttacking || Clips().In(MonsterHashData::CheckNameHash(static_cast<int>(preState)))))
    ChangeState(IDLE);
}

// Sets `hp` to 0 itself, so that checks such as `IsObjectDie` agree with the state. `UpdateDie`
// then raises the dissolve from 0.4.
void WorldMap_Monster_State::EnterDie(Record) {
  dieShaderTime = 0.4f;
  controller->SetMaterialEnableKeyword("USE_BURN_DISSOLVE");
  controller->SetMaterialFloatValue("_DestroyValue", 0);
  unitData->hp = 0;
  const WorldMap_BuffState& buffs = *controller->buffState;
  // A monster that bleeds or is poisoned gets the plain DIE clip. For the others the roll decides,
  // and `Die` receives the same choice as the animator.
  const bool dieType = Random(0, 100) < alternateDeathChance && !buffs.CheckBuff(StateAttribute::BLEEDING) &&
                       !buffs.CheckBuff(StateAttribute::POISON_DOT);
  aniState = static_cast<int>(dieType ? DIE2 : DIE);
  SetAnimatorState(aniState);
  controller->Die(dieType);
}

void WorldMap_Monster_State::UpdateDie() {
  // This type keeps the value 0 from `EnterDie`, so it doesn't dissolve.
  if (controller->monsterType == e_MonsterType::BONGINSEOK) return;
  // From 0.4 the value reaches 1 after 0.6 / 0.25 = 2.4 seconds, or after 6 seconds for a raid
  // boss.
  dieShaderTime += Time().delta * (controller->monsterClass == TABLE_CLASS_RAID_BOSS ? 0.1f : 0.25f);
  controller->SetMaterialFloatValue("_DestroyValue", dieShaderTime);
}

// Undoes the dissolve for the next use of the monster. The renderers go off too, because the reset
// alone would bring the whole body back into view.
void WorldMap_Monster_State::LeaveDie() {
  dieShaderTime = 0;
  controller->SetMaterialDisableKeyword("USE_BURN_DISSOLVE");
  controller->SetMaterialFloatValue("_DestroyValue", 0);
  controller->SetEnabledSkinnedMeshRenderers(false);
}

// Ends a stun first, because its end would change the state to IDLE and stop the clip.
void WorldMap_Monster_State::Fall(std::string_view clip) {
  WorldMap_BuffState& buffs = *controller->buffState;
  if (buffs.CheckBuff(StateAttribute::STUN)) buffs.ReleaseBuffForce(StateAttribute::STUN);
  Clips().Play(clip);
}

// Keeps the field and the animator's parameter in step. The update methods use it to lead the
// animator from the start clip to the loop and on to the end.
void WorldMap_Monster_State::SetKnockDownState(int value) {
  knockDownState = value;
  Clips().Set(controller->hashData->paramKnockDownState, value);
}

void WorldMap_Monster_State::EnterKnockDown(Record) {
  knockDownState = 1;
  Fall("Knock Down.KnockDown_Start");
}

// Value 2 follows the start clip or a hit on the lying monster, 3 follows the loop, and the end
// clip leads to IDLE.
void WorldMap_Monster_State::UpdateKnockDown() {
  if (HasPlayed("Knock Down.KnockDown_Start") || HasPlayed("Knock Down.KnockDown_Hit"))
    return SetKnockDownState(2);
  if (HasPlayed("Knock Down.KnockDown_Loop")) return SetKnockDownState(3);
  IdleAfter("Knock Down.KnockDown_End");
}

void WorldMap_Monster_State::EnterKnockFloatair(Record) {
  Fall("Knock Floatair.KnockFloatair_Start");
}

// The same chain as for a knock down. Both use one parameter, so this one has its own numbers, 10
// and 11.
void WorldMap_Monster_State::UpdateKnockFloatair() {
  if (HasPlayed("Knock Floatair.KnockFloatair_Start")) return SetKnockDownState(10);
  if (HasPlayed("Knock Floatair.KnockFloatair_Loop")) return SetKnockDownState(11);
  IdleAfter("Knock Floatair.KnockFloatair_End");
}

void WorldMap_Monster_State::EnterKnockOut(Record) {
  Fall("Knock Out.KnockOut_Start");
  SetAnimatorState(0);
  SetKnockDownState(5);
  // `UpdateKnockOut` measures the whole flight from this point, so it must be stored before the
  // first update.
  startPos = Object().Position();
  controller->navMeshAgent->SetEnabled(true);
}

void WorldMap_Monster_State::UpdateKnockOut() {
  const float t = ClipTime();
  if (IsPlaying("Knock Out.KnockOut_Start")) {
    if (t >= 1) SetKnockDownState(6);
    // The clip's share drives the flight, so the body and the animation stay together. A frame
    // beyond t = 1 no longer moves the monster here.
    if (t <= 1) controller->KnockBackOut_LerpAnimTime(startPos, t);
  } else if (HasPlayed("Knock Out.KnockOut_Loop")) {
    SetKnockDownState(7);
    controller->KnockBackOut_LerpAnimTime(startPos, t);
  } else {
    IdleAfter("Knock Out.KnockOut_End");
  }
}

void WorldMap_Monster_State::ShowColliders(bool shown) {
  for (const char* name : {"BodyCollider", "CheckCollider"}) {
    if (const auto collider = Object().Find(name)) collider->SetActive(shown);
  }
}

// Prepares the throw: the colliders go off while the monster is held, `startPos` becomes the
// origin of the throw, and the hit area starts without targets from an earlier one.
void WorldMap_Monster_State::EnterGrab(Record) {
  controller->buffState->EndBuff(StateAttribute::STUN, 0);
  Play(7, "Catch");
  ShowColliders(false);
  startPos = Object().Position();
  if (const auto area = controller->throwHitArea) {
    area->Object().SetActive(true);
    area->TargetClear();
  }
}

void WorldMap_Monster_State::UpdateGrab() {
  if (!IsPlaying("Base Layer.Catch")) return;
  const float t = ClipTime();
  // The phases are tested from the last to the first. With t = 0.5 the monster flies and strikes
  // others, with t = 0.7 the grab is already restored, and from t = 1 the state ends.
  if (t >= 1) {
    if (controller->receiveDie) RestoreGrab();
    ChangeState(controller->receiveDie ? DIE : IDLE);
  } else if (t > throwEnds) {
    // Runs on each update until the clip ends. That does no harm, because the first call empties
    // `grabInfo`.
    RestoreGrab();
    if (unitData->hp == 0) ChangeState(DIE);
  } else if (t > throwBegins) {
    controller->KnockBack(startPos, (t - throwBegins) * throwSpeed);
    if (const auto grab = controller->grabInfo) WorldMap_FieldManager::instance->MonsterGrabThrowHit(*grab);
  }
}

// Takes `grabInfo` out of the controller before passing it on, so a repeated call doesn't report
// the same grab twice.
void WorldMap_Monster_State::RestoreGrab() {
  if (controller->throwHitArea) controller->throwHitArea->isThrow = false;
  ShowColliders(true);
  if (const auto grab = std::exchange(controller->grabInfo, {}))
    WorldMap_FieldManager::instance->CleraGrabInfo(*grab);
}

void WorldMap_Monster_State::LeaveGrab() {
  if (controller->throwHitArea) controller->throwHitArea->TargetClear();
  ShowColliders(true);
  const auto field = WorldMap_FieldManager::instance;
  // `grabInfo` is still set only if the grab was cut short before `RestoreGrab`. Then the hero
  // must be released here, or he would keep a grab that has ended.
  if (!controller->grabInfo || !field) return;
  if (const auto hero = field->GetPlayerController(controller->grabInfo->mainInfo.objectID))
    hero->grabInfo = nullptr;
}

void WorldMap_Monster_State::EnterPulled(Record record) {
  SetAnimatorState(18);
  // The agent goes off before the position is set, so that it can't steer the monster away from
  // there. Without a record the monster stays where it is.
  controller->navMeshAgent->SetEnabled(false);
  if (record) Object().SetPosition(record->destnation);
}

void WorldMap_Monster_State::UpdateHoldStart() {
  if (HasPlayed("Base Layer.Hold_Start")) ChangeState(HOLD);
}

void WorldMap_Monster_State::EnterFreeze(Record) {
  Clips().Play("Base Layer.Idle");
}
