#pragma once
#include <deque>
#include <map>
#include <memory>
#include <span>

#include "combat/monsters/monster_state.h"
#include "engine/base/ordered_map.h"
#include "engine/scene/object.h"
#include "protocol/wire/protocol_ids.h"

class WorldMap_Monster_Controller;
struct CSPACKET_BUFFENDINFO;
struct CSPACKET_BUFFINFO;
struct CSPACKET_MONMOVE;
struct CSPACKET_OBJ_ABILITY;
struct CSPACKET_OBJINFO_MONSTER;
struct IconInfo;
struct Receive_Archer_NormalAttack;
struct Receive_GrabStruck;
struct Receive_Monster_Reward_Info;
struct Receive_NormalStruck;
struct Receive_SectorStateChange;
struct Receive_Skill_AOE_Struck;
struct Receive_SkillAttack;
struct Receive_SkillException;
struct Receive_SkillStrike;
struct Receive_UserBuffStruck;
struct TableDataSkillInfo;
struct TableDataWorldMonster;
struct WorldMap_HitInfo;
struct WorldMap_HitInfo_Detail;

// The monsters of a field: their pools, the active ones, and the messages about them. If an id isn't active,
// functions return null, 0 or false, and messages are ignored.
class WorldMap_MonsterManager : public Component {
 public:
  using Monster = Ref<WorldMap_Monster_Controller>;
  using Node = Ref<SceneObject>;

  static constexpr float MAX_ANIMRATE = 2;

  static void Describe(Kind<WorldMap_MonsterManager>&) {}

  // Pools (monster_pools.cpp). Zones count from 0; -1 is the current zone.

  void Initialize(std::int32_t /*dungeonID*/ = 0, int /*zoneNumber*/ = 0);
  void InitializeDungeon(std::int32_t dungeonID);
  void ResetZoneMonsters(int zoneIndex);
  bool CreatePool_FieldMonster_Secter(const TableDataWorldMonster& row, int count);
  void CreatePool_DungeonMonster(bool isDeparture, std::int32_t mapID, int zonenum);
  void CreatePool_WaveDungeonMonster(std::int32_t group, std::int32_t mapID, int zonenum);
  bool CreateMonster(const TableDataWorldMonster& row, Node prefab = {});
  void FirstLoadEffect_RaidBoss(std::int32_t monsterID) const;

  // Active monsters (world_map_monster_manager.cpp).

  void OnFrame() override;
  void ActivateMonsters_Pool(const CSPACKET_OBJINFO_MONSTER& record, bool /*isDungeon*/ = false);
  Monster Fetch(const CSPACKET_OBJINFO_MONSTER& record, const TableDataWorldMonster& row);
  std::int32_t GetMonsterID(std::int32_t zenID) const;
  // Returns a monster to its pool. A dying one stays until its death has been shown, and then returns on its
  // own.
  void ReleaseMonsters(std::uint32_t objectID, bool stopRoutines);
  void ReleaseAllMonster();
  void MonsterAllClear();

  bool CheckMonster(std::uint32_t objectID) const { return activeMonsters.contains(objectID); }
  Monster GetMonsterController(std::uint32_t objectID) const;
  Node GetMonsterTransform(std::uint32_t objectID) const;
  Node GetMonster(std::uint32_t objectID) const { return GetMonsterTransform(objectID); }
  // Returns the nearest living monster for which `counts` returns true.
  Node GetMonster(const std::function<bool(const Node&)>& counts) const;
  Node GetQuestMonster(std::int32_t monsterID) const;
  std::vector<Node> GetActivateMonster() const;
  const OrderedMap<std::uint32_t, Monster>& Dic_ActivateMonsters() const { return activeMonsters; }
  std::int32_t IsBossMonster(std::uint32_t objectID) const; // returns the class of the monster
  static bool IsEffectVisible();
  void ActiveMonster_PosList(std::vector<IconInfo>& list) const;

  // Messages about what the monsters do (monster_messages.cpp).

  void MonsterMove(const CSPACKET_MONMOVE& move);
  void SetMonsterTransform(const Receive_SkillAttack& attack);
  void SetMonsterTransform(const Receive_SkillException& attack);
  void SetAttack_New(const Receive_SkillAttack& attack);
  void SetAttack_New(const Receive_SkillException& attack);
  static E_MonsterState GetNextMonsterState(const TableDataSkillInfo& skill);
  void SetArrowAttack(const Receive_Archer_NormalAttack& attack);
  void SetHitPlayers(const std::shared_ptr<Receive_Archer_NormalAttack>& attack);
  void SetSkillHit(const std::shared_ptr<Receive_SkillStrike>& strike);
  void SetSkill_Event(const Receive_SkillException& attack);
  void SetSkill_Event(const Receive_Skill_AOE_Struck& strike);
  void SetAbility(const CSPACKET_OBJ_ABILITY& ability);
  void HPChange(std::uint32_t objectID, std::uint8_t hpType, int hp, int maxHp);
  // the monster has walked home and is at full health
  void HPChange_Max(std::uint32_t objectID, std::uint8_t hpType);
  void ReceiveGardianState(const Receive_SectorStateChange& change);
  void ClearAllPacket(std::uint32_t objectID);
  void ApplyBuff(const CSPACKET_BUFFINFO& buff);
  void EndBuff(const CSPACKET_BUFFENDINFO& end);
  void BuffStrike(const Receive_UserBuffStruck& tick);
  void DieMonster(WorldMap_SM_Protocol /*protocol*/, std::uint32_t objectID);
  void SetMonsterDie(std::uint32_t objectID);
  void SetDropItemInfo(const std::shared_ptr<Receive_Monster_Reward_Info>& reward);

  // Hits of heroes on monsters (hits_on_monsters.cpp).

  void AddMonsterHit(const WorldMap_HitInfo_Detail& hit);
  void Strike(std::uint32_t targetID);
  // These two show one hit of an attack that was interrupted. They return true for the last hit.
  bool MonstersNormalAttackHit(const Receive_NormalStruck& hit, int /*skillID*/, int curHit, int maxHit,
                               bool isLocal);
  bool MonsterTargetAttack(std::uint32_t attackerID, std::uint32_t targetID, int /*skillID*/, int curHit,
                           int maxHit, int damageType, int damage, std::uint32_t hp, bool /*isLocal*/,
                           std::span<const int> elements);
  void MonsterProjectileHits(Node projectile, WorldMap_HitInfo& hits);
  void ClearMonsterProjectileHits(const WorldMap_HitInfo& hits);
  // Grabs and throws. The hero and the monster share the message. Monsters that the throw has hit are removed
  // from it.
  void GrabHit(const std::shared_ptr<Receive_GrabStruck>& grab);
  void GrabThrowHit(Receive_GrabStruck& grab);
  void CleraGrabInfo(Receive_GrabStruck& grab);

  std::map<std::int32_t, std::deque<Monster>> dic_MonstersPool; // by monster id
  bool isDungeon = false;

 private:
  Monster MakeInstance(const TableDataWorldMonster& row, Node prefab, std::size_t number,
                       std::string_view caller);
  Monster TakeFromPool(const TableDataWorldMonster& row);
  const TableDataWorldMonster* RowOf(std::uint32_t objectID) const;
  Monster ShownMonster(std::uint32_t objectID) const;
  void ShowShield(WorldMap_Monster_Controller& boss) const;
  void HitByThrow(Receive_GrabStruck& grab, Node thrown);

  OrderedMap<std::uint32_t, Monster> activeMonsters;
};
