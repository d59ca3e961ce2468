#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

class NavController;
class SceneObject;
class WorldMap_PC_Controller;
enum class AutoHuntingFindTarget : std::int32_t;
enum class QuestTitleType : std::int32_t;

// What the AUTO button shows. NORMAL leaves out the skills that the player has marked as manual.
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
// In QUESTMODE a quest's hunt takes no other monsters.
enum class E_FindMode : std::int32_t { NONE, NORMALMODE, QUESTMODE };
enum class E_AutoMode : std::int32_t { HUNTING, COLLECT };

// Lets the player's hero hunt or gather by himself. Each frame it chooses anew, and forces nothing.
class WorldMap_PC_AutoHunting {
 public:
  using Target = Ref<SceneObject>;

  // Modes and the button (world_map_pc_auto_hunting.cpp).
  void Initialize(WorldMap_PC_Controller& hero, Ref<NavController> navigation);
  void Update();
  void SetHuntingMode(int battleType);
  void UpdateFindMode(bool questFind) {
    findMode = questFind ? E_FindMode::QUESTMODE : E_FindMode::NORMALMODE;
  }
  void SetFindTargetMode(AutoHuntingFindTarget type) { findTargetType = type; }
  bool IsAutoHuntingMode() const { return huntingMode != E_AutoHuntingMode::NONE; }
  bool IsAutoMode() const { return isAuto; }
  // The button's next step: off, two ways to hunt, gathering.
  void UpdateAutoHuntingMode();
  void SetAutoHuntingMode(int index);
  void Start(QuestTitleType questType, std::int32_t targetID);
  void Stop();
  void Pause();
  void AutoRestart();
  void Reset(bool visible); // of the banner
  void UpdateButtonUI(E_AutoHuntingMode mode, bool showEffect) const;
  static std::string GetSpritePath(E_AutoHuntingMode mode, std::string_view nationCode);
  void DestroyEffect();

  // auto_hunt.cpp
  void HuntingStart();
  void HuntingStart(std::int32_t monsterID);
  void HuntingPause();
  // He leaves that one alone.
  void SetExcludedTarget(Target unreachable);
  // There the server lets nobody strike a player. Without another, his own target is meant.
  bool CheckTargetInSafeArea(Target other = {}) const;
  void UpdateTargetList() const;
  Target GetHuntingTarget();
  Target RefindHuntingTarget();
  // Calls `leave` when the hero's fight is over. AUTO starts no new fight until then, but hits back.
  // The hero's death cancels it.
  void LeaveAfterFight(std::function<void()> leave);
  void SetAttacker(Target unit) { attacker = unit; }
  void NormalAttack();
  void LongAttack() { Attack(true); }
  void ShortAttack() { Attack(false); }
  void SkillAttack();

  // auto_collect.cpp
  void UpdateAutoCollect(); // the mine button
  void AutoCollectStart();
  void AutoCollectStart(std::int32_t id);
  void AutoCollectPause();

  E_AutoHuntingMode huntingMode = E_AutoHuntingMode::NONE;
  bool isAuto = false, isPause = false;

 private:
  static constexpr int gatherStep = 3;
  static constexpr float resumeSeconds = 0.2f;

  void RegistHuntingStep();
  void PlaceEffect();
  void UpdateCollectButtonUI(bool gather, bool showEffect);
  static void ShowBanner(bool visible);
  void EndLoop();
  // Counts the time for which a paused hero has nothing to do.
  bool Idles();
  void SearchOn(float seconds, std::string_view nothingNear);
  float DistanceTo(const Vec3& place) const;
  void WalkTo(const Vec3& place, float stoppingDistance) const;
  void StopWalking() const;

  void HuntingStop();
  void AutoHuntingUpdate();
  bool NextBehavior();
  E_AutoHuntingBehavior GetNextBehavior();
  E_AutoHuntingBehavior ChooseAttack() const;
  void UpdateBehavior();
  void FindTarget();
  void Approach();
  void WalkBack();
  Target& Prey() const; // the hero's target
  bool NeedApproachToTarget_Hunting();
  bool NeedApproachToAutoHuntingStartPosition();
  float WeaponRadius() const;
  void Attack(bool fromAfar) const;

  void AutoCollectStop();
  void AutoCollectUpdate();
  bool NextCollectBehavior();
  E_AutoCollect GetNextBehaviorCollect();
  void UpdateCollectBehavior();
  void Collect();
  bool CheckUsed() const;
  bool IsSpent() const;
  Target GetCollectTarget() const;
  bool WaitCollect(float seconds);

  Ref<WorldMap_PC_Controller> controller;
  Ref<NavController> navController;
  Target source; // the gadget at which he gathers
  Target excluded;
  Target attacker; // the last unit that has hit the hero
  std::function<void()> leaveAfterFight; // empty while the hero isn't about to leave
  E_AutoHuntingBehavior huntingBehavior = E_AutoHuntingBehavior::NONE;
  E_AutoCollect autoCollect = E_AutoCollect::NONE;
  E_AutoMode autoMode = E_AutoMode::HUNTING; // the loop that is stopped, paused and restarted
  E_FindMode findMode = E_FindMode::NONE;
  float returnAutoTime = 0;
  float searchTime = 0; // without a target
  std::vector<E_AutoHuntingMode> lst_huntingStep;
  int huntingModeIndex = 0;
  void (WorldMap_PC_AutoHunting::*autoUpdate)() = nullptr;
  Ref<SceneObject> huntingEffect;
  std::int32_t questTargetID = 0; // a monster's or gadget's row; 0 for any
  float collectWaitTime = 0;
  Vec3 huntingStartPosition{0}; // to which he is leashed, unless it is zero
  bool isGoingToStartPosition = false;
  AutoHuntingFindTarget findTargetType{};
};
