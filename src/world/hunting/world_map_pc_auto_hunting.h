#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "world/hunting/interruption.h"

class NavController;
class SceneObject;
class WorldMap_PC_Controller;
enum class AutoHuntingFindTarget : std::int32_t;
enum class QuestTitleType : std::int32_t;
struct HeroAuto;

// Modes of the AUTO button. In NORMAL, the hero doesn't use the skills that the player has marked as manual.
enum class E_AutoHuntingMode : std::int32_t { NONE, NORMAL, USE_SKILL, GATHER };
enum class E_AutoHuntingBehavior : std::int32_t {
  NONE,
  FINDTARGET,
  MOVE,
  ATTACK,
  SKILLA,
  SKILLB,
  SKILLC,
  SKILLD,
  SKILLE,
  GOTO_AUTO_HUNTING_START_POSITION
};
enum class E_AutoCollect : std::int32_t { NONE, FINDTARGET, MOVE, COLLECT };
// In QUESTMODE, the hero only hunts the quest's monsters.
enum class E_FindMode : std::int32_t { NONE, NORMALMODE, QUESTMODE };
enum class E_AutoMode : std::int32_t { HUNTING, COLLECT };

// Makes the player's hero hunt or gather automatically. Chooses the next action in each frame, and never
// interrupts one.
class WorldMap_PC_AutoHunting {
 public:
  using Target = Ref<SceneObject>;

  // Modes and the AUTO button (world_map_pc_auto_hunting.cpp).
  void Initialize(WorldMap_PC_Controller& hero, Ref<NavController> navigation);
  void Update();
  // Applies the setting "AUTO begins". A hero who is on AUTO goes on in his mode.
  void SetHuntingMode(int /*battleType*/);
  void UpdateFindMode(bool questFind) {
    findMode = questFind ? E_FindMode::QUESTMODE : E_FindMode::NORMALMODE;
  }
  void SetFindTargetMode(AutoHuntingFindTarget type) { findTargetType = type; }
  bool IsAutoHuntingMode() const { return huntingMode != E_AutoHuntingMode::NONE; }
  bool IsAutoMode() const { return isAuto && !interruption; }
  bool HasFought() const { return hasFought; }
  // Switches to the next mode of the button: off, hunting in two ways, gathering.
  void UpdateAutoHuntingMode();
  void SetAutoHuntingMode(int index);
  void Start(QuestTitleType questType, std::int32_t targetID);
  void Start(const HeroAuto& before); // in the same mode, and on behalf of the same one
  HeroAuto Now() const;
  void Stop();
  void Pause();
  void AutoRestart();
  // Stops the hero because of a window or an order. AUTO stays switched on, and he goes on in the same mode
  // if the order leads him nowhere.
  void Interrupt();
  void Reset(bool visible); // `visible`: shows the AUTO banner
  void UpdateButtonUI(E_AutoHuntingMode mode, bool showEffect) const;
  static std::string GetSpritePath(E_AutoHuntingMode mode, std::string_view nationCode);
  void DestroyEffect();

  // The hunting loop (auto_hunt.cpp).
  void HuntingStart();
  void HuntingStart(std::int32_t monsterID);
  void HuntingPause();
  // Makes the hero ignore that target.
  void SetExcludedTarget(Target unreachable);
  // Returns true if the target is in a safe area, where the server allows no attacks on players. Without
  // `other`, checks the hero's own target.
  bool CheckTargetInSafeArea(Target other = {}) const;
  void UpdateTargetList() const;
  Target GetHuntingTarget();
  Target RefindHuntingTarget();
  void NormalAttack();
  void LongAttack() { Attack(true); }
  void ShortAttack() { Attack(false); }
  void SkillAttack();

  // The gathering loop (auto_collect.cpp).
  void UpdateAutoCollect(); // starts gathering, or stops it if the hero gathers already
  void AutoCollectStart();
  void AutoCollectStart(std::int32_t id);
  void AutoCollectPause();

  E_AutoHuntingMode huntingMode = E_AutoHuntingMode::NONE;
  bool isAuto = false, isPause = false;
  bool isForPlayer = false; // the player has switched AUTO on, so no quest ends it

 private:
  static constexpr float resumeSeconds = 0.2f;

  void RegisterHuntingStep();
  void PlaceEffect();
  void UpdateCollectButtonUI(bool gather, bool showEffect);
  static void ShowBanner(bool visible);
  void EndLoop();
  void GoOnAfterInterruption();
  // Returns true if the hero is idle, and adds up the time for which he has been idle in a pause.
  bool Idles();
  void RestartSearch();
  // Adds the seconds to the time without a target. After some seconds, shows once why the hero stands. Waits
  // until all windows are closed, or the text would cover what the player is reading.
  void ReportSearch(float seconds, std::string_view text);
  float DistanceTo(const Vec3& place) const;
  void WalkTo(const Vec3& place, float stoppingDistance) const;
  void StopWalking() const;

  void HuntingStop();
  void AutoHuntingUpdate();
  bool NextBehavior();
  E_AutoHuntingBehavior GetNextBehavior();
  bool UsesMarkedSkillsOnly() const;
  // Returns true if the hero has skills, and the player has marked none of them.
  bool LeavesOutAllSkills() const;
  E_AutoHuntingBehavior ChooseAttack() const;
  void UpdateBehavior();
  void FollowPickedTarget();
  void DropLostTarget();
  void FindTarget();
  void Approach();
  void WalkBack();
  Target& Prey() const; // the hero's target
  // Returns true if the target is out of reach.
  bool NeedApproachToTargetHunting() const;
  // Returns true if the hero has to go back to where the hunt began.
  bool NeedApproachToAutoHuntingStartPosition() const;
  float WeaponRadius() const;
  void Attack(bool fromAfar) const;

  void AutoCollectStop();
  void StopGathering() const;
  void AutoCollectUpdate();
  bool NextCollectBehavior();
  E_AutoCollect GetNextBehaviorCollect();
  void UpdateCollectBehavior();
  void Collect();
  bool IsSourceGone() const;
  bool IsSpent() const;
  Target GetCollectTarget() const;
  bool WaitCollect(float seconds);

  Ref<WorldMap_PC_Controller> controller;
  Ref<NavController> navController;
  Target source; // gadget at which the hero gathers
  Target excluded;
  E_AutoHuntingBehavior huntingBehavior = E_AutoHuntingBehavior::NONE;
  E_AutoCollect autoCollect = E_AutoCollect::NONE;
  E_AutoMode autoMode = E_AutoMode::HUNTING; // the loop that Stop, Pause and AutoRestart act on
  E_FindMode findMode = E_FindMode::NONE;
  std::optional<Interruption> interruption;
  float returnAutoTime = 0;
  float searchTime = 0; // seconds without a target
  bool hasFought = false; // this hunt has had a target
  bool hasReportedSearch = false; // the player has read why the hero stands
  double reportedAt = 0; // game time
  std::vector<E_AutoHuntingMode> huntingSteps;
  void (WorldMap_PC_AutoHunting::*autoUpdate)() = nullptr;
  Ref<SceneObject> huntingEffect;
  std::int32_t questTargetID = 0; // row of the monster or gadget to look for; 0: any
  float collectWaitTime = 0;
  Vec3 huntingStartPosition{0}; // the hero doesn't move far away from here; zero: no limit
  bool isGoingToStartPosition = false;
  AutoHuntingFindTarget findTargetType{};
};
