#pragma once
#include <string_view>

#include "engine/scene/kind.h"

class Label;
class ProgressBar;
class Sprite;

// One stat of the hero: its icon, name and value.
class UI_MiniStatSlot : public Component {
 public:
  static void Describe(Kind<UI_MiniStatSlot>& kind);

  void InitMiniStatSlot(int iconIndex, std::string_view name, std::string_view value);

 private:
  Ref<Sprite> img_icon;
  Ref<Label> lb_statName, lb_statValue;
};

// Shows the hero's power, attack and defence, and his progress to the next level.
class UI_MiniStatus : public Component {
 public:
  static void Describe(Kind<UI_MiniStatus>& kind);

  void InitMiniStat(std::int32_t charId);
  void SetTotalPower(float value);

 private:
  Ref<UI_MiniStatSlot> slot_totalPower, slot_minDmg, slot_defense;
  Ref<ProgressBar> bar_exp;
  Ref<Label> lb_exp;
};
