#pragma once
#include "features/items/ui_item_object_slot.h"

// The slot of older layouts. It shows and does what the common one does, but tells no level.
class UI_InvenItemSlot : public UI_ItemObjectSlot {
 public:
  static void Describe(Kind<UI_InvenItemSlot>& kind) { kind.Extends<UI_ItemObjectSlot>(); }

  void SetSlotData(SharedItem item, ItemSlotSize size);
};
