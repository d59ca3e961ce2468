#pragma once
#include <array>
#include <cstdint>

#include "engine/scene/component.h"

template <class T>
class Kind;
enum class E_BUTTONS : std::int32_t;

// What a fighter is and has.
// Not built yet.
class UnitData : public Component {
 public:
  static void Describe(Kind<UnitData>&) {}

  void SetHP(int value) { hp = value; }
  void SetUnitHP(int value, int most) {
    hp = value;
    maxHP = most;
  }
  void AddExp(int /*exp*/) {}
  // Shows the charge on the skill's button too.
  void AccumSkillSpecialCharge(E_BUTTONS /*button*/, float /*charge*/, float /*most*/) {}

  std::int32_t unitId = 0;
  std::int32_t unitType = 0; // 1 for a hero
  std::int32_t jobStep = 1;
  int hp = 0, maxHP = 0;
  int DefaultHP = 0; // without what is worn
  float demonformGauge_amount = 0; // until the hero can transform
  std::array<float, 5> special_skillAmount{}, special_SkillMax{};
};
