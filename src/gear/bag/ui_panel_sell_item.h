#pragma once
#include "gear/bag/item_filter.h"
#include "gear/bag/ui_inven_scroll.h"
#include "tables/rows/kinds/item_kinds.h"

class Button;
class DimButton;
class Label;
class UI_InvenTap;
class UI_PopupSellItem;

// Sells or takes apart many items at once. Serves the character window's tabs SELL_ITEM and ALL_DISASSEMBLE,
// and uses that window's selection.
class UI_PanelSellItem : public Component {
 public:
  static void Describe(Kind<UI_PanelSellItem>& kind);
  void OnCreate() override;

  // Shows the category that the sale showed last, or `tab` if the player has left the sale since.
  void OpenPopup(ItemCategory tab, ItemSlotSize size);
  void ClosePopup();
  void InitSellItem(ItemCategory tab, ItemSlotSize size);

  void ChangeSelectSellItem(const SharedItems& /*picked*/); // called when the player touches an item
  void SetSellTypeCondition(SellPage_SlotType type, std::int32_t value) { filter.Add(type, value); }
  void RemoveSellTypeCondition(SellPage_SlotType type, std::int32_t value) { filter.Remove(type, value); }
  void SearchItem(); // replaces the selection by all items that match the filters

  void OnTouch_Tab(ItemCategory tab);
  void OnClick_ChangeSlotSize();
  void OnClick_Close();
  void OnClick_SellItem();
  void OnClick_Disassemble();

  bool isActivePanel = false; // true while the panel is visible

 private:
  SharedItems SortListData() const;
  int CountItems(ItemCategory category) const;
  void SetTabGroup();
  void ShowItems();
  void SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;
  void ShowSelection();
  std::int64_t CalculateSellCost() const;

  Ref<SceneObject> sellItemGroup, noItemsLabel;
  Ref<UI_PopupSellItem> popupSellItem;
  Ref<UI_InvenTap> invenTap, costumeTab;
  std::vector<Ref<Label>> listTabCount, listCostumeTabCount;
  Ref<UI_InvenScroll> scrollItem;
  Ref<Button> changeSlotSizeButton;
  Ref<Label> sellCostLabel, disassembleLabel, selectCountLabel;
  Ref<DimButton> sellButton, disassembleButton, searchButton;

  ItemCategory curInvenTab = ItemCategory::ARMS;
  ItemSlotSize curSlotSize{1}; // Big
  ItemFilter filter;
};
