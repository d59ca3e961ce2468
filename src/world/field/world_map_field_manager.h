#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "combat/fight_field.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "protocol/wire/protocol_ids.h"

template <class T>
class Kind;
class VehicleManager;
class WorldMap_Gaget_Controller;
class WorldMap_GagetManager;
class WorldMap_GimmickManager;
class WorldMap_Monster_Controller;
class WorldMap_MonsterManager;
class WorldMap_NickNameManager;
class WorldMap_PC_Controller;
class WorldMap_PlayerManager;
struct ChatMessage;
struct IconInfo;
struct ReceivePacket;
struct Receive_Archer_NormalAttack;
struct Receive_GrabStruck;
struct Receive_NormalStruck;
struct Receive_PortalWarp;
struct Receive_RegionWarp;
struct Receive_Skill_AOE_Struck;
struct Receive_SkillStrike;
struct WorldMap_HitInfo;
struct WorldMap_HitInfo_Detail;

enum class FieldObjectType : std::int32_t { NONE = -1, PLAYER, MONSTER, GADGET, GIMMICK };

// The owner of a field or a field dungeon. Creates the managers of its players, monsters and gadgets, and
// looks up these units. Lookups return null, 0 or false if no manager has the unit.
class WorldMap_FieldManager : public FightField {
 public:
  using Node = Ref<SceneObject>;

  static inline Ref<WorldMap_FieldManager> instance;

  // Start and end of the field (world_map_field_manager.cpp).

