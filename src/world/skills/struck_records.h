#pragma once
#include "engine/scene/object.h"
#include "protocol/field/combat.h"

// Shows hits of a hero at once, on the monster or player that each record names.
struct Striker {
  // Returns false if the field has no such unit.
  bool Hit(const CSPACKET_SKILLSTRUCK& record) const;
  // Shows all hits of the strike. Only the first record plays a sound and opens the target frame, and only if
  // it is for a monster.
  void Volley(const Receive_SkillStrike& strike) const;

  std::uint32_t attackerID = 0;
  Ref<SceneObject> source; // monsters are knocked away from this object
  bool countsCombo = true;
};

// Returns the hit on the main target of an archer's aimed skill.
CSPACKET_SKILLSTRUCK MainHitOf(const CSPACKET_ARCHER_SKILL_TARGET& cast);
