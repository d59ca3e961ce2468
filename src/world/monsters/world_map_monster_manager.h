#pragma once
#include <span>

#include "engine/scene/component.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"

template <class T>
class Kind;
class WorldMap_Monster_Controller;
struct IconInfo;
struct WorldMap_HitInfo;
struct WorldMap_HitInfo_Detail;

// The monsters of a field.
// Not built yet.
class WorldMap_MonsterManager : public Component {
 public:
  static void Describe(Kind<WorldMap_MonsterManager>&) {}
  void Initialize(int /*dungeonID*/, int /*zonenum*/) {}
  void InitializeDungeon(int /*dungeonID*/) {}
  void ResetZoneMonsters(int /*zone*/) {}
  void ActivateMonsters_Pool(const CSPACKET_OBJINFO_MONSTER&, bool /*isDungeon*/) {}
  void ReleaseMonsters(std::uint32_t /*id*/, bool /*stopsRoutines*/) {}
  void ReleaseAllMonster() {}
  void MonsterAllClear() {}

  bool CheckMonster(std::uint32_t /*id*/) const { return false; }
  int IsBossMonster(std::uint32_t /*id*/) const { return 0; } // its class
  std::int32_t GetMonsterID(std::int32_t /*zenID*/) const { return 0; }
  Ref<SceneObject> GetMonster() const { return {}; }
  Ref<SceneObject> GetMonster(std::uint32_t /*id*/) const { return {}; }
  Ref<WorldMap_Monster_Controller> GetMonsterController(std::uint32_t /*id*/) const { return {}; }
  std::vector<Ref<SceneObject>> GetActivateMonster() const { return {}; }
  void ActiveMonster_PosList(std::vector<IconInfo>&) const {}

  void MonsterMove(const CSPACKET_MONMOVE&) {}
  void ReceiveGardianState(const Receive_SectorStateChange&) {}
  void HPChange(std::uint32_t /*id*/, std::uint8_t /*hpType*/, int /*hp*/, int /*maxHp*/) {}
  void ClearAllPacket(std::uint32_t /*id*/) {}
  void SetAbility(const CSPACKET_OBJ_ABILITY&) {}
  void DieMonster(WorldMap_SM_Protocol, std::uint32_t /*id*/) {}
  void SetDropItemInfo(const std::shared_ptr<Receive_Monster_Reward_Info>&) {}
  void ApplyBuff(const CSPACKET_BUFFINFO&) {}
  void EndBuff(const CSPACKET_BUFFENDINFO&) {}
  void BuffStrike(const Receive_UserBuffStruck&) {}

  void SetMonsterTransform(const Receive_SkillAttack&) {}
  void SetMonsterTransform(const Receive_SkillException&) {}
  void SetAttack_New(const Receive_SkillAttack&) {}
  void SetAttack_New(const Receive_SkillException&) {}
  void SetSkill_Event(const Receive_SkillException&) {}
  void SetSkill_Event(const Receive_Skill_AOE_Struck&) {}
  void SetSkillHit(const std::shared_ptr<Receive_SkillStrike>&) {}
  void SetArrowAttack(const Receive_Archer_NormalAttack&) {}
  void SetHitPlayers(const std::shared_ptr<Receive_Archer_NormalAttack>&) {}

  void AddMonsterHit(const WorldMap_HitInfo_Detail&) {}
  void Strike(std::uint32_t /*id*/) {}
  void MonsterProjectileHits(Ref<SceneObject> /*projectile*/, WorldMap_HitInfo&) {}
  void ClearMonsterProjectileHits(WorldMap_HitInfo&) {}
  void ClearMonsterProjectileHits(Ref<SceneObject> /*projectile*/, const Receive_SkillStrike&) {}
  bool MonstersNormalAttackHit(const Receive_NormalStruck&, int /*skillID*/, int /*curHit*/, int /*maxHit*/,
                               bool /*isLocal*/) {
    return false;
  }
  bool MonsterSkillAttackHits(const Receive_SkillStrike&, int /*skillID*/, int /*curHit*/, int /*maxHit*/,
                              int /*sectionAngle*/, bool /*isLocal*/) {
    return false;
  }
  bool MonsterTargetAttack(std::uint32_t /*attacker*/, std::uint32_t /*target*/, int /*skillID*/,
                           int /*curHit*/, int /*maxHit*/, int /*damageType*/, int /*damage*/, int /*hp*/,
                           bool /*isLocal*/, std::span<const std::int32_t> /*elementDamage*/) {
    return false;
  }
  void GrabHit(const std::shared_ptr<Receive_GrabStruck>&) {}
  void GrabThrowHit(const Receive_GrabStruck&) {}
  void CleraGrabInfo(const Receive_GrabStruck&) {}
};
