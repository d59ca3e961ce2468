#pragma once
#include "engine/scene/object.h"
#include "protocol/field/combat.h"

// Shows the blows of a hero at once, each as one hit, on the monster or player that its record names.
struct Striker {
  // False when the field knows neither.
  bool Hit(const CSPACKET_SKILLSTRUCK& record) const;
  // Of those on monsters only the first is heard, and opens the target frame.
  void Volley(const Receive_SkillStrike& strike) const;

  std::uint32_t attackerID = 0;
  Ref<SceneObject> source; // from which monsters are knocked away
  bool countsCombo = true;
};

// The hit that an archer's aimed skill carries for its target.
CSPACKET_SKILLSTRUCK MainHitOf(const CSPACKET_ARCHER_SKILL_TARGET& cast);
