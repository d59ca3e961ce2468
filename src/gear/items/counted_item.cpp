#include "gear/items/counted_item.h"

#include "engine/widgets/label.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"

COMPONENT(CountedItem);

void CountedItem::Describe(Kind<CountedItem>& kind) {
  kind.Widget("Item_Parent", &CountedItem::Item_Parent);
  kind.Widget("lb_MainItemName", &CountedItem::lb_itemName);
}

void CountedItem::Show(SharedItem item) {
  if (!item_slot) item_slot = UI_ItemObjectSlot::MakeUnder(*Item_Parent, ItemSlotSize::Small);
  lb_itemName->SetText(GameItem::GetItemName(item->GetProductType(), item->GetTableID()));
  if (!item_slot) return;
  const bool isGoods = item->GetProductType() == ProductType::Goods;
  item_slot->ShowViewOnly(std::move(item), ItemSlotSize::Small);
  if (isGoods) item_slot->SetItemCount(false, 0, ItemSlotSize::Small);
}
