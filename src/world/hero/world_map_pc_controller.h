#pragma once
#include <deque>
#include <memory>

#include "combat/heroes/player_unit_controller2.h"
#include "world/hero/autopilot_status.h"
#include "world/hero/player_kill.h"
#include "world/hero/worldmap_pc_state.h"

class CheckCollider;
class NavController;
class UI_WorldMapNickName;
class WorldMap_BuffState;
class WorldMap_Gaget_Controller;
class WorldMap_PC_AutoHunting;
class WorldMap_UnitDetectArea;
struct CSPACKET_HEROINFO;
struct CSPACKET_HEROMOVE;
struct CSPACKET_OBJ_ABILITY;
struct CSPACKET_QUICKSLOT_INFO;
struct PointInfo;
struct Receive_ItemCountChanged;
struct Receive_QuickSlotInfo;
struct Receive_QuickSlot_Change;
struct Receive_GrabStruck;
struct Receive_MoveStart;
struct Receive_Use_Object;
struct vector2;
struct WorldMap_DungeonInfo;
struct WorldMap_HitInfo;
struct ChatMessage;
struct CSPACKET_ATTACK;
struct Receive_Archer_NormalAttack;
struct Receive_BeadInfo;
struct Receive_NormalStruck;
struct Receive_Party_IndunInfo;
struct Receive_SkillStrike;
struct WorldMap_HitInfo_Detail;
enum class QuestTitleType : std::int32_t;
enum class WorldMap_CM_Protocol : std::uint32_t;

// How another player stands to the player; it decides whose effects are seen.
enum class E_Player_Group : std::int32_t { NONE, PRIVATE, PARTY, GUILD };

// A hero in a field: the player's own, who asks the server for all that he does, and the base of the others,
// who replay what it says. Each topic has a source file of its own.
class WorldMap_PC_Controller : public PlayerUnitController2 {
 public:
  static constexpr double BATTLE_STATE_END_TIME = 3;
  static constexpr int noWarp = -1, warpWithoutRequest = 0; // in warpPacketCode

