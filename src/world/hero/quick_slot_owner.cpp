/*
 * Answers what lies in the player's quick slots, how much of an item he has and whether he may
 * drink potions here.
 */
#include "world/hero/quick_slot_owner.h"

#include "core/events/notices.h"
#include "core/settings/present_region.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"

std::uint32_t QuickSlotOwner::ItemInSlot(std::uint32_t slot) {
  return ThisHero().Of<QuickSlots>().ItemIn(slot);
}

bool QuickSlotOwner::CheckUsePotion(bool showDontUseMessage) {
  const auto* region = TableManager::instance->tableDataWorldRegion.GetData(PresentRegion());
  // A region without a row allows potions. With a row, only the value 1 does.
  if (!region || region->usePotion == 1) return true;
  if (showDontUseMessage) CommonMethod::CreateEventOpenSystemNotice(Text("IDS_TakePotion_Msg"));
  return false;
}

int QuickSlotOwner::GetItemCount(std::uint32_t itemID) {
  const auto id = static_cast<std::int32_t>(itemID);
  const SharedItem item = GameItem::instance ? GameItem::instance->GetInventoryItem(id, id) : nullptr;
  // -1 means that there is no stack, or no inventory yet; a stack's own amount is returned as it
  // is.
  return item ? item->GetAmount() : -1;
}
