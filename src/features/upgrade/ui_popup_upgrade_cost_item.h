#pragma once
#include "features/items/ui_poup_item_base.h"

class DimButton;
class Price;
class UI_UpgradeMainInfo;
class UI_UpgradeMaterial;

// Makes several gems or stones into one of the next grade.
class UI_PopupUpgradeCostItem : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupUpgradeCostItem>& kind);

  void OpenPopup(ItemCategory page, const SharedItem& item);
  void ClosePopup();
  void UpdateUpgradeCostItem(const SharedItem& item); // none empties it
  static void ShowMade(std::int32_t id, std::int32_t amount);

  void OnClick_UpgradeItem();
  void OnClick_SellCostItem();
  void OnClick_CloseSellCostItem();

  // One edition combines a whole family of gems at once, from the lowest grade up.
  void OnClick_AutoUpgrade();
  // Whether gems and gold suffice for that.
  bool EnableAutoUpgradeGemButton(bool tells);

  bool isActivePanel = false; // it shows

 private:
  std::int32_t FindMinGradeGemTableID() const; // of the family; 0 for none

  Ref<SceneObject> group, noneMainInfo;
  Ref<UI_UpgradeMainInfo> mainInfo;
  Ref<UI_UpgradeMaterial> subInfo;
  Ref<Label> lb_MainDescText, lb_BtnTypeText;
  Ref<DimButton> autoButton;
  Ref<Price> autoUpgradeCost;
  RoutineHandle pause; // after a whole family
  struct {
    std::int32_t id = 0;
    std::int32_t amount = 0;
  } best; // the highest grade that the whole family would give
  ItemCategory pageType = ItemCategory::GEM;
};
