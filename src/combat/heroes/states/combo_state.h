#pragma once
#include "combat/heroes/states/pc_abstract_state.h"

// A chain of normal attacks: each click of the attack button queues one more step, as far as the hero's job
// step allows. Blows don't break it off. What a step does, and when, is in the events of its clip.
class ComboState : public PC_AbstractState {
 public:
  void OnCreate() override { effectPosT = Object().Find("EffectPos"); }
  void StateHit(const Hit_Data& hitData) override { TakeStrike(hitData); }

 protected:
  void BtnAttack();
  // Of the step that plays; "" beyond the fifth.
  std::string_view GetAttackName() const;
  // That step has ended; one without a state of its own ends with whatever plays.
  bool StepHasEnded() const;
  void EndChain();

  int currentCombo = 0; // from 1; 0 outside of the state
  int nextCombo = 0;
  bool isNext = false; // a step is queued
  Ref<SceneObject> effectPosT;
};
