#pragma once
#include "combat/heroes/pc_state.h"
#include "engine/scene/object.h"

class PlayerUnitController2;

enum class AI_TYPE : std::int32_t { SINGLE, PVE };

// Lets a hero fight by himself.
// Not built yet.
class PC_AI : public Component {
 public:
  static void Describe(Kind<PC_AI>&) {}

  void InitAI(PlayerUnitController2& /*con*/, AI_TYPE /*aiType*/) {}
  void InitNevi() {}
  void PlayAI() { isPlayAI = true; }
  void StopAI() { isPlayAI = false; }
  void SetStartState(E_PC_State /*state*/) {}
  void SetEndState(E_PC_State /*state*/) {}

  bool isPlayAI = false;
  bool isPlayAniMotion = false;
  bool isUseSkill = false;
};
