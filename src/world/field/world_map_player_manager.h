/*
 * Gives the game one place to reach the heroes and NPCs of a field, with calls that mostly take an
 * object id. Hero data lives on two levels: dic_userData keeps records by id, and playersById
 * holds the heroes that have a figure, the own hero included. localHeroInfo supplies the id that
 * tells the own hero from the others. A hero appears through CreatePlayer, is looked up by id
 * while he is there, and gives his figure back through LeaveOut.
 */
#pragma once
#include <deque>
#include <map>
#include <memory>
#include <span>
#include <unordered_map>

#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "protocol/hero/hero_load.h"
#include "world/town/npc_group.h"

template <class T>
class Kind;
class UI_WorldMapNickName;
class WorldMap_PC_Controller;
struct CSPACKET_BUFFENDINFO;
struct CSPACKET_BUFFINFO;
struct GuildBadge;
struct CSPACKET_HEROMOVE;
struct CSPACKET_OBJ_ABILITY;
struct CSPACKET_OBJINFO_HERO;
struct Receive_ActionRoll;
struct Receive_Archer_NormalAttack;
struct Receive_BeadInfo;
struct Receive_CastleOccupyWarWinnerInfo;
struct Receive_GrabStruck;
struct Receive_MoveStart;
struct Receive_NormalAttack;
struct Receive_NormalStruck;
struct Receive_Party_IndunInfo;
struct Receive_RecoveryHP;
struct Receive_SectorNewBuff;
struct Receive_SkillStrike;
struct Receive_Use_Object;
struct Receive_Use_Object_Ready;
struct Receive_UserBuffStruck;
struct Receive_Zone_Warp;
struct Receive_ZoneMapBuff;
struct WorldMap_HitInfo;
struct WorldMap_HitInfo_Detail;

// The heroes of a field, by object id. Every hero in the zone has a record; each one near the player's hero
// also has a figure from a pool. Calls with the id of a hero without a figure do nothing.
class WorldMap_PlayerManager : public Component {
 public:
  using Player = Ref<WorldMap_PC_Controller>;

  static constexpr float DETECT_NPC_RADIUS = 5;

  // Heroes that appear and leave (world_map_player_manager.cpp).

  static void Describe(Kind<WorldMap_PlayerManager>&) {}
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;
  void Initialize(Ref<SceneObject> startPoint);

  // The flag is unused and merely selects this overload. It may be called again with fresh data
  // after a reconnect: an existing hero is then updated, not built twice.
  void CreatePlayer(const CSPACKET_HEROINFO& info, bool /*localPlayer*/); // the player's own hero
  // Ignores the own hero's id, an id that already has a figure, and class 0. The class needs a
  // pool with a template, or nothing appears.
  void CreatePlayer(const CSPACKET_HEROINFO& userData);
  void CreatePlayer(std::uint32_t objectID);
  void Register(WorldMap_PC_Controller& player, const CSPACKET_HEROINFO& info);
  void LeaveOut(std::uint32_t objectID); // does nothing for the player's own hero
  // Also takes the hero off the PK scan window, which LeaveOut alone doesn't do.
  bool SectorRemovePlayer(std::uint32_t objectID);
  void LocalPlayerWarp(); // removes all other heroes
  // Switches the figures off and clears both lookup maps, the own hero included; dic_userData
  // stays.
  void ReleaseAll();

  // The heroes in the field, and their looks (player_looks.cpp).

  const OrderedMap<std::uint32_t, Player>& Dic_Player() const { return playersById; }
  // Empty until the own hero has been created and registered, so check the result.
  Player GetLocalPlayerController() const { return GetPlayerController(GetLocalPlayerObjId()); }
  std::uint32_t GetLocalPlayerObjId() const { return localHeroInfo.object_id; }
  bool CheckLocalPlayer(std::uint32_t id) const { return id == GetLocalPlayerObjId(); }
  // Also true for a hero who is known just by his record, so GetPlayerController may still come
  // back empty for that id.
  bool CheckPlayer(std::uint32_t id) const { return playersById.contains(id) || dic_userData.contains(id); }
  Player GetPlayerController(std::uint32_t id) const;
  Ref<SceneObject> GetPlayerTransform(std::uint32_t id) const;
  Vec3 GetPlayerPosition(std::uint32_t id) const;
  Vec3 LocalPlayerPosition() const { return GetPlayerPosition(GetLocalPlayerObjId()); }
  std::uint32_t GetPlayerObjectId(const std::string& nick) const;
  void GetPlayerPos_Other(std::vector<IconInfo>& iconList) const;

