#pragma once
#include "combat/monsters/monster_state.h"
#include "engine/scene/object.h"

// Not built yet.
class MonsterStateManager : public Component {
 public:
  bool HasState(E_MonsterState) const { return false; }

  E_MonsterState curState = E_MonsterState::NONE;
};
