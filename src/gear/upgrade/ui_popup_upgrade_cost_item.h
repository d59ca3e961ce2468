#pragma once
#include "gear/items/ui_poup_item_base.h"

class DimButton;
class Price;
class UI_UpgradeMainInfo;
class UI_UpgradeMaterial;

// Combines several gems or stones into one of the next grade.
class UI_PopupUpgradeCostItem : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupUpgradeCostItem>& kind);

  void OpenPopup(ItemCategory page, const SharedItem& item);
  void ClosePopup();
  void UpdateUpgradeCostItem(const SharedItem& item); // null clears the popup
  static void ShowMade(std::int32_t id, std::int32_t amount);

  void OnClick_UpgradeItem();
  void OnClick_SellCostItem();
  void OnClick_CloseSellCostItem();

  // Combines all grades of a gem at once, from the lowest up. Only one edition has this button.
  void OnClick_AutoUpgrade();
  // Returns true if the player has enough gems and gold to combine all grades at once. If `tells` is true,
  // tells him what is missing.
  bool EnableAutoUpgradeGemButton(bool tells);

  bool isActivePanel = false; // true while the popup is visible

 private:
  std::int32_t FindMinGradeGemTableID() const; // lowest grade of the same gem; 0: none

  Ref<SceneObject> group, noneMainInfo;
  Ref<UI_UpgradeMainInfo> mainInfo;
  Ref<UI_UpgradeMaterial> subInfo;
  Ref<Label> mainDescTextLabel, buttonTypeLabel;
  Ref<DimButton> autoButton;
  Ref<Price> autoUpgradeCost;
  RoutineHandle pause; // short break after combining all grades
  struct {
    std::int32_t id = 0;
    std::int32_t amount = 0;
  } best; // highest grade that combining all grades would give
  ItemCategory pageType = ItemCategory::GEM;
};