  void PlayerPartsChange(std::uint32_t id, std::span<const std::uint32_t> equips);
  void ShapeffectChange(std::uint32_t id, int weapon, int armor);
  void UpdatePlayersWing();
  void SetVehicle(std::uint32_t id, std::int32_t vehicleID);
  void ReleaseVehicle(std::uint32_t id);
  void ShowPlayerVictoryAction();

  // Records of the heroes (player_records.cpp).

  void SaveUserData(std::span<const CSPACKET_HEROINFO> heroes);
  void RefreshCastleUserCount() const;
  void AddUserData(const CSPACKET_HEROINFO& hero);
  void UpdateUserData(const CSPACKET_OBJINFO_HERO& hero);
  void ClearUserData(std::uint32_t id);
  std::string GetPlayerNickName(std::uint32_t id) const;
  void UpdateUserData_Shape(std::uint32_t id, std::span<const std::uint32_t> equips);
  void UpdateUserData_Skill(std::uint32_t id, std::span<const std::uint32_t> skills);
  void UpdateUserData_PKState(std::uint32_t id, std::uint8_t state);
  void UpdateUserData_PKMode(std::uint32_t id, std::uint8_t mode);
  void UpdateUserdata_PKTime(std::uint32_t id, std::uint32_t time);
  void SetGuild(std::uint32_t id, const GuildBadge& guild);
  void UpdateUserData_NickName(std::uint32_t id, const std::string& name);
  void UpdateCastleTitle(const Receive_CastleOccupyWarWinnerInfo& winner);

  // Moves, warps and states (player_states.cpp).

  void Move(const std::shared_ptr<Receive_MoveStart>& move);
  void MoveUpdate(const CSPACKET_HEROMOVE& move);
  void PlayerWarp(const Receive_Zone_Warp& warp);
  void WarpIn(std::uint32_t id, const vector2& /*pos*/);
  void WarpOut(std::uint32_t id);
  void PlayerRevival(std::uint32_t id, const vector2& /*pos*/);
  void PlayerDie(std::uint32_t id);
  void HPChange(std::uint32_t id, std::uint8_t hpType, int hp, int maxHp);
  void HpChange_Max(std::uint32_t id, std::uint8_t hpType);
  void RecoveryHP(const Receive_RecoveryHP& recovery);
  void SetAbility(const CSPACKET_OBJ_ABILITY& ability);
  void SetPKState(std::uint32_t id, int state);
  void SetPKMode(std::uint32_t id, int mode);
  void SetPKTime(std::uint32_t id, std::uint32_t time);
  void PlayerLevelUp(std::uint32_t id);
  void UpdateBeadInfo(const Receive_BeadInfo& beads);
  void LastGetBead(int grade, const vector2& position, std::uint32_t targetObjectID);
  void SpecialActionRoll(const Receive_ActionRoll& roll);
  void Set_PartyDungeonInfo(const Receive_Party_IndunInfo& info);
  void ReceviedGadgetReady(const Receive_Use_Object_Ready& ready);
  void ReceviedGadgetComplete(const Receive_Use_Object& use);

  // Attacks and hits (player_combat.cpp). An attacker stores the message until his clip shows the hit.

  void SetAttack(const Receive_NormalAttack& attack);
  // A shared pointer lets the receiver keep the message after the call; data passed by reference
  // must be copied if it is needed later.
  void SetAttackStrike(const std::shared_ptr<Receive_NormalStruck>& strike);
  void SetAttack_Long(const std::shared_ptr<Receive_Archer_NormalAttack>& shot);
  void SetSkill(const std::shared_ptr<ReceivePacket>& message, std::uint32_t objectID, int skillID);
  void SetSkillHit(const std::shared_ptr<Receive_SkillStrike>& strike);
  void GrabAttack(const std::shared_ptr<Receive_GrabStruck>& grab);