  static void Describe(Kind<WorldMap_FieldManager>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;
  void ReleaseAll();
  void PacketProcess(const std::shared_ptr<ReceivePacket>& message); // messages/dispatch.cpp
  void PlayerLevelUp() {} // nothing calls this
  void OnClickButtonPause() {} // nothing calls this

  // Lookups by object id (field_directory.cpp).

  Ref<WorldMap_PlayerManager> GetPlayerManager() const { return playerMgr; }
  Ref<WorldMap_MonsterManager> GetMonsterManager() const { return monsterMgr; }
  FieldObjectType GetObjectIDType(std::uint32_t id) const;
  bool CheckPlayer(std::uint32_t id) const; // true for every player in the zone, even if his hero isn't shown
  bool CheckPlayer(Node node) const { return CheckPlayer(GetTargetObjectID(node)); }
  bool CheckLocalPlayer(std::uint32_t id) const override;
  bool CheckMonster(std::uint32_t id) const;
  Node GetPlayer(std::uint32_t id) const;
  Node GetMonster(std::uint32_t id) const;
  Node GetTarget(std::uint32_t id) const override;
  Node GetTarget(std::uint32_t id, FieldObjectType type) const;
  Ref<WorldMap_PC_Controller> GetPlayerController(std::uint32_t id) const;
  Ref<WorldMap_PC_Controller> GetWorldPCController(std::uint32_t id) const { return GetPlayerController(id); }
  Ref<WorldMap_Monster_Controller> GetMonsterController(std::uint32_t id) const;
  Vec3 GetPlayerPosition(std::uint32_t id) const;
  std::vector<Node> GetActiveMonsters() const override;
  // A node belongs to the unit on it or above it.
  static std::uint32_t GetTargetObjectID(Node node);
  static std::uint32_t GetTargetObjectID(FieldObjectType type, Node node);
  static bool CheckTargetObject(std::uint32_t /*id*/, Node node);
  bool TargetObjectDie(Node node) const; // false only for living players and monsters
  bool TargetObjectAlliance(Node node) const;
  bool IsOutOfPlay(Node node) const override;
  // Returns true if the hero would attack in vain: the unit is out of play, in a safe zone, or spared by the
  // hero's mode.
  bool CannotBeAttacked(Node node) const;
  Node GetOrbSource(std::uint32_t id) const override;
  std::deque<Node>* IdleSkillObjects(std::int32_t skillId) const override;
  static bool InTheSafeZone(const Vec3& position);
  static bool InTheSafeZone(const SceneObject& object) { return InTheSafeZone(object.Position()); }
  // These add the units' icons for the minimap.
  void GetPlayerPos_Other(std::vector<IconInfo>& list) const;
  void ActivateMonsterPosList(std::vector<IconInfo>& list) const;
  void ActivateGadgetPosList(std::vector<IconInfo>& list) const;
  void GetGadgetPos(std::vector<IconInfo>& list) const;

  // The player's own hero (field_hero_services.cpp).

  Ref<WorldMap_PC_Controller> GetLocalPlayerController() const;
  Vec3 GetLocalPlayerPosition() const;
  bool GetLocalPlayerBattleState() const; // if true, also tells the player that he can't do this in a fight
  bool GetLocalPlayerDie() const;
  void NavStopAndAutoHunting();
  void SetSpeechBubble(const std::string& nick, const ChatMessage& message);
  static void UpdateUserProfile(int hp, int maxHp);
  void ShowPlayerVictoryAction();

  // Hits. Each is passed on to the manager of players or that of monsters (field_hits.cpp).

  void AddHit(const WorldMap_HitInfo_Detail& d);
  void Strike(std::uint32_t target);
  // Shows the hits of a projectile, and removes them from the record.
  void ProjectileHits(Node projectile, WorldMap_HitInfo& h);
  void ClearProjectileHits(Node /*projectile*/, WorldMap_HitInfo& h);
  bool MonsterNormalAttackHits(const Receive_NormalStruck& hit, int skillID, int curHit, int maxHit,
                               bool isLocal);
  bool MonsterNormalAttackLong(const Receive_Archer_NormalAttack& hit, int skillID, int curHit, int maxHit,
                               bool isLocal);
  void MonsterGrabHit(const std::shared_ptr<Receive_GrabStruck>& grab);
  void MonsterGrabThrowHit(Receive_GrabStruck& grab);
  void CleraGrabInfo(Receive_GrabStruck& grab);
  bool PlayerNormalHit_PK(const Receive_NormalStruck& hit, int skillID, int curHit, int maxHit,
                          bool /*isLocal*/);
  bool PlayerSkillAttackHits(const Receive_SkillStrike& hit, int skillId, int curHit, int maxHit);
  bool PlayerArrowAttackHits(const Receive_Archer_NormalAttack& hit) override;
  static std::shared_ptr<Receive_SkillStrike> Converter_Receive_SkillStrike(
      const Receive_Skill_AOE_Struck& m);
  void ReleaseMonster(std::uint32_t id);

  // Gadgets and turrets (field_gadgets.cpp).

  void Release_Gaget(std::uint32_t id);
  void ReleaseTurret(std::int32_t skillId, Node turret) const override;
  void GadgetTriggerOn(std::uint32_t gimmickObjectID, std::uint32_t userObjectID);
  void GadgetTriggerOff(std::uint32_t gimmickObjectID, std::uint32_t userObjectID);
  bool CheckGadget(std::uint32_t id) const;
  Ref<WorldMap_Gaget_Controller> GetTriggerOnGagetController(std::uint32_t userObjectID) const;
  Ref<WorldMap_Gaget_Controller> GetActivateGadget(std::uint32_t id) const;
  Node GetCollectTarget(std::int32_t id = -1) const;
  void AllClearGimmick();

  // Areas, by an index from 0 (field_areas.cpp).

  void ActivateFieldArea(int activateAreaIndex);
  void ActivateWarpTargetArea(int area); // shows this area beside the current one
  void ActiveAllField();
  // These two show only the area below the position.
  void WarpFieldArea(const Vec3& position);
  void ActiveStartFieldArea(const Vec3& position);
  int FindTargetArea(const std::string& name) const; // -1 if no area has that name

  // Exits (field_exits.cpp).

  void RegionWarp(const Receive_RegionWarp& warp);
  void RegionWarp(const Receive_PortalWarp& warp);
  static void DungeonInOut(const Receive_RegionWarp& warp);
  static void DungeonInOut(const Receive_PortalWarp& warp);
  void OnClickFieldLeave();

  // Presentations of bosses, levels and boxes (field_presentations.cpp).

  void AppearBoss_UI(std::uint32_t bossId, int dungeonId);
  Routine coAppearDungeonBoss(Ref<WorldMap_Monster_Controller> mon, int /*dungeonId*/, float appearTime);
  void ShowLevelUp(std::uint32_t /*objectID*/);
  void ShowLevelUp_LocalCharacter();

  Node startPoint;
  Ref<WorldMap_PlayerManager> playerMgr;
  Ref<WorldMap_MonsterManager> monsterMgr;
  Ref<WorldMap_GimmickManager> gimmickMgr;
  Ref<WorldMap_GagetManager> gadgetMgr;
  std::shared_ptr<WorldMap_NickNameManager> nickNameMgr;
  Ref<VehicleManager> vehicleManager;
  std::vector<Node> lst_FieldArea;
  int currentActiveFieldArea = 0;
  std::int32_t dungeonID = 0;
  bool Ready_Dungeon = false; // the server has been notified that this client is ready
  bool IsLoadingDungeon = false, IsExitDungeon = false; // while either is true, messages are dropped
  Node nickNamePrefab;
  std::vector<Node> prefabs; // templates of the player's hero, in the order of the classes

 private:
  void CreateManagers();
  void ShowOnlyArea(int index);
  Routine LocalPlayerLevelUp();

  Node poolObject, playerObject, monsterObject;
};
