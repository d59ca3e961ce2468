/*
 * Ends a monster's skill state when its animation has played through, and for an ordinary monster
 * also handles rushing and blowing up. Activation reads the skill's traits and the monster's size,
 * which the updates then use and deactivation restores. The monster rushes only after
 * ChangeIsMove(true).
 */
#include "combat/monsters/skill_states.h"
#include "engine/base/color.h"

using enum E_MonsterState;

void MonsterState_BossSkill::StateUpdate() {
  if (PlayedThrough(SkillAnimation())) ChangeState(IDLE);
}

void MonsterState_GSkill::ActivateState() {
  MonsterState_Abstract::ActivateState();
  diesAfterSkill = controller().IsBlowingUp();
  scaleFactor = colorFactor = 0;
  size = Object().LocalScale();
  const MonsterSkillInfo* skill = controller().Skill(stateMgr->SkillSlot());
  passes = skill && SkillIsOfType(skill->skill_id, "monster_passaction");
}

void MonsterState_GSkill::DeactivateState() {
  // Clears the skill id while looking up its effect. The effect is released only if it still hangs
  // under SkillEffectT.
  const auto object = unitData().LoadedPrefab(std::exchange(unitData().currentUseSkillID, 0));
  if (object && object->Parent() == stateMgr->SkillEffectT) unitData().Release(object);
  ChangeIsMove(false);
  hasChosenTarget = false;
  if (!diesAfterSkill) return;
  Object().SetLocalScale(size);
  controller().RestoreConditionColor();
}

void MonsterState_GSkill::ChangeIsMove(bool st) {
  isMove = st;
  navMeshAgent().SetEnabled(st);
}

void MonsterState_GSkill::StateUpdate() {
  // The long skill of a passing monster outlasts its animation until Rush reaches the target.
  const bool rushesOn = passes && isMove && stateMgr->curState == BATTLE_LONG_SKILL;
  if (PlayedThrough(SkillAnimation()) && !rushesOn) return ChangeState(diesAfterSkill ? DIE : IDLE);
  if (diesAfterSkill) controller().Swell(size, scaleFactor, colorFactor);
  if (isMove) Rush();
}

void MonsterState_GSkill::Rush() {
  constexpr float seconds = 0.7f, nearEnough = 0.4f;
  // The destination and speed are fixed in the rush's first frame, so a moving target can be
  // missed. At 7 units' distance the speed is 7 / 0.7 = 10 units a second.
  if (!std::exchange(hasChosenTarget, true)) {
    targetpos = target() ? target()->Position() : Object().Position();
    rushSpeed = glm::distance(Object().Position(), targetpos) / seconds;
  }
  Object().SetPosition(MoveTowards(Object().Position(), targetpos, rushSpeed * Time().delta));
  if (passes && glm::distance(Object().Position(), targetpos) <= nearEnough) ChangeState(IDLE);
}

void MonsterState_GSkill::StateHit(const Hit_Data& hitData) {
  TakeHit(hitData, {.rollsImmunity = true, .combo = 1});
}
