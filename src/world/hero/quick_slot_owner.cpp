#include "world/hero/quick_slot_owner.h"

#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/records_of.h"

std::uint32_t QuickSlotOwner::ItemInSlot(std::uint32_t slot) {
  return ThisHero().Of<QuickSlots>().ItemIn(slot);
}

int QuickSlotOwner::GetItemCount(std::uint32_t itemID) {
  const auto id = static_cast<std::int32_t>(itemID);
  const SharedItem item = GameItem::instance ? GameItem::instance->GetInventoryItem(id, id) : nullptr;
  return item ? item->GetAmount() : -1;
}
