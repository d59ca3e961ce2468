#pragma once
#include "combat/heroes/pc_state.h"
#include "engine/scene/object.h"

class PlayerUnitController2;

enum class AI_TYPE : std::int32_t { SINGLE, PVE };

// The AI of a hero in a stage. It only requests states, presses skill buttons and steers the hero's agent.
// After each change of state it waits until the state's animation plays.
class PC_AI : public Component {
 public:
  static void Describe(Kind<PC_AI>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  // Reset the flags, because hiding the hero ends the routines that would reset them.
  void OnDisable() override { isAttackingByAI = isEvent = false; }

  void InitAI(PlayerUnitController2& con, AI_TYPE /*aiType*/);
  // Sets the agent's speeds to the hero's speeds.
  void InitNevi();
  void PlayAI();
  void StopAI();
  // The hero walks to this target, whatever else happens. Null ends this.
  void SetCompulsionMoveTarget(Ref<SceneObject> target) { compulsion_Movetarget = target; }

  // Called by the states. The AI has nothing to do when a state starts.
  void SetStartState(E_PC_State /*_state*/) {}
  void SetEndState(E_PC_State state);

  Ref<PlayerUnitController2> unitCon;
  Ref<SceneObject> compulsion_Movetarget, targetMove;
  std::vector<E_PC_State> listPossibleSkill;
  // Chance in percent to use each skill.
  int SkillRate_A = 50, SkillRate_B = 50, SkillRate_C = 50, SkillRate_D = 50, SkillRate_E = 50;
  bool isPlayAI = false;
  bool isUseSkill = false;
  bool isPlayAniMotion = false;
  bool isEvent = false;
  bool isArrive = false; // the hero has arrived at the target of SetCompulsionMoveTarget

 private:
  static bool CheckIgnoreState(E_PC_State state);
  static bool GetNavState(E_PC_State state) { return state == E_PC_State::KNOCKOUT; }
  // Returns true if the stage has decided what the hero does.
  bool FollowStage();

  void DecideAction();
  void ChooseTargetInReach();
  int RangeOfTarget() const;
  bool TryBackHold();
  void DecideAttackType();
  bool BeginsSkill();
  bool SkillAction(std::size_t slot);
  void AttackAction();
  Routine AttackSequence(Ref<SceneObject> target);
  Routine Pause(float waitTime, E_PC_State state);

  void WalkToTarget(Ref<SceneObject> compulsionTarget = {});
  void ChaseAction();
  void StandStill();
  void WalkTo(const Vec3& place);
  void UpdateMoveTarget();
  void EnableNavigation(bool isActive);

  bool isAttackingByAI = false;
  float originalStopDistance = 0;
};
