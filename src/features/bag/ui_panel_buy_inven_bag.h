#pragma once
#include "engine/scene/kind.h"

// Buys slots for the bag or the storage.
// Not built yet.
class UI_PanelBuyInvenBag : public Component {
 public:
  static void Describe(Kind<UI_PanelBuyInvenBag>&) {}

  void OpenPopup() {}
  void ClosePopup() {}
};
