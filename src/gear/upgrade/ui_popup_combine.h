#pragma once
#include "gear/items/ui_poup_item_base.h"

class DimButton;
class Price;
class UI_CombineItemInfo;
class UI_ItemStatusInfo;

// Shows the item that is combined into the next grade, the price, and the chance of a new option.
class UI_PopupCombine : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupCombine>& kind);

  void InitPopup(const SharedItem& item);
  void ChangeMaterialSoulStone(const SharedItem& stone);
  void ChangeMaterialItem(const SharedItems& materials);

 private:
  std::string WhyNot() const; // returns an empty text if the item can be combined
  float GetOptionSuccessRate(const SharedItems& materials);
  void SetOptionSuccessText(const SharedItems& materials);

  Ref<UI_ItemStatusInfo> mainItemInfo;
  Ref<UI_CombineItemInfo> materialInfo;
  Ref<Label> optionSuccessRateLabel, subStoneOptionLabel;
  Ref<Price> combineCostLabel;
  Ref<DimButton> combineButton;
};
