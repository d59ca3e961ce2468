/*
 * Gives a monster's states their default behaviour and shared helpers for aiming, distance and
 * speed. They read the state machine's current state when called, so one class can serve several
 * states. The number of that state, set on activation, selects the main animation.
 */
#include "combat/monsters/monster_state_abstract.h"

#include "combat/units/unit_target.h"

bool IsSummonSkill(std::int32_t skillId) {
  return SkillIsOfType(skillId, "monster_summononce") || SkillIsOfType(skillId, "monster_summonrepeat");
}

void MonsterState_Abstract::ActivateState() {
  animator().Set(hashData().paramMainState, static_cast<int>(stateMgr->curState));
}

void MonsterState_Abstract::StateUpdate() {
  if (!controller().IsDie) Move();
}

int MonsterState_Abstract::GetAttackTypeHash(E_Monster_Attack_Type type) const {
  if (type == E_Monster_Attack_Type::Short) return hashData().stateBattleShortAttack;
  return type == E_Monster_Attack_Type::Long ? hashData().stateBattleLongAttack : 0;
}

int MonsterState_Abstract::SkillAnimation() const {
  return stateMgr->curState == E_MonsterState::BATTLE_LONG_SKILL ? hashData().stateBattleLongSkill
                                                                 : hashData().stateBattleShortSkill;
}

void MonsterState_Abstract::UpdateDirection() const {
  if (const auto enemy = target()) FaceOnGround(Object(), enemy->Position());
}

// Turns fully to the target first, then blends from the old rotation towards the new one. Without
// a target both are equal and nothing turns.
void MonsterState_Abstract::Rotate() const {
  const Quat before = Object().Rotation();
  UpdateDirection();
  Object().SetRotation(Blend(before, Object().Rotation(), Time().delta * battleAttribute().rotateSpeed));
}

Vec3 MonsterState_Abstract::TargetPoint() const {
  const SceneObject& enemy = *target();
  const auto mount = enemy.Find("test_horse");
  const auto rider = mount && mount->Active() ? enemy.Get<UnitData>() : nullptr;
  // Only an active mount lowers the point: a rider at height 3 with vehicle_height 1 gives height
  // 2.
  return enemy.Position() - up * (rider ? rider->vehicle_height : 0);
}

float MonsterState_Abstract::TargetDistance() const {
  return target() ? glm::distance(Object().Position(), TargetPoint())
                  : std::numeric_limits<float>::infinity();
}

float MonsterState_Abstract::SpeedFactor() const {
  // 0 means that the monster isn't slowed. Other factors are kept at 0.05 or more, so 0.02 becomes
  // 0.05.
  const float factor = unitData().m_unitstate_skill.IsSlowAttackValue;
  return factor == 0 ? 1 : std::max(factor, 0.05f);
}
