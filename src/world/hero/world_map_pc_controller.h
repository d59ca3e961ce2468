#pragma once
#include <deque>
#include <memory>

#include "combat/heroes/enchant_glow.h"
#include "combat/heroes/player_unit_controller2.h"
#include "player/account/autopilot_status.h"
#include "protocol/field/player_kill.h"
#include "tables/rows/kinds/hero_class.h"
#include "world/field/world_map_dungeon_info.h"
#include "world/hero/common_hero.h"
#include "world/hero/fighting/attack_under_way.h"
#include "world/hero/worldmap_pc_state.h"
#include "world/monsters/world_map_hit_info.h"

class NavController;
class UI_WorldMapNickName;
class WorldMap_Gaget_Controller;
class WorldMap_PC_AutoHunting;
class WorldMap_UnitDetectArea;
struct CSPACKET_HEROINFO;
struct CSPACKET_HEROMOVE;
struct CSPACKET_OBJ_ABILITY;
struct GuildBadge;
struct PointInfo;
struct Receive_GrabStruck;
struct Receive_MoveStart;
struct Receive_Use_Object;
struct vector2;
struct ChatMessage;
struct CSPACKET_ATTACK;
struct Receive_Archer_NormalAttack;
struct Receive_BeadInfo;
struct Receive_NormalStruck;
struct Receive_Party_IndunInfo;
struct Receive_SkillStrike;
enum class QuestTitleType : std::int32_t;
enum class WorldMap_CM_Protocol : std::uint32_t;

// How another player stands to the player; it decides whose effects are seen.
enum class E_Player_Group : std::int32_t { NONE, PRIVATE, PARTY, GUILD };

// A hero in a field: the player's own, who asks the server for all that he does, and the base of the others,
// who replay what it says. Each topic has a source file of its own.
class WorldMap_PC_Controller : public PlayerUnitController2, public CommonHero {
 public:
  static constexpr double BATTLE_STATE_END_TIME = 3, PKSTATE_AUTO_CHANGE = 30; // seconds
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

  E_CHARACTER HeroClass() const { return E_CHARACTER{unitData->unitId}; }
  SceneObject& Figure() const override { return Object(); }
  E_PC_State GetState() const { return pcState ? pcState->curState : E_PC_State::NONE; }
  bool IsIdleOrMoveState() const { return GetState() == E_PC_State::IDLE || GetState() == E_PC_State::MOVE; }
  bool IsDead() const override { return GetState() == E_PC_State::DIE; }
  bool IsRiding() const override { return pcState && pcState->IsRide; }
  WorldMap_UnitData& WorldData() const;
  bool CheckMyGuild(std::string_view name) const { return !name.empty() && name == guildName; }
  void SetGuild(const GuildBadge& guild);
  void SetPKTime(std::int32_t time);
  void ChangeAbility(const CSPACKET_OBJ_ABILITY& ability);
  void SetBattleState(bool on);
  bool CheckSendPacket() const { return static_cast<bool>(underWay); }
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
  void SetJobStep(int jobStep) override;
  void SetEnchantEff(int weaponLevel, int armorLevel);
  void Display_ChangeEquipFX(bool show) override;
  void SetNickNameActive(bool show);
  void SetNickTitle(std::int32_t titleID);
  bool IsNicknameVisible() const;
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
  // One report of where he stands, whatever his state.
  void SendMove(WorldMap_CM_Protocol id, Vec2 direction) const;
  // One frame behind the shield, where no walking state reports for him.
  void ReportGuardedWalk(bool walked, bool walks, float& secondsSinceReport) const;
  void SetPrePosition(const Vec3& pos) { prePos = pos; }
  void AdjustAboveGround();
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

