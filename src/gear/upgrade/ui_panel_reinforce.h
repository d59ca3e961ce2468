#pragma once
#include "engine/scene/kind.h"
#include "gear/bag/item_filter.h"
#include "player/items/shared_item.h"
#include "ui/hub/back_entry.h"

class UI_InvenScroll;
class UI_ItemObjectSlot;
class UI_PopupReinforce;
class UI_PopupSellItem;

// Uses up items to raise the level of an item. The picked materials are the character window's selection.
class UI_PanelReinforce : public Component {
 public:
  static void Describe(Kind<UI_PanelReinforce>& kind);
  void OnCreate() override;

  void OpenPopup(const SharedItem& item);
  void ClosePopup();
  void UpdateReinforceInven(const SharedItem& item); // call after the item has reached a new level

  bool CanBeFed(const CommonClass::ItemInfo& item) const;
  bool GetSelectMaterialMaxLv() const; // returns true if more materials would be wasted
  void SetMaterialItem(const SharedItems& materials);
  void SetSellTypeCondition(SellPage_SlotType type, std::int32_t value) { filter.Add(type, value); }
  void RemoveSellTypeCondition(SellPage_SlotType type, std::int32_t value) { filter.Remove(type, value); }

  void OnClick_StartReinforce();
  void OnClick_GotoCombine();
  void OnClick_SelectSetting(); // shows or hides the filters
  void SearchItem(); // replaces the selection by all items that match the filters

 private:
  SharedItems SortListData() const;
  void SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;
  void ShowItems();
  void PickUntilFull(const SharedItems& found) const;
  void ShowFilters(bool shows);
  void HideFilters() { ShowFilters(false); }

  Ref<SceneObject> reinforceGroup, reinforceEffect, noItemsLabel;
  Ref<UI_PopupReinforce> reinforcePopup;
  Ref<UI_PopupSellItem> popupSelectType;
  Ref<UI_InvenScroll> scrollItem;
  SharedItem itemInfo;
  ItemFilter filter;
  BackEntry filterEntry;
};
