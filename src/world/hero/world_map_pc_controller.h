#pragma once
#include <map>

#include "player/account/autopilot_status.h"
#include "world/field/world_map_dungeon_info.h"
#include "world/hero/any_field_hero.h"

class HeroQuickSlots;
class Revenge;
class WorldMap_PC_AutoHunting;
class WorldMap_UnitDetectArea;
struct HeroAuto;
struct PointInfo;
struct Receive_Party_IndunInfo;
enum class QuestTitleType : std::int32_t;
enum class WorldMap_CM_Protocol : std::uint32_t;

// The player's own hero in a field: buttons, targets, walks and warps, and the requests that they send. What
// he shares with other players' heroes is in AnyFieldHero. Their class, WorldMap_PC_NetworkController,
// derives from this one only so that callers find every hero as a WorldMap_PC_Controller: if `isLocalPlayer`
// is false, use nothing but AnyFieldHero.
class WorldMap_PC_Controller : public AnyFieldHero {
 public:
  static constexpr double BATTLE_STATE_END_TIME = 3; // seconds
  static constexpr int noWarp = -1, warpWithoutRequest = 0; // values of warpPacketCode

  static void Describe(Kind<WorldMap_PC_Controller>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void Initialize(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate) override;

  // Death and revival (own_hero_death.cpp).
  void Die() override;
  void PlayerRevival() override;
  void ShowDeadGuid();
  void AddCashRevivalCount(int count);

  // Reports of the hero's walk (own_hero_reports.cpp).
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

  // Automatic walks and hunts (own_hero_autopilot.cpp). On AUTO, the hero hunts or gathers automatically.

  // Ends AUTO, and lets the hero walk to the point as soon as he is idle.
  void Navgation_Add(const PointInfo& nextPoint);
  // Ends the walk. Unless `keepAutoHunting` is set, also ends AUTO, or interrupts it if a window or an order
  // is the reason. With NONE as the reason, the hero no longer follows his quest. Returns false if the hero
  // can't navigate.
  bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT status, bool keepAutoHunting);
  bool Navigation_Stop(eSTATUSPLAYER_AUTOPILOT status) override { return Navigation_Stop(status, false); }
  bool IsNavigation() const override;
  void RetureAutoPilot(); // continues a walk that was interrupted, as by a hit
  void NavReset_EnterPortal(); // makes RetureAutoPilot forget that walk
  void NavPlayer_Speed(float speed);
  bool IsActive_WarpGate(const Vec3& pos) const;
  Vec3 GetCurrentNavMeshDestination() const;
  void Display_NavigationFX(bool show);
  void AutoStart(QuestTitleType questType, std::int32_t questTargetID);
  void AutoStart(const HeroAuto& before); // switches AUTO on again as it was
  void AutoStop(); // ends AUTO for good
  void AutoInterrupt(); // stops a hero on AUTO for some seconds, unless the player's order leads him away
  void AutoPause(); // pauses AUTO until the hero has been idle for a moment
  void AutoRestart(); // ends a pause at once, but no interruption
  void AutoInit(); // ends AUTO before the scene changes
  bool IsAuto() const; // returns true if AUTO is switched on, even while it is interrupted
  bool IsOnPlayersAuto() const; // returns true if the player has switched AUTO on, so no quest ends it
  void LetQuestsLead(); // makes AUTO end with the quest
  bool IsAutoPause() const;
  bool IsAutoMode() const; // returns true if the hero hunts or gathers on AUTO
  void HuntingStart(); // makes monsters targets again, but starts no hunt
  // Ends AUTO, and reads the order of its modes from the settings again. Ignores `battleType`.
  void SetAutoHuntingMode(int battleType);
  void SetQuestMonsterFind(bool mode);
  void BtnEventAutoHunting();

  // Warps and mounts (own_hero_warps.cpp).
  void SetIsWarp(bool on, int request) override;
  void ResetWarpFromPacketError(int request);
  void InPortal(std::int32_t regionCode, const vector2& pos);
  void InPortal(std::int32_t portalIndex);
  void SetWarpAreaIndex(int /*index*/) {} // gates call this, but heroes don't need the area
  virtual void SendWarp(const vector2& /*pos*/) {} // does nothing, like SetWarpAreaIndex
  void ReleaseVehicle() override;
  // Asks the server to let the hero mount, if he was riding in the last scene and may ride here.
  void UpdateVehicleState() const;

  // Buttons (fighting/own_hero_buttons.cpp).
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
  void SendHeroTransform() override;
  // Shows the countdown on the button.
  static Routine EtcActionCoolTime(E_BUTTONS button, float seconds);
  using PlayerUnitController2::SetSkillCooltime;
  void AttackReset() { pcState->ResetAttack(true); }

