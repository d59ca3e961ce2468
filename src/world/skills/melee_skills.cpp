// Skills of the warrior and the shield class that need code of their own.
#include "combat/heroes/pc_skill.h"
#include "combat/skills/skill_info.h"
#include "combat/units/unit_target.h"
#include "engine/animation/animator.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "protocol/field/combat.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/skill_tables.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/struck_records.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

using Runner = Worldmap_PC_AllSkill;

namespace {

// Returns true for the third grade of a family, and for its special forms.
bool IsHighestForm(int skillID) {
  const auto family = SkillFamily::Of(skillID);
  return family && (family->isSpecial || family->level == 3);
}

} // namespace

void Runner::RegisterSkillWarrior() {
  sendPackets[spiritTornado] = &Runner::SendSkillSpiritTornado;
  skillStrikes[spiritTornado] = &Runner::StrikeSpiritTornado;
  deactivations[spiritTornado] = &Runner::DeactivateSpiritTornado;
}

void Runner::RegisterSkillMacho() {
  activations[counterAttack] = &Runner::ActivateCounterAttack;
  updates[counterAttack] = &Runner::UpdateCounterAttack;
  deactivations[counterAttack] = &Runner::DeactivateCounterAttack;

  activations[shieldCharge] = &Runner::ActivateShieldCharge;
  updates[shieldCharge] = &Runner::UpdateShieldCharge;
  deactivations[shieldCharge] = &Runner::DeactivateShieldCharge;

  activations[battleShout] = &Runner::ActivateBattleShout;
  deactivations[battleShout] = &Runner::DeactivateBattleShout;
}

// Spirit tornado. Its whirl shows the hits. Those that are left are shown when the skill ends.

void Runner::SendSkillSpiritTornado(int skillID) {
  LookTarget();
  controller->pcState->SendSkillAttackPacket(skillID);
}

void Runner::StrikeSpiritTornado(const Packet& packet) {
  const auto strike = std::dynamic_pointer_cast<Receive_SkillStrike>(packet);
  if (!strike) return;
  if (IsSlotState(controller->GetState()) && skillID == strike->skillID) return SetSkillStrike(packet);
  // The skill was interrupted, so there is no whirl that could show these hits.
  Striker{controller->objectID, Object()}.Volley(*strike);
}

void Runner::DeactivateSpiritTornado(Record) {
  if (packetQueue.empty()) return;
  for (const Packet& strike : std::exchange(packetQueue, {})) DefaultSkillStrike(strike);
  HitEventForce();
}

// Counter attack: a stance in which the hero may walk. It ends when he is hit, or when its time is over.

void Runner::ActivateCounterAttack(Record) {
  GetAnimator().Set("State", static_cast<int>(E_PC_State::ROLL));
  GetAnimator().Set("RollState", 0);
  counterAttackUpdate =
      IsLocalPlayer() ? &Runner::CounterAttackUpdateReady : &Runner::CounterAttackNormalUpdate;
  controller->isCounterGuard = true;
  isCounterAttackStart = isCounterAttackMove = false;
  counterAttackMoveValue = 0;
  ResetStanceTime();
}

void Runner::DeactivateCounterAttack(Record) {
  ResetStanceTime();
  controller->isCounterGuard = false;
  HitEventForce();
}

// Sets the time of the stance. A special skill uses the runes of the normal skill in its slot.
void Runner::ResetStanceTime() {
  Skill_Info stance;
  stance.Initialize(skillID, 1);
  const int slot = IsLocalPlayer() ? GetSkillSlotIndex(skillID) : -1;
  const auto learnt = slot < 0 ? nullptr : UserInfo::instance().FindEquipSkill(unitData->skill_ID[slot]);
  for (const VInfo& rune : learnt ? learnt->Rune : std::vector<VInfo>())
    stance.SetRuneOption(rune.ID, rune.Value);
  remainTime = stance.durationlifetime;
}

void Runner::UpdateCounterAttack() {
  if (!IsLocalPlayer() && isCounterAttackMove)
    isCounterAttackMove = controller->MoveInputForMachoRoll(counterAttackMoveDirection);
  if (counterAttackUpdate) (this->*counterAttackUpdate)();
}

void Runner::CounterAttackUpdateReady() {
  const bool moved = controller->MoveInputForMachoRoll();
  controller->EaseRollState(moved);
  CounterAttackNormalUpdate();
  const bool hadMoved = std::exchange(counterAttackMoveValue, moved ? 1.0f : 0.0f) > 0;
  isCounterAttackMove = moved;
  controller->ReportGuardedWalk(hadMoved, moved, counterAttackSendMoveUpdate);
}

void Runner::CounterAttackNormalUpdate() {
  remainTime -= Time().delta;
  if (remainTime <= 0) controller->pcState->ChangeState(E_PC_State::IDLE);
}

void Runner::CounterAttackMoveUpdate(const ReceivePacket& packet) {
  using enum WorldMap_SM_Protocol;
  const auto* report = dynamic_cast<const Receive_MoveStart*>(&packet); // base class of all three messages
  if (!report) return;
  const Vec2 direction{report->move.dir.x, report->move.dir.z};
  if (report->protocol == FIELD_SM_MOVE_START) {
    isCounterAttackMove = true;
    GetAnimator().Set("RollState", 1);
    counterAttackMoveDirection = direction;
  } else if (report->protocol == FIELD_SM_UPDATE_POSITION) {
    counterAttackMoveDirection = direction;
  } else if (report->protocol == FIELD_SM_MOVE_END) {
    GetAnimator().Set("RollState", 0);
    counterAttackMoveDirection = Vec2(0);
  }
}

void Runner::CounterAttackHit(Ref<SceneObject> attacker) {
  if (!attacker || isCounterAttackStart) return;
  const Vec3 way = attacker->Position() - Object().Position();
  TurnAlong(Object(), {way.x, way.z});
  counterAttackUpdate = &Runner::CounterAttackUpdate;
  isCounterAttackStart = PlaySkillClip();
}

void Runner::CounterAttackUpdate() {
  if (HasPlayedSkillClip()) controller->pcState->ChangeState(E_PC_State::IDLE);
}

// Shield charge and battle shout. They have additional effects in their highest forms.

void Runner::ActivateShieldCharge(Record) {
  remainTime = 5;
  attack = false;
  canSteerCharge = IsHighestForm(unitData->currentUseSkillID);
}

void Runner::UpdateShieldCharge() {
  if (canSteerCharge && attack) {
    controller->MoveInputForMachoShildCharge_World(controller->GetTargetMonster());
    controller->EaseRollState(false);
  }
  DefaultUpdate();
}

void Runner::ActivateBattleShout(Record) {
  if (!IsHighestForm(skillID)) animationEventSkip = true;
}