  static void Describe(Kind<WorldMap_PC_Controller>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override {}
  void OnFrame() override;
  void OnLateFrame() override;
  virtual void Initialize(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate);
  // The field lets go of all its players.
  void Deactivate();
  // He leaves for the pool.
  void ResetUnit();

  bool IsLocalPlayer() const { return isLocalPlayer; }
  E_PC_State GetState() const { return pcState ? pcState->curState : E_PC_State::NONE; }
  bool IsIdleOrMoveState() const { return GetState() == E_PC_State::IDLE || GetState() == E_PC_State::MOVE; }
  bool IsDead() const override { return GetState() == E_PC_State::DIE; }
  bool GetDieState() const { return IsDead(); }
  bool IsRiding() const { return pcState && pcState->IsRide; }
  WorldMap_UnitData& WorldData() const;
  bool CheckMyGuild(std::string_view name) const { return !name.empty() && name == guildName; }
  void SetLevel(std::int32_t newLevel) { level = newLevel; }
  void SetGuildID(std::uint64_t id) { guildID = id; }
  void SetPKTime(std::int32_t time);
  void ChangeAbility(const CSPACKET_OBJ_ABILITY& ability);
  void SetBodyCol(bool on);
  void SetCheckCol(bool on);
  void SetBattleState(bool on);
  bool CheckSendPacket() const;
  void ChangeStateForceIdle();
  void ResetCharge();
  // The same, and the state machine drops what it shows of the charge.
  void CancelCharge();

  // Death and revival (field_hero_death.cpp).
  void Die() override;
  void PlayerRevival();
  void ShowDeadGuid();
  void AddCashRevivalCount(int count);

  // Looks, name plate and sounds (field_hero_looks.cpp).
  void SetJobStep(int jobStep);
  void SetEnchantEff(int weaponLevel, int armorLevel);
  void Display_ChangeEquipFX(bool show);
  void SetNickNameActive(bool show);
  void SetNickTitle(std::int32_t titleID);
  static std::string GetName_NickTitle(std::int32_t titleID);
  bool IsNicknameVisible() const;
  void RemoveSpeechBubble();
  std::string GetStepSound() override;
  void PlayFootStepSound() override;
  void AniEventLocalPlayerSound(std::string_view soundName) override;
  // A field never slows down, and its clips tell the state machine themselves when to change his parts.
  void AniEventSlowTime(float /*rate*/) override {}
  void AniEventDemonForm_StartChangeParts() override {}
  void AniEventDemonForm_EndChangeParts() override {}

  // Reporting his walk, and taking the server's word (field_hero_moves.cpp).
  void SendMovePacket(WorldMap_CM_Protocol id);
  void SendContinuousMovePacket();
  void SendEndMovePacket(WorldMap_CM_Protocol id);
  // He stops, and reports nothing more until a warp has ended.
  void SendEndMovePacket();
  // One report of where he stands, whatever his state.
  void SendMove(WorldMap_CM_Protocol id, Vec2 direction) const;
  void SetPrePosition(const Vec3& pos) { prePos = pos; }
  bool IsUnderground() const { return underGroundElapsedTime != 0; }
  void AdjustAboveGround();
  void ResetUndergroundElapsedTime() { underGroundElapsedTime = 0; }
  void AdjustPosition() {}
  // That point of the map, at his own height.
  Vec3 AtOwnHeight(const vector2& pos) const;
  WorldMap_PlayerState PacketToPlayerInfo(const ReceivePacket& message) const;
  virtual void SetPacket(const ReceivePacket& message);
  virtual void MoveStart(const Receive_MoveStart& /*move*/) {}
  virtual void SetMoveEndPacket(const CSPACKET_HEROMOVE& move);
  virtual void GrabAttack(const std::shared_ptr<Receive_GrabStruck>& grab);
  void GuardMove(const ReceivePacket& message);
  void ClearPacketQueue();
  void ResetPackets();

  // Walking and hunting by himself (field_hero_autopilot.cpp).
  void Navgation_Add(const PointInfo& nextPoint);
  // False for a hero who can't navigate.
  bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT status, bool keepAutoHunting);
  bool IsNavigation() const;
  void RetureAutoPilot();
  void NavReset_EnterPortal();
  void NavPlayer_Speed(float speed);
  bool IsActive_WarpGate(const Vec3& pos) const;
  Vec3 GetCurrentNavMeshDestination() const;
  void Display_NavigationFX(bool show);
  bool Decision_Restart_AutoHunting() const;
  void AutoStart(QuestTitleType questType, std::int32_t questTargetID);
  void AutoStop();
  void AutoPause();
  void AutoRestart(); // of a hunt that pauses
  void AutoInit();
  bool IsAuto() const;
  bool IsAutoPause() const;
  bool IsAutoMode() const;
  void HuntingStart();
  void SetAutoHuntingMode(int battleType);
  void SetQuestMonsterFind(bool mode);
  void AutuHuntingChangeTarget(Ref<SceneObject> newTarget);
  void BtnEventAutoHunting();
  void BtnEventAutoMine();

  // Warps (field_hero_warps.cpp).
  bool GetIsWarp() const { return isWarp; }
  void SetIsWarp(bool on, int request);
  void ResetWarpFromPacketError(int request);
  void InPortal(std::int32_t regionCode, const vector2& pos);
  void InPortal(std::int32_t portalIndex);
  // While it is on he is invisible, and off his mount.
  void SetWarpEffectState(bool isWarpEffect);
  void SetWarpAreaIndex(int /*index*/) {}
  virtual void SendWarp(const vector2& /*pos*/) {}
  virtual void SetWarp(const vector2& /*pos*/) {}

  // His mount (field_hero_vehicle.cpp).
  void SetVehicleID(std::int32_t id) { vehicleID = id; }
  void SetVehicle(bool riding);
  void ChangeVehicle();
  void ReleaseVehicle();
  bool UpdateVehicle();
  // Loads it when he has none below him.
  Ref<SceneObject> GetVehicle();
  Ref<Animator> GetVehicleAnimator(Ref<SceneObject> vehicle = {});
  void UpdateVehicleAnimation(bool isMove);
  // Asks to mount again where he may, if he came riding.
  void UpdateVehicleState() const;

  // Gadgets and boxes (field_hero_gadgets.cpp).
  void StateChange_Gadget(WorldMap_Gaget_Controller& gadget, E_PC_State state);
  void GadgetComplete();
  void InBox(int index) { boxIndex = index; }
  void OutBox() { boxIndex = -1; }

  // Buttons and targets. Not built yet.
  void RegisterBtnEvent() {}
  void UpdatePicking() { AdjustAboveGround(); }
  void BtnEventVehicle() {}
  Routine EtcActionCoolTime(E_BUTTONS /*button*/, float /*seconds*/) { co_return; }
  void SetPlayerKillModeEnable(bool /*on*/) {}
  Ref<SceneObject> GetTargetMonster() const { return {}; }
  bool IsInWeaponArea(Ref<SceneObject> /*unit*/) const { return false; }
  void UpdateTargetEffect(Ref<SceneObject> /*marked*/) {}
  void ClearPickingTarget() {}
  void AttackReset() { pcState->ResetAttack(true); }

