#pragma once
#include <vector>

#include "gear/bag/ui_inven_scroll.h"
#include "tables/rows/kinds/item_kinds.h"

class Button;
class DimButton;
class Label;
class UI_InvenTap;

// The page of the character window that lists the hero's items, one category at a time.
class UI_Inventory : public Component {
 public:
  static void Describe(Kind<UI_Inventory>& kind);
  void OnCreate() override;
  void OnDisable() override { SetShownMenu(false); }

  void InitInventory(ItemCategory tab, ItemSlotSize size, bool isInitInvenTab);
  // Call when the bag's items have changed.
  void UpdateInventory(INVEN_SCROLL_UPDATE_TYPE type);
  void ResetInventory(ItemCategory tab);
  void ClearInven() { scroll_item->ClearScroll(); }
  void ClearSelect() { scroll_item->ClearSelect(); }
  void UpdateInvenSize();
  void ClearPrevInvenTabSetting();

  void OnTouch_Tab(ItemCategory tab);
  void OnTouch_StoneTab();
  void OnTouch_ConsumTab();
  void OnClick_ChangeSlotSize();
  void OnClick_Sort();
  void OnClick_SellAndDisassemble(); // opens the small menu with the buttons for selling and taking apart
  void OnClick_SellItem();
  void OnClick_AllDisassemble();
  void OnClick_ExtendInven();
  void OnClick_AutoEquip();
  void OnClickConsumeAutoUse();

  Ref<UI_InvenScroll> scroll_item;
  Ref<UI_InvenTap> invenTap;

 private:
  void ShowTab();
  void ShowCounts();
  void UpdateBtnGroup();
  void SetShownMenu(bool isShown);
  void SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;

  Ref<Label> bagCountLabel, itemEmptyLabel;
  std::vector<Ref<Label>> listTabCount; // by category
  Ref<Button> changeSlotSizeButton;
  Ref<SceneObject> equipGroup, etcGroup, sellGroup, sellMenu, sellAndDisassembleButton, allDisassembleButton;
  Ref<SceneObject> allSellButton; // only in the edition KW
  Ref<DimButton> equipSortButton, etcSortButton, autoUseButton;
  ItemCategory curInvenTab = ItemCategory::ARMS;
  ItemSlotSize curSlotSize{1};
};
