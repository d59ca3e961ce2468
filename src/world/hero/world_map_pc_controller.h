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

class HeroQuickSlots;
class NavController;
class Revenge;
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

// Relation of another player to this one. The settings decide for each group whether effects are shown.
enum class E_Player_Group : std::int32_t { NONE, PRIVATE, PARTY, GUILD };

// A hero in a field. This class is the player's own hero, who sends requests to the server. It is also the
// base of other players' heroes, who replay what the server sends. Each topic has a source file of its own.
class WorldMap_PC_Controller : public PlayerUnitController2, public CommonHero {
 public:
  static constexpr double BATTLE_STATE_END_TIME = 3; // seconds
  static constexpr int noWarp = -1, warpWithoutRequest = 0; // values of warpPacketCode

  static void Describe(Kind<WorldMap_PC_Controller>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override {}
  void OnFrame() override;
  void OnLateFrame() override;
  virtual void Initialize(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate);
  // Called for all heroes when the field ends.
  void Deactivate();
  // Called when the hero's figure returns to the pool.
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
  // Calls ResetCharge, and also removes the charge's effects.
  void CancelCharge();

  // Death and revival (field_hero_death.cpp).
  void Die() override;
  void PlayerRevival();
  void ShowDeadGuid();
  void AddCashRevivalCount(int count);

  // Appearance, name plate and sounds (field_hero_looks.cpp).
  void SetJobStep(int jobStep) override;
  void SetEnchantEff(int weaponLevel, int armorLevel);
  void Display_ChangeEquipFX(bool show) override;
  void SetNickNameActive(bool show);
  void SetNickTitle(std::int32_t titleID);
  bool IsNicknameVisible() const;
  float Loudness() const override;
  std::string GetStepSound() override;
  void PlayFootStepSound() override;
  void AniEventLocalPlayerSound(std::string_view soundName) override;
  // These events do nothing in a field: time never slows down there, and the clips call the state machine
  // directly to change the hero's parts.
  void AniEventSlowTime(float /*rate*/) override {}
  void AniEventDemonForm_StartChangeParts() override {}
  void AniEventDemonForm_EndChangeParts() override {}

  // Reports of the hero's walk, and moves that the server sends (field_hero_moves.cpp).
  void SendMovePacket(WorldMap_CM_Protocol id);
  void SendContinuousMovePacket();
  void SendEndMovePacket(WorldMap_CM_Protocol id);
  // Reports the hero's position once, whatever his state.
  void SendMove(WorldMap_CM_Protocol id, Vec2 direction) const;
  // Reports the hero's walk behind his shield, once a frame: he isn't in a walking state, which would report
  // it.
  void ReportGuardedWalk(bool walked, bool walks, float& secondsSinceReport) const;
  void SetPrePosition(const Vec3& pos) { prePos = pos; }
  void AdjustAboveGround();
  void AdjustPosition() {} // nothing calls this
  // Returns that point of the map at the hero's present height.
  Vec3 AtOwnHeight(const vector2& pos) const;
  WorldMap_PlayerState PacketToPlayerInfo(const ReceivePacket& message) const;
  virtual void SetPacket(const ReceivePacket& message);
  virtual void MoveStart(const Receive_MoveStart& /*move*/) {}
  virtual void SetMoveEndPacket(const CSPACKET_HEROMOVE& move);
  virtual void GrabAttack(const std::shared_ptr<Receive_GrabStruck>& grab);
  void GuardMove(const ReceivePacket& message);
  void ClearPacketQueue();

  // Automatic walks and hunts (field_hero_autopilot.cpp).
  void Navgation_Add(const PointInfo& nextPoint);
  // Returns false if the hero can't navigate.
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
  void AutoInterrupt(); // stops a hero on AUTO for some seconds, unless the player's order leads him away
  void AutoPause();
  void AutoRestart(); // continues a paused hunt
  void AutoInit();
  bool IsAuto() const; // returns true if AUTO is switched on, even while it is interrupted
  bool IsAutoPause() const;
  bool IsAutoMode() const; // returns true if the hero hunts or gathers on AUTO
  void HuntingStart();
  void SetAutoHuntingMode(int battleType);
  void SetQuestMonsterFind(bool mode);
  void BtnEventAutoHunting();

  // Warps (field_hero_warps.cpp).
  void SetIsWarp(bool on, int request) override;
  void ResetWarpFromPacketError(int request);
  void InPortal(std::int32_t regionCode, const vector2& pos);
  void InPortal(std::int32_t portalIndex);
  // While the effect is on, the hero is invisible and dismounted.
  void SetWarpEffectState(bool isWarpEffect);
  void SetWarpAreaIndex(int /*index*/) {} // gates call this, but heroes don't need the area
  virtual void SendWarp(const vector2& /*pos*/) {} // does nothing, like SetWarpAreaIndex

  // The hero's mount (field_hero_vehicle.cpp).
  void SetVehicle(bool riding);
  void ReleaseVehicle() override;
  bool UpdateVehicle();
  // Returns the hero's mount. Loads it if necessary.
  Ref<SceneObject> GetVehicle();
  Ref<Animator> GetVehicleAnimator(Ref<SceneObject> vehicle = {});
  void UpdateVehicleAnimation(bool isMove);
  // Asks the server to let the hero mount, if he was riding in the last scene and may ride here.
  void UpdateVehicleState() const;

  // Gadgets and boxes (field_hero_gadgets.cpp).
  void StateChange_Gadget(WorldMap_Gaget_Controller& gadget, E_PC_State state);
  void GadgetComplete();

  // Buttons (fighting/field_hero_buttons.cpp).
  void RegisterBtnEvent();
  // Returns true if the hero is visible, alive and not on his way through a warp. Otherwise buttons do
  // nothing.
  bool CanAct() const;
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
  // Shows the countdown on the button.
  static Routine EtcActionCoolTime(E_BUTTONS button, float seconds);
  using PlayerUnitController2::SetSkillCooltime;
  void AttackReset() { pcState->ResetAttack(true); }

  // Targets (fighting/field_hero_targets.cpp).
  void UpdatePicking();
  Ref<SceneObject> GetTargetMonster();
  Ref<SceneObject> SkillTarget() const override { return target; }
  bool IsInWeaponArea(Ref<SceneObject> unit) const;
  bool IsInWeaponArea(float distance) const;
  void UpdateTargetEffect(Ref<SceneObject> marked); // null removes the marker
  void ClearPickingTarget();
  // These two return true if they have asked the server to let the hero grab a stunned monster.
  bool BattleCatch();
  bool GrabStunnedMonster(float reach);
  Ref<SceneObject> GetBackHoldTarget(float distance) const; // with 0, uses the monster's own distance
  void SetPlayerKillModeEnable(bool on);
  void SetPlayerKillModeEnableNonHunting(bool on);
  void ShowPKTargetMode();
  void HidePKTargetMode();
  // Returns the living players around the hero, the nearest first.
  std::vector<Ref<SceneObject>> FilterDeadTargets(std::uint32_t /*objectID*/) const;
  int CompareDistance(const SceneObject& a, const SceneObject& b) const;

  // Returns true if a tap at this position can pick a target (field_hero_moves.cpp).
  static bool CheckPickingArea(Vec2 screenPos);

  // Quick slots (fighting/hero_quick_slots.cpp).
  void BtnEventUsePotion();
  void BtnEventUseTalisman(E_BUTTONS button, std::uint32_t slot);
  void SetAutoQuickSlot();
  void StopQuickSlotAuto();
  void AutoUseTalismanSetting(bool on);
  // After these, the hero sends requests again although earlier ones weren't answered.
  void ResetQuickSlotPacket();
  void ResetPotionQuickSlotPacket();

  // The hero's hits (fighting/field_hero_strikes.cpp).
  void SetAttackPacket(const CSPACKET_ATTACK& attack);
  void SetAttackStrike(const std::shared_ptr<Receive_NormalStruck>& attack);
  void SetAttack_Long(const std::shared_ptr<Receive_Archer_NormalAttack>& longAttack);
  void SetSkill(const std::shared_ptr<ReceivePacket>& skillAttack, int skillID);
  void SkillStrike(const std::shared_ptr<ReceivePacket>& skillStrike, int skillID);
  // Gives the targets the hits of the attack's current section. They are shown at the clip's strike points.
  void TargetStrike(const WorldMap_HitInfo& info);
  void SaveHitTarget(const WorldMap_HitInfo& info);
  // ObjectHit shows the hits of the next strike point, and ObjectHitForce all that are left.
  void ObjectHit(bool /*isSkill*/);
  void NormalAttackStrike() override { ObjectHit(false); }
  void ShowStrike(const Receive_SkillStrike& strike) override;
  void ObjectHitForce();
  int GetObjectHitCount() const { return static_cast<int>(hitTargetListQueue.size()); }
  // Both functions show the waiting hits of attacks at once, if the targets haven't received them yet.
  void NormalAttackStrike_Force();
  void SetAttack_Long_Strike_Force();
  void FlushHeldStrikes();
  void AniEventNormalAttack() override { ArcherNormalAttack(); }
  void ArcherNormalAttack();
  void FireArrows(std::size_t kept); // fires all arrows but the newest `kept`
  Vec3 ArrowStart();
  Ref<SceneObject> GetLongAttackTarget();
  std::uint32_t GetTargetObjectID(bool isLong) const;
  std::uint32_t CurrentTargetID();
  static int GetSkillHitCountAllSum(std::int32_t skillID);
  void ClearStrikeQueues() { normalAttackQueue.clear(); }
  void ClearHitQueues() { longAttackNormalQueue.clear(), que_Hit.clear(); }
  void ShowVictoryAction() override { pcState->ChangeState(E_PC_State::VICTORY); }

  // Hits on the hero, and his guard (fighting/field_hero_hits.cpp). `hp` is the hero's health after the hit.
  using Elements = std::span<const int>;
  void AddHit(const WorldMap_HitInfo_Detail& hit) { que_Hit.push_back(hit); }
  void HitEvent(); // shows the oldest hit in `que_Hit`
  // With `actionPass`, the hero doesn't react.
  void BaseHit(Ref<SceneObject> attacker, int damageType, int damage, int hp, int knockType,
               const Vec3& destPos, Elements elementDamage, bool actionPass = false);
  // Returns true if the hero's guard has blocked the hit.
  bool SpecialActionHit(Ref<SceneObject> attacker, int damageType, int damage, int hp,
                        Elements elementDamage);
  void KnockOut(const Vec3& startPos, const Vec3& /*endPos*/, float aniTime);
  bool DotDamage(int hpType, int damage, E_PoolObjectType type, E_DAMAGE_TPYE) override;
  void Heal(int healValue);
  void UpdateUIDamage_Temp(int damage, int damageType, bool isBlock) const;
  using UnitController::UIRaceDamageMMO;
  void SetSpecialActionRoll(const vector2& pos, const vector2& /*newPos*/, const vector2& dir);
  // Starts or ends another player's guard.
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
  void SparePicked(); // drops a picked target whom the hero's mode, party or guild doesn't let him attack
  void SetPkPoint(std::int32_t point);
  void RefreshPKTime();
  // Returns false if the mode doesn't allow attacks on that unit. With `attack`, the hero also hunts it.
  bool SetTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode, bool attack);
  bool SetRevengeTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode);
  Routine UpdatePKZone();

  // The demon form (fighting/field_hero_demon_form.cpp).
  bool CheckPossibleDemonform() const override { return pcState && pcState->CheckPossibleDemonform(); }
  void SendHeroTransform() override;
  void ApplyDemonForm();
  void ReleaseDemonForm();
  void ApplyDemonForm_Roar();
  void AniEventDemonForm_Roar() override { ApplyDemonForm_Roar(); }

  // Beads, dungeons, and what is shown above the hero (field_hero_tidings.cpp).
  void UpdateBeadInfo(const Receive_BeadInfo& beads);
  void LastGetBead(int grade, const vector2& pos, std::uint32_t targetObjectID);
  int GetNewBeadType(const Receive_BeadInfo& beads) const;
  void Add_DungeonInfo(std::int32_t id);
  const WorldMap_DungeonInfo* Get_DungeonInfo(std::int32_t id) const;
  void Set_DungeonInfo(const Receive_Party_IndunInfo& message);
  void Reset_DungeonInfo(std::int32_t id); // called when the dungeon has closed and its seal stones are back
  void SetSpeechBubble(const ChatMessage& message);
  void LevelUp();

  // Calls for the object that runs the hero's skills (skills/skill_effects.cpp).
  SkillClipEvents* GetSkillClipEvents() override;
  void AniEventSkill_ActiveSpecialCamera() override;
  void AniEventSkillStrike() override;
  void SetSpecialSkillCamera(std::int32_t skillID);
  void ReleaseSpecialSkillCamera(std::int32_t skillID);

  // The hero's state, mode, points and penalty time in fights between players.
  std::int32_t pkState = PKS_NORMAL, pkMode = PKM_NORMAL, pkPoint = 0, pkTime = 0;
  E_Player_Group playerGroup = E_Player_Group::NONE;

  // Components of the hero.
  Ref<Worldmap_PC_State> pcState;
  Ref<NavController> navController;
  std::shared_ptr<WorldMap_PC_AutoHunting> hunting; // null for other players
  std::shared_ptr<HeroQuickSlots> quickSlotUse;
  std::shared_ptr<Revenge> revenge;
  Ref<WorldMap_UnitDetectArea> targetDetectArea;
  Ref<SceneObject> damageUITransform, nickNameUITransform, arrowStartPos, beadPos;
  Ref<SceneObject> ui_nickName;
  Ref<UI_WorldMapNickName> nickCom;

  // The hero's current actions and targets.
  std::deque<WorldMap_PlayerState> que_State; // actions from the server; one is taken in each frame
  std::shared_ptr<Receive_GrabStruck> grabInfo;
  // the unit that the hero fights, and the one that the player has touched
  Ref<SceneObject> target, pickingTarget;
  Ref<WorldMap_Gaget_Controller> gadgetController; // gadget at which the hero works
  bool userInput = false; // the player has moved the hero in this frame
  bool IsBattleState = false;
  double battleStateTime = 0;
  bool isGuard = false, isCounterGuard = false;
  bool isAutoHuntingClicked = false;
  int cashRevivalCount = 0;
  float guardTime = 0; // seconds left
  bool grabSkillPressed = false; // the player has held a skill button, so its click must not cast the skill
  std::deque<WorldMap_HitInfo_Detail> que_Hit; // hits that are shown at their attackers' strike points
  Ref<SceneObject> lastAttacker; // the last unit that has hit the hero

  AttackUnderWay underWay;
  bool moveStop = false; // the hero's walk isn't reported

 protected:
  // Finds the components that all heroes in fields have.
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
  Routine AddToNavigation(PointInfo nextPoint);
  Routine CallNavigationAuto();

  Routine Warp(std::int32_t regionCode, Vec3 pos);
  Routine OutPortal(std::int32_t portalIndex, bool changeScene);
  void StopForWarp();
  void ArriveAt(const Vec3& pos);
  void EndWarp();
  void GiveUpWarp();

  void ShowRideButton() const;
  void DropVehicle();
  void ShowVehicleEffect();
  Routine ShowVehicleEffectRoutine();

  bool MayAskFor(E_PC_State state) const;
  bool CanTurnTo(E_PC_State state) const;
  void StopNavigating();
  void TakeOver(); // ends an automatic walk, and pauses the hunt
  bool AskForChargeAttack();
  Routine RepeatAttack();
  void PressSkills(bool start, std::int32_t skillID, E_BUTTONS button);
  Routine HoldSkill(std::int32_t skillID, E_BUTTONS button);

  void Pick(Ref<SceneObject> unit);
  void SetPickingTarget(Ref<SceneObject> unit);
  void HuntPickingTarget();
  bool Spares(const WorldMap_PC_Controller& player) const;
  Ref<SceneObject> NearestTarget() const;
  void SwitchPKTargetMode(bool on);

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
  void ShowPvpUserInfo(Ref<SceneObject> attacker, int damage, int damageType, int hp,
                       const std::string& name) const;
  void ShowBead(int grade, const vector2& pos, std::uint32_t monsterID);

  RoutineHandle attackHold;
  std::map<std::int32_t, RoutineHandle> listPressSkillCoroutine; // by skill id
  Ref<SceneObject> effectTarget; // marker below the target
  WorldMap_PlayerState normalAttack; // announced attack, whose hits come with the next message
  // attacks that arrived while the hero lay on the ground
  std::deque<std::shared_ptr<Receive_NormalStruck>> normalAttackQueue;
  // arrows that aren't fired yet
  std::deque<std::shared_ptr<Receive_Archer_NormalAttack>> longAttackNormalQueue;
  // object ids of the targets, for each strike point to come
  std::deque<std::vector<std::uint32_t>> hitTargetListQueue;
  std::shared_ptr<Receive_SkillStrike> demonformRoar;
  Vec3 knockOutPos{0};
  int guardsBegun = 0;
  std::array<std::uint8_t, 5> beadInfo{};
  std::map<std::int32_t, WorldMap_DungeonInfo> partyDungeonInfo;

  Ref<SceneObject> navigationFX, changeEquipFX;
  EnchantGlow glow;
  std::int32_t loadedVehicleID = 0;
  bool immediatelyDeadGuide = false;
  Vec3 prePos{0}; // position before this frame's walk
  float sendMoveTime = 0; // seconds since the last report
  std::optional<double> tick; // time of the last periodic report, by the unscaled clock
  RoutineHandle navigationAdder, warping;
  bool isAddingNavigation = false;
};
