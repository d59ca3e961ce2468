#pragma once
#include "combat/heroes/pc_state.h"
#include "engine/scene/object.h"

// The state machine of a hero. Not built yet.
class PC_StateManager : public Component {
 public:
  static void Describe(Kind<PC_StateManager>&) {}

  void ResetAniSpeed() {}

  E_PC_State curState = E_PC_State::NONE;
};
