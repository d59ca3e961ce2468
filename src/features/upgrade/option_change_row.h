#pragma once
#include "engine/scene/kind.h"

class Label;
class Sprite;

// A stat of an improved piece: its new value, and by how much it rose or fell.
class OptionChangeRow : public Component {
 public:
  static void Describe(Kind<OptionChangeRow>& kind);
  void Show(std::int32_t statusId, float before, float after);
  void ShowKept(std::int32_t statusId, float value); // nothing has come of it

 private:
  Ref<Label> before_text, after_text;
  Ref<Sprite> icon_arrow, icon_dot;
};
