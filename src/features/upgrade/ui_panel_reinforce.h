#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

enum class SellPage_SlotType : std::int32_t;

// Feeds items to a piece of equipment, which rises in level.
// Not built yet.
class UI_PanelReinforce : public Component {
 public:
  static void Describe(Kind<UI_PanelReinforce>&) {}

  void OpenPopup(const SharedItem& /*item*/) {}
  void ClosePopup() {}
  void UpdateReinforceInven(const SharedItem& /*item*/) {} // after a rise in level
  void SetSelectMaterialMaxLv(bool /*isAtMost*/) {}

  bool GetSelectMaterialMaxLv() const { return false; } // more would be wasted
  void SetMaterialItem(const SharedItems& /*materials*/) {}
  void SetSellTypeCondition(SellPage_SlotType /*filter*/, std::int32_t /*value*/) {}
  void RemoveSellTypeCondition(SellPage_SlotType /*filter*/, std::int32_t /*value*/) {}
};
