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
  Ref<Sprite> iconImage;
  Ref<Label> statNameLabel, statValueLabel;
};

// Shows the hero's power, attack and defence, and his progress to the next level.
class UI_MiniStatus : public Component {
 public:
  static void Describe(Kind<UI_MiniStatus>& kind);

  void InitMiniStat(std::int32_t /*charId*/);
  void SetTotalPower(float value);

 private:
  Ref<UI_MiniStatSlot> slotTotalPower, slotMinDamage, slotDefense;
  Ref<ProgressBar> expBar;
  Ref<Label> expLabel;
};
