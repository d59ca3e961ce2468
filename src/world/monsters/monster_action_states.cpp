// States that the server's moves, attacks and skills cause.
#include "combat/skills/skill_info.h"
#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"
#include "tables/rows/skill_tables.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"

using enum E_MonsterState;

namespace {

constexpr float unplacedHeight = 50; // height of a unit for which no ground was found
constexpr int returnMoveType = 6;
constexpr float returnSpeedUp = 2;
constexpr std::int32_t alwaysLongSkill = 10133;

// Cuts off the fraction: 0.509 metres become 50.
int Centimetres(float metres) {
  return static_cast<int>(metres * 100);
}

} // namespace

// The exact comparison works because the height is a set mark and not a computed value. The idle
// and move updates call this again and again, so a unit with that height is placed as soon as a
// position is found.
void WorldMap_Monster_State::FindGround() {
  const Vec3 place = Object().Position();
  if (place.y == unplacedHeight) Object().SetPosition(GlobalUtil::GetWorldPosition(place.x, place.z));
}

void WorldMap_Monster_State::UpdateIdle() {
  controller->UpdateMoveStateData();
  FindGround();
}

void WorldMap_Monster_State::UpdateStateInfoIdle(Record) {
  controller->UpdateMoveStateData();
}

// The speeds must be set before WalkTo, which reads moveSpeedNav and animSpeed. With a walk speed
// of 2 and an extra of 1 the agent gets 3, or 6 when the monster returns. Without a record the
// agent isn't sent anywhere.
void WorldMap_Monster_State::EnterMove(Record record) {
  SetAnimatorState(2);
  animSpeed = controller->animSpeed_walk;
  moveSpeedNav = controller->m_WalkSpeed + moveSpeedExtra;
  controller->navMeshAgent->speed = moveSpeedNav;
  controller->navMeshAgent->acceleration = 20;
  if (record) WalkTo(*record);
  if (moveType == returnMoveType) controller->SetReturnMove(true);
}

// Lets a changed walk speed take effect during a walk. Outside CHASE nothing is needed, because
// EnterMove works the speed out afresh.
void WorldMap_Monster_State::UpdateWalkSpeed() {
  if (curState != CHASE) return;
  moveSpeedNav = controller->m_WalkSpeed + moveSpeedExtra;
  controller->navMeshAgent->speed = moveType == returnMoveType ? returnSpeedUp * moveSpeedNav : moveSpeedNav;
}

// Needs a record, unlike EnterMove, which also accepts none.
void WorldMap_Monster_State::UpdateStateInfoMove(Record record) {
  FindGround();
  WalkTo(*record);
}

void WorldMap_Monster_State::WalkTo(const WorldMap_MonsterState& record) {
  Agent& agent = *controller->navMeshAgent;
  // LeaveMove switches the agent off, so it has to be on again before GoTo.
  agent.SetEnabled(true);
  moveDestination = record.destnation;
  moveType = record.moveType;
  const bool returns = moveType == returnMoveType;
  if (returns) agent.speed = returnSpeedUp * moveSpeedNav;
  Clips().speed = returns ? returnSpeedUp : animSpeed;
  // A unit without ground only remembers its destination; the agent gets no order for it here.
  if (Object().Position().y < unplacedHeight) agent.GoTo(moveDestination);
}

void WorldMap_Monster_State::UpdateMove() {
  FindGround();
  Agent& agent = *controller->navMeshAgent;
  const Vec3 place = Object().Position();
  if (place.y >= unplacedHeight || !agent.Enabled() || agent.Pending()) return;
  // Arrival needs two things: less than 1 metre to the destination, and an agent that has come
  // within its stopping distance.
  if (glm::length(OnGround(moveDestination - place)) >= 1) return;
  // Comparing whole centimetres forgives tiny remainders: 0.509 left with a stopping distance of
  // 0.5 compares 50 with 50 and counts as arrived.
  if (Centimetres(agent.stoppingDistance) < Centimetres(agent.RemainingDistance())) return;
  moveType = 0;
  ChangeState(IDLE);
}

// Undoes what a walk has changed, above all the doubled speed of a return, so that the next state
// doesn't inherit it.
void WorldMap_Monster_State::LeaveMove() {
  Agent& agent = *controller->navMeshAgent;
  agent.speed = moveSpeedNav;
  agent.SetEnabled(false);
  agent.stoppingDistance = 0;
  Clips().speed = controller->animSpeed_walk;
  moveDestination = Vec3(0);
  controller->SetReturnMove(false);
}

