#pragma once
#include "gear/items/ui_item_object_slot.h"

// Slot of older layouts. Does the same as its base class, but doesn't show the item's level.
class UI_InvenItemSlot : public UI_ItemObjectSlot {
 public:
  static void Describe(Kind<UI_InvenItemSlot>& kind) { kind.Extends<UI_ItemObjectSlot>(); }

  void SetSlotData(SharedItem item, ItemSlotSize size);
};