  // Walking and hunting by himself (field_hero_autopilot.cpp).
  void Navgation_Add(const PointInfo& nextPoint);
  // False for a hero who can't navigate.
  bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT status, bool keepAutoHunting);
  bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT status) override { return Navigation_Stop(status, false); }
  bool IsNavigation() const override;
  void RetureAutoPilot();
  void NavReset_EnterPortal();
  void NavPlayer_Speed(float speed);
  bool IsActive_WarpGate(const Vec3& pos) const;
  Vec3 GetCurrentNavMeshDestination() const;
  void Display_NavigationFX(bool show);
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
  void BtnEventAutoHunting();

  // Warps (field_hero_warps.cpp).
  void SetIsWarp(bool on, int request) override;
  void ResetWarpFromPacketError(int request);
  void InPortal(std::int32_t regionCode, const vector2& pos);
  void InPortal(std::int32_t portalIndex);
  // While it is on he is invisible, and off his mount.
  void SetWarpEffectState(bool isWarpEffect);
  void SetWarpAreaIndex(int /*index*/) {} // gates tell it; a hero does nothing with it
  virtual void SendWarp(const vector2& /*pos*/) {}

  // His mount (field_hero_vehicle.cpp).
  void SetVehicle(bool riding);
  void ReleaseVehicle() override;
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

  // Buttons (fighting/field_hero_buttons.cpp).
  void RegisterBtnEvent();
  void BtnEventAttack() override;
  void BtnEventAttackPress(bool isPress) override;
  void BtnEventDodge() override;
  void BtnEventPressDodge(bool isPress);
  void BtnEventGuard(bool isPress) override;
  void BtnEventSkill(int slot) override;
  void BtnEventPressSkill(int slot, bool isPress) override;
  using PlayerUnitController2::BtnEventCharge;
  void BtnEventCharge() override;
  void BtnEventPressCharge(bool isPress) override;
  void BtnEventDash(bool isPress) override;
  void BtnEventDodgeForMacho(bool isPress) override;
  void BtnEventSwap() override {}
  void BtnEventScan();
  void BtnEventTarget();
  void BtnEventVehicle() override;
  // Counts down on the button only.
  static Routine EtcActionCoolTime(E_BUTTONS button, float seconds);
  using PlayerUnitController2::SetSkillCooltime;
  void AttackReset() { pcState->ResetAttack(true); }

  // Targets (fighting/field_hero_targets.cpp).
  void UpdatePicking();
  Ref<SceneObject> GetTargetMonster();
  Ref<SceneObject> SkillTarget() const override { return target; }
  bool IsInWeaponArea(Ref<SceneObject> unit) const;
  bool IsInWeaponArea(float distance) const;
  void UpdateTargetEffect(Ref<SceneObject> marked); // none removes the marker
  void ClearPickingTarget();
  // True when he has asked to grab a stunned monster.
  bool BattleCatch();
  bool GrabStunnedMonster(float reach); // true when he has asked for it
  Ref<SceneObject> GetBackHoldTarget(float distance) const; // 0: the monster's own
  void SetPlayerKillModeEnable(bool on);
  void SetPlayerKillModeEnableNonHunting(bool on);
  void ShowPKTargetMode();
  void HidePKTargetMode();
  // The living players around him, the nearest first.
  std::vector<Ref<SceneObject>> FilterDeadTargets(std::uint32_t objectID) const;
  int CompareDistance(const SceneObject& a, const SceneObject& b) const;

  // What a tap must pass to pick a target (field_hero_moves.cpp).
  static bool CheckPickingArea(Vec2 screenPos);

  // Quick slots (fighting/field_hero_quick_slots.cpp).
  void BtnEventUsePotion();
  void BtnEventUseTalisman(E_BUTTONS button, std::uint32_t slot);
  void SetAutoQuickSlot();
  void StopQuickSlotAuto();
  void AutoUseTalismanSetting(bool on);
  void ResetQuickSlotPacket() { sendQuickSlotPacket.fill(false); }
  void ResetPotionQuickSlotPacket() { sendQuickSlotPacket[0] = false; }

  // His blows (fighting/field_hero_strikes.cpp).
  void SetAttackPacket(const CSPACKET_ATTACK& attack);
  void SetAttackStrike(const std::shared_ptr<Receive_NormalStruck>& attack);
  void SetAttack_Long(const std::shared_ptr<Receive_Archer_NormalAttack>& longAttack);
  void SetSkill(const std::shared_ptr<ReceivePacket>& skillAttack, int skillID);
  void SkillStrike(const std::shared_ptr<ReceivePacket>& skillStrike, int skillID);
  // Queues the hits of the current section on those who are struck.
  void TargetStrike(const WorldMap_HitInfo& info);
  void SaveHitTarget(const WorldMap_HitInfo& info);
  // Shows the hits of the next strike point, or of all that are left.
  void ObjectHit(bool isSkill);
  void NormalAttackStrike() override { ObjectHit(false); }
  void ShowStrike(const Receive_SkillStrike& strike) override;
  void ObjectHitForce();
  int GetObjectHitCount() const { return static_cast<int>(que_HitTargetList.size()); }
  // These show at once what has not been queued on its targets yet.
  void NormalAttackStrike_Force();
  void SetAttack_Long_Strike_Force();
  void FlushHeldStrikes();
  void AniEventNormalAttack() override { ArcherNormalAttack(); }
  void ArcherNormalAttack();
  void FireArrows(std::size_t kept); // all but the newest
  Vec3 ArrowStart();
  Ref<SceneObject> GetLongAttackTarget();
  std::uint32_t GetTargetObjectID(bool isLong) const;
  std::uint32_t CurrentTargetID();
  static int GetSkillHitCountAllSum(std::int32_t skillID);
  void ClearStrikeQueues() { que_normalAttack.clear(); }
  void ClearHitQueues() { que_longAttackNormal.clear(), que_Hit.clear(); }
  void ShowVictoryAction() override { pcState->ChangeState(E_PC_State::VICTORY); }

  // What he suffers, and his guard (fighting/field_hero_hits.cpp). `hp` is what the hit leaves him.
  using Elements = std::span<const int>;
  void AddHit(const WorldMap_HitInfo_Detail& hit) { que_Hit.push_back(hit); }
  void HitEvent(); // the oldest that waits
  // With `actionPass` he doesn't react.
  void BaseHit(Ref<SceneObject> attacker, int damageType, int damage, int hp, int knockType,
               const Vec3& destPos, Elements elementDamage, bool actionPass = false);
  // True when his guard has taken it.
  bool SpecialActionHit(Ref<SceneObject> attacker, int damageType, int damage, int hp,
                        Elements elementDamage);
  void KnockOut(const Vec3& startPos, const Vec3& endPos, float aniTime);
  bool DotDamage(int hpType, int damage, E_PoolObjectType type, E_DAMAGE_TPYE) override;
  void Heal(int healValue);
  void UpdateUIDamage_Temp(int damage, int damageType, bool isBlock) const;
  using UnitController::UIRaceDamageMMO;
  void SetSpecialActionRoll(const vector2& pos, const vector2& newPos, const vector2& dir);
  // Begins another player's guard, or ends it.
  void SetSpecialActionGuard(const Vec3& pos, Vec2 dir);
  Routine StartGuard();
  void SetSpecialActionGuardEnd();
  void BattleStateMessage(int index) const;
  bool IsObjectDie() const override { return IsDead() || unitData->hp < 1; }
  bool IsDieState() const { return IsDead(); }
  bool IsEffectVisible() const override;
  void SetGroup(E_Player_Group group) { playerGroup = group; }

  // Player kills (fighting/field_hero_player_kills.cpp).
  void SetPKState(std::int32_t state);
  void RefreshPKState();
  Color GetPKStateColor() const;
  void SetPKMode(std::int32_t mode);
  void UpdateWeaponArea();
  void SparePicked(); // if his mode, party and guild ask for it
  void SetPkPoint(std::int32_t point);
  void RefreshPKTime();
  void OnRevengeOk();
  void OnRevengeCancel() { autoRevengeTarget = {}; }
  // False for one whom that mode spares. With `attack` he hunts the target.
  bool SetTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode, bool attack);
  bool SetRevengeTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode);
  Routine UpdatePKZone();
  void ChangeSafetyZone(bool isSafe);

  // The demon form (fighting/field_hero_demon_form.cpp).
  bool CheckPossibleDemonform() const override { return pcState && pcState->CheckPossibleDemonform(); }
  void SendHeroTransform() override;
  void ApplyDemonForm();
  void ReleaseDemonForm();
  void ApplyDemonForm_Roar();
  void AniEventDemonForm_Roar() override { ApplyDemonForm_Roar(); }

  // Beads, dungeons, and what shows over him (field_hero_tidings.cpp).
  void UpdateBeadInfo(const Receive_BeadInfo& beads);
  void LastGetBead(int grade, const vector2& pos, std::uint32_t targetObjectID);
  int GetNewBeadType(const Receive_BeadInfo& beads) const;
  void Add_DungeonInfo(std::int32_t id);
  const WorldMap_DungeonInfo* Get_DungeonInfo(std::int32_t id) const;
  void Set_DungeonInfo(const Receive_Party_IndunInfo& message);
  void Reset_DungeonInfo(std::int32_t id); // it has shut, and its seal stones stand again
  void SetSpeechBubble(const ChatMessage& message);
  void LevelUp();

  // What he hands on to his skill runner (skills/skill_effects.cpp).
  SkillClipEvents* GetSkillClipEvents() override;
  void AniEventSkill_ActiveSpecialCamera() override;
  void AniEventSkillStrike() override;
  void SetSpecialSkillCamera(std::int32_t skillID);
  void ReleaseSpecialSkillCamera(std::int32_t skillID);

  // Who he is.
  std::int32_t pkState = PKS_NORMAL, pkMode = PKM_NORMAL, pkPoint = 0, pkTime = 0;
  E_Player_Group playerGroup = E_Player_Group::NONE;

  // His parts.
  Ref<Worldmap_PC_State> pcState;
  Ref<NavController> navController;
  std::shared_ptr<WorldMap_PC_AutoHunting> hunting; // none for other players
  Ref<WorldMap_UnitDetectArea> targetDetectArea;
  Ref<SceneObject> damageUITransform, nickNameUITransform, arrowStartPos, beadPos;
  Ref<SceneObject> ui_nickName;
  Ref<UI_WorldMapNickName> nickCom;

  // What he does.
  std::deque<WorldMap_PlayerState> que_State; // the server's, one a frame
  std::shared_ptr<Receive_GrabStruck> grabInfo;
  Ref<SceneObject> target, pickingTarget; // whom he fights, also on AUTO; and whom the player has touched
  Ref<WorldMap_Gaget_Controller> gadgetController; // at which he works
  bool userInput = false; // the stick has moved him in this frame
  bool IsBattleState = false;
  double battleStateTime = 0;
  bool isGuard = false, isCounterGuard = false;
  bool isClicked_AutoHunting = false;
  bool autoTalisman = false;
  int cashRevivalCount = 0;
  float guardTime = 0; // seconds left
  bool isInSafeZone = false;
  bool grabSkillPressed = false; // a skill button was held, so its click casts nothing
  std::deque<WorldMap_HitInfo_Detail> que_Hit; // they wait for their attackers' strike points

  AttackUnderWay underWay;
  std::array<bool, 4> sendQuickSlotPacket{}; // asked for, and not answered
  bool moveStop = false; // his walk isn't reported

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

  bool CanAct() const;
  bool MayAskFor(E_PC_State state) const;
  bool CanTurnTo(E_PC_State state) const;
  void StopNavigating();
  void TakeOver(); // from navigation and hunt
  bool AskForChargeAttack();
  Routine _BtnAttackPress();
  void PressSkills(bool start, std::int32_t skillID, E_BUTTONS button);
  Routine HoldSkill(std::int32_t skillID, E_BUTTONS button);

  void Pick(Ref<SceneObject> unit);
  void SetPickingTarget(Ref<SceneObject> unit);
  void HuntPickingTarget();
  bool Spares(const WorldMap_PC_Controller& player) const;
  Ref<SceneObject> NearestTarget() const;
  void SwitchPKTargetMode(bool on);

  bool UseQuickSlot(std::uint32_t slot);
  bool NeedsPotion() const;
  float HealingIsBlocked();
  bool RenewTalisman(std::uint32_t slot);
  Routine _AutoUsePotion();
  Routine _AutoUseTalisman();

  int SectionHitCount(std::int32_t skillID) const;
  WorldMap_PlayerState ActionRecord(E_PC_State state, const Vec3& pos, Vec2 dir,
                                    std::int32_t skillID = 0) const;
  void PlayAttack(const WorldMap_PlayerState& record);
  bool IsKnocked() const;
  void React(Ref<SceneObject> attacker, int knockType, const Vec3& destPos);
  void PlayHitSound() const;
  void ShowHealth(bool isAttack) const;
  void ShowHitNumbers(int damageType, int damage, Elements elementDamage, bool isBlock);
  void ShowOverhead(int value, E_PoolObjectType pool) const;
  void PKShortCut(Ref<SceneObject> attacker);
  void ShowPvpUserInfo(Ref<SceneObject> attacker, int damage, int damageType, int hp,
                       const std::string& name) const;
  void ShowBead(int grade, const vector2& pos, std::uint32_t monsterID);

  RoutineHandle attackHold, autoPotion, autoTalismans;
  std::map<std::int32_t, RoutineHandle> listPressSkillCoroutine; // by skill
  Ref<SceneObject> effectTarget; // the marker
  WorldMap_PlayerState normalAttack; // announced; its hits come next
  std::deque<std::shared_ptr<Receive_NormalStruck>> que_normalAttack; // that came while he lay
  std::deque<std::shared_ptr<Receive_Archer_NormalAttack>> que_longAttackNormal; // not fired yet
  std::deque<std::vector<std::uint32_t>> que_HitTargetList; // for each strike point to come
  std::shared_ptr<Receive_SkillStrike> demonformRoar;
  Vec3 knockOutPos{0};
  int guardsBegun = 0;
  double pkStateAutoChangeTime = -PKSTATE_AUTO_CHANGE; // since when no revenge is offered
  Ref<SceneObject> autoRevengeTarget;
  std::array<std::uint8_t, 5> beadInfo{};
  std::map<std::int32_t, WorldMap_DungeonInfo> partyDungeonInfo;

  Ref<SceneObject> navigationFX, changeEquipFX;
  EnchantGlow glow;
  std::int32_t loadedVehicleID = 0;
  bool immediatelyDeadGuide = false;
  Vec3 prePos{0}; // before this frame's walk
  float sendMoveTime = 0; // since the last report
  std::optional<double> tick; // of the last periodic one, by the unscaled clock
  RoutineHandle navigationAdder, warping;
  bool navgationAdding = false;
};
