#pragma once
#include "gear/items/ui_poup_item_base.h"

class DimButton;
class Price;
class UI_ItemRandomOption;
class UI_ItemStatusInfo;

// Shows the item that the materials level up, with the level that it would reach and the price. At its
// highest level the item can only be combined.
class UI_PopupReinforce : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupReinforce>& kind);

  void InitPopup(const SharedItem& item);
  // Call after the item has gained experience.
  void ExpAni(const CommonClass::ItemInfo& before, const CommonClass::ItemInfo& now);
  void ShowMaterials(const SharedItems& materials);
  bool CanPay() const;

  Ref<UI_ItemStatusInfo> statusInfo;

 private:
  Ref<UI_ItemRandomOption> randomOptionInfo;
  Ref<Label> selectCountLabel;
  Ref<Price> costTextLabel;
  Ref<DimButton> reinforceButton, combineButton;
};