  // What a tap must pass to pick a target (field_hero_moves.cpp).
  static bool CheckUI(int layer);
  static bool CheckPickingArea(Vec2 screenPos);

  // Quick slots. Not built yet.
  bool GetQuickSlotCheck(int /*slot*/) const { return false; }
  void SetQuickSlot(const Receive_QuickSlotInfo&) {}
  void SetQuickSlot(const std::vector<CSPACKET_QUICKSLOT_INFO>&) {}
  void SetQuickSlot(const CSPACKET_QUICKSLOT_INFO&) {}
  void ChangeConsumItemSlot(const Receive_QuickSlot_Change&) {}
  void SetConsumItemInfo(const Receive_ItemCountChanged&) {}
  void SetAutoQuickSlot() {}
  void StopQuickSlotAuto() {}
  void AutoUseTalismanSetting(bool /*on*/) {}
  void ResetQuickSlotPacket() {}

  // Attacks, strikes and hits. Not built yet.
  void NormalAttackStrike() {}
  // Queues the server's blows, and shows the next of them.
  void TargetStrike(const WorldMap_HitInfo& /*info*/) {}
  void ObjectHit(bool /*isSkill*/) {}
  void BaseHit(Ref<SceneObject> /*attacker*/, int /*damageType*/, int /*damage*/, int /*hp*/,
               int /*actionType*/, const Vec3& /*destination*/, std::span<const int> /*elementDamages*/,
               bool /*actionPass*/ = false) {}
  void ObjectHitForce() {}
  void BattleStateMessage(int /*index*/) {}
  void KnockOut(const Vec3& /*startPos*/, const Vec3& /*endPos*/, float /*aniTime*/) {}
  void ClearStrikeQueues() {} // que_normalAttack and que_skillHitMonster
  void ClearHitQueues() {} // que_longAttackNormal and que_Hit
  void ShowVictoryAction() override { pcState->ChangeState(E_PC_State::VICTORY); }
  void AniEventNormalAttack() override {}

  // Guard, numbers and buffs. Not built yet.
  bool DotDamage(int /*hpType*/, int /*damage*/, E_PoolObjectType, E_DAMAGE_TPYE) override { return false; }
  Routine StartGuard() { co_return; }
  void SetSpecialActionGuard(const Vec3& /*pos*/, Vec2 /*dir*/) {}
  void SetSpecialActionGuardEnd() {}
  void SetGroup(E_Player_Group group) { playerGroup = group; }

  // Player kills and the demon form. Not built yet.
  void RefreshPKTime() {}
  Routine UpdatePKZone() { co_return; }
  void SendHeroTransform() {}
  const WorldMap_DungeonInfo* Get_DungeonInfo(std::int32_t /*dungeonID*/) const { return nullptr; }
  void SetHeroJobUpgradeUI(int /*jobStep*/) {}
  void AniEventDemonForm_Roar() override {}

  // Skills. Not built yet.
  SkillClipEvents* GetSkillClipEvents() override { return nullptr; }
  void AniEventSkill_ActiveSpecialCamera() override {}
  void SetSpecialSkillCamera(std::int32_t /*skillID*/) {}
  void ReleaseSpecialSkillCamera(std::int32_t /*skillID*/) {}

  // What the server says of his fights. Not built yet.
  bool IsObjectDie() const override { return IsDead() || unitData->hp < 1; }
  void SetAttackPacket(const CSPACKET_ATTACK&) {}
  void SetAttackStrike(const std::shared_ptr<Receive_NormalStruck>&) {}
  void SetAttack_Long(const std::shared_ptr<Receive_Archer_NormalAttack>&) {}
  void SetSkill(const std::shared_ptr<ReceivePacket>&, int /*skillID*/) {}
  void SkillStrike(const std::shared_ptr<Receive_SkillStrike>&, int /*skillID*/) {}
  void AddHit(const WorldMap_HitInfo_Detail&) {}
  void HitEvent() {}
  void Heal(int /*value*/) {}
  void LevelUp() {}
  void SetSpecialActionRoll(const vector2& /*pos*/, const vector2& /*newPos*/, const vector2& /*dir*/) {}
  void UpdateBeadInfo(const Receive_BeadInfo&) {}
  void LastGetBead(int /*grade*/, const vector2& /*pos*/, std::uint32_t /*targetObjectID*/) {}
  void SetPKState(int) {}
  void RefreshPKState() {}
  void SetPKMode(int) {}
  void SetPkPoint(int) {}
  void SetSpeechBubble(const ChatMessage&) {}
  void Set_DungeonInfo(const Receive_Party_IndunInfo&) {}
  void Reset_DungeonInfo(std::int32_t /*dungeonID*/) {}

