#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

// Enchants a piece of equipment with scrolls.
// Not built yet.
class UI_PanelEnchantItem : public Component {
 public:
  static void Describe(Kind<UI_PanelEnchantItem>&) {}

  void OpenPopup(const SharedItem& /*item*/) {}
  void ClosePopup() {}
  void ShowSlotEffect() {} // while the result is revealed
};
