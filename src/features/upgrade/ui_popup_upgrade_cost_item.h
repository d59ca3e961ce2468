#pragma once
#include "features/items/ui_poup_item_base.h"

class UI_UpgradeMainInfo;

// Makes several gems or stones into one of the next grade.
// Not built yet.
class UI_PopupUpgradeCostItem : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupUpgradeCostItem>& kind) { kind.Extends<UI_PoupItemBase>(); }

  void OpenPopup(ItemCategory /*page*/, const SharedItem& /*item*/) {}
  void ClosePopup() {}
  void UpdateUpgradeCostItem(const SharedItem& /*item*/) {}
  // Whether gems and gold suffice to combine a whole family.
  bool EnableAutoUpgradeGemButton(bool /*tells*/) { return false; }

  Ref<UI_UpgradeMainInfo> mainInfo;
  bool isActivePanel = false; // it shows
};
