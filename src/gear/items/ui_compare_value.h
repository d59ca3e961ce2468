#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/kind.h"

class Label;
class Sprite;

// Shows how much better or worse a value is than another one. Hidden if both are equal.
class UI_CompareValue : public Component {
 public:
  static void Describe(Kind<UI_CompareValue>& kind);

  // `revisionUnit` is the unit of a stat: "value" or "rate".
  void InitCompareValue(double compareValue, double orgValue, std::string_view revisionUnit);
  // Formats the difference as the stat's row says.
  void InitCompareValue(double compareValue, double orgValue, std::int32_t statusId);

 private:
  void ShowText(double difference, std::string_view text);
  void ShowArrow(double difference);

  Ref<Label> addValueLabel;
  Ref<Sprite> arrowSprite;
};
