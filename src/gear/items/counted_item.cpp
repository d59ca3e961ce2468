/*
 * Shows an item's name and a small slot, which the first call creates and later calls fill again.
 */
#include "gear/items/counted_item.h"

#include "engine/widgets/label.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"

COMPONENT(CountedItem);

void CountedItem::Describe(Kind<CountedItem>& kind) {
  kind.Widget("Item_Parent", &CountedItem::itemParent);
  kind.Widget("lb_MainItemName", &CountedItem::itemNameLabel);
}

void CountedItem::Show(SharedItem item) {
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Small);
  itemNameLabel->SetText(GameItem::GetItemName(item->GetProductType(), item->GetTableID()));
  if (!itemSlot) return;
  // Read this before the item is moved into the slot, since it may be empty afterwards.
  const bool isGoods = item->GetProductType() == ProductType::Goods;
  itemSlot->ShowViewOnly(std::move(item), ItemSlotSize::Small);
  if (isGoods) itemSlot->SetItemCount(false, 0, ItemSlotSize::Small);
}
