#pragma once
#include "combat/monsters/monster_state_manager.h"
#include "combat/units/unit_controller.h"

struct MonsterSkillInfo {
  std::int32_t skill_id = 0;
  float skill_cool = 0;
  int summonindex = 0, summoncount = 0, summoncountMax = 0;
};

// Not built yet.
class MonsterController : public UnitController {
 public:
  bool IsBoss() const { return false; }
  void BackHold() {}
  void ShowHit(const HitOutcome&) {}

  Ref<MonsterStateManager> stateMgr;
  std::vector<MonsterSkillInfo> m_MySkillList;
  bool ColliderCheck = false;
};
