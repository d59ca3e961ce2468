#pragma once
#include "engine/scene/kind.h"
#include "tables/rows/kinds/item_kinds.h"

class UI_SlotSellItem;
enum class CHAR_MANAGEMENT_TAB : std::int32_t;

// Filters beside a list of equipment: parts, grades, and items for sale or for experience. The
// UI_PanelSellItem above this object in the scene applies them.
class UI_PopupSellItem : public Component {
 public:
  static void Describe(Kind<UI_PopupSellItem>& kind);

  void InitPopup(ItemCategory tab); // switches all filters off
  void UpdatePopup(); // call when the bag or the selection has changed

 private:
  using Buttons = std::vector<Ref<UI_SlotSellItem>>;

  void SetGradeBtnType(ItemCategory tab);
  void SetCostumeBtnType(ItemCategory tab);
  void SetSaleExpBtnType(ItemCategory tab);
  void SetCategoryObj(ItemCategory tab);

  // Groups of filters for weapons, armour, jewels, costumes and paid costumes.
  std::vector<Ref<SceneObject>> listCategoryObjects;
  Buttons listBtnType_Equip, listBtnType_Grade, listBtnType_Costume, listBtnType_Costume_Payment;
  Ref<UI_SlotSellItem> saleItemSlot, expItemSlot;
  float varietyHeight = 0, varietyHeightBelowManyGrades = 0;
};