  // Quick slots (fighting/hero_quick_slots.cpp).
  void BtnEventUsePotion();
  void BtnEventUseTalisman(E_BUTTONS button, std::uint32_t slot);
  void SetAutoQuickSlot();
  void StopQuickSlotAuto();
  void AutoUseTalismanSetting(bool on);
  // The next two functions let the hero send requests again, although earlier ones weren't answered.
  void ResetQuickSlotPacket();
  void ResetPotionQuickSlotPacket();

  // Targets (fighting/own_hero_targets.cpp).
  void UpdatePicking();
  // Returns true if a tap at this position can pick a target.
  static bool CheckPickingArea(Vec2 screenPos);
  // Returns the monster or player that the hero attacks next, or null: the unit that the player has touched,
  // the present target or the nearest enemy.
  Ref<SceneObject> GetTargetMonster();
  std::uint32_t CurrentTargetID() override;
  bool IsInWeaponArea(Ref<SceneObject> unit) const;
  bool IsInWeaponArea(float distance) const;
  void UpdateTargetEffect(Ref<SceneObject> marked); // null removes the marker
  void ClearPickingTarget();
  // These two return true if they have asked the server to let the hero grab a stunned monster.
  bool BattleCatch();
  bool GrabStunnedMonster(float reach);
  Ref<SceneObject> GetBackHoldTarget(float distance) const; // with 0, uses the monster's own distance

  // Other players as targets (fighting/own_hero_player_kills.cpp).
  // If `on` is set, a hero who may attack players has only players as targets. Forgets the present target.
  void SetPlayerKillModeEnable(bool on);
  void SetPlayerKillModeEnableNonHunting(bool on); // same, but keeps the present target
  void ShowPKTargetMode();
  void HidePKTargetMode();
  // Returns the living players around the hero, the nearest first.
  std::vector<Ref<SceneObject>> FilterDeadTargets(std::uint32_t /*objectID*/) const;
  int CompareDistance(const SceneObject& a, const SceneObject& b) const;
  void SetPKMode(std::int32_t mode) override;
  void UpdateWeaponArea();
  void SparePicked(); // drops a picked target whom the hero's mode, party or guild doesn't let him attack
  // Returns false if the mode doesn't allow attacks on that unit. With `attack`, the hero also hunts it.
  bool SetTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode, bool attack);
  bool SetRevengeTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode);
  Routine UpdatePKZone();

  // Dungeons of the hero's party (own_hero_dungeons.cpp).
  void Add_DungeonInfo(std::int32_t id);
  const WorldMap_DungeonInfo* Get_DungeonInfo(std::int32_t id) const;
  void Set_DungeonInfo(const Receive_Party_IndunInfo& message);
  void Reset_DungeonInfo(std::int32_t id); // called when the dungeon has closed and its seal stones are back

  std::shared_ptr<WorldMap_PC_AutoHunting> hunting; // null for other players
  std::shared_ptr<HeroQuickSlots> quickSlotUse;
  std::shared_ptr<Revenge> revenge;
  Ref<WorldMap_UnitDetectArea> targetDetectArea;

  Ref<SceneObject> pickingTarget; // the unit that the player has touched
  bool userInput = false; // the player has moved the hero in this frame
  bool moveStop = false; // the hero's walk isn't reported
  bool grabSkillPressed = false; // the player has held a skill button, so its click must not cast the skill
  int cashRevivalCount = 0;

 protected:
  void TakeParts();

 private:
  void TakeControl() override;
  void OfferRevenge(Ref<SceneObject> attacker) override;
  void FightBack(Ref<SceneObject> attacker) override;

  void InitializeAreas();
  void FollowInput();
  void ReviveOnHud();
  bool ReportsMoves() const;
  Vec2 FollowRoute();

  WorldMap_PC_AutoHunting* LocalHunting() const;
  void DismountToHunt();
  Routine AddToNavigation(PointInfo nextPoint);
  Routine CallNavigationAuto();

  Routine Warp(std::int32_t regionCode, Vec3 pos);
  Routine OutPortal(std::int32_t portalIndex, bool changeScene);
  void StopForWarp();
  void ArriveAt(const Vec3& pos);
  void EndWarp();
  void GiveUpWarp();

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

  RoutineHandle attackHold;
  std::map<std::int32_t, RoutineHandle> listPressSkillCoroutine; // by skill id
  Ref<SceneObject> effectTarget; // marker below the target
  std::map<std::int32_t, WorldMap_DungeonInfo> partyDungeonInfo;
  Ref<SceneObject> navigationFX;
  bool immediatelyDeadGuide = false;
  Vec3 prePos{0}; // position before this frame's walk
  float sendMoveTime = 0; // seconds since the last report
  std::optional<double> tick; // time of the last periodic report, by the unscaled clock
  RoutineHandle navigationAdder, warping;
  bool isAddingNavigation = false;
};
