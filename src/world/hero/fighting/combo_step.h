#pragma once
#include <string_view>

#include "engine/base/math.h"
#include "tables/rows/kinds/hero_class.h"

enum class EffectType : std::int32_t;

// Appearance and sound of one step in a field hero's chain of attacks. A step may have several effects, with
// indices from 0.
struct ComboStep {
  // Position of an effect below the hero's "EffectPos".
  struct Placement {
    Vec3 position{0}, degrees{0}, scale{1};
  };

  std::string_view GetCurrentComboName() const; // the step's clip; "" if it has none
  float GetAttackTime() const; // share of the clip after which the next step may begin
  EffectType GetEffectType(int sub) const;
  Placement GetEffectPlacement(int sub) const;
  std::string_view GetNormalAttackPlaySoundFX() const;
  // Returns true for the sorcerer's first spells, which fly ahead of him. The effects of the others follow
  // him.
  bool IsCastAhead() const;

  E_CHARACTER heroClass{};
  bool isBType = false; // true in the chain that follows a charge attack
  int number = 0; // number of the step, from 1
};
