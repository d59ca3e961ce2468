#pragma once
#include "combat/heroes/states/pc_abstract_state.h"

// The state of a skill button: runs the slot's skill, or its special one.
// Not built yet.
class PC_State_Skill_Slot : public PC_AbstractState {
 public:
  void AcitveSpecialCamera() {}

  Ref<PC_AbstractState> skill; // that runs now
};
