#pragma once
#include "engine/base/enum_names.h"

// States of a monster in stages and fields. Their numbers also select the animation.
NAMED_ENUM(E_MonsterState, std::int32_t, NONE, IDLE, CHASE, HIT, KNOCKDOWN = 5, KNOCKOUT, BACKHOLD, DIE, DIE2,
           BATTLE_ATTACK, BATTLE_SHORT_SKILL = 12, BATTLE_LONG_SKILL, STUN, KNOCKFLOATAIR, GROGGY, STANDBY,
           PULLED, APPEAR, HOLD_START, HOLD, HOLD_END, FREEZE, ANGRY, EXPANSION_SKILL_1 = 30,
           EXPANSION_SKILL_2, EXPANSION_SKILL_3, HIT_NOMOTION, MAX)

// Returns true for states in which a monster can't be frozen. A frozen monster can't enter them either.
constexpr bool IsKnockedOrStunned(E_MonsterState state) {
  using enum E_MonsterState;
  return state == KNOCKDOWN || state == KNOCKOUT || state == KNOCKFLOATAIR || state == STUN;
}
