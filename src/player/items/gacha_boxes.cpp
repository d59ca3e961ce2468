/*
 * Applies the server's messages about gacha boxes to `userGachaInventoryInfo`, then passes the
 * change to the inventory window if it exists. Changes to the boxes or the number of slots end
 * with GachaBoxCheck, which updates the shortcut bar from the stored list, so the list must be
 * changed before that call.
 */
#include <algorithm>

#include "features/gacha/ui_world_map_inventory.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/tell_player.h"

void GameItem::SetGachaInventoryInfo(std::int32_t size, std::int64_t time, std::vector<std::uint32_t> boxes,
                                     std::span<const std::uint8_t> beads) {
  userGachaInventoryInfo = {size, time, std::move(boxes), {beads.begin(), beads.end()}};
}

void GameItem::AddBead(std::span<const std::uint8_t> beads) {
  userGachaInventoryInfo.lstBead.assign(beads.begin(), beads.end());
  if (const auto window = UI_WorldMap_Inventory::instance) window->AddBead(beads);
}

void GameItem::AddItemBox(const Receive_ItemGet& box) {
  GachaInventoryInfo& bag = userGachaInventoryInfo;
  std::ranges::fill(bag.lstBead, std::uint8_t{0}); // its bead has completed the row
  // Must be worked out before the box is added, because the window is told below whether the box
  // fitted. With 4 slots and 3 boxes this is true, but after the insertion it would be false.
  // `std::cmp_less` compares the unsigned count with the signed size correctly even if the size is
  // negative.
  const bool hasRoom = std::cmp_less(bag.lstItem.size(), bag.inventorySize);
  if (box.itemID != 0)
    hasRoom ? bag.lstItem.push_back(box.itemID) : TellPlayer("IDS_BeadReward_Message_BoxFull");
  if (const auto window = UI_WorldMap_Inventory::instance)
    window->AddItemBox(box, hasRoom && box.itemID != 0);
  GachaBoxCheck();
}

void GameItem::OpenGacha(const Receive_OpenGacha& opened) {
  // Opening takes all stored boxes at once. The list is emptied before GachaBoxCheck so that the
  // bar sees no boxes left.
  userGachaInventoryInfo.lstItem.clear();
  userGachaInventoryInfo.preOpenTime = static_cast<std::int64_t>(opened.nextOpenTime);
  GachaBoxCheck();
  OpenedBoxes boxes = TakeContents(opened);
  const auto window = UI_WorldMap_Inventory::instance;
  // The window may exist while its inventory is closed. The contents are then shown without it, so
  // exactly one of the two calls runs.
  window && window->isInventoryOpen() ? window->OpenGacha(std::move(boxes)) : ShowContents(boxes);
}

void GameItem::OpenSlot(const Receive_GachaInventorySlot_Open& slot) {
  userGachaInventoryInfo.inventorySize = slot.gachaInventorySize;
  // The row for the new number of slots decides which kind of wealth the message's amount is for.
  // Without a row, no wealth is changed.
  if (const auto* prices = TableManager::instance->tableDataBoxSlotInfo.GetData(slot.gachaInventorySize))
    UserInfo::instance().SetGoods(static_cast<WealthType>(prices->buy_wealth),
                                  static_cast<std::int64_t>(slot.crystalGreen));
  if (const auto window = UI_WorldMap_Inventory::instance) window->InventorySlotOpen();
  GachaBoxCheck();
}

void GameItem::GachaBoxCheck() const {
  if (const auto bar = UI_Shortcut_MMO::instance)
    bar->SetDirty_Gagha(!userGachaInventoryInfo.lstItem.empty());
}
