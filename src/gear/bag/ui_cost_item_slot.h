#pragma once
#include "gear/items/item_tabs.h"
#include "gear/items/ui_item_slot_base.h"

// Slot for a gem, stone or other material, with its amount. On the page of gems, a touch picks the gem for a
// socket.
class UI_CostItemSlot : public UI_ItemSlotBase {
 public:
  static void Describe(Kind<UI_CostItemSlot>& kind);

  void InitSlot(const SharedItem& info, ItemSlotSize size);
  void InitSlot_ViewResult(const SharedItem& info, ItemSlotSize size); // nothing calls this
  void SetEmptySlot(bool isEmpty);
  void SetGemViewSlot(const CommonClass::ItemInfo& info);
  void ShowSelectMark(bool isShow);
  void SetViewOnly(bool isView); // the slot ignores touches afterwards
  void UpdateSlot(); // nothing calls this
  void SettingSlot(CHAR_MANAGEMENT_TAB tab, bool isShowCheck); // nothing calls this
  void SetMaterialView(bool isView);
  void SetCountView(int amount); // nothing calls this
  void OnClick();

  SharedItem slot_item_info;

 private:
  void SetTouchable(bool isTouchable);

  Ref<Label> lb_Conut;
  CHAR_MANAGEMENT_TAB tabType = CHAR_MANAGEMENT_TAB::NONE;
};
