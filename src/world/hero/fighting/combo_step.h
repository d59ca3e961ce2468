#pragma once
#include <string_view>

#include "engine/base/math.h"
#include "tables/rows/kinds/hero_class.h"

enum class EffectType : std::int32_t;

// How one step of a field hero's chain looks and sounds. A step may have several effects, counted from 0.
struct ComboStep {
  // Below the hero's "EffectPos".
  struct Placement {
    Vec3 position{0}, degrees{0}, scale{1};
  };

  std::string_view GetCurrentComboName() const; // of its clip; "" for a step without one
  float GetAttackTime() const; // of that clip, from which the next step may begin
  EffectType GetEffectType(int sub) const;
  Placement GetEffectPlacement(int sub) const;
  std::string_view GetNormalAttackPlaySoundFX() const;
  // The sorcerer's first spells go ahead of him; the others follow him.
  bool IsCastAhead() const;

  E_CHARACTER heroClass{};
  bool isBType = false; // of the chain that follows a charge attack
  int number = 0; // from 1
};