  bool PlayerSkillAttackHits(const Receive_SkillStrike& hit, int /*skillId*/, int /*curHit*/, int /*maxHit*/);
  bool PlayerArrowAttackHits(const Receive_Archer_NormalAttack& hit);
  // removes the shown hits from `hitInfo`
  void PlayerProjectileHits(const SceneObject& t, WorldMap_HitInfo& hitInfo);
  void ClearPlayerProjectileHits(const WorldMap_HitInfo& hitInfo);
  void AddHit(const WorldMap_HitInfo_Detail& detail);
  void Strike(std::uint32_t target);
  bool PlayerNormalHit_PK(const Receive_NormalStruck& hit, int /*skillID*/, int /*curHit*/, int maxHit);

  // Buffs and skills (player_skills.cpp).

  void ApplyBuff(const CSPACKET_BUFFINFO& buff);
  void ApplyBuff(const Receive_ZoneMapBuff& zone);
  void ApplyLocalPlayerBuffList(std::span<const CSPACKET_BUFFINFO> buffs);
  void BuffStruck(const Receive_UserBuffStruck& tick);
  void EndBuff(const CSPACKET_BUFFENDINFO& end);
  void CreateBuffZone(const Receive_SectorNewBuff& zone);
  void ChangePlayerSkill(std::uint32_t playerID, std::span<const std::uint32_t> skills);
  void ReleaseTurret(std::int32_t skillID, Ref<SceneObject> turret);
  void CheatSkillGauge_Local();

  // NPCs and quests (field_npcs.cpp).

  void CreateNPCPlayer();
  Ref<NPC_LobbyController> GetNPCController(int npcID) const { return npcs.Find(npcID); }
  int GetNPCID_PlayerCloser() const; // -1 if no NPC is near
  bool IsConversation() const { return npcs.IsConversation(); } // nothing calls this
  void ActiveNPC_PosList(std::vector<IconInfo>& iconList) const { npcs.ListIcons(iconList); }
  static void CreateQuestManager(int localPlayerLevel);

  // The data with which the own hero was last created or updated by CreatePlayer. Its object_id
  // must equal the id under which he is registered, or lookups for the own hero miss him.
  CSPACKET_HEROINFO localHeroInfo;
  // Entries outlive figures: LeaveOut doesn't touch them, and CreatePlayer(objectID) builds a hero
  // from them again.
  std::unordered_map<std::uint32_t, CSPACKET_HEROINFO> dic_userData;
  std::map<std::int32_t, std::deque<Ref<SceneObject>>> dic_skillPool; // unused skill objects, by skill

 private:
  // The figures of one class. If unitPrefab is empty, the class has no template: OnCreate makes no
  // figures and FetchFigure returns nothing. NewFigure relies on it being set.
  struct FigurePool {
    Ref<SceneObject> NewFigure() const;

    Ref<SceneObject> node, unitPrefab;
    // FetchFigure takes a figure out and LeaveOut puts it back, so a figure in use isn't listed
    // here.
    std::deque<Ref<SceneObject>> idle;
  };

  CSPACKET_HEROINFO* RecordOf(std::uint32_t id); // don't store this pointer
  Ref<SceneObject> FetchFigure(std::uint32_t heroClass);
  Ref<UI_WorldMapNickName> FetchPlayerNickName();

  // The start point serves the own hero; others are placed by the position in their data.
  // OnDestroy destroys npcPool.
  Ref<SceneObject> playerStartTransform, npcPool;
  // LeaveOut picks the pool by the unit's unitId, so that must be the class id the figure was
  // fetched with.
  std::map<std::uint32_t, FigurePool> playerPools; // by class of hero
  // Plates that wait for reuse. Those in use aren't here, so OnDestroy collects them from the
  // heroes in playersById.
  std::deque<Ref<UI_WorldMapNickName>> nickNameQueue;
  // Holds the own hero as well, so a loop meant for other heroes must leave him out. An entry may
  // be empty; check it before use.
  OrderedMap<std::uint32_t, Player> playersById;
  // Goes with playersById: Register adds to both and LeaveOut removes from both. A stale name
  // would lead to an id without a figure.
  std::unordered_map<std::string, std::uint32_t> playerNicks;
  NpcGroup npcs;
};
