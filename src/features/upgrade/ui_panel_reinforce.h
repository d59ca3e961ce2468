#pragma once
#include "engine/scene/kind.h"
#include "features/bag/item_filter.h"
#include "player/items/shared_item.h"
#include "ui/hub/back_entry.h"

class UI_InvenScroll;
class UI_ItemObjectSlot;
class UI_PopupReinforce;
class UI_PopupSellItem;

// Feeds items to a piece of equipment, which rises in level. What is picked is the character window's own
// selection.
class UI_PanelReinforce : public Component {
 public:
  static void Describe(Kind<UI_PanelReinforce>& kind);
  void OnCreate() override;

  void OpenPopup(const SharedItem& item);
  void ClosePopup();
  void UpdateReinforceInven(const SharedItem& item); // after a rise in level

  bool CanBeFed(const CommonClass::ItemInfo& item) const;
  bool GetSelectMaterialMaxLv() const; // more would be wasted
  void SetMaterialItem(const SharedItems& materials);
  void SetSellTypeCondition(SellPage_SlotType type, std::int32_t value) { filter.Add(type, value); }
  void RemoveSellTypeCondition(SellPage_SlotType type, std::int32_t value) { filter.Remove(type, value); }

  void OnClick_StartReinforce();
  void OnClick_GotoCombine();
  void OnClick_SelectSetting(); // shows the filters, or hides them
  void SearchItem(); // picks what they let through, in place of what was picked

 private:
  SharedItems SortListData() const;
  void SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;
  void ShowItems();
  void PickUntilFull(const SharedItems& found) const;
  void ShowFilters(bool shows);
  void HideFilters() { ShowFilters(false); }

  Ref<SceneObject> group_reinforce, ReinforceEff, lb_no_items;
  Ref<UI_PopupReinforce> popup_reinforce;
  Ref<UI_PopupSellItem> PopupSelectType;
  Ref<UI_InvenScroll> scroll_item;
  SharedItem ItemInfo;
  ItemFilter filter;
  BackEntry filterEntry;
};
