#pragma once
#include "engine/scene/kind.h"

class Label;
class Sprite;

// Row with a stat of an improved item: its new value, and the change.
class OptionChangeRow : public Component {
 public:
  static void Describe(Kind<OptionChangeRow>& kind);
  void Show(std::int32_t statusId, float before, float after);
  void ShowKept(std::int32_t statusId, float value); // for a stat that stayed the same

 private:
  Ref<Label> beforeText, afterText;
  Ref<Sprite> arrowIcon, dotIcon;
};