// Without a record the clip of the last attack is played again. An unknown skill leaves before
// anything is played.
void WorldMap_Monster_State::EnterAttack(Record record) {
  if (record) {
    SetPositionData(*record);
    const auto* skill = SkillRow(record->skillID);
    if (!skill) return;
    // A rangeType of 0 gives state 10 with the short clip, and 1 gives state 11 with the long one.
    aniState = 10 + skill->rangeType;
    aniName = skill->rangeType != 0 ? "Long_Attack" : "Short_Attack";
  }
  animSpeed = controller->animSpeed_attack;
  PlayAttack();
}

void WorldMap_Monster_State::PlayAttack() {
  // The name stays empty until a clip has been chosen, so there may be nothing to play.
  if (!aniName.empty()) Play(aniState, aniName);
  Clips().speed = animSpeed;
}

void WorldMap_Monster_State::UpdateAttack() {
  IdleAfter(aniName);
  LerpPosition(ClipTime());
}

// Another attack during an attack restarts the same clip and triggers HitEvent. The record isn't
// read, so neither position nor clip changes.
void WorldMap_Monster_State::UpdateStateInfoAttack(Record) {
  PlayAttack();
  controller->HitEvent();
}

void WorldMap_Monster_State::EnterSkill(Record record) {
  int rangeType = 0;
  if (record) {
    SetPositionData(*record);
    const auto* skill = SkillRow(record->skillID);
    if (!skill) return;
    // This one skill counts as long whatever its table row says.
    rangeType = record->skillID == alwaysLongSkill ? 1 : skill->rangeType;
  }
  aniState = 12 + rangeType;
  aniName = rangeType != 0 ? "Long_Skill" : "Short_Skill";
  Play(aniState, aniName);
  isMoveStart = false;
  // Decided once on entering: the monster must be of the kind that dies by its skill and have no
  // health left.
  diesAfterSkill = controller->SkillToDie() && unitData->hp < 1;
}

void WorldMap_Monster_State::UpdateSkill() {
  const float t = ClipTime();
  // A dying or normal monster plays its clip to the end; the others stop at 80 percent.
  const float end = diesAfterSkill || controller->monsterClass == TABLE_CLASS_NORMAL ? 1 : 0.8f;
  if (t >= end && (IsPlaying("Base Layer.Short_Skill") || IsPlaying("Base Layer.Long_Skill"))) {
    unitData->currentUseSkillID = 0;
    // Completes the movement, because the clip may be left before its end.
    if (controller->isSkillMove) LerpPosition(1);
    return ChangeState(diesAfterSkill ? DIE : IDLE);
  }
  // Dividing by the end stretches the movement over the part that is played: at t 0.4 with an end
  // of 0.8, half of it is done.
  if (t <= 1 && !IsPlaying("Base Layer.Idle")) DelayMoveUpdate(t / end);
  if (diesAfterSkill) controller->Swell(Vec3(1), scaleFactor, colorFactor);
}

void WorldMap_Monster_State::LeaveSkill() {
  ResetPositionData();
  // Reads and clears the flag in one step. Only a monster that died by its skill was swollen and
  // coloured, so only that one needs its size and colour restored.
  if (!std::exchange(diesAfterSkill, false)) return;
  scaleFactor = colorFactor = 0;
  Object().SetLocalScale(Vec3(1));
  controller->RestoreConditionColor();
}

void WorldMap_Monster_State::EnterExpansionSkill(Record record) {
  if (record) SetPositionData(*record);
  delayMove = record && SkillIsOfType(record->skillID, "monster_back_jump");
  isMoveStart = false;
  aniState = 30;
  aniName = "Expansion_Skill_1";
  SetAnimatorState(aniState);
}

void WorldMap_Monster_State::UpdateExpansionSkill() {
  const float t = ClipTime();
  if (HasPlayed(aniName)) {
    ChangeState(IDLE);
  } else if (t <= 1 && !IsPlaying("Base Layer.Idle")) {
    delayMove ? DelayMoveUpdate(t) : LerpPosition(t);
  }
  // Once the server has reported the death, the skill is cut short without waiting for the clip's
  // end.
  if (controller->receiveDie) ChangeState(controller->SkillToDie() ? DIE : IDLE);
}
