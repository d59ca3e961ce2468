#pragma once
#include "engine/scene/kind.h"
#include "gear/bag/ui_inven_scroll.h"
#include "tables/rows/kinds/item_kinds.h"
#include "ui/hub/back_entry.h"

class Label;
class UI_EquipViewTypeSelector;
class UI_InvenTap;

// The bag beside the market. Lists the items that the player can offer.
class MarketInven : public Component {
 public:
  static void Describe(Kind<MarketInven>& kind);

  void OpenInven();
  void CloseInven(); // also closes the popup beside the bag
  void InvenTabClick(ItemCategory type);
  void ChangeEquipViewTypeButtonClick();
  void UpdateInventory(INVEN_SCROLL_UPDATE_TYPE type);

 private:
  void ShowTabs();
  void InvenPopupCloseEvent() { Object().SetActive(false); }

  Ref<UI_InvenTap> invenTabCom;
  std::vector<Ref<Label>> InvenTabCountLabel; // one for each category
  Ref<UI_EquipViewTypeSelector> equipViewTypeSelector;
  Ref<UI_InvenScroll> list;
  ItemCategory curInventabType = ItemCategory::ARMS;
  BackEntry backEntry;
};
