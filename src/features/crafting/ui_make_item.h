#pragma once
#include "engine/scene/kind.h"

// The corner of the weapon window where weapons will be made. It shows nothing by itself; items are made in
// UI_NormalMakeItem.
class UI_MakeItem : public Component {
 public:
  static void Describe(Kind<UI_MakeItem>& kind);
  void Activate() {}
  void OnClickMake();
};
