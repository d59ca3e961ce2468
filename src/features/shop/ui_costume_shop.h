#pragma once
#include "engine/scene/object.h"

// Sells costumes. With nothing to show it closes itself.
// Not built yet.
class UI_CostumeShop : public Component {
 public:
  static void Describe(Kind<UI_CostumeShop>&) {}

  void Init();
  void ShowShopEventTimeSetting(int /*seconds*/) {}
};
