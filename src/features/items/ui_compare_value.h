#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/kind.h"

class Label;
class Sprite;

// By how much a value is better or worse than another one. Nothing shows where they are equal.
class UI_CompareValue : public Component {
 public:
  static void Describe(Kind<UI_CompareValue>& kind);

  // In the unit of a stat: "value" or "rate".
  void InitCompareValue(double compareValue, double orgValue, std::string_view revision_unit);
  // As the row of that stat writes it.
  void InitCompareValue(double compareValue, double orgValue, std::int32_t status_id);

 private:
  void ShowText(double difference, std::string_view text);
  void ShowArrow(double difference);

  Ref<Label> lb_AddValue;
  Ref<Sprite> spt_Arrow;
};
