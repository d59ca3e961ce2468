#pragma once
#include "engine/base/enum_names.h"
#include "engine/scene/component.h"

template <class T>
class Kind;

NAMED_ENUM(E_Monster_Attack_Type, std::int32_t, None, Short, Long)
NAMED_ENUM(E_Monster_Hit_Type, std::int32_t, None, HIT, HIT_PASS)
NAMED_ENUM(MonsterType, std::int32_t, GENERIC, BOSS, ESCAPE, TOWER)

// How a monster fights, as its template says. Distances are in metres.
class BattleAttribute : public Component {
 public:
  static void Describe(Kind<BattleAttribute>& kind);

  E_Monster_Attack_Type attackType = E_Monster_Attack_Type::None;
  E_Monster_Hit_Type hitType = E_Monster_Hit_Type::None;
  MonsterType monsterType = MonsterType::GENERIC;
  float chaseDistance = 0;
  float attackDistance = 0;
  float longskillDistance = 0;
  float rotateSpeed = 0;
  bool attackRotation = false;
  bool canBackHold = false;
  std::string projectile; // the path of its template
  Ref<SceneObject> weaponPoint;
};
