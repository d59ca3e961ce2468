#pragma once
#include "engine/scene/kind.h"
#include "tables/rows/kinds/item_kinds.h"

class UI_SlotSellItem;
enum class CHAR_MANAGEMENT_TAB : std::int32_t;

// The filters beside a list of pieces: of the parts in a category, of grades, and of what is there to be sold
// or fed to others. What they find is the business of the panel below which they stand.
class UI_PopupSellItem : public Component {
 public:
  static void Describe(Kind<UI_PopupSellItem>& kind);

  void InitPopup(ItemCategory tab); // all filters are off
  void UpdatePopup(); // the bag or the selection has changed

 private:
  using Buttons = std::vector<Ref<UI_SlotSellItem>>;

  void SetGradeBtnType(ItemCategory tab);
  void SetCostumeBtnType(ItemCategory tab);
  void SetSaleExpBtnType(ItemCategory tab);
  void SetCategoryObj(ItemCategory tab);

  std::vector<Ref<SceneObject>> listCategoryObjects; // of weapons, armour, jewels, costumes and paid ones
  Buttons listBtnType_Equip, listBtnType_Grade, listBtnType_Costume, listBtnType_Costume_Payment;
  Ref<UI_SlotSellItem> BtnType_SaleItem, BtnType_ExpItem;
  float varietyHeight = 0, varietyHeightBelowManyGrades = 0;
};
