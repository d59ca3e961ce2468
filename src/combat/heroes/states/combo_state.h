#pragma once
#include "combat/heroes/states/pc_abstract_state.h"

// A chain of normal attacks. Each click of the attack button queues one more step, up to the limit of the
// hero's job step. Hits don't interrupt the chain. Events in a step's animation define what the step does.
class ComboState : public PC_AbstractState {
 public:
  void OnCreate() override { effectPosT = Object().Find("EffectPos"); }
  void StateHit(const Hit_Data& hitData) override { TakeStrike(hitData); }

 protected:
  void BtnAttack();
  // Returns the animation of the current step, or "" after the fifth.
  std::string_view GetAttackName() const;
  // Returns true if the current step has ended. If the step has no animation, it ends when the present
  // animation does.
  bool StepHasEnded() const;
  void EndChain();

  int currentCombo = 0; // current step, from 1; 0 if the state isn't active
  int nextCombo = 0;
  bool isNext = false; // another step is queued
  Ref<SceneObject> effectPosT;
};
