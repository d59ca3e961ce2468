#pragma once
#include "combat/monsters/monster_state.h"
#include "combat/units/unit_controller.h"

class BattleAttribute;
struct Receive_GrabStruck;
struct WorldMap_HitInfo_Detail;

// What a monster of a field does. Not built yet.
class WorldMap_Monster_State : public Component {
 public:
  E_MonsterState curState = E_MonsterState::NONE;
};

// A monster of a field. Not built yet.
class WorldMap_Monster_Controller : public UnitController {
 public:
  bool IsTrap() const { return false; }
  using UnitController::Hit;
  void Hit(Ref<SceneObject> /*attacker*/, std::uint32_t /*attackerID*/, int /*damageType*/, int /*damage*/,
           int /*hp*/, int /*hitCount*/, std::span<const int> /*elementDamages*/, bool /*isFirstHit*/) {}

  bool Grab(Ref<SceneObject> /*holder*/) { return false; }

  Ref<BattleAttribute> battleAttribute;
  std::shared_ptr<Receive_GrabStruck> grabInfo;
  Ref<WorldMap_Monster_State> state;
  std::uint32_t objectID = 0;
  bool ColliderCheck = false;
  void NoneOwnerHitEvent(const WorldMap_HitInfo_Detail&) {}
  void SetBuffEffect(EffectType) {}
  std::int32_t zenID = 0;
  std::int32_t monsterClass = 0;
  bool isAlliance = false;
  Ref<SceneObject> skillEffectParent;
};
