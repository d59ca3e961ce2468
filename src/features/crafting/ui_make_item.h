#pragma once
#include "engine/scene/kind.h"

// Place in the weapon window for crafting weapons, which isn't available yet. Items are crafted in
// UI_NormalMakeItem.
class UI_MakeItem : public Component {
 public:
  static void Describe(Kind<UI_MakeItem>& kind);
  void Activate() {}
  void OnClickMake();
};
