/*
 * Fills the slot through the base class, then turns the level text off.
 */
#include "gear/bag/ui_inven_item_slot.h"

COMPONENT(UI_InvenItemSlot);

void UI_InvenItemSlot::SetSlotData(SharedItem item, ItemSlotSize size) {
  UI_ItemObjectSlot::SetSlotData(std::move(item), size);
  SetLevelText(0, 0, false);
}