  // Who he is.
  std::uint32_t objectID = 0;
  std::string nickName;
  std::int32_t level = 0;
  std::uint64_t guildID = 0;
  std::string guildName;
  std::int32_t pkState = PKS_NORMAL, pkMode = PKM_NORMAL, pkPoint = 0, pkTime = 0;
  E_Player_Group playerGroup = E_Player_Group::NONE;
  bool isLocalPlayer = false;

  // His parts.
  Ref<Worldmap_PC_State> pcState;
  Ref<WorldMap_BuffState> buffState;
  Ref<NavController> navController;
  std::shared_ptr<WorldMap_PC_AutoHunting> hunting; // none for other players
  Ref<CheckCollider> checkCol;
  Ref<WorldMap_UnitDetectArea> targetDetectArea;
  Ref<SceneObject> damageUITransform, nickNameUITransform, arrowStartPos, beadPos;
  Ref<SceneObject> ui_nickName;
  Ref<UI_WorldMapNickName> nickCom;
  int speech_bubbleKey = -1;

  // What he does.
  std::deque<WorldMap_PlayerState> que_State; // the server's, one a frame
  std::shared_ptr<Receive_GrabStruck> grabInfo;
  Ref<SceneObject> target, pickingTarget; // found, and picked by touch
  Ref<WorldMap_Gaget_Controller> gadgetController; // at which he works
  int boxIndex = -1;
  bool userInput = false; // the stick has moved him in this frame
  bool IsBattleState = false;
  double battleStateTime = 0;
  bool isGuard = false, isCounterGuard = false;
  bool isCkicked_AutoHunting = false;
  bool autoTalisman = false;
  std::int32_t vehicleID = 0;
  int cashRevivalCount = 0;

  // Requests that wait for their answer.
  bool sendSkillPacket = false, sendNormalAttackPacket = false;
  bool sendChargePacket = false, sendBackholdPacket = false;
  std::array<bool, 4> sendQuickSlotPacket{};
  bool isWarp = false; // or he is being revived
  bool moveStop = false; // his walk isn't reported
  int warpPacketCode = noWarp;

 protected:
  // What the player's hero and the others have alike when they are made.
  void TakeParts();
  void ApplyQueuedState();
  WorldMap_PlayerState MoveRecord(const CSPACKET_HEROMOVE& move) const;
  WorldMap_PlayerState TakeGrab(const std::shared_ptr<Receive_GrabStruck>& grab);

 private:
  void TakeRecord(const CSPACKET_HEROINFO& heroInfo);
  void InitializeAreas();
  void TakeControl();
  void FollowInput();
  void ForgetPlayer();
  void ShowDungeonHP(bool inPartyPanel) const;
  void ReviveOnHud();

  void Dress(const CSPACKET_HEROINFO& heroInfo);
  void TakePlate(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate);
  void PlaceNickName() const;
  float VehiclePlateOffset() const;

  bool ReportsMoves() const;
  Vec2 FollowRoute();
  WorldMap_PlayerState BoxRecord(const Receive_Use_Object& use) const;

  WorldMap_PC_AutoHunting* LocalHunting() const;
  Routine _Navgation_Add(PointInfo nextPoint);
  Routine Call_Navigation_Auto();

  Routine _Warp(std::int32_t regionCode, Vec3 pos);
  Routine OutPortal(std::int32_t portalIndex, bool changeScene);
  void StopForWarp();
  void ArriveAt(const Vec3& pos);
  void EndWarp();
  void GiveUpWarp();

  void ShowRideButton() const;
  void DropVehicle();
  void ShowVehicleEffect();
  Routine _ShowVehicleEffect();

  Ref<SceneObject> navigationFX, changeEquipFX;
  Ref<SceneObject> EnChantNode_Parent, EnChantNode, Armor_EnChantNode_Parent, Armor_EnChantNode;
  std::int32_t loadedVehicleID = 0;
  bool immedetlyDeadGuide = false;
  Vec3 prePos{0}; // before this frame's walk
  float sendMoveTime = 0; // since the last report
  std::optional<double> tick; // of the last periodic one, by the unscaled clock
  float underGroundElapsedTime = 0;
  RoutineHandle navgationAdder, warping;
  bool navgationAdding = false;
};
